import { expect, it } from 'vitest';
import { containsText } from './search';

it.each([
  ['Jörg Müller', 'muller', true],
  ['Jorg Muller', 'ÖRG M', true],
  ['Łukasz Sørensen-Groß', 'lukasz sorensen-gross', true],
  ['Müller', 'miller', false],
])('looks in %s for %s', (name, search, isFound) => expect(containsText(name, search)).toBe(isFound));
