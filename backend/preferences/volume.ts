import { levelNamed, perDiscipline } from '#preferences/weekly-volume';
import type { WeeklyVolumeRecord } from '#preferences/weekly-volume.records';
import { refuse } from '../kit/answers.ts';
import { choiceIn, type Fields, fieldsOf, numberIn } from '../kit/fields.ts';

export function volumeIn(sent: Fields): WeeklyVolumeRecord {
  return perDiscipline((discipline) => {
    const choice = fieldsOf(sent[discipline]);
    const preference = choiceIn(choice, 'preference', ['low', 'standard', 'high', 'fixed']);
    if (preference !== 'fixed') return { preference };
    const fixedLevel = numberIn(choice, 'fixedLevel');
    const { lower, upper } = levelNamed(discipline, 'fixed').range;
    const isOffered = Number.isInteger(fixedLevel) && fixedLevel >= lower && fixedLevel <= upper;
    return isOffered
      ? { preference, fixedLevel }
      : refuse(`Please choose ${lower} to ${upper} ${discipline} sessions.`);
  });
}
