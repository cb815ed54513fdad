import { TestBed } from '@angular/core/testing';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { answer, setUp } from '../testing';
import { GeolocationService } from './geolocation.service';
import { formatShortPlaceLabel } from './place-labels';

function start() {
  const { http } = setUp();
  const device = vi.fn<Geolocation['getCurrentPosition']>();
  const permission = { state: 'granted' };
  vi.stubGlobal('navigator', {
    language: 'en',
    geolocation: { getCurrentPosition: device },
    permissions: { query: async () => permission },
  });
  return {
    http,
    device,
    permission,
    service: TestBed.inject(GeolocationService),
    locate: (latitude: number, longitude: number) =>
      device.mock.lastCall![0]({ coords: { latitude, longitude } } as GeolocationPosition),
    fail: (code: number) => device.mock.lastCall![1]!({ code, message: 'Broken.' } as GeolocationPositionError),
  };
}

afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

describe('GeolocationService', () => {
  it.each([
    [3, 'The request to get location timed out.'],
    [9, 'Broken.'],
  ])('says why there is no position (%i)', async (code, reason) => {
    const { service, fail } = start();
    const position = service.getCurrentPosition();
    fail(code);
    await expect(position).rejects.toMatchObject({
      error: { code },
      message: `Failed to determine location: ${reason}`,
    });
  });

  it('gives the last known position at once, until it is old or the member refuses', () => {
    vi.useFakeTimers();
    const { service, device, locate, fail } = start();
    expect(service.lastKnownPosition()).toBeNull();
    locate(47.99912, 7.84213);
    expect(service.lastKnownPosition()).toEqual({ latitude: 47.99912, longitude: 7.84213 });
    expect(JSON.stringify(localStorage)).not.toContain('7.842');
    expect(device).toHaveBeenCalledOnce();

    vi.setSystemTime(Date.now() + 3 * 86_400_000);
    expect(service.lastKnownPosition()).toBeNull();
    locate(1, 2);
    service.getCurrentPosition().catch(() => undefined);
    fail(1);
    expect(service.lastKnownPosition()).toBeNull();
  });

  it('waits for the device with the permission alone', async () => {
    vi.useFakeTimers();
    vi.spyOn(console, 'warn').mockReturnValue();
    const { service, permission, locate } = start();
    const found: unknown[] = [];
    const ask = async () => {
      service.positionIfAllowed().subscribe((position) => found.push(position));
      await vi.advanceTimersByTimeAsync(0);
    };
    permission.state = 'prompt';
    await ask();
    expect(found).toEqual([null]);
    locate(48, 7);
    await ask();
    expect(found).toEqual([null, { latitude: 48, longitude: 7 }]);

    permission.state = 'denied';
    await ask();
    expect(found.pop()).toBeNull();

    permission.state = 'granted';
    await ask();
    expect(found).toHaveLength(2);
    locate(49, 8);
    await vi.advanceTimersByTimeAsync(0);
    expect(found[2]).toEqual({ latitude: 49, longitude: 8 });
    await ask();
    await vi.advanceTimersByTimeAsync(5000);
    expect(found[3]).toBeNull();
  });

  it('fails with the status when a text names no place', async () => {
    const { service, http } = start();
    const places = service.getLocationBySearchText('Atlantis');
    http.expectOne('/athletesvcs/places/geocode?address=Atlantis').flush(answer([]));
    await expect(places).rejects.toEqual({ results: [], status: 'ZERO_RESULTS' });
  });
});

it.each([
  [{ country: 'US', locality: 'Boulder', administrative_area_level_1: 'CO' }, 'Boulder, CO'],
  [{ country: 'US', locality: '', administrative_area_level_1: 'CO' }, 'CO, US'],
  [{}, ''],
])('labels %j as "%s"', (parts, label) => {
  const address_components = Object.entries(parts).map(([type, name]) => ({
    types: [type],
    short_name: name,
    long_name: name,
  }));
  expect(formatShortPlaceLabel({ address_components })).toBe(label);
});
