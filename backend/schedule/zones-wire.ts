import { MILE_TO_KM, YARD_TO_METER } from '#core/constants/units';
import type { SessionZone } from '#schedule/schedule.records';
import type { Athlete } from '../account/members.ts';
import { durationText } from '../kit/clock.ts';
import { type Range, targetsOf, type Zone, ZONE_NAMES, ZONES, type ZoneTargets } from '../prescriptions/zones.ts';
import { fitnessIn, type Measure, type Session } from './sessions.ts';

const EXERTION: Record<Zone, string> = { 1: '1 - 2', 2: '3 - 4', 3: '5 - 6', 4: '7 - 8', 5: '9', 6: '10' };

/** Returns a zone's targets as strings. Each range starts at its easy end, so paces run from slow to fast. */
function targetsToWire(type: Session['type'], { speed, watts, heartRate }: ZoneTargets, isMetric: boolean) {
  const numbers = ({ low, high }: Range, gap: number) => `${Math.round(low)} - ${Math.round(high) - gap}`;
  const paces = ({ low, high }: Range, meters: number) =>
    `${durationText(meters / low)} - ${durationText(meters / high)}`;
  const [road, yards] = [isMetric ? 1000 : 1000 * MILE_TO_KM, 100 * YARD_TO_METER];
  const power = watts ? String(Math.round(watts.target)) : '';
  return {
    hr: heartRate ? numbers(heartRate, 1) : '',
    power,
    // For a run, clients themselves end a range one watt before the next one, so don't do it here.
    ...(watts && { thenPower: power, thenPowerRange: numbers(watts, type === 'run' ? 0 : 1) }),
    ...(speed && type === 'run' && { paceThen: durationText(road / speed.target), paceRange: paces(speed, road) }),
    ...(speed &&
      type === 'swim' && {
        metersThenPace: durationText(100 / speed.target),
        meterPaceRange: paces(speed, 100),
        yardsThenPace: durationText(yards / speed.target),
        yardsPaceRange: paces(speed, yards),
      }),
  };
}

export function zonesToWire(athlete: Athlete, session: Session): SessionZone[] {
  const { type, completion, plannedSeconds, plannedZoneSeconds } = session;
  const fitness = fitnessIn(athlete, session);
  return ZONES.map((zone, index) => {
    const planned = plannedZoneSeconds[index] ?? 0;
    const actual = completion?.zoneSeconds[index];
    // If nothing was measured, the assumed time is shown in every measure.
    const assumed = completion?.measure === 'PERCEIVED_EXERTION' ? actual : undefined;
    const by = (measure: Measure) => completion?.recorded?.zoneSeconds[measure]?.[index] ?? assumed;
    return {
      zoneType: `z${zone}`,
      zoneLabel: ZONE_NAMES[zone],
      planned: String(planned),
      actual: String(actual ?? ''),
      percentage: String(Math.round((100 * planned) / plannedSeconds) || 0),
      rpe: EXERTION[zone],
      ...targetsToWire(type, targetsOf(type, fitness, zone), athlete.profile.measurementSystem !== 'standard'),
      pace: completion ? (by('PACE') ?? null) : '',
      actualHr: by('HR'),
      // For a run without a power sensor, the time in pace zones stands in for the time in power zones.
      actualPower: by('POWER') ?? (type === 'run' ? by('PACE') : undefined),
      actualGAPace: type === 'run' ? by('PACE') : undefined,
    };
  });
}
