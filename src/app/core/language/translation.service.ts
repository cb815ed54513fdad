import { inject, Service, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { concatMap, firstValueFrom, map, type Observable, takeWhile } from 'rxjs';
import { environment } from '#environment';
import { SUPPORTED_LANGUAGE_CODES } from '../constants/app-constants';
import { FeatureToggleService } from '../profile/feature-toggle.service';
import type { LanguageCode } from '../profile/profile.records';
import { LocalstorageService } from '../session/localstorage.service';
import { WebStorageService } from '../session/web-storage.service';

/**
 * The storage key for the language in which the member last used the application. The next start uses that language.
 */
const LAST_LANGUAGE = 'language';

function firstSupported(...wishes: (string | undefined)[]): LanguageCode {
  const codes = [...wishes, navigator.language.split(/[-_]/)[0]];
  return codes.map((wish) => SUPPORTED_LANGUAGE_CODES.find((code) => code === wish)).find(Boolean) ?? 'en';
}

@Service()
export class TranslationService {
  private readonly translate = inject(TranslateService);
  private readonly toggles = inject(FeatureToggleService);
  private readonly session = inject(LocalstorageService);
  private readonly webStorage = inject(WebStorageService);
  private readonly shown = signal<LanguageCode>('en');
  private latestChoice = 0;

  /** The language of the page. It changes once the new texts have loaded. */
  readonly language = this.shown.asReadonly();

  /** Loads the texts in the language that a signed-in member last used in this browser, or else in English. */
  async start(): Promise<void> {
    await this.use(firstSupported(this.webStorage.get(LAST_LANGUAGE, 'en'), 'en'), ++this.latestChoice);
    this.translate.setFallbackLang('en').subscribe({ error: () => undefined });
  }

  /** Translates a key. Inside a `computed` or a template, the result follows a change of language. */
  instant(key: string, parameters?: Record<string, unknown>): string {
    this.shown();
    return key && String(this.translate.instant(key, parameters));
  }

  get(key: string): Observable<string> {
    return this.translate.get(key).pipe(map(String));
  }

  stream(key: string): Observable<string> {
    return this.translate.stream(key).pipe(map(String));
  }

  getCurrentLanguage(): LanguageCode {
    return this.shown();
  }

  /**
   * Switches to the signed-in member's language, or to English if the feature toggle for languages is off. If the
   * toggle can't be read, it is requested again later.
   */
  setCurrentLanguage(code?: string): Promise<void> {
    // Ignore a call that follows from an answer for an earlier member.
    if (this.session.isOvertaken()) return Promise.resolve();
    const choice = ++this.latestChoice;
    // The answer to assume if the toggle can't be read: a page that isn't in English means that members could choose a
    // language.
    const couldChoose = this.shown() !== 'en';
    const chosen = this.toggles.isFeatureToggled('SPANISH-LANGUAGE-SUPPORT-FOR-KORVID-PHASE-1', couldChoose).pipe(
      takeWhile(() => choice === this.latestChoice),
      concatMap((mayChoose) =>
        this.use(mayChoose ? firstSupported(code, this.session.athlete().defaultLanguageCode) : 'en', choice),
      ),
    );
    return new Promise((resolve, reject) => chosen.subscribe({ next: resolve, complete: resolve, error: reject }));
  }

  setCurrentLanguagePreLogin(code?: string): Promise<void> {
    return this.use(environment.isTranslationEnabled ? firstSupported(code) : 'en', ++this.latestChoice);
  }

  /** Switches to a language, whatever the member's profile and the settings say. For the widget gallery. */
  preview(language: LanguageCode): Promise<void> {
    return this.use(language, ++this.latestChoice);
  }

  private async use(language: LanguageCode, choice: number): Promise<void> {
    if (choice !== this.latestChoice) return;
    await firstValueFrom(this.translate.use(language), { defaultValue: undefined });
    if (choice !== this.latestChoice) return;
    this.shown.set(language);
    document.documentElement.lang = language;
    if (this.session.hasUserSignedIn()) this.webStorage.set(LAST_LANGUAGE, language);
  }
}
