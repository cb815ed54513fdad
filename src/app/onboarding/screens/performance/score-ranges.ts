import { SCORE_RANGES } from '#assessments/score-levels';
import { SwimTimeTransformPipe } from '../../swim-time-transform.pipe';
import type { Discipline, Metric, PerformanceScoreRange } from './performance.records';

/** Creates the levels, from "Novice" to "Elite". Each row has the start, the end and the middle of a level's times. */
const levels = (...rows: [string, string, string][]): PerformanceScoreRange[] =>
  rows.map(([start, end, mid], index) => ({ name: SCORE_RANGES[index]!.level, start, end, mid }));

/** The swimmers' levels, as paces per 100 metres. */
const swimScoreRanges = levels(
  ['2:51', '2:51', '2:51'],
  ['2:16', '2:51', '2:34'],
  ['1:41', '2:15', '1:58'],
  ['1:35', '1:40', '1:37'],
  ['1:21', '1:34', '1:27'],
  ['0:52', '1:20', '1:06'],
);

const bikeScoreRanges = {
  miles: levels(
    ['1:01:01', '1:34:00', '1:17:30'],
    ['49:01', '1:01:00', '55:00'],
    ['41:01', '49:00', '45:00'],
    ['40:01', '41:00', '40:30'],
    ['36:01', '40:00', '38:00'],
    ['29:00', '36:00', '32:30'],
  ),
  kilometers: levels(
    ['1:03:39', '1:36:59', '1:20:19'],
    ['51:12', '1:02:45', '56:00'],
    ['42:50', '50:34', '45:45'],
    ['41:01', '42:50', '41:55'],
    ['37:49', '40:35', '39:05'],
    ['29:58', '37:27', '33:44'],
  ),
};

const runScoreRanges = {
  five: levels(
    ['30:31', '30:31', '30:31'],
    ['24:31', '30:30', '27:30'],
    ['20:01', '24:30', '22:15'],
    ['19:01', '20:00', '19:30'],
    ['17:21', '19:00', '18:10'],
    ['12:40', '17:20', '15:00'],
  ),
  ten: levels(
    ['1:04:01', '1:04:01', '1:04:01'],
    ['51:01', '1:04:00', '57:30'],
    ['42:01', '51:00', '46:30'],
    ['40:01', '42:00', '41:00'],
    ['36:01', '40:00', '38:00'],
    ['26:00', '36:00', '31:00'],
  ),
};

/** Returns the six levels, with their times for the chosen unit or distance. */
export function scoreRangesFor(type: Discipline, metric: Metric | null): PerformanceScoreRange[] {
  if (type === 'bike') return bikeScoreRanges[metric === 'miles' ? 'miles' : 'kilometers'];
  if (type === 'run') return runScoreRanges[metric === '5k' ? 'five' : 'ten'];

  const pace = (time: string) => new SwimTimeTransformPipe().transform(time, metric ?? '');
  return swimScoreRanges.map(({ name, start, end, mid }) => ({
    name,
    start: pace(start),
    end: pace(end),
    mid: pace(mid),
  }));
}
