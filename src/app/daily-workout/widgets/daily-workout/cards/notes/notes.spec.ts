import { TestBed } from '@angular/core/testing';
import { answer, setUp } from '#core/testing';
import type { ScheduledSession } from '#schedule/schedule.records';
import { aSession } from '#schedule/testing';
import { DayStore } from '../../day-store';
import { AthleteNoteComponent } from './athlete-note.component';
import { SessionNotesComponent } from './session-notes.component';

const updateSession = vi.fn();

function start<Box>(component: new () => Box, session: ScheduledSession) {
  const { http, signInAthlete } = setUp({ provide: DayStore, useValue: { updateSession } });
  signInAthlete();
  const fixture = TestBed.createComponent(component);
  const element = fixture.nativeElement as HTMLElement;
  const box = () => element.querySelector('textarea')!;
  const act = (action: () => void) => {
    action();
    TestBed.tick();
  };
  const show = (next: ScheduledSession) => act(() => fixture.componentRef.setInput('session', next));
  show(session);
  return {
    fixture,
    box,
    act,
    show,
    saving: () => http.expectOne(({ url }) => url.endsWith('addmynotes')),
    press: () => act(() => element.querySelector('button')!.click()),
    type: (value: string) => act(() => Object.assign(box(), { value }).dispatchEvent(new Event('input'))),
  };
}

describe("the athlete's note on a card", () => {
  it('is edited decoded, and can be cleared', () => {
    const { box, press, type, saving } = start(
      AthleteNoteComponent,
      aSession({ myNotes: ['', 'M%C3%BCde<br />heute'] }),
    );
    press();
    expect(box().value).toBe('Müde\nheute');
    type('');
    press();
    expect(saving().request.body.body).toMatchObject({ sessionId: '4711', notes: '' });
  });

  it('keeps a draft with its session', () => {
    const { box, type, show } = start(AthleteNoteComponent, aSession());
    type('Heavy legs');
    show(aSession());
    expect(box().value).toBe('Heavy legs');
    show(aSession({ sessionId: '2' }));
    expect(box().value).toBe('');
    show(aSession());
    expect(box().value).toBe('Heavy legs');
  });

  it('goes to the session it was written for when the answer comes late', async () => {
    const first = aSession();
    const { fixture, box, press, type, show, saving } = start(AthleteNoteComponent, first);
    type('100% é');
    press();
    show(aSession({ sessionId: '2' }));
    saving().flush(answer({}));
    await fixture.whenStable();
    expect(updateSession).toHaveBeenLastCalledWith(first.sessionId, { myNotes: ['', '100%25%20%C3%A9'] });
    expect(box().value).toBe('');
  });
});

describe("the athlete's note in the coach's portal", () => {
  it('holds typed text back until it is added, and offers it again when the save fails', () => {
    const session = aSession({ myNotes: ['', 'Old'] });
    const { fixture, box, act, type, press } = start(SessionNotesComponent, session);
    const sent: string[] = [];
    fixture.componentInstance.updateNotes.subscribe((note) => sent.push(note));

    act(() => box().focus());
    type('New note');
    act(() => box().blur());
    expect(box().value).toBe('Old');
    act(() => box().focus());
    press();
    expect(sent).toEqual(['New%20note']);

    act(() => fixture.componentInstance.reopen());
    expect(box().value).toBe('New note');
  });
});
