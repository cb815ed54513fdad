import { TranslateHolder } from '#core/language/translate-holder';
import type { AssessedDiscipline } from '../../assessment.records';
import type { PaceUnits, TrainingIntensityZone as Zone } from '../../intensity.records';

type Field = Exclude<keyof Zone, 'zoneType'>;

const textOf = (zone: Zone | undefined, field: Field) => String(zone?.[field] ?? '');

/** Shortens every time in the text: "00:07:45" becomes "7:45". */
export const formatTime = (text = ''): string =>
  text
    .split(' ')
    .map((piece) => piece.replace(/^00:/, '').replace(/^0/, ''))
    .join(' ');

export function getTargetHRFromZone(range: string): string {
  const [low, high] = range.split('-');
  return range.indexOf('-') > 0 ? String(Math.round((Number(low) + Number(high)) / 2)) : range;
}

export const getIntValue = (value: unknown): number => parseInt(String(value), 10);

/**
 * How to show a zone without an upper or lower limit, such as "> 280". Its `fields` show the sign and a number from the
 * zone `takenFrom`. If that zone has a range, `end` selects the first (0) or second (1) number. Zones are counted from
 * 0.
 */
type OpenEnd = [zone: number, fields: Field[], sign: '<' | '>', takenFrom: number, end: 0 | 1];

const OPEN_ENDS: Record<AssessedDiscipline, OpenEnd[]> = {
  swim: [
    [0, ['pace', 'thenPace', 'paceRange', 'enPaceRange'], '>', 1, 0],
    [5, ['pace', 'thenPace'], '<', 4, 0],
    [5, ['paceRange', 'enPaceRange'], '<', 4, 1],
  ],
  bike: [[5, ['powerRange', 'thenPowerRange'], '>', 4, 1]],
  run: [
    [5, ['powerRange', 'thenPowerRange'], '>', 5, 0],
    [5, ['paceRange', 'enPaceRange'], '<', 5, 0],
  ],
};

function shownValue(discipline: AssessedDiscipline, zones: Zone[], index: number, field: Field): string {
  const open = OPEN_ENDS[discipline].find(([zone, fields]) => zone === index && fields.includes(field));
  if (!open) return textOf(zones[index], field);
  const [, , sign, takenFrom, end] = open;
  const value = textOf(zones[takenFrom], field).split('-')[end];
  return value ? `${sign} ${value}` : '';
}

interface Column {
  head: string;
  shortHead: string;
  field: Field;
  format?: (text: string) => string;
  /** Whether the column is less prominent: it has the values for the requested weather, not the normalised ones. */
  isMuted?: boolean;
}

function columnsOf(discipline: AssessedDiscipline, isRange: boolean, { swimUnits, runUnits }: PaceUnits): Column[] {
  const name = (key: string) => TranslateHolder.instant(`sessionZones.${key}`);
  const pair = (measure: 'Pace' | 'Power', note: string, fields: Field[], format?: Column['format']): Column[] => [
    { head: name(`cVent${measure}`) + note, shortHead: `CV ${measure}`, field: fields[0]!, format },
    { head: name(measure.toLowerCase()) + note, shortHead: measure, field: fields[1]!, format, isMuted: true },
  ];
  const paces: Field[] = ['pace', 'thenPace'];
  if (discipline === 'swim') {
    const note = ` (/ 100${swimUnits === 'yards' ? 'y' : 'm'})`;
    return isRange ? pair('Pace', note, ['paceRange', 'enPaceRange']) : pair('Pace', note, paces, formatTime);
  }

  const powers: Field[] = isRange ? ['powerRange', 'thenPowerRange'] : ['power', 'thenPower'];
  const format = isRange ? undefined : getTargetHRFromZone;
  const heartRate: Column = { head: name('heartRate'), shortHead: 'HR', field: 'hr', format };
  if (discipline === 'bike') return [...pair('Power', '', powers), heartRate];

  const note = ` (/${runUnits === 'miles' ? TranslateHolder.instant('trainingIntensities.mile') : 'km'})`;
  const paceColumns = pair('Pace', note, isRange ? ['enPaceRange', 'paceRange'] : paces, formatTime);
  return [...paceColumns, ...pair('Power', ' (W)', powers), heartRate];
}

export function zoneTable(discipline: AssessedDiscipline, zones: Zone[], isRange: boolean, units: PaceUnits) {
  const columns = columnsOf(discipline, isRange, units);
  const rows = zones.map(({ zoneType }, index) => ({
    zoneType,
    cells: columns.map(({ field, format = String, isMuted }) => ({
      text: format(shownValue(discipline, zones, index, field)),
      isMuted,
    })),
  }));
  return { columns, rows };
}
