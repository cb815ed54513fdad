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
  /** The day's sums, where the answer has them. */
  attained_xp?: number;
  max_xp?: number;
  sessionXp?: XpSessionScore[];
  /** By session id. Not on the wire: `XpService` adds it. */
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
  /** Of the first day asked for. */
  dayScore?: XpDayScore;
  week: XpWeekScore[];
}

export interface WeeklyXpBonus {
  earnedType: XpBonusType | 'SESSION';
  /** On a "SESSION" entry only. */
  sessionType?: string;
  earnedDate: string;
  earnedPoints: number;
}

export interface WeeklyXpBonusDetails {
  xpBonuses: WeeklyXpBonus[];
  earnedXPBonusTotal?: number;
}

/** The figures are missing for a member without a standing. */
export interface XpLeaderboardMember {
  memberId: number;
  name: string;
  rank?: number;
  points?: number;
  percentile?: number;
}

/** Id, name and rank each come in one of two spellings. */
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

/** Empty for everyone. */
export type XpLeaderboardFilter = '' | 'ageGroup' | 'likeMe';
