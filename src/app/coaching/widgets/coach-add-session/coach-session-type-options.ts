import type { DropdownItem } from '#library/dropdown/dropdown-item';
import type { Discipline } from '#schedule/schedule.records';

export type AthleteSessionType = Exclude<Discipline, 'race'>;

/**
 * Whether the coach writes the session ("blank") or chooses a kind of workout for it ("korvid"). Not sent to the back
 * end.
 */
export type ApplicationSessionType = 'blank' | 'korvid';

export const ATHLETE_SESSION_DISCIPLINE_TYPES: DropdownItem<AthleteSessionType>[] = [
  { value: 'bike', text: 'Bike Session', icon: 'bike' },
  { value: 'swim', text: 'Swim Session', icon: 'swimming' },
  { value: 'run', text: 'Run Session', icon: 'run' },
  { value: 'strength', text: 'Strength Session', icon: 'barbell' },
  { value: 'other', text: 'Other', icon: 'dots' },
];

export const APPLICATION_SESSION_TYPES: DropdownItem<ApplicationSessionType>[] = [
  { value: 'blank', text: 'Blank Session' },
  { value: 'korvid', text: 'Korvid Session' },
];

export const kindsFor = (discipline?: AthleteSessionType): DropdownItem<ApplicationSessionType>[] =>
  discipline === 'strength' || discipline === 'other'
    ? APPLICATION_SESSION_TYPES.slice(0, 1)
    : APPLICATION_SESSION_TYPES;
