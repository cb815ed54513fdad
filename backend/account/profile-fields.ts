import { isTrue } from '#core/flag';
import type { AthleteProfile } from '#core/profile/profile.records';
import { DATE_ORDERS } from '#core/time/date-order';
import { writeDay } from '#core/time/days';
import { choiceIn, dayIn, type Fields, isAbsent, rangeIn, textIn, writingIn } from '../kit/fields.ts';
import { WEEKDAYS } from '../kit/weekdays.ts';

type Reader<Value> = (fields: Fields, name: string) => Value;

const range =
  (lowest: number, highest: number): Reader<number> =>
  (fields, name) =>
    rangeIn(fields, name, lowest, highest);
const oneOf =
  <const Choice>(...choices: Choice[]): Reader<Choice> =>
  (fields, name) =>
    choiceIn(fields, name, choices);
const date: Reader<string> = (fields, name) => writeDay(dayIn(fields, name), 'MM/DD/YYYY');

/**
 * The fields of the profile that a member may change. The service sets ids, scores, sport ages, thresholds, the coach
 * and the state of the onboarding.
 */
const EDITABLE: { [Name in keyof AthleteProfile]?: Reader<AthleteProfile[Name]> } = {
  firstName: (fields, name) => textIn(fields, name).trim(),
  lastName: (fields, name) => textIn(fields, name).trim(),
  gender: (fields, name) => choiceIn({ [name]: textIn(fields, name).toLowerCase() }, name, ['m', 'f']),
  dob: date,
  defaultLanguageCode: oneOf('en', 'es', 'de'),
  measurementSystem: oneOf('standard', 'metric'),
  prefDateFormat: oneOf(...DATE_ORDERS),
  height: range(1, 300),
  armSpan: range(0, 300),
  weight: range(1, 1000),
  typicalRaceWeigth: range(0, 1000),
  sleepHours: range(0, 24),
  nutritionRating: range(1, 10),
  lifeStressRating: range(1, 10),
  swimStartDate: date,
  bikeStartDate: date,
  runStartDate: date,
  trainingDaysPerWeek: range(0, 7),
  dayOff: oneOf(...WEEKDAYS, 'none'),
  bikeLongSessionDay: oneOf(...WEEKDAYS),
  runLongSessionDay: oneOf(...WEEKDAYS),
  phaseTrainingPreferences: oneOf('sbr', 'br', 'r'),
  emailPrefId: range(-1, 23),
  k2vFactor: (fields, name) => (isTrue(fields[name]) ? 'true' : 'false'),
  raceDivision: oneOf('pc', 'ag', 'pro'),
  assessmentChecked: range(0, 1),
  triathlonGoals: writingIn,
  trainingBackground: writingIn,
};

/** The fields that a member can clear by sending them empty. Any other field keeps its value if it is sent empty. */
const REMOVABLE = [
  'armSpan',
  'typicalRaceWeigth',
  'swimStartDate',
  'bikeStartDate',
  'runStartDate',
  'triathlonGoals',
  'trainingBackground',
];

export function editedFieldsIn(fields: Fields): Partial<AthleteProfile> {
  const edited: Fields = {};
  for (const [name, read] of Object.entries(EDITABLE)) {
    if (!isAbsent(fields[name])) edited[name] = read(fields, name);
    else if (name in fields && REMOVABLE.includes(name)) edited[name] = undefined;
  }
  return edited;
}
