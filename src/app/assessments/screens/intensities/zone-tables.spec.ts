import { beforeEach, expect, it } from 'vitest';
import { setUp } from '#core/testing';
import type { AssessedDiscipline } from '../../assessment.records';
import { parameterFault } from './parameters';
import { zoneTable } from './zone-tables';

beforeEach(() => void setUp());

const ZONES = [1, 2, 3, 4, 5, 6].map((n) => ({
  zoneType: `z${n}`,
  hr: '140-151',
  pace: `00:01:0${n}`,
  thenPace: `02:0${n}`,
  paceRange: `03:0${n} - 03:1${n}`,
  enPaceRange: `04:0${n} - 04:1${n}`,
  power: n,
  thenPower: 10 + n,
  powerRange: `20${n}-21${n}`,
  thenPowerRange: `30${n}-31${n}`,
}));

it.each<[AssessedDiscipline, boolean, number, string]>([
  ['swim', false, 0, '> 1:02 | > 2:02'],
  ['swim', false, 5, '< 1:05 | < 2:05'],
  ['swim', true, 5, '< 03:15 | < 04:15'],
  ['bike', false, 5, '6 | 16 | 146'],
  ['bike', true, 5, '> 215 | > 315 | 140-151'],
  ['run', true, 1, '4:02 - 4:12 | 3:02 - 3:12 | 202-212 | 302-312 | 140-151'],
  ['run', true, 5, '< 4:06 | < 3:06 | > 206 | > 306 | 140-151'],
])('shows a %s, as ranges: %s, in row %i', (discipline, isRange, index, expected) => {
  const { cells } = zoneTable(discipline, ZONES, isRange, { swimUnits: 'yards', runUnits: 'kms' }).rows[index]!;
  expect(
    cells
      .map(({ text }) => text)
      .join(' | ')
      .replace(/ +/g, ' '),
  ).toBe(expected);
});

it.each([
  ['12.9', undefined],
  ['', 'Humidity must be in between 0 & 100.'],
  ['12a', 'Humidity is not valid number.'],
])('judges a humidity of "%s"', (value, expected) =>
  expect(parameterFault('humidity', value, 'metric')).toBe(expected),
);
