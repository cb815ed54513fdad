import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { browserWindow } from '../platform/browser-window';
import { ATHLETE, setUp } from '../testing';
import type { ModalType } from './confirmation-modal.component';
import { MessagesService } from './messages.service';

const messages = () => TestBed.inject(MessagesService);
const buttons = () => [...document.querySelectorAll<HTMLButtonElement>('.dialog > footer button')];

let world: ReturnType<typeof setUp>;

beforeEach(() => void (world = setUp()));
afterEach(() => vi.restoreAllMocks());

it.each<[ModalType, string | undefined, boolean, string[]]>([
  ['warning', undefined, true, ['Cancel', 'Confirm']],
  ['error', 'Try Again', true, ['Dismiss', 'Try Again']],
  ['success', 'noButton', false, []],
  ['loading', 'Ignored', false, []],
])('gives a %s dialog its buttons', (kind, text, cancel, captions) => {
  messages().modalMessage({
    modalTitle: '',
    message: 'A<br>B<img src="x" onerror="alert(1)">',
    modalType: kind,
    successBtnTxt: text,
    cancelBtnEnabled: cancel,
  });
  TestBed.tick();
  expect(buttons().map((button) => button.textContent.trim())).toEqual(captions);
  expect(document.querySelector('.dialog > p')!.innerHTML).toBe('A<br>B<img src="x">');
});

it.each<[ModalType, number]>([
  ['loading', 1],
  ['info', 0],
])('leaves %s dialogs open after a press beside them: %i', (kind, open) => {
  messages().modalMessage({ modalTitle: 'Title', message: '', modalType: kind });
  TestBed.tick();
  document.querySelector<HTMLElement>('.dialog-backdrop')!.click();
  expect(document.querySelectorAll('.dialog')).toHaveLength(open);
});

it('shows the server’s words as text, and without a help desk offers a mail to support', () => {
  const load = vi.spyOn(browserWindow, 'load').mockReturnValue();
  messages().defaultErrorModalMessage('<b>No</b>');
  TestBed.tick();
  expect(document.querySelector('.dialog > p')!.textContent).toBe('<b>No</b>');
  buttons()[0]!.click();
  expect(load).toHaveBeenCalledWith('mailto:support@korvid.example');
});

it.each<[string, (athleteId: number) => void, number]>([
  ['none once its member has signed out', (athleteId) => world.signInAthlete({ athleteId }), 0],
  ['both to a coach at another athlete', (athleteId) => world.auth.enterCoachRunAs({ ...ATHLETE, athleteId }, ''), 2],
])('has dialogs for a failure and a success: %s', (_, enter, count) => {
  if (count) world.signInCoach();
  enter(12);
  const request = new Subject<string>();
  world.session.following(request).subscribe((text) => {
    messages().defaultErrorModalMessage(text);
    messages().defaultSuccessModalMessage(text);
  });
  enter(13);
  request.next('Ended');
  expect(document.querySelectorAll('.dialog')).toHaveLength(count);
});
