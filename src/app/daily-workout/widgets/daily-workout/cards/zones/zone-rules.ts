import type { MeasurementSystem } from '#core/profile/profile.records';
import { formatDuration } from '#core/time/format-duration';
import { TimeUtils } from '#core/time/time-utils';
import type { Discipline, ScheduledSession, SessionZone } from '#schedule/schedule.records';
import { disciplineOf, isCompleted, secondsOf } from '#schedule/session-rules';
import { type ZoneParameter, zoneParameterFor, type ZoneService } from '#schedule/zone.service';
import { convertToHHMMSS, intensityOf } from '#schedule/session-display';

export const PARAMETER_OF = { POWER: 'power', PACE: 'pace', HR: 'heartrate' } as const;

export const PARAMETERS_OFFERED: Partial<Record<Discipline, readonly ZoneParameter[]>> = {
  bike: ['power', 'heartrate'],
  run: ['power', 'pace', 'heartrate'],
  swim: ['yardsThenPace', 'metersThenPace'],
};

export interface ZoneValues {
  start: string;
  target: string;
  end: string;
}

/** A zone at an end of the scale has one bound instead of three values: "≥ 322". */
export type ZoneRange = ZoneValues | { bound: string };

/** Returns the measure in which a session's zones are first shown. */
export function openingParameter(
  session: ScheduledSession,
  system: MeasurementSystem | undefined,
  runIntensityMetric: string | undefined,
): ZoneParameter {
  const discipline = disciplineOf(session);
  const planned = intensityOf(session, session.plannedULV, runIntensityMetric);
  const runsByPlan = discipline === 'run' && (planned === 'HR' || runIntensityMetric === 'Power');
  const followsPlan = isCompleted(session) ? runsByPlan : discipline !== 'swim';
  if (planned && followsPlan) return PARAMETER_OF[planned];
  const recorded = zoneParameterFor(session, system);
  return recorded === 'gapace' ? 'pace' : recorded;
}

export function getActualZone(zone: SessionZone, parameter: ZoneParameter | undefined): number {
  if (parameter === 'heartrate') return secondsOf(zone.actualHr);
  if (parameter === 'power') return secondsOf(zone.actualPower);
  return secondsOf((parameter === 'pace' && zone.actualGAPace) || zone.actual);
}

/** Returns the width of a zone's bar in per cent: the share of the session's time that was spent in the zone. */
export function getZoneWidth(seconds: number, session: ScheduledSession): number {
  const total = secondsOf(session.actualTotal);
  return total ? 100 * Math.min(1, seconds / total) : 0;
}

/** Formats a measured time. A few seconds are noise, so 1 to 29 become "< 30s". */
export function measuredTime(total: string | number): string {
  const seconds = secondsOf(total);
  return seconds > 0 && seconds < 30 ? '< 30s' : convertToHHMMSS(seconds);
}

/** Returns a zone's values in the chosen measure, paces without leading zeros. A missing value is an empty string. */
export function valuesOf(zones: ZoneService, zone: SessionZone): ZoneValues {
  const short = (value: string) => value.replace(/^00:0?(?=\d+:)/, '');
  const lacksHeartRate = zones.getSelectedParam() === 'heartrate' && !zone.hr;
  return {
    start: short(zones.getMinValue(zone)),
    target: lacksHeartRate ? '' : short(zones.getTargetValue(zone)),
    end: short(zones.getMaxValue(zone)),
  };
}

/** Returns where a run's range ends: 1 watt or 1 second before the next range begins. Heart rates stay as they are. */
function endOfRunRange(end: string, parameter: ZoneParameter): string {
  if (!end || parameter === 'heartrate') return end;
  if (parameter === 'power') return String(Number(end) - 1);
  return formatDuration(TimeUtils.calculateTimeInSecs(end) + 1, 'm:ss');
}

export function rangeOf(zones: ZoneService, zone: SessionZone, discipline: Discipline): ZoneRange | undefined {
  const parameter = zones.getSelectedParam();
  if (!parameter || !PARAMETERS_OFFERED[discipline]) return undefined;
  const { start, target, end } = valuesOf(zones, zone);
  const bound = (sign: string, value: string) => (value ? { bound: `${sign}\u00a0${value}` } : undefined);

  if (zone.zoneType === 'z6') return bound(parameter === 'power' || parameter === 'heartrate' ? '≥' : '≤', start);
  if (zone.zoneType === 'z1' && discipline === 'swim' && parameter !== 'heartrate') return bound('≥', end);
  if (!start && !target) return undefined;
  return { start, target, end: discipline === 'run' ? endOfRunRange(end, parameter) : end };
}
