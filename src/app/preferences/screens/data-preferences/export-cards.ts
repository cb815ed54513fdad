import { TranslateHolder } from '#core/language/translate-holder';
import type { FeatureToggle } from '#core/profile/feature-toggle.records';
import type { SegmentType } from '#core/profile/profile.records';
import { MINUTE_FIELDS, type MinuteField } from '../../workout-export-preferences';
import type {
  AutoSendField,
  ExportDiscipline,
  WorkoutExportPreferences,
} from '../../workout-export-preferences.records';

export type IntensityMetric = WorkoutExportPreferences['prefIntensityMetric'];

/** How the rows of the three disciplines differ. Titles and labels are message keys. */
export interface ExportCard {
  sport: 'swim' | 'bike' | 'run';
  discipline: ExportDiscipline;
  segment: SegmentType;
  title: string;
  summaryLabel: string;
  autoSends: readonly AutoSend[];
  minuteFields: readonly MinuteField[];
  /** The choices for workout files. Missing for swims, which have only one file type and one metric. */
  files?: { metrics: IntensityMetric[]; metricsOnPhone: IntensityMetric[]; lowIntensityLabel: string };
}

interface AutoSend {
  field: AutoSendField;
  label: string;
  /** The feature toggle that must be on for the row to be visible. */
  toggle?: FeatureToggle;
}

export const DATA = 'preferences.dataPreferenceSection.';

const GARMIN: AutoSend = { field: 'autoPushToGarmin', label: `${DATA}autoSendToGarmin` };
const ZWIFT: AutoSend = { field: 'autoPushToZwift', label: `${DATA}autoSendToZwift` };
const COROS: AutoSend = { field: 'autoPushToCoros', label: `${DATA}autoSendToCoros`, toggle: 'COROS-AUTO-PUSH' };
const WAHOO: AutoSend = { field: 'autoPushToWahoo', label: `${DATA}autoSendToWahoo`, toggle: 'WAHOO-PUSH-SESSIONS' };

export const EXPORT_CARDS: readonly ExportCard[] = [
  {
    sport: 'swim',
    discipline: 'SWIM',
    segment: 'SWIM',
    title: `${DATA}swim.swimDataPreferences`,
    summaryLabel: `${DATA}swim.exportSwimSessionDefaults`,
    autoSends: [GARMIN, COROS],
    minuteFields: ['defaultPrependWUTime', 'defaultAppendMSTime'],
  },
  {
    sport: 'bike',
    discipline: 'bike',
    segment: 'BIKE',
    title: `${DATA}bike.bikeDataPreferences`,
    summaryLabel: `${DATA}bike.exportBikeSessionDefaults`,
    autoSends: [GARMIN, ZWIFT, COROS, WAHOO],
    minuteFields: MINUTE_FIELDS,
    files: {
      metrics: ['VARIABLE', 'POWER', 'HR'],
      metricsOnPhone: ['VARIABLE', 'POWER', 'HR'],
      lowIntensityLabel: 'preferences.info.exportLowIntensitySessionsUsingHR',
    },
  },
  {
    sport: 'run',
    discipline: 'run',
    segment: 'RUN',
    title: `${DATA}run.runDataPreferences`,
    summaryLabel: `${DATA}run.exportRunSessionDefaults`,
    autoSends: [GARMIN, ZWIFT, COROS, WAHOO],
    minuteFields: ['defaultPrependWUTime', 'defaultAppendMSTime'],
    files: {
      metrics: ['POWER', 'PACE', 'HR'],
      metricsOnPhone: ['PACE', 'POWER', 'HR'],
      lowIntensityLabel: 'preferences.exportLowIntensitySessionsUsingHR',
    },
  },
];

export const AUTO_SEND_TOGGLES = [
  ...new Set(EXPORT_CARDS.flatMap(({ autoSends }) => autoSends.flatMap(({ toggle }) => toggle ?? []))),
];

export const MINUTE_TEXTS: Record<MinuteField, { label: string; verb: string }> = {
  defaultPrependWUTime: { label: `${DATA}beforeWarmUp`, verb: `${DATA}prepend` },
  defaultWUMSInsertTime: { label: `${DATA}beforeMainSet`, verb: `${DATA}insert` },
  defaultAppendMSTime: { label: `${DATA}beforeCoolDown`, verb: `${DATA}append` },
};

export const extensionOf = (type: string): string =>
  ['ERG', 'MRC', 'ZWO'].includes(type) ? `.${type.toLowerCase()}` : '.fit';

/** Returns the metric's name, which is English in every language. */
export const metricWord = (metric: string): string =>
  metric === 'HR' ? 'Heart Rate' : metric.charAt(0).toUpperCase() + metric.slice(1).toLowerCase();

/** Returns the texts of the tiles that summarise the preferences while they aren't being edited. */
export function exportSummary({ sport, minuteFields }: ExportCard, record: WorkoutExportPreferences): string[] {
  const text = TranslateHolder.instant;
  const exported = (what: string) => `${text(`${DATA}export`)} ${what}`;
  const extension = extensionOf(record.prefExportFileType);
  const metric = metricWord(record.prefIntensityMetric);
  const formats = {
    swim: [exported('.fit')],
    bike: [exported(extension), exported(metric)],
    run: [extension, exported(metric)],
  };
  const addedTimes = minuteFields
    .filter((field) => Number(record[field]) > 0)
    .map((field) => {
      const by = sport === 'run' && field === 'defaultPrependWUTime' ? [metric] : [];
      return [text(MINUTE_TEXTS[field].verb), ...by, record[field], text('minutes')].join(' ');
    });
  return [...formats[sport], ...addedTimes];
}
