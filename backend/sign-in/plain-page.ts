import type { FastifyReply } from 'fastify';

const STYLE = `body { max-width: 22rem; margin: 15vh auto; padding: 0 1rem; font: 1rem/1.5 system-ui, sans-serif }
  input, button { display: block; box-sizing: border-box; width: 100%; min-height: 44px; margin: 0.25rem 0 1rem; font: inherit }
  label:has([type=checkbox]) { display: flex; align-items: center; gap: 0.75rem; min-height: 44px }
  [type=checkbox] { width: 1.25rem; min-height: 1.25rem; margin: 0 }
  fieldset { margin: 0 0 1rem; padding: 0; border: 0 }`;

/** One of the few pages that the back end shows itself. Title and content are markup: escape what came from outside. */
export function plainPage(reply: FastifyReply, title: string, content: string): string {
  reply
    .type('text/html; charset=utf-8')
    .header('content-security-policy', "default-src 'none'; style-src 'unsafe-inline'; frame-ancestors 'none'")
    .header('referrer-policy', 'no-referrer');
  return `<!doctype html><html lang="en"><meta name="viewport" content="width=device-width, initial-scale=1">
    <title>${title} · Korvid</title><style>${STYLE}</style><main><h1>${title}</h1>${content}</main></html>`;
}
