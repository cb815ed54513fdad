import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { SwipeDirective } from './swipe.directive';

@Component({
  imports: [SwipeDirective],
  template: `<p
    swipe
    (next)="seen = 'next'"
    (previous)="seen = 'previous'"
    (up)="seen = 'up'"
    (down)="seen = 'down'"
  ></p>`,
})
class Host {
  seen = 'nothing';
}

afterEach(() => vi.useRealTimers());

it.each([
  [-31, 10, 500, 'next'],
  [-30, 0, 500, 'nothing'],
  [-31, 11, 500, 'nothing'],
  [80, 0, 100, 'previous'],
  [0, 80, 100, 'down'],
  [0, -100, 999, 'up'],
  [0, -100, 1000, 'nothing'],
])('a move of %d, %d in %d ms is %s', (x, y, milliseconds, swipe) => {
  vi.useFakeTimers();
  const fixture = TestBed.createComponent(Host);
  TestBed.tick();
  const touch = (type: string, clientX: number, clientY: number) =>
    fixture.nativeElement.firstChild.dispatchEvent(
      Object.assign(new Event(type), { touches: [{ clientX, clientY }], changedTouches: [{ clientX, clientY }] }),
    );

  touch('touchstart', 200, 200);
  vi.advanceTimersByTime(milliseconds);
  touch('touchend', 200 + x, 200 + y);

  expect(fixture.componentInstance.seen).toBe(swipe);
});
