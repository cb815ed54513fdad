import { Component, inject, signal } from '@angular/core';
import { Saving } from '#core/http/saving';
import { AdminMemberService } from '#core/profile/admin-member.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { SaveErrorComponent } from '#library/field/save-error.component';

/** Lets the member request the removal of the account and its data. */
@Component({
  selector: 'app-remove-data',
  imports: [BusyButtonComponent, SaveErrorComponent],
  template: `
    @if (isShowingDeleteConfirmation()) {
      <p>
        If you are requesting to remove your data and account record, please make your request by confirming below. Once
        requested, please allow 5-7 business days for removal of account.
      </p>
    } @else {
      <button type="button" class="btn btn-link" (click)="toggleAccountDeleteConfirmation()">Remove My Data</button>
    }
    @if (isShowingDeleteConfirmation() || isDeleteRequested()) {
      <p class="small muted" role="status">Once requested please allow 5-7 business days for full removal of account</p>
    }
    @if (isShowingDeleteConfirmation()) {
      <lib-save-error [saving]="saving" />
      <div class="row">
        <button type="button" class="btn btn-danger" [libBusy]="saving.pending()" (click)="requestAccountDeletion()">
          Confirm
        </button>
        <button
          type="button"
          class="btn btn-default"
          [disabled]="saving.pending()"
          (click)="toggleAccountDeleteConfirmation()"
        >
          Cancel
        </button>
      </div>
    }
  `,
  styles: '.btn-link { justify-self: start; }',
  host: { class: 'card form', lang: 'en' },
})
export class RemoveDataComponent {
  private readonly members = inject(AdminMemberService);
  private readonly session = inject(LocalstorageService);

  protected readonly isShowingDeleteConfirmation = signal(false);
  protected readonly isDeleteRequested = signal(false);
  protected readonly saving = new Saving();

  protected toggleAccountDeleteConfirmation(): void {
    this.saving.clear();
    this.isShowingDeleteConfirmation.update((isShowing) => !isShowing);
  }

  protected requestAccountDeletion(): void {
    this.saving.run(() => this.members.requestAccountDeletion(this.session.getMemberId()!), {
      done: (answer) => {
        if (answer !== 'success') return;
        this.isShowingDeleteConfirmation.set(false);
        this.isDeleteRequested.set(true);
      },
    });
  }
}
