import { Dialog } from '@angular/cdk/dialog';
import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { MessagesService } from '#core/dialogs/messages.service';
import { ApiService, type RequestOptions } from '#core/http/api.service';
import { answer, ATHLETE, setUp } from '#core/testing';
import { MondayVideoService } from './monday-video.service';
import { notificationPopupInterceptor } from './notification-popup.interceptor';
import type { MemberNotification, MemberNotificationData, MemberNotificationType } from './notification.records';
import { NotificationsService } from './notifications.service';
import './reward-popups';
import './screens/popups';

const SAVE = '/athletesvcs/athlete/schedule/save';
const LIST = '/athletesvcs/athlete/member-notifications';

function unread(
  notificationId: number,
  notificationType: MemberNotificationType,
  notificationData: MemberNotificationData = {},
): MemberNotification {
  return { notificationId, notificationType, notificationData, notificationStatus: 'UNREAD', dateCreated: '' };
}
const level = (id: number, xpLeveledUp: number) => unread(id, 'XP_LEVEL_UP', { xpLeveledUp });
const video = (id: number) => unread(id, 'MONDAY_MOTIVATIONAL_VIDEO', { mondayDate: '2026-05-11', url: 'clip.mp4' });

describe('the pop-ups after a save', () => {
  let app: ReturnType<typeof setUp>;

  beforeEach(() => {
    vi.useFakeTimers({ now: new Date('2026-05-17T20:00:00') });
    app = setUp(provideHttpClient(withInterceptors([notificationPopupInterceptor])), provideHttpClientTesting());
    app.signInAthlete();
  });
  afterEach(() => vi.useRealTimers());

  async function pause(): Promise<void> {
    await vi.dynamicImportSettled();
    await vi.advanceTimersByTimeAsync(1000);
    TestBed.tick();
  }

  function send(path = SAVE, method: 'POST' | 'PATCH' | 'GET' = 'POST', status = 200, options?: RequestOptions): void {
    TestBed.inject(ApiService)
      .request(method, path, {}, options)
      .subscribe({ error: () => undefined });
    app.http.expectOne(path).flush(answer({}), { status, statusText: 'Any' });
  }

  /** Sends a save, answers with the notifications, and returns the query of the request for the points. */
  async function saveAndFind(...notifications: MemberNotification[]): Promise<string> {
    send();
    await pause();
    app.http.expectOne(LIST).flush(answer(notifications));
    const points = app.http.expectOne(({ url }) => url.endsWith('xp-score'));
    points.flush(answer({ tillDateAttainedXp: 13980 }));
    await pause();
    return points.request.params.toString();
  }

  const onShow = () => [...document.querySelectorAll('.dialog')].map(({ localName }) => localName);
  const closeAll = () => TestBed.inject(Dialog).closeAll();

  it.each<[string, () => void]>([
    ['a read', () => send(SAVE, 'GET')],
    ['a failed save', () => send(SAVE, 'POST', 500)],
    ['a login', () => send('/athletesvcs/athlete/user/login')],
    ['marking a notification read', () => send(`${LIST}/4/mark-as-read`)],
    ["a coach's own request", () => send(SAVE, 'POST', 200, { signedFor: 'coach' })],
    ['a visitor', () => (app.auth.forgetMember(), send())],
    ['a coach who acts as the athlete', () => (app.auth.enterCoachRunAs(ATHLETE, 'token', 'athlete'), send())],
  ])('looks for nothing after %s', async (_name, act) => {
    act();
    await pause();
    expect(app.http.match(() => true)).toEqual([]);
  });

  it.each(['POST', 'PATCH'] as const)('looks after a %s', async (method) => {
    send(SAVE, method);
    await pause();
    app.http.expectOne(LIST);
  });

  it('looks once for a burst of requests, and for the week of that moment', async () => {
    send();
    send();
    expect(await saveAndFind()).toBe('startDate=2026-05-11&endDate=2026-05-17');
    vi.setSystemTime(new Date('2026-05-18T07:00:00'));
    expect(await saveAndFind()).toBe('startDate=2026-05-18&endDate=2026-05-24');
  });

  it('opens one of each kind in turn, the next one later, and none twice although marking it read never succeeded', async () => {
    const notice = unread(5, 'ABOUT_THALOR');
    const ponicorn = unread(3, 'TAVRIN_XP_BONUS', { bonusType: 'PONICORN', tavrinXpBonus: 0 });
    const read = { ...level(9, 2), notificationStatus: 'READ' } as const;
    const list = [read, level(1, 4), level(2, 5), ponicorn, video(4), notice, video(6), unread(7, 'ABOUT_THALOR')];

    await saveAndFind(...list);
    for (const popup of ['app-monday-video-view', 'app-xp-bonus-notification', 'app-level-up-notification']) {
      expect(onShow()).toEqual([popup]);
      closeAll();
      await pause();
    }
    const marked = app.http.match(({ url }) => url.endsWith('mark-as-read')).map(({ request }) => request.url);
    expect(marked).toEqual([4, 3, 1].map((id) => `${LIST}/${id}/mark-as-read`));
    expect(TestBed.inject(MondayVideoService).$mondayVideos()).toHaveLength(1);

    await saveAndFind(...list);
    expect(onShow()).toEqual(['app-level-up-notification']);
    expect(document.querySelector('.figure')?.textContent).toBe('5');

    closeAll();
    await saveAndFind(...list);
    expect(onShow()).toEqual([]);
    expect(TestBed.inject(NotificationsService).showThalorNotification()).toEqual(notice);
  });

  it('keeps the video from a member who has just finished onboarding', async () => {
    app.session.setItem('onboardingComplete', 'true');
    await saveAndFind(video(1));
    expect(onShow()).toEqual([]);
  });

  it.each([
    { then: 'opens', signsOut: false, expected: ['app-level-up-notification'] },
    { then: 'stays away when the member has left meanwhile', signsOut: true, expected: [] },
  ])("waits for an action's own dialog, then $then", async ({ signsOut, expected }) => {
    TestBed.inject(MessagesService).modalMessage({ modalTitle: 'Saving', message: '', modalType: 'loading' });
    await saveAndFind(level(1, 4));
    expect(onShow()).toEqual(['app-confirmation-modal']);

    if (signsOut) app.auth.forgetMember();
    closeAll();
    await pause();
    expect(onShow()).toEqual(expected);
  });
});
