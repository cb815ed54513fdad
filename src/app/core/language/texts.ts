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

/** Adds a screen's texts. Called by its `i18n/texts.ts`, so that they load with its code and don't delay the start. */
export function addScreenTexts(texts: Record<LanguageCode, object>): void {
  screenTexts.push(texts);
}

/** Loads a language's texts, or the English ones if that fails. If both fail, the application doesn't start. */
function startTextLoader(): TranslateLoader {
  // Bypass the interceptors, which are meant for requests to the back end.
  const http = new HttpClient(inject(HttpBackend));
  const read = (language: string) =>
    http.get<TranslationObject>(preloadedAddress(`./assets/i18n/${language}.json`), PRELOADED);
  return { getTranslation: (language) => read(language).pipe(catchError(() => read('en'))) };
}

/** Whether a string is a message key. Other strings, such as the message of a refusal, are shown as they are. */
export const isTextKey = (text: string): boolean => /^[\w&]+(\.[\w&]+)+$/.test(text);

function screenTextFinder(): MissingTranslationHandler {
  const parser = inject(TranslateParser);
  return {
    handle({ key, translateService, interpolateParams }) {
      const textIn = (language: LanguageCode) =>
        screenTexts.map((texts) => getValue(texts[language], key)).find((one) => typeof one === 'string');
      const text = textIn((translateService.getCurrentLang() ?? 'en') as LanguageCode) ?? textIn('en');
      if (text !== undefined) return parser.interpolate(text, interpolateParams) ?? key;
      // The browser tests fail if this is logged.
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
