import type { AssessedDiscipline } from '#assessments/assessment.records';
import { TranslateHolder } from '#core/language/translate-holder';
import { type AnswerCheck, ManualScoreEntryValidators as Checks } from '../../manual-score-entry-validators';

export type Unit = 'yards' | 'meters' | 'miles' | 'kilometers';
export type RunDistance = 5 | 10;

/** The member's choices in the dialog, on which the questions depend. */
export interface Choices {
  unit: Unit;
  /** The distance of a run, in kilometres. Null for other disciplines, and until the member has chosen it. */
  distance: RunDistance | null;
}

export type FieldName = 'best' | 'threshold' | 'longest';

/** One question with its text field. The texts are message keys, except for `suffix` and `parameters`. */
export interface Question {
  title: string;
  help?: string;
  description: string;
  parameters?: Record<string, string>;
  kind: keyof typeof FIELD_KINDS;
  suffix?: string;
  inputId?: string;
  whenEmpty: string;
  check: AnswerCheck;
}

export const FIELD_KINDS = {
  duration: { type: 'time', includeHour: true, placeholder: 'HH:MM:SS', icon: 'stopwatch' },
  pace: { type: 'time', includeHour: false, placeholder: 'MM:SS', icon: 'stopwatch' },
  power: { type: 'wholeNumbers', includeHour: false, placeholder: '000 watts', icon: 'bolt' },
} as const;

/** What differs between the dialogs of the three disciplines. */
export interface EntryTable {
  title: string;
  introduction: string;
  toThreshold: string;
  saveFailed: string;
  /** The two units to choose from: first that of the standard system, then that of the metric system. */
  units: readonly [standard: { value: Unit; label: string }, metric: { value: Unit; label: string }];
  questions: (choices: Choices) => Record<FieldName, Question>;
}

const [SWIM, BIKE, RUN] = ['lib.swimManualEntry', 'lib.bikeManualEntry', 'lib.runManualEntry'];
const [EFFORT_HELP, LONGEST_HELP] = ['lib.manualEntry.effortHelp', 'lib.manualEntry.longestHelp'];

const unitName = (unit: string) => TranslateHolder.instant(`units.${unit}`);
export const runDistanceName = (distance: RunDistance): string => `${distance} ${unitName('kilometer')}`;

function swimQuestions({ unit }: Choices): Record<FieldName, Question> {
  const whenEmpty = `${SWIM}.emptySwimDuration`;
  const check = Checks.swimDistanceTimeValidator(unit === 'yards' ? 'yards' : 'meters');
  return {
    best: {
      title: `${SWIM}.bestRecentSwimPerformance`,
      help: EFFORT_HELP,
      description: `${SWIM}.enterYourBestSwim`,
      parameters: { pluralUnit: unitName(unit), singularUnit: unitName(unit.slice(0, -1)) },
      kind: 'pace',
      whenEmpty,
      check,
    },
    threshold: {
      title: `${SWIM}.thresholdSwimPerformance`,
      description: `${SWIM}.enterThresholdSwimValue`,
      parameters: { metric: unitName(unit) },
      kind: 'pace',
      suffix: ` / 100${unit[0]}`,
      whenEmpty,
      check,
    },
    longest: {
      title: `${SWIM}.longestRecentSwim`,
      help: LONGEST_HELP,
      description: `${SWIM}.enterDurationOfYourLongestSwim`,
      kind: 'duration',
      whenEmpty,
      check: Checks.longestSwimValidator(),
    },
  };
}

function bikeQuestions({ unit }: Choices): Record<FieldName, Question> {
  const whenEmpty = `${BIKE}.emptyBikeDuration`;
  return {
    best: {
      title: `${BIKE}.bestRecentBikePerformance`,
      help: EFFORT_HELP,
      description: unit === 'miles' ? `${BIKE}.enterYourBestBikeMiles` : `${BIKE}.enterYourBestBikeKm`,
      kind: 'duration',
      whenEmpty,
      check: Checks.bikeDistanceTimeValidator(unit),
    },
    threshold: {
      title: `${BIKE}.bikeFunctionalThresholdPower`,
      description: `${BIKE}.enterYourAveragePower`,
      kind: 'power',
      suffix: ' watts',
      whenEmpty,
      check: Checks.bikeFTPValidator(),
    },
    longest: {
      title: `${BIKE}.longestRecentBike`,
      help: LONGEST_HELP,
      description: `${BIKE}.enterDurationOfYourLongestBike`,
      kind: 'duration',
      whenEmpty,
      check: Checks.longestBikeValidator(),
    },
  };
}

function runQuestions({ unit, distance }: Choices): Record<FieldName, Question> {
  return {
    best: {
      title: `${RUN}.content.bestRun.title`,
      help: EFFORT_HELP,
      description: `${RUN}.content.bestRun.desc`,
      parameters: { distance: distance ? runDistanceName(distance) : '' },
      kind: 'duration',
      whenEmpty: `${RUN}.errors.runDurationRequired`,
      check: Checks.runDistanceTimeValidator('auto', distance === 10 ? '10k' : '5k', 'metric'),
    },
    threshold: {
      title: `${RUN}.content.runFTPtitle`,
      description: `${RUN}.content.runFTPdescr`,
      kind: 'pace',
      suffix: unit === 'miles' ? ' / mi' : ' / km',
      inputId: 'runThreshold',
      whenEmpty: `${RUN}.errors.runThresholdPace`,
      check: Checks.runFTPValidator(unit),
    },
    longest: {
      title: `${RUN}.content.longestRun.title`,
      help: LONGEST_HELP,
      description: `${RUN}.content.longestRun.desc`,
      kind: 'duration',
      whenEmpty: `${RUN}.errors.longestRecentRun`,
      check: Checks.longestRunValidator(),
    },
  };
}

const ROAD_UNITS = [
  { value: 'miles', label: 'units.Miles' },
  { value: 'kilometers', label: 'units.Kilometers' },
] as const;

export const ENTRY_TABLES: Record<AssessedDiscipline, EntryTable> = {
  swim: {
    title: `${SWIM}.title`,
    introduction: `${SWIM}.manuallyEnterBestSwim`,
    toThreshold: `${SWIM}.enterARecentThresholdLinkText`,
    saveFailed: `${SWIM}.unableToSaveSwimData`,
    units: [
      { value: 'yards', label: 'units.Yards' },
      { value: 'meters', label: 'units.Meters' },
    ],
    questions: swimQuestions,
  },
  bike: {
    title: `${BIKE}.title`,
    introduction: `${BIKE}.manuallyEnterBestBike`,
    toThreshold: `${BIKE}.enterARecentThresholdLinkText`,
    saveFailed: `${BIKE}.unableToSaveBikeData`,
    units: ROAD_UNITS,
    questions: bikeQuestions,
  },
  run: {
    title: `${RUN}.header.title`,
    introduction: `${RUN}.content.text`,
    toThreshold: `${RUN}.footer.enterThreshold`,
    saveFailed: `${RUN}.errors.saveRunError`,
    units: ROAD_UNITS,
    questions: runQuestions,
  },
};
