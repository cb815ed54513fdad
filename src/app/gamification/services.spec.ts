import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { answer, setUp } from '#core/testing';
import { MondayVideoService } from './monday-video.service';
import { NotificationsService } from './notifications.service';
import { isUnlockable } from './perk-rules';
import type { MemberFeaturePerk, MemberFeaturePerkStatus } from './perk.records';
import { PerksService } from './perks.service';
import { XpService } from './xp.service';

describe("the game layer's services", () => {
  it('files the points of each day by session', async () => {
    const { http } = setUp();
    const asked = firstValueFrom(TestBed.inject(XpService).getXpScoreByInterval('2026-05-13', ''));
    const sessionXp = [
      { sessionId: 7, maxXp: 1 },
      { sessionId: 7, maxXp: 2 },
    ];
    http
      .expectOne('/athletesvcs/athlete/sessions/xp-score?startDate=2026-05-13')
      .flush(answer({ dayScore: {}, week: [null, { days: [{}, { sessionXp }] }] }));

    const score = await asked;
    expect(score?.dayScore?.sessionXpMap).toBeUndefined();
    expect(TestBed.inject(XpService).latestScore()).toBe(score);
    expect(score?.week[1]?.days.map((day) => [...day.sessionXpMap!])).toEqual([[], [[7, sessionXp[1]]]]);
  });

  it('keeps an added video through later lists, once, and for that member only', () => {
    const { http, signInAthlete } = setUp();
    signInAthlete();
    const videos = TestBed.inject(MondayVideoService);
    const video = (mondayDate: string) => ({ mondayDate, title: '', url: '' });
    function listAfterLoading(...mondays: string[]) {
      videos.getNewMondayVideos(mondays);
      http
        .expectOne(`/athletesvcs/monday-motivational-videos?mondayDates=${mondays}`)
        .flush(answer(mondays.map(video)));
      return videos.$mondayVideos().map(({ mondayDate }) => mondayDate);
    }

    videos.addMondayVideoToList(video('2026-05-11'));
    expect(listAfterLoading('2026-05-11', '2026-05-04')).toEqual(['2026-05-11', '2026-05-04']);
    expect(listAfterLoading('2026-04-27')).toEqual(['2026-04-27', '2026-05-11']);
    signInAthlete({ athleteId: 13 });
    expect(videos.$mondayVideos()).toEqual([]);
  });

  it('takes any good answer for "marked read", and no bad one', async () => {
    const { http } = setUp();
    const mark = (status: number) => {
      const marked = TestBed.inject(NotificationsService).markNotificationAsRead(4);
      http.expectOne(({ url }) => url.endsWith('/4/mark-as-read')).flush('OK', { status, statusText: 'Any' });
      return marked;
    };
    await expect(mark(200)).resolves.toBeUndefined();
    await expect(mark(404)).rejects.toMatchObject({ status: 404 });
  });

  it('publishes the count of unlocks with the list alone', () => {
    const { http } = setUp();
    const perks = TestBed.inject(PerksService);
    perks.getPerks(12).subscribe();
    http.expectOne('/athletesvcs/member-feature-perk/').flush({ featurePerkUnlocksAvailable: 2 });
    perks.getPerks(12, 'GENOVARA').subscribe();
    http.expectOne('/athletesvcs/member-feature-perk/12/GENOVARA').flush({});
    expect(perks.availablePerks()).toBe(2);
  });

  it.each<[MemberFeaturePerkStatus, MemberFeaturePerkStatus, boolean]>([
    ['LOCKED', 'LOCKED', true],
    ['LOCKED_BY_OTHER_PERK', 'UNLOCKED', true],
    ['LOCKED_BY_OTHER_PERK', 'LOCKED', false],
    ['LOCKED_BY_LEVEL', 'UNLOCKED', false],
  ])('a perk that is %s behind one that is %s can be unlocked: %s', (own, required, expected) => {
    const perks = [
      { id: 1, memberFeaturePerkStatus: required },
      { id: 2, memberFeaturePerkStatus: own, requiredMemberFeaturePerkId: 1 },
    ] as MemberFeaturePerk[];
    expect(isUnlockable(perks[1]!, perks)).toBe(expected);
  });
});
