import { TranslateHolder } from '#core/language/translate-holder';
import { setUp } from '#core/testing';
import { type AnswerCheck, ManualScoreEntryValidators as Checks } from './manual-score-entry-validators';

const run = Checks.runDistanceTimeValidator;

// prettier-ignore
it.each<[string, AnswerCheck, string, string]>([
  ['Swim pace must be between 00:45 and 03:59', Checks.swimDistanceTimeValidator('yards'), '45 3:59', '44 4:00 1:75'],
  ['Swim pace must be between 00:52 and 04:21', Checks.swimDistanceTimeValidator('meters'), '0:52 4:21', '0:51 4:22 x'],
  ['Longest swim time should be between 00:15:00 and 04:00:00', Checks.longestSwimValidator(), '15:00 4:00:00', '14:59 4:00:01 75:00'],
  ['Bike time must be between 00:28:56 and 01:34:00', Checks.bikeDistanceTimeValidator('miles'), '28:56 1:34:00 0:75:00', '28:55 1:34:01 1:00:00:00'],
  ['Bike time must be between 00:29:58 and 01:37:00', Checks.bikeDistanceTimeValidator('kilometers'), '29:58 1:37:00', '29:57 1:37:01'],
  ['Bike FTP must be between 30 and 700 watts', Checks.bikeFTPValidator(), '30 700', '29 701 1:00'],
  ['Longest bike time should be between 00:15:00 and 10:00:00', Checks.longestBikeValidator(), '15:00 10:00:00', '14:59 10:00:01'],
  ['Run time must be between 00:12:30 and 01:05:00', run('auto', '5k', 'metric'), '12:30 1:05:00', '12:29 1:05:01'],
  ['Run time must be between 00:26:00 and 02:15:00', run('auto', '10k', 'standard'), '26:00 2:15:00', '25:59 2:15:01'],
  ['Invalid Format', run('auto', '5k', 'metric'), '20:59', '20:75 60:00 60:00:00'],
  ['Run time must be between 4:01 and 20:55', run('manual', '5k', 'standard'), '4:01 20:55', '4:00 20:56'],
  ['Run time must be between 2:30 and 13:00', run('manual', '5k', 'metric'), '2:30 13:00', '2:29 13:01'],
  ['Run pace must be between 04:11 and 21:44', Checks.runFTPValidator('miles'), '4:11 21:44 5:75', '4:10 21:45'],
  ['Run time must be between 2:36 and 13:30', Checks.runFTPValidator('kilometers'), '2:36 13:30', '2:35 13:31'],
  ['Longest run time should be between 00:15:00 and 07:00:00', Checks.longestRunValidator(), '15:00 7:00:00', '14:59 7:00:01'],
])('%s', (message, check, passing, failing) => {
  setUp();
  expect(['', ...passing.split(' ')].filter(check)).toEqual([]);
  for (const text of failing.split(' ')) expect(TranslateHolder.instant(check(text) ?? 'passed'), text).toBe(message);
});
