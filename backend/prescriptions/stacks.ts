import type { Discipline, Zone } from './zones.ts';

/** A value at level 1 and at level 10. The values for the levels in between are interpolated. */
export type ByLevel = [first: number, last: number];

export interface Repeats {
  count: ByLevel;
  zone: Zone;
  /** The length of a repeat: seconds or, for swims, metres or yards. */
  work: number;
  restSeconds: number;
  cue: string;
}

/** A kind of workout. At a higher level, it takes more time and has more repeats. */
export interface Stack {
  id: string;
  name: string;
  discipline: Discipline;
  /** The session's main zone. */
  zone: Zone;
  minutes: ByLevel;
  repeats?: Repeats;
  /** The instruction for the steady part of the session, which fills the time that the repeats leave. */
  steadyCue: string;
  guidance: { title: string; content: string };
}

type Details = Pick<Stack, 'minutes' | 'repeats' | 'steadyCue'> & { guidance: [title: string, content: string] };

const familyOf =
  (discipline: Discipline) =>
  (id: string, name: string, zone: Zone, { guidance: [title, content], ...details }: Details): Stack => ({
    id,
    name,
    discipline,
    zone,
    guidance: { title, content },
    ...details,
  });

const [swim, bike, run, strength] = [familyOf('swim'), familyOf('bike'), familyOf('run'), familyOf('strength')];

export const STACKS: Stack[] = [
  swim('S.Recovery', 'Recovery Swim', 1, {
    minutes: [25, 40],
    steadyCue: 'changing strokes as you like',
    guidance: ['Purpose', 'Leave the pool fresher than you came. The clock does not matter today.'],
  }),
  swim('S.Technique', 'Technique Swim', 2, {
    minutes: [35, 60],
    repeats: { count: [4, 12], zone: 2, work: 50, restSeconds: 20, cue: 'the first half as [FINGERTIP_DRAG]' },
    steadyCue: 'with bilateral breathing',
    guidance: ['Focus', 'Count your strokes on the first length and try to end the session with one fewer.'],
  }),
  swim('S.Endurance', 'Endurance Swim', 2, {
    minutes: [40, 75],
    repeats: { count: [2, 6], zone: 2, work: 400, restSeconds: 30, cue: 'with sighting twice on every fourth length' },
    steadyCue: 'with a pull buoy',
    guidance: [
      'Pacing',
      'Swim the last repeat as fast as the first. When the stroke shortens, slow down and lengthen it.',
    ],
  }),
  swim('S.Tempo', 'Tempo Swim', 3, {
    minutes: [40, 70],
    repeats: { count: [3, 9], zone: 3, work: 200, restSeconds: 20, cue: 'the second half a touch faster' },
    steadyCue: 'with a pull buoy',
    guidance: ['Pacing', 'This is race effort for the long distances: firm, but you could always do one more.'],
  }),
  swim('S.Threshold', 'Threshold Swim', 4, {
    minutes: [40, 70],
    repeats: { count: [6, 18], zone: 4, work: 100, restSeconds: 15, cue: 'all within two seconds of each other' },
    steadyCue: 'with bilateral breathing',
    guidance: ['Pacing', 'The first three should feel too easy. Miss the pace twice in a row and take a minute off.'],
  }),
  swim('S.Speed', 'Speed Swim', 5, {
    minutes: [35, 60],
    repeats: { count: [8, 20], zone: 5, work: 50, restSeconds: 25, cue: 'with a strong push off every wall' },
    steadyCue: 'with a pull buoy',
    guidance: ['Focus', 'Get the speed from a quicker catch, not from a harder kick.'],
  }),
  swim('S.Sprints', 'Swim Sprints', 6, {
    minutes: [30, 55],
    repeats: { count: [6, 16], zone: 6, work: 25, restSeconds: 35, cue: 'like the first strokes of a race' },
    steadyCue: 'with bilateral breathing',
    guidance: ['Focus', 'Take all of the rest. Each sprint should be as sharp as the first.'],
  }),

  bike('B.Recovery', 'Recovery Ride', 1, {
    minutes: [30, 60],
    steadyCue: 'on flat roads in a light gear',
    guidance: ['Purpose', 'If you wonder whether this is too easy, it is just right.'],
  }),
  bike('B.Easy', 'Easy Ride', 2, {
    minutes: [45, 90],
    repeats: { count: [3, 6], zone: 2, work: 60, restSeconds: 60, cue: 'as [SINGLE_LEG_DRILL], changing legs halfway' },
    steadyCue: 'at 85 to 95 rpm',
    guidance: ['Focus', 'Keep the pressure on the pedals even, uphill and downhill.'],
  }),
  bike('B.Long', 'Long Ride', 2, {
    minutes: [100, 270],
    repeats: { count: [1, 4], zone: 3, work: 720, restSeconds: 300, cue: 'in your aero position' },
    steadyCue: 'following your fueling plan',
    guidance: ['Nutrition', 'Start eating in the first half hour, and eat what you will eat on race day.'],
  }),
  bike('B.Tempo', 'Tempo Ride', 3, {
    minutes: [55, 110],
    repeats: { count: [2, 5], zone: 3, work: 720, restSeconds: 180, cue: 'the second half as big gear work' },
    steadyCue: 'in your aero position',
    guidance: ['Pacing', 'Breathing is deep but under control. Stay below zone 4, on the climbs too.'],
  }),
  bike('B.Threshold', 'Threshold Intervals', 4, {
    minutes: [60, 130],
    repeats: { count: [2, 6], zone: 4, work: 480, restSeconds: 240, cue: 'seated, 85 to 95 rpm' },
    steadyCue: 'in your aero position',
    guidance: [
      'Pacing',
      'Ride the first repeat at the low end of the range. If the last one costs you more than 10 watts, stop the set and ride home easy.',
    ],
  }),
  bike('B.Power', 'Power Intervals', 5, {
    minutes: [50, 90],
    repeats: { count: [3, 8], zone: 5, work: 180, restSeconds: 180, cue: 'above 95 rpm, upper body still' },
    steadyCue: 'at a cadence you like',
    guidance: ['Pacing', 'Go by power: the heart rate needs two minutes to catch up. Do not sprint into a repeat.'],
  }),
  bike('B.Sprints', 'Bike Sprints', 6, {
    minutes: [45, 75],
    repeats: { count: [5, 12], zone: 6, work: 30, restSeconds: 150, cue: 'out of the saddle for the first ten turns' },
    steadyCue: 'at a cadence you like',
    guidance: ['Safety', 'Choose a quiet road without junctions, or the trainer.'],
  }),

  run('R.Recovery', 'Recovery Run', 1, {
    minutes: [20, 40],
    steadyCue: 'on soft ground if you can',
    guidance: ['Purpose', 'Loosen the legs and no more. Walk the hills.'],
  }),
  run('R.Easy', 'Easy Run', 2, {
    minutes: [35, 60],
    repeats: { count: [3, 6], zone: 5, work: 20, restSeconds: 40, cue: 'as relaxed strides' },
    steadyCue: 'at a pace at which you can talk',
    guidance: ['Focus', 'Short, quiet steps under your hips. Easy days make the hard ones possible.'],
  }),
  run('R.Long', 'Long Run', 2, {
    minutes: [60, 130],
    steadyCue: 'following your fueling plan',
    guidance: ['Pacing', 'Run the first half slower than feels necessary, and finish with good form.'],
  }),
  run('R.OffBike', 'Run Off the Bike', 2, {
    minutes: [20, 35],
    steadyCue: 'straight after the ride, with a quick turnover',
    guidance: ['Transition', 'Lay out your shoes before the ride and be running within three minutes.'],
  }),
  run('R.Tempo', 'Tempo Run', 3, {
    minutes: [40, 80],
    repeats: { count: [2, 5], zone: 3, work: 600, restSeconds: 120, cue: 'tall, with a quick turnover' },
    steadyCue: 'on the way home',
    guidance: ['Pacing', 'Comfortably hard: you can speak a few words, not a sentence. Make the last block the best.'],
  }),
  run('R.Threshold', 'Threshold Repeats', 4, {
    minutes: [45, 80],
    repeats: { count: [3, 7], zone: 4, work: 300, restSeconds: 90, cue: 'on flat ground, shoulders loose' },
    steadyCue: 'on the way home',
    guidance: ['Pacing', 'Even splits win this session. Finish knowing that you had one more in you.'],
  }),
  run('R.Intervals', 'Run Intervals', 5, {
    minutes: [40, 70],
    repeats: { count: [4, 10], zone: 5, work: 120, restSeconds: 120, cue: 'with a quick turnover' },
    steadyCue: 'on the way home',
    guidance: ['Pacing', 'Fast, not frantic. End the set when your form goes.'],
  }),
  run('R.Hills', 'Hill Repeats', 6, {
    minutes: [35, 60],
    repeats: { count: [5, 12], zone: 6, work: 30, restSeconds: 120, cue: 'uphill, driving the arms' },
    steadyCue: 'on the flat',
    guidance: ['Focus', 'Look at the top of the hill, not at your feet, and jog down gently.'],
  }),

  strength('T.Core', 'Core Strength', 2, {
    minutes: [20, 40],
    steadyCue: '45 s [SIDE_PLANK] on each side, 12 × [DEAD_BUG], 15 × [GLUTE_BRIDGE]',
    guidance: ['Form', 'Move slowly and keep breathing. A set ends when the hips begin to sag.'],
  }),
  strength('T.Legs', 'Leg Strength', 2, {
    minutes: [25, 45],
    steadyCue: '10 × [SPLIT_SQUAT] on each leg, 15 × [GLUTE_BRIDGE], 15 × [CALF_RAISE]',
    guidance: ['Load', 'Choose a weight that leaves two repetitions in reserve.'],
  }),
];

export const stackById = (id: string): Stack | undefined => STACKS.find((stack) => stack.id === id);

export function atLevel([first, last]: ByLevel, level: number): number {
  return Math.round(first + ((last - first) * (level - 1)) / 9);
}
