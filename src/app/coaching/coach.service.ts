import { inject, Service } from '@angular/core';
import { map, type Observable, tap } from 'rxjs';
import { ApiPaths } from '#core/constants/app-constants';
import { holds } from '#core/edits';
import { ApiService, listOrEmpty, ONLY_READS, payloadIfAny } from '#core/http/api.service';
import type { ServiceEnvelope } from '#core/http/envelope.records';
import { unlessStored } from '#core/http/unless-stored';
import { sameId } from '#core/ids';
import type { CoachPreferences, CoachProfile } from '#core/profile/profile.records';
import { LocalstorageService } from '#core/session/localstorage.service';
import type { CoachAthlete, CoachAthleteQuery, CoachRacePlan, SupplementalSubscriptionLevel } from './coach.records';

const AS_COACH = { signedFor: 'coach' } as const;
const PREFERENCES = '/athletesvcs/coach/coach-preferences';

/** Reads and changes the data of the signed-in coach, also while that coach acts as an athlete. */
@Service()
export class CoachService {
  private readonly api = inject(ApiService);
  private readonly session = inject(LocalstorageService);

  getCoachAthletes(coachId: number, query: CoachAthleteQuery): Observable<CoachAthlete[]> {
    const path = `/athletesvcs/athlete/${ApiPaths.coachAthletes}`;
    return this.api.post(path, { coachId, ...query }, { ...AS_COACH, ...ONLY_READS });
  }

  /**
   * Returns the upcoming races of the coach's athletes whose subscription has one of the `statuses`. A race that
   * several of them have entered is listed once.
   */
  getRacePlans(coachId: number, statuses: string[], brief = false): Observable<CoachRacePlan[]> {
    const query = { subscriptionCurrentStatusList: statuses.join(), brief: brief || undefined };
    return this.api
      .read<CoachRacePlan[]>(`/athletesvcs/athlete/coach/${coachId}/athlete-race-plans`, { ...AS_COACH, query })
      .pipe(listOrEmpty());
  }

  getSupplementalSubscriptionLevels(): Observable<SupplementalSubscriptionLevel[]> {
    return this.api
      .read<SupplementalSubscriptionLevel[]>('/athletesvcs/supplemental-subscription-levels', AS_COACH)
      .pipe(listOrEmpty());
  }

  getCoachProfile(): Observable<{ coachProfile: CoachProfile }> {
    const body = { accessToken: this.session.getCoachAccessToken() };
    return this.api
      .postEnvelope<{ coachProfile: CoachProfile }>('/athletesvcs/athlete/user/profilebyemail', body, {
        ...AS_COACH,
        ...ONLY_READS,
      })
      .pipe(tap(({ coachProfile }) => this.cache(coachProfile)));
  }

  saveCoachProfile(profile: CoachProfile): Observable<CoachProfile> {
    const envelope = this.api.envelope(profile, {}, 'coach');
    const write = this.api
      .request<ServiceEnvelope<CoachProfile>>('POST', '/athletesvcs/athlete/coach/saveprofile', envelope, AS_COACH)
      .pipe(
        payloadIfAny(),
        map((saved) => saved || profile),
      );
    const look = this.getCoachProfile().pipe(
      map(({ coachProfile }) => (holds(coachProfile, profile) ? coachProfile : undefined)),
    );
    return unlessStored(write, look).pipe(tap((saved) => this.cache(saved)));
  }

  toggleActivityEmail(coachId: number, athleteId: number, enable: boolean): Observable<unknown> {
    const body = { coachId, athleteId, enable };
    return this.api.sendEnvelope('/athletesvcs/athlete/coach/setactivityemail', body, AS_COACH);
  }

  uploadAvatar(coachId: number, file: File): Observable<unknown> {
    const details = { photoType: 'profile', userId: coachId, userType: 'coach' };
    const form = new FormData();
    form.append('uploadMetaData', JSON.stringify(this.api.envelope(details, {}, 'coach')));
    form.append('file', file);
    return this.api.send('POST', '/dipsvc/file/photo/receive', form, AS_COACH);
  }

  getCoachPreferences(): Observable<CoachPreferences> {
    return this.api.read(PREFERENCES, AS_COACH);
  }

  saveCoachPreferences(preferences: CoachPreferences): Observable<unknown> {
    const look = this.getCoachPreferences().pipe(map((now) => holds(now, preferences) || undefined));
    return unlessStored<unknown>(this.api.send('POST', PREFERENCES, preferences, AS_COACH), look);
  }

  /** Emits the back end's confirmation message, if there is one. `errorCodeOf` returns the reason for a refusal. */
  changePassword(oldPassword: string, newPassword: string, coachId: number): Observable<string | undefined> {
    const body = { newPassword, newPasswordRepeat: newPassword, oldPassword };
    return this.api
      .request<ServiceEnvelope<string>>('POST', `/athletesvcs/coach/${coachId}/change-password`, body, AS_COACH)
      .pipe(payloadIfAny());
  }

  isFeatureToggledForCoach(name: string): Observable<boolean> {
    return this.api.read(`/athletesvcs/coach/feature-toggle/${encodeURIComponent(name)}`, AS_COACH);
  }

  /** Caches the profile, unless the coach has signed out meanwhile or the profile is another coach's. */
  private cache(profile: CoachProfile | null | undefined): void {
    if (!profile?.coachId || !this.session.getCoachAccessToken()) return;
    if (sameId(this.session.getCoachID() ?? profile.coachId, profile.coachId)) this.session.setCoachProfile(profile);
  }
}
