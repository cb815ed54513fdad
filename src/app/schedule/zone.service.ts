import { Service, signal } from '@angular/core';
import { isTrue } from '#core/flag';
import type { MeasurementSystem } from '#core/profile/profile.records';
import type { ScheduledSession, SessionZone } from './schedule.records';
import { disciplineOf } from './session-rules';

/** The measure that zones are shown in. "gapace" is the grade-adjusted pace of a completed run. */
export type ZoneParameter = 'metersThenPace' | 'yardsThenPace' | 'power' | 'heartrate' | 'pace' | 'gapace';

type TextField = keyof {
  [Name in keyof SessionZone as SessionZone[Name] extends string | undefined ? Name : never]: 0;
};

const FIELDS: Partial<Record<ZoneParameter, { range: TextField; target?: TextField }>> = {
  metersThenPace: { range: 'meterPaceRange', target: 'metersThenPace' },
  yardsThenPace: { range: 'yardsPaceRange', target: 'yardsThenPace' },
  power: { range: 'thenPowerRange', target: 'thenPower' },
  pace: { range: 'paceRange', target: 'paceThen' },
  heartrate: { range: 'hr' },
};

/**
 * Returns the measure that suits a session's zones: heart rate if its data file has no other measure, else the
 * discipline's usual measure.
 */
export function zoneParameterFor(session: ScheduledSession, system: MeasurementSystem | undefined): ZoneParameter {
  const recorded = isTrue(session.isLinkedFile) ? session.zones?.[0] : undefined;
  if (recorded?.actualHr && !recorded.actualPower && !Number(recorded.pace)) return 'heartrate';
  if (disciplineOf(session) === 'swim') return system === 'metric' ? 'metersThenPace' : 'yardsThenPace';
  if (disciplineOf(session) === 'bike') return 'power';
  return recorded?.actualGAPace ? 'gapace' : 'pace';
}

/**
 * Stores the measure in which the member has chosen to see zones, and returns a zone's values in that measure. The
 * methods read a signal, so a template that calls them is updated when the measure changes.
 */
@Service()
export class ZoneService {
  private readonly selected = signal<ZoneParameter | undefined>(undefined);

  getSelectedParam(): ZoneParameter | undefined {
    return this.selected();
  }

  setSelectedParam(parameter: ZoneParameter): void {
    this.selected.set(parameter);
  }

  getRange(zone: SessionZone, parameter = this.selected()): string {
    const fields = parameter && FIELDS[parameter];
    return (fields && zone[fields.range]) ?? '';
  }

  getTargetValue(zone: SessionZone, parameter = this.selected()): string {
    if (parameter === 'heartrate') return this.getMedian(zone.hr);
    const field = parameter && FIELDS[parameter]?.target;
    return (field && zone[field]) ?? '';
  }

  getMinValue(zone: SessionZone, parameter = this.selected()): string {
    return this.getMin(this.getRange(zone, parameter));
  }

  getMaxValue(zone: SessionZone, parameter = this.selected()): string {
    return this.getMax(this.getRange(zone, parameter));
  }

  getMin(range: string | undefined): string {
    return range?.split('-')[0]?.trim() ?? '';
  }

  getMax(range: string | undefined): string {
    return range?.split('-')[1]?.trim() ?? '';
  }

  getMedian(range: string | undefined): string {
    return String(Math.round((Number(this.getMin(range)) + Number(this.getMax(range))) / 2));
  }
}
