import DOMPurify from 'dompurify';
import { withTextsEscaped } from '#core/markup';

/** The tags and attributes to keep: those that the editor writes, and the plain tags in the service's own texts. */
const ALLOWED = {
  ALLOWED_TAGS: 'p br div span h1 h2 h3 h4 h5 h6 blockquote ol ul li strong b em i u s sub sup a'.split(' '),
  ALLOWED_ATTR: ['href', 'class'],
  ALLOW_DATA_ATTR: false,
  ALLOW_ARIA_ATTR: false,
};
const ALIGNMENT = /^ql-align-(center|right|justify)$/;

let inertDocument: Document | undefined;

/**
 * Parses markup in a document without a window, where no script runs and nothing is loaded. The document is reused,
 * since creating it is slow.
 */
export function parseMarkup(html: string): HTMLElement {
  inertDocument ??= document.implementation.createHTMLDocument('');
  return Object.assign(inertDocument.createElement('div'), { innerHTML: html });
}

// A separate instance of the sanitiser, so that the hook applies only here.
const purifier = DOMPurify();
purifier.addHook('afterSanitizeAttributes', (element) => {
  const alignment = [...element.classList].find((name) => ALIGNMENT.test(name));
  if (alignment) element.className = alignment;
  else element.removeAttribute('class');
  if (element.tagName === 'A') {
    element.setAttribute('target', '_blank');
    element.setAttribute('rel', 'noopener noreferrer');
  }
});

/**
 * Removes all markup except simple formatting. Angular's sanitiser, which runs afterwards, would keep pictures and
 * classes. A picture would tell its server that the text was read, and classes could make the text look like a part of
 * the application. Links open in a new tab.
 */
export const withEditorFormatsOnly = (html: string): string => purifier.sanitize(withTextsEscaped(html), ALLOWED);

/**
 * Replaces non-breaking spaces with ordinary ones. The editor writes every space as a non-breaking one, which would
 * keep lines from wrapping.
 */
export const withBreakableBlanks = (html: string): string => html.replaceAll('&nbsp;', ' ');

/**
 * Adds "https://" or "mailto:" to an address that was typed without it. Otherwise, the link would lead to a page of our
 * own.
 */
export function linkAddress(typed: string): string {
  if (/^(https?|mailto|tel):/i.test(typed)) return typed;
  return /^[^\s/:]+@[^\s/]+$/.test(typed) ? `mailto:${typed}` : `https://${typed}`;
}
