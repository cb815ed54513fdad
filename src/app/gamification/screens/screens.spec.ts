import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { answer, setUp } from '#core/testing';
import type { MemberNotification } from '../notification.records';
import { NotificationsService } from '../notifications.service';
import { MondayVideoViewComponent } from '../widgets/monday-video-view/monday-video-view.component';
import { ThalorBannerComponent } from '../widgets/thalor-notification/thalor-banner.component';
import { XpProgressMobileComponent } from '../widgets/xp-progress-mobile/xp-progress-mobile.component';
import { glossaryFor } from './description-bonuses/glossary';
import { LevelUpNotificationComponent } from './level-up/level-up-notification.component';
import { PerkDeckComponent } from './level-up/perk-deck.component';
import { XpBonusNotificationComponent } from './xp-bonus/xp-bonus-notification.component';

function show<C>(component: Type<C>, inputs: object = {}) {
  const { http } = setUp();
  const fixture = TestBed.createComponent(component);
  const host: HTMLElement = fixture.nativeElement;
  function set(values: object): void {
    for (const [name, value] of Object.entries(values)) fixture.componentRef.setInput(name, value);
    TestBed.tick();
  }
  set(inputs);
  const all = (selector: string) => [...host.querySelectorAll<HTMLElement>(selector)];
  const texts = (selector: string) => all(selector).map(({ textContent }) => textContent.replace(/\s+/g, ' ').trim());
  const press = (name: string) =>
    all('button')
      .find((button) => button.textContent.includes(name))!
      .click();
  return { http, fixture, set, all, texts, press };
}

afterEach(() => vi.useRealTimers());

describe('the level-up pop-up', () => {
  it.each([
    [2, 3, 'View My .Lumo Profile', undefined],
    [3, 0, 'View My .Lumo Profile', undefined],
    [3, 1, 'Unlock Perk', 'Perks empower you to take your training in a direction that works best for you!'],
    ['3', 1, 'Unlock Perk', 'Perks empower you to take your training in a direction that works best for you!'],
    [4, 1, 'Unlock Perk', 'You have a perk available to unlock!'],
    [5, 2, 'Unlock Perks 2', 'You have perks available to unlock!'],
  ])('at level %i with %i unlocks offers "%s"', async (xpLeveledUp, featurePerkUnlocksAvailable, button, message) => {
    const { http, fixture, texts } = show(LevelUpNotificationComponent, {
      notification: { notificationData: { xpLeveledUp } },
    });
    http.expectOne('/athletesvcs/member-feature-perk/').flush({ featurePerkUnlocksAvailable, memberFeaturePerks: [] });
    await fixture.whenStable();
    expect([texts('footer button')[0], texts('.figure ~ p')[0]]).toEqual([button, message]);
  });

  it('deals the perks in their order, 2.6 seconds each', () => {
    vi.useFakeTimers();
    const perks = ['KORVID_STORE_DISCOUNT_10', 'KORVID_GEAR_DOUBLE_DIAMOND'].map((featurePerkType, id) => ({
      id,
      featurePerkType,
    }));
    const { all } = show(PerkDeckComponent, { perks });
    const onTop = [1400, 1200, 2600, 2600].map((wait) => {
      vi.advanceTimersByTime(wait);
      TestBed.tick();
      return all('.is-top img')[0]?.getAttribute('src')?.replace('assets/img/svg/', '');
    });
    expect(onTop).toEqual([undefined, 'KORVID_STORE_DISCOUNT.svg', 'KORVID_GEAR_DIAMOND.svg', undefined]);
  });
});

describe('the bonus pop-up', () => {
  it.each([
    [
      { bonusType: 'BONUS_UNICORN', tavrinXpBonus: '5', url: 'a.mp3' },
      ['Bonus XP + 5', 'Keep it up and earn a Pegasus'],
      2,
    ],
    [{ bonusType: 'BONUS_PEGACORN', tavrinXpBonus: 20 }, ['Bonus XP + 20', 'Great job! You trained like a Pro!'], 1],
    [{ bonusType: 'PONICORN', tavrinXpBonus: '0' }, ['Keep it up and earn a Unicorn'], 1],
    [{ bonusType: 'DRAGON' }, [], 0],
  ])('shows %o', (notificationData, lines, media) => {
    const { all, texts } = show(XpBonusNotificationComponent, { notification: { notificationData } });
    expect(texts('h2 ~ p')).toEqual(lines);
    expect(all('img, audio')).toHaveLength(media);
  });
});

it.each([
  [undefined, 'Unicorn,Pegasus,Pegacorn,fourOrMoreUnicorns,Narwhal,Ponicorn,theLegendOfTheUnicorn'],
  ['unicorn', 'Unicorn,fourOrMoreUnicorns,Narwhal'],
  ['ponicorn', 'Narwhal,Ponicorn'],
  ['PEGASUS', 'Narwhal'],
])('the glossary for %s lists %s', (kind, expected) => {
  expect(
    glossaryFor(kind)
      .map(({ name, heading }) => name ?? heading)
      .join(),
  ).toBe(expected);
});

describe('the progress card', () => {
  const score = (tillDateAttainedXp: number, tillDateMaxXp: number, levelCategory: string) => ({
    tillDateAttainedXp,
    tillDateMaxXp,
    levelCategory,
  });

  it('follows every record with figures, bar and rank, and asks for none when it is given one', () => {
    const { http, set, all, texts } = show(XpProgressMobileComponent, {
      xpProgress: score(12345, 20000, 'DOUBLE_DIAMOND'),
    });
    const card = () => [...texts('.push > *, .rank'), all('.progress > span')[0]!.style.width];
    expect(card()).toEqual(['Double Diamond', '12,345', '/ 20,000 XP', '62%']);
    set({ xpProgress: score(5, 0, 'copper') });
    set({ xpProgress: undefined });
    expect(card()).toEqual(['Copper', '5', '/ 0 XP', '0%']);
    http.verify();
  });

  it('loads the week by itself otherwise', () => {
    const { http, texts } = show(XpProgressMobileComponent);
    http.expectOne(({ url }) => url.endsWith('xp-score')).flush(answer(score(1, 2, 'GOLD')));
    TestBed.tick();
    expect(texts('.rank')).toEqual(['Gold']);
  });
});

it.each([
  [4, 1],
  [undefined, 0],
])('a closed video with the notification %s marks %i read', (notificationId, count) => {
  const inputs = { videoData: { url: 'a.mp4' }, notificationId };
  const { http, fixture } = show(MondayVideoViewComponent, inputs);
  fixture.destroy();
  expect(http.match(({ url }) => url.endsWith('mark-as-read'))).toHaveLength(count);
});

it("the athlete's banner closes at once, and takes the card away when the back end has agreed", async () => {
  const displayModal = { hide: vi.fn() };
  const { http, press } = show(ThalorBannerComponent, { notificationId: 4, displayModal });
  const notice = TestBed.inject(NotificationsService).showThalorNotification;
  notice.set({ notificationId: 4 } as MemberNotification);

  press('Don’t show this again');
  expect(displayModal.hide).toHaveBeenCalled();
  expect(notice()).not.toBeNull();
  http.expectOne(({ url }) => url.endsWith('/4/mark-as-read')).flush('');
  await vi.waitFor(() => expect(notice()).toBeNull());
});
