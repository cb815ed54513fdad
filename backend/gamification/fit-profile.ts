import type { FitProfile } from '#schedule/schedule.records';
import { athleteOf } from '../account/members.ts';
import { subscriptionOf } from '../account/subscriptions.ts';
import type { Context } from '../kit/context.ts';
import { rankingsOf } from './leaderboard.ts';
import { levelOf, rankOf } from './levels.ts';
import { userNameOf } from './user-names.ts';

export function fitProfileOf(context: Context, athleteId: number): FitProfile {
  const member = athleteOf(context.store, athleteId);
  const { season, allTime } = rankingsOf(context, member);
  return {
    userName: userNameOf(context.store, member),
    xpLevelCategory: rankOf(levelOf(allTime.own?.points ?? 0)),
    profilePhotoSmall: '',
    subscriptionName: subscriptionOf(context.store, athleteId).level,
    xpSeason: season.own?.points,
    xpSeasonPercentile: season.own?.percentile,
    xpTotal: allTime.own?.points,
    xpAllTimePercentile: allTime.own?.percentile,
  };
}
