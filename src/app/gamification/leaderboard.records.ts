import type { Id } from '#core/ids';
import type { XpLeaderboardLine } from './xp.records.ts';

export type LeaderboardDateRange = 'ALL_TIME' | '12_MONTH' | 'CURRENT';

export interface LeaderboardFilter {
  /** Whether to include only athletes of the member's gender who are at most half a year older or younger. */
  likeMe: boolean;
  dateRange: LeaderboardDateRange;
}

/** A line of a leaderboard as it is sent. A session's leaderboard has scores, the XP leaderboard has points. */
export type LeaderboardLine = Partial<XpLeaderboardLine> & { score?: number };

export interface LeaderboardResult {
  id?: Id;
  name: string;
  score?: number;
  /** The formatted XP, with the unit. Empty on a session's leaderboard. */
  xpPoints: string;
  rank?: number;
  percentile?: number;
}

/** A session, with the member's own scores and ranks. These are missing if the member hasn't completed the session. */
interface SessionFigures {
  memberId: Id;
  firstname: string;
  lastName: string;
  /** The id of the leaderboard. */
  sessionSubTypeId: number;
  sessionName: string;
  /** The discipline in capital letters, such as "BIKE". */
  sessionType: string;
  /** The view to show first: "First", "Best" or "Average". */
  defaultView?: string;
  sessionScore?: number;
  firstTimeScore?: number;
  bestScore?: number;
  avgScore?: number;
  bestScoreDelta?: number;
  avgScoreDelta?: number;
  firstTimeRank?: number;
  bestValueRank?: number;
  avgValueRank?: number;
  firstTimePercentile?: number;
  bestValuePercentile?: number;
  avgValuePercentile?: number;
}

type ListName = `${'first' | 'best' | 'avg'}LeaderBoardResult`;

export type LeaderboardSetAnswer = SessionFigures & Partial<Record<ListName, LeaderboardLine[] | null>>;

export type LeaderboardSet = SessionFigures & Record<ListName, LeaderboardResult[]>;

type Session = Pick<
  SessionFigures,
  'sessionSubTypeId' | 'sessionName' | 'sessionType' | 'sessionScore' | 'firstTimeScore'
>;

/** The content of a leaderboard's list: the member's figures in one view, and the lines of that view. */
export interface LeaderboardEntry extends Partial<Session> {
  memberId?: Id;
  name?: string;
  percentile?: number;
  score?: number;
  scoreDelta?: number;
  rank?: number;
  xpPoints?: string;
  leaderBoardScore: LeaderboardResult[];
}
