import type { LanguageCode } from '#core/profile/profile.records';
import { ageOn, readDay } from '#core/time/days';
import { FORM_TYPE_IDS, resultFieldOf } from '#diagnostics/swim-form/form-types';
import type { SwimFormAssessment, SwimFormRecord } from '#diagnostics/swim-form/swim-form.records';
import type { Athlete } from '../../account/members.ts';
import { confirmedEntriesOf, type Entry } from '../../assessments/entries.ts';
import { POOL_FACTORS } from '../../assessments/formulas.ts';
import { clock, wallTime } from '../../kit/clock.ts';
import type { Context } from '../../kit/context.ts';
import { matchOf } from './classify.ts';
import { buildOf, swimForms, swimmerOf } from './swim-forms.ts';

const APE_INDEX_NAMES = {
  en: { negative: 'Negative', neutral: 'Neutral', positive: 'Positive' },
  es: { negative: 'Negativo', neutral: 'Neutro', positive: 'Positivo' },
  de: { negative: 'Negativ', neutral: 'Neutral', positive: 'Positiv' },
};

function apeIndexNameOf(apeIndex: number, language: LanguageCode): string {
  const { negative, neutral, positive } = APE_INDEX_NAMES[language];
  if (Math.abs(apeIndex) < 1) return neutral;
  return apeIndex > 0 ? positive : negative;
}

/** Nothing for a threshold that was only typed in. The page names the athlete's own unit, so times of the other are converted. */
function testToWire({ result, day, startMinute }: Entry, inYards: boolean): SwimFormAssessment | undefined {
  if (result.test !== '400/200') return undefined;
  const isOwnUnit = inYards === (result.course === 'scy');
  const factor = isOwnUnit ? 1 : POOL_FACTORS[inYards ? 'scy' : 'scm'] / POOL_FACTORS[result.course];
  const [long, short] = [result.seconds400 * factor, result.seconds200 * factor];
  return {
    assessmentDate: wallTime(day, startMinute),
    css400: clock(long),
    css400Pace: clock(long / 4),
    css200: clock(short),
    css200Pace: clock(short / 2),
    css: clock((long - short) / 2),
    css400Over200: Math.round((500 * long) / short) / 10,
  };
}

export function swimFormToWire({ store, today }: Context, athlete: Athlete, language: LanguageCode): SwimFormRecord {
  const { measurementSystem, swimAge, swimStartDate, equalizedSwimQor } = athlete.profile;
  const { height, armSpan, apeIndex } = buildOf(athlete);
  const firstSwim = readDay(swimStartDate);
  const form = store.get(swimForms, athlete.id);
  const swimmer = form && swimmerOf(athlete, form.answers);
  return {
    swimForm: { ...form?.answers, swimForm: form?.primary, swimFormReviewed: !!form },
    swimFormResult: swimmer && Object.fromEntries(FORM_TYPE_IDS.map((id) => [resultFieldOf(id), matchOf(swimmer, id)])),
    profile: {
      measurementSystem,
      height,
      armSpan,
      apeIndexName: apeIndex === undefined ? undefined : apeIndexNameOf(apeIndex, language),
      swimAge: swimAge ?? (firstSwim ? ageOn(today(), firstSwim) : undefined),
      equalizedSwimQor,
      swimqor: equalizedSwimQor,
    },
    assessment: confirmedEntriesOf(store, athlete.id, 'swim')
      .map((entry) => testToWire(entry, measurementSystem === 'standard'))
      .find(Boolean),
  };
}
