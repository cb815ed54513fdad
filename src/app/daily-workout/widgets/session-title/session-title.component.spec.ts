import { TestBed } from '@angular/core/testing';
import { UrlTree } from '@angular/router';
import { answer, setUp } from '#core/testing';
import type { ScheduledSession } from '#schedule/schedule.records';
import { aCompletedSession, aSession } from '#schedule/testing';
import { SessionTitleComponent } from './session-title.component';

function show(inputs: { session: ScheduledSession } & Record<string, unknown>) {
  const { http } = setUp();
  const fixture = TestBed.createComponent(SessionTitleComponent);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  TestBed.tick();
  const find = (selector: string) => (fixture.nativeElement as HTMLElement).querySelector(selector);
  return { fixture, http, find, textOf: (selector: string) => find(selector)?.textContent.trim() };
}

describe('SessionTitleComponent', () => {
  it.each([
    ['a planned run', aSession({ plannedTotal: '5400' }), '1h 30m', true, true],
    ['a completed run', aCompletedSession(), '92', true, true],
    ['completed strength', aCompletedSession({ sessionType: 'strength', actualTotal: '1800' }), '30m', false, false],
    ['another sport', aSession({ sessionType: 'other' }), '1hr', true, false],
    ['a race', aCompletedSession({ sessionType: 'race', racePriority: 'B' }), 'Priority B', false, false],
  ])('sums up %s', (_, session, value, hasZoneBar, hasPoints) => {
    const { find, textOf } = show({ session, sessionXP: null });
    expect([textOf('.value'), !!find('.zone-bar'), !!find('.xp')]).toEqual([value, hasZoneBar, hasPoints]);
  });

  it.each([
    ['run', 'GAP', 'clock-filled'],
    ['run', 'Power', 'bolt-filled'],
    ['swim', 'Power', 'clock-filled'],
  ])('marks a %s by pace, for who runs by %s, with %s', (sessionType, runIntensityMetric, icon) => {
    const { find } = show({ session: aSession({ sessionType }), runIntensityMetric, sessionXP: null });
    expect(find('.info use')?.getAttribute('href')).toContain(icon);
  });

  it.each([
    ['a run', { sessionType: 'RUN', sessionZoneLabel: 'Threshold Repeats' }, 'Run'],
    ['one with "run" only inside another word', { sessionType: 'run', sessionZoneLabel: 'Trunk and Hips' }, 'Run'],
    ['a run called so', { sessionType: 'run', sessionZoneLabel: 'RUN Session' }, null],
    ['a workout without a sport', { sessionType: 'other', sessionZoneLabel: 'Yoga' }, null],
  ])('describes the link of %s by its sport', (_, fields, sport) => {
    const { find } = show({ session: aSession(fields), sessionXP: null, link: new UrlTree() });
    const link = find('a')!;
    expect(link.textContent).toBe(fields.sessionZoneLabel);
    const id = link.getAttribute('aria-describedby');
    expect(id && find(`#${id}`)!.textContent).toBe(sport);
  });

  it('asks for the points when its host has none to give', async () => {
    const { fixture, http, textOf } = show({ session: aSession() });
    const sessionXp = [{ sessionId: 4711, attainedXp: 12, maxXp: 40 }];
    http
      .expectOne(({ urlWithParams }) => urlWithParams.endsWith('startDate=2026-05-13'))
      .flush(answer({ dayScore: { sessionXp } }));
    await fixture.whenStable();
    expect(textOf('.xp > :last-child')).toBe('12 / 40');
  });

  it('shows that the points are on their way while its host is loading them, and none where there are none', () => {
    const { fixture, http, find, textOf } = show({ session: aSession(), sessionXP: null });
    http.verify();
    expect(find('.xp > .skeleton')).not.toBeNull();
    fixture.componentRef.setInput('sessionXP', {});
    TestBed.tick();
    expect(textOf('.xp > :last-child')).toBe('0 / 0');
  });
});
