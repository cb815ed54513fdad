import type { FitProfile } from '#schedule/schedule.records';
import { athleteOf, athletes } from '../account/members.ts';
import { subscriptionOf } from '../account/subscriptions.ts';
import { refuse } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import type { Store, Table } from '../kit/store.ts';
import { leaderboardOf } from './leaderboard.ts';
import { levelOf, rankOf } from './levels.ts';

const userNames: Table<{ athleteId: number; name: string }> = { name: 'user-names', id: (row) => row.athleteId };

/** Until the member has chosen one, it is made of the first name and the id. */
function userNameOf(store: Store, athleteId: number): string {
  const letters = athleteOf(store, athleteId).profile.firstName.replaceAll(/\W/g, '') || 'member';
  return store.get(userNames, athleteId)?.name ?? `${letters.slice(0, 6)}_${athleteId}`;
}

export function chooseUserName(store: Store, athleteId: number, name: string): void {
  if (!/^\w{6,12}$/.test(name)) refuse('A user name has 6 to 12 letters, digits or underscores.');
  const others = store.all(athletes).filter(({ id }) => id !== athleteId);
  if (others.some(({ id }) => userNameOf(store, id).toLowerCase() === name.toLowerCase())) {
    refuse('This user name is taken.', 409);
  }
  store.put(userNames, { athleteId, name });
}

export function fitProfileOf(context: Context, athleteId: number): FitProfile {
  const lineOn = (isSeason: boolean) =>
    leaderboardOf(context, athleteId, '', isSeason).leaderboard.find(({ memberId }) => memberId === athleteId)!;
  const [season, allTime] = [lineOn(true), lineOn(false)];
  return {
    userName: userNameOf(context.store, athleteId),
    xpLevelCategory: rankOf(levelOf(allTime.points)),
    profilePhotoSmall: '',
    subscriptionName: subscriptionOf(context.store, athleteId).level,
    xpSeason: season.points,
    xpSeasonPercentile: season.percentile ?? 0,
    xpTotal: allTime.points,
    xpAllTimePercentile: allTime.percentile ?? 0,
  };
}
