const ALIGNMENT = /^ql-align-(center|right|justify)$/;

let inertDocument: Document | undefined;

/** Into a document without a window, which runs nothing and loads nothing. One serves all: making it is the slow part. */
export function parseMarkup(html: string): HTMLElement {
  inertDocument ??= document.implementation.createHTMLDocument('');
  return Object.assign(inertDocument.createElement('div'), { innerHTML: html });
}

/**
 * Takes out what the framework's sanitiser lets through but the editor never writes: pictures, which tell a stranger
 * that they were read, and classes, which could dress up as the application. Links leave the page where it is.
 */
export function withEditorFormatsOnly(html: string): string {
  const body = parseMarkup(html);
  for (const embedded of body.querySelectorAll('img, picture, video, audio, script, style')) embedded.remove();
  for (const element of body.querySelectorAll('*')) {
    const alignment = [...element.classList].find((name) => ALIGNMENT.test(name));
    const isLink = element.tagName === 'A';
    for (const name of element.getAttributeNames()) if (!isLink || name !== 'href') element.removeAttribute(name);
    if (alignment) element.className = alignment;
    if (isLink) {
      element.setAttribute('target', '_blank');
      element.setAttribute('rel', 'noopener noreferrer');
    }
  }
  return body.innerHTML;
}

/** The editor writes every blank as a non-breaking one, so that no line would ever wrap. */
export const withBreakableBlanks = (html: string): string => html.replaceAll('&nbsp;', ' ');

/** People type addresses without a scheme, which would lead to a page of our own. */
export function linkAddress(typed: string): string {
  if (/^(https?|mailto|tel):/i.test(typed)) return typed;
  return /^[^\s/:]+@[^\s/]+$/.test(typed) ? `mailto:${typed}` : `https://${typed}`;
}
