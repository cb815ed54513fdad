/** Encodes and decodes free texts. The back end stores them URI-encoded, and sends line breaks as `<br />`. */
export const TextEncodeDecode = {
  getEncodedText: (text: string | undefined): string | undefined => text && encodeURI(text),

  /** Returns a text unchanged if it isn't validly encoded. */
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

/** Trims a text. "null" and "undefined" become an empty string: the back end sends some missing values like that. */
export function cleanNullText(text: string | null | undefined): string {
  const trimmed = text?.trim() ?? '';
  return /^(null|undefined)$/i.test(trimmed) ? '' : trimmed;
}

/**
 * Returns the number that a member has typed, with a decimal point or comma. Null for an empty field, and NaN for
 * anything that isn't a number.
 */
export const typedNumber = (text: string): number | null => (text.trim() ? Number(text.replace(',', '.')) : null);

/** Escapes a text from outside for a message that is shown as markup. */
export function escapeHtml(text: string): string {
  return text.replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);
}

/** Returns a mail link. The address is encoded, so that it can't add recipients or a message of its own. */
export const mailLinkTo = (address: string): string => `mailto:${encodeURIComponent(address).replace('%40', '@')}`;

export const trimTrailingSpacesAndPeriod = (text: string): string => text.trim().replace(/\.$/, '');
