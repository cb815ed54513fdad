import { TestBed } from '@angular/core/testing';
import { setUp } from '#core/testing';
import { LeftRightArrowChangeValueComponent } from './left-right-arrow-change-value.component';

async function stepper(inputs: Record<string, unknown>) {
  setUp();
  const fixture = TestBed.createComponent(LeftRightArrowChangeValueComponent);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const part = (index: number) => (fixture.nativeElement as HTMLElement).children[index] as HTMLInputElement;
  return { fixture, part, told: [] as string[], widget: fixture.componentInstance };
}

it.each([
  [5400, '1:30'],
  [2700, '0:45'],
  [null, '--:--'],
])('shows %s seconds as %s', async (displayValue, text) => {
  const { part } = await stepper({ ctrlType: 'TIME', displayValue });
  expect(part(1).textContent?.trim()).toBe(text);
});

it('reports only the steps that are allowed', async () => {
  const { widget, part, told } = await stepper({ displayValue: 1, isEnabledPreviousButton: false });
  widget.onDecrementValue.subscribe(() => told.push('less'));
  widget.onIncrementValue.subscribe(() => told.push('more'));
  for (const index of [0, 2]) part(index).click();
  expect(told).toEqual(['more']);
});

it('reports a typed time, and keeps it in the field until that is left', async () => {
  const { fixture, widget, part, told } = await stepper({ ctrlType: 'TIME', displayValue: 2700 });
  widget.onChangeInputValue.subscribe((text) => told.push(text));
  widget.editEnded.subscribe(() => told.push('left'));
  part(1).click();
  await fixture.whenStable();
  expect(part(1).value).toBe('00:45');

  part(1).value = '01:30';
  part(1).dispatchEvent(new Event('input'));
  fixture.componentRef.setInput('displayValue', 600);
  await fixture.whenStable();
  expect(part(1).value).toBe('01:30');
  part(1).dispatchEvent(new Event('blur'));
  expect(told).toEqual(['01:30', 'left']);
});
