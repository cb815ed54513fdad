import { TestBed } from '@angular/core/testing';
import { DialogService } from '#core/dialogs/dialog.service';
import { setUp } from '#core/testing';
import { emailConfirmationModal } from './email-verification-modal.component';

it('names the address as plain text, and closes by its button', () => {
  setUp();
  emailConfirmationModal(TestBed.inject(DialogService), '<b>nora</b>@example.com');
  TestBed.tick();

  const dialog = document.querySelector('lib-email-verification-modal')!;
  expect(dialog.textContent).toContain('We sent an email to <b>nora</b>@example.com.');
  dialog.querySelector('button')!.click();
  expect(dialog.isConnected).toBe(false);
});
