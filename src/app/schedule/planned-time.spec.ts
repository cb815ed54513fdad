import { plannedSecondsOf, plannedTimeFault } from './planned-time';

it.each([
  ['00:00', 0, undefined],
  ['00:90', 5400, undefined],
  ['23:59', 86340, undefined],
  ['24:00', null, 'validation.plannedTimeRange'],
  ['45', null, 'validation.plannedTimeRange'],
])('a planned time of "%s" is %s seconds', (text, seconds, fault) => {
  expect([plannedSecondsOf(text), plannedTimeFault(text)]).toEqual([seconds, fault]);
});
