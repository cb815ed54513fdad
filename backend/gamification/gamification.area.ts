import { daysBetween, mondayOf, sundayOf } from '#core/time/days';
import type { WeeklyXpBonusDetails } from '#gamification/xp.records';
import { refuse, success } from '../kit/answers.ts';
import type { Area } from '../kit/area.ts';
import { choiceIn, dayIn, numberIn, optional, textIn } from '../kit/fields.ts';
import { languageOf } from '../kit/language.ts';
import type { Call } from '../kit/router.ts';
import { sum } from '../kit/sum.ts';
import { NOTIFICATIONS_ASKED } from '../notifications/events.ts';
import { announceRewards } from './announcements.ts';
import { fitProfileOf } from './fit-profile.ts';
import { leaderboardOf } from './leaderboard.ts';
import { videoOf } from './media.ts';
import { perkIn, perksOf, unlockPerk } from './perks.ts';
import { seedLedgers } from './seed.ts';
import { sessionBoardOf } from './session-board.ts';
import { earningsBetween, standingOf, xpScoreOf } from './standing.ts';
import { chooseUserName } from './user-names.ts';

const PERKS_PATH = '/athletesvcs/member-feature-perk/';
const FIT_PROFILE_PATH = '/athletesvcs/athlete/fit-profile/:athleteId';
const LONGEST_INTERVAL_DAYS = 731;

export const gamificationArea: Area = {
  name: 'gamification',
  seed: seedLedgers,

  listen(context) {
    context.events.on(NOTIFICATIONS_ASKED, ({ athleteId }) => announceRewards(context, athleteId));
  },

  routes(router, context) {
    router.athlete('GET', '/athletesvcs/athlete/sessions/xp-score', ({ caller, query }) => {
      const from = dayIn(query, 'startDate');
      const to = optional(dayIn, query, 'endDate') ?? from;
      if (to < from || daysBetween(from, to) > LONGEST_INTERVAL_DAYS) refuse('Ask for two years at most, in order.');
      return success(xpScoreOf(standingOf(context, caller.id), from, to));
    });

    router.athlete('GET', '/athletesvcs/xp-details/weekly-bonus-details', ({ caller, query }) => {
      const day = dayIn(query, 'dateOfWeek');
      const { bonuses } = earningsBetween(standingOf(context, caller.id), mondayOf(day), sundayOf(day));
      return success<WeeklyXpBonusDetails>({
        xpBonuses: bonuses.map((bonus) => ({
          earnedType: bonus.type,
          earnedDate: bonus.day,
          earnedPoints: bonus.points,
        })),
        earnedXPBonusTotal: sum(bonuses.map(({ points }) => points)),
      });
    });

    router.athlete('GET', '/athletesvcs/xp-leaderboard', ({ caller, query }) => {
      const filter = (['ageGroup', 'likeMe'] as const).find((name) => query[name] === 'true') ?? '';
      return success(leaderboardOf(context, caller.id, filter, query['season'] === 'true'));
    });

    router.athlete('GET', '/analyticsSvc/session-score/leaderboard/:boardNumber', ({ caller, params, query }) =>
      sessionBoardOf(context, caller.id, numberIn(params, 'boardNumber'), {
        likeMe: query['likeMe'] === 'true',
        dateRange: choiceIn(query, 'dateRange', ['ALL_TIME', '12_MONTH', 'CURRENT']),
      }),
    );

    router.athlete('GET', FIT_PROFILE_PATH, ({ caller }) => fitProfileOf(context, caller.id));

    router.athlete('PUT', `${FIT_PROFILE_PATH}/:userName`, ({ caller, params, request }) => {
      chooseUserName(context.store, caller.id, textIn(params, 'userName'), languageOf(request));
      return success({});
    });

    router.member('GET', '/athletesvcs/monday-motivational-videos', ({ caller, query }) => {
      const today = context.today(caller.id);
      const videoFor = (mondayDate: unknown) => videoOf(dayIn({ mondayDate }, 'mondayDate'), today);
      if (!('mondayDates' in query)) return success(videoFor(query['mondayDate']) ?? null);
      const mondays = optional(textIn, query, 'mondayDates')?.split(',') ?? [];
      return success(mondays.flatMap((monday) => videoFor(monday) ?? []));
    });

    function perksFor({ caller, request }: Call) {
      const language = languageOf(request);
      return perksOf(context, caller.id, language);
    }

    router.athlete('GET', PERKS_PATH, perksFor);

    router.athlete('GET', `${PERKS_PATH}:memberId/:perkType`, (call) =>
      perkIn(perksFor(call), textIn(call.params, 'perkType')),
    );

    router.athlete('POST', `${PERKS_PATH}:memberId/:perkType/unlock`, (call) => {
      const type = textIn(call.params, 'perkType');
      unlockPerk(context, call.caller, type);
      return perkIn(perksFor(call), type);
    });
  },
};
