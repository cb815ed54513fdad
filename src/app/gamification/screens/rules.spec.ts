import { describe, expect, it } from 'vitest';
import { create, createFromXp, deserialize } from '../leaderboard-entries';
import type { LeaderboardSetAnswer } from '../leaderboard.records';
import { controlOf } from '../perk-rules';
import type { MemberFeaturePerk } from '../perk.records';
import type { XpWeekScore } from '../xp.records';
import { userNameFaults } from './fit-profile/user-name-rules';
import { ordinalOfPercentile } from './percentile';
import { bonusLineOf, monthAndDay, sessionLinesOf } from './weekly-xp/week-lines';

it.each([
  ['LOCKED', 'GENOVARA', undefined, 'unlock', 'unlock'],
  ['LOCKED', 'KORVID_STORE_DISCOUNT_5', undefined, 'unlock', 'locked'],
  ['LOCKED_BY_OTHER_PERK', 'GENOVARA', 'UNLOCKED', 'unlock', 'unlock'],
  ['LOCKED_BY_OTHER_PERK', 'GENOVARA', 'LOCKED', 'locked', 'locked'],
  ['LOCKED_BY_OTHER_PERK', 'GENOVARA', undefined, 'locked', 'locked'],
  ['LOCKED_BY_LEVEL', 'KORVID_GEAR_GOLD', undefined, 'locked', undefined],
  ['UNAVAILABLE', 'GENOVARA', undefined, undefined, undefined],
  ['UNLOCKED', 'KORVID_GEAR_GOLD', undefined, 'unlocked', 'unlocked'],
])('a %s %s behind one that is %s offers the member %s and a coach %s', (status, type, blocker, ...controls) => {
  const perk = { featurePerkType: type, memberFeaturePerkStatus: status, requiredMemberFeaturePerkId: 1 };
  const blocking = blocker ? ({ id: 1, memberFeaturePerkStatus: blocker } as MemberFeaturePerk) : undefined;
  expect([false, true].map((isCoach) => controlOf(perk as MemberFeaturePerk, blocking, isCoach))).toEqual(controls);
});

it.each([
  ['Run_Fast_99', ''],
  ['ab_12', 'Limit'],
  ['thirteen_long', 'Limit'],
  ['abc-123', 'AlphaNumeric'],
  ['é', 'Limit,AlphaNumeric'],
  ['', 'Required,AlphaNumeric'],
])('the user name "%s" breaks the rules "%s"', (name, rules) => {
  expect(userNameFaults(name).join().replaceAll('fitProfile.userName', '')).toBe(rules);
});

it('writes a percentile as an ordinal, and a missing one not at all', () => {
  const written = [0, 11, '21', 22, 112, 1.5, null, undefined].map((value) => ordinalOfPercentile(value, 'en'));
  expect(written).toEqual(['0th', '11th', '21st', '22nd', '112th', '1.5th', '', '']);
});

describe('the lines of a week', () => {
  it.each([
    ['2026-05-04', '5/4'],
    ['05/04/2026', '5/4'],
    ['2026-05-04T23:30:00-06:00', '5/5'],
    [Date.UTC(2026, 4, 4), '5/4'],
    [null, ''],
  ])('date %s as "%s"', (value, text) => {
    expect(monthAndDay(value)).toBe(text);
  });

  it('hold swims, rides and runs alone', () => {
    const week = { days: [{}, { sessionXp: [{ sessionType: 'strength' }, { sessionType: 'run' }] }] } as XpWeekScore;
    expect(sessionLinesOf(week)).toMatchObject([{ sessionType: 'run' }]);
  });

  it('show the bonus of a session by its discipline, without a name', () => {
    const line = bonusLineOf({ earnedType: 'SESSION', sessionType: 'swim', earnedDate: '2026-05-04', earnedPoints: 3 });
    expect(line).toMatchObject({ name: undefined, picture: undefined, sessionType: 'swim' });
  });
});

describe('the entry of a board', () => {
  const figures = { firstTimeScore: 1, bestScore: 3, bestScoreDelta: 2, avgScore: 2, avgScoreDelta: 1 };
  const set = deserialize({ ...figures, bestLeaderBoardResult: null } as LeaderboardSetAnswer);

  it.each([
    ['First', 1, undefined],
    ['Best', 3, 2],
    [undefined, 2, 1],
  ])('has in the view %s the score %i and the delta %s', (view, ...expected) => {
    const { score, scoreDelta, leaderBoardScore } = create(set, view);
    expect([score, scoreDelta, leaderBoardScore]).toEqual([...expected, []]);
  });

  it('reads either spelling of a line, and gives a member without a standing no points', () => {
    const line = { id: 0, memberId: 7, firstname: 'Ada', lastName: 'Holm', rank: 0, memberRank: 4, points: 12345 };
    expect(createFromXp({ member: { memberId: 1, name: 'Nora' }, leaderboard: [line] })).toMatchObject({
      xpPoints: '',
      leaderBoardScore: [{ id: 7, name: 'Ada Holm', rank: 4, xpPoints: '12,345 XP' }],
    });
  });
});
