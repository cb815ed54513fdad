export type XpLevelCategory = 'COPPER' | 'BRONZE' | 'SILVER' | 'GOLD' | 'PLATINUM' | 'DIAMOND' | 'DOUBLE_DIAMOND';

export type XpBonusType = 'PONICORN' | 'BONUS_UNICORN' | 'BONUS_PEGASUS' | 'BONUS_PEGACORN' | 'BONUS_NARWHAL';

export interface XpSessionScore {
  sessionId: number;
  sessionType: string;
  date: string;
  /** The session's title. */
  sessionZoneLabel: string;
  attainedXp: number;
  maxXp: number;
}

export interface XpDayScore {
  /** The day's totals, if the answer has them. */
  attained_xp?: number;
  max_xp?: number;
  sessionXp?: XpSessionScore[];
  /** The scores by session id. They aren't in the answer: `XpService` adds them. */
  sessionXpMap?: Map<number, XpSessionScore>;
}

export interface XpWeekScore {
  attained_xp: number;
  max_xp: number;
  /** Monday first. */
  days: XpDayScore[];
}

export interface XpScore {
  tillDateAttainedXp: number;
  /** The most that the member could have attained up to now. */
  tillDateMaxXp: number;
  levelNumber: number;
  levelCategory: XpLevelCategory;
  /** The score of the first requested day. */
  dayScore?: XpDayScore;
  week: XpWeekScore[];
}

export interface WeeklyXpBonus {
  earnedType: XpBonusType | 'SESSION';
  /** The discipline. Only set for the type "SESSION". */
  sessionType?: string;
  earnedDate: string;
  earnedPoints: number;
}

export interface WeeklyXpBonusDetails {
  xpBonuses: WeeklyXpBonus[];
  earnedXPBonusTotal?: number;
}

/** The member's own line. Rank, points and percentile are missing if the member isn't ranked. */
export interface XpLeaderboardMember {
  memberId: number;
  name: string;
  rank?: number;
  points?: number;
  percentile?: number;
}

/**
 * A line of the XP leaderboard. The back end sends the id, the name and the rank in one of two forms each, such as
 * `rank` or `memberRank`.
 */
export interface XpLeaderboardLine {
  id?: number;
  memberId?: number;
  name?: string;
  firstname?: string;
  lastName?: string;
  rank?: number;
  memberRank?: number;
  points: number;
  percentile?: number;
}

export interface XpLeaderboardSet {
  member: XpLeaderboardMember;
  leaderboard: XpLeaderboardLine[];
}

/** The members to include in the leaderboard. An empty string stands for everyone. */
export type XpLeaderboardFilter = '' | 'ageGroup' | 'likeMe';
