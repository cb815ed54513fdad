import { TestBed } from '@angular/core/testing';
import { SisterAppService } from '#core/outside/sister-app.service';
import { browserWindow } from '#core/platform/browser-window';
import { setUp } from '#core/testing';
import type { CustomRaceRequest } from '../../add-race.records';
import { RacesService } from '../../races.service';
import {
  addRaceRequestOf,
  type AddRaceWizardState,
  hasLongSessionConflict,
  isOwnBRaceOnMonday,
  segmentDistancesOf,
} from './add-race-state';
import { OptimizedRacePlanModalComponent } from './progress/optimized-race-plan-modal.component';
import { legLengthOf } from './steps/select-race-distance.component';

const MONDAY = '2026-06-15';
const race = (more: Partial<AddRaceWizardState>): AddRaceWizardState => ({
  memberId: 12,
  raceDate: MONDAY,
  scheduleType: 'SCHEDULED',
  racePriority: 'B',
  customDistance: 50,
  customDistanceUnits: 'MILES',
  ...more,
});
const oneLeg = (segmentType: string) => [{ segmentNumber: 1, segmentType, segmentDistance: 50, segmentUnits: 'MILES' }];

it.each([
  [2, {}, []],
  [11, { customDistance: 50, customDistanceUnits: 'MILES' }, []],
  [13, { segmentDetails: oneLeg('BIKE') }, []],
  [17, { segmentDetails: oneLeg('RUN') }, [{ segmentType: 'RUN', distance: 50, distanceUnits: 'MILES' }]],
])('sends the length of an own race of distance %i in its form', (raceDistanceId, sent, asked) => {
  const state = race({ raceDistanceId });
  const { customDistance, customDistanceUnits, segmentDetails } = addRaceRequestOf(state) as CustomRaceRequest;
  expect({ customDistance, customDistanceUnits, segmentDetails }).toEqual(sent);
  expect(segmentDistancesOf(state)).toEqual(asked);
});

it('sends a simulated, listed race without the letter that was chosen before', () => {
  const state = race({ isListedRace: true, instanceId: 4, raceDistanceId: 2, scheduleType: 'SIMULATION_ONLY' });
  expect(addRaceRequestOf(state)).toStrictEqual({
    memberId: 12,
    instanceId: 4,
    raceDate: '2026-06-15T00:00:00.000Z',
    raceDistanceId: 2,
    scheduleType: 'SIMULATION_ONLY',
    racePriority: null,
  });
});

it.each([
  ['the last reasons', { addRaceErrorPriorityA: { LONG_SESS_FEASIBILITY_RUN: 'Too soon.' } }, true],
  [
    'other reasons after them',
    { addRaceErrorPriorityA: { LONG_SESS_FEASIBILITY_RUN: 'Too soon.' }, addRaceErrorPriorityB: { MONDAY: 'No.' } },
    false,
  ],
  ['no reasons', { addRaceErrorPriorityA: null }, false],
])('takes a conflict with the long sessions from %s', (_name, answer, isConflict) => {
  expect(hasLongSessionConflict(answer)).toBe(isConflict);
});

it.each<[Partial<AddRaceWizardState>, boolean]>([
  [{}, true],
  [{ isListedRace: true }, false],
  [{ scheduleType: 'SIMULATION_ONLY' }, false],
  [{ raceDate: '2026-06-14' }, false],
])('holds back only an own B race on a Monday: %j', (more, isHeldBack) => {
  expect(isOwnBRaceOnMonday(race(more))).toBe(isHeldBack);
});

it.each([
  [750, false, 'en', '750m'],
  [1500, false, 'en', '1.5km'],
  [1500, false, 'de', '1,5km'],
  [40000, false, 'en', '40km'],
  [1500, true, 'en', '0.9mi'],
  [1500, true, 'es', '0,9mi'],
])('writes a leg of %i metres (standard: %s) in %s as %s', (segmentMeters, isStandard, language, text) => {
  expect(legLengthOf({ segmentType: 'swim', segmentMeters, segmentMiles: 0.9 }, isStandard, language)).toBe(text);
});

describe('the progress dialog', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  function open(memberSource: 'KORVID' | 'RUNQOR', isVantrix = false) {
    setUp().signInAthlete({ memberSource });
    const fixture = TestBed.createComponent(OptimizedRacePlanModalComponent);
    fixture.componentRef.setInput('isVantrix', isVantrix);
    const host: HTMLElement = fixture.nativeElement;
    return {
      host,
      complete: () => TestBed.inject(RacesService).setAddRaceState({ status: 'completed', racePlanId: 9 }),
      progressAfter(ms: number) {
        vi.advanceTimersByTime(ms);
        TestBed.tick();
        return host.querySelector('[role=progressbar]')!.getAttribute('aria-valuenow');
      },
    };
  }

  it('runs through its screens after an early answer', () => {
    const { complete, progressAfter } = open('KORVID');
    complete();
    expect([0, 2500, 17_499, 1].map(progressAfter)).toEqual(['11', '22', '89', '100']);
  });

  it('waits for a late answer, and from the race planner hands over to the member’s own application', () => {
    const { host, complete, progressAfter } = open('RUNQOR', true);
    const load = vi.spyOn(browserWindow, 'load').mockReturnValue();
    const handOver = vi.spyOn(TestBed.inject(SisterAppService), 'open').mockReturnValue();
    expect([0, 30_000].map(progressAfter)).toEqual(['14', '86']);
    complete();
    expect(progressAfter(0)).toBe('100');

    for (const button of host.querySelectorAll<HTMLElement>('.btn')) button.click();
    expect(load.mock.calls).toEqual([[`${location.origin}/race-plan/9`]]);
    expect(handOver.mock.calls).toEqual([['RunQor', '/season-planner/training-phase/weekly-summary', '_self']]);
  });
});
