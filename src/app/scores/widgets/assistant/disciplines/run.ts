import type { TimeRange } from '#core/time/time-utils';
import type { RangeSelectionItem } from '../assistant-control';
import { type AssistantScript, inItalics } from '../assistant-script';
import { RunLongSessionRanges } from './long-sessions';

const RunDistanceChoices: RangeSelectionItem[] = [
  { displayName: '5k (3.1mi)', translationKey: '5k (3.1mi)', value: '5k' },
  { displayName: '10k (6.2mi)', translationKey: '10k (6.2mi)', value: '10k' },
];

const Run5kTimeRanges: TimeRange[] = [
  { start: '00:20:00', end: '00:20:00', mid: '00:20:00' },
  { start: '00:20:00', end: '00:24:59', mid: '00:22:30' },
  { start: '00:25:00', end: '00:32:59', mid: '00:29:00' },
  { start: '00:33:00', end: '00:43:00', mid: '00:38:00' },
  { start: '00:43:00', end: '00:43:00', mid: '00:43:00' },
];

const Run10kTimeRanges: TimeRange[] = [
  { start: '00:35:00', end: '00:35:00', mid: '00:35:00' },
  { start: '00:35:00', end: '00:44:59', mid: '00:40:00' },
  { start: '00:45:00', end: '00:59:59', mid: '00:52:30' },
  { start: '01:00:00', end: '01:20:00', mid: '01:10:00' },
  { start: '01:20:00', end: '01:20:00', mid: '01:20:00' },
];

const RunHelpTips = {
  '5k': { durationRange: '00:30:00 - 00:40:00', duration: '00:40:00' },
  '10k': { durationRange: '01:00:00 - 01:15:00', duration: '01:15:00' },
};

export const RUN_SCRIPT: AssistantScript = {
  discipline: 'run',
  segmentType: 'Run',
  choices: RunDistanceChoices,
  timeRanges: ({ value }) => (value === '5k' ? Run5kTimeRanges : Run10kTimeRanges),
  longSessionRanges: RunLongSessionRanges,
  questionAbout: ({ value, displayName }) => ({
    measurement: value,
    formattedText: displayName,
    inMinutes: inItalics('qorScoreAssistant.inHours'),
  }),
  tipAbout: ({ value }) => ({ ...RunHelpTips[value === '5k' ? '5k' : '10k'], value }),
  emphasise: (score) => `<b>${score}</b>`,
  save: ({ metric, time, longestSession }, { email, weight }, shared) =>
    shared.saveRun({
      runDistance: metric === '5k' ? '5 kilometers' : '10 kilometers',
      email: email!,
      runDurationLongestSession: longestSession,
      runDistanceTime: time,
      runHoursPerWeek: '',
      weight,
    }),
};
