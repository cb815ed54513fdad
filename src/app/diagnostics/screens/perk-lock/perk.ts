import { computed, ErrorHandler, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { tap } from 'rxjs';
import { answerOf } from '#core/http/answer-of';
import { Freshness } from '#core/http/freshness';
import { LocalstorageService } from '#core/session/localstorage.service';
import type { FeaturePerkType } from '#gamification/perk.records';
import { PerksService } from '#gamification/perks.service';

/** Reads a perk's status, and keeps it up to date: the member may unlock the perk meanwhile, here or elsewhere. */
export function injectPerk(type: FeaturePerkType) {
  const perks = inject(PerksService);
  const errors = inject(ErrorHandler);
  const freshness = inject(Freshness);
  const { athlete } = inject(LocalstorageService);
  const request = rxResource({
    stream: () =>
      freshness.follow(() =>
        perks.getPerks(athlete().athleteId, type).pipe(tap({ error: (failure) => errors.handleError(failure) })),
      ),
  });
  const answer = answerOf(request);
  return { request, status: computed(() => answer()?.memberFeaturePerkStatus) };
}

export type Perk = ReturnType<typeof injectPerk>;
