import { TestBed } from '@angular/core/testing';
import { DialogService } from '#core/dialogs/dialog.service';
import { answer, setUp } from '#core/testing';
import { ResendCommunityPopupComponent } from './resend-community-popup.component';

it('stays open with the reason when the invitation fails, and closes once it is sent', () => {
  const { http, signInAthlete } = setUp();
  signInAthlete();
  TestBed.inject(DialogService).open(ResendCommunityPopupComponent);
  const button = () => {
    TestBed.tick();
    return document.querySelector<HTMLButtonElement>('resend-community-popup .btn-primary');
  };
  const resend = () => {
    button()!.click();
    expect(button()!.getAttribute('aria-disabled')).toBe('true');
    return http.expectOne('/athletesvcs/social/circle/invite/single');
  };

  const first = resend();
  expect(first.request.body).toEqual({ memberId: 12, resend: true });
  first.flush({ body: { response: [{ msg: 'Already a member.' }] } }, { status: 400, statusText: 'Bad Request' });
  TestBed.tick();
  expect(document.body.textContent).toContain('Already a member.');

  resend().flush(answer({}));
  expect(button()).toBeNull();
});
