import { ErrorHandler } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { browserWindow } from '#core/platform/browser-window';
import { answer, setUp } from '#core/testing';
import { DeviceConnectionService } from './device-connection.service';

afterEach(() => vi.restoreAllMocks());

/** Starts one of Garmin's exchanges, and returns to the callback address that Garmin was given. */
async function startAndReturn(key: string, id: number) {
  const { http, signInAthlete } = setUp({ provide: ErrorHandler, useValue: { handleError: vi.fn() } });
  signInAthlete();
  const service = TestBed.inject(DeviceConnectionService);
  const router = TestBed.inject(Router);
  const request = (end: string) => vi.waitFor(() => http.expectOne(({ url }) => url.endsWith(end)));
  const load = vi.spyOn(browserWindow, 'load').mockReturnValue();

  const started = service.connectDevice(key, false, 'garminAdd');
  (await request(`requestToken/${id}`)).flush({ unauthorizedToken: 't', unauthorizedTokenSecret: 's' });
  await started;
  const callback = new URL(load.mock.calls[0]![0], location.origin).searchParams.get('oauth_callback')!;

  await router.navigateByUrl(`${new URL(callback).pathname}?oauth_token=t&oauth_verifier=v`);
  const read = service.readReturn(router.routerState.snapshot.root.queryParamMap, { route: '/user/devices' });
  return { router, read, request, adding: await request('addDevice') };
}

it.each([
  ['garminhealth', 5],
  ['garmintraining', 8],
])('starts %s, and completes its return on /user/devices/%i without a question', async (key, id) => {
  const { router, read, adding } = await startAndReturn(key, id);
  expect(router.url).toContain(`/user/devices/${id}?`);
  expect(adding.request.body.body).toMatchObject({
    deviceId: id,
    authorizedToken: 't',
    verifier: 'v',
    oauthSecret: 's',
  });

  adding.flush(answer({ msg: 'Connected.', defaultDevicesExisted: 'false' }));
  await read;
  TestBed.tick();
  expect(router.url).toBe('/user/devices');
  expect(document.querySelector('app-message-modal')?.textContent).toMatch(/Success\s*Connected\.\s*OK/);
});

it('reports a return that got no answer, and leaves it in the address for another try', async () => {
  const { router, read, request, adding } = await startAndReturn('garmin', 1);
  adding.error(new ProgressEvent('error'));
  (await request('device/devices')).flush(answer([]));
  await read;
  TestBed.tick();
  expect(router.url).toBe('/user/devices?oauth_token=t&oauth_verifier=v');
  expect(document.querySelector('[role="dialog"]')?.textContent).toContain('No answer came');
});
