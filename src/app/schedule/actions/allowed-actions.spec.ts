import { expect, it } from 'vitest';
import type { ScheduledSession } from '../schedule.records';
import { aCompletedSession, aDay, aSession } from '../testing';
import { canDelete, isAssessment, SessionActionType, sessionsFor } from './allowed-actions';

const own = { isAthleteCreated: 'true' } as const;

it.each<[string, ScheduledSession, boolean, string]>([
  ['a planned session', aSession({ actualTotal: '0' }), false, 'move copy'],
  ['an own one', aSession(own), true, 'move copy delete'],
  ['an own one completed by hand', aSession({ ...own, actualTotal: '1800' }), false, 'copy delete'],
  ['an own one with a file', aCompletedSession(own), false, 'copy unlink'],
  ['an automatic one', aSession({ autoCreated: true }), false, 'move copy delete'],
  [
    'one left over from a file',
    aSession({ sessionDetail: { ...aSession().sessionDetail, mainSet: 'Created from synced session file' } }),
    true,
    'move copy',
  ],
])('lets the athlete do the right things to %s', (_, session, deletable, inMenu) => {
  const day = aDay({ sessions: [session] });
  const offered = Object.values(SessionActionType).filter((action) => sessionsFor(action, day, false).length);
  expect([canDelete(session, false), offered.join(' ')]).toEqual([deletable, inMenu]);
  expect([canDelete(session, true), sessionsFor('delete', day, true)]).toEqual([true, [session]]);
});

it.each<[Partial<ScheduledSession>, boolean]>([
  [{ ...own, sessionType: 'Swim', sessionZoneLabel: 'css test - 400/200' }, true],
  [{ sessionType: 'swim', sessionZoneLabel: 'CSS Test' }, false],
  [{ ...own, sessionType: 'bike', sessionZoneLabel: 'Time Trial' }, false],
])('tells whether %j can be reverted', (fields, expected) => {
  expect(isAssessment(aSession(fields))).toBe(expected);
});
