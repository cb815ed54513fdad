import { addDays, addMonths, type Day } from '#core/time/days';
import type { LeaderboardDateRange, LeaderboardFilter, LeaderboardSetAnswer } from '#gamification/leaderboard.records';
import { type Athlete, athleteOf } from '../account/members.ts';
import { confirmedEntriesOf } from '../assessments/entries.ts';
import { SCORE_FIELDS } from '../assessments/record.ts';
import { refuse } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import type { Store } from '../kit/store.ts';
import { sum } from '../kit/sum.ts';
import { type Stack, stackById } from '../prescriptions/stacks.ts';
import type { Sport } from '../prescriptions/zones.ts';
import { BORN_TOGETHER, peersOf } from './peers.ts';
import { firstLines, ranked } from './ranking.ts';
import { earningsBetween, earningsOf } from './standing.ts';
import { nameOnBoards } from './user-names.ts';

/**
 * The kinds of workout ("stacks") that have a leaderboard. Clients identify a leaderboard by its position in this list,
 * from 1, so add new ones at the end.
 */
export const BOARDS = [
  ...['B.Long', 'B.Recovery', 'B.Easy', 'B.Tempo', 'B.Threshold', 'B.Power', 'B.Sprints'],
  ...['R.Recovery', 'R.Easy', 'R.Long', 'R.OffBike', 'R.Tempo', 'R.Threshold', 'R.Intervals', 'R.Hills'],
  ...['S.Recovery', 'S.Technique', 'S.Endurance', 'S.Tempo', 'S.Threshold', 'S.Speed', 'S.Sprints'],
];

const [EVER_SINCE, FOR_EVER] = ['0000-01-01', '9999-12-31'];

function daysOf(range: LeaderboardDateRange, today: Day): [first: Day, last: Day] {
  if (range === 'ALL_TIME') return [EVER_SINCE, FOR_EVER];
  if (range === '12_MONTH') return [addMonths(today, -12), FOR_EVER];
  const first = `${today.slice(0, 7)}-01`;
  return [first, addDays(addMonths(first, 1), -1)];
}

/**
 * Returns an athlete's scores in one kind of workout, oldest first. Each is the session's execution score times the
 * athlete's fitness score on that day, equalized for age and gender.
 */
function scoresOf(store: Store, athlete: Athlete, stack: Stack, days: [Day, Day]): number[] {
  const sport = stack.discipline as Sport;
  const assessments = confirmedEntriesOf(store, athlete.id, sport);
  const abilityOn = (day: Day) =>
    assessments.find((entry) => entry.day <= day)?.scores.equalizedQor ?? athlete.profile[SCORE_FIELDS[sport]] ?? 0;
  return earningsBetween(earningsOf(store, athlete.id), ...days)
    .sessions.filter(({ stackId }) => stackId === stack.id)
    .flatMap(({ date, score }) => (score === undefined ? [] : score * abilityOn(date)));
}

export function sessionBoardOf(
  { store, today }: Context,
  memberId: number,
  boardNumber: number,
  { likeMe, dateRange }: LeaderboardFilter,
): LeaderboardSetAnswer {
  const stack = stackById(BOARDS[boardNumber - 1] ?? '') ?? refuse('This leaderboard does not exist.', 404);
  const member = athleteOf(store, memberId);
  const days = daysOf(dateRange, today(memberId));
  const entrants = peersOf(store, member, likeMe ? BORN_TOGETHER : undefined)
    .map((peer) => ({ id: peer.id, name: nameOnBoards(store, peer), scores: scoresOf(store, peer, stack, days) }))
    .filter(({ scores }) => scores.length);

  function viewOf(pick: (scores: number[]) => number) {
    const entries = entrants.map(({ scores, ...entrant }) => ({ ...entrant, score: Math.round(pick(scores)) }));
    const lines = ranked(entries, ({ score }) => score);
    return { lines: firstLines(lines), own: lines.find(({ id }) => id === memberId) };
  }

  const first = viewOf((scores) => scores[0]!);
  const best = viewOf((scores) => Math.max(...scores));
  const average = viewOf((scores) => sum(scores) / scores.length);
  const deltaOf = ({ own }: typeof first) => own && first.own && own.score - first.own.score;
  const ownScores = entrants.find(({ id }) => id === memberId)?.scores ?? [];
  return {
    memberId,
    firstname: member.profile.firstName,
    lastName: member.profile.lastName,
    sessionSubTypeId: boardNumber,
    sessionName: stack.name,
    sessionType: stack.discipline.toUpperCase(),
    defaultView: ownScores.length > 1 ? 'Best' : 'First',
    sessionScore: ownScores.at(-1),
    firstTimeScore: first.own?.score,
    firstTimeRank: first.own?.rank,
    firstTimePercentile: first.own?.percentile,
    firstLeaderBoardResult: first.lines,
    bestScore: best.own?.score,
    bestScoreDelta: deltaOf(best),
    bestValueRank: best.own?.rank,
    bestValuePercentile: best.own?.percentile,
    bestLeaderBoardResult: best.lines,
    avgScore: average.own?.score,
    avgScoreDelta: deltaOf(average),
    avgValueRank: average.own?.rank,
    avgValuePercentile: average.own?.percentile,
    avgLeaderBoardResult: average.lines,
  };
}
