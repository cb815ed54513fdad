import { TestBed } from '@angular/core/testing';
import { CommonUtils } from './common-utils';
import { GlobalErrorHandler } from './global-error-handler';
import { iconFor } from './icons/icon-for';
import { browserWindow } from './platform/browser-window';
import { refusal, setUp } from './testing';
import { ToastService } from './toast/toast.service';

beforeEach(() => void setUp());
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

it.each([
  [refusal('Not <b>today</b>.'), /^Not &[^<]+$/],
  [{ body: { response: [{ msg: 'One' }, {}, { msg: 'Two' }] } }, /^One<br\/>Two$/],
  [null, /^Error$/],
])('writes the messages of %j as safe markup', (failure, markup) => {
  expect(CommonUtils.getErrorMessage(failure)).toMatch(markup);
});

it('shows one toast at a time, and does not prolong it for a repeat', () => {
  vi.useFakeTimers();
  const toasts = TestBed.inject(ToastService);
  toasts.show('First');
  toasts.show('Second');
  vi.advanceTimersByTime(4000);
  toasts.show('Second');
  TestBed.tick();
  expect([...document.querySelectorAll('.toast span')].map((toast) => toast.textContent)).toEqual(['Second']);
  vi.advanceTimersByTime(1000);
  expect(document.querySelector('.toast')).toBeNull();
});

it.each([
  ['standard', 74, 'Please enter a weight between 75 lbs & 450 lbs'],
  ['standard', '450.9', undefined],
  ['standard', '', 'Empty'],
  ['metric', 34, undefined],
  ['metric', '-80', 'Please enter a weight between 34 kg & 204 kg'],
  ['metric', 'abc', 'Please enter a weight between 34 kg & 204 kg'],
])('judges the %s weight %j', (system, value, verdict) =>
  expect(CommonUtils.validateWieght(system, value, 'Empty')).toBe(verdict),
);

it('counts a member as sixteen from the birthday on', () => {
  vi.setSystemTime(new Date(2026, 4, 13, 0, 1));
  expect([13, 14].map((day) => CommonUtils.isAgeBelow16(new Date(2010, 4, day, 12)))).toEqual([false, true]);
});

it.each([
  [refusal('Expired', '18002'), 1],
  [new Error('Failed for /sessions/1180021'), 0],
])('opens the login page for the uncaught %j: %i', (failure, loads) => {
  vi.spyOn(console, 'error').mockReturnValue();
  const load = vi.spyOn(browserWindow, 'load').mockReturnValue();
  new GlobalErrorHandler().handleError(failure);
  expect(load).toHaveBeenCalledTimes(loads);
});

it.each([
  ['images/swim-new.png', 'swimming'],
  ['../assets/img/svg/icons/cal-icon.svg', 'calendar-event'],
  ['fa fa-check', 'check'],
])('draws %s as %s', (source, icon) => expect(iconFor(source)).toBe(icon));
