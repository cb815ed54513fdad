import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { defer, type Observable, of, tap, throwError } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { setUp } from '../testing';
import { EditedRecord } from './edited-record';
import { saveEdits } from './save-edits';
import { Saving } from './saving';

interface Bike {
  name: string;
  weight: number | string;
  colour?: string;
}

/** The stored record, and whether the back end answers. */
let stored: Bike;
let isOnline: boolean;
const told = vi.fn();
const meanwhile = vi.fn();

@Component({ template: '' })
class ScreenComponent {
  readonly chosen = signal(1);
  readonly saving = new Saving();
  readonly bike = new EditedRecord<Bike>({
    of: this.chosen,
    read: () => defer(() => (isOnline ? of({ ...stored }) : throwError(() => new Error('Offline')))),
    save: (bike) => defer(() => of((stored = bike))).pipe(tap(meanwhile)),
    failed: told,
  });
}

function open() {
  setUp();
  [stored, isOnline] = [{ name: 'Old', weight: 8 }, true];
  told.mockClear();
  meanwhile.mockReset();
  const fixture = TestBed.createComponent(ScreenComponent);
  const { bike, saving } = fixture.componentInstance;
  const edit = (edits: Partial<Bike>) => bike.draft.update((draft) => ({ ...draft!, ...edits }));
  const save = () => new Promise((done) => saving.run(() => bike.save(), { done }));
  const seeAgain = () => window.dispatchEvent(new Event('focus'));
  return { fixture, bike, edit, save, seeAgain };
}

it('saves the edits alone, and goes on following what others change', async () => {
  const { bike, edit, save, seeAgain } = open();
  await vi.waitFor(() => expect(bike.stored()).toEqual({ name: 'Old', weight: 8 }));
  edit({ name: 'New', weight: '8', colour: '' });
  stored = { name: 'Old', weight: 9, colour: 'red' };
  await save();
  expect([stored, bike.stored(), bike.draft()]).toEqual(Array(3).fill({ name: 'New', weight: 9, colour: 'red' }));

  edit({ colour: 'blue' });
  stored = { ...stored, name: 'Renamed' };
  seeAgain();
  await vi.waitFor(() => expect(bike.draft()).toEqual({ name: 'Renamed', weight: 9, colour: 'blue' }));
  bike.cancel();
  expect(bike.draft()).toEqual(stored);
});

it('takes what is set back during the save for an edit', async () => {
  const { bike, edit, save } = open();
  await vi.waitFor(() => expect(bike.stored()).toBeDefined());
  edit({ name: 'New' });
  meanwhile.mockImplementationOnce(() => edit({ name: 'Old' }));
  await save();
  expect([stored.name, bike.draft()!.name, bike.isEdited()]).toEqual(['New', 'Old', true]);
  await save();
  expect([stored.name, bike.isEdited()]).toEqual(['Old', false]);
});

it('keeps the edits of one record out of the next', async () => {
  const { fixture, bike, edit } = open();
  await vi.waitFor(() => expect(bike.stored()).toBeDefined());
  edit({ name: 'New' });
  stored = { name: 'Next', weight: 7 };
  fixture.componentInstance.chosen.set(2);
  await vi.waitFor(() => expect(bike.stored()).toEqual(stored));
  expect(bike.draft()).toEqual(stored);
});

it('tells a failed reading once, and tries again by itself', async () => {
  const { bike, seeAgain, save } = open();
  isOnline = false;
  await vi.waitFor(() => expect(bike.hasFailed()).toBe(true));
  seeAgain();
  void save();
  isOnline = true;
  seeAgain();
  await vi.waitFor(() => expect(bike.stored()).toEqual({ name: 'Old', weight: 8 }));
  expect(told).toHaveBeenCalledOnce();
});

it('saves what was edited although the screen has gone', async () => {
  const { fixture, bike, edit } = open();
  await vi.waitFor(() => expect(bike.stored()).toBeDefined());
  edit({ name: 'New' });
  fixture.destroy();
  bike.save().subscribe();
  expect(stored.name).toBe('New');
});

it('sets back in the store what was saved without an answer', () => {
  const before: Bike = { name: 'Old', weight: 8 };
  stored = before;
  const save = (edited: Bike, answer: Observable<unknown>) =>
    saveEdits(
      defer(() => of(stored)),
      before,
      edited,
      (bike) => {
        stored = bike;
        return answer;
      },
    ).subscribe({ error: () => undefined });
  save(
    { ...before, name: 'New' },
    throwError(() => new Error('Lost')),
  );
  stored = { ...stored, weight: 9 };
  save({ ...before }, of(null));
  expect(stored).toEqual({ name: 'Old', weight: 9 });
});
