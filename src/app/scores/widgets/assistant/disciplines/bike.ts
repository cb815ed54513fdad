import type { TimeRange } from '#core/time/time-utils';
import type { RangeSelectionItem } from '../assistant-control';
import { type AssistantScript, inItalics, inSentence } from '../assistant-script';
import { BikeLongSessionRanges } from './long-sessions';

const BikeUnitChoices: RangeSelectionItem[] = [
  { displayName: 'Miles', translationKey: 'lib.raceForm.miles', value: 'miles' },
  { displayName: 'Kilometers', translationKey: 'lib.raceForm.kilometers', value: 'kilometers' },
];

/** 15 miles and 25 kilometres are similar enough to share these times and the tip. */
const BikeTimeRanges: TimeRange[] = [
  { start: '00:40:00', end: '00:40:00', mid: '00:40:00' },
  { start: '00:40:00', end: '00:59:59', mid: '00:50:00' },
  { start: '01:00:00', end: '01:19:59', mid: '01:10:00' },
  { start: '01:20:00', end: '01:40:00', mid: '01:30:00' },
  { start: '01:40:00', end: '01:40:00', mid: '01:40:00' },
];

const BikeHelpTip = { durationRange: '01:15:00 - 01:30:00', duration: '01:30:00' };

const distanceIn = (unit: string) => (unit === 'kilometers' ? 25 : 15);

export const BIKE_SCRIPT: AssistantScript = {
  discipline: 'bike',
  segmentType: 'Bike',
  choices: BikeUnitChoices,
  timeRanges: () => BikeTimeRanges,
  longSessionRanges: BikeLongSessionRanges,
  questionAbout({ translationKey, value }) {
    const unit = inSentence(value === 'kilometers' ? 'lib.raceForm.kilometer' : 'lib.raceForm.mile');
    return {
      measurement: inSentence(translationKey),
      measurementFormat: `${distanceIn(value)} ${unit}`,
      inHours: inItalics('qorScoreAssistant.inHours'),
    };
  },
  tipAbout: (unit) => ({ ...BikeHelpTip, value: `${distanceIn(unit.value)} ${inSentence(unit.translationKey)}` }),
  emphasise: (score) => `<b><em>${score}</em></b>`,
  save: ({ metric, time, longestSession }, { email, weight }, shared) =>
    shared.saveBike({
      bikeDistance: `${distanceIn(metric)} ${metric}`,
      email: email!,
      bikeDurationLongestSession: longestSession,
      bikeDistanceTime: time,
      bikeHoursPerWeek: '',
      weight,
    }),
};
