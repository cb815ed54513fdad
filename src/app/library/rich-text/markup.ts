import DOMPurify from 'dompurify';
import { withTextsEscaped } from '#core/markup';

/** What the editor writes, and the plain tags of the service's own texts. */
const ALLOWED = {
  ALLOWED_TAGS: 'p br div span h1 h2 h3 h4 h5 h6 blockquote ol ul li strong b em i u s sub sup a'.split(' '),
  ALLOWED_ATTR: ['href', 'class'],
  ALLOW_DATA_ATTR: false,
  ALLOW_ARIA_ATTR: false,
};
const ALIGNMENT = /^ql-align-(center|right|justify)$/;

let inertDocument: Document | undefined;

/** Into a document without a window, which runs nothing and loads nothing. One serves all: making it is the slow part. */
export function parseMarkup(html: string): HTMLElement {
  inertDocument ??= document.implementation.createHTMLDocument('');
  return Object.assign(inertDocument.createElement('div'), { innerHTML: html });
}

// An instance of our own, so that the hook applies to nothing else.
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
 * Stricter than the framework's sanitiser, which comes after it: no pictures, which tell a stranger that they were
 * read, and no classes, which could dress up as the application. Links leave the page where it is.
 */
export const withEditorFormatsOnly = (html: string): string => purifier.sanitize(withTextsEscaped(html), ALLOWED);

/** The editor writes every blank as a non-breaking one, so that no line would ever wrap. */
export const withBreakableBlanks = (html: string): string => html.replaceAll('&nbsp;', ' ');

/** People type addresses without a scheme, which would lead to a page of our own. */
export function linkAddress(typed: string): string {
  if (/^(https?|mailto|tel):/i.test(typed)) return typed;
  return /^[^\s/:]+@[^\s/]+$/.test(typed) ? `mailto:${typed}` : `https://${typed}`;
}
