const ELEMENTS =
  'a|abbr|acronym|address|applet|area|article|aside|audio|b|base|basefont|bdi|bdo|big|blink|blockquote|body|br|button|' +
  'canvas|caption|center|cite|code|col|colgroup|data|datalist|dd|del|details|dfn|dialog|dir|div|dl|dt|em|embed|' +
  'fieldset|figcaption|figure|font|footer|form|frame|frameset|h[1-6r]|head|header|hgroup|html|i|iframe|img|input|ins|' +
  'kbd|label|legend|li|link|main|map|mark|marquee|menu|meta|meter|nav|nobr|noembed|noframes|noscript|object|ol|' +
  'optgroup|option|output|p|param|picture|plaintext|pre|progress|q|rp|rt|ruby|s|samp|script|search|section|select|slot|' +
  'small|source|span|strike|strong|style|sub|summary|sup|table|tbody|td|template|textarea|tfoot|th|thead|time|title|tr|' +
  'track|tt|u|ul|var|video|wbr|xmp';
const NO_TAG = new RegExp(String.raw`<(?!/?(?:${ELEMENTS})(?![^\s/>])[^<>]*>)`, 'gi');

/**
 * Escapes each "<" that doesn't begin an HTML tag. People write "jog <Z2 with the dog" into texts that are read as
 * markup, and a parser would drop everything after the "<". Call this before any parser, including a sanitiser's.
 */
export const withTextsEscaped = (markup: string): string => markup.replace(NO_TAG, '&lt;');
