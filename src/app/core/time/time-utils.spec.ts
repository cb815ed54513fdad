import { TimeUtils } from './time-utils';

describe('TimeUtils', () => {
  it('tells durations from other texts', () => {
    const texts = ['59', '12:59', '75:30:00', '60', '12:60', '75:30', '1:02:03:04', '', '-1:00:00', 'x:10:00'];
    expect(texts.filter(TimeUtils.isTimeValid)).toEqual(['59', '12:59', '75:30:00']);
  });

  it('reads seconds, and compares with both bounds included', () => {
    const texts = ['1:05:00', '04:21', '45', '', null, '1:2:3:4'];
    expect(texts.map(TimeUtils.calculateTimeInSecs)).toEqual([3900, 261, 45, 0, 0, NaN]);
    expect(texts.map(TimeUtils.secondsFromHHMMSS)).toEqual([3900, 261, NaN, 0, 0, NaN]);
    const paces = ['0:51', '0:52', '04:21', '4:22'];
    expect(paces.filter((pace) => TimeUtils.isTimeInBetween(pace, '00:52', '04:21'))).toEqual(['0:52', '04:21']);
  });

  it.each([
    [null, ''],
    [0, ''],
    [45, '45s'],
    [90, '1m 30s'],
    [3599.7, '1hr'],
    [3929, '1h 5m'],
    [3930, '1h 6m'],
    [7170, '2hrs'],
    [90_060, '25h 1m'],
  ])('writes %s seconds as "%s"', (seconds, text) => {
    expect(TimeUtils.convertToHHMMmob(seconds)).toBe(text);
  });

  it('moves hours into the minutes', () => {
    const texts = ['1:05:30', '0:1:5', '12:30', undefined];
    expect(texts.map(TimeUtils.convertHHMMSSToMMSS)).toEqual(['65:30', '01:05', '12:30', undefined]);
  });

  it('labels the outer ranges as open ones', () => {
    const choices = TimeUtils.getTimeRange([
      { start: '01:10', end: '01:10', mid: '01:05' },
      { start: '01:10', end: '01:30', mid: '01:20' },
      { start: '01:30', end: '01:30', mid: '01:40' },
    ]);
    expect(choices.map(({ displayName, value }) => [displayName, value])).toEqual([
      [' < 01:10', '01:05'],
      ['01:10 - 01:30', '01:20'],
      [' > 01:30', '01:40'],
    ]);
  });
});
