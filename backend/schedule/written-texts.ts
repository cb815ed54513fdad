import type { AdditionalSessionDetails } from '#coaching/coach-session.records';
import type { Athlete } from '../account/members.ts';
import { type Fields, writingIn } from '../kit/fields.ts';
import { prescribe, recipeFor, type Wishes } from '../prescriptions/prescribe.ts';
import { resourcesFor } from '../prescriptions/resources.ts';
import { type Part, PARTS } from '../prescriptions/workout.ts';
import { plainLinesOf } from './plain-lines.ts';
import { LONGEST_TEXT } from './requests.ts';
import { fromRecipe, type Session, textsOf } from './sessions.ts';

/**
 * Returns the texts and times that a coach sees for a kind of workout. The default warm-up impact is 1, as in the
 * coach's wizard for new sessions.
 */
export function proposalFor(athlete: Athlete, stackId: string, level: number, wishes: Wishes) {
  const recipe = recipeFor(athlete, stackId, level, { warmUpImpact: 1, ...wishes, isByCoach: true });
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
 * Applies the texts from an editor, which sends all of them. Texts that the member hasn't changed stay as they are, so
 * generated ones continue to follow the recipe. The exception is a run's drills, which are kept as sent: no step
 * depends on them.
 */
export function withWrittenTexts(athlete: Athlete, session: Session, sent: Fields, before = session): Session {
  const { recipe } = session;
  const generated = recipe && prescribe(recipe).texts;
  const proposed = recipe && proposalFor(athlete, recipe.stackId, recipe.level, { seconds: recipe.seconds });
  const texts = { ...session.texts };
  for (const part of PARTS.filter((each) => sent[each] !== undefined)) {
    const text = writingIn(sent, part);
    const isDrills = part === 'warmUp' && recipe?.warmUpImpact !== undefined;
    if (!isDrills && text === textsOf(before)[part]) continue;
    if (text === generated?.[part] || (!isDrills && text === proposed?.[part])) delete texts[part];
    else texts[part] = writingIn(sent, part, Math.max(LONGEST_TEXT, textsOf(before)[part].length));
  }
  if (Object.keys(texts).length === 0) return { ...session, texts: undefined, writtenFor: undefined };
  const isUnchanged = (part: Part) => texts[part] === before.texts?.[part];
  const lengthFor = (part: Part) =>
    isUnchanged(part) ? (before.writtenFor?.[part] ?? before.recipe?.seconds) : recipe?.seconds;
  const written = PARTS.filter((part) => texts[part] !== undefined);
  return { ...session, texts, writtenFor: Object.fromEntries(written.map((part) => [part, lengthFor(part)])) };
}

/** Returns what a member reads in a text. The editor changes the markup of a text that is changed and changed back. */
const wordsOf = (text: string) => plainLinesOf(text).replace(/\s+/g, ' ');

/** Whether a coach has written the text of a part. A stored text can also read like a generated one. */
export function isWritten({ recipe, texts }: Session, part: Part): boolean {
  const text = texts?.[part];
  if (text === undefined) return false;
  const words = wordsOf(text);
  // A run's drills are stored as they were sent, perhaps for another warm-up impact.
  const isGenerated = (warmUpImpact: number) =>
    recipe && wordsOf(prescribe({ ...recipe, warmUpImpact }).texts[part]) === words;
  return ![1, 2, 3, 4, 5, 6].some(isGenerated);
}

/** Makes a run's drills follow a new warm-up impact, unless the coach has written the drills. */
export function withNewDrills(session: Session): Session {
  const { warmUp, ...others } = session.texts ?? {};
  return warmUp === undefined || isWritten(session, 'warmUp') ? session : { ...session, texts: others };
}
