import type { TrainingIntensities, TrainingIntensityZone } from '#assessments/intensity.records';
import { METER_TO_FEET, MILE_TO_KM, YARD_TO_METER } from '#core/constants/units';
import { addDays } from '#core/time/days';
import { formatDuration } from '#core/time/format-duration';
import { athleteOf } from '../account/members.ts';
import { success } from '../kit/answers.ts';
import { durationText } from '../kit/clock.ts';
import type { Context } from '../kit/context.ts';
import { choiceIn, dayIn, numberIn, textIn } from '../kit/fields.ts';
import type { Router } from '../kit/router.ts';
import { outdoorWeather, toCelsius, yieldIn } from '../places/weather.ts';
import { type Fitness, fitnessOf, type Range, type Sport, SPORTS, targetsOf, ZONES } from '../prescriptions/zones.ts';
import { ATHLETE, requirePlausibleWeather, positionIn } from '../schedule/requests.ts';
import { weatherToWire } from '../schedule/session-wire.ts';
import { sessionsBetween } from '../schedule/sessions.ts';
import { systemOf } from './sent-facts.ts';

const DATA_IQ_DAYS = 28;

const numbers = ({ low, high }: Range, share = 1) => `${Math.round(low * share)}-${Math.round(high * share) - 1}`;

/**
 * Formats a range of speeds as paces, the slower one first, such as "5:30-5:00". The text must be short: for a run, a
 * phone shows five values side by side.
 */
const paces = ({ low, high }: Range, meters: number) =>
  [low, high].map((speed) => formatDuration(Math.round(meters / speed), 'm:ss')).join('-');

/**
 * Returns the targets of each zone. `share` is the part of the usual speed and power that the same effort yields in the
 * given weather. A pace is the time for `meters`.
 */
function zonesOf(sport: Sport, fitness: Fitness, share: number, meters = 0): TrainingIntensityZone[] {
  return ZONES.map((zone) => {
    const { speed, watts, heartRate } = targetsOf(sport, fitness, zone);
    return {
      zoneType: `z${zone}`,
      hr: heartRate ? numbers(heartRate) : '',
      ...(watts && {
        power: String(Math.round(watts.target)),
        thenPower: String(Math.round(watts.target * share)),
        powerRange: numbers(watts),
        thenPowerRange: numbers(watts, share),
      }),
      ...(speed && {
        pace: durationText(meters / speed.target),
        thenPace: durationText(meters / share / speed.target),
        // Clients read the range in neutral weather from `enPaceRange` for a run, but from `paceRange` for a swim. For
        // a swim, both are the same, as the weather doesn't affect it.
        enPaceRange: paces(speed, meters),
        paceRange: paces(speed, meters / share),
      }),
    };
  });
}

export function intensitiesRoutes(router: Router, { store, today, minuteOfDay }: Context): void {
  router.athlete('POST', `${ATHLETE}/ti/get`, ({ caller, body }) => {
    const athlete = athleteOf(store, caller.id);
    const isMetric = systemOf(athlete) === 'metric';
    const [temperature, elevation] = [numberIn(body, 'temperature'), numberIn(body, 'elevation')];
    const share = yieldIn(
      requirePlausibleWeather({
        celsius: isMetric ? temperature : toCelsius(temperature),
        humidity: numberIn(body, 'humidity'),
        elevationMeters: isMetric ? elevation : elevation / METER_TO_FEET,
      }),
    );
    const pool = choiceIn(body, 'swimUnits', ['yards', 'meters']) === 'yards' ? 100 * YARD_TO_METER : 100;
    const road = choiceIn(body, 'runUnits', ['miles', 'kms']) === 'miles' ? 1000 * MILE_TO_KM : 1000;
    return success<TrainingIntensities>({
      swim: zonesOf('swim', fitnessOf(athlete, 'swim'), 1, pool),
      bike: zonesOf('bike', fitnessOf(athlete, 'bike'), share),
      run: zonesOf('run', fitnessOf(athlete, 'run'), share, road),
    });
  });

  router.athlete('POST', `${ATHLETE}/weather/lookup`, ({ caller: { id }, header }) =>
    success(weatherToWire(outdoorWeather(athleteOf(store, id), today(id), minuteOfDay(id), positionIn(header)))),
  );

  router.athlete('GET', `${ATHLETE}/data-iq`, ({ caller, query }) => {
    const day = dayIn({ date: textIn(query, 'date').replace(/^(\d\d)(\d\d)(\d{4})$/, '$3-$2-$1') }, 'date');
    const discipline = choiceIn(query, 'discipline', SPORTS);
    const completed = sessionsBetween(store, caller.id, addDays(day, 1 - DATA_IQ_DAYS), day).filter(
      ({ type, completion }) => type === discipline && completion,
    );
    const recorded = completed.filter(({ completion }) => completion?.recorded);
    return success({ discipline, score: Math.round((100 * recorded.length) / completed.length) || 0 });
  });
}
