import { TestBed } from '@angular/core/testing';
import { firstValueFrom, type Observable } from 'rxjs';
import { answer, setUp } from '#core/testing';
import { MondayVideoService } from './monday-video.service';
import { NotificationsService } from './notifications.service';
import { PerksService } from './perks.service';
import { XpService } from './xp.service';

const NO_PERKS = { featurePerkUnlocksAvailable: 0, memberFeaturePerks: [] };

it.each<[string, () => Observable<unknown>, object, unknown]>([
  ['notes', () => TestBed.inject(NotificationsService).getCoachNotifications(), answer({ result: null }), []],
  ['perks', () => TestBed.inject(PerksService).getPerks(), {}, NO_PERKS],
  ['days of points', () => TestBed.inject(XpService).getWeekXP(), answer({ week: [{}] }), { week: [{ days: [] }] }],
  ['video', () => TestBed.inject(MondayVideoService).getMondayMotivationVideo('2026-05-11'), answer({}), undefined],
])('takes an answer without %s', async (_, read, sent, expected) => {
  const { http } = setUp();
  const result = firstValueFrom(read());
  http.expectOne(() => true).flush(sent);
  expect(await result).toEqual(expected);
});
