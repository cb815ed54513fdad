import { TestBed } from '@angular/core/testing';
import { answer, refusal, setUp } from '#core/testing';
import { ToastService } from '#core/toast/toast.service';
import { InstallPopupComponent } from './install-popup.component';

function visit(): () => HTMLButtonElement | null {
  const { nativeElement } = TestBed.createComponent(InstallPopupComponent);
  return () => {
    TestBed.tick();
    return nativeElement.querySelector('button');
  };
}

describe('the install hint', () => {
  afterEach(() => vi.unstubAllGlobals());

  it.each<[number, object, boolean]>([
    [575, { mobileFirstLogin: true }, true],
    [576, { mobileFirstLogin: true }, false],
    [390, { mobileFirstLogin: true, downloadMessageDismissed: true }, false],
    [390, {}, false],
    [390, { mobileFirstLogin: 'false' }, false],
    [390, { mobileFirstLogin: 'true', downloadMessageDismissed: 'false' }, true],
  ])('at %d pixels, for %j, shows: %s', (width, profile, shows) => {
    vi.stubGlobal('innerWidth', width);
    setUp().signInAthlete(profile);
    expect(!!visit()()).toBe(shows);
  });

  it.each(['display-mode', 'navigator.standalone'])('is not shown once installed, as %s tells', (sign) => {
    vi.stubGlobal('innerWidth', 390);
    if (sign === 'display-mode') vi.stubGlobal('matchMedia', (query: string) => ({ matches: query.includes(sign) }));
    else vi.stubGlobal('navigator', { userAgent: 'iPhone', standalone: true });
    setUp().signInAthlete({ mobileFirstLogin: true });
    expect(visit()()).toBeNull();
  });

  it.each([
    ['iPhone', 5, 'iPhone'],
    // An iPad.
    ['Macintosh', 5, 'iPhone'],
    ['Macintosh', 0, 'Android'],
  ])('gives a %s with %d touch points the steps for %s', (userAgent, maxTouchPoints, platform) => {
    vi.stubGlobal('innerWidth', 390);
    vi.stubGlobal('navigator', { userAgent, maxTouchPoints });
    setUp().signInAthlete({ mobileFirstLogin: true });
    const { nativeElement } = TestBed.createComponent(InstallPopupComponent);
    TestBed.tick();
    expect(nativeElement.textContent).toContain(`on your ${platform}`);
  });

  it('stays when its dismissal is refused, and is gone for good once it is taken', () => {
    vi.stubGlobal('innerWidth', 390);
    const { http, signInAthlete } = setUp();
    signInAthlete({ mobileFirstLogin: true });
    const button = visit();
    const dismiss = (reply: object) => {
      button()!.click();
      http.expectOne(({ url }) => url.endsWith('/12/download-message-dismissed')).flush(reply);
    };

    dismiss(refusal('No'));
    expect(TestBed.inject(ToastService).shown()?.kind).toBe('error');
    dismiss(answer('success'));
    expect(button()).toBeNull();
    expect(visit()()).toBeNull();
  });
});
