import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { CustomTooltipDirective } from './custom-tooltip.directive';
import type { TooltipOptions } from './tooltip-options';

@Component({
  imports: [CustomTooltipDirective],
  template: `
    <button [customTooltip]="text()" [options]="options()" [isOpen]="open()" (events)="events.push($event)">A</button>
    <button (click)="presses = presses + 1">B</button>
  `,
})
class Host {
  readonly text = signal('Hint');
  readonly options = signal<Partial<TooltipOptions>>({});
  readonly open = signal<boolean | undefined>(undefined);
  readonly events: string[] = [];
  presses = 0;
}

/** Waits, and returns the text of the tooltip that is visible then. */
function shownAfter(milliseconds: number): string | undefined {
  TestBed.tick();
  vi.advanceTimersByTime(milliseconds);
  TestBed.tick();
  return document.querySelector('.tooltip-show')?.textContent.trim();
}

function place(options: Partial<TooltipOptions> = {}) {
  const fixture = TestBed.createComponent(Host);
  fixture.componentInstance.options.set(options);
  TestBed.tick();
  const [element, other] = fixture.nativeElement.querySelectorAll('button') as [HTMLElement, HTMLElement];
  const send = (type: string) => element.dispatchEvent(new Event(type));
  return { fixture, host: fixture.componentInstance, element, other, send };
}

describe('customTooltip', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it('describes its element from the hover until it has faded out', () => {
    const { host, element, send } = place();
    send('mouseenter');
    expect(shownAfter(300)).toBe('Hint');
    expect(element.getAttribute('aria-describedby')).toBe(document.querySelector('[role=tooltip]')!.id);

    send('mouseleave');
    expect(shownAfter(99)).toBe('Hint');
    expect(shownAfter(301)).toBeUndefined();
    expect(host.events).toEqual(['show', 'shown', 'hide', 'hidden']);
    expect(element.hasAttribute('aria-describedby')).toBe(false);
  });

  it('never comes for a pointer that left during the delay, and stays for one that came back', () => {
    const { send } = place({ delay: 500 });
    ['mouseenter', 'mouseleave'].forEach(send);
    expect(shownAfter(600)).toBeUndefined();

    send('mouseenter');
    shownAfter(500);
    ['mouseleave', 'mouseenter'].forEach(send);
    expect(shownAfter(1000)).toBe('Hint');
  });

  it('on a click stays until the next click, which reaches nothing else', () => {
    const { host, element, other } = place({ trigger: 'click' });
    element.click();
    expect(shownAfter(9000)).toBe('Hint');
    other.click();
    expect([shownAfter(0), host.presses]).toEqual([undefined, 0]);
    other.click();
    expect(host.presses).toBe(1);
  });

  it('on a click with a hide delay goes by itself', () => {
    place({ trigger: 'click', 'hide-delay': 2000 }).element.click();
    expect([shownAfter(3999), shownAfter(1)]).toEqual(['Hint', undefined]);
  });

  it('opens on demand even where hover shows nothing, unless that is taken back in time', () => {
    const { host, send } = place({ display: false });
    send('mouseenter');
    host.open.set(true);
    expect(shownAfter(299)).toBeUndefined();
    host.open.set(false);
    expect(shownAfter(100)).toBeUndefined();
    host.open.set(true);
    expect(shownAfter(300)).toBe('Hint');
  });

  it('shows an error at once, follows its message and goes with its element', () => {
    const { fixture, host } = place({ 'tooltip-type': 'error' });
    for (const message of ['Too high', '', 'Too low']) {
      host.text.set(message);
      expect(shownAfter(0)).toBe(message || undefined);
    }
    fixture.destroy();
    expect(document.querySelector('custom-tooltip')).toBeNull();
  });
});
