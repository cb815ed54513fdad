/** The sample swim. Each set is repeated as often as `times` says, with a rest after each repetition. */
const SETS = [
  { times: 1, lengths: 1, seconds: 35, cadence: 22 },
  { times: 4, lengths: 6, seconds: 30, cadence: 25 },
  { times: 1, lengths: 1, seconds: 75.5, cadence: 12 },
  { times: 3, lengths: 6, seconds: 28, cadence: 27 },
  { times: 1, lengths: 2, seconds: 21.68, cadence: 33 },
  { times: 4, lengths: 5, seconds: 27.657, cadence: 28 },
  { times: 4, lengths: 5, seconds: 29, cadence: 26 },
];

export const START = Date.parse('2018-09-06T11:27:32.000Z');
export const DURATION = 3984;
export const POOL_METERS = 25;
export const DEVICE = { product: 2158, serialNumber: 3_941_026_577 };

const FIT_EPOCH = Date.parse('1989-12-31T00:00:00Z');

/** Returns the FIT format's timestamp for a number of seconds after the start. */
export const fitTimestampAt = (seconds: number): number => (START - FIT_EPOCH) / 1000 + seconds;

/** A length of the pool, or a rest. Times are whole seconds since the start. */
export interface SampleLength {
  isRest: boolean;
  start: number;
  end: number;
  /** The distance from the start of the swim to the end of this length, in metres. */
  distance: number;
  /** The seconds spent swimming before this length. */
  movingTime: number;
  /** In metres per second. A rest has the speed of the length before it. */
  speed: number;
  cadence: number;
}

function swim(): SampleLength[] {
  const sets = SETS.flatMap((set) => Array<typeof set>(set.times).fill(set));
  const rest = (DURATION - sets.reduce((sum, { lengths, seconds }) => sum + lengths * seconds, 0)) / sets.length;
  let [elapsed, moved, distance] = [0, 0, 0];

  return sets.flatMap(({ lengths, seconds, cadence }) =>
    Array.from({ length: lengths + 1 }, (_, index) => {
      const isRest = index === lengths;
      const start = Math.round(elapsed);
      const movingTime = Math.round(moved);
      elapsed += isRest ? rest : seconds;
      moved += isRest ? 0 : seconds;
      distance += isRest ? 0 : POOL_METERS;
      const speed = Number((POOL_METERS / seconds).toFixed(3));
      return { isRest, start, end: Math.round(elapsed), distance, movingTime, speed, cadence: isRest ? 0 : cadence };
    }),
  );
}

export const SAMPLE_LENGTHS = swim();
