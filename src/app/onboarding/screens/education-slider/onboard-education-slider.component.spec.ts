import { TestBed } from '@angular/core/testing';
import { setUp } from '#core/testing';
import { OnboardEducationSliderComponent } from './onboard-education-slider.component';

function open(inputs: Record<string, string> = {}) {
  setUp();
  const fixture = TestBed.createComponent(OnboardEducationSliderComponent);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  fixture.detectChanges();
  const page: HTMLElement = fixture.nativeElement;
  const indicators = [...page.querySelectorAll<HTMLElement>('.indicators > button')];
  const slideAfter = (ms: number) => {
    vi.advanceTimersByTime(ms);
    fixture.detectChanges();
    return indicators.findIndex((one) => one.getAttribute('aria-current') === 'true');
  };
  const drag = (by: number) => {
    page.querySelector('.carousel')!.dispatchEvent(new MouseEvent('mousedown', { clientX: 200 }));
    page.querySelector('.carousel')!.dispatchEvent(new MouseEvent('mouseup', { clientX: 200 + by }));
  };
  return { page, indicators, slideAfter, drag };
}

beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('moves on every five seconds, and stays on the last slide', () => {
  const { slideAfter } = open();
  expect([4999, 1, 5000, 5000, 20_000].map(slideAfter)).toEqual([0, 1, 2, 3, 3]);
});

it('stops for good at a swipe that moves nothing, and goes past neither end', () => {
  const { slideAfter, drag, indicators } = open();
  drag(100);
  expect(slideAfter(20_000)).toBe(0);
  drag(-100);
  expect(slideAfter(20_000)).toBe(1);
  indicators[3]!.click();
  drag(-100);
  expect(slideAfter(0)).toBe(3);
});

it('stands still for who wants less motion', () => {
  vi.stubGlobal('matchMedia', () => ({ matches: true }));
  expect(open().slideAfter(20_000)).toBe(0);
});

it.each([
  ['', 'Korvidvalkor'],
  ['{broken', 'Korvid'],
  ['{"team":"brindle","isTeam":true}', 'Welcome to Team BrindlePowered by Korvid'],
])('takes its branding from the settings %j', (specialCoachSettings, shown) => {
  const { page } = open({ specialCoachSettings, logoEditionType: 'valkor' });
  expect(page.querySelector('.brand lib-team-logo-component')!.textContent).toBe(shown);
});
