import type { Discipline, ZoneType } from '#schedule/schedule.records';

export interface ProfileSegment {
  /** The duration in seconds. For a swim, this is the distance instead, in the pool's unit. */
  duration: number;
  /** "z0" is a rest during a swim. */
  zoneType: ZoneType | 'z0';
  /** The duration of a swim's step in seconds, as `duration` is its distance. Missing for other disciplines. */
  seconds?: number;
  messageText?: string;
}

export interface PrescribedProfile {
  totalDuration: number;
  segments: ProfileSegment[];
}

/** The zone of each power that the back end writes into the files of rides and runs. A power of 1 is the threshold. */
const ZONE_BY_POWER: Record<number, ZoneType> = {
  0.68: 'z2',
  0.8: 'z2',
  0.83: 'z3',
  0.93: 'z3',
  1: 'z4',
  1.09: 'z5',
  1.13: 'z5',
  1.15: 'z6',
  1.3: 'z6',
};
const POOL_LENGTH = 25;

const wholeNumber = (step: Element, name: string) => parseInt(step.getAttribute(name) ?? '', 10) || 0;

export const getZoneType = (power: string | null): ZoneType => ZONE_BY_POWER[Number(power)] ?? 'z1';

function landSegment(step: Element): ProfileSegment {
  return { duration: wholeNumber(step, 'Duration'), zoneType: getZoneType(step.getAttribute('Power')) };
}

/**
 * Reads a step of a swim. A step without a message is taken for a rest if it is in zone 1 and its distance isn't a
 * whole number of pool lengths.
 */
function swimSegment(step: Element): ProfileSegment {
  const zone = wholeNumber(step, 'Zone');
  const zoneType = zone >= 1 && zone <= 6 ? (`z${zone}` as ZoneType) : 'z1';
  const duration = wholeNumber(step, 'Distance');
  const messageText = step.firstElementChild?.getAttribute('message') || undefined;
  const isRest = messageText ? /^rest$/i.test(messageText) : zoneType === 'z1' && duration % POOL_LENGTH !== 0;
  return { duration, zoneType: isRest ? 'z0' : zoneType, seconds: wholeNumber(step, 'Duration'), messageText };
}

/** Reads a ZWO workout file. Returns undefined if the string isn't one. */
export function parsePrescribedProfile(xml: string, discipline: Discipline): PrescribedProfile | undefined {
  const file = new DOMParser().parseFromString(xml, 'text/xml');
  const workout = file.querySelector('workout');
  if (!workout || file.querySelector('parsererror')) return undefined;
  const segments = [...workout.children].map(discipline === 'swim' ? swimSegment : landSegment);
  return { segments, totalDuration: segments.reduce((total, { duration }) => total + duration, 0) };
}
