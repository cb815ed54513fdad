import type { SessionPatch } from './schedule-request.records';
import type { ScheduledSession } from './schedule.records';
import { holdsPatch } from './stored-patch';
import { aSession } from './testing';

const WEATHER = { tempF: 52, tempC: 11, humidity: 55, elevationFt: 984, elevationMeters: 300 };
const REMOVAL: SessionPatch = { actualTotal: 0, wuCompletion: null, msCompletion: null, interference: [] };

/** Allows values of other types, which a session from the back end may have. */
const sent = (fields: object) => fields as Partial<ScheduledSession>;

it.each<[SessionPatch, Partial<ScheduledSession>, boolean]>([
  [{ weatherData: { tempF: 51.8, humidity: 55, elevationFt: 984 } }, { weatherData: WEATHER }, true],
  [{ weatherData: { tempF: 53, humidity: 55, elevationFt: 984 } }, { weatherData: WEATHER }, false],
  [{ weatherData: { tempF: 0 } }, { weatherData: null }, false],
  [{ weatherData: null }, { weatherData: WEATHER }, true],
  [{ bikeId: 8 }, { sessionType: 'run', bikeId: null }, true],
  [{ bikeId: 8 }, { sessionType: 'BIKE', bikeId: '8' }, true],
  [{ bikeId: 8 }, { sessionType: 'bike', bikeId: 7 }, false],
  [REMOVAL, { actualTotal: '', interference: [0] }, true],
  [REMOVAL, { actualTotal: '3600', wuCompletion: 1, msCompletion: 3, interference: [0] }, false],
  [{ ...REMOVAL, location: 'HOME' }, { sessionType: 'race', location: 'Auckland, NZ' }, true],
  [{ ...REMOVAL, location: 'HOME' }, { sessionType: 'run', location: 'Auckland, NZ' }, false],
  [{ interference: [7, 1] }, sent({ interference: ['1', '7'] }), true],
  [{ interference: [] }, sent({ interference: null }), true],
  [{ interference: [] }, { interference: [2] }, false],
  [{ interference: [0] }, { interference: [] }, false],
  [{ indoor: 'false', msCompletion: '4' }, { indoor: undefined, msCompletion: 4 }, true],
  [{ indoor: 'true' }, { indoor: 'false' }, false],
  [{ latitude: 40.0149856, longitude: -105.27 }, sent({ latitude: '40.01499', longitude: -105.27 }), true],
  [{ latitude: 40.0149856 }, { latitude: 47.5 }, false],
])('finds %j in a session with %j: %s', (patch, stored, expected) => {
  expect(holdsPatch(aSession(stored), patch)).toBe(expected);
});
