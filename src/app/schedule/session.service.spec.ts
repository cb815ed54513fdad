import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { expect, it } from 'vitest';
import { setUp } from '#core/testing';
import { SessionService } from './session.service';

it.each([
  ['attachment; filename="easy ride.fit"', 'easy ride.fit'],
  ['attachment; filename=ride.fit; size=3', 'ride.fit'],
  ['attachment; filename="../../app\\ride.fit"', 'ride.fit'],
  ['attachment', 'workout.fit'],
])('names the file of %s', async (header, name) => {
  const { http } = setUp();
  const file = firstValueFrom(TestBed.inject(SessionService).exportWorkout(1, 'fit'));
  http.expectOne(() => true).flush(new Blob(['x']), { headers: { 'Content-Disposition': header } });
  expect((await file).fileName).toBe(name);
});
