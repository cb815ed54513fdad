import { faultOf, type WeatherField } from './weather';

it.each<['standard' | 'metric', WeatherField, string[], string[], string]>([
  ['standard', 'temperature', ['-20', '0', '120'], ['-21', '121', '-', ''], 'validation.tempValidValue'],
  ['metric', 'temperature', ['-29', '49'], ['-30', '50'], 'validation.tempRangeError'],
  ['metric', 'humidity', ['0', '100'], ['', '101'], 'validation.humidityValidValue'],
  ['standard', 'elevation', ['0', '7000'], ['7001'], 'validation.elevValidValue'],
  ['metric', 'elevation', ['0', '2100'], ['2101'], 'validation.elevRangeError'],
])('for a %s member the %s may be %j but not %j', (measurementSystem, field, valid, invalid, message) => {
  for (const entry of valid) expect(faultOf(field, entry, { measurementSystem })).toBeUndefined();
  for (const entry of invalid) expect(faultOf(field, entry, { measurementSystem })).toBe(message);
});
