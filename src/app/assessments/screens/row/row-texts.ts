import type { IconName } from '#core/icons/icon-names';
import { TranslateHolder } from '#core/language/translate-holder';
import type { InputWithSuffixComponentType } from '#library/input-with-suffix/input-with-suffix.component';
import type { AssessedDiscipline } from '../../assessment.records';
import { UNITS } from '../../environment';
import { type Fact, factIf, hoursOf, minutesOf, swimTestFacts } from '../facts.component';
import type { FieldName, RowSetting, RowValues } from './row-values';

/** Returns the choices of the dropdown: a discipline's tests or, for a swim, the kinds of pool. */
export function assessmentTypesOf(discipline: AssessedDiscipline): { value: string; text: string }[] {
  const word = (name: string) => TranslateHolder.instant(`trainingIntensities.${name}`);
  const minutePower = word('minute') + TranslateHolder.instant('sessionZones.power');
  const names = {
    swim: { scy: `SC ${word('yards')}`, scm: `SC ${word('meters')}`, lcm: `LC ${word('meters')}` },
    bike: { tt_25k: '25k', tt_15m: `15- ${word('mile')}`, '8mp': `8- ${minutePower}`, '20mp': `20- ${minutePower}` },
    run: { tt_5k: '5k TT', tt_10k: '10k TT' },
  };
  return Object.entries(names[discipline]).map(([value, text]) => ({ value, text }));
}

export interface FieldLook {
  id: string;
  icon: IconName;
  /** A message key or a plain text. */
  placeholder: string;
  type: InputWithSuffixComponentType;
  unit?: string;
  digits?: number;
}

export function fieldLooks({ system, isManual }: RowSetting, course?: string): Record<FieldName, FieldLook> {
  const { weight, degrees, height, road } = UNITS[system];
  const number = (id: string, icon: IconName, placeholder: string, unit: string, digits = 3): FieldLook => ({
    ...{ id, icon, placeholder, unit, digits },
    type: 'wholeNumbers',
  });
  const time = (id: string, label: string, unit?: string): FieldLook => ({
    ...{ id, unit },
    icon: 'stopwatch',
    placeholder: `lib.time.${label}`,
    type: 'time',
  });
  return {
    temperature: {
      ...number('temp-input', 'temperature', 'weather.temperature', `°${degrees}`, 6),
      type: 'signedWholeNumbers',
    },
    humidity: number('humidity-input', 'droplet', 'weather.humidity', '%'),
    elevation: number('elevation-input', 'mountain', 'weather.elevation', height, 4),
    bodyWeight: number('body-weight-input', 'scale-outline', 'lib.assessmentRow.bodyWeight', weight),
    powerValue: number('power-input', 'bolt', 'Power', 'w'),
    ahrValue: number('ahr-input', 'heartbeat', isManual ? 'FTHR' : 'AHR', 'bpm'),
    assessmentTimeValue: time('assessment-time-input', 'label'),
    time400Value: time('swim-input', 'time400'),
    time200Value: time('swim-200-input', 'time200'),
    swimManualTime: time('swim-time-assessment-input', 'label', `/ 100${course === 'scy' ? 'yards' : 'm'}`),
    runTimeManualValue: time('run-time-assessment-input', 'label', `/ ${road}`),
  };
}

/** Returns the values that a preview shows after the place and the weather, in groups. */
export function previewOf(values: RowValues, { discipline, system, isManual }: RowSetting, bikeName: string): Fact[][] {
  const { powerValue, ahrValue, assessmentTypeValue } = values;
  const label = assessmentTypesOf(discipline).find(({ value }) => value === assessmentTypeValue)?.text ?? '';
  const type: Fact = { icon: 'list', text: label };
  const weight: Fact = {
    icon: 'scale-outline',
    text: `${values.bodyWeight ?? ''} ${UNITS[system].weight}`,
    isMeasured: true,
  };
  const power = factIf(powerValue, 'bolt', `${powerValue} w`);
  const heartRate = factIf(ahrValue, 'heartbeat', `${ahrValue} bpm`);
  const stopwatch = (text: string): Fact => ({ icon: 'stopwatch', text });

  if (!isManual) {
    const results =
      discipline === 'swim'
        ? swimTestFacts(values.time400Value, values.time200Value)
        : [...power, stopwatch(hoursOf(values.assessmentTimeValue)), ...heartRate];
    return [[type, weight, ...factIf(discipline === 'bike', 'bike', bikeName)], results];
  }
  if (discipline === 'swim') {
    return [[type, weight, stopwatch(`${minutesOf(values.swimManualTime)} / 100${system === 'standard' ? 'y' : 'm'}`)]];
  }
  const pace = factIf(
    discipline === 'run',
    'stopwatch',
    `${minutesOf(values.runTimeManualValue)} / ${UNITS[system].road}`,
  );
  return [[weight, ...pace, ...power, ...heartRate]];
}
