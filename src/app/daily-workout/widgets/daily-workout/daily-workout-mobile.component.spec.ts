import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { answer, refusal, setUp } from '#core/testing';
import { aDay, aSession } from '#schedule/testing';
import { DailyWorkoutMobileComponent } from './daily-workout-mobile.component';

const notified = () => aSession({ sessionId: '8', sessionZoneLabel: 'Hill Repeats', myNotes: ['', 'Heavy%20legs'] });

function openInPortal(sessionId: number) {
  const { http, signInAthlete } = setUp();
  signInAthlete();
  const fixture = TestBed.createComponent(DailyWorkoutMobileComponent);
  const screen: HTMLElement = fixture.nativeElement;
  fixture.componentRef.setInput('coachNotificationSessionId', sessionId);
  TestBed.tick();
  return {
    http,
    fixture,
    screen,
    dayOf: (id: number) => http.expectOne(({ urlWithParams }) => urlWithParams.includes(`sessionId=${id}&`)),
    shows: (text: string) => vi.waitFor(() => expect(screen.textContent).toContain(text)),
  };
}

describe("in the coach's portal", () => {
  it('shows one notified session after the other, and leaves the address alone', async () => {
    const { fixture, screen, dayOf, shows } = openInPortal(7);
    expect(screen.textContent).toBe('');
    dayOf(7).flush(refusal('Gone'));
    await shows('Data Unavailable Due To Removal Of Session');
    expect(document.querySelector('[role=dialog]')).toBeNull();

    fixture.componentRef.setInput('coachNotificationSessionId', 8);
    void fixture.componentInstance.getDay();
    dayOf(8).flush(answer(aDay({ sessions: [aSession(), notified()] })));
    await shows('Hill Repeats');
    expect(screen.querySelector('textarea')?.value).toBe('Heavy legs');
    expect(screen.querySelectorAll('app-day-header .btn, aside')).toHaveLength(0);
    expect(TestBed.inject(Router).url).toBe('/');
  });

  it('gives a note back to its box when the save is refused, and says why', async () => {
    // Load the code of the page's actions in advance. Otherwise, the page loads it at the first action, which can take
    // long on a busy machine.
    await import('./menu/day-actions');
    const { http, screen, dayOf, shows } = openInPortal(8);
    dayOf(8).flush(answer(aDay({ sessions: [notified()] })));
    await shows('Hill Repeats');
    const box = screen.querySelector('textarea')!;
    const addButton = () => screen.querySelector<HTMLElement>('app-session-notes button');
    box.value = 'Light legs';
    box.dispatchEvent(new Event('input'));
    TestBed.tick();
    addButton()!.click();

    const save = await vi.waitFor(() => http.expectOne(({ url }) => url.endsWith('addmynotes')));
    expect(save.request.body.body).toMatchObject({ sessionId: '8', notes: 'Light%20legs' });
    TestBed.tick();
    expect(addButton()).toBeNull();
    save.flush(refusal('Not today.'));
    await vi.waitFor(() => expect(addButton()).not.toBeNull());
    expect(box.value).toBe('Light legs');
    expect(document.body.textContent).toContain('Not today.');
  });
});
