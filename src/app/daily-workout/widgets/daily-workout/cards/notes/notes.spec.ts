import { TestBed } from '@angular/core/testing';
import { Drafts } from '#core/session/drafts';
import { answer, setUp } from '#core/testing';
import type { ScheduledSession } from '#schedule/schedule.records';
import { aDay, aSession } from '#schedule/testing';
import { DayStore } from '../../day-store';
import { AthleteNoteComponent } from './athlete-note.component';
import { SessionNotesComponent } from './session-notes.component';

const [updateSession, leaveField] = [vi.fn(), vi.fn()];

function start<Box>(component: new () => Box, session: ScheduledSession) {
  const { http, signInAthlete } = setUp({ provide: DayStore, useValue: { updateSession, leaveField } });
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
    element,
    http,
    /** Answers the request that reads the session again before a save. */
    readAgain: (now: ScheduledSession) =>
      act(() => http.expectOne(({ url }) => url.includes('dayDetails')).flush(answer(aDay({ sessions: [now] })))),
    saving: () => http.expectOne(({ url }) => url.endsWith('addmynotes')),
    press: (name?: string) =>
      act(() => {
        const buttons = [...element.querySelectorAll('button')];
        buttons.find((button) => !name || button.textContent.trim() === name)!.click();
      }),
    type: (value: string) => act(() => Object.assign(box(), { value }).dispatchEvent(new Event('input'))),
  };
}

describe("the athlete's note on a card", () => {
  it('is edited decoded, and can be cleared', () => {
    const session = aSession({ myNotes: ['', 'M%C3%BCde<br />heute'] });
    const { box, press, type, readAgain, saving } = start(AthleteNoteComponent, session);
    press();
    expect(box().value).toBe('Müde\nheute');
    type('');
    press('Add');
    readAgain(session);
    expect(saving().request.body.body).toMatchObject({ sessionId: '4711', notes: '' });
  });

  it('keeps a draft with its session, until that is given up', () => {
    const { act, box, element, press, type, show } = start(AthleteNoteComponent, aSession());
    type('Heavy legs');
    show(aSession());
    expect(box().value).toBe('Heavy legs');
    show(aSession({ sessionId: '2', myNotes: ['', 'Old'] }));
    expect(box()).toBeNull();
    press();
    type('New');
    act(() => box().focus());
    // The first Escape only cancels the word that is being composed from several keys.
    for (const isComposing of [true, false]) {
      act(() => box().dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', isComposing })));
      expect([box().value, document.activeElement === box()]).toEqual(['New', isComposing]);
    }
    press('Cancel');
    expect(element.textContent).toContain('Old');
    show(aSession());
    expect(box().value).toBe('Heavy legs');
  });

  it('goes to the session it was written for when the answer comes late', async () => {
    const first = aSession();
    const { fixture, box, press, type, show, readAgain, saving } = start(AthleteNoteComponent, first);
    type('100% é');
    press('Add');
    show(aSession({ sessionId: '2' }));
    readAgain(first);
    saving().flush(answer({}));
    await fixture.whenStable();
    expect(updateSession).toHaveBeenLastCalledWith(first.sessionId, { myNotes: ['', '100%25%20%C3%A9'] });
    expect(box().value).toBe('');
  });

  it('keeps what was written on another visit while the answer to the first words was on its way', async () => {
    const session = aSession();
    const { fixture, press, type, readAgain, saving } = start(AthleteNoteComponent, session);
    type('Felt');
    press('Add');
    readAgain(session);
    TestBed.inject(Drafts).write(`note ${session.sessionId}`, { text: 'Felt good', former: '' });
    saving().flush(answer({}));
    await fixture.whenStable();
    press('Add');
    readAgain(aSession({ myNotes: ['', 'Felt'] }));
    expect(saving().request.body.body).toMatchObject({ notes: 'Felt%20good' });
  });

  it('replaces no newer one before that has been shown, and only at the member’s word', () => {
    const { element, http, press, type, show, readAgain, saving } = start(AthleteNoteComponent, aSession());
    type('Felt');
    press('Add');
    const newer = aSession({ myNotes: ['', 'A long note'] });
    readAgain(newer);
    http.verify();
    expect(updateSession).toHaveBeenLastCalledWith(newer.sessionId, { myNotes: newer.myNotes });
    show(newer);
    expect(element.textContent).toContain('A long note');
    press('Replace');
    readAgain(newer);
    expect(saving().request.body.body).toMatchObject({ notes: 'Felt' });
  });

  it('counts as saved when an earlier try has come through after all', async () => {
    const { fixture, element, http, press, type, readAgain } = start(AthleteNoteComponent, aSession());
    type('Felt');
    press('Add');
    readAgain(aSession({ myNotes: ['', 'Felt'] }));
    http.verify();
    await fixture.whenStable();
    expect(element.querySelector('lib-rich-text')?.textContent).toBe('Felt');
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
