import { pageLinks } from './page-links';

it.each([
  [1, 1, '1'],
  [4, 7, '1 2 3 4 5 6 7'],
  [4, 12, '1 2 3 4 5 ...6 12'],
  [6, 12, '1 ...4 5 6 7 ...8 12'],
  [12, 12, '1 ...7 8 9 10 11 12'],
])('page %d of %d offers %s', (current, count, offered) => {
  const links = pageLinks(current, count).map(({ label, page }) => (label === '...' ? label + page : label));
  expect(links.join(' ')).toBe(offered);
});
