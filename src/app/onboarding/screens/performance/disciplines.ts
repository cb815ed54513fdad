import type { Observable } from 'rxjs';
import { TranslateHolder } from '#core/language/translate-holder';
import type { AthleteProfile } from '#core/profile/profile.records';
import { trimTrailingSpacesAndPeriod } from '#core/text';
import type { OnboardService } from '#sign-in/onboard.service';
import { PerformanceTimeUtils } from './performance-time-utils';
import type { Discipline, Metric, PerformanceEditStatus } from './performance.records';

export type Member = Pick<Partial<AthleteProfile>, 'email' | 'weight' | 'measurementSystem'>;

/** The text field of a step, in which the member enters a time, a pace or a power. Its texts are already translated. */
export interface ValueField {
  question: string;
  /** The placeholder and, except for "000", also the input mask. */
  pattern: '00:00' | '00:00:00' | '000';
  before?: string;
  after?: string;
}

/** What differs between the disciplines. The texts are under "swimPerformance", "bikePerformance", "runPerformance". */
interface DisciplineStep {
  /** The units or distances to choose from. A label is a message key, or a text that is the same in every language. */
  metrics: { value: Metric; label: string }[];
  /** The duration of the longest session, in minutes: its initial value and its maximum. */
  longest: { usual: number; most: number };
  field(status: PerformanceEditStatus, member: Member): ValueField;
  save(service: OnboardService, status: PerformanceEditStatus, member: Member): Observable<unknown>;
}

const text = (key: string) => TranslateHolder.instant(key);
const durationOf = (minutes: number) => PerformanceTimeUtils.formatTime(60 * minutes);
const valueIn = ({ value }: PerformanceEditStatus) => trimTrailingSpacesAndPeriod(value ?? '');

const swim: DisciplineStep = {
  metrics: [
    { value: 'yards', label: 'trainingIntensities.yards' },
    { value: 'meters', label: 'trainingIntensities.meters' },
  ],
  longest: { usual: 60, most: 240 },
  field: ({ metric }) => ({
    question: text('swimPerformance.ftpSub') + (metric === 'yards' ? 'yd' : 'm'),
    pattern: '00:00',
    after: metric === 'yards' ? '/ 100y' : '/ 100m',
  }),
  save: (service, status, { email = '', weight }) =>
    service.saveSwim({
      swimDistance: `${status.mode === 'auto' ? 400 : 100} ${status.metric}`,
      email,
      swimDurationLongestSession: durationOf(status.longestTime),
      thresholdValue: valueIn(status),
      ...(status.mode === 'auto' && { swimHoursPerWeek: '', weight }),
    }),
};

const bike: DisciplineStep = {
  metrics: [
    { value: 'miles', label: '15 mi' },
    { value: 'kilometers', label: '25k' },
  ],
  longest: { usual: 90, most: 600 },
  field({ mode, metric }) {
    if (mode !== 'auto') {
      return {
        question: text('bikePerformance.ftpSub'),
        pattern: '000',
        after: text('trainingIntensities.watts').toLowerCase(),
      };
    }
    const distance = metric === 'miles' ? '15 mi' : '25k';
    const question = `${text('bikePerformance.ftpAuto')} ${distance} ${text('bikePerformance.timeTrial')}`;
    return { question, pattern: '00:00:00', before: distance };
  },
  save(service, status, { email = '', weight }) {
    const isAuto = status.mode === 'auto';
    const distance = status.metric === 'miles' ? '15 miles' : '25 kilometers';
    return service.saveBike({
      bikeDistance: isAuto ? distance : 'manual',
      email,
      bikeDurationLongestSession: durationOf(status.longestTime),
      ...(isAuto
        ? { bikeDistanceTime: valueIn(status), bikeHoursPerWeek: '', weight }
        : { thresholdValue: valueIn(status) }),
    });
  },
};

const run: DisciplineStep = {
  metrics: [
    { value: '5k', label: '5k' },
    { value: '10k', label: '10k' },
  ],
  longest: { usual: 60, most: 420 },
  field: ({ mode, metric }, { measurementSystem }) =>
    mode === 'auto'
      ? { question: `${text('runPerformance.ftpAuto')} ${metric}.`, pattern: '00:00:00', before: metric ?? '' }
      : {
          question: text('runPerformance.ftpSub'),
          pattern: '00:00:00',
          after: measurementSystem === 'metric' ? '/ km' : '/ mi',
        },
  save(service, status, { email = '', weight, measurementSystem }) {
    const isAuto = status.mode === 'auto';
    const race = status.metric === '5k' ? '5 kilometers' : '10 kilometers';
    const paceUnit = measurementSystem === 'metric' ? '1 kilometer' : '1 mile';
    return service.saveRun({
      runDistance: isAuto ? race : paceUnit,
      email,
      runDurationLongestSession: durationOf(status.longestTime),
      ...(isAuto
        ? { runDistanceTime: valueIn(status), runHoursPerWeek: '', weight }
        : { thresholdValue: valueIn(status) }),
    });
  },
};

export const DISCIPLINE_STEPS: Record<Discipline, DisciplineStep> = { swim, bike, run };

export const DISCIPLINES: readonly Discipline[] = ['swim', 'bike', 'run'];

/** Returns the path of the review, of a discipline's intro or, with `mode`, of a discipline's step. */
export const performanceRoute = (type: string, mode?: 'auto' | 'manual'): string =>
  ['/onboard/performance', type, mode].filter(Boolean).join('/');
