const NAMES = {
  1: 'Sprint',
  2: 'Olympic',
  3: 'Half Tri',
  4: 'Full Tri',
  6: 'Half Marathon',
  7: 'Marathon',
  8: '10K',
  9: '5K',
};

const distances = (...ids: (keyof typeof NAMES)[]) => ids.map((id) => ({ catId: String(id), catName: NAMES[id] }));

/** The distances that a race can have, for each priority. */
export const RaceDistanceTable = [
  { racePriority: 'A', raceDistances: distances(1, 2, 3, 4, 6, 7) },
  { racePriority: 'B', raceDistances: distances(1, 2, 3, 6, 7, 9, 8) },
  { racePriority: 'C', raceDistances: distances(1, 2, 3, 4, 6, 7) },
];
