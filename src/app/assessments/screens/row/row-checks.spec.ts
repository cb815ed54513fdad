import { expect, it } from 'vitest';
import { setUp } from '#core/testing';
import { faultOf } from './row-checks';
import { type FieldName, newValues, type RowValues } from './row-values';

it.each<[FieldName, Partial<RowValues>, string | undefined]>([
  ['humidity', { humidity: '' }, undefined],
  ['temperature', { temperature: '-' }, '-29 ~ 49'],
  ['bodyWeight', {}, '34 ~ 204'],
  ['ahrValue', { ahrValue: '' }, undefined],
  ['powerValue', { assessmentTypeValue: '8mp' }, 'This field is required'],
  ['powerValue', { assessmentTypeValue: 'tt_25k' }, undefined],
  ['assessmentTimeValue', { assessmentTypeValue: 'tt_25k', assessmentTimeValue: '00:29:57' }, '29:58 ~ 1:36:59'],
  ['assessmentTimeValue', { assessmentTypeValue: 'tt_25k', assessmentTimeValue: '29:58' }, 'Please enter valid time'],
  ['time200Value', { time400Value: '06:00', time200Value: '03:01' }, '1:26 ~ 3:00'],
  ['time200Value', { time200Value: '00:10' }, undefined],
  ['swimManualTime', { assessmentTypeValue: 'scy', swimManualTime: '00:47' }, '00:48min and 03:59min'],
])('judges %s of %o', (name, values, expected) => {
  setUp();
  const setting = { discipline: 'bike', system: 'metric', isManual: false } as const;
  const fault = faultOf(name, { ...newValues('bike', {}), ...values }, setting);
  expect(fault?.replace('Please enter some valid value between  ', '')).toBe(expected);
});
