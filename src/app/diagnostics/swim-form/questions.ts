import { MINDSETS } from './form-types';
import type { Question, SwimFormAnswers } from './swim-form.records';

export interface QuestionRow {
  field: Question;
  /** A message key, like the labels of the choices. */
  text: string;
  /** The possible answers. Missing for the stroke rate, which is typed. */
  choices?: { value: string; label: string }[];
}

/** The answers to the questionnaire, all as strings. */
export interface Draft extends Record<Question, string> {
  /** The record that was read. Its other fields are sent back with the next save. */
  record: SwimFormAnswers;
}

const TEXTS = 'diagnotics.swimform.';
const YES_NO = [
  { value: 'true', label: 'yes' },
  { value: 'false', label: 'no' },
];
const SIDES = [
  { value: 'false', label: `${TEXTS}one` },
  { value: 'true', label: `${TEXTS}both` },
];
const MOODS = MINDSETS.map((value) => ({ value, label: `${TEXTS}mindsetOptions.${value}` }));
const ONE_TO_TEN = Array.from({ length: 10 }, (_, index) => ({ value: `${index + 1}`, label: `${index + 1}` }));

const row = (field: Question, text: string, choices?: QuestionRow['choices']): QuestionRow => ({
  field,
  text: TEXTS + text,
  choices,
});

export const QUESTIONS = [
  row('swamInSwimTeam', 'swimTeam', YES_NO),
  row('swim400MetersWithoutStopping', 'shortRest', YES_NO),
  row('outOfBreath', 'outOfBreath', YES_NO),
  row('openWaterSwim', 'openWater', YES_NO),
  row('swimSlowWithPullBuoy', 'swimSlower', YES_NO),
  row('breathBothSides', 'normalBreath', SIDES),
  row('swimMindSet', 'mindset', MOODS),
  row('drivenRating', 'scalePersonality', ONE_TO_TEN),
  row('threeStrokesProficient', 'proficient', ONE_TO_TEN),
  row('armsHitLanes', 'laneRopes', YES_NO),
  row('strokeRateActual', 'strokeRate'),
];

/** Returns the draft of a record. An answer that isn't among the question's choices counts as missing. */
export function draftOf(answers: SwimFormAnswers): Draft {
  const rate = Number(answers.strokeRateActual);
  const textOf = ({ field, choices }: QuestionRow) =>
    choices ? choices.find(({ value }) => value === String(answers[field]))?.value : rate ? rate.toFixed(1) : '';
  const texts = QUESTIONS.map((question) => [question.field, textOf(question) ?? '']);
  return { ...(Object.fromEntries(texts) as Record<Question, string>), record: answers };
}

/** Returns the record to save. A question without an answer keeps the value that the record had, if any. */
export function answersOf({ record, ...texts }: Draft): SwimFormAnswers {
  return { ...record, ...Object.fromEntries(Object.entries(texts).filter(([, answer]) => answer)) };
}

/** Returns the first two digits with a point between them, such as "1.5" for "15". */
export function maskedStrokeRate(typed: string): string {
  const [whole = '', tenth = ''] = typed.replace(/\D/g, '');
  return tenth || /^\d[.,]/.test(typed) ? `${whole}.${tenth}` : whole;
}

export const isStrokeRate = (text: string): boolean => text.length === 3 && Number(text) >= 1 && Number(text) <= 3;

/** Whether a stroke rate can be saved. The stored rate is accepted even if it is invalid. */
export const maySaveStrokeRate = (text: string, stored: string): boolean =>
  isStrokeRate(text) || (!!stored && text === stored);
