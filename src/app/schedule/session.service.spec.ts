import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { expect, it } from 'vitest';
import { refusal, setUp } from '#core/testing';
import { SessionService } from './session.service';

it.each([
  ['attachment; filename="easy ride.fit"', 'easy ride.fit'],
  ['attachment; filename=ride.fit; size=3', 'ride.fit'],
  ['attachment; filename="../../app\\ride.fit"', 'ride.fit'],
])('names the file of %s', async (header, name) => {
  const { http } = setUp();
  const file = firstValueFrom(TestBed.inject(SessionService).exportWorkout(1, 'fit'));
  http.expectOne(() => true).flush(new Blob(['x']), { headers: { 'Content-Disposition': header } });
  expect((await file).fileName).toBe(name);
});

it.each([
  ['names no file', 'x', {}],
  ['is empty', '', { 'Content-Disposition': 'attachment; filename=ride.fit' }],
  ['refuses', JSON.stringify(refusal('No.')), { 'Content-Disposition': 'attachment; filename=ride.fit' }],
])('gives no file for an answer that %s', async (_, content, headers) => {
  const { http } = setUp();
  const file = firstValueFrom(TestBed.inject(SessionService).exportWorkout(1, 'fit'));
  http.expectOne(() => true).flush(new Blob([content]), { headers });
  await expect(file).rejects.toBeDefined();
});
