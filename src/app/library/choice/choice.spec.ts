import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { describe, expect, it } from 'vitest';
import { setUp } from '#core/testing';
import { HorizontalSwitchComponent } from './horizontal-switch.component';
import { LabelCheckboxComponent } from './label-checkbox.component';
import { RadioButtonsComponent } from './radio-buttons.component';

@Component({
  imports: [HorizontalSwitchComponent, LabelCheckboxComponent, RadioButtonsComponent],
  template: `
    <lib-horizontal-switch [options]="options" [selectedOption]="0" (selectedOptionChange)="reports.push($event)" />
    <lib-radio-buttons [options]="options" [selectedValue]="0" (selectedValueChange)="reports.push($event)" />
    <lib-radio-buttons [options]="options" [selectedValue]="1" />
    <lib-label-checkbox [loading]="loading()" (checkboxCheckedChange)="reports.push($event)" />
  `,
})
class Host {
  readonly options = [0, 1].map((value) => ({
    value,
    label: 'Option',
    displayValue: '<b onclick="steal()">Option</b>',
  }));
  readonly loading = signal(false);
  readonly reports: unknown[] = [];
}

function show() {
  setUp();
  const { componentInstance: host, nativeElement } = TestBed.createComponent(Host);
  TestBed.tick();
  return {
    host,
    all: (selector: string) => [...(nativeElement as HTMLElement).querySelectorAll<HTMLInputElement>(selector)],
  };
}

describe('the choice controls', () => {
  it('a switch reports every press, leaves the choice to its host, and runs no markup', () => {
    const { host, all } = show();
    for (const button of all('button')) button.click();
    TestBed.tick();
    expect(host.reports).toEqual([0, 1]);
    expect(all('button').map(({ ariaPressed }) => ariaPressed)).toEqual(['true', 'false']);
    expect([all('b').length, all('[onclick]').length]).toEqual([2, 0]);
  });

  it('radio buttons report each press once, and leave the marks of another group alone', () => {
    const { host, all } = show();
    for (const box of all('.choice').slice(0, 2)) box.click();
    TestBed.tick();
    expect(host.reports).toEqual([0, 1]);
    expect(all('[type=radio]').map(({ checked }) => checked)).toEqual([false, true, false, true]);
  });

  it('a tick box shows only what its host accepted, and reports nothing while loading', () => {
    const { host, all } = show();
    const [box] = all('[type=checkbox]');
    box!.click();
    host.loading.set(true);
    TestBed.tick();
    box!.click();
    expect([host.reports, box!.checked]).toEqual([[true], false]);
  });
});
