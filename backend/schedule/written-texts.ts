import type { AdditionalSessionDetails } from '#coaching/coach-session.records';
import type { Athlete } from '../account/members.ts';
import { type Fields, writingIn } from '../kit/fields.ts';
import { prescribe, recipeFor } from '../prescriptions/prescribe.ts';
import { resourcesFor } from '../prescriptions/resources.ts';
import { PARTS } from '../prescriptions/workout.ts';
import { fromRecipe, type Session, textsOf } from './sessions.ts';

/** What a coach is shown of a stack. The request names no warm-up, so it has the one with which a new session starts. */
export function proposalFor(athlete: Athlete, stackId: string, level: number, seconds?: number) {
  const recipe = recipeFor(athlete, stackId, level, { seconds, warmUpImpact: 1, isByCoach: true });
  const { title, texts } = prescribe(recipe);
  return {
    title,
    ...texts,
    topics: resourcesFor(texts),
    plannedTimeInSec: fromRecipe(recipe).plannedSeconds,
    warmupTimeInSec: (recipe.warmUpMinutes ?? 0) * 60,
  } satisfies AdditionalSessionDetails;
}

/**
 * Editors send all texts back. One that was shown, as the session's or as the proposal's, is not the sender's own:
 * it goes on following the recipe.
 */
export function withWrittenTexts(athlete: Athlete, session: Session, sent: Fields, before = session): Session {
  const shown = textsOf(before);
  const changed = PARTS.filter((part) => sent[part] !== undefined && writingIn(sent, part) !== shown[part]);
  if (changed.length === 0) return session;

  const { recipe } = session;
  const generated = recipe
    ? [prescribe(recipe).texts, proposalFor(athlete, recipe.stackId, recipe.level, recipe.seconds)]
    : [];
  const texts = { ...session.texts };
  for (const part of changed) {
    texts[part] = writingIn(sent, part);
    if (generated.some((each) => each[part] === texts[part])) delete texts[part];
  }
  return { ...session, texts: Object.keys(texts).length > 0 ? texts : undefined };
}
