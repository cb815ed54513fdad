import { inject, Service } from '@angular/core';
import { EMPTY, map, type Observable, tap } from 'rxjs';
import { ApiService } from '#core/http/api.service';
import { memberSignal } from '#core/session/member-signal';
import type { FeaturePerkType, MemberFeaturePerk, MemberFeaturePerkList } from './perk.records';

const PATH = '/athletesvcs/member-feature-perk/';

@Service()
export class PerksService {
  private readonly api = inject(ApiService);

  /** The number of available unlocks in the latest list, whichever screen has read it. */
  readonly availablePerks = memberSignal<number | undefined>(undefined);

  /** Reads the list of the member whose token is sent. `memberId` has no effect on it. */
  getPerks(memberId?: number): Observable<MemberFeaturePerkList>;
  getPerks(memberId: number | undefined, perkType: FeaturePerkType): Observable<MemberFeaturePerk>;
  getPerks(memberId?: number, perkType?: FeaturePerkType): Observable<MemberFeaturePerkList | MemberFeaturePerk> {
    if (perkType) return this.api.request<MemberFeaturePerk>('GET', `${PATH}${memberId}/${perkType}`);
    return this.api.request<MemberFeaturePerkList>('GET', PATH).pipe(
      map((list) => ({
        ...list,
        featurePerkUnlocksAvailable: Number(list?.featurePerkUnlocksAvailable ?? 0),
        memberFeaturePerks: list?.memberFeaturePerks ?? [],
      })),
      tap((list) => this.availablePerks.set(list.featurePerkUnlocksAvailable)),
    );
  }

  unlockPerk(memberId: number, perkType?: FeaturePerkType): Observable<unknown> {
    if (!perkType) return EMPTY;
    return this.api.send('POST', `${PATH}${memberId}/${perkType}/unlock`, this.api.envelope(undefined));
  }
}
