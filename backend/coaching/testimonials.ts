import type { CoachTestimonial } from '#coaching/directory.records';
import { escapeHtml } from '#core/text';
import { fullNameOf } from '../account/members.ts';
import { photoPathOf } from '../account/photos.ts';
import { refuse } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import type { Table } from '../kit/store.ts';
import { coachOf } from './coaches.ts';

interface Testimonial {
  id: number;
  coachId: number;
  athleteId: number;
  text: string;
  written: string;
}

const [PUBLISHED, SUBMITTED] = [10, 30];
const MOST_OF_ONE_ATHLETE = 10;
/** How long after its submission a testimonial is published. Nobody reviews it here. */
const REVIEW_MS = 24 * 3_600_000;

const testimonials: Table<Testimonial> = {
  name: 'testimonials',
  id: ({ id }) => id,
  owner: ({ coachId }) => coachId,
  order: ({ written }) => written,
};

export function addTestimonial({ store, now }: Context, athleteId: number, coachId: number, text: string): void {
  const own = store.ownedBy(testimonials, coachId).filter((one) => one.athleteId === athleteId);
  if (own.length >= MOST_OF_ONE_ATHLETE) refuse('You cannot write more testimonials for this coach.');
  store.put(testimonials, {
    id: store.nextId(testimonials.name),
    coachId,
    athleteId,
    text,
    written: now().toISOString(),
  });
}

/**
 * Returns a coach's testimonials, newest first. Only the author sees one that isn't published yet. The text is escaped,
 * since clients show it as markup.
 */
export function testimonialsFor(readerId: number, { store, now }: Context, coachId: number): CoachTestimonial[] {
  const isPublished = ({ written }: Testimonial) => Date.parse(written) + REVIEW_MS <= now().getTime();
  return store
    .ownedBy(testimonials, coachId)
    .filter((one) => isPublished(one) || one.athleteId === readerId)
    .reverse()
    .map((one) => ({
      message: escapeHtml(one.text).replaceAll(/\r?\n/g, '<br />'),
      athleteId: one.athleteId,
      athleteName: fullNameOf(store, one.athleteId),
      athleteLocation: '',
      athletePhotoSmall: photoPathOf(store, one.athleteId),
      statusCode: isPublished(one) ? PUBLISHED : SUBMITTED,
      sortOrder: '-1',
      coachId,
      coachName: coachOf(store, coachId).firstName,
    }));
}
