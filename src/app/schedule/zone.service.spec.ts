import { expect, it } from 'vitest';
import type { ScheduledSession, SessionZone } from './schedule.records';
import { aCompletedSession, aSession, aZone } from './testing';
import { type ZoneParameter, zoneParameterFor, ZoneService } from './zone.service';

it.each<[ZoneParameter, Partial<SessionZone>, string[]]>([
  ['heartrate', { hr: '140 - 151' }, ['140', '146', '151']],
  ['heartrate', { hr: '' }, ['', '0', '']],
  ['power', { thenPower: '250', thenPowerRange: ' 240 ' }, ['240', '250', '']],
  ['yardsThenPace', { yardsThenPace: '1:30', yardsPaceRange: '1:25-1:35' }, ['1:25', '1:30', '1:35']],
  ['gapace', {}, ['', '', '']],
])('reads a zone by %s from %j', (parameter, fields, expected) => {
  const zones = new ZoneService();
  const zone = aZone(fields);
  zones.setSelectedParam(parameter);
  expect([zones.getMinValue(zone), zones.getTargetValue(zone), zones.getMaxValue(zone)]).toEqual(expected);
});

const recorded = (sessionType: string, zone: Partial<SessionZone>) =>
  aCompletedSession({ sessionType, zones: [aZone(zone)] });

it.each<[ZoneParameter, ScheduledSession]>([
  ['yardsThenPace', aSession({ sessionType: 'swim' })],
  ['pace', aSession()],
  ['gapace', recorded('run', { actualGAPace: 300, pace: 310, actualHr: 140 })],
  ['power', recorded('bike', { actualPower: 180, actualHr: 140 })],
  ['heartrate', recorded('bike', { actualPower: 0, pace: null, actualHr: 140 })],
])('opens a session in %s', (parameter, session) => {
  expect(zoneParameterFor(session, 'standard')).toBe(parameter);
});
