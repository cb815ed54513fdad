import { inject, Service } from '@angular/core';
import { EMPTY, map, type Observable, tap } from 'rxjs';
import { ApiService } from '#core/http/api.service';
import { memberSignal } from '#core/session/member-signal';
import type { FeaturePerkType, MemberFeaturePerk, MemberFeaturePerkList } from './perk.records';

const PATH = '/athletesvcs/member-feature-perk/';

@Service()
export class PerksService {
  private readonly api = inject(ApiService);

  /** The number of unlocks that the member can still spend, from the list that was last read by any screen. */
  readonly availablePerks = memberSignal<number | undefined>(undefined);

  /** Reads all perks of the member whose token is sent. `memberId` is only needed together with `perkType`. */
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
