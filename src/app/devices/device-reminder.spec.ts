import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { DialogService } from '#core/dialogs/dialog.service';
import type { AthleteProfile } from '#core/profile/profile.records';
import { setUp } from '#core/testing';
import { remindToConnectDevice } from './device-reminder';

function start(profile: Partial<AthleteProfile> = {}) {
  const { session, signInAthlete } = setUp();
  signInAthlete({ connectedDevice: 0, ...profile });
  vi.spyOn(TestBed.inject(DialogService), 'open').mockReturnValue(undefined!);

  /** Opens the page on a day of May, and returns the number of reminders so far. */
  async function visit(date: number, query = '') {
    await TestBed.inject(Router).navigateByUrl(`/?${query}`);
    vi.useFakeTimers({ now: new Date(2026, 4, date, 9) });
    TestBed.runInInjectionContext(remindToConnectDevice);
    vi.advanceTimersByTime(2000);
    vi.useRealTimers();
    await vi.dynamicImportSettled();
    return Number(session.getItem('deviceConnectReminderCounter'));
  }
  return { session, visit };
}

describe('the reminder to connect a device', () => {
  it('comes on two days, and only over today', async () => {
    const { visit } = start();
    const counts = [await visit(13, 'day=5/12/2026'), await visit(13, 'day=5/13/2026'), await visit(13)];
    expect([...counts, await visit(15), await visit(16)]).toEqual([0, 1, 1, 2, 2]);
  });

  it('waits for the day after onboarding', async () => {
    const { visit, session } = start();
    session.setItem('onboardingComplete', 'true');
    expect([await visit(13), await visit(14)]).toEqual([0, 1]);
  });

  it.each([{ connectedDevice: 1 }, { athleteDoNotHaveDevice: true }])('spares %o', async (profile) => {
    expect(await start(profile).visit(13)).toBe(0);
  });

  it('spares an acting coach', async () => {
    const { visit, session } = start();
    session.write({ isCoachAccess: 'true' });
    expect(await visit(13)).toBe(0);
  });
});
