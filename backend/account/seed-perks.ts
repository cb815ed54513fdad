import type { FeaturePerkType } from '#gamification/perk.records';
import type { Context } from '../kit/context.ts';
import { JONAS, LUCIA, MARTA, PRIYA, SAM, TOM } from './people.ts';
import { grantPerks } from './perks.ts';

export function seedPerks({ store }: Context): void {
  const diagnostics: FeaturePerkType[] = ['SWIM_FORM_ANALYSIS', 'FITNESS_STRESS_READINESS'];
  for (const { id } of [MARTA, TOM, LUCIA, JONAS, PRIYA]) grantPerks(store, id, 'STRENGTH_SESSIONS');
  for (const { id } of [MARTA, TOM, LUCIA, JONAS, SAM]) grantPerks(store, id, ...diagnostics);
  grantPerks(store, MARTA.id, 'GENOVARA', 'ADVANCED_RACE_EXECUTION', 'KORVID_STORE_DISCOUNT_5');
}
