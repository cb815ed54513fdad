import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { AuthService } from './auth.service';
import { Drafts } from './drafts';
import { LocalstorageService } from './localstorage.service';
import { ATHLETE, setUp } from '../testing';

const ABOUT = 'note 4711';
const FELT = { text: 'Felt' };

function start() {
  const world = setUp();
  world.signInAthlete();
  TestBed.inject(Drafts).write(ABOUT, FELT);
  return world;
}

function reload() {
  TestBed.resetTestingModule();
  return TestBed.inject(Drafts).read(ABOUT);
}

function signIn(athleteId = ATHLETE.athleteId) {
  const athleteProfile = { ...ATHLETE, athleteId };
  TestBed.inject(AuthService).signIn('next', { userType: 'athlete', athleteProfile, coachProfile: null });
}

const words = () => JSON.stringify({ ...sessionStorage });

it('a draft outlives a reload, and a storage that takes no more', () => {
  start();
  expect(reload()).toEqual(FELT);
  const drafts = TestBed.inject(Drafts);
  const longer = { text: 'Felt good' };
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('', 'QuotaExceededError');
  });
  drafts.write(ABOUT, longer);
  vi.restoreAllMocks();
  expect(drafts.read(ABOUT)).toEqual(longer);
  // An older draft must not come back in its place.
  expect(reload()).toBeUndefined();
});

it('of many drafts the tab keeps the latest', () => {
  start();
  const drafts = TestBed.inject(Drafts);
  for (let id = 1; id < 40; id++) drafts.write(`note ${id}`, { text: 'x'.repeat(10_000) });
  drafts.write('note 40', { text: 'x'.repeat(1_000_000) });
  expect(words().length).toBeLessThan(110_000);
  reload();
  const read = (about: string) => !!TestBed.inject(Drafts).read(about);
  expect([read('note 1'), read('note 39'), read('note 40')]).toEqual([false, true, false]);
});

it.each<[string, (world: ReturnType<typeof setUp>) => void]>([
  ['in this tab', ({ auth }) => auth.logout()],
  ['by a visit to the login page', ({ auth }) => auth.forgetMember()],
  [
    'in another one, after which this is loaded anew',
    () => {
      localStorage.clear();
      window.dispatchEvent(new StorageEvent('storage'));
      reload();
    },
  ],
  [
    'in another one while this is elsewhere',
    () => {
      localStorage.clear();
      reload();
    },
  ],
])('a draft is gone after a sign-out %s', (_, signOut) => {
  const world = start();
  signOut(world);
  expect(TestBed.inject(Drafts).read(ABOUT)).toBeUndefined();
  expect(words()).not.toContain(FELT.text);
});

it.each([
  ['the same member finds it again', 12, true],
  ['another one does not', 13, false],
])('when a sign-in has ended by itself, %s, also after a reload', (_, athleteId, isThere) => {
  start().auth.logout(true);
  reload();
  signIn(athleteId);
  expect(words().includes(FELT.text)).toBe(isThere);
  signIn();
  expect(!!TestBed.inject(Drafts).read(ABOUT)).toBe(isThere);
});

it('a sign-in that has ended in another tab leaves the draft to the same member', () => {
  start();
  const mark = localStorage.getItem('korvid.drafts')!;
  localStorage.clear();
  localStorage.setItem('korvid.drafts', mark);
  window.dispatchEvent(new StorageEvent('storage'));
  reload();
  signIn();
  expect(TestBed.inject(Drafts).read(ABOUT)).toEqual(FELT);
});

describe('words on their way', () => {
  function send() {
    const world = start();
    const drafts = TestBed.inject(Drafts);
    const sending = drafts.send(ABOUT);
    expect(drafts.read(ABOUT)?.text).toBe('');
    drafts.write(ABOUT, { text: ' good' });
    return { ...world, drafts, end: (outcome: Parameters<Drafts['end']>[1]) => drafts.end(sending, outcome) };
  }

  it.each([
    ['stored', ' good'],
    ['refused', 'Felt good'],
    ['unknown', 'Felt good'],
  ] as const)('free their field, which then holds what is not stored: %s', (outcome, text) => {
    const { drafts, end } = send();
    end(outcome);
    expect(drafts.read(ABOUT)?.text).toBe(text);
    expect(reload()?.text).toBe(text);
  });

  it('come back after a reload, and as the same wish for as long as they are not given up', () => {
    const { id } = send().drafts.read(ABOUT)!.sent!;
    expect(reload()?.text).toBe('Felt good');
    const drafts = TestBed.inject(Drafts);
    drafts.write(ABOUT, FELT);
    expect(drafts.send(ABOUT).id).toBe(id);
    drafts.end({ id, text: '' }, 'unknown');
    drafts.write(ABOUT, undefined);
    drafts.write(ABOUT, FELT);
    expect(drafts.send(ABOUT).id).not.toBe(id);
  });

  it.each([
    ['come back to their author when the sign-in has ended meanwhile', true, 'Felt good'],
    ['do not come back after a logout', false, undefined],
  ])('%s', (_, hasExpired, text) => {
    const { auth, signInAthlete, drafts, end } = send();
    auth.logout(hasExpired);
    end('refused');
    signInAthlete();
    expect(drafts.read(ABOUT)?.text).toBe(text);
  });
});

it('what fails late comes back to a coach on another athlete’s page, but to nobody else', async () => {
  const { auth, signInCoach, signInAthlete } = setUp();
  const session = TestBed.inject(LocalstorageService);
  const drafts = TestBed.inject(Drafts);
  const failLater = () => {
    const failure = new Subject<void>();
    session.following(failure).subscribe(() => drafts.write(ABOUT, FELT));
    return failure;
  };
  signInCoach();
  auth.enterCoachRunAs(ATHLETE, 'token', 'athlete');
  const [first, second] = [failLater(), failLater()];
  auth.enterCoachRunAs({ ...ATHLETE, athleteId: 13 }, 'token', 'athlete');
  first.next();
  expect(drafts.read(ABOUT)).toEqual(FELT);
  await vi.waitFor(() => expect(session.isOvertaken()).toBe(false));
  signInAthlete();
  second.next();
  expect(words()).not.toContain(FELT.text);
});
