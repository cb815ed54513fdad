import { TestBed } from '@angular/core/testing';
import { setUp } from '#core/testing';
import { OnboardSharedService } from '#sign-in/onboard-shared.service';
import { OnboardCompletingRegistrationComponent } from './onboard-completing-registration.component';

afterEach(() => vi.useRealTimers());

/** Returns what the panel shows in each period of three seconds, and how it ends. */
function run(isRunQor: boolean, resultAtSecond: number, hasWorked: boolean): string {
  setUp();
  vi.useFakeTimers();
  const fixture = TestBed.createComponent(OnboardCompletingRegistrationComponent);
  const seen: string[] = [];
  let end = '';
  fixture.componentRef.setInput('isRunQor', isRunQor);
  fixture.componentRef.setInput('qorScore', { swim: 44, bike: 67, run: 58 });
  fixture.componentRef.setInput('displayModal', { hide: () => (end = 'hidden') });
  fixture.componentInstance.onboardingComplete.subscribe(() => (end = 'complete'));
  setTimeout(() => TestBed.inject(OnboardSharedService).completeRegistrationAPI(hasWorked), resultAtSecond * 1000);

  const host: HTMLElement = fixture.nativeElement;
  while (!end && seen.length < 20) {
    fixture.detectChanges();
    const score = host.querySelector('.ring')?.textContent;
    seen.push(host.querySelector('.progress')!.getAttribute('aria-valuenow') + (score ? `(${score})` : ''));
    vi.advanceTimersByTime(3000);
  }
  return [...seen, end].join(' ');
}

it.each([
  [false, 5, true, '12 24(44) 36(67) 48(58) 60 72 85 100 complete'],
  [false, 30, true, '12 24(44) 36(67) 48(58) 60 72 85 85 85 85 100 complete'],
  [true, 1, true, '17 34(58) 51 68 84 100 complete'],
  [false, 10, false, '12 24(44) 36(67) 48(58) hidden'],
])('running only: %s, with a result at %i s that is %s', (isRunQor, second, hasWorked, expected) => {
  expect(run(isRunQor, second, hasWorked)).toBe(expected);
});
