import { brokenDayRule } from './day-rules';

it.each([
  ['sat', 'sat', 'sat', 'dayOffError1'],
  ['fri', 'fri', 'sun', 'dayOffError2'],
  ['wed', 'sat', 'wed', 'dayOffError3'],
  ['none', 'sun', 'sun', 'longBikeLongRunError'],
  ['none', 'sat', 'sun', undefined],
  [undefined, undefined, null, undefined],
  ['wed', undefined, undefined, 'dayOffError3'],
])('judges day off %s, long bike %s and long run %s', (dayOff, bikeLongSessionDay, runLongSessionDay, key) => {
  const rule = brokenDayRule({ dayOff, bikeLongSessionDay, runLongSessionDay });
  expect(rule?.messageKey).toBe(key && `preferences.schedule.${key}`);
});
