import type { MeasurementSystem } from '#core/constants/units';
import type { ScheduledSession } from '#schedule/schedule.records';
import { aSession } from '#schedule/testing';
import type { WeatherField } from '#schedule/weather';
import { statsOf } from '../../statistics';
import { currentBikeOf, getLocationText, linkedNumbersOf, validateWeatherNumbers } from './number-rules';

const OWN = { distance: 10, movingTime: '50:00', totalElevationGain: 0, avgHeartRate: 150 };
const LEGACY = { distance: 1523.6, movingTime: 1666, totalElevationGain: 0, avgWatts: 200.6, avgSpeed: 8.5 };

it.each<[Partial<ScheduledSession>, MeasurementSystem, string[]]>([
  [{ sessionType: 'run', activityStats: OWN }, 'metric', ['10 km', '5:00 / km', '0 m', '150']],
  [{ sessionType: 'run', activityStats: OWN, power: 250, avgSpeed: 12 }, 'metric', ['10 km', '5:00 / km', '0 m']],
  [{ sessionType: 'run', activityStats: OWN, isLinkedFile: 'false' }, 'metric', ['', '', '', '']],
  [{ sessionType: 'swim' }, 'standard', ['1666 yds', '', '1:40 / 100y', '']],
  [{ sessionType: 'bike' }, 'metric', ['1.5 km', '201', '30.6 kph', '']],
  [{ sessionType: 'strength' }, 'metric', ['1.5 km']],
])('%j shows a %s member %j', (fields, system, shown) => {
  const session = aSession({ isLinkedFile: 'true', ...fields });
  const columns = linkedNumbersOf(session, statsOf(session, LEGACY, system), system);
  expect(columns.map(({ text, unit }) => text && [text, unit].join(' ').trim())).toEqual(shown);
});

it.each<[MeasurementSystem, WeatherField, string[], string[], string]>([
  ['metric', 'temperature', ['-18', '49'], ['-19', '50', 'warm'], '-18 ~ 49'],
  ['standard', 'temperature', ['0', '120'], ['-1'], '0 ~ 120'],
  ['metric', 'humidity', ['0'], [''], '0 ~ 100'],
  ['standard', 'elevation', ['7000'], ['7000.5'], '0 ~ 7000'],
])('a %s member may correct the %s to %j but not %j', (measurementSystem, field, valid, invalid, range) => {
  const faultOf = (entry: string) => validateWeatherNumbers(field, entry, { measurementSystem });
  expect(valid.filter(faultOf)).toEqual([]);
  expect(new Set(invalid.map(faultOf))).toEqual(new Set([`Please enter some valid value between ${range}`]));
});

it('names the place and the bike', () => {
  const address = { city: 'Graz', state: '', country: 'Austria' };
  expect([getLocationText('Home', address), getLocationText('CURRENT', address), getLocationText('Linz')]).toEqual([
    'Graz, Austria',
    'CURRENT',
    '',
  ]);
  const bikes = [
    { bikeId: 1, bikeName: 'Old' },
    { bikeId: 2, bikeName: 'New', bikeActive: true },
  ];
  const nameOf = (bikeId: string) => currentBikeOf(aSession({ sessionType: 'bike', bikeId }), bikes)?.bikeName;
  expect(['1', '9'].map(nameOf)).toEqual(['Old', 'New']);
});
