import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { TickedDirective } from './ticked.directive';

@Component({
  imports: [TickedDirective],
  template: '<input type="checkbox" [libTicked]="isOn()" (change)="isOn.set(true)" />',
})
class HostComponent {
  readonly isOn = signal(false);
}

it('takes a tick back that is refused before the next frame', async () => {
  const fixture = TestBed.createComponent(HostComponent);
  await fixture.whenStable();
  const box: HTMLInputElement = fixture.nativeElement.querySelector('input');

  box.click();
  fixture.componentInstance.isOn.set(false);
  await fixture.whenStable();
  expect(box.checked).toBe(false);

  box.click();
  await fixture.whenStable();
  expect(box.checked).toBe(true);
});
