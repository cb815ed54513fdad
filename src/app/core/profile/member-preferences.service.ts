import { inject, Service } from '@angular/core';
import type { Observable } from 'rxjs';
import { ApiService, listOrEmpty } from '../http/api.service';
import { LocalstorageService } from '../session/localstorage.service';
import type { MemberPreferences, SegmentType, TavrinScorePreference } from './profile.records';

const SCORE_PREFERENCES = '/athletesvcs/athlete/tavrin-score-preferences';

@Service()
export class MemberPreferencesService {
  private readonly api = inject(ApiService);
  private readonly session = inject(LocalstorageService);

  getMemberPreferences(): Observable<MemberPreferences> {
    return this.api.read(this.path);
  }

  /** After a change of the measurement system or the date format, the caller loads the profile anew. */
  saveMemberPreferences(changes: Partial<MemberPreferences>): Observable<unknown> {
    return this.api.send('POST', this.path, changes);
  }

  getTavrinScorePreferences(): Observable<TavrinScorePreference[]> {
    return this.api.request<TavrinScorePreference[] | null>('GET', SCORE_PREFERENCES).pipe(listOrEmpty());
  }

  saveTavrinScorePreferences(scores: Partial<Record<SegmentType, number>>): Observable<unknown> {
    return this.api.send('POST', SCORE_PREFERENCES, scores);
  }

  private get path(): string {
    return `/athletesvcs/athlete/member-preferences/${this.session.memberId() ?? ''}`;
  }
}
