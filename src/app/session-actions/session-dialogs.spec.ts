import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { describe, expect, it, vi } from 'vitest';
import { answer, refusal, setUp } from '#core/testing';
import { aCompletedSession, aDay, anUnlinkedFile, aSession } from '#schedule/testing';
import { SessionDialogs } from './session-dialogs';

const pageText = () => document.body.textContent;

/** Waits until `find` returns a match, since the code of every dialog is loaded first. */
function eventually<Found>(find: () => Found | undefined): Promise<Found> {
  return vi.waitFor(() => {
    TestBed.tick();
    return find() ?? expect.unreachable();
  }, 5000);
}

async function press(text: string): Promise<void> {
  const controls = () => [...document.querySelectorAll<HTMLElement>('button:enabled, label, [role=option]')];
  (await eventually(() => controls().find((control) => control.textContent.trim() === text))).click();
  TestBed.tick();
}

function start() {
  const { http, signInAthlete } = setUp();
  signInAthlete();
  const request = (name: string) => eventually(() => http.match(({ url }) => url.includes(`/schedule/${name}`))[0]);
  return { http, request, dialogs: TestBed.inject(SessionDialogs) };
}

describe('the session dialogs', () => {
  it('opens one dialog for a double tap, and delivers nothing when it is cancelled', async () => {
    const { dialogs } = start();
    const answers = Promise.all([dialogs.chooseFile(), dialogs.chooseFile()]);
    await press('Cancel');
    expect(await answers).toEqual([undefined, undefined]);
    expect(pageText()).not.toContain('Upload File');
  });

  it('reverts with two requests in a row, and can try again after a refusal', async () => {
    const { dialogs, http, request } = start();
    const isReverted = dialogs.revert(aSession(), async () => undefined);
    await press('Confirm');
    (await request('restore')).flush(refusal('Too late.'));
    await press('Try Again');
    http.verify();

    await press('Confirm');
    (await request('restore')).flush(answer({}));
    await press('Confirm');
    document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
    const second = await request('restore');
    expect(second.request.body.body).toMatchObject({ fromDate: '05/13/2026', fromSessionId: '4711' });
    second.flush(answer({}));
    expect(await isReverted).toBe(true);
    http.verify();
  });

  it.each([
    ['swim', [], ['S.CSS.Test', 'CSS Test - 400/200', undefined]],
    ['bike', ['Select Assessment Type', '25k Time Trial'], ['B.TimeTrial', '', 'BIKE_25K_TIME_TRIAL']],
  ])('puts a %s assessment in a session’s place, after a failure too', async (sessionType, choices, sent) => {
    const { dialogs, request } = start();
    await dialogs.performAssessment(aSession({ sessionType, date: '03/07/2024' }), async () => undefined);
    for (const choice of choices) await press(choice);
    await press('Save & Add Assessment');
    (await request('replace-session')).flush(refusal('No.'));
    await eventually(() => pageText().match(/Perform Assessment Failed/) ?? undefined);

    await press('Save & Add Assessment');
    const saving = await request('replace-session');
    const { sessionStackId, sessionStackName, assessmentSessionType } = saving.request.body.body;
    expect([sessionStackId, sessionStackName, assessmentSessionType]).toEqual(sent);
    saving.flush(answer({ newlyGeneratedId: 99 }));
    await vi.waitFor(() => expect(TestBed.inject(Router).url).toMatch(/daily-workout\?day=3%2F7%2F2024&sessionId=99$/));
  });

  it('lets a second file join the session that was just made from the first', async () => {
    const { dialogs, http, request } = start();
    const [first, second] = [anUnlinkedFile(), anUnlinkedFile({ trainingsessionFileMetaId: 803 })];
    void dialogs.manageFiles(aDay({ sessions: [], unlinkedFiles: [first, second] }), { report: 'none' });
    await press('Create Session');
    await press('Create Session');
    http.expectOne(({ url }) => url.endsWith('createsessionfromfile')).flush(answer({}));
    (await request('dayDetails')).flush(answer(aDay({ sessions: [aCompletedSession()], unlinkedFiles: [second] })));
    await press('Link and Merge');
    expect(document.querySelectorAll('details')).toHaveLength(1);
  });

  it('asks again only for the session that could not be unlinked', async () => {
    const { dialogs, http, request } = start();
    const ride = aCompletedSession({ sessionId: '4712', sessionZoneLabel: 'Long Ride' });
    const closed = dialogs.unlinkFiles(aDay({ sessions: [aCompletedSession(), ride] }), { report: 'none' });
    for (const text of ['Threshold Repeats', 'Long Ride', 'Confirm']) await press(text);
    const [forRun, forRide] = http.match(({ url }) => url.endsWith('unlinkFiles'));
    forRun!.flush(answer({}));
    forRide!.flush(refusal('Not now.'));
    (await request('dayDetails')).flush(answer(aDay({ sessions: [aSession(), ride] })));
    await press('Try Again');

    await press('Confirm');
    const again = http.expectOne(({ url }) => url.endsWith('unlinkFiles'));
    expect(again.request.body.body.sessionId).toBe('4712');
    again.flush(answer({}));
    await closed;
  });
});
