import { TestBed } from '@angular/core/testing';
import { TranslateHolder } from '#core/language/translate-holder';
import { setUp } from '#core/testing';
import { OnboardService } from '#sign-in/onboard.service';
import { DISCIPLINE_STEPS, type Member } from './disciplines';
import { statusOnOpening } from './edit-status';
import { valueFault } from './performance-validators';
import type { Discipline, Metric, PerformanceEditStatus } from './performance.records';
import { scoreRangesFor } from './score-ranges';

const MEMBER: Member = { email: 'nora@example.com', weight: 140, measurementSystem: 'standard' };

function statusOf(question: string, more?: Partial<PerformanceEditStatus>): PerformanceEditStatus {
  const [type, mode, metric = null] = question.split(' ') as [Discipline, string, Metric?];
  return { ...statusOnOpening(type, mode, null), metric, ...more };
}

// prettier-ignore
it.each([
  ['swim manual yards', '', '00:45 03:59', '00:44', 'Swim pace must be between 00:45 and 03:59'],
  ['swim auto yards', 'Intermediate', '01:32 02:03', '01:31 02:04 00:99', 'Swim time must be between 01:32 min and 02:03 min'],
  ['swim auto meters', 'Developing', '02:16 02:51', '02:15', 'Swim time must be between 02:16 min and 02:51 min'],
  ['swim auto meters', 'Novice', '01:30 04:21', '04:22 02:99', 'Swim pace must be between 00:52 and 04:21'],
  ['swim auto meters', 'Elite', '01:06', '', 'Field cannot be empty.'],
  ['bike manual', '', '30 700', '29 701', 'Bike FTP must be between 30 and 700 watts'],
  ['bike auto miles', 'Elite', '28:56 1:34:00', '28:55 99:99', 'Bike time must be between 00:28:56 and 01:34:00'],
  ['bike auto kilometers', '', '1:37:00', '0:75:00', 'Invalid Format'],
  ['run auto 5k', '', '1:05:00', '1:05:01', 'Run time must be between 00:12:30 and 01:05:00'],
  ['run manual', '', '4:11', '4:10', 'Run pace must be between 04:11 and 21:44'],
  ['run manual 5k', '', '4:10', '20:56', 'Run time must be between 4:01 and 20:55'],
])('%s, level "%s", takes %s and refuses "%s"', (question, levelName, taken, refused, message) => {
  setUp();
  const status = statusOf(question);
  const level = scoreRangesFor(status.type, status.metric).find(({ name }) => name === levelName) ?? null;
  const faultOf = (value: string) => TranslateHolder.instant(valueFault(value, status, MEMBER, level) ?? '');
  for (const value of taken.split(' ')) expect(faultOf(value), value).toBe('');
  for (const value of refused.split(' ')) expect(faultOf(value), value).toBe(message);
});

// prettier-ignore
it.each([
  ['swim auto meters', { swimDistance: '400 meters', thresholdValue: 'V', swimHoursPerWeek: '', weight: 140 }],
  ['swim manual yards', { swimDistance: '100 yards', thresholdValue: 'V' }],
  ['bike auto miles', { bikeDistance: '15 miles', bikeDistanceTime: 'V', bikeHoursPerWeek: '', weight: 140 }],
  ['bike manual miles', { bikeDistance: 'manual', thresholdValue: 'V' }],
  ['run auto 10k', { runDistance: '10 kilometers', runDistanceTime: 'V', runHoursPerWeek: '', weight: 140 }],
  ['run manual 5k', { runDistance: '1 mile', thresholdValue: 'V' }],
])('saves %s', (question, fields) => {
  const { http, signInAthlete } = setUp();
  signInAthlete();
  const status = statusOf(question, { value: ' V. ', longestTime: 135 });
  DISCIPLINE_STEPS[status.type].save(TestBed.inject(OnboardService), status, MEMBER).subscribe();
  const { body } = http.expectOne(({ url }) => url.endsWith(`/save${status.type}`)).request;
  expect(body.body).toEqual({ ...fields, email: MEMBER.email, [`${status.type}DurationLongestSession`]: '02:15:00' });
});

it.each<[string, string, Partial<PerformanceEditStatus>]>([
  ['swim auto', 'swim manual', { step: 'longest', value: 'V' }],
  ['swim auto', 'bike auto', { step: 'metric', value: null, longestTime: 90 }],
  ['run auto', 'run auto', { step: 'longest', value: 'V' }],
  ['run auto', 'run manual', { step: 'ftp', value: 'V' }],
  ['bike manual', 'bike auto', { step: 'metric', value: null }],
])('after %s was left midway, %s opens with %o', (left, opened, expected) => {
  const { type, mode } = statusOf(opened);
  const stored = statusOf(left, { step: 'longest', value: 'V' });
  expect(statusOnOpening(type, mode, stored)).toMatchObject({ type, mode, ...expected });
});
