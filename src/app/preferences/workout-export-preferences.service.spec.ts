import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { expect, it } from 'vitest';
import { setUp } from '#core/testing';
import { defaultExportPreferences } from './workout-export-preferences';
import { WorkoutExportPreferencesService } from './workout-export-preferences.service';

function save(typed: string) {
  const { http, signInAthlete } = setUp();
  signInAthlete();
  const preferences = Object.assign(defaultExportPreferences('SWIM'), { defaultPrependWUTime: typed, added: 1 });
  return {
    http,
    saving: TestBed.inject(WorkoutExportPreferencesService).saveWorkoutExportPreferences(preferences, 'SWIM'),
  };
}

it('sends typed minutes as a number, and unknown members unchanged', () => {
  const { http, saving } = save('120');
  saving.subscribe();
  const { request } = http.expectOne(({ url }) => url.endsWith('/workout-preferences/12/SWIM'));
  expect(request.body).toEqual({ ...defaultExportPreferences('SWIM'), defaultPrependWUTime: 120, added: 1 });
});

it.each(['abc', '1.5', '-3'])('sends nothing for "%s" minutes', async (typed) => {
  const { http, saving } = save(typed);
  await expect(firstValueFrom(saving)).rejects.toThrow(RangeError);
  http.verify();
});
