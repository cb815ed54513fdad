import { FORM_TYPE_IDS } from '#diagnostics/swim-form/form-types';
import type { Question, SwimFormTypeId, YesNoQuestion } from '#diagnostics/swim-form/swim-form.records';
import { sum } from '../../kit/sum.ts';

export type Answers = Record<Question, string>;

export interface Swimmer {
  answers: Answers;
  /** Arm span minus height, in inches. */
  apeIndex?: number;
  secondsPer100m?: number;
}

/** Returns whether a swimmer has the trait, or undefined if that isn't known. */
type Trait = (swimmer: Swimmer) => boolean | undefined;

const says =
  (question: Question, ...choices: string[]): Trait =>
  ({ answers }) =>
    choices.includes(answers[question]);
const yes = (question: YesNoQuestion) => says(question, 'true');
const no = (question: YesNoQuestion) => says(question, 'false');

function within(measure: Question | 'apeIndex' | 'secondsPer100m', lowest: number, highest: number): Trait {
  return (swimmer) => {
    const value = measure === 'apeIndex' || measure === 'secondsPer100m' ? swimmer[measure] : swimmer.answers[measure];
    return value === undefined ? undefined : Number(value) >= lowest && Number(value) <= highest;
  };
}

/** The traits of each type of swimmer, with the points that each trait is worth. */
const POINTS: Record<SwimFormTypeId, [number, Trait][]> = {
  lightweight: [
    [3, says('swimMindSet', 'anxious')],
    [2, no('swim400MetersWithoutStopping')],
    [2, within('drivenRating', 1, 5)],
    [2, within('secondsPer100m', 130, Infinity)],
    [1, yes('outOfBreath')],
    [1, no('swamInSwimTeam')],
    [1, no('openWaterSwim')],
    [1, within('threeStrokesProficient', 1, 3)],
    [1, within('apeIndex', -Infinity, 0)],
  ],
  tarzan: [
    [3, says('swimMindSet', 'frustrated')],
    [2, yes('outOfBreath')],
    [2, within('drivenRating', 8, 10)],
    [2, within('strokeRateActual', 1, 1.8)],
    [1, no('swimSlowWithPullBuoy')],
    [1, no('breathBothSides')],
    [1, no('swamInSwimTeam')],
    [1, within('threeStrokesProficient', 1, 4)],
    [1, within('secondsPer100m', 115, Infinity)],
  ],
  overglider: [
    [4, within('strokeRateActual', 2.2, 3)],
    [2, no('openWaterSwim')],
    [2, within('apeIndex', 1, Infinity)],
    [1, yes('swim400MetersWithoutStopping')],
    [1, no('outOfBreath')],
    [1, no('swamInSwimTeam')],
    [1, says('swimMindSet', 'neutral', 'frustrated')],
    [1, within('secondsPer100m', 95, 135)],
  ],
  overkicker: [
    [5, yes('swimSlowWithPullBuoy')],
    [2, yes('outOfBreath')],
    [1, yes('swamInSwimTeam')],
    [1, yes('swim400MetersWithoutStopping')],
    [1, no('openWaterSwim')],
    [1, within('strokeRateActual', 1.8, 2.4)],
    [1, within('apeIndex', -Infinity, 1)],
    [1, within('secondsPer100m', 90, 130)],
  ],
  swinger: [
    [4, yes('armsHitLanes')],
    [3, within('strokeRateActual', 1, 1.7)],
    [2, yes('openWaterSwim')],
    [1, yes('swim400MetersWithoutStopping')],
    [1, no('swimSlowWithPullBuoy')],
    [1, says('swimMindSet', 'confident')],
    [1, within('apeIndex', -Infinity, 1)],
    [1, within('secondsPer100m', 0, 105)],
  ],
  classic: [
    [2, yes('swamInSwimTeam')],
    [2, yes('breathBothSides')],
    [2, within('threeStrokesProficient', 7, 10)],
    [2, says('swimMindSet', 'confident')],
    [2, within('secondsPer100m', 0, 95)],
    [2, within('strokeRateActual', 1.7, 2.1)],
    [1, no('armsHitLanes')],
    [1, no('outOfBreath')],
    [1, within('apeIndex', 1, Infinity)],
  ],
};

/** Returns the percentage of a type's points that a swimmer earns. Traits that aren't known are left out. */
export function matchOf(swimmer: Swimmer, typeId: SwimFormTypeId): number {
  const pointsWhere = (isShown: boolean) =>
    sum(POINTS[typeId].map(([points, trait]) => (trait(swimmer) === isShown ? points : 0)));
  return Math.round((1000 * pointsWhere(true)) / (pointsWhere(true) + pointsWhere(false))) / 10;
}

export const bestMatchOf = (swimmer: Swimmer): SwimFormTypeId =>
  FORM_TYPE_IDS.toSorted((one, other) => matchOf(swimmer, other) - matchOf(swimmer, one))[0]!;
