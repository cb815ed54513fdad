import { HttpBackend, HttpClient } from '@angular/common/http';
import { inject, type Provider } from '@angular/core';
import {
  getValue,
  type MissingTranslationHandler,
  provideMissingTranslationHandler,
  provideTranslateLoader,
  provideTranslateService,
  type TranslateLoader,
  TranslateParser,
  type TranslationObject,
} from '@ngx-translate/core';
import { catchError } from 'rxjs';
import { PRELOADED, preloadedAddress } from '../platform/preloaded';
import type { LanguageCode } from '../profile/profile.records';

const screenTexts: Record<LanguageCode, object>[] = [];

/** For a screen's `i18n/texts.ts`: its texts arrive with its code, and the start does not wait for them. */
export function addScreenTexts(texts: Record<LanguageCode, object>): void {
  screenTexts.push(texts);
}

/** English stands in for a language that cannot be fetched. Without English the application does not start. */
function startTextLoader(): TranslateLoader {
  // Past the interceptors, which add headers: with those the browser would not use the file that the page has preloaded.
  const http = new HttpClient(inject(HttpBackend));
  const read = (language: string) =>
    http.get<TranslationObject>(preloadedAddress(`./assets/i18n/${language}.json`), PRELOADED);
  return { getTranslation: (language) => read(language).pipe(catchError(() => read('en'))) };
}

/** Tells a key from words that are shown as they are, such as a refusal of the back end. */
export const isTextKey = (text: string): boolean => /^[\w&]+(\.[\w&]+)+$/.test(text);

function screenTextFinder(): MissingTranslationHandler {
  const parser = inject(TranslateParser);
  return {
    handle({ key, translateService, interpolateParams }) {
      const textIn = (language: LanguageCode) =>
        screenTexts.map((texts) => getValue(texts[language], key)).find((one) => typeof one === 'string');
      const text = textIn((translateService.getCurrentLang() ?? 'en') as LanguageCode) ?? textIn('en');
      if (text !== undefined) return parser.interpolate(text, interpolateParams) ?? key;
      // The browser tests fail on this line.
      if (isTextKey(key)) console.error(`No text for ${key}`);
      return key;
    },
  };
}

export function provideTexts(): Provider[] {
  return provideTranslateService({
    loader: provideTranslateLoader(startTextLoader),
    missingTranslationHandler: provideMissingTranslationHandler(screenTextFinder),
  });
}
