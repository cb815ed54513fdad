import { escapeHtml } from '#core/text';
import { parseMarkup } from '#library/rich-text/markup';
import type { CoachListing, CoachTestimonial } from '../directory.records';
import {
  type CoachFilters,
  coachTextOf,
  focusOf,
  isPublished,
  matches,
  NO_FILTERS,
  socialLinksOf,
  testimonialMarkupOf,
} from './directory-rules';

const COACH: CoachListing = {
  ...{ coachId: 1, firstName: 'Ana', lastName: 'Reyes', email: '', gender: 'female' },
  ...{ halfMarathonFocus: 'true', fullIronFocus: 'true', olympicFocus: 'true', swimFocus: 'false' },
  socialMedia: { LINKEDIN: '../a?b', TIKTOK: '@ana', FACEBOOK: 'ana' },
};

it.each<[Partial<CoachFilters>, boolean]>([
  [{ name: 'NA re' }, true],
  [{ name: '   ' }, true],
  [{ name: 'reyes ' }, false],
  [{ gender: 'female', formatFocus: 'halfIron' }, true],
  [{ gender: 'male', formatFocus: 'halfIron' }, false],
  [{ formatFocus: 'fullIron' }, false],
  [{ disciplineFocus: 'swim' }, false],
])('the filters %o find the coach: %s', (filters, isFound) => {
  expect(matches(COACH, { ...NO_FILTERS, ...filters })).toBe(isFound);
});

it('shows the formats by the flags and in the order of the profile', () => {
  expect(focusOf(COACH).map(({ set }) => set)).toEqual([[], ['fullIron', 'olympic'], []]);
});

it.each([
  ['One%20two%3Cbr%20/%3Ethree', 'One two<br>three'],
  ['100% mine', '100% mine'],
  [' NULL ', ''],
  [null, ''],
])('reads the text %s', (text, markup) => expect(coachTextOf(text)).toBe(markup));

it('lists only published testimonials', () => {
  const listed = [10, '10', 30, '100', ''].filter((statusCode) => isPublished({ statusCode } as CoachTestimonial));
  expect(listed).toEqual([10, '10']);
});

const TYPED = '<a href="x">Tom & I</a> <3\n<img src=x>';

it.each([TYPED, escapeHtml(TYPED).replace('\n', '<br />')])('shows the markup in %s as text', (message) => {
  const shown = parseMarkup(testimonialMarkupOf({ message } as CoachTestimonial));
  expect([...shown.children].map(({ tagName }) => tagName)).toEqual(['BR']);
  expect(shown.textContent).toBe(TYPED.replace('\n', ''));
});

it('links the networks that have a handle and an address', () => {
  const settings = { LINKEDIN_URL: 'https://l.example', TIKTOK_URL: 'https://t.example/', TWITTER_URL: 'https://x' };
  expect(socialLinksOf(COACH, settings).map(({ address }) => address)).toEqual([
    undefined,
    'https://l.example/in/..%2Fa%3Fb',
    undefined,
    undefined,
    'https://t.example/@ana',
  ]);
});
