import { globSync, readFileSync } from 'node:fs';
import { writeGenerated } from './generated.ts';

interface Texts {
  [key: string]: string | Texts;
}

const LANGUAGES = ['en', 'es', 'de'];
/** A literal key before the translate pipe, or as the first argument of a lookup. */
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

/** Merges the areas' message files into one per language, and returns what is wrong with them. */
export function mergeTexts(): string[] {
  const problems = new Set<string>();
  const merged = LANGUAGES.map((language) => {
    const texts: Texts = {};
    for (const file of globSync(`src/app/**/i18n/${language}.json`).sort()) {
      const own = JSON.parse(readFileSync(file, 'utf8')) as Texts;
      mergeInto(texts, own, (key) => problems.add(`${file}: ${key} is defined elsewhere too`));
    }
    writeGenerated(`i18n/${language}.json`, JSON.stringify(texts));
    return { language, texts: new Map(flatten(texts)) };
  });

  for (const [key, text] of merged.flatMap(({ texts }) => [...texts])) {
    for (const { language, texts } of merged) {
      const own = texts.get(key);
      if (own === undefined) problems.add(`${language}: ${key} is missing`);
      else if (placeholders(own) !== placeholders(text)) problems.add(`${key}: placeholders differ`);
    }
  }

  for (const file of globSync('src/app/**/*.{ts,html}', { exclude: ['**/*.spec.ts'] })) {
    for (const [, piped, asked] of readFileSync(file, 'utf8').matchAll(USED_KEY)) {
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
