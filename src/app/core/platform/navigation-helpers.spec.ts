import { inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { SETTINGS_PAGES } from '../constants/menus';
import { NavigationStateService, OPENS_ANEW } from './navigation-state.service';
import { type ScrollPosition, ScrollService } from './scroll.service';
import { UserSettingsService } from './user-settings.service';

it("counts the first page as the initial load, also behind a guard's redirect", async () => {
  const routes = [
    { path: 'closed', canActivate: [() => inject(Router).parseUrl('/login')], children: [] },
    { path: '**', children: [] },
  ];
  TestBed.configureTestingModule({ providers: [provideRouter(routes)] });
  const { isInitialLoad, isLoadedAnew } = TestBed.inject(NavigationStateService);
  const state = async () => [await firstValueFrom(isInitialLoad), isLoadedAnew()];

  await TestBed.inject(Router).navigateByUrl('/closed');
  expect(await state()).toEqual([true, true]);
  await TestBed.inject(Router).navigateByUrl('/sign-up');
  expect(await state()).toEqual([false, false]);

  await TestBed.inject(Router).navigateByUrl('/closed', { info: OPENS_ANEW });
  expect(await state()).toEqual([false, true]);
});

it('leads back through settings pages only, with their query', () => {
  const settings = TestBed.inject(UserSettingsService);
  const visited = [SETTINGS_PAGES.account, '/season-planner', `${SETTINGS_PAGES.preferences}?tab=run`];

  expect(visited.map((url) => settings.tryAddUrlToTravelingPath(url))).toEqual([true, false, true]);
  expect(visited.map(() => settings.popParentUrl())).toEqual([visited[2], visited[0], undefined]);
});

it('reports each scroll once however often it was attached, and none after one detach', () => {
  const service = TestBed.inject(ScrollService);
  const positions: ScrollPosition[] = [];
  service.scroll.subscribe((position) => positions.push(position));
  const list = document.body.appendChild(document.createElement('div'));
  Object.defineProperties(list, { offsetHeight: { value: 300 }, scrollHeight: { value: 800 } });
  const scrollTo = (scrollTop: number) => Object.assign(list, { scrollTop }).dispatchEvent(new Event('scroll'));

  service.attach();
  service.attach();
  [499, 500].forEach(scrollTo);
  service.detach();
  scrollTo(0);
  list.remove();

  expect(positions).toEqual([
    { top: 499, isScrolledToBottom: false },
    { top: 500, isScrolledToBottom: true },
  ]);
});
