import { TranslateHolder } from '#core/language/translate-holder';
import { isTrue } from '#core/flag';
import type { Discipline, ScheduledSession } from '#schedule/schedule.records';
import { disciplineOf } from '#schedule/session-rules';
import type { MeasurementSystem } from '#core/constants/units';
import {
  figureOf,
  formatElevation,
  levelOf,
  type Measured,
  numberOf,
  type Reading,
  shortClockOf,
  unitNamesOf,
  unitsOf,
} from '../../../measures';
import type { ActivityStats } from '../../../session-data.records';
import { paceOver } from '../../../statistics';

export interface StatRow extends Reading {
  label: string;
  /** Whether the label is always in English. */
  isFixed?: boolean;
}

export interface StatSection {
  title: string;
  isFixed?: boolean;
  rows: StatRow[];
}

type SectionName = keyof ReturnType<typeof allSections>;

const ON_LAND: SectionName[] = ['heartRate', 'cadence', 'elevation', 'temperature'];
const SECTIONS: Partial<Record<Discipline, SectionName[]>> = {
  swim: ['pace', 'heartRate', 'strokeRate'],
  bike: ['speed', 'bikePower', ...ON_LAND],
  run: ['pace', 'gradeAdjusted', 'runPower', ...ON_LAND],
};

const word = (name: string) => TranslateHolder.instant(`sessionStats.${name}`);
const row = (name: string, text: string, unit?: string): StatRow => ({ label: word(name), text, unit });
const section = (key: string, ...rows: StatRow[]): StatSection => ({ title: TranslateHolder.instant(key), rows });
const either = (first: Measured, second: Measured) => figureOf(first) || figureOf(second);

/** Returns the statistics table of a session, in the current language. */
export function statSectionsOf(
  session: ScheduledSession,
  stats: ActivityStats | undefined,
  system: MeasurementSystem | undefined,
): StatSection[] {
  const sections = allSections(session, stats ?? {}, system);
  const names: SectionName[] = ['time', ...(SECTIONS[disciplineOf(session)] ?? ['pace' as const, ...ON_LAND])];
  return [...(stats ? [sections.general] : []), ...names.map((name) => sections[name])];
}

function poolRow(session: ScheduledSession, stats: ActivityStats, system: MeasurementSystem | undefined): StatRow {
  const length = figureOf(stats.poolLength);
  if (length) return row('poolLength', length, unitsOf(system, 'swim', stats.poolLengthUnits).poolUnits);
  return row('poolLength', isTrue(session.indoor) ? '' : 'open water');
}

function allSections(session: ScheduledSession, stats: ActivityStats, system: MeasurementSystem | undefined) {
  const units = unitsOf(system, disciplineOf(session));
  const { distance, pace, speed, height } = unitNamesOf(units);
  const paceUnit = units.isSwim ? `per 100${units.isStandard ? 'yds' : ' m'}` : pace;
  const gap = (name: string, time?: string) => ({
    label: TranslateHolder.instant(`sessionSplits.${name}`),
    text: shortClockOf(time),
    unit: pace,
  });
  const change = [
    ['+', formatElevation(stats.totalElevationGain)],
    ['-', formatElevation(stats.totalElevationLoss)],
  ].flatMap(([sign, figure]) => (figure ? `${sign}${figure} ${height}` : []));

  return {
    general: {
      title: 'General',
      isFixed: true,
      rows: [
        row('distance', figureOf(stats.distance, 1), distance),
        ...(units.isSwim ? [poolRow(session, stats, system)] : []),
        row('calories', figureOf(stats.calories)),
        { label: 'ULV™', isFixed: true, text: figureOf(session.actualULV?.ulv) },
      ],
    },
    time: section(
      'sessionStats.time',
      { label: 'Total', isFixed: true, text: shortClockOf(stats.time) },
      row('moving', shortClockOf(stats.movingTime)),
      row('elapsed', shortClockOf(stats.elapsedTime)),
    ),
    pace: section(
      'Pace',
      row('average', paceOver(stats.time, stats, units), paceUnit),
      row('avgMoving', paceOver(stats.movingTime, stats, units), paceUnit),
      row('best', shortClockOf(stats.bestPace), paceUnit),
    ),
    gradeAdjusted: section(
      'sessionStats.gradeAdjusted',
      gap('avgGAP', stats.avgGAPace),
      gap('avgMovingGAP', stats.avgMovingGAPace),
      gap('bestGAP', stats.bestGAPace),
    ),
    speed: section(
      'sessionStats.speed',
      row('average', figureOf(stats.avgSpeed), speed),
      row('avgMoving', figureOf(stats.avgMovingSpeed), speed),
      row('max', figureOf(stats.maxSpeed), speed),
    ),
    bikePower: section(
      'Power',
      row('average', either(stats.avgPower, stats.avgGAPower)),
      row('max', figureOf(stats.maxpower)),
    ),
    runPower: section(
      'Power',
      row('avg', either(stats.avgPower, stats.avgGAPower)),
      row('avgMoving', either(stats.avgMovingPower, stats.avgMovingGAPower)),
      row('best', either(stats.maxpower, stats.maxGAPower)),
    ),
    heartRate: section('Heart Rate', row('average', figureOf(stats.avgHeartRate)), row('max', figureOf(stats.maxhr))),
    strokeRate: section(
      'sessionStats.strokeRate',
      row('average', figureOf(stats.avgStrokeRate)),
      row('max', figureOf(stats.maxStrokeRate)),
      ...(numberOf(stats.poolLength)
        ? [{ label: `${word('avgStrokes')} / ${word('lap')}`, text: figureOf(stats.avgStrokes) }]
        : []),
    ),
    cadence: section(
      'sessionStats.cadence',
      row('average', figureOf(stats.avgcadence)),
      row('max', figureOf(stats.maxcadence)),
    ),
    elevation: section(
      'weather.elevation',
      row('elevationChange', change.join(' / ')),
      row('min', levelOf(stats.minelev), height),
      row('max', levelOf(stats.maxelev), height),
    ),
    temperature: section(
      'weather.temp',
      row('average', levelOf(stats.avgTemperature), '°'),
      row('min', levelOf(stats.minTemperature), '°'),
      row('max', levelOf(stats.maxTemperature), '°'),
    ),
  };
}
