import { TestBed } from '@angular/core/testing';
import { DialogService } from '#core/dialogs/dialog.service';
import { answer, refusal, setUp } from '#core/testing';
import { referredByCoachModal } from './referred-by-coach-modal.component';

const COACHES = Array.from({ length: 25 }, (_, coachId) => ({ coachId, firstName: 'Ann', lastName: `No${coachId}` }));
const isSearch = ({ url }: { url: string }) => url.endsWith('/onboardsearch');
const isSave = ({ url }: { url: string }) => url.endsWith('/save-referring-coach');
const rows = () => [...document.querySelectorAll<HTMLElement>('[role=option]')];
const field = () => document.querySelector('input')!;
const addButton = () => document.querySelector<HTMLElement>('.btn-primary');

function open(memberSource: 'KORVID' | 'RUNQOR' = 'KORVID') {
  const { http, signInAthlete } = setUp();
  signInAthlete({ memberSource });
  const dialog = referredByCoachModal(TestBed.inject(DialogService));
  const heard: string[] = [];
  for (const name of ['onSave', 'onError', 'onBack'] as const) dialog.instance[name].subscribe(() => heard.push(name));
  dialog.hidden.subscribe(() => heard.push('hidden'));
  TestBed.tick();
  return { http, heard };
}

function type(text: string, pauseMs = 300): void {
  field().value = text;
  field().dispatchEvent(new Event('input'));
  vi.advanceTimersByTime(pauseMs);
  TestBed.tick();
}

function press(element: HTMLElement | null | undefined): void {
  element!.click();
  TestBed.tick();
}

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

it('searches once typing pauses, with the text as typed, and shows twenty rows of the newest answer', () => {
  const { http } = open();
  type('  ');
  type(' a', 299);
  http.expectNone(isSearch);
  type(' an');
  const older = http.expectOne(isSearch);
  type(' ann');
  expect(older.cancelled).toBe(true);

  const search = http.expectOne(isSearch);
  expect(search.request.params.get('activeSubscriptionsOnly')).toBe('true');
  expect(search.request.body.body).toEqual({ athleteId: 12, searchString: ' ann' });
  search.flush(answer([{ coachId: 99, firstName: 'Sam' }, ...COACHES]));
  TestBed.tick();
  expect(rows()).toHaveLength(20);
  expect(rows()[0]!.textContent).toMatch(/^\s*Sam\s*ADD COACH/);
});

it('drops the pick at an edit, keeps it after a refused save, and hides after a good one', () => {
  const { http, heard } = open();
  type('x');
  http.expectOne(isSearch).flush(answer({ not: 'a list' }));
  type('ann');
  http.expectOne(isSearch).flush(answer(COACHES));
  TestBed.tick();
  press(rows()[3]);
  expect(field().value).toBe('Ann No3');
  type('Ann No3x', 0);
  type('Ann No3', 0);
  expect(addButton()).toBeNull();

  press(rows()[3]);
  press(addButton());
  expect(field().disabled).toBe(true);
  http.expectOne(isSave).flush(refusal('No.'));
  TestBed.tick();
  press(addButton());
  const save = http.expectOne(isSave);
  expect(save.request.body.body).toEqual({ memberId: 12, referringCoachId: 3 });
  save.flush(answer({}));
  expect(heard).toEqual(['onError', 'onError', 'onSave', 'hidden']);
});

it('leads back by its arrow', () => {
  const { heard } = open();
  press(document.querySelector<HTMLElement>('lib-back-arrow-button button'));
  expect(heard).toEqual(['onBack', 'hidden']);
});

it('has no way back in the running-only edition', () => {
  open('RUNQOR');
  expect(document.querySelector('lib-back-arrow-button')).toBeNull();
  expect(document.querySelector('h2')!.textContent).toBe('ADD COACH REFERRAL');
});
