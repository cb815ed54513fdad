import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import type { EnvironmentProviders, Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideMissingTranslationHandler, provideTranslateService, TranslateService } from '@ngx-translate/core';
import { firstValueFrom, of } from 'rxjs';
import en from '../../../.generated/texts/all-en.json';
import type { ServiceEnvelope, ServiceError } from './http/envelope.records';
import { authInterceptor, languageInterceptor, onboardErrorInterceptor } from './http/interceptors';
import { isTextKey } from './language/texts';
import { TranslateHolder } from './language/translate-holder';
import { afterPaint } from './platform/after-paint';
import type { AthleteProfile, CoachProfile } from './profile/profile.records';
import { AuthService } from './session/auth.service';
import { LocalstorageService } from './session/localstorage.service';

export const ATHLETE: AthleteProfile = {
  athleteId: 12,
  firstName: 'Marta',
  lastName: 'Rieger',
  email: 'marta@example.com',
  measurementSystem: 'metric',
  onboardingStatus: 'complete',
};
export const COACH: CoachProfile = { coachId: 5, firstName: 'Daniel', lastName: 'Okafor', email: 'daniel@example.com' };

export const answer = <Payload>(response: Payload): ServiceEnvelope<Payload> => ({
  header: { status: 'success' },
  body: { response },
});

export const refusal = (msg: string, code = '400'): ServiceEnvelope<ServiceError> => ({
  header: { status: 'error' },
  body: { response: { code, msg } },
});

function handleMissingText({ key }: { key: string }): string {
  if (isTextKey(key)) throw new Error(`No text for ${key}`);
  return key;
}

/**
 * Sets up empty storage, the English texts, a router that accepts any address, and an HTTP client whose requests the
 * test answers.
 */
export function setUp(...providers: (Provider | EnvironmentProviders)[]) {
  localStorage.clear();
  sessionStorage.clear();
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: '**', children: [] }]),
      provideHttpClient(withInterceptors([onboardErrorInterceptor, authInterceptor, languageInterceptor])),
      provideHttpClientTesting(),
      provideTranslateService({
        missingTranslationHandler: provideMissingTranslationHandler(() => ({ handle: handleMissingText })),
      }),
      ...providers,
    ],
  });
  const translate = TestBed.inject(TranslateService);
  translate.setTranslation('en', en);
  translate.use('en');
  translate.setFallbackLang('en');
  TestBed.inject(TranslateHolder);

  const auth = TestBed.inject(AuthService);
  return {
    auth,
    http: TestBed.inject(HttpTestingController),
    session: TestBed.inject(LocalstorageService),
    signInAthlete: (profile: Partial<AthleteProfile> = {}) =>
      auth.signIn('athlete-token', {
        userType: 'athlete',
        athleteProfile: { ...ATHLETE, ...profile },
        coachProfile: null,
      }),
    signInCoach: (profile: Partial<CoachProfile> = {}) =>
      auth.signIn('coach-token', { userType: 'coach', athleteProfile: null, coachProfile: { ...COACH, ...profile } }),
  };
}

// The simulated browser has one timer for all frames. If a test starts it under a fake clock and never runs it, no
// later test file gets a frame. So each frame gets a timer of its own here.
globalThis.requestAnimationFrame = (draw) => Number(setTimeout(() => draw(performance.now()), 16));
globalThis.cancelAnimationFrame = (frame) => clearTimeout(frame);

/** Renders, and waits until the work postponed by `afterPaint` has started. */
export async function painted(): Promise<void> {
  TestBed.tick();
  await firstValueFrom(afterPaint(of(null)));
}
