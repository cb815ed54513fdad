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
import { from } from 'rxjs';
import type { LanguageCode } from '../profile/profile.records';

/** The merged message files are modules: so their names change with their content, and the browser may keep them. */
const START_TEXTS = {
  en: () => import('../../../../.generated/texts/en'),
  es: () => import('../../../../.generated/texts/es'),
  de: () => import('../../../../.generated/texts/de'),
};

const screenTexts: Record<LanguageCode, object>[] = [];

/** For a screen's `i18n/texts.ts`: its texts arrive with its code, and the start does not wait for them. */
export function addScreenTexts(texts: Record<LanguageCode, object>): void {
  screenTexts.push(texts);
}

/** English stands in for a language that cannot be fetched. Without English the application does not start. */
async function fetchStartTexts(language: LanguageCode): Promise<TranslationObject> {
  const texts = await START_TEXTS[language]().catch(START_TEXTS.en);
  return JSON.parse(texts.default) as TranslationObject;
}

function startTextLoader(): TranslateLoader {
  return { getTranslation: (language) => from(fetchStartTexts(language as LanguageCode)) };
}

function screenTextFinder(): MissingTranslationHandler {
  const parser = inject(TranslateParser);
  return {
    handle({ key, translateService, interpolateParams }) {
      const language = (translateService.getCurrentLang() ?? 'en') as LanguageCode;
      const text = screenTexts.map((texts) => getValue(texts[language], key)).find((one) => typeof one === 'string');
      return text === undefined ? key : (parser.interpolate(text, interpolateParams) ?? key);
    },
  };
}

export function provideTexts(): Provider[] {
  return provideTranslateService({
    loader: provideTranslateLoader(startTextLoader),
    missingTranslationHandler: provideMissingTranslationHandler(screenTextFinder),
  });
}
