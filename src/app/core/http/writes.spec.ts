import { Component, Injector, runInInjectionContext } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { TestBed } from '@angular/core/testing';
import { defer, firstValueFrom, of, Subject, throwError } from 'rxjs';
import { describe, expect, it, vi } from 'vitest';
import { answer, refusal, setUp } from '../testing';
import { ToastService } from '../toast/toast.service';
import { answerOf, readAgain } from './answer-of';
import { ApiService, ONLY_READS } from './api.service';
import { serverMessageOf } from './failures';
import { OnceOnly } from './once-only';
import { Saving } from './saving';

@Component({ template: '' })
class ScreenComponent {
  readonly saving = new Saving();
}

const outcomeOf = (request: Promise<unknown>) =>
  request.then(
    () => 'done',
    () => 'failed',
  );

it.each([
  ['nothing', '', 'done'],
  ['a plain text', 'OK', 'done'],
  ['the page of a proxy', '<!DOCTYPE html><title>Sign in</title>', 'failed'],
  ['the page of another proxy', '<?xml version="1.0"?><html></html>', 'failed'],
  ['bare JSON', '{}', 'done'],
  ['an envelope', JSON.stringify(answer({})), 'done'],
  ['a refusal', JSON.stringify(refusal('No.')), 'failed'],
  ['a bare refusal', '{"code":400}', 'failed'],
])('takes %s for what it says, where nobody reads the answer to a write', async (_, text, expected) => {
  const { http } = setUp();
  const outcome = outcomeOf(firstValueFrom(TestBed.inject(ApiService).send('POST', '/save')));
  http.expectOne('/save').flush(text);
  expect(await outcome).toBe(expected);
});

it.each([
  ['nothing comes back', 0, '', 'No answer came'],
  ['a proxy has no answer', 504, '<html></html>', 'No answer came'],
  ['the back end refuses', 400, JSON.stringify(refusal('No.')), 'No.'],
  ['the back end has no time', 503, JSON.stringify(refusal('Later.')), 'Later.'],
])('says that a write may have been stored only where that is so: %s', async (_, status, text, expected) => {
  const { http } = setUp();
  const api = TestBed.inject(ApiService);
  const messages = [
    api.send('POST', '/athletesvcs/save'),
    api.send('POST', '/athletesvcs/ask', {}, ONLY_READS),
    api.send('POST', '/athletesvcs/register', {}, { signedFor: 'nobody' }),
  ].map((request) => firstValueFrom(request).catch(serverMessageOf));
  for (const request of http.match(() => true)) {
    if (status) request.flush(text, { status, statusText: 'Status' });
    else request.error(new ProgressEvent('error'));
  }
  const [ofSave, ...others] = await Promise.all(messages);
  expect(ofSave).toContain(expected);
  expect(others).toEqual(Array(2).fill(expected === 'No answer came' ? undefined : expected));
});

it('gives up a read in the end, but never a write', () => {
  const { http } = setUp();
  const api = TestBed.inject(ApiService);
  api.read('/read').subscribe();
  api.postEnvelope('/ask', {}, { onlyReads: true }).subscribe();
  api.postEnvelope('/save', {}).subscribe();
  const limits = ['/read', '/ask', '/save'].map((path) => http.expectOne(path).request.timeout);
  expect(limits).toEqual([60_000, 60_000, undefined]);
});

it('reads again after a write although a load is running, whose answer it no longer takes', async () => {
  setUp();
  const answers = [new Subject<string>(), new Subject<string>()];
  const stream = vi.fn(() => answers[stream.mock.calls.length - 1]!);
  const resource = runInInjectionContext(TestBed.inject(Injector), () => rxResource({ stream }));
  TestBed.tick();
  readAgain(resource);
  TestBed.tick();
  answers[0]!.next('older than the write');
  answers[1]!.next('with the write');
  await vi.waitFor(() => expect(answerOf(resource)()).toBe('with the write'));
});

describe('a request that must not happen twice', () => {
  const LOST = new Error('No answer');

  function start() {
    setUp();
    const [send, look] = [vi.fn(() => of('sent')), vi.fn(() => of<string | undefined>(undefined))];
    const once = TestBed.inject(OnceOnly);
    const run = (content = 'a') => firstValueFrom(once.send(content, defer(send), look)).catch(() => 'failed');
    return { send, look, run };
  }

  it('is looked for when its answer was lost, and before the next try of the same', async () => {
    const { send, look, run } = start();
    send.mockReturnValueOnce(throwError(() => LOST));
    look.mockReturnValueOnce(throwError(() => LOST));
    expect(await run()).toBe('failed');
    expect(await run('other')).toBe('sent');

    look.mockReturnValueOnce(of('found'));
    expect(await run()).toBe('found');
    expect(send).toHaveBeenCalledTimes(2);
    expect(await run()).toBe('sent');
  });

  it.each([
    ['at once after a refusal', refusal('No.'), 0],
    ['only after a look when a proxy has answered', { code: 504, message: 'upstream request timeout' }, 2],
  ])('is sent again %s', async (_, cause, looks) => {
    const { send, look, run } = start();
    send.mockReturnValueOnce(throwError(() => cause));
    expect([await run(), await run()]).toEqual(['failed', 'sent']);
    expect(look).toHaveBeenCalledTimes(looks);
  });

  it('is sent again only at the member’s wish where the stored record could not be recognised', async () => {
    setUp();
    const send = vi.fn(() => of('sent')).mockReturnValueOnce(throwError(() => LOST));
    const run = () => firstValueFrom(TestBed.inject(OnceOnly).send('a', defer(send)), { defaultValue: 'left alone' });
    const press = (text: string) =>
      vi.waitFor(() => {
        TestBed.tick();
        const buttons = [...document.querySelectorAll<HTMLElement>('[role=dialog] button')];
        buttons.find((button) => button.textContent.trim() === text)!.click();
      });
    await expect(run()).rejects.toMatchObject({ msg: expect.stringContaining("don't know whether") });
    const second = run();
    await press('Cancel');
    expect([await second, send.mock.calls.length]).toEqual(['left alone', 1]);
    const third = run();
    await press('Send Again');
    expect(await third).toBe('sent');
    expect(await run()).toBe('sent');
  });
});

describe('the writes of a screen', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  function start() {
    const test = setUp();
    const fixture = TestBed.createComponent(ScreenComponent);
    return { ...test, fixture, toasts: TestBed.inject(ToastService), saving: fixture.componentInstance.saving };
  }

  it('ignore a second press, and carry out a wish about something else', () => {
    const { saving } = start();
    const writes = { first: new Subject<void>(), second: new Subject<void>() };
    const write = vi.fn((subject: 'first' | 'second') => writes[subject]);
    for (const subject of ['first', 'first', 'second'] as const) saving.run(() => write(subject), { subject });
    expect(write.mock.calls).toEqual([['first'], ['second']]);
    writes.first.complete();
    expect(saving.pending()).toBe(true);
    writes.second.complete();
    expect(saving.pending()).toBe(false);
  });

  it.each([
    ['has worked', (write: Subject<string>) => (write.next(''), write.complete()), 'has been saved'],
    ['has failed', (write: Subject<string>) => write.error(refusal('Too late.')), 'Too late.'],
  ])('say that they take long, and to a member who has left that one %s', (_, end, text) => {
    const { fixture, saving, toasts } = start();
    const write = new Subject<string>();
    saving.run(() => write);
    vi.advanceTimersByTime(10_000);
    expect(toasts.shown()?.text).toContain('taking longer');
    fixture.destroy();
    vi.advanceTimersByTime(30_000);
    expect(toasts.shown()?.text).toContain('taking longer');
    end(write);
    expect(toasts.shown()?.text).toContain(text);
  });

  it('leave the message of a late failure until it is closed, though another one has worked since', () => {
    const { fixture, saving, toasts } = start();
    const [failing, working] = [new Subject<string>(), new Subject<string>()];
    saving.run(() => failing, { subject: 'failing' });
    saving.run(() => working, { subject: 'working' });
    vi.advanceTimersByTime(10_000);
    fixture.destroy();
    failing.error(refusal('Too late.'));
    working.next('');
    working.complete();
    vi.advanceTimersByTime(3_600_000);
    expect(toasts.shown()?.text).toBe('One of your changes was not saved. Too late.');
    toasts.hide();
    expect(toasts.shown()).toBeNull();
  });

  it.each([
    ['has worked', answer({}), 200],
    ['has failed', refusal('Too late.'), 400],
  ])('tell nothing of one that %s to whoever is there after its member', (_, body, status) => {
    const { fixture, saving, toasts, http, auth, signInAthlete } = start();
    signInAthlete();
    saving.run(() => TestBed.inject(ApiService).post('/athletesvcs/save', {}));
    vi.advanceTimersByTime(10_000);
    fixture.destroy();
    auth.forgetMember();
    expect(toasts.shown()).toBeNull();
    signInAthlete({ athleteId: 13 });
    http.expectOne('/athletesvcs/save').flush(body, { status, statusText: 'Status' });
    expect(toasts.shown()).toBeNull();
  });
});
