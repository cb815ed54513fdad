import { TestBed } from '@angular/core/testing';
import { MessagesService } from '../../dialogs/messages.service';
import { phoneShell } from '../../outside/phone-shell';
import { setUp } from '../../testing';
import { browserWindow } from '../browser-window';
import { shareFile } from './share-file';

const READY = 'Your file is ready';
const IMPOSSIBLE = "The app can't save files";

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

it.each([
  ['the app', ['shared'], []],
  ['the app', ['AbortError'], []],
  ['the app', ['NotAllowedError', 'shared'], [READY]],
  ['the app', ['NotAllowedError', 'NotAllowedError'], [READY, IMPOSSIBLE]],
  ['the app', [], [IMPOSSIBLE]],
  ['its in-app browser', [], [IMPOSSIBLE]],
])('in %s, if the share sheet answers %j, asks %j', async (place, outcomes, questions) => {
  setUp();
  const isShell = place === 'the app';
  vi.spyOn(phoneShell, 'isPresent', 'get').mockReturnValue(isShell);
  const open = vi.spyOn(browserWindow, 'open').mockReturnValue();
  const share = vi.fn(async () => {
    const outcome = outcomes[share.mock.calls.length - 1]!;
    if (outcome !== 'shared') throw new DOMException('', outcome);
  });
  vi.stubGlobal('navigator', { canShare: () => outcomes.length > 0, share });

  await shareFile(new File(['ride'], 'ride.fit'), TestBed.inject(MessagesService));
  const asked: string[] = [];
  while (document.querySelector('.dialog')) {
    TestBed.tick();
    asked.push(document.querySelector('.dialog > h2')!.textContent);
    document.querySelector<HTMLElement>('.dialog > footer > :last-child')!.click();
    await new Promise((resolve) => setTimeout(resolve));
  }
  expect([asked, share.mock.calls.length]).toEqual([questions, outcomes.length]);
  expect(open.mock.calls).toEqual(isShell && questions.includes(IMPOSSIBLE) ? [['/', '_system']] : []);
});
