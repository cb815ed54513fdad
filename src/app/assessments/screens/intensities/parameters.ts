import { METER_TO_FEET } from '#core/constants/units';
import { TranslateHolder } from '#core/language/translate-holder';
import type { MeasurementSystem } from '#core/profile/profile.records';
import { between, type Bounds } from '../../bounds';
import { isEmpty } from '../../entry-rules';
import type { HomeWeather } from '../../intensity.records';
import { getIntValue } from './zone-tables';

export type ParameterName = 'temperature' | 'humidity' | 'elevation';

/**
 * The weather for which the training zones are requested, as strings in the member's units. Unknown values are empty.
 */
export type Parameters = Record<ParameterName, string>;

const RANGES: Record<MeasurementSystem, Record<ParameterName, Bounds>> = {
  standard: { temperature: [0, 120], humidity: [0, 100], elevation: [0, 7000] },
  metric: { temperature: [-18, 49], humidity: [0, 100], elevation: [0, 2100] },
};

export function parametersOf(
  { tempF, tempC, humidity, elevationFt }: HomeWeather,
  system: MeasurementSystem,
): Parameters {
  const isStandard = system === 'standard';
  const elevation = isStandard || isEmpty(elevationFt) ? elevationFt : Math.round(elevationFt / METER_TO_FEET);
  return {
    temperature: String((isStandard ? tempF : tempC) ?? ''),
    humidity: String(humidity ?? ''),
    elevation: String(elevation ?? ''),
  };
}

export function parameterFault(name: ParameterName, value: string, system: MeasurementSystem): string | undefined {
  const label = TranslateHolder.instant(`weather.${name}`);
  const range = RANGES[system][name];
  if (Number.isNaN(Number(value))) return `${label} ${TranslateHolder.instant('weather.RangeError')}`;
  if (between(getIntValue(value), range)) return undefined;
  return `${label} ${TranslateHolder.instant('weather.TempText')} ${range.join(' & ')}.`;
}
