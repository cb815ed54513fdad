import { TestBed } from '@angular/core/testing';
import { environment } from '#environment';
import { browserWindow } from '#core/platform/browser-window';
import { answer, setUp } from '#core/testing';
import { HeaderComponent } from './header.component';
import { HeaderService } from './header.service';

afterEach(() => {
  environment.TRUSTED_HOSTS = '';
  vi.restoreAllMocks();
});

it('hands the token to the other interface only on a host that the settings name', () => {
  const { http, session, signInAthlete } = setUp();
  const load = vi.spyOn(browserWindow, 'load').mockReturnValue();
  environment.TRUSTED_HOSTS = 'next.example';
  signInAthlete({ nextVersionUrl: 'next.example@elsewhere.example', currentVersionLabel: 'Try the new look' });
  const header: HTMLElement = TestBed.createComponent(HeaderComponent).nativeElement;
  const switchButton = () => {
    TestBed.tick();
    return [...header.querySelectorAll('button')].find(({ textContent }) => textContent.includes('new look'));
  };
  expect(switchButton()).toBeUndefined();

  session.updateAthleteProfile({ nextVersionUrl: 'next.example' });
  switchButton()!.click();
  http.expectOne(({ url }) => url.endsWith('updateUiVersion')).flush(answer({}));
  expect(load).toHaveBeenCalledWith('https://next.example/?access_token=athlete-token');
  expect(session.hasUserSignedIn()).toBe(false);
});

it('records the menu entry with the longest fitting link, and keeps it on other pages', () => {
  const { session } = setUp();
  TestBed.inject(HeaderService).recordActiveMenu('/season-planner/training-phase/weekly-summary?weeks=2');
  TestBed.inject(HeaderService).recordActiveMenu('/threshold-history');
  expect([session.getItem('mainMenu'), session.getItem('subMenu')]).toEqual(['train', 'training schedule']);
});
