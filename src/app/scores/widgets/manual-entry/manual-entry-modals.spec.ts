import { TestBed } from '@angular/core/testing';
import type { AssessedDiscipline } from '#assessments/assessment.records';
import { DialogService } from '#core/dialogs/dialog.service';
import type { MeasurementSystem } from '#core/profile/profile.records';
import { answer, ATHLETE, refusal, setUp } from '#core/testing';
import { OnboardSharedService } from '#sign-in/onboard-shared.service';
import type { ManualEntryDialog } from './manual-entry-dialog';
import { MANUAL_ENTRY_MODALS } from './manual-entry-modals';

const all = (selector: string) => [...document.querySelectorAll<HTMLInputElement>(selector)];
const textsOf = (selector: string) => all(selector).map((found) => found.textContent.trim());
const typed = () => all('form input').map(({ value }) => value);
const errors = () => textsOf('.error').filter(Boolean);

function press(selector: string, index = 0): void {
  all(selector)[index]!.click();
  TestBed.tick();
}

function type(...texts: string[]): void {
  texts.forEach((text, index) => {
    const field = all('form input')[index]!;
    field.value = text;
    field.dispatchEvent(new Event('input'));
  });
  TestBed.tick();
}

function pickDistance(index: number): void {
  press('lib-dropdown-menu button');
  press('[role=option]', index);
}

function open(discipline: AssessedDiscipline, preferredMeasurementSystem: MeasurementSystem) {
  const { http, signInAthlete } = setUp();
  signInAthlete({ weight: 61 });
  const completed: string[] = [];
  TestBed.inject(OnboardSharedService)
    .getSectionComplete()
    .subscribe((key) => completed.push(key));
  const options = { inputs: { preferredMeasurementSystem }, animated: false };
  const dialog = TestBed.inject(DialogService).open<ManualEntryDialog>(MANUAL_ENTRY_MODALS[discipline], options);
  TestBed.tick();
  const save = () => {
    press('.btn-primary');
    return http.expectOne(`/athletesvcs/onboard/user/save${discipline}`);
  };
  return { http, dialog, completed, save };
}

const weight = 61;

// prettier-ignore
it.each([
  ['swim', 'standard', 'best', '01:40', { swimDistance: '100 yards', thresholdValue: '01:40' }],
  ['swim', 'metric', 'threshold', '04:10', { swimDistance: '100 meters', thresholdValue: '04:10', weight }],
  ['bike', 'standard', 'best', '00:29:00', { bikeDistance: '15 miles', bikeDistanceTime: '00:29:00', weight }],
  ['bike', 'metric', 'best', '00:45:00', { bikeDistance: '25 kilometers', bikeDistanceTime: '00:45:00', weight }],
  ['bike', 'metric', 'threshold', '210', { bikeDistance: 'manual', thresholdValue: '210' }],
  ['run', 'standard', 'best', '00:50:00', { runDistance: '10 kilometers', runDistanceTime: '00:50:00', weight }],
  ['run', 'standard', 'threshold', '14:00', { runDistance: '1 mile', thresholdValue: '14:00', weight }],
  ['run', 'metric', 'threshold', '04:00', { runDistance: '1 kilometer', thresholdValue: '04:00', weight }],
] as const)('sends a %s in %s units by its %s', (discipline, system, mode, effort, record) => {
  const { save } = open(discipline, system);
  if (mode === 'threshold') press('.other-mode');
  else if (discipline === 'run') pickDistance(1);
  type(effort, '01:00:00');
  const common = { email: ATHLETE.email, [`${discipline}DurationLongestSession`]: '01:00:00' };
  expect(save().request.body).toEqual({ body: { ...common, ...record } });
});

it('empties a swim when a unit is pressed, and says that the fields are empty', () => {
  open('swim', 'metric');
  type('01:40', '01:00:00');
  press('lib-horizontal-switch button', 1);
  expect([typed(), errors()]).toEqual([['', ''], Array(2).fill('Swim duration cannot be 0:00')]);
});

it('keeps a bike time for another distance, and checks it anew', () => {
  open('bike', 'standard');
  type('00:29:00');
  pickDistance(1);
  expect([typed()[0], errors()]).toEqual(['00:29:00', ['Bike time must be between 00:29:58 and 01:37:00']]);
});

it('wants the distance of a run, and starts its time afresh for another distance or a mode', () => {
  open('run', 'metric');
  type('00:25:00', '01:00:00');
  expect(all('.btn-primary')[0]!.disabled).toBe(true);
  pickDistance(0);
  expect([typed(), errors()]).toEqual([['00:25:00', '01:00:00'], []]);
  pickDistance(1);
  expect([typed(), errors()]).toEqual([['', '01:00:00'], []]);

  type('00:50:00');
  press('.other-mode');
  press('lib-back-arrow-button button');
  expect([typed(), errors(), textsOf('lib-dropdown-menu')]).toEqual([['', '01:00:00'], [], ['10 kilometer']]);
});

it('completes the entry once the score is left, also one that could not be read', async () => {
  const { http, completed, save } = open('swim', 'metric');
  type('01:40', '01:00:00');
  save().flush(answer({}));
  TestBed.tick();
  http.expectOne('/athletesvcs/athlete/assess/most-recent/swim').flush(refusal('No'));
  await vi.waitFor(() => expect(all('lib-qor-score-modal .spinner')).toEqual([]));
  expect(document.body.textContent).toContain('Unable to get recent assessment');
  expect([all('.is-gauge'), completed]).toEqual([[], []]);

  press('lib-qor-score-modal .head button');
  expect(completed).toEqual(['swimQorScore']);
});

it('completes the entry when the dialog was closed during the save', () => {
  const { dialog, completed, save } = open('bike', 'metric');
  type('00:45:00', '01:00:00');
  const request = save();
  dialog.hide();
  request.flush(answer({}));
  expect(completed).toEqual(['bikeQorScore']);
});
