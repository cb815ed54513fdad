import { TranslateHolder } from '#core/language/translate-holder';
import type { MeasurementSystem } from '#core/profile/profile.records';
import { readDay } from '#core/time/days';
import { formatDate } from '#core/time/format-date';
import type { AccountAddress, AssessedDiscipline, Assessment } from '../../assessment.records';
import { isManual } from '../../entry-rules';
import { UNITS } from '../../environment';
import { type Fact, factIf, hoursOf, minutesOf, swimTestFacts } from '../facts.component';

/** Returns an entry's date as the history's table shows it. */
export const dateTextOf = ({ assessmentDate }: Assessment, prefDateFormat: string): string =>
  formatDate(readDay(assessmentDate), prefDateFormat.replace('YYYY', 'YY'));

export function placeTextOf(entry: Assessment, address?: AccountAddress): string {
  const { city, state, country } = (entry.city && (entry.state || entry.country) ? entry : address) ?? {};
  return [city, state || country].filter(Boolean).join(', ');
}

/** Returns what was entered or measured in an assessment. */
export function valueFacts(
  entry: Assessment,
  discipline: AssessedDiscipline,
  system: MeasurementSystem,
  bikeName: string,
): Fact[] {
  const isTest = !isManual(entry);
  if (discipline === 'swim') {
    return isTest
      ? swimTestFacts(entry.swim400time, entry.swim200time)
      : [{ lead: '100', icon: 'stopwatch', text: minutesOf(entry.swim100time) }];
  }

  const watts = (power?: number) => factIf(Number(power), 'bolt', `${power} w`);
  const duration = (isShown: unknown) => factIf(isShown, 'stopwatch', hoursOf(entry.assessmentTime));
  const bpm = TranslateHolder.instant('lib.thresholdHistory.bpm');
  const heartRate = factIf(Number(entry.ahr), 'heartbeat', `${entry.ahr} ${bpm}`);
  if (discipline === 'bike') {
    const bike = factIf(isTest, 'bike', bikeName);
    return [...watts(entry.power), ...duration(isTest && entry.assessmentTime), ...heartRate, ...bike];
  }
  if (isTest) return [...watts(entry.runAssessmentPower), ...duration(true), ...heartRate];

  const pace = system === 'standard' ? minutesOf(entry.thresholdPace) : entry.thresholdPaceKm;
  const paceFact = factIf(entry.thresholdPace, 'stopwatch', `${pace} / ${UNITS[system].road}`);
  return [...watts(entry.runThresholdPower), ...paceFact, ...heartRate];
}
