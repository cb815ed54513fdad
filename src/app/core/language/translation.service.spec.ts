import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { Freshness } from '../http/freshness';
import type { LanguageCode } from '../profile/profile.records';
import { answer, ATHLETE, refusal, setUp } from '../testing';
import { addScreenTexts, provideTexts } from './texts';
import { TranslationService } from './translation.service';

afterEach(() => vi.restoreAllMocks());

it.each<[object, LanguageCode | undefined, string, string]>([
  [answer(true), 'de', 'es-ES', 'de'],
  [answer(true), undefined, 'es-MX', 'es'],
  [answer(true), undefined, 'fr-FR', 'en'],
  [answer(false), 'es', 'es-ES', 'en'],
  [refusal('No.'), 'es', 'es-ES', 'en'],
])(
  'with the toggle %j, the profile’s %s and the browser’s %s shows %s',
  async (toggle, defaultLanguageCode, browser, shown) => {
    const { http, signInAthlete } = setUp();
    vi.spyOn(navigator, 'language', 'get').mockReturnValue(browser);
    signInAthlete({ defaultLanguageCode });
    const translation = TestBed.inject(TranslationService);

    const chosen = translation.setCurrentLanguage();
    http.expectOne(({ url }) => url.includes('feature-toggle')).flush(toggle);
    await chosen;
    expect(translation.getCurrentLanguage()).toBe(shown);
  },
);

it('asks again whether a member may choose, when nobody has answered', async () => {
  const { http, signInAthlete } = setUp();
  signInAthlete({ defaultLanguageCode: 'de' });
  const translation = TestBed.inject(TranslationService);
  const question = () => http.expectOne(({ url }) => url.includes('feature-toggle'));
  const chosen = translation.setCurrentLanguage();
  question().error(new ProgressEvent('error'));
  await chosen;
  expect(translation.getCurrentLanguage()).toBe('en');

  TestBed.inject(Freshness).tellChange();
  await new Promise((resolve) => setTimeout(resolve));
  question().flush(answer(true));
  await vi.waitFor(() => expect(translation.getCurrentLanguage()).toBe('de'));
});

it('stays in the member’s language when nobody answers whether it may be chosen', async () => {
  const { http, signInAthlete } = setUp();
  signInAthlete({ defaultLanguageCode: 'es' });
  const translation = TestBed.inject(TranslationService);
  for (const shown of ['en', 'es']) {
    localStorage.setItem('korvid.language', `"${shown}"`);
    await translation.start();
    const chosen = translation.setCurrentLanguage('es');
    http.expectOne(({ url }) => url.includes('feature-toggle')).error(new ProgressEvent('error'));
    await chosen;
    expect(translation.getCurrentLanguage()).toBe(shown);
  }
});

it('keeps the language of the athlete on show when an answer to the one before comes late', () => {
  const { auth, http, session, signInCoach } = setUp();
  signInCoach();
  auth.enterCoachRunAs({ ...ATHLETE, defaultLanguageCode: 'es' }, 'token', 'athlete');
  const saved = new Subject<LanguageCode>();
  session.following(saved).subscribe((code) => void TestBed.inject(TranslationService).setCurrentLanguage(code));
  auth.enterCoachRunAs({ ...ATHLETE, athleteId: 13 }, 'token', 'athlete');
  saved.next('es');
  http.expectNone(({ url }) => url.includes('feature-toggle'));
});

it('shows English where the member’s language lacks a text, also one of a screen, and reports a key without any', async () => {
  const report = vi.spyOn(console, 'error').mockReturnValue();
  const { http } = setUp(provideTexts());
  localStorage.setItem('korvid.language', '"de"');
  addScreenTexts({ en: { onScreen: 'On screen' }, de: {}, es: {} });
  const translation = TestBed.inject(TranslationService);
  const started = translation.start();
  http.expectOne('./assets/i18n/de.json').flush({ login: { email: 'E-Mail' } });
  await started;

  const keys = ['login.email', 'login.login', 'onScreen', 'no.where', 'Too late.'];
  const texts = keys.map((key) => translation.instant(key));
  expect(texts).toEqual(['E-Mail', 'Login', 'On screen', 'no.where', 'Too late.']);
  expect(report.mock.calls).toEqual([['No text for no.where']]);
});
