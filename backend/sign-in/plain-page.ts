import type { FastifyReply } from 'fastify';
import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';

// The back end's own pages contain their styles, script and typeface, since the application's files may be on another
// server.

const typeface = readFileSync(
  createRequire(import.meta.url).resolve('@fontsource-variable/archivo/files/archivo-latin-wght-normal.woff2'),
  'base64',
);
const kit = ['tokens', 'components/base', 'components/buttons', 'components/cards', 'components/fields']
  .concat('components/choices', 'components/frame')
  .map((name) => readFileSync(new URL(`../../src/styles/${name}.css`, import.meta.url), 'utf8'));

const STYLE = `@font-face { font-family: 'Archivo Variable'; font-weight: 100 900; src: url(data:font/woff2;base64,${typeface}) }
  ${kit.join('')}
  main { display: grid; gap: var(--s4); width: 100% }
  p > a { padding: var(--s3) }
  fieldset { margin: 0; padding: 0; border: 0 }
  .check > :checked { border-color: currentColor }
  .input > .btn:focus-visible { outline-color: var(--text); outline-offset: -3px }
  [hidden], [aria-pressed=false] .slash { display: none }`;

const SCRIPT = `for (const eye of document.querySelectorAll('[aria-pressed]')) {
  eye.hidden = false;
  eye.onclick = () => {
    const isShown = eye.getAttribute('aria-pressed') === 'false';
    eye.setAttribute('aria-pressed', isShown);
    eye.previousElementSibling.type = isShown ? 'text' : 'password';
  };
}`;

const POLICY = [
  "default-src 'none'",
  "style-src 'unsafe-inline'",
  'font-src data:',
  `script-src 'sha256-${createHash('sha256').update(SCRIPT).digest('base64')}'`,
  "frame-ancestors 'none'",
].join('; ');

const EYE = `<button type="button" class="btn btn-icon" aria-label="Show password" aria-pressed="false" hidden>
  <svg class="icon" viewBox="0 0 24 24" aria-hidden="true">
    <path d="M10 12a2 2 0 1 0 4 0a2 2 0 0 0 -4 0M21 12c-2.4 4 -5.4 6 -9 6c-3.6 0 -6.6 -2 -9 -6c2.4 -4 5.4 -6 9 -6c3.6 0 6.6 2 9 6" />
    <path class="slash" d="M3 3l18 18" />
  </svg>
</button>`;

/** Returns a field for the form of a plain page. Label and attributes are markup. */
export function plainField(name: 'email' | 'password', label: string, attributes: string): string {
  return `<div class="field">
    <label for="${name}">${label}</label>
    <div class="input">
      <input id="${name}" type="${name}" name="${name}" ${attributes} required>${name === 'password' ? EYE : ''}
    </div>
  </div>`;
}

/** Returns one of the few pages that the back end shows itself. Title and content are markup: escape outside input. */
export function plainPage(reply: FastifyReply, title: string, content: string): string {
  reply
    .type('text/html; charset=utf-8')
    .header('content-security-policy', POLICY)
    .header('referrer-policy', 'no-referrer');
  return `<!doctype html><html lang="en"><meta name="viewport" content="width=device-width, initial-scale=1">
    <title>${title} · Korvid</title><style>${STYLE}</style>
    <body class="entry on-ink"><section>
      <div class="logo">
        <svg viewBox="0 0 32 32" aria-hidden="true">
          <path d="M3 29V15.5A12.5 12.5 0 0 1 15.5 3C21 3 25 6.5 26 11l5 7H21.5A13 13 0 0 1 9 29z" />
        </svg>
        Korvid
      </div>
      <main><h1>${title}</h1>${content}</main>
    </section><script>${SCRIPT}</script></html>`;
}
