import { TranslateHolder } from '#core/language/translate-holder';
import { isWeightInRange, WEIGHT_RANGES } from '#core/profile/body-measures';
import type { MeasurementSystem } from '#core/profile/profile.records';
import { formatDuration } from '#core/time/format-duration';
import { TimeUtils } from '#core/time/time-utils';
import { between, type Bounds, BOUNDS, swim200Bounds } from '../../bounds';

/**
 * The message for an invalid value, or undefined for a valid one. `joinErrorMessages` joins several into a sentence.
 */
export type Fault = string | undefined;

const text = (key: string) => TranslateHolder.instant(`lib.addThreshold.${key}`);
const bikeText = (name: string) => text(`bike.performance.validationErrors.${name}`);
const secondsOf = TimeUtils.secondsFromHHMMSS;

const numbersFault = (value: string, bounds: Bounds, key: string): Fault =>
  !value || between(Number(value), bounds) ? undefined : `${text(key).trim()} ${bounds.join(' - ')}`;

function timesFault(value: string, bounds: Bounds, lead: string, { pattern = 'mm:ss', link = '-' } = {}): Fault {
  if (!value || between(secondsOf(value), bounds)) return undefined;
  return `${lead.trim()} ${bounds.map((seconds) => formatDuration(Math.floor(seconds), pattern)).join(` ${link} `)}`;
}

const followedBy = (fault: Fault, key: string): Fault => fault && `${fault} ${text(key)}`.trim();

export const FIXED_DURATIONS: Record<string, string | undefined> = { '20mp': '00:20:00', '8mp': '00:08:00' };

/** Every validator accepts an empty value. */
export const ThresholdValidators = {
  fthrValidator: (value: string) => numbersFault(value, BOUNDS.heartRate, 'functionalThreshold.fthrError'),

  bodyWeightValidator(value: string, system: MeasurementSystem): Fault {
    const { min, max } = WEIGHT_RANGES[system];
    if (!value || isWeightInRange(Number(value), system)) return undefined;
    return `${text('functionalThreshold.bodyWeightError').trim()} ${min} - ${max}`;
  },

  ftpValidator: (pace: string, system: MeasurementSystem) =>
    timesFault(pace, BOUNDS.runPace[system], text('functionalThreshold.ftpError')),

  powerFtpValidator: (value: string) => numbersFault(value, BOUNDS.power, 'functionalThreshold.ftpError'),

  averagePowerOutputValidator: (value: string) =>
    numbersFault(value, BOUNDS.power, 'validationError.averageOutputError'),

  bikePowerValidator: (value: string) =>
    Number(value)
      ? numbersFault(value, BOUNDS.bikeFlowPower, 'bike.performance.validationErrors.powerError')
      : undefined,

  cssPaceValidator(pace: string, poolLength: string): Fault {
    if (!poolLength) return undefined;
    const lead = text('enterCSS.cssPaceError');
    return poolLength === 'scy'
      ? timesFault(pace, BOUNDS.swimPace.scy, lead)
      : timesFault(pace, BOUNDS.swimPace.scm, lead, { link: text('and') });
  },

  swim400Validator: (time: string): Fault =>
    followedBy(
      timesFault(time, BOUNDS.swim400, text('enterSwimPerformance.timeBetween')),
      'enterSwimPerformance.swim400Error',
    ),

  /**
   * Returns the message for the time over 200. Omits "time between" if the message for the time over 400, which
   * precedes it, already contains these words.
   */
  swim200Validator(time: string, swim400: string): Fault {
    if (!secondsOf(swim400)) return undefined;
    const lead = ThresholdValidators.swim400Validator(swim400) ? '' : text('enterSwimPerformance.timeBetween');
    return followedBy(timesFault(time, swim200Bounds(secondsOf(swim400)), lead), 'enterSwimPerformance.swim200Error');
  },

  bikeDurationValidator(duration: string, type: string): Fault {
    if (!duration) return undefined;
    if (!/^\d\d?:[0-5]\d:[0-5]\d$/.test(duration)) return `${bikeText('durationError')} HH:MM:SS`;
    const fixed = FIXED_DURATIONS[type];
    if (!type || secondsOf(duration) === secondsOf(fixed || '-')) return undefined;
    if (fixed) return bikeText(type === '20mp' ? 'twentyMinError' : 'eightMinError');
    return timesFault(duration, BOUNDS.duration.tt_15m, bikeText('timeBetween'), { pattern: 'HH:mm:ss' });
  },

  runDurationValidator(duration: string, type: string): Fault {
    if (type !== 'tt_5k' && type !== 'tt_10k') return undefined;
    const lead = text('performanceInformation.validationErrors.timeRange');
    return timesFault(duration, BOUNDS.duration[type], lead, { pattern: 'HH:mm:ss', link: '~' });
  },
};

/** Joins the messages to "Please enter a …, … and ….". Returns an empty string if there are none. */
export function joinErrorMessages(faults: Fault[], prefix = 'lib.addThreshold'): string {
  const parts = faults.filter(Boolean);
  const last = parts.pop();
  if (!last) return '';
  const [opening, and] = ['pleaseEnter', 'and'].map((word) => TranslateHolder.instant(`${prefix}.${word}`).trim());
  return `${opening} ${parts.length ? `${parts.join(', ')} ${and} ` : ''}${last}.`;
}
