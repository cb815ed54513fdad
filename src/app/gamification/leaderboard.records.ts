import type { Id } from '#core/ids';
import type { XpLeaderboardLine } from './xp.records.ts';

export type LeaderboardDateRange = 'ALL_TIME' | '12_MONTH' | 'CURRENT';

export interface LeaderboardFilter {
  /** Only athletes of the member's gender and age. */
  likeMe: boolean;
  dateRange: LeaderboardDateRange;
}

/** A line of either board as it is sent: a session's has a score, the XP board's has points. */
export type LeaderboardLine = Partial<XpLeaderboardLine> & { score?: number };

export interface LeaderboardResult {
  id?: Id;
  name: string;
  score?: number;
  /** Written out, with its unit. Empty on a session's board. */
  xpPoints: string;
  rank?: number;
  percentile?: number;
}

/** The member's own figures are missing for one who has not completed the session. */
interface SessionFigures {
  memberId: Id;
  firstname: string;
  lastName: string;
  /** The board's number. */
  sessionSubTypeId: number;
  sessionName: string;
  /** "BIKE", "SWIM", "RUN" or another. */
  sessionType: string;
  /** "First", "Best" or "Average". */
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

/** What the list shows: the member's figures in one view, and that view's lines. */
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
