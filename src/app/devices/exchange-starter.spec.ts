import { TestBed } from '@angular/core/testing';
import { moduleData } from '#core/module-data';
import { phoneShell } from '#core/outside/phone-shell';
import { setUp } from '#core/testing';
import { ExchangeStarter } from './exchange-starter';
import { vendorNamed } from './vendors';

afterEach(() => vi.restoreAllMocks());

it('signs the in-app browser in at the race-planning application, and then opens Wahoo once', async () => {
  const sites = { baseApiUrl: '', korvidUrl: 'https://web.test', vantrixURL: 'https://race.test' };
  const { http, signInAthlete } = setUp({ provide: moduleData, useValue: sites });
  signInAthlete();
  vi.spyOn(phoneShell, 'isPresent', 'get').mockReturnValue(true);
  const open = vi.spyOn(phoneShell, 'openInAppBrowser').mockImplementation((_url, { loadstop }) => {
    loadstop?.();
    loadstop?.();
  });

  const started = TestBed.inject(ExchangeStarter).start(vendorNamed('wahoo')!, { state: 'wahooAdd', inApp: true });
  http.expectOne(({ url }) => url.endsWith('requestToken/12')).flush({ wahooUrl: 'https://v.test?a', client_id: 'c' });
  await started;

  const opened = open.mock.calls.map(([url]) => new URL(url));
  expect(opened.map(({ host }) => host)).toEqual(['race.test', 'web.test']);
  const wahoo = new URL(opened[1]!.searchParams.get('targetUrl')!);
  expect(wahoo.searchParams.get('redirect_uri')).toBe('https://race.test/user/devices');
});
