import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { form, FormField } from '@angular/forms/signals';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { MAPS, type Maps } from '#core/outside/maps';
import type { Place, PlacePrediction } from '#core/position/place.records';
import { setUp } from '#core/testing';
import { AutoCompleteSearchService } from './auto-complete-search.service';
import { faultsOf, type GeoAutocompleteSettings, type GeoPlace, workingSettings } from './geo-settings';
import { HvGeoAutocompleteComponent } from './hv-geo-autocomplete.component';

@Component({
  imports: [HvGeoAutocompleteComponent, FormField],
  template: `<lib-hv-geo-autocomplete [formField]="place" [userSettings]="settings()" />`,
})
class Host {
  readonly place = form(signal<GeoPlace | null>(null));
  readonly settings = signal<GeoAutocompleteSettings>({});
}

const prediction = (name: string): PlacePrediction => ({ place_id: name, description: name });

function show(settings: GeoAutocompleteSettings = {}) {
  const suggest = vi.fn<Maps['suggest']>(async ({ input }) => [prediction(input)]);
  const details = async (id: string) => ({ place_id: id, formatted_address: `${id}, Earth` }) as Place;
  const { http } = setUp({ provide: MAPS, useValue: { suggest, details } });
  const { componentInstance: host, nativeElement } = TestBed.createComponent(Host);
  host.settings.set({ showCurrentLocation: false, ...settings });
  TestBed.tick();

  const field = (nativeElement as HTMLElement).querySelector('input')!;
  const rows = () => [...document.querySelectorAll<HTMLElement>('[role=option]')];
  const settle = async (ms = 0) => {
    await vi.advanceTimersByTimeAsync(ms);
    TestBed.tick();
  };
  return {
    control: host.place(),
    field,
    http,
    settle,
    suggest,
    listed: () => rows().map(({ textContent }) => textContent.trim()),
    async type(text: string) {
      field.value = text;
      field.dispatchEvent(new Event('input'));
      await settle();
    },
    async chooseFirst() {
      rows()[0]!.click();
      await settle();
    },
    async leave() {
      field.dispatchEvent(new KeyboardEvent('keyup', { key: 'Tab' }));
      field.dispatchEvent(new Event('blur'));
      field.dispatchEvent(new FocusEvent('focusout', { bubbles: true }));
      await settle(500);
    },
  };
}

describe('the place search', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it('joins the lists of its filters, and ignores a late answer for an older text', async () => {
    const { suggest, type, listed, settle } = show({ geoTypes: ['(regions)', '(cities)'] });
    suggest.mockImplementation(({ input, types }) => {
      const names = input === 'B' ? ['Bonn'] : types?.[0] === '(regions)' ? ['Bavaria', 'Basel'] : ['Bath', 'Basel'];
      return new Promise((resolve) => setTimeout(() => resolve(names.map(prediction)), input === 'B' ? 200 : 10));
    });
    await type('B');
    await type('Ba');
    await settle(300);
    expect(listed()).toEqual(['Bavaria', 'Basel', 'Bath']);
  });

  it('keeps a place when the field is only passed through, and drops it for a text never chosen', async () => {
    const { control, field, type, chooseFirst, leave } = show();
    await type('Bern');
    await chooseFirst();
    await leave();
    expect([control.value()?.description, control.touched()]).toEqual(['Bern, Earth', true]);

    await type('Ber');
    await leave();
    expect([control.value(), field.value]).toEqual([null, 'Ber']);
  });

  it('is emptied by its form', async () => {
    const { control, field, type, chooseFirst, settle } = show();
    await type('Bern');
    await chooseFirst();
    control.reset(null);
    await settle();
    expect(field.value).toBe('');
  });

  it('keeps the latest searches, each once', async () => {
    const { type, chooseFirst } = show({ recentStorageName: 'towns', noOfRecentSearchSave: 3 });
    for (const name of ['A', 'B', 'C', 'B', 'D']) {
      await type(name);
      await chooseFirst();
    }
    const recent = TestBed.inject(AutoCompleteSearchService).getRecentList('towns');
    expect(recent.map(({ place_id }) => place_id)).toEqual(['D', 'B', 'C']);
  });

  it("asks a host's own server, and follows the keys to its list", async () => {
    const { http, type, listed, settle } = show({
      useGoogleGeoApi: false,
      geoPredictionServerUrl: '/suggest',
      geoLatLangServiceUrl: '/at',
      geoLocDetailServerUrl: '/detail',
      serverResponseListHierarchy: ['data', 'list'],
    });
    await type('Ulm');
    http.expectOne('/suggest?query=Ulm').flush({ data: { list: [prediction('Ulm')] } });
    await settle();
    expect(listed()).toEqual(['Ulm']);
  });

  it.each<[GeoAutocompleteSettings, number]>([
    [{ geoRadius: 500 }, 1],
    [{ geoRadius: 500, geoLocation: [48, 8] }, 0],
    [{ geoLocation: null }, 0],
    [{ useGoogleGeoApi: false, geoPredictionServerUrl: '/suggest' }, 2],
  ])('finds in %j this many faults: %i', (settings, count) => {
    expect(faultsOf(workingSettings(settings))).toHaveLength(count);
  });
});
