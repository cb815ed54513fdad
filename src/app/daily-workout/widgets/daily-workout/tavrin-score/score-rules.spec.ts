import { averageOf, getType } from './score-rules';

it.each([
  [[70, 80, 75, 0], 56, 'bg-warning'],
  [[19, 20], 20, 'bg-orange'],
  [[19], 19, 'bg-danger'],
  [[80], 80, 'bg-success'],
  [[100], 100, 'bg-success'],
  [[101], 101, ''],
  [[100, undefined, undefined, 50], 75, 'bg-warning'],
  [[undefined], undefined, ''],
])('the weeks %j average %s, drawn as "%s"', (scores, average, type) => {
  expect([averageOf(scores), getType(averageOf(scores))]).toEqual([average, type]);
});
