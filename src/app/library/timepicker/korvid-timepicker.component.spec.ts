import { inputBinding, signal, twoWayBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { setUp } from '#core/testing';
import { formatDate } from '#core/time/format-date';
import { KorvidTimepickerComponent } from './korvid-timepicker.component';

const at = (hours: number, minutes: number) => new Date(2024, 2, 5, hours, minutes);

function show(start: Date | null) {
  setUp();
  const value = signal(start);
  const bindings = [twoWayBinding('value', value), inputBinding('takesFocus', () => false)];
  const host: HTMLElement = TestBed.createComponent(KorvidTimepickerComponent, { bindings }).nativeElement;
  TestBed.tick();
  return { value, field: host.querySelector('input')!, toggle: host.querySelector('button')! };
}

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

describe('the time picker', () => {
  it.each([
    ['0845', '08:45', at(20, 45), false],
    ['1:05', '1:05', at(13, 5), false],
    ['12:00', '12:00', at(12, 0), false],
    ['13:00', '13:00', at(13, 0), false],
    ['00:30', '00:30', at(0, 30), false],
    ['630', '630', at(18, 30), false],
    ['1300', '13:00', at(13, 0), false],
    ['063', '063', at(19, 30), true],
    ['2460', '24:60', at(19, 30), true],
    ['24:00', '24:00', at(19, 30), true],
    ['8x', '8', at(19, 30), true],
  ])('takes "%s" on an evening long ago, and keeps its date', (typed, shown, expected, isRed) => {
    const { value, field } = show(at(19, 30));
    field.value = typed;
    field.dispatchEvent(new Event('input'));
    TestBed.tick();
    expect([field.value, value(), field.classList.contains('error')]).toEqual([shown, expected, isRed]);
    field.dispatchEvent(new Event('blur'));
    TestBed.tick();
    expect([field.value, value()]).toEqual([isRed ? shown : formatDate(expected, 'hh:mm'), expected]);
  });

  it.each([
    [at(19, 30), at(7, 30), 'AM'],
    [at(0, 15), at(12, 15), 'PM'],
    [at(12, 15), at(0, 15), 'AM'],
  ])('switches the half of the day without leaving the day (%#)', (start, expected, half) => {
    const { value, toggle } = show(start);
    toggle.click();
    TestBed.tick();
    expect([value(), toggle.textContent.trim().slice(0, 2)]).toEqual([expected, half]);
  });

  it('switches half past two on the day on which the clocks skip it', () => {
    vi.stubEnv('TZ', 'Europe/Berlin');
    vi.useFakeTimers({ now: new Date('2026-03-29T06:00:00Z') });
    const { value, field, toggle } = show(null);
    field.value = '02:30';
    field.dispatchEvent(new Event('input'));
    toggle.click();
    expect(formatDate(value(), 'hh:mmA')).toBe('02:30PM');
  });
});
