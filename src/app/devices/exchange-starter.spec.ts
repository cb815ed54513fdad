import { TestBed } from '@angular/core/testing';
import { environment } from '#environment';
import { moduleData } from '#core/module-data';
import { phoneShell } from '#core/outside/phone-shell';
import { browserWindow } from '#core/platform/browser-window';
import { setUp } from '#core/testing';
import { ExchangeStarter } from './exchange-starter';
import { DeviceVendorId, platformWithId } from './vendors';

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

  const started = TestBed.inject(ExchangeStarter).start(platformWithId(DeviceVendorId.WAHOO)!, {
    state: 'wahooAdd',
    inApp: true,
  });
  http.expectOne(({ url }) => url.endsWith('requestToken/12')).flush({ wahooUrl: 'https://v.test?a', client_id: 'c' });
  await started;

  const opened = open.mock.calls.map(([url]) => new URL(url));
  expect(opened.map(({ host }) => host)).toEqual(['race.test', 'web.test']);
  const wahoo = new URL(opened[1]!.searchParams.get('targetUrl')!);
  expect(wahoo.searchParams.get('redirect_uri')).toBe('https://race.test/user/devices');
});

it('opens a platform in a new window, which returns to the host of the present page', async () => {
  const usual = environment.DEVICES_CALLBACK_URL;
  environment.DEVICES_CALLBACK_URL = 'https://web.test';
  const { http, signInAthlete } = setUp();
  signInAthlete();
  const open = vi.spyOn(browserWindow, 'open').mockReturnValue();

  const departure = { state: 'garminHealthAdd', inApp: false, route: '/metrics', inNewWindow: true };
  const started = TestBed.inject(ExchangeStarter).start(platformWithId(DeviceVendorId.GARMIN)!, departure);
  http.expectOne(({ url }) => url.endsWith('requestToken/1')).flush({ unauthorizedToken: 't' });
  await started;
  environment.DEVICES_CALLBACK_URL = usual;

  const query = new URL(open.mock.calls[0]![0], location.origin).searchParams;
  expect(query.get('oauth_callback')).toBe(`${location.origin}/metrics`);
});
