import type { ScheduledSession } from '#schedule/schedule.records';
import { aCompletedSession, aRace, aSession } from '#schedule/testing';
import type { WorkoutDataAvailability } from '#schedule/workout-export.records';
import { exportChoicesOf } from './export-choices';
import { buildSendWorkoutRequest, completionTitleOf, menuEntriesFor, platformsFor } from './menu-rules';

const ALLOWED: WorkoutDataAvailability = {
  isWorkoutDownloadAllowed: 'true',
  isWorkoutPushAllowed: 'true',
  workoutPushVendors: ['ZWIFT', 'GARMIN', 'WAHOO'],
};

beforeEach(() => void vi.setSystemTime(new Date(2026, 4, 13, 0, 5)));
afterEach(() => void vi.useRealTimers());

it.each<[string, ScheduledSession, boolean, WorkoutDataAvailability | undefined, string]>([
  ['a planned run', aSession(), false, ALLOWED, 'move copy uploadFile performAssessment downloadSession'],
  ['a run not known to have a workout', aSession(), false, undefined, 'move copy uploadFile performAssessment'],
  ['a swim', aSession({ sessionType: 'SWIM' }), false, ALLOWED, 'move copy uploadFile performAssessment'],
  ['own strength', aSession({ sessionType: 'strength', isAthleteCreated: 'true' }), false, ALLOWED, 'move copy delete'],
  [
    "a recorded run in the coach's hands",
    aCompletedSession(),
    true,
    undefined,
    'moveAllSessions copyAllSessions addASession restore move copy uploadFile delete unlink performAssessment',
  ],
  ['a race of today', aRace(), false, undefined, 'uploadFile delete'],
  [
    "a race of the coach's tomorrow",
    aRace({ date: '05/14/2026', actualTotal: 3600 }),
    false,
    undefined,
    'uploadFile delete',
  ],
  ['a race to come', aRace({ date: '05/14/2026' }), true, undefined, 'addASession restore delete'],
  ['a past race', aRace({ date: '05/12/2026' }), false, undefined, 'uploadFile delete'],
  [
    'a past race that is done',
    aRace({ date: '05/12/2026', actualTotal: 3600 }),
    true,
    undefined,
    'addASession restore uploadFile',
  ],
])('the menu of %s', (_name, session, asCoach, availability, actions) => {
  expect(menuEntriesFor(session, { sessions: [session] }, asCoach, availability).map(({ action }) => action)).toEqual(
    actions.split(' '),
  );
});

it.each([
  [aSession(), 'sessionMenu.manuallyComplete'],
  [aCompletedSession(), 'sessionMenu.editDetails'],
  [aSession({ date: '05/14/2026' }), undefined],
  [aCompletedSession({ date: '05/14/2026' }), 'sessionMenu.editDetails'],
])('only a session up to today can be completed, and every completed one edited (%#)', (session, title) => {
  expect(completionTitleOf(session)).toBe(title);
});

it.each([
  ['05/13/2026', 'true', ['WAHOO', 'GARMIN', 'ZWIFT']],
  ['05/12/2026', 'true', ['GARMIN']],
  ['05/13/2026', 'false', []],
] as const)('a session of %s, sending allowed: %s', (date, isWorkoutPushAllowed, vendors) => {
  const platforms = platformsFor(aSession({ date }), { ...ALLOWED, isWorkoutPushAllowed });
  expect(platforms.map(({ vendor }) => vendor)).toEqual(vendors);
});

it.each([
  ['HOME', { latitude: 1, longitude: 2 }, { latitude: 48, longitude: 8 }],
  ['CURRENT', { latitude: 1, longitude: 2 }, { latitude: 1, longitude: 2 }],
  ['CURRENT', null, { latitude: 0, longitude: 0 }],
])('a session at %s, with the device at %j, is sent with %j', (location, position, sent) => {
  const request = buildSendWorkoutRequest(aSession({ location, latitude: 48, longitude: 8 }), 'ZWIFT', position);
  expect(request).toEqual({ vendorName: 'ZWIFT', memberId: 12, sessionId: 4711, location, ...sent });
});

it.each([
  ['FIT', 'HR'],
  ['MRC', 'POWER'],
] as const)('a preference for heart rate opens a %s export with %s', (prefExportFileType, metric) => {
  expect(exportChoicesOf({ prefExportFileType, prefIntensityMetric: 'HR' }).prefIntensityMetric).toBe(metric);
});
