import { LB_TO_KG } from '#core/constants/units';
import { TranslateHolder } from '#core/language/translate-holder';
import type { MeasurementSystem } from '#core/profile/profile.records';
import type { AssessedDiscipline, Assessment } from '../../assessment.records';
import { isManual } from '../../entry-rules';
import { UNITS } from '../../environment';
import { hoursOf, minutesOf } from '../facts.component';

export interface View {
  system: MeasurementSystem;
  /** Whether the normalised values are shown. */
  isCvent: boolean;
  /** Whether the entries are cards, as on a phone. */
  isCards: boolean;
}

export interface Cell {
  text: string;
  unit?: string;
  isStrong?: boolean;
  isFromDevice?: boolean;
  /** Set on a text that is English in every language. */
  lang?: 'en';
}

/** A column of the history's table, between date and score. Its title is a message key or a plain text. */
export interface Column {
  title: string;
  cellOf(entry: Assessment): Cell;
}

const TEXTS = 'lib.thresholdHistory';
const NONE: Cell = { text: '-' };

const TYPE_NAMES: Record<string, Record<string, string | undefined>> = {
  bike: { tt_25k: '25k', tt_15m: '15-mile', '8mp': '8min Power', '20mp': '20min Power' },
  run: { tt_5k: '5k Time Trial', tt_10k: '10k Time Trial' },
};
const COURSE_NAMES = { scy: 'Short Course Yards', scm: 'Short Course Meters', lcm: 'Long Course Meters' };

const weight = ({ system }: View): Column => ({
  title: `${TEXTS}.weight`,
  cellOf: ({ currentWeight }) => ({ text: String(currentWeight ?? ''), unit: UNITS[system].weight }),
});

const type = (discipline: 'bike' | 'run'): Column => ({
  title: `${TEXTS}.type`,
  cellOf: (entry) => ({
    text: isManual(entry) ? 'Manual' : (TYPE_NAMES[discipline]![entry.assessmentType ?? ''] ?? ''),
    lang: 'en',
  }),
});

const HEART_RATE: Column = {
  title: 'FTHR',
  cellOf: ({ ahr }) => (Number(ahr) ? { text: String(ahr), unit: TranslateHolder.instant(`${TEXTS}.bpm`) } : NONE),
};

const watts = (power: number | undefined): Cell => (power ? { text: String(power), unit: 'w' } : NONE);

function wattsPerKg(power: number | undefined, { currentWeight }: Assessment, { system }: View): Cell {
  const ratio = Number(power) / (Number(currentWeight) * (system === 'standard' ? LB_TO_KG : 1));
  return Number.isFinite(ratio) && ratio ? { text: String(Math.round(10 * ratio) / 10) } : NONE;
}

function bikeColumns(view: View): Column[] {
  const { system, isCvent, isCards } = view;
  const powerOf = (entry: Assessment) => (isCvent ? entry.thresholdPowerCvent : entry.thresholdPower);
  function timeOf(entry: Assessment): string {
    if (system !== 'standard') return hoursOf(isCvent ? entry.bike25kTimeCvent : entry.bike25kTime);
    const time = isCvent ? entry.bike15miTimeCvent : entry.bike15miTime;
    return isCards ? hoursOf(time) : String(time ?? '');
  }
  return [
    weight(view),
    type('bike'),
    { title: system === 'standard' ? '15-Mile' : '25k', cellOf: (entry) => ({ text: timeOf(entry) }) },
    { title: `${TEXTS}.thresholdPower`, cellOf: (entry) => ({ ...watts(powerOf(entry)), isStrong: true }) },
    HEART_RATE,
    { title: 'W/kg', cellOf: (entry) => wattsPerKg(powerOf(entry), entry, view) },
  ];
}

function runColumns(view: View): Column[] {
  const { system, isCvent, isCards } = view;
  const powerOf = (entry: Assessment) => (isCvent ? entry.runThresholdPowerEnv : entry.runThresholdPower);
  const paceOf = (entry: Assessment) =>
    system === 'standard'
      ? minutesOf(isCvent ? entry.thresholdPaceEnv : entry.thresholdPace)
      : ((isCvent ? entry.thresholdPaceEnvKm : entry.thresholdPaceKm) ?? '');
  const isFromDevice = ({ runAssessmentPower: power, runAssessmentPowerEnv }: Assessment) =>
    !isCards && !!power && Number(isCvent ? runAssessmentPowerEnv : power) > 0;
  return [
    weight(view),
    type('run'),
    {
      title: isCards ? '5k' : '5K',
      cellOf: (entry) => ({ text: minutesOf(isCvent ? entry.run5kTimeCvent : entry.run5kTime) }),
    },
    {
      title: `${TEXTS}.thresholdPace`,
      cellOf: (entry) => ({ text: paceOf(entry), unit: `/ ${UNITS[system].road}`, isStrong: true }),
    },
    {
      title: `${TEXTS}.thresholdPower`,
      cellOf: (entry) => ({ ...watts(powerOf(entry)), isFromDevice: isFromDevice(entry) }),
    },
    HEART_RATE,
    { title: 'W/kg', cellOf: (entry) => (entry.runThresholdPower ? wattsPerKg(powerOf(entry), entry, view) : NONE) },
  ];
}

function swimColumns({ isCvent, isCards }: View): Column[] {
  const manual = isCards ? 'Manual' : TranslateHolder.instant(`${TEXTS}.manual`);
  return [
    { title: `${TEXTS}.type`, cellOf: (entry) => ({ text: isManual(entry) ? manual : '400/200' }) },
    {
      title: `${TEXTS}.format`,
      cellOf: ({ courseType }) => ({ text: COURSE_NAMES[courseType ?? 'scy'] ?? COURSE_NAMES.scy, lang: 'en' }),
    },
    {
      title: '400 LCM',
      cellOf: (entry) => ({ text: minutesOf(isCvent ? entry.swim400timeLcmCvent : entry.swim400timeLcm) }),
    },
    {
      title: `${TEXTS}.thresholdLCM`,
      cellOf: (entry) => ({
        text: minutesOf(isCvent ? entry.thresholdLcmCvent : entry.thresholdLcm),
        unit: '/100',
        isStrong: true,
      }),
    },
  ];
}

export const COLUMNS: Record<AssessedDiscipline, (view: View) => Column[]> = {
  swim: swimColumns,
  bike: bikeColumns,
  run: runColumns,
};

export const SCORE_NAMES = { swim: 'SwimQor', bike: 'BikeQor', run: 'RunQor' };
