import { computed, ErrorHandler, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { tap } from 'rxjs';
import { answerOf } from '#core/http/answer-of';
import { LocalstorageService } from '#core/session/localstorage.service';
import type { FeaturePerkType } from '#gamification/perk.records';
import { PerksService } from '#gamification/perks.service';

/** Asks anew with every visit, since the member may just have unlocked it. */
export function injectPerk(type: FeaturePerkType) {
  const perks = inject(PerksService);
  const errors = inject(ErrorHandler);
  const { athlete } = inject(LocalstorageService);
  const request = rxResource({
    stream: () =>
      perks.getPerks(athlete().athleteId, type).pipe(tap({ error: (failure) => errors.handleError(failure) })),
  });
  const answer = answerOf(request);
  return { request, status: computed(() => answer()?.memberFeaturePerkStatus) };
}

export type Perk = ReturnType<typeof injectPerk>;
