import { inject, Service } from '@angular/core';
import { map, type Observable, switchMap } from 'rxjs';
import { holds } from '../edits';
import { ApiService, listOrEmpty } from '../http/api.service';
import { unlessStored } from '../http/unless-stored';
import { WriteQueue } from '../http/write-queue';
import { LocalstorageService } from '../session/localstorage.service';
import type { MemberPreferences, SegmentType, TavrinScorePreference } from './profile.records';
import { UserProfileService } from './user-profile.service';

const SCORE_PREFERENCES = '/athletesvcs/athlete/tavrin-score-preferences';

@Service()
export class MemberPreferencesService {
  private readonly api = inject(ApiService);
  private readonly session = inject(LocalstorageService);
  private readonly queue = inject(WriteQueue);
  private readonly profiles = inject(UserProfileService);

  getMemberPreferences(): Observable<MemberPreferences> {
    return this.api.read(this.path);
  }

  /**
   * Saves the changed preferences. The profile also contains the measurement system and the date format, so it is read
   * again after a change to either.
   */
  saveMemberPreferences(changes: Partial<MemberPreferences>): Observable<unknown> {
    const look = this.getMemberPreferences().pipe(map((now) => holds(now, changes) || undefined));
    const send = () => unlessStored<unknown>(this.api.send('POST', this.path, changes), look);
    if (!changes.measurementSystem && !changes.prefDateFormat) return send();
    return this.queue.add('profile', () => send().pipe(switchMap(() => this.profiles.profile())));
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
