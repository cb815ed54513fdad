import type { Observable } from 'rxjs';
import type { AssessedDiscipline } from '#assessments/assessment.records';
import { TranslateHolder } from '#core/language/translate-holder';
import type { AthleteProfile } from '#core/profile/profile.records';
import type { TimeRange } from '#core/time/time-utils';
import type { OnboardSharedService } from '#sign-in/onboard-shared.service';
import type { RangeSelectionItem } from './assistant-control';

export type TextParameters = Record<string, string>;

/** The member's answers to the three questions of the chat. */
export interface ChosenValues {
  metric: string;
  time: string;
  longestSession: string;
}

/**
 * The parts of the chat that differ between swim, bike and run. `metric` is the member's first answer: a unit such as
 * "yards" or, for a run, a distance such as "5k".
 */
export interface AssistantScript {
  discipline: AssessedDiscipline;
  /** The word before "Qor" in the score's name, such as "Swim". It is the same in every language. */
  segmentType: string;
  choices: readonly RangeSelectionItem[];
  timeRanges(metric: RangeSelectionItem): readonly TimeRange[];
  longSessionRanges: readonly TimeRange[];
  /** Returns the words to insert into the question about the member's best time. */
  questionAbout(metric: RangeSelectionItem): TextParameters;
  /**
   * Returns the words to insert into the tip on the member's best time: the distance or its unit, and times that are
   * usual for a beginner.
   */
  tipAbout(metric: RangeSelectionItem): { value: string; durationRange: string; duration: string };
  /** Returns the score as HTML, emphasised for the closing message. */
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
