import { TestBed } from '@angular/core/testing';
import { answer, setUp } from '#core/testing';
import { TrainingIntensitiesComponent } from './training-intensities.component';

const WEATHER = '/athletesvcs/athlete/weather/lookup';
const AT_THE_LAKE = { latitude: 47.99, longitude: 7.84 };

async function open() {
  vi.useFakeTimers();
  vi.spyOn(console, 'warn').mockReturnValue();
  const { http, signInAthlete } = setUp();
  signInAthlete();
  const device = vi.fn<Geolocation['getCurrentPosition']>();
  vi.stubGlobal('navigator', { language: 'en', userAgent: '', geolocation: { getCurrentPosition: device } });
  const fixture = TestBed.createComponent(TrainingIntensitiesComponent);
  // Wait for the check of the browser's permission, after which the position is requested.
  await vi.advanceTimersByTimeAsync(0);
  return { http, ask: device.mock.lastCall!, page: fixture.nativeElement as HTMLElement };
}

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

it.each<[string, (...ask: Parameters<Geolocation['getCurrentPosition']>) => unknown, object]>([
  ['finds it', (found) => found({ coords: AT_THE_LAKE } as GeolocationPosition), AT_THE_LAKE],
  ['fails', (_, failed) => failed!({ code: 1 } as GeolocationPositionError), {}],
  ['is silent for ten seconds', () => vi.advanceTimersByTime(10_000), {}],
])('asks for the weather when the device %s', async (_, respond, position) => {
  const { http, ask } = await open();
  await vi.advanceTimersByTimeAsync(9_999);
  http.expectNone(WEATHER);
  respond(...ask);
  await vi.advanceTimersByTimeAsync(0);
  const { header } = http.expectOne(WEATHER).request.body as { header: object };
  expect(header).toEqual({ accessToken: 'athlete-token', ...position });
});

it('has the member type what the weather at home lacks', async () => {
  const { http, ask, page } = await open();
  ask[1]!({ code: 1 } as GeolocationPositionError);
  await vi.advanceTimersByTimeAsync(0);
  http.expectOne(WEATHER).flush(answer({ tempC: 51, humidity: null }));
  TestBed.tick();
  const boxes = [...page.querySelectorAll('app-value-box')].map(({ textContent }) => textContent.replace(/\s+/g, ' '));
  expect(boxes.map((text) => text.trim())).toEqual(['Temp |51°', 'Humidity |-', 'Elevation |-']);
  expect(page.textContent).toContain('Please enter what is missing');
  expect(page.querySelector('lib-load-error')).toBeNull();
  http.expectNone('/athletesvcs/athlete/ti/get');
});
