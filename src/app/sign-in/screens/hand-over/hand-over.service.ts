import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { ApiService } from '#core/http/api.service';
import { sameId } from '#core/ids';
import { withPlainTexts } from '#core/profile/profile-wire';
import type { AthleteProfile } from '#core/profile/profile.records';
import { AuthService } from '#core/session/auth.service';
import { LocalstorageService } from '#core/session/localstorage.service';

/** Signs a member in with the token of a link. Nothing is stored before the back end has accepted the token. */
@Service()
export class HandOverService {
  private readonly api = inject(ApiService);
  private readonly auth = inject(AuthService);
  private readonly session = inject(LocalstorageService);
  private readonly location = inject(Location);

  /** Removes the link's query, with its tokens, from the address bar and the history. */
  dropQuery(): void {
    this.location.replaceState(this.location.path().split('?')[0]!);
  }

  athleteOf(token: string, coachRunAs?: string): Observable<AthleteProfile> {
    return this.api
      .read<{ athleteProfile: AthleteProfile }>('/athletesvcs/athlete/user/profile', {
        signedFor: { token, coachRunAs },
      })
      .pipe(map(({ athleteProfile }) => athleteProfile));
  }

  /**
   * Signs the athlete in. If the same athlete is signed in already, keeps what is stored on this device, such as an
   * unfinished device connection.
   */
  enterAsAthlete(token: string, athleteProfile: AthleteProfile): void {
    if (sameId(this.session.getMemberId(), athleteProfile.athleteId) && !this.session.actsAsAthlete()) {
      this.auth.renewToken(token);
      this.session.setAthleteProfile(withPlainTexts(athleteProfile));
    } else {
      this.replaceMember(token, athleteProfile);
    }
  }

  /**
   * Lets a coach act as the athlete. If the athlete's coach, or one who works under that coach, is already signed in
   * here, this sign-in is kept, so that the coach can return to the portal.
   */
  enterAsCoach(token: string, athleteProfile: AthleteProfile, coachLastPage?: string): void {
    const { coach } = athleteProfile;
    const { coachId, primaryCoachId } = this.session.coach();
    if (![coachId, primaryCoachId].some((id) => sameId(id, coach?.coachId))) {
      this.replaceMember(token, athleteProfile);
      if (coach) this.session.setCoachProfile(coach);
    }
    this.auth.enterCoachRunAs(athleteProfile, token, 'athlete', coachLastPage);
  }

  private replaceMember(token: string, athleteProfile: AthleteProfile): void {
    // Keep this flag when another member signs in: it describes the browser, not the member.
    const fromAppShell = this.session.getItem('isFromAppShell');
    this.auth.signIn(token, { userType: 'athlete', athleteProfile, coachProfile: null });
    this.session.setItem('isFromAppShell', fromAppShell);
  }
}
