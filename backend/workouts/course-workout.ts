import { refuse } from '../kit/answers.ts';
import { stepsOf } from '../prescriptions/workout.ts';
import { rangeOf } from '../prescriptions/zones.ts';
import { type DeviceWorkout, messageOf } from './device-workout.ts';

/** Returns an ERG file in watts, or an MRC file in % of the threshold. Each step is a level line between two points. */
export function courseFile(
  { title, sport, workout, fitness }: DeviceWorkout,
  fileName: string,
  inWatts: boolean,
): string {
  const steps = stepsOf(workout);
  const threshold = fitness.watts;
  // Every step in these formats has a target power. In a test, a trainer that holds this power would decide the result.
  if (!threshold || steps.some(({ isTest }) => isTest))
    refuse('This workout has no power targets. Please export it as a FIT file.');
  let elapsed = 0;
  const notes: string[] = [];
  const points = steps.flatMap((step) => {
    const { zone, seconds, note } = step;
    const value = Math.round(rangeOf(sport, zone, inWatts ? threshold : 100).target);
    if (note) notes.push([elapsed, messageOf(step), seconds].join('\t'));
    return [elapsed, (elapsed += seconds)].map((moment) => `${(moment / 60).toFixed(2)}\t${value}`);
  });
  return [
    '[COURSE HEADER]',
    'VERSION = 2',
    'UNITS = ENGLISH',
    `DESCRIPTION = ${title.replace(/\s+/g, ' ')}`,
    `FILE NAME = ${fileName}`,
    ...(inWatts ? [`FTP = ${Math.round(threshold)}`, 'MINUTES WATTS'] : ['MINUTES PERCENT']),
    '[END COURSE HEADER]',
    '[COURSE DATA]',
    ...points,
    '[END COURSE DATA]',
    // Each line has the second at which a text appears, the text, and for how many seconds.
    ...(notes.length > 0 ? ['[COURSE TEXT]', ...notes, '[END COURSE TEXT]'] : []),
    '',
  ].join('\r\n');
}
