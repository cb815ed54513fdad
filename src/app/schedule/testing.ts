import type { LinkedDataFile, ScheduledSession, SessionZone, TrainingDay, UnlinkedFile } from './schedule.records';

export function aZone(fields: Partial<SessionZone> = {}): SessionZone {
  return {
    zoneType: 'z2',
    zoneLabel: 'Endurance',
    planned: '2400',
    actual: '',
    percentage: '67',
    rpe: '3-4',
    power: '',
    hr: '140-151',
    pace: '',
    paceThen: '5:30',
    paceRange: '5:15-5:45',
    ...fields,
  };
}

/** Returns a planned run of one hour on Wednesday, 13 May 2026. */
export function aSession(fields: Partial<ScheduledSession> = {}): ScheduledSession {
  return {
    sessionId: '4711',
    athleteId: 12,
    date: '05/13/2026',
    dayName: 'Wednesday',
    phaseId: 7,
    sessionType: 'run',
    sessionName: 'run',
    sessionZoneLabel: 'Threshold Repeats',
    sessionTime: '06:30AM',
    plannedTotal: '3600',
    actualTotal: '',
    sessionDetail: { warmUp: '15 min easy', mainSet: '4 x 5 min @ Z4', coolDown: '10 min easy' },
    zones: [aZone(), aZone({ zoneType: 'z4', zoneLabel: 'Threshold', planned: '1200', percentage: '33' })],
    sessionLevel: 5,
    plannedULV: { intensityType: 'PACE', ulv: 72 },
    location: 'HOME',
    indoor: 'false',
    isSystemGenerated: 'true',
    isAthleteCreated: 'false',
    isLinkedFile: 'false',
    linkedFiles: [],
    ...fields,
  };
}

/** Returns a race on the same day as `aSession`. */
export function aRace(fields: Partial<ScheduledSession> = {}): ScheduledSession {
  return aSession({ sessionId: '4712', sessionType: 'race', sessionZoneLabel: 'City 10K', otherRaceId: 31, ...fields });
}

export function aLinkedFile(fields: Partial<LinkedDataFile> = {}): LinkedDataFile {
  return {
    internalId: 901,
    fileExtention: 'fit',
    trainingsessionFileMetaId: 801,
    isLinkedSession: true,
    sessionType: 'run',
    dateTime: '2026-05-13T06:30:00',
    ...fields,
  };
}

/** Returns the run of `aSession`, completed by a data file. */
export function aCompletedSession(fields: Partial<ScheduledSession> = {}): ScheduledSession {
  return aSession({
    actualTotal: '3540',
    achievement: 92,
    actualULV: { intensityType: 'PACE', ulv: 70 },
    isLinkedFile: 'true',
    linkedFiles: [aLinkedFile()],
    ...fields,
  });
}

export function anUnlinkedFile(fields: Partial<UnlinkedFile> = {}): UnlinkedFile {
  return {
    trainingsessionFileMetaId: 802,
    sessionType: 'run',
    dateTime: '2026-05-13T18:00:00',
    duration: '0:45',
    ...fields,
  };
}

export function aDay(fields: Partial<TrainingDay> = {}): TrainingDay {
  return { date: '05/13/2026', phaseId: 7, dayName: 'Wednesday', sessions: [aSession()], unlinkedFiles: [], ...fields };
}
