import { describe, expect, it } from 'vitest';
import { aCompletedSession, aDay, anUnlinkedFile, aRace, aSession } from '#schedule/testing';
import { plannedSecondsOf } from '#schedule/planned-time';
import { entriesFor } from './widgets/daily-menu/menu-entries';
import { mergeableSessions } from './screens/manage-files/mergeable-sessions';
import { readSessionTime, writeSessionTime } from '#schedule/session-time';

describe('the rules of the session dialogs', () => {
  it.each([
    ['01:30', 5400],
    ['00:00', 0],
    ['00:90', 5400],
    ['23:59', 86340],
    ['24:00', null],
    ['45', null],
    ['1:', null],
    ['', null],
  ])('reads the planned time "%s" as %s', (text, seconds) => {
    expect(plannedSecondsOf(text)).toBe(seconds);
  });

  it.each([
    ['12:30AM', 0, '12:30AM'],
    ['12:30PM', 12, '12:30PM'],
    ['07:05PM', 19, '07:05PM'],
    ['', 12, '12:00PM'],
  ])('reads the time of day "%s", and writes it back', (text, hours, written) => {
    expect(readSessionTime(text).getHours()).toBe(hours);
    expect(writeSessionTime(readSessionTime(text))).toBe(written);
  });

  it.each([
    ['a run with a file', aCompletedSession(), 1],
    ['a run without one', aSession(), 0],
    ['a ride with a file', aCompletedSession({ sessionType: 'bike' }), 0],
    ['a run of another day', aCompletedSession({ date: '05/12/2026' }), 0],
  ])('knows whether a run file can be merged into %s', (_, session, count) => {
    expect(mergeableSessions(anUnlinkedFile(), aDay({ sessions: [session] }))).toHaveLength(count);
  });

  it.each([
    [{ sessions: [] }, false, 'add restore upload'],
    [{ sessions: [], unlinkedFiles: [anUnlinkedFile()] }, false, 'add restore upload manage_files'],
    [{ sessions: [aSession()] }, false, 'move copy add restore upload'],
    [{ sessions: [aSession()] }, true, 'move copy delete add restore upload coach_replace'],
    [{ sessions: [aRace({ date: '05/13/2999' })] }, false, 'delete add restore upload'],
    [{ sessions: [aRace({ date: '05/13/2999' })] }, true, 'delete add restore upload'],
    [{ sessions: [aRace({ date: '05/13/2020' })] }, false, 'delete add restore upload'],
    [{ sessions: [aRace({ date: '05/13/2020', raceCompleted: true })] }, true, 'add restore upload'],
    [{ sessions: [aCompletedSession()] }, false, 'copy add restore upload unlink'],
    [{ sessions: [aCompletedSession()] }, true, 'copy delete add restore upload unlink'],
  ])('offers what fits the day and the person (%#)', (day, asCoach, actions) => {
    expect(entriesFor(aDay(day), asCoach).map(({ action }) => action)).toEqual(actions.split(' '));
  });
});
