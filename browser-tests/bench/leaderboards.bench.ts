/*
 * Times three back-end requests as medians, each beside an aim of 150 ms, with the keys of the
 * table as the names of the figures.
 */
import { MARTA } from '../../backend/account/people.ts';
import { type Bench, type Figures, medianOf, milliseconds, timeRequest } from './tools.ts';

const REQUESTS = {
  'XP board, everyone': '/athletesvcs/xp-leaderboard?season=true',
  'Session board, everyone': '/analyticsSvc/session-score/leaderboard/1?likeMe=false&dateRange=ALL_TIME',
  'Fit profile': `/athletesvcs/athlete/fit-profile/${MARTA.id}`,
};

export default async function measure(bench: Bench): Promise<Figures> {
  const figures: Figures = {};
  // One path is finished before the next starts, so they do not compete for the back end.
  for (const [name, path] of Object.entries(REQUESTS)) {
    figures[name] = { measured: milliseconds(await medianOf(() => timeRequest(bench, path))), aim: '150 ms' };
  }
  return figures;
}
