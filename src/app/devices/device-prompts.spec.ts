import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { DialogService } from '#core/dialogs/dialog.service';
import { setUp } from '#core/testing';
import { isDevicePromptDue, openConnectDeviceReminder } from './device-prompts';

const reminder = () => document.querySelector('connect-device-reminder-modal');

async function open(isFirstReminder?: boolean) {
  setUp();
  await openConnectDeviceReminder(TestBed.inject(DialogService), isFirstReminder);
  TestBed.tick();
}

describe('the prompts to connect a device', () => {
  it('are due only for a profile that says it has none', () => {
    const isDue = (flag: unknown) => isDevicePromptDue({ connectedDevice: flag as number });
    expect([0, '0', false, 1, '1', true, null, undefined].filter(isDue)).toEqual([0, '0', false]);
  });

  it.each([
    [true, 'How are things going?'],
    [undefined, 'Friendly reminder...'],
  ])('word the reminder by whether it is the first (%s), and outlast a press beside it', async (first, heading) => {
    await open(first);
    document.querySelector<HTMLElement>('.dialog-backdrop')!.click();
    expect(reminder()?.querySelector('h2')?.textContent?.trim()).toBe(heading);
  });

  it.each([
    ['a', '/user/devices'],
    ['.btn-icon', '/'],
    ['.btn-block', '/'],
  ])('close on %s and lead to %s', async (control, address) => {
    await open();
    reminder()!.querySelector<HTMLElement>(control)!.click();
    await new Promise((resolve) => setTimeout(resolve));
    expect([reminder(), TestBed.inject(Router).url]).toEqual([null, address]);
  });
});
