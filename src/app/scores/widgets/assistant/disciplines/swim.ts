import { TranslateHolder } from '#core/language/translate-holder';
import type { TimeRange } from '#core/time/time-utils';
import type { RangeSelectionItem } from '../assistant-control';
import { type AssistantScript, inItalics, inSentence } from '../assistant-script';
import { SwimLongSessionRanges } from './long-sessions';

const SwimUnitChoices: RangeSelectionItem[] = [
  { displayName: 'Yards', translationKey: 'lib.raceForm.yards', value: 'yards' },
  { displayName: 'Meters', translationKey: 'lib.raceForm.meters', value: 'meters' },
];

const SwimYardsPaceRanges: TimeRange[] = [
  { start: '01:10', end: '01:10', mid: '1:10' },
  { start: '01:10', end: '01:30', mid: '1:20' },
  { start: '01:31', end: '02:00', mid: '1:45' },
  { start: '02:01', end: '02:35', mid: '2:18' },
  { start: '02:35', end: '02:35', mid: '2:35' },
];

const SwimMetersPaceRanges: TimeRange[] = [
  { start: '01:15', end: '01:15', mid: '1:15' },
  { start: '01:15', end: '01:40', mid: '1:28' },
  { start: '01:41', end: '02:15', mid: '1:58' },
  { start: '02:16', end: '02:50', mid: '2:33' },
  { start: '02:50', end: '02:50', mid: '2:50' },
];

const SwimHelpTips = {
  yards: { durationRange: '02:00 - 02:30', duration: '02:30' },
  meters: { durationRange: '02:15 - 02:45', duration: '02:45' },
};

const inYards = ({ value }: RangeSelectionItem) => value === 'yards';

export const SWIM_SCRIPT: AssistantScript = {
  discipline: 'swim',
  segmentType: 'Swim',
  choices: SwimUnitChoices,
  timeRanges: (unit) => (inYards(unit) ? SwimYardsPaceRanges : SwimMetersPaceRanges),
  longSessionRanges: SwimLongSessionRanges,
  questionAbout: (unit) => ({
    measurement: TranslateHolder.instant(inYards(unit) ? 'units.yards' : 'units.meters'),
    measurementSingular: TranslateHolder.instant(inYards(unit) ? 'units.yard' : 'units.meter'),
    segmentType: inSentence('sessionType.swim'),
    inMinutes: inItalics('qorScoreAssistant.inMinutes'),
  }),
  tipAbout: (unit) => ({ ...SwimHelpTips[inYards(unit) ? 'yards' : 'meters'], value: inSentence(unit.translationKey) }),
  emphasise: (score) => `<b>${score}</b>`,
  save: ({ metric, time, longestSession }, { email, weight }, shared) =>
    shared.saveSwim({
      swimDistance: `100 ${metric}`,
      email: email!,
      swimDurationLongestSession: longestSession,
      thresholdValue: time,
      swimHoursPerWeek: '',
      weight,
    }),
};
