import type { CoachPicture } from '#coaching/directory.records';
import { containsText } from '#core/search';
import { athleteOf, fullNameOf, updateProfile } from '../account/members.ts';
import { refuse, success } from '../kit/answers.ts';
import { requireInPerson } from '../kit/caller.ts';
import type { Context } from '../kit/context.ts';
import { type Fields, lineIn, numberIn, writingIn } from '../kit/fields.ts';
import type { Router } from '../kit/router.ts';
import { activeCoaches, listedCoach, listedCoaches, listingOf, presentationOf } from './directory.ts';
import { giveCoach } from './give-coach.ts';
import { addTestimonial, testimonialsFor } from './testimonials.ts';

const COACH = '/athletesvcs/athlete/coach';
const USER = '/athletesvcs/athlete/user';
const ANY_COACH = { anyCoach: true };
const LONGEST_TESTIMONIAL = 2000;

export function directoryRoutes(router: Router, context: Context): void {
  const { store } = context;
  const coachIn = (body: Fields) => listedCoach(store, numberIn(body, 'coachId'));

  router.athlete('POST', `${COACH}/onboardsearch`, ({ body, query }) => {
    const wanted = lineIn(body, 'searchString');
    const coaches = query['activeSubscriptionsOnly'] === 'true' ? activeCoaches(store) : listedCoaches(store);
    const found = coaches.filter(({ coachId }) => containsText(fullNameOf(store, coachId), wanted));
    return success(found.map((coach) => listingOf(store, coach)));
  });

  const answersAboutCoach: Record<string, (body: Fields, readerId: number) => unknown> = {
    profile: (body) => listingOf(store, coachIn(body)),
    testimonials: (body, readerId) => testimonialsFor(readerId, context, coachIn(body).coachId),
    photos: (body): CoachPicture[] =>
      presentationOf(store, coachIn(body).coachId).pictures.map((medium) => ({ medium })),
  };
  for (const [name, answer] of Object.entries(answersAboutCoach)) {
    router.athlete('POST', `${COACH}/${name}`, ({ caller, body }) => success(answer(body, caller.id)), ANY_COACH);
  }

  router.athlete('POST', `${COACH}/updatetestimonial`, ({ caller, body }) => {
    requireInPerson(caller, 'write a testimonial');
    const coachId = numberIn(body, 'coachId');
    if (coachId !== athleteOf(store, caller.id).coachId) refuse('You can only write about your own coach.', 403);
    const text = writingIn(body, 'message', LONGEST_TESTIMONIAL).trim() || refuse('Please write something.');
    addTestimonial(context, caller.id, coachId, text);
    return success({});
  });

  router.athlete(
    'POST',
    `${USER}/assigncoach`,
    ({ caller, body }) => {
      giveCoach(context, caller, numberIn(body, 'coachId'), 'directory');
      return success({});
    },
    ANY_COACH,
  );

  router.athlete('POST', '/athletesvcs/onboard/user/save-referring-coach', ({ caller, body }) => {
    giveCoach(context, caller, numberIn(body, 'referringCoachId'), 'referral');
    return success({});
  });

  router.athlete('POST', `${USER}/assessmentBlockChecked`, ({ caller }) => {
    updateProfile(store, caller.id, { assessmentChecked: 1 });
    return success({});
  });
}
