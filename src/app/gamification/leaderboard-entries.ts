import type {
  LeaderboardEntry,
  LeaderboardLine,
  LeaderboardResult,
  LeaderboardSet,
  LeaderboardSetAnswer,
} from './leaderboard.records';
import { formatPoints } from './points.pipe';
import type { XpLeaderboardSet } from './xp.records';

const nameOf = ({ firstname, lastName }: LeaderboardLine) => [firstname, lastName].filter(Boolean).join(' ');

function xpText(points: number | undefined): string {
  const written = formatPoints(points);
  return written && `${written} XP`;
}

function resultsOf(lines: LeaderboardLine[] | null | undefined): LeaderboardResult[] {
  return (lines ?? []).map((line) => ({
    id: Number(line.id) === 0 ? line.memberId : (line.id ?? line.memberId),
    name: line.name || nameOf(line),
    score: line.score,
    xpPoints: xpText(line.points),
    rank: Number(line.rank) || line.memberRank,
    percentile: line.percentile,
  }));
}

export function deserialize(answer: LeaderboardSetAnswer): LeaderboardSet {
  return {
    ...answer,
    firstLeaderBoardResult: resultsOf(answer.firstLeaderBoardResult),
    bestLeaderBoardResult: resultsOf(answer.bestLeaderBoardResult),
    avgLeaderBoardResult: resultsOf(answer.avgLeaderBoardResult),
  };
}

function figuresOf(set: LeaderboardSet, view: string | undefined): LeaderboardEntry {
  switch (view) {
    case 'First':
      return {
        percentile: set.firstTimePercentile,
        score: set.firstTimeScore,
        rank: set.firstTimeRank,
        leaderBoardScore: set.firstLeaderBoardResult,
      };
    case 'Best':
      return {
        percentile: set.bestValuePercentile,
        score: set.bestScore,
        scoreDelta: set.bestScoreDelta,
        rank: set.bestValueRank,
        leaderBoardScore: set.bestLeaderBoardResult,
      };
    default:
      return {
        percentile: set.avgValuePercentile,
        score: set.avgScore,
        scoreDelta: set.avgScoreDelta,
        rank: set.avgValueRank,
        leaderBoardScore: set.avgLeaderBoardResult,
      };
  }
}

export function create(set: LeaderboardSet, view: string | undefined): LeaderboardEntry {
  const { memberId, sessionSubTypeId, sessionName, sessionType, sessionScore, firstTimeScore } = set;
  const session = { sessionSubTypeId, sessionName, sessionType, sessionScore, firstTimeScore };
  const name = nameOf({ firstname: set.firstname, lastName: set.lastName });
  return { memberId, name, ...session, ...figuresOf(set, view) };
}

export function createFromXp({ member, leaderboard }: XpLeaderboardSet): LeaderboardEntry {
  const { memberId, name, rank, percentile, points } = member ?? {};
  return { memberId, name, rank, percentile, xpPoints: xpText(points), leaderBoardScore: resultsOf(leaderboard) };
}
