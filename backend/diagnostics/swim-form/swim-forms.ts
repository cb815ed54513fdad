import { INCH_TO_CM } from '#core/constants/units';
import { addDays } from '#core/time/days';
import type { SwimFormTypeId } from '#diagnostics/swim-form/swim-form.records';
import { type Athlete, athleteOf, athletes } from '../../account/members.ts';
import { refuse } from '../../kit/answers.ts';
import type { Context } from '../../kit/context.ts';
import type { Table } from '../../kit/store.ts';
import { SWIM_DRILLS } from '../../prescriptions/lines.ts';
import { sessions, sessionsBetween } from '../../schedule/sessions.ts';
import { type Answers, bestMatchOf, type Swimmer } from './classify.ts';

export interface SwimForm {
  athleteId: number;
  answers: Answers;
  primary: SwimFormTypeId;
  /** Whether the athlete has chosen the primary type. New answers then don't change it. */
  isChosen?: boolean;
}

export const swimForms: Table<SwimForm> = { name: 'swim-forms', id: ({ athleteId }) => athleteId };

/** Returns the athlete's height, arm span and ape index in inches. */
export function buildOf({ profile }: Athlete): { height?: number; armSpan?: number; apeIndex?: number } {
  const [height, armSpan] = [profile.height, profile.armSpan].map(
    (length) => Number(length) / (profile.measurementSystem === 'standard' ? 1 : INCH_TO_CM) || undefined,
  );
  return { height, armSpan, apeIndex: height && armSpan && armSpan - height };
}

export function swimmerOf(athlete: Athlete, answers: Answers): Swimmer {
  return { answers, apeIndex: buildOf(athlete).apeIndex, secondsPer100m: athlete.thresholds?.swimSecondsPer100m };
}

/**
 * Stores an athlete's swim form, and sets the drill that suits it in all swims that are planned for tomorrow or later.
 * All drills take the same time, so nothing else changes in those sessions.
 */
function keep({ store, today }: Context, form: SwimForm): void {
  const drill = SWIM_DRILLS[form.primary];
  store.put(swimForms, form);
  store.put(athletes, { ...athleteOf(store, form.athleteId), swimDrill: drill });
  for (const session of sessionsBetween(store, form.athleteId, addDays(today(form.athleteId), 1), '9999-12-31')) {
    const { type, recipe, completion } = session;
    if (type === 'swim' && recipe && !completion) store.put(sessions, { ...session, recipe: { ...recipe, drill } });
  }
}

export function saveAnswers(context: Context, athleteId: number, answers: Answers): void {
  const former = context.store.get(swimForms, athleteId);
  const best = bestMatchOf(swimmerOf(athleteOf(context.store, athleteId), answers));
  keep(context, former?.isChosen ? { ...former, answers } : { athleteId, answers, primary: best });
}

export function choosePrimary(context: Context, athleteId: number, primary: SwimFormTypeId): void {
  const form = context.store.get(swimForms, athleteId) ?? refuse('Please answer the questions first.');
  keep(context, { ...form, primary, isChosen: true });
}
