import { setUp } from '#core/testing';
import type { ExecutionScore } from './schedule.records';
import { aSession } from './testing';
import { convertToHHMMSS, getScore, getSessionTime, getStressClass, getStressString } from './session-display';

describe('how a session is written', () => {
  it.each([
    [undefined, '', ''],
    [0, '', ''],
    [19, 's1', 'Very Low Stress (<20)'],
    [20, 's2', 'Low Stress (20-29)'],
    [29, 's2', 'Low Stress (20-29)'],
    [29.5, 's3', 'Moderate Stress (30-54)'],
    [54, 's3', 'Moderate Stress (30-54)'],
    [55, 's4', 'High Stress (55-89)'],
    [89, 's4', 'High Stress (55-89)'],
    [89.5, 's5', 'Very High Stress (>90)'],
  ])('a stress of %s is %s', (score, band, label) => {
    setUp();
    expect([getStressClass(score), getStressString(score, true)]).toEqual([band, label]);
  });

  it.each([
    ['06:30AM', '6:30 am'],
    ['12:05PM', '12:05 pm'],
    ['25:00PM', '--:--'],
    ['', '--:--'],
  ])('the start %j reads %s', (time, text) => expect(getSessionTime(time)).toBe(text));

  it.each([
    ['', '0:00'],
    ['45', '0:45'],
    [3725, '1:02:05'],
    [90_000, '25:00:00'],
  ])('%j seconds read %s', (seconds, text) => expect(convertToHHMMSS(seconds)).toBe(text));

  it.each<[ExecutionScore, ExecutionScore, string]>([
    [92, 80, '92'],
    ['', 82, '82'],
    [0, 85, '85'],
    [0, null, '0'],
    ['na', '', 'N/A'],
    [null, null, 'N/A'],
  ])('the scores %j and %j read %s', (achievement, achievementHr, text) =>
    expect(getScore(aSession({ achievement, achievementHr }))).toBe(text),
  );
});
