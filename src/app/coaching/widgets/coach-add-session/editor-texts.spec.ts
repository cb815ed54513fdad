import {
  keysToTitles,
  lineWithKeys,
  lineWithTitles,
  linesToMarkup,
  noteOf,
  searchKeyStringMapOf,
  titlesToKeys,
} from './editor-texts';
import { followProposal } from './proposed-texts';

const MAP = searchKeyStringMapOf([
  { title: 'Kick & Pull', searchPhrases: ['kick', '[A1]', '[A2]'] },
  { title: 'Late', searchPhrases: ['[A1]'] },
  { title: '', searchPhrases: ['[EMPTY]'] },
  { title: 'Skips (A)', searchPhrases: ['[B]'] },
]);

it('gives the editor the whole of a plain text, and the same again once that has been saved', () => {
  const markup = linesToMarkup('Jog <Z2 with the dog.\nSmile, x<y>z');
  expect(markup).toBe('Jog &lt;Z2 with the dog.<br>Smile, x&lt;y&gt;z');
  expect(linesToMarkup(markup)).toBe(markup);
});

it('shows titles in place of keys', () => {
  expect(keysToTitles('kick [A1]<br>[B] [EMPTY]', MAP)).toBe('kick Kick &amp; Pull<br>Skips (A) [EMPTY]');
  expect(keysToTitles('[A1]', new Map())).toBe('[A1]');
});

it.each([
  ['<p>Kick &amp; Pull</p>', '', '<p>[A2]</p>'],
  ['Kick &amp; Pull, Skips (A), Kick &amp; Pull', '[B] [A1]', '[A1], [B], [A2]'],
  ['<a href="/Skips (A)">Skips (A)</a>', '', '<a href="/Skips (A)">[B]</a>'],
])('sends %s, which was "%s", as %s', (html, former, sent) => expect(titlesToKeys(html, MAP, former)).toBe(sent));

it("converts the keys that a session's title has, and gives it no new ones", () => {
  expect(lineWithTitles('[A1] <day>', MAP)).toBe('Kick & Pull <day>');
  expect(lineWithKeys('Kick & Pull and Skips (A)', MAP, '[A1] <day>')).toBe('[A1] and Skips (A)');
});

it.each([
  ['<p>One</p><p><em>Two</em></p>', 'One<br><em>Two</em>'],
  ['<p>One</p><ul><li>Two</li></ul>', '<p>One</p><ul><li>Two</li></ul>'],
  ['', ''],
])('sends the note %s as %s', (html, note) => expect(noteOf(html)).toBe(note));

it.each([
  ['a proposed text', '<p>4 ×</p>', '<p>4 ×</p>', '<p>6 ×</p>', '<p>6 ×</p>'],
  ['a written text', '<p>Mine</p>', '4 ×', '6 ×', '<p>Mine</p>'],
  ['an emptied text', '', '4 ×', '6 ×', ''],
  ['a text made for another warm-up', '3 ×', '4 ×', '6 ×', '6 ×'],
  ['a text that the change does not reach', 'Skips', 'Jog', 'Jog', 'Skips'],
])('after a change of level, %s', (_name, stored, former, present, shown) => {
  expect(followProposal({ mainSet: stored }, { mainSet: former }, { mainSet: present }).mainSet).toBe(shown);
});
