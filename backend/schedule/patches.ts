import { isDeepStrictEqual } from 'node:util';
import { METER_TO_FEET } from '#core/constants/units';
import type { Day } from '#core/time/days';
import type { Athlete } from '../account/members.ts';
import { refuse } from '../kit/answers.ts';
import { timeOfDayIn } from '../kit/clock.ts';
import { type Fields, fieldsOf, isAbsent, numberIn, optional, writingIn } from '../kit/fields.ts';
import { assessmentById } from '../prescriptions/assessments.ts';
import { recipeFor, sourceOf } from '../prescriptions/prescribe.ts';
import { completeByHand, DIFFERENT_SESSION, WARM_UP_SKIPPED } from './completion.ts';
import {
  flagIn,
  levelIn,
  locationIn,
  requirePlausibleWeather,
  positionIn,
  secondsIn,
  stackIn,
  TOO_EARLY,
  warmUpIn,
  within,
} from './requests.ts';
import { asBeforeHand, beforeHandOf, fromRecipe, fromRecipeWithin, type Session, textsOf } from './sessions.ts';
import { withNewDrills, withWrittenTexts } from './written-texts.ts';
import { toCelsius, type Weather } from '../places/weather.ts';

// Each function applies some fields of a partial update. An absent field changes nothing.

/** Applies start time, place and bike. */
export function withCircumstances(athlete: Athlete, session: Session, patch: Fields): Session {
  // To remove a completion, clients also reset the place to "HOME". A race stays where it takes place.
  const keepsPlace = session.type === 'race' && optional(elapsedIn, patch, 'actualTotal') === 0;
  const isPlaceSent = !isAbsent(patch['location']) && !keepsPlace;
  const location = isPlaceSent ? locationIn(patch, 'location') : session.location;
  const indoor = optional(flagIn, patch, 'indoor') ?? session.indoor;
  const isElsewhere = location !== session.location;
  const sent = isPlaceSent ? positionIn(patch) : undefined;
  const bikeId = session.type === 'bike' ? optional(numberIn, patch, 'bikeId') : undefined;
  if (bikeId && !athlete.profile.bikes?.some((bike) => Number(bike.bikeId) === bikeId)) {
    refuse('This bike does not exist.', 404);
  }
  return {
    ...session,
    startMinute: optional(timeOfDayIn, patch, 'sessionTime') ?? session.startMinute,
    location,
    position: location === 'HOME' ? undefined : (sent ?? (isElsewhere ? undefined : session.position)),
    indoor,
    weather: !session.completion && (isElsewhere || indoor !== session.indoor) ? undefined : session.weather,
    bikeId: bikeId ?? session.bikeId,
  };
}

/** Applies the kind of workout, its level, duration and warm-up, the texts and the coach's note. */
export function withPrescription(athlete: Athlete, session: Session, patch: Fields): Session {
  const rewritten = withRecipe(athlete, session, patch);
  const note = patch['customNotes'] === undefined ? undefined : writingIn(patch, 'customNotes');
  const isAdvice = session.recipe && note === sourceOf(session.recipe.stackId).guidance.content;
  return {
    ...withWrittenTexts(athlete, rewritten, fieldsOf(patch['sessionDetail']), session),
    ...(note !== undefined && !isAdvice && { coachNote: note || undefined }),
  };
}

function withRecipe(athlete: Athlete, session: Session, patch: Fields): Session {
  const { recipe, type } = session;
  const newStackId = optional((fields, name) => stackIn(fields, name, type), patch, 'sessionStackName');
  const stackId = newStackId ?? recipe?.stackId;
  const level = optional(levelIn, patch, 'sessionLevel') ?? recipe?.level ?? 1;
  const seconds = optional(secondsIn, patch, 'plannedTotal') ?? (newStackId ? undefined : session.plannedSeconds);
  const warmUp = warmUpIn(patch, type);
  const warmUpMinutes = (warmUp.warmUpMinutes ?? session.warmUpMinutes) || undefined;

  if (!stackId) return { ...session, plannedSeconds: seconds ?? 0, warmUpMinutes };
  if (level === 0) {
    const blank = { recipe: undefined, plannedZoneSeconds: [], texts: textsOf(session), warmUpMinutes };
    return { ...session, ...blank, plannedSeconds: seconds ?? session.plannedSeconds };
  }

  const asked = { ...recipe, ...warmUp, stackId, level };
  if (!newStackId && isDeepStrictEqual(asked, recipe) && seconds === session.plannedSeconds) return session;
  const newRecipe = recipeFor(athlete, stackId, level, { ...asked, seconds, isByCoach: true });
  if (newStackId) return { ...session, ...fromRecipe(newRecipe), texts: undefined, warmUpMinutes: undefined };
  const isNewLength = seconds !== session.plannedSeconds;
  if (isNewLength && assessmentById(stackId)) refuse('The length of a test is fixed.');
  const prescribed = fromRecipeWithin(newRecipe, isNewLength ? seconds : undefined);
  const rewritten = { ...session, ...prescribed, title: session.title };
  return asked.warmUpImpact === recipe?.warmUpImpact ? rewritten : withNewDrills(rewritten);
}

function weatherIn(fields: Fields, name: string): Weather {
  const weather = fieldsOf(fields[name]);
  return requirePlausibleWeather({
    celsius: toCelsius(numberIn(weather, 'tempF')),
    humidity: numberIn(weather, 'humidity'),
    elevationMeters: numberIn(weather, 'elevationFt') / METER_TO_FEET,
  });
}

function interferenceIn(fields: Fields, name: string): number[] {
  const codes = fields[name];
  if (!Array.isArray(codes)) refuse(`"${name}" must be a list.`);
  const chosen = [...new Set(codes.map((code: unknown) => within(0, 9)({ [name]: code }, name)))].filter(Boolean);
  return chosen.length > 0 ? chosen : [0];
}

/** Reads an actual duration of up to 100 hours. A planned one is a day at most. */
const elapsedIn = (fields: Fields, name: string): number => Math.round(within(0, 100 * 3600)(fields, name));

/**
 * Applies the outcome: weather, what interfered with the session, and a completion by hand. A duration of 0 removes
 * that completion. The duration of a recorded session doesn't change. `stored` is the session without this update, of
 * which `edited` already has the rest.
 */
export function withOutcome(athlete: Athlete, stored: Session, edited: Session, patch: Fields, lastDay: Day): Session {
  const session = {
    ...edited,
    interference: optional(interferenceIn, patch, 'interference') ?? edited.interference,
    weather: optional(weatherIn, patch, 'weatherData') ?? edited.weather,
  };
  const { completion } = session;
  const seconds = optional(elapsedIn, patch, 'actualTotal');
  if (seconds === undefined) return session;
  if (completion?.recorded) return seconds ? session : refuse('Please unlink the files of this session instead.');
  if (seconds === 0) return beforeHandOf(session);
  // For a recorded session, clients send a duration, but no completion codes. Ignore that duration if the file was
  // unlinked meanwhile.
  if (!completion && isAbsent(patch['wuCompletion']) && isAbsent(patch['msCompletion'])) return session;
  if (session.day > lastDay) refuse(TOO_EARLY);

  const code = (name: string, last: number, known?: number) =>
    Math.round(optional(within(1, last), patch, name) ?? known ?? refuse(`"${name}" is missing.`));
  const codes = {
    warmUp: code('wuCompletion', WARM_UP_SKIPPED, completion?.byHand?.warmUp),
    mainSet: code('msCompletion', DIFFERENT_SESSION, completion?.byHand?.mainSet),
  };
  return completeByHand(athlete, session, seconds, codes, asBeforeHand(stored));
}
