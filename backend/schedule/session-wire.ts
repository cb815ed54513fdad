import { METER_TO_FEET } from '#core/constants/units';
import { type Day, mondayOf, weekdayOf } from '#core/time/days';
import type { Flag, ScheduledSession, SessionNote, SessionWeather } from '#schedule/schedule.records';
import type { Athlete } from '../account/members.ts';
import { coachingMarksOf } from './coaching-marks.ts';
import { timeOfDay, wallTime, wireDay } from '../kit/clock.ts';
import type { Store } from '../kit/store.ts';
import { DAY_NAMES } from '../kit/weekdays.ts';
import { sourceOf } from '../prescriptions/prescribe.ts';
import { fitnessOf } from '../prescriptions/zones.ts';
import { activityStatsOf } from '../recordings/stats-wire.ts';
import { races } from './season/races.ts';
import { filesOf, measuresFor } from './completion.ts';
import {
  isScored,
  type Measure,
  outgrownTextsOf,
  plannedStressOf,
  type Session,
  textsOf,
  weatherOf,
} from './sessions.ts';
import { skyOf, toFahrenheit, type Weather } from '../places/weather.ts';
import { zonesToWire } from './zones-wire.ts';

export const dayNameOf = (day: Day): string => DAY_NAMES[weekdayOf(day)]!;

const flag = (value: unknown): Flag => (value ? 'true' : 'false');

const MEASURE_NAMES = { POWER: 'Power', PACE: 'Pace', HR: 'Heart Rate', PERCEIVED_EXERTION: 'Perceived Exertion' };

const stressToWire = (intensityType: Measure, ulv: number) => ({
  intensityType,
  intensityTypeName: MEASURE_NAMES[intensityType],
  ulv,
});

export function weatherToWire(weather: Weather): SessionWeather {
  const { celsius, humidity, elevationMeters } = weather;
  return {
    tempC: Math.round(celsius),
    tempF: Math.round(toFahrenheit(celsius)),
    humidity,
    elevationMeters: Math.round(elevationMeters),
    elevationFt: Math.round(elevationMeters * METER_TO_FEET),
    desc: skyOf(weather),
  };
}

/** Returns the coach's note, then the advice that comes with the prescription. */
export function notesOf({ coachNote, recipe }: Session): SessionNote[] {
  return [
    ...(coachNote ? [{ title: 'Coach Notes', content: coachNote }] : []),
    ...(recipe ? [sourceOf(recipe.stackId).guidance] : []),
  ];
}

export function sessionToWire(store: Store, athlete: Athlete, session: Session, phaseId?: number): ScheduledSession {
  const { type, day, origin, recipe, slot } = session;
  const place = session.position ?? athlete.home;
  const isInOtherWeek = flag(slot && slot.week !== mondayOf(day));
  return {
    sessionId: String(session.id),
    athleteId: athlete.id,
    date: wireDay(day),
    dayName: dayNameOf(day),
    phaseId,
    sessionType: type,
    sessionName: session.title,
    sessionZoneLabel: session.title,
    image: `images/${type}-new.png`,

    sessionTime: timeOfDay(session.startMinute),
    plannedTotal: String(session.plannedSeconds),
    sessionDetail: textsOf(session),
    writtenFor: outgrownTextsOf(session),
    zones: zonesToWire(athlete, session),
    sessionLevel: recipe?.level ?? 0,
    sessionStackId: recipe?.stackId,
    sessionStackName: recipe && sourceOf(recipe.stackId).name,
    warmUpDuration: recipe?.warmUpMinutes ?? session.warmUpMinutes ?? null,
    warmUpImpact: recipe?.warmUpImpact ?? null,
    // Clients first show a run's zones in this measure, so it must be heart rate if the score is by heart rate.
    plannedULV: stressToWire(
      session.completion?.measure === 'HR' ? 'HR' : measuresFor(athlete, type)[0]!,
      plannedStressOf(session),
    ),
    location: session.location,
    latitude: place?.latitude ?? null,
    longitude: place?.longitude ?? null,
    indoor: flag(session.indoor),
    weatherData: weatherToWire(weatherOf(athlete, session)),
    bikeId: session.bikeId ?? null,

    isSystemGenerated: flag(origin === 'plan'),
    isCoachCreated: flag(origin === 'coach'),
    isCoachAdjusted: flag(session.isCoachAdjusted),
    isAthleteCreated: flag(origin === 'athlete' || origin === 'file'),
    isMovedToDifferentWeek: isInOtherWeek,
    isFromDifferentWeek: isInOtherWeek,
    autoCreated: origin === 'file',
    isSessionAutoCreated: origin === 'file',
    autoCreationReviewed: !session.awaitsReview,

    ...completionToWire(store, athlete, session),
    ...(session.raceId && {
      otherRaceId: session.raceId,
      racePriority: store.get(races, session.raceId)?.priority,
      raceCompleted: !!session.completion,
    }),

    myNotes: session.athleteNote ? ['', session.athleteNote] : [],
    sessionNotes: notesOf(session),
    ...coachingMarksOf(store, session),
  };
}

function completionToWire(store: Store, athlete: Athlete, session: Session) {
  const { completion, type } = session;
  const { recorded, byHand } = completion ?? {};
  const score = completion?.score ?? null;
  const isMetric = athlete.profile.measurementSystem !== 'standard';
  const files = filesOf(store, session);
  const subject = { discipline: type, kilograms: fitnessOf(athlete, type).kilograms };
  return {
    actualTotal: completion ? String(completion.seconds) : '',
    wuCompletion: byHand?.warmUp ?? null,
    msCompletion: byHand?.mainSet ?? null,
    interference: session.interference ?? [0],
    achievement: isScored(session) ? score : ('na' as const),
    // Clients show this in place of a score of 0, so it must be the same score.
    achievementHr: completion?.measure === 'HR' ? score : null,
    actualULV: completion && stressToWire(completion.measure, completion.stress),
    activityStats: recorded && activityStatsOf(recorded.summary, subject, isMetric),
    isLinkedFile: flag(recorded),
    linkedFiles: files.map((file) => ({
      internalId: file.id,
      trainingsessionFileMetaId: file.id,
      fileExtention: file.kind,
      isLinkedSession: true,
      // Not the type in the file: by linking the file, the athlete has confirmed that it belongs to this session.
      sessionType: type,
      dateTime: wallTime(file.day, file.startMinute),
    })),
  };
}
