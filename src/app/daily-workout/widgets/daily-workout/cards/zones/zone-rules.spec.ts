import { TestBed } from '@angular/core/testing';
import type { Discipline, IntensityMetric, ZoneType } from '#schedule/schedule.records';
import { aCompletedSession, aSession, aZone } from '#schedule/testing';
import { type ZoneParameter, ZoneService } from '#schedule/zone.service';
import { getActualZone, getZoneWidth, measuredTime, openingParameter, rangeOf } from './zone-rules';

describe('time in zones', () => {
  const heartRateOnly = [aZone({ actualHr: 600, pace: null })];
  const withPace = [aZone({ actualHr: 600, pace: 500, actualGAPace: 520, actualPower: 400 })];

  it.each<[Discipline, IntensityMetric, string, typeof withPace | null, ZoneParameter]>([
    ['bike', 'HR', 'GAP', null, 'heartrate'],
    ['run', 'PACE', 'GAP', null, 'pace'],
    ['run', 'PACE', 'Power', null, 'power'],
    ['run', 'HR', 'Power', null, 'heartrate'],
    ['swim', 'HR', 'GAP', null, 'metersThenPace'],
    ['bike', 'HR', 'GAP', withPace, 'power'],
    ['bike', 'POWER', 'GAP', heartRateOnly, 'heartrate'],
    ['run', 'PACE', 'GAP', heartRateOnly, 'heartrate'],
    ['run', 'PACE', 'GAP', withPace, 'pace'],
    ['run', 'POWER', 'GAP', withPace, 'pace'],
    ['run', 'PACE', 'Power', withPace, 'power'],
  ])('opens case %$, a %s planned by %s', (sessionType, intensityType, runMetric, recorded, expected) => {
    const plan = { sessionType, plannedULV: { intensityType, ulv: 50 } };
    const session = recorded ? aCompletedSession({ ...plan, zones: recorded }) : aSession(plan);
    expect(openingParameter(session, 'metric', runMetric)).toBe(expected);
  });

  const targets = {
    hr: '140 - 151',
    thenPower: '228',
    thenPowerRange: '207 - 239',
    paceThen: '00:07:45',
    paceRange: '00:07:31 - 00:07:59',
    yardsThenPace: '00:01:58',
    yardsPaceRange: '00:02:01 - 00:01:55',
  };

  it.each<[Discipline, ZoneParameter, ZoneType, string | undefined]>([
    ['bike', 'power', 'z3', '207|228|239'],
    ['run', 'power', 'z3', '207|228|238'],
    ['run', 'pace', 'z3', '7:31|7:45|8:00'],
    ['run', 'heartrate', 'z1', '140|146|151'],
    ['bike', 'power', 'z6', '≥\u00a0207'],
    ['run', 'pace', 'z6', '≤\u00a07:31'],
    ['swim', 'yardsThenPace', 'z1', '≥\u00a01:55'],
    ['swim', 'yardsThenPace', 'z2', '2:01|1:58|1:55'],
    ['swim', 'yardsThenPace', 'z6', '≤\u00a02:01'],
    ['swim', 'metersThenPace', 'z2', undefined],
    ['strength', 'heartrate', 'z2', undefined],
  ])('gives a %s by %s in %s the range %s', (discipline, parameter, zoneType, expected) => {
    const zones = TestBed.inject(ZoneService);
    zones.setSelectedParam(parameter);
    const range = rangeOf(zones, aZone({ ...targets, zoneType }), discipline);
    expect(range && Object.values(range).join('|')).toBe(expected);
  });

  it('makes up no target where the heart rate is unknown', () => {
    const zones = TestBed.inject(ZoneService);
    zones.setSelectedParam('heartrate');
    expect(rangeOf(zones, aZone({ hr: '' }), 'bike')).toBeUndefined();
  });

  it.each<[ZoneParameter, number | undefined, number]>([
    ['heartrate', 520, 600],
    ['power', 520, 0],
    ['pace', 520, 520],
    ['pace', 0, 500],
    ['metersThenPace', 520, 500],
  ])('counts the time by %s', (parameter, actualGAPace, expected) =>
    expect(getActualZone(aZone({ actual: '500', actualHr: 600, actualGAPace }), parameter)).toBe(expected),
  );

  it('calls a few seconds "< 30s", and fills a bar no further than its end', () => {
    expect([0, 12, 30].map(measuredTime)).toEqual(['0:00', '< 30s', '0:30']);
    expect([250, 1200].map((seconds) => getZoneWidth(seconds, aSession({ actualTotal: '1000' })))).toEqual([25, 100]);
  });
});
