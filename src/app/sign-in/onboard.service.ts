import { inject, Service } from '@angular/core';
import { defer, map, type Observable, retry } from 'rxjs';
import { MeasurementSystem } from '#core/constants/units';
import { ApiService, ONLY_READS, payloadIfAny, type RequestOptions } from '#core/http/api.service';
import type { ServiceEnvelope } from '#core/http/envelope.records';
import { parseOrKeep } from '#core/http/failures';
import { ProxyLogin } from '#core/http/proxy-login';
import type { LoginResponse } from '#core/profile/profile.records';
import { AuthService } from '#core/session/auth.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { WebStorageService } from '#core/session/web-storage.service';
import type {
  BasicProfile,
  Confirmation,
  Credentials,
  LandingPageStatus,
  OnboardingStatus,
  OnboardingUser,
  PerformanceRecord,
  ProxyLoginResponse,
  RegisterResponse,
  TokenResponse,
} from './onboarding.records';

const USER = '/athletesvcs/athlete/user';
const ONBOARD = '/athletesvcs/onboard/user';
const RECORD_KEY = 'onboardingUser';

/** Signs a request with the member's token, which isn't sent by default to a path that contains "/onboard". */
const SIGNED: RequestOptions = { signedFor: 'member' };
const UNSIGNED: RequestOptions = { signedFor: 'nobody' };

/** An answer that may contain a new token. If it doesn't, the current token stays valid. */
export type TokenAnswer = Partial<ServiceEnvelope> | null;

/**
 * Sends the requests of sign-in and onboarding, and keeps the record of a new member. An answer that contains a token
 * is returned with its envelope, so that the caller can pass the token to `AuthService`.
 */
@Service()
export class OnboardService {
  private readonly api = inject(ApiService);
  private readonly auth = inject(AuthService);
  private readonly session = inject(LocalstorageService);
  private readonly webStorage = inject(WebStorageService);
  private readonly proxyLogin = inject(ProxyLogin);

  get user(): OnboardingUser {
    const profile = this.session.getAccessToken() ? this.session.athlete() : {};
    return this.webStorage.get(RECORD_KEY, profile as OnboardingUser);
  }

  get profileId(): number | '' {
    return this.session.getMemberId() ?? '';
  }

  /**
   * Whether the new member's record has all these fields, even if they are empty. Before that, adds `fullName` to the
   * record if the first and the last name are known.
   */
  userHasFields(...names: (keyof OnboardingUser)[]): boolean {
    const { firstName, lastName } = this.user;
    if (firstName && lastName) this.updateUser({ fullName: `${firstName} ${lastName}` });
    return names.every((name) => name in this.user);
  }

  updateUser(fields: OnboardingUser = {}): void {
    const user = { ...this.user, ...fields, ...(fields.userName && { email: fields.userName }) };
    this.webStorage.set(RECORD_KEY, user.password ? { ...user, password: '' } : user);
  }

  /** Removes the sign-in and everything that was stored for the member. */
  clear(): void {
    this.auth.forgetMember();
  }

  setPerformanceStatus(status: object): void {
    this.session.setItem('performanceStatus', JSON.stringify(status));
  }

  getPerformanceStatus<Status extends object>(): Status | null {
    const status = parseOrKeep(this.session.getItem('performanceStatus') ?? 'null');
    return typeof status === 'object' ? (status as Status | null) : null;
  }

  /**
   * Checks whether an e-mail address is free. Fails if it is taken, but also if the connection is lost:
   * `cameFromBackEnd` tells the two failures apart.
   */
  emailChecker(email: string): Observable<{ isAlreadyInKeap?: boolean } | undefined> {
    const options = { ...UNSIGNED, ...ONLY_READS, query: { appName: 'Korvid' } };
    return this.api
      .request<ServiceEnvelope<{ isAlreadyInKeap: boolean }>>(
        'POST',
        `${USER}/onboardEmailCheck`,
        { body: { email } },
        options,
      )
      .pipe(payloadIfAny());
  }

  signUpEmailPassword(email: string, password: string, record = this.user): Observable<RegisterResponse> {
    return this.api.confirmed('POST', `${ONBOARD}/register`, { body: { ...record, email, password } }, UNSIGNED);
  }

  signIn(
    credentials: Credentials,
    position?: { latitude: number; longitude: number },
  ): Observable<TokenResponse<LoginResponse>> {
    const header = { latitude: position?.latitude ?? '', longitude: position?.longitude ?? '' };
    const body = { ...credentials, email: credentials.userName };
    return this.api.confirmed('POST', `${USER}/login`, { header, body }, { ...UNSIGNED, ...ONLY_READS });
  }

  /** Requests an athlete's token for a coach. Stores nothing, so a refusal leaves the current sign-in as it is. */
  coachAthleteLogin(athleteId: number | string, token: string): Observable<ProxyLoginResponse> {
    return this.proxyLogin.send(athleteId, token);
  }

  confirmEmail(confirmToken: string): Observable<unknown> {
    return this.api.send('POST', `${USER}/confirmemail`, { body: { confirmToken } }, UNSIGNED);
  }

  resendverifyemail(email: string): Observable<Confirmation | undefined> {
    return this.api.post(`${USER}/resendverifyemail`, { body: { email } }, UNSIGNED);
  }

  resetPassword(email: string): Observable<unknown> {
    return this.api.post(`${USER}/resetpassword`, { body: { email } }, UNSIGNED);
  }

  changeEmail(newEmail: string, token?: string): Observable<unknown> {
    const options = token ? { signedFor: { token } } : SIGNED;
    return this.api.send('POST', '/athletesvcs/member/changeEmail', { newEmail }, options);
  }

  saveSwim(record: PerformanceRecord<'swim'>): Observable<unknown> {
    return this.api.send('POST', `${ONBOARD}/saveswim`, { body: record }, SIGNED);
  }

  saveBike(record: PerformanceRecord<'bike'>): Observable<unknown> {
    return this.api.send('POST', `${ONBOARD}/savebike`, { body: record }, SIGNED);
  }

  saveRun(record: PerformanceRecord<'run'>): Observable<unknown> {
    return this.api.send('POST', `${ONBOARD}/saverun`, { body: record }, SIGNED);
  }

  saveBasicProfile(profile: BasicProfile): Observable<TokenAnswer> {
    const body = { ...profile, memberSource: 'KORVID' };
    return this.api.request('POST', `${ONBOARD}/save-basic-profile`, { body }, SIGNED);
  }

  completeBasicProfile(memberId: number): Observable<Confirmation> {
    return this.api.post(`${ONBOARD}/complete-basic-profile`, { body: { memberId } }, SIGNED);
  }

  completeRegistration(coachId?: number | null): Observable<TokenAnswer> {
    const options = { ...SIGNED, query: { coachId: coachId || undefined } };
    return this.api.request('POST', `${ONBOARD}/complete-registration/${this.profileId}`, {}, options);
  }

  completeAthleteRegistration(memberId: number): Observable<TokenAnswer> {
    return this.api.request('POST', `${ONBOARD}/complete-registration/${memberId}`, {}, SIGNED);
  }

  /**
   * Stores how far the member has come in onboarding, and updates the cached profile without waiting for the answer.
   * Retries a failed request once: without this status, the next login would lead back to onboarding.
   */
  setOnboardingStatus(onboardingStatus: OnboardingStatus, step: string | null): Observable<unknown> {
    return defer(() => {
      this.session.updateAthleteProfile({ onboardingStatus, onboardingStep: step });
      const options = { ...SIGNED, query: { onboardingStatus } };
      return this.api.send('PUT', `${ONBOARD}/onboarding-status/${this.profileId}`, {}, options).pipe(retry(1));
    });
  }

  getLandingPageStatus(memberId: number): Observable<LandingPageStatus> {
    return this.api.request<LandingPageStatus>('GET', `${ONBOARD}/${memberId}/landing-page-status`, null, SIGNED).pipe(
      map((status) => {
        const named = status.measurementSystem?.toLowerCase();
        return {
          ...status,
          email: status.email || this.session.athlete().email || '',
          measurementSystem: Object.values(MeasurementSystem).find((system) => system === named),
        };
      }),
    );
  }

  dismissEducationTour(athleteId: number): Observable<unknown> {
    return this.api.send('POST', `${ONBOARD}/${athleteId}/dismiss-education-tour`, {}, SIGNED);
  }
}
