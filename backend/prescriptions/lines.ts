import { YARD_TO_METER } from '#core/constants/units';
import type { Repeats } from './stacks.ts';
import { type Line, once, spoken, type Step } from './workout.ts';
import { rangeOf, type Sport, type Zone, ZONE_NAMES } from './zones.ts';

/** What is needed to write a session's instructions, apart from the kind of workout (the "stack"). */
export interface Setting {
  /** The session's duration, which the lines should fill. */
  seconds?: number;
  /** Only for swims: the minutes of warm-up. */
  warmUpMinutes?: number;
  /** Only for swims: the warm-up's drill, one of `SWIM_DRILLS`. */
  drill?: string;
  /** Only for runs: how hard the warm-up is on the legs, from 1 to 6. */
  warmUpImpact?: number;
  /**
   * The athlete's threshold speed when the session was written, in metres per second. For steps that end at a distance,
   * the duration is estimated from it.
   */
  speed?: number;
  /** Only for swims: whether distances are in yards. */
  inYards?: boolean;
  /** Only for swims: whether the warm-up has the pool school's drill. */
  poolSchool?: boolean;
}

/** Writes a session's instructions for one sport, line by line. */
export interface Writer {
  warmUp(isHard: boolean): Line[];
  repeats(repeats: Repeats, count: number): Line;
  /** Returns a line for an even effort of at most `seconds`, or none if that is too short. */
  steady(seconds: number, zone: Zone, cue: string, lead: string): Line[];
  /** Returns the cool-down, extended by `spare`: the seconds of the session that the other lines don't use. */
  coolDown(spare: number): Line;
}

export const timed = (label: string, zone: Zone, seconds: number): Step => ({ label, zone, seconds });
export const line = (text: string, ...steps: Step[]): Line => ({ text, blocks: [once(...steps)] });
const repeated = (text: string, repeats: number, ...steps: Step[]): Line => ({ text, blocks: [{ repeats, steps }] });

const SHORTEST_STEADY_SECONDS = 180;

const afterwards = (count: number): string => (count === 1 ? 'after it' : 'after each');

function onLand(warmUp: Writer['warmUp'], coolDownSeconds: number, coolDownCue: string): Writer {
  return {
    warmUp,
    repeats: ({ zone, work, restSeconds, cue }, count) =>
      repeated(
        `${count} × ${spoken(work)} in zone ${zone}, ${cue}. ${spoken(restSeconds)} easy ${afterwards(count)}.`,
        count,
        timed(ZONE_NAMES[zone], zone, work),
        timed('Recover', 1, restSeconds),
      ),
    steady(seconds, zone, cue, lead) {
      const whole = seconds - (seconds % 60);
      if (whole < SHORTEST_STEADY_SECONDS) return [];
      return [line(`${lead}${spoken(whole)} steady in zone ${zone}, ${cue}.`, timed(ZONE_NAMES[zone], zone, whole))];
    },
    coolDown(spare) {
      const seconds = coolDownSeconds + spare;
      return line(`${spoken(seconds)} in zone 1, ${coolDownCue}.`, timed('Cool down', 1, seconds));
    },
  };
}

const LONGEST_SHORT_RIDE = 45 * 60;

function bikeWarmUp(isHard: boolean, { seconds = 0 }: Setting): Line[] {
  if (!isHard) return [line('5 min easy in a light gear.', timed('Warm up', 1, 300))];
  const isShort = seconds > 0 && seconds <= LONGEST_SHORT_RIDE;
  const [easy, build, spins] = isShort ? [180, 240, 2] : [360, 540, 3];
  return [
    line(
      `${spoken(easy + build)} easy, building from zone 1 to zone 2.`,
      timed('Warm up', 1, easy),
      timed('Build', 2, build),
    ),
    repeated(
      `Then ${spins} × 1 min high cadence with 1 min easy between.`,
      spins,
      timed('High cadence', 3, 60),
      timed('Recover', 1, 60),
    ),
  ];
}

const RUN_DRILLS = ['[LEG_SWINGS]', '[WALKING_LUNGES]', '[A_SKIPS]', '[HIGH_KNEES]', '[HEEL_FLICKS]', '[BOUNDING]'];

function runWarmUp(isHard: boolean, impact: number): Line[] {
  const drills = RUN_DRILLS.slice(Math.max(0, impact - 3), impact);
  const jog = isHard ? 480 : 180;
  return [
    line(`${spoken(jog)} easy jog.`, timed('Warm up', 1, jog)),
    line(`Then 2 min of drills: ${drills.join(', ')}.`, timed('Drills', 1, 120)),
  ];
}

/** Returns a step of `distance` metres, or yards if the setting is in yards. */
export function swum({ speed = 1, inYards }: Setting, label: string, zone: Zone, distance: number): Step {
  const meters = distance * (inYards ? YARD_TO_METER : 1);
  return { label, zone, meters, seconds: Math.round(meters / rangeOf('swim', zone, speed).target) };
}

export const rest = (seconds: number): Step => ({ label: 'Rest', zone: 1, seconds, isRest: true });

/** The warm-up's drill for each type of swim form. */
export const SWIM_DRILLS = {
  lightweight: '[FRONT_SCULL]',
  tarzan: '[SIX_KICK_SWITCH]',
  overglider: '[HEAD_UP_FREESTYLE]',
  overkicker: '[FIST_DRILL]',
  swinger: '[FINGERTIP_DRAG]',
  classic: '[CATCH_UP_DRILL]',
};

/** The most seconds for each line of a swim's warm-up, and for its cool-down. Slow swimmers get shorter distances. */
const EASY_SWIM_SECONDS = 345;
/** The same limit for a short swim, as a share of the session's time. */
const EASY_SWIM_SHARE = 1 / 6;

function inPool(setting: Setting): Writer {
  const unit = setting.inYards ? 'yd' : 'm';
  const drill = setting.poolSchool ? '[POOL_SCHOOL_SWITCH]' : (setting.drill ?? SWIM_DRILLS.classic);
  const step = swum.bind(null, setting);
  const longest = Math.min(EASY_SWIM_SECONDS, (setting.seconds || Infinity) * EASY_SWIM_SHARE);
  const fifties = Math.max(2, Math.min(4, Math.floor(longest / step('', 1, 50).seconds)));
  const easy = fifties * 50;
  return {
    warmUp() {
      const lines = [
        line(`${easy} ${unit} easy, long and relaxed.`, step('Warm up', 1, easy), rest(20)),
        repeated(`${fifties} × 50 ${unit} ${drill}, 15 s rest.`, fifties, step('Drill', 1, 50), rest(15)),
        repeated(
          `${fifties} × 50 ${unit} [SIDE_KICK] out, swim back, 15 s rest.`,
          fifties,
          step('Kick', 2, 50),
          rest(15),
        ),
      ];
      return lines.slice(0, Math.round((setting.warmUpMinutes ?? 10) / 5));
    },
    repeats: ({ zone, work, restSeconds, cue }, count) =>
      repeated(
        `${count} × ${work} ${unit} in zone ${zone}, ${cue}. ${spoken(restSeconds)} rest ${afterwards(count)}.`,
        count,
        step(ZONE_NAMES[zone], zone, work),
        rest(restSeconds),
      ),
    steady(seconds, zone, cue, lead) {
      const hundreds = Math.floor(seconds / (step('', zone, 100).seconds + 1));
      if (hundreds < 1) return [];
      const text = `${lead}${hundreds * 100} ${unit} steady in zone ${zone}, ${cue}.`;
      return [line(text, step(ZONE_NAMES[zone], zone, hundreds * 100))];
    },
    coolDown(spare) {
      const steps = [...(spare ? [rest(spare)] : []), step('Cool down', 1, easy)];
      return line(`Catch your breath, then ${easy} ${unit} very easy, any stroke.`, ...steps);
    },
  };
}

export function writerFor(sport: Sport, setting: Setting): Writer {
  switch (sport) {
    case 'swim':
      return inPool(setting);
    case 'bike':
      return onLand((isHard) => bikeWarmUp(isHard, setting), 300, 'light gear');
    case 'run':
      return onLand((isHard) => runWarmUp(isHard, setting.warmUpImpact ?? 2), 180, 'walking the last minute');
  }
}
