import { inputBinding, outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { setUp } from '#core/testing';
import { formatDate } from '#core/time/format-date';
import { SessionTimepickerComponent } from './session-timepicker.component';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

it.each([
  ['02:30AM', '14:30'],
  ['14:30', '02:30'],
  [undefined, '02:30'],
])('switches the half of the day of %s on the day on which the clocks go forward', (time, expected) => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  vi.useFakeTimers({ now: new Date('2026-03-29T12:30:00Z') });
  setUp();
  const saved = vi.fn<(time: Date | false | null) => void>();
  const bindings = [inputBinding('time', () => time), outputBinding('updateTime', saved)];
  const host: HTMLElement = TestBed.createComponent(SessionTimepickerComponent, { bindings }).nativeElement;
  TestBed.tick();
  host.querySelector<HTMLButtonElement>('lib-korvid-timepicker button')!.click();
  host.querySelector('form')!.dispatchEvent(new Event('submit'));
  expect(formatDate(saved.mock.calls[0]![0] as Date, 'HH:mm')).toBe(expected);
});
