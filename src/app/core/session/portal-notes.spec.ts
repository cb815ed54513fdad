import { setUp } from '../testing';
import { lastPortalNotes, noteInPortal, placeInPortal } from './portal-notes';

const search = (place: string, page = 'athletes') => noteInPortal({ page, coachId: 5, place });

it('each history entry has its own notes, and a new one can go on with the latest', () => {
  setUp();
  history.replaceState(null, '');
  search('Anna');
  const first = history.state;
  history.pushState(null, '');
  expect(placeInPortal('athletes', 5)).toBeUndefined();
  search('Ben');
  search('Bert');
  history.pushState(lastPortalNotes(), '');
  expect(placeInPortal('athletes', 5)).toBe('Bert');
  expect([placeInPortal('athletes', 6), placeInPortal('inbox', 5)]).toEqual([undefined, undefined]);
  const third = history.state;
  search('Cleo');
  history.replaceState(first, '');
  expect(placeInPortal('athletes', 5)).toBe('Anna');
  history.replaceState(third, '');
  expect(placeInPortal('athletes', 5)).toBe('Cleo');
});
