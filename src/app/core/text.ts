/** Free texts travel URI-encoded, with line breaks as tags. */
export const TextEncodeDecode = {
  getEncodedText: (text: string | undefined): string | undefined => text && encodeURI(text),

  /** A text that is no valid encoding stays as it is. */
  getDecodedText(text: string): string {
    try {
      return decodeURI(text);
    } catch {
      return text;
    }
  },

  replaceBrWithNewLine: (text: string): string => text.replaceAll('<br />', '\n'),

  decodeAndReplaceBr: (text: string): string =>
    TextEncodeDecode.replaceBrWithNewLine(TextEncodeDecode.getDecodedText(text)),
};

/** The back end writes some absent values out as words. */
export function cleanNullText(text: string | null | undefined): string {
  const trimmed = text?.trim() ?? '';
  return /^(null|undefined)$/i.test(trimmed) ? '' : trimmed;
}

/** Null for an empty field, and not a number for what is none. A comma counts as the point. */
export const typedNumber = (text: string): number | null => (text.trim() ? Number(text.replace(',', '.')) : null);

/** For text from outside that goes into a message shown as markup. */
export function escapeHtml(text: string): string {
  return text.replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);
}

/** Encoded, so that an address cannot add recipients or a text of its own. */
export const mailLinkTo = (address: string): string => `mailto:${encodeURIComponent(address).replace('%40', '@')}`;

export const trimTrailingSpacesAndPeriod = (text: string): string => text.trim().replace(/\.$/, '');
