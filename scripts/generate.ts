import { readFileSync, watch } from 'node:fs';
import { writeGenerated } from './generated.ts';
import { mergeTexts } from './texts.ts';

function symbolOf(name: string): string {
  const filled = name.endsWith('-filled');
  const file = filled ? `filled/${name.replace(/-filled$/, '')}` : `outline/${name}`;
  const drawing = readFileSync(`node_modules/@tabler/icons/icons/${file}.svg`, 'utf8')
    .replace(/^[\s\S]*?<svg[^>]*>|<\/svg>|<path stroke="none" d="M0 0h24v24H0z"[^>]*>/g, '')
    .replace(/\s*\n\s*/g, '');
  const paint = filled ? ' fill="currentColor" stroke="none"' : '';
  return `<symbol id="icon-${name}" viewBox="0 0 24 24"${paint}>${drawing}</symbol>`;
}

async function generate(): Promise<void> {
  // In watch mode, the query makes Node load the changed list instead of the one that it has in memory.
  const { ICON_NAMES } = (await import(`../src/app/core/icons/icon-names.ts?${Date.now()}`)) as {
    ICON_NAMES: string[];
  };
  const symbols = [...new Set(ICON_NAMES)].map(symbolOf).join('');
  writeGenerated('icons.svg', `<svg xmlns="http://www.w3.org/2000/svg" display="none">${symbols}</svg>`);
  mergeTexts();
}

await generate();

if (process.argv.includes('--watch')) {
  watch('src/app', { recursive: true }, (_event, file) => {
    if (/i18n|icon-names/.test(file ?? '')) generate().catch((failure) => console.error(String(failure)));
  });
}
