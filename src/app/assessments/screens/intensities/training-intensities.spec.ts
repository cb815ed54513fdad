import { TestBed } from '@angular/core/testing';
import { Freshness } from '#core/http/freshness';
import { answer, setUp } from '#core/testing';
import { TrainingIntensitiesComponent } from './training-intensities.component';

const WEATHER = '/athletesvcs/athlete/weather/lookup';
const ZONES = '/athletesvcs/athlete/ti/get';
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
  http.expectNone(ZONES);
});

it('renews the zones for a temperature that was accepted, and not for one that was refused', async () => {
  const { http, ask, page } = await open();
  const save = async (temperature: string) => {
    page.querySelector<HTMLElement>('app-value-box button')!.click();
    TestBed.tick();
    const field = page.querySelector('input')!;
    field.value = temperature;
    for (const event of ['input', 'blur']) field.dispatchEvent(new Event(event));
    TestBed.tick();
    page.querySelector<HTMLElement>('.btn-primary')!.click();
    TestBed.tick();
  };
  const renew = () => {
    TestBed.inject(Freshness).tellChange();
    return vi.advanceTimersByTimeAsync(0);
  };
  ask[1]!({ code: 1 } as GeolocationPositionError);
  await vi.advanceTimersByTimeAsync(0);
  http.expectOne(WEATHER).flush(answer({ tempC: 20, humidity: 50, elevationFt: 900 }));
  http.expectOne(ZONES).flush(answer({}));
  TestBed.tick();

  await save('50');
  expect(page.querySelector('.error')!.textContent).toContain('-18 & 49');
  await renew();
  http.expectNone(ZONES);

  await save('49');
  http.expectOne(ZONES).flush(answer({}));
  await renew();
  http.expectOne(ZONES);
});
