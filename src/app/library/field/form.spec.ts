import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { form, min, required } from '@angular/forms/signals';
import { Subject } from 'rxjs';
import { Saving } from '#core/http/saving';
import { refusal, setUp } from '#core/testing';
import { ToastService } from '#core/toast/toast.service';
import { FORM_PARTS } from './form-parts';
import { rule } from './rules';

@Component({
  imports: [FORM_PARTS],
  template: `
    <form [formRoot]="form" (submit)="save()">
      <lib-field label="Name" hint="As on the frame"><input [formField]="form.name" /></lib-field>
      <lib-field label="Gears"><input type="number" [formField]="form.gears" /></lib-field>
      <lib-save-error [saving]="saving" />
      <button [libBusy]="saving.pending()">Save</button>
    </form>
  `,
})
class BikeFormComponent {
  readonly form = form(signal({ gears: 0, name: '' }), (path) => {
    min(path.gears, 1);
    required(path.name);
    rule(path.name, (name) => name === 'Bike' && 'Too plain');
  });
  readonly saving = new Saving();
  readonly answer = new Subject<string>();
  readonly write = vi.fn(() => this.answer);
  readonly done = vi.fn();

  save(): void {
    this.saving.submit(this.form, this.write, { done: this.done });
  }
}

async function show(value?: { name: string; gears: number }) {
  setUp();
  const fixture = TestBed.createComponent(BikeFormComponent);
  const screen = fixture.componentInstance;
  const page: HTMLElement = fixture.nativeElement;
  if (value) screen.form().value.set(value);
  await fixture.whenStable();
  const press = () => (page.querySelector('button')!.click(), fixture.whenStable());
  return { fixture, screen, page, press, inputs: [...page.querySelectorAll('input')] };
}

const descriptionOf = (control: Element) =>
  (control.getAttribute('aria-describedby')?.split(' ') ?? []).map((id) => document.getElementById(id)!.textContent);

describe('a form', () => {
  it('keeps its errors back until it is sent, then ties them to the fields and focuses the first on the page', async () => {
    const { screen, inputs, press } = await show();
    expect(inputs.map((input) => input.labels![0]!.textContent)).toEqual(['Name', 'Gears']);
    expect(inputs.map(descriptionOf)).toEqual([['As on the frame'], []]);

    await press();
    expect(inputs.map(descriptionOf)).toEqual([
      ['As on the frame', 'This field is required'],
      ['Please enter 1 or more'],
    ]);
    expect(inputs[0]!.getAttribute('aria-invalid')).toBe('true');
    expect(document.activeElement).toBe(inputs[0]);
    expect(screen.write).not.toHaveBeenCalled();
  });

  it('shows the error of a field that was left, but not in the middle of a press', async () => {
    const { fixture, inputs } = await show({ name: 'Bike', gears: 0 });
    document.dispatchEvent(new Event('mousedown'));
    inputs[0]!.dispatchEvent(new Event('blur'));
    await fixture.whenStable();
    expect(descriptionOf(inputs[0]!)).not.toContain('Too plain');

    document.dispatchEvent(new Event('mouseup'));
    await fixture.whenStable();
    expect(inputs.map(descriptionOf)).toEqual([['As on the frame', 'Too plain'], []]);
  });

  it('writes once however often it is sent, and says why the write failed', async () => {
    const { fixture, screen, page, press } = await show({ name: 'Racer', gears: 22 });
    await press();
    screen.save();
    expect(screen.write.mock.calls).toEqual([[{ name: 'Racer', gears: 22 }]]);
    expect(page.querySelector('button')!.getAttribute('aria-busy')).toBe('true');

    screen.answer.error(refusal('The name is taken'));
    await fixture.whenStable();
    expect(page.querySelector('[role=alert]')!.textContent).toBe('The name is taken');
    expect(screen.saving.pending()).toBe(false);
    expect(screen.done).not.toHaveBeenCalled();
  });

  it('lets a write outlive its screen, and still tells of its failure', async () => {
    const { fixture, screen, press } = await show({ name: 'Racer', gears: 22 });
    await press();
    fixture.destroy();
    expect(screen.answer.observed).toBe(true);

    screen.answer.error(new Error('offline'));
    expect(TestBed.inject(ToastService).shown()?.text).toBe(
      'One of your changes was not saved. Something went wrong. Please try again later.',
    );
  });
});
