import { type Discipline, isSport } from '../prescriptions/zones.ts';
import { CHANNELS, type Recording } from './recording.ts';

// A file has one leg or, from a triathlon, one for each sport and transition.

export function disciplineOf([first, ...others]: Recording[]): Discipline {
  return first && others.every(({ discipline }) => discipline === first.discipline) ? first.discipline : 'other';
}

/** A swim, ride or run takes the legs of its own sport. Any other session, or one that finds none, takes all. */
export function legsFor(type: string | undefined, legs: Recording[]): Recording[] {
  const own = legs.filter(({ discipline }) => isSport(discipline) && discipline === type);
  return own.length > 0 ? own : legs;
}

const endOf = ({ start, seconds }: Recording) => start + seconds.at(-1)! * 1000;
const richnessOf = (recording: Recording) => recording.seconds.at(-1)! * CHANNELS.filter((n) => recording[n]).length;

/** Where two devices recorded the same effort, the fuller recording counts. */
export function distinct(recordings: Recording[]): Recording[] {
  const kept: Recording[] = [];
  for (const recording of recordings.toSorted((a, b) => richnessOf(b) - richnessOf(a))) {
    const middle = (recording.start + endOf(recording)) / 2;
    if (!kept.some((other) => other.start < middle && middle < endOf(other))) kept.push(recording);
  }
  return kept.sort((a, b) => a.start - b.start);
}
