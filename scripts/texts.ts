import { globSync, readFileSync } from 'node:fs';
import { writeGenerated } from './generated.ts';
import { readSources, ScreenTexts } from './screen-texts.ts';

interface Texts {
  [key: string]: string | Texts;
}

const LANGUAGES = ['en', 'es', 'de'];
/** Matches a literal key before the translate pipe, or as the first argument of `instant`. */
const USED_KEY = /'([\w.]+)'\s*\|\s*translate\b|\binstant\(\s*'([\w.]+)'/g;

const placeholders = (text: string) => (text.replaceAll(' ', '').match(/{{.*?}}/g) ?? []).sort().join();

function flatten(texts: Texts, prefix = ''): [string, string][] {
  return Object.entries(texts).flatMap(([key, text]) =>
    typeof text === 'string' ? [[prefix + key, text]] : flatten(text, `${prefix}${key}.`),
  );
}

function mergeInto(target: Texts, source: Texts, onClash: (key: string) => void, prefix = ''): void {
  for (const [key, value] of Object.entries(source)) {
    const present = target[key];
    if (present === undefined) target[key] = value;
    else if (typeof present === 'string' || typeof value === 'string') onClash(prefix + key);
    else mergeInto(present, value, onClash, `${prefix}${key}.`);
  }
}

const readTexts = (file: string) => JSON.parse(readFileSync(file, 'utf8')) as Texts;

function without(keys: Set<string>, texts: Texts, prefix = ''): Texts {
  const kept = Object.entries(texts).flatMap(([key, text]): [string, string | Texts][] => {
    if (typeof text === 'string') return keys.has(prefix + key) ? [] : [[key, text]];
    const inner = without(keys, text, `${prefix}${key}.`);
    return Object.keys(inner).length ? [[key, inner]] : [];
  });
  return Object.fromEntries(kept);
}

/** Returns the keys whose texts load with a screen's code, not at the start. */
function keysOfScreens(sources: Map<string, string>, problems: Set<string>): Set<string> {
  return new Set(
    ScreenTexts.all(sources).flatMap((screen) => {
      const keys = screen.ownKeys(flatten(readTexts(`${screen.folder}/i18n/en.json`)).map(([key]) => key));
      const lacking = screen.entriesWithoutTexts(keys);
      for (const file of lacking) problems.add(`${file}: must import the i18n/texts of ${screen.folder}`);
      // While an import is missing, load all texts of this folder at the start: a slower start is better than a page
      // that shows keys.
      return lacking.length ? [] : keys;
    }),
  );
}

/** Merges the areas' message files into one per language, and returns the problems found in them. */
export function mergeTexts(): string[] {
  const problems = new Set<string>();
  const sources = readSources();
  const screenKeys = keysOfScreens(sources, problems);
  const merged = LANGUAGES.map((language) => {
    const texts: Texts = {};
    for (const file of globSync(`src/app/**/i18n/${language}.json`).sort()) {
      mergeInto(texts, readTexts(file), (key) => problems.add(`${file}: ${key} is defined elsewhere too`));
    }
    writeGenerated(`i18n/${language}.json`, JSON.stringify(without(screenKeys, texts)));
    // The unit tests use this file. Unlike the one above, it also contains the texts that load with a screen.
    if (language === 'en') writeGenerated('texts/all-en.json', JSON.stringify(texts));
    return { language, texts: new Map(flatten(texts)) };
  });

  for (const [key, text] of merged.flatMap(({ texts }) => [...texts])) {
    for (const { language, texts } of merged) {
      const own = texts.get(key);
      if (own === undefined) problems.add(`${language}: ${key} is missing`);
      else if (placeholders(own) !== placeholders(text)) problems.add(`${key}: placeholders differ`);
    }
  }

  for (const [file, code] of sources) {
    for (const [, piped, asked] of code.matchAll(USED_KEY)) {
      const key = (piped ?? asked)!;
      if (!key.endsWith('.') && !merged[0]!.texts.has(key)) problems.add(`${file}: ${key} has no text`);
    }
  }
  return [...problems];
}

if (import.meta.main) {
  const problems = mergeTexts();
  for (const problem of problems) console.error(problem);
  process.exitCode = problems.length ? 1 : 0;
}
