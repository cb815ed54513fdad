import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { expect, it } from 'vitest';
import { AdminMemberService } from '#core/profile/admin-member.service';
import { setUp } from '#core/testing';
import { RemoveDataComponent } from './remove-data.component';

it.each([
  ['success', ['Remove My Data']],
  ['pending', ['Confirm', 'Cancel']],
])('after the answer "%s" to a removal request offers %j', async (answer, offered) => {
  setUp({ provide: AdminMemberService, useValue: { requestAccountDeletion: () => of(answer) } });
  const fixture = TestBed.createComponent(RemoveDataComponent);
  const buttons = () => [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')];
  for (const label of ['Remove My Data', 'Confirm']) {
    await fixture.whenStable();
    buttons()
      .find(({ textContent }) => textContent.trim() === label)!
      .click();
  }
  await fixture.whenStable();
  expect(buttons().map(({ textContent }) => textContent.trim())).toEqual(offered);
});
