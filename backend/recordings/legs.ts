import { type Discipline, isSport } from '../prescriptions/zones.ts';
import { CHANNELS, type Recording } from './recording.ts';

// A file usually has one leg, but a triathlon's has one for each sport and transition.

export function disciplineOf([first, ...others]: Recording[]): Discipline {
  return first && others.every(({ discipline }) => discipline === first.discipline) ? first.discipline : 'other';
}

/**
 * Returns the legs in the session's sport. If there are none, or if the session isn't a swim, ride or run, returns all
 * legs.
 */
export function legsFor(type: string | undefined, legs: Recording[]): Recording[] {
  const own = legs.filter(({ discipline }) => isSport(discipline) && discipline === type);
  return own.length > 0 ? own : legs;
}

const endOf = ({ start, seconds }: Recording) => start + seconds.at(-1)! * 1000;
const richnessOf = (recording: Recording) => recording.seconds.at(-1)! * CHANNELS.filter((n) => recording[n]).length;

/**
 * Returns the legs of several files without duplicates. If two devices recorded the same effort, the fuller recording
 * is kept. Legs of one file are never duplicates, though they can overlap if the watch's clock was set during the
 * activity.
 */
export function distinct(files: Recording[][]): Recording[] {
  const kept: Recording[] = [];
  for (const recording of files.flat().toSorted((a, b) => richnessOf(b) - richnessOf(a))) {
    const middle = (recording.start + endOf(recording)) / 2;
    const ownFile = files.find((legs) => legs.includes(recording))!;
    const isSame = (other: Recording) => !ownFile.includes(other) && other.start < middle && middle < endOf(other);
    if (!kept.some(isSame)) kept.push(recording);
  }
  return kept.sort((a, b) => a.start - b.start);
}
