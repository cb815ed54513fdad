import type { LanguageCode } from '#core/profile/profile.records';
import { FORM_TYPE_IDS, resultFieldOf } from '#diagnostics/swim-form/form-types';
import type { SwimFormAssessment, SwimFormRecord } from '#diagnostics/swim-form/swim-form.records';
import { sportAgesOf } from '#profile/sport-age';
import type { Athlete } from '../../account/members.ts';
import { confirmedEntriesOf, type Entry } from '../../assessments/entries.ts';
import { POOL_FACTORS } from '../../assessments/formulas.ts';
import { durationText, wallTime } from '../../kit/clock.ts';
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

/**
 * Converts an assessment's times to yards or metres, whichever the athlete uses, as the page shows only one unit. If
 * the athlete entered a known threshold instead of a test, there are no times for 200 and 400.
 */
function testToWire({ result, day, startMinute }: Entry, inYards: boolean): SwimFormAssessment | undefined {
  if (result.sport !== 'swim') return undefined;
  const isOwnUnit = inYards === (result.course === 'scy');
  const factor = isOwnUnit ? 1 : POOL_FACTORS[inYards ? 'scy' : 'scm'] / POOL_FACTORS[result.course];
  const assessmentDate = wallTime(day, startMinute);
  if (result.test === 'MANUAL') return { assessmentDate, css: durationText(result.secondsPer100 * factor) };
  const [long, short] = [result.seconds400 * factor, result.seconds200 * factor];
  return {
    assessmentDate,
    css400: durationText(long),
    css400Pace: durationText(long / 4),
    css200: durationText(short),
    css200Pace: durationText(short / 2),
    css: durationText((long - short) / 2),
    css400Over200: Math.round((500 * long) / short) / 10,
  };
}

export function swimFormToWire({ store, now }: Context, athlete: Athlete, language: LanguageCode): SwimFormRecord {
  const { measurementSystem, equalizedSwimQor } = athlete.profile;
  const { height, armSpan, apeIndex } = buildOf(athlete);
  const form = store.get(swimForms, athlete.id);
  const swimmer = form && swimmerOf(athlete, form.answers);
  const [newest] = confirmedEntriesOf(store, athlete.id, 'swim');
  return {
    swimForm: { ...form?.answers, swimForm: form?.primary, swimFormReviewed: !!form },
    swimFormResult: swimmer && Object.fromEntries(FORM_TYPE_IDS.map((id) => [resultFieldOf(id), matchOf(swimmer, id)])),
    profile: {
      measurementSystem,
      height,
      armSpan,
      apeIndexName: apeIndex === undefined ? undefined : apeIndexNameOf(apeIndex, language),
      swimAge: sportAgesOf(athlete.profile, now()).swimAge,
      equalizedSwimQor,
      swimqor: equalizedSwimQor,
    },
    assessment: newest && testToWire(newest, measurementSystem === 'standard'),
  };
}
