import { describe, expect, it } from 'vitest';
import type { LeaderboardSetAnswer } from '#gamification/leaderboard.records';
import type { XpLeaderboardSet, XpScore } from '#gamification/xp.records';
import type { FitProfile } from '#schedule/schedule.records';
import { athleteOf, athletes, updateProfile } from '../account/members.ts';
import { JONAS, LUCIA, MARTA, NORA, PRIYA, TOM } from '../account/people.ts';
import { assessments, confirmedEntriesOf } from '../assessments/entries.ts';
import { STACKS } from '../prescriptions/stacks.ts';
import { sessions } from '../schedule/sessions.ts';
import { startBackend } from '../testing.ts';
import { seasonOf } from './leaderboard.ts';
import { ledgerOf, ledgers } from './ledgers.ts';
import { ranked } from './ranking.ts';
import { BOARDS } from './session-board.ts';
import { chooseUserName } from './user-names.ts';

async function boards() {
  const { as, context } = await startBackend();
  const ask = (path: string, { id } = MARTA) => as(id).send('GET', `/analyticsSvc/session-score/leaderboard/${path}`);
  return {
    as,
    ask,
    store: context.store,
    xpBoard: (query: string, { id } = MARTA) =>
      as(id).payloadOf<XpLeaderboardSet>('GET', `/athletesvcs/xp-leaderboard?${query}`),
    sessionBoard: async (query: string, member = MARTA) =>
      (await ask(`1?${query}`, member)).json<LeaderboardSetAnswer>(),
  };
}

it.each([
  ['2026-05-13', '2026-04-06', '2026-07-05'],
  ['2026-04-05', '2026-01-05', '2026-04-05'],
  ['2026-01-01', '2025-10-06', '2026-01-04'],
  ['2024-07-01', '2024-07-01', '2024-10-06'],
])('%s lies in the season from %s to %s', (day, ...season) => {
  expect(seasonOf(day)).toEqual(season);
});

it('lets equal scores share a rank', () => {
  const entries = [5, 9, 5, 1].map((score) => ({ score }));
  const places = ranked(entries, ({ score }) => score).map(({ rank, percentile }) => `#${rank} ${percentile}`);
  expect(places).toEqual(['#1 100', '#2 75', '#2 75', '#4 25']);
});

it('gives Marta and Tom five peers under every filter', async () => {
  const { xpBoard, sessionBoard } = await boards();
  for (const member of [MARTA, TOM]) {
    for (const filter of ['ageGroup', 'likeMe']) {
      expect((await xpBoard(`season=true&${filter}=true`, member)).leaderboard.length).toBeGreaterThan(5);
    }
    for (const range of ['ALL_TIME', 'CURRENT']) {
      const { bestLeaderBoardResult } = await sessionBoard(`likeMe=true&dateRange=${range}`, member);
      expect(bestLeaderBoardResult!.length).toBeGreaterThan(5);
    }
  }
  expect((await sessionBoard('likeMe=false&dateRange=ALL_TIME')).avgLeaderBoardResult!.length).toBeGreaterThan(19);
});

it('shows a member under the chosen user name on both boards', async () => {
  const { store, xpBoard, sessionBoard } = await boards();
  chooseUserName(store, MARTA.id, 'fast_marta', 'en');
  const { bestLeaderBoardResult } = await sessionBoard('likeMe=false&dateRange=ALL_TIME', TOM);
  for (const lines of [(await xpBoard('season=true', TOM)).leaderboard, bestLeaderBoardResult]) {
    expect(JSON.stringify(lines)).toContain('fast_marta');
    expect(JSON.stringify(lines)).not.toContain(MARTA.lastName);
  }
});

describe('the XP board', () => {
  it('ranks the athletes in training, and nobody else', async () => {
    const { as, xpBoard } = await boards();
    const score = await as().payloadOf<XpScore>('GET', '/athletesvcs/athlete/sessions/xp-score?startDate=2026-05-11');
    const { leaderboard, member } = await xpBoard('season=false');
    expect(leaderboard.map(({ memberId }) => memberId).slice(0, 3)).toEqual([TOM.id, JONAS.id, MARTA.id]);
    expect(member).toMatchObject({ rank: 3, points: score.tillDateAttainedXp });
    expect((await xpBoard('season=true', NORA)).member).toEqual({ memberId: NORA.id, name: 'Nora Haugen' });
  });

  it('takes those for alike who began their first sport within a year', async () => {
    const { store, xpBoard } = await boards();
    const alike = async () => (await xpBoard('season=true&likeMe=true')).leaderboard.map(({ memberId }) => memberId);
    updateProfile(store, LUCIA.id, { dob: '01/01/1960', swimStartDate: '09/01/2015', runStartDate: '01/01/2024' });
    expect(await alike()).toContain(LUCIA.id);
    expect(await alike()).not.toContain(TOM.id);
    updateProfile(store, LUCIA.id, { bikeStartDate: '08/01/2013' });
    expect(await alike()).not.toContain(LUCIA.id);
  });

  it('sends a hundred lines, and counts everybody for the member and the fit profile', async () => {
    const { as, store, xpBoard } = await boards();
    for (let id = 5000; id < 5100; id++) {
      store.put(athletes, { ...athleteOf(store, TOM.id), id });
      store.put(ledgers, { ...ledgerOf(store, id), carried: { attained: 900_000, max: 900_000 } });
    }
    const [allTime, season] = [await xpBoard('season=false'), await xpBoard('season=true')];
    expect([allTime.leaderboard.length, allTime.member.rank]).toEqual([100, 103]);
    expect((await as().send('GET', `/athletesvcs/athlete/fit-profile/${MARTA.id}`)).json<FitProfile>()).toMatchObject({
      xpTotal: allTime.member.points,
      xpAllTimePercentile: allTime.member.percentile,
      xpSeason: season.member.points,
      xpSeasonPercentile: season.member.percentile,
    });
  });
});

describe('the session board', () => {
  it('exists for every swim, bike and run stack', () => {
    const stacks = STACKS.filter(({ discipline }) => discipline !== 'strength').map(({ id }) => id);
    expect(BOARDS.toSorted()).toEqual(stacks.toSorted());
  });

  it('scores a completion by the ability of its day, within the range', async () => {
    const { store, sessionBoard } = await boards();
    const own = store.ownedBy(sessions, MARTA.id);
    const model = own.find(({ recipe, completion }) => recipe?.stackId === BOARDS[0] && completion)!;
    for (const { id } of own) store.remove(sessions, id);
    for (const [day, score] of Object.entries({ '2025-01-10': 90, '2026-04-28': 100, '2026-05-05': 20 })) {
      store.put(sessions, { ...model, id: score, day, completion: { ...model.completion!, score } });
    }
    const [entry] = confirmedEntriesOf(store, MARTA.id, 'bike');
    store.put(assessments, { ...entry!, scores: { ...entry!.scores, equalizedQor: 60 } });
    updateProfile(store, MARTA.id, { equalizedBikeQor: 50 });

    const within = (range: string) => sessionBoard(`likeMe=false&dateRange=${range}`);
    expect(await within('ALL_TIME')).toMatchObject({
      defaultView: 'Best',
      firstTimeScore: 4500,
      bestScore: 6000,
      bestScoreDelta: 1500,
      avgScore: 3900,
      avgScoreDelta: -600,
    });
    expect(await within('12_MONTH')).toMatchObject({ firstTimeScore: 6000, bestScoreDelta: 0, avgScore: 3600 });
    expect(await within('CURRENT')).toMatchObject({ defaultView: 'First', firstTimeScore: 1200 });
  });

  it('gives no figures to a member who never did the session, and refuses what it does not know', async () => {
    const { ask, sessionBoard } = await boards();
    const board = await sessionBoard('likeMe=false&dateRange=ALL_TIME', PRIYA);
    expect(Object.keys(board).filter((name) => /Score|Rank|Percentile/.test(name))).toEqual([]);
    expect((await ask('99?likeMe=true&dateRange=ALL_TIME')).statusCode).toBe(404);
    expect((await ask('1?likeMe=true&dateRange=YEAR')).statusCode).toBe(400);
  });
});
