import type { Observable } from 'rxjs';
import type { AssessedDiscipline } from '#assessments/assessment.records';
import { TranslateHolder } from '#core/language/translate-holder';
import type { AthleteProfile } from '#core/profile/profile.records';
import type { TimeRange } from '#core/time/time-utils';
import type { OnboardSharedService } from '#sign-in/onboard-shared.service';
import type { RangeSelectionItem } from './assistant-control';

export type TextParameters = Record<string, string>;

/** The values of the three choices. */
export interface ChosenValues {
  metric: string;
  time: string;
  longestSession: string;
}

/** What is specific to the conversation about one discipline. `metric` is the first choice: a unit or a distance. */
export interface AssistantScript {
  discipline: AssessedDiscipline;
  /** The word before "Qor", the same in every language. */
  segmentType: string;
  choices: readonly RangeSelectionItem[];
  timeRanges(metric: RangeSelectionItem): readonly TimeRange[];
  longSessionRanges: readonly TimeRange[];
  /** Returns the parameters of the question for the best time. */
  questionAbout(metric: RangeSelectionItem): TextParameters;
  /** Returns the parameters of that question's tip: the distance or its unit as `value`, and a beginner's times. */
  tipAbout(metric: RangeSelectionItem): { value: string; durationRange: string; duration: string };
  /** Returns the markup of the score in the closing message. */
  emphasise(score: number): string;
  save(chosen: ChosenValues, profile: Partial<AthleteProfile>, shared: OnboardSharedService): Observable<unknown>;
}

export const inItalics = (key: string, parameters?: TextParameters): string =>
  `<em>${TranslateHolder.instant(key, parameters)}</em>`;

/** Returns a label as it is written within a sentence: in lower case, except in German. */
export function inSentence(key: string): string {
  const label = TranslateHolder.instant(key);
  return TranslateHolder.GetInstance()?.translateService.getCurrentLang() === 'de' ? label : label.toLowerCase();
}
