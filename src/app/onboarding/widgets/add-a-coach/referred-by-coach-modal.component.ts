import { Component, inject, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DashboardService } from '#coaching/dashboard.service';
import type { DialogHandle, DialogService, DisplayModal } from '#core/dialogs/dialog.service';
import { Saving } from '#core/http/saving';
import { LocalstorageService } from '#core/session/localstorage.service';
import { BackArrowButtonComponent } from '#library/back-arrow-button/back-arrow-button.component';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { CoachSearchComponent, type FoundCoach } from './coach-search.component';

/** Lets the member name the coach who referred them. The caller must show the errors that this dialog emits. */
@Component({
  selector: 'lib-referred-by-coach-modal',
  imports: [BackArrowButtonComponent, BusyButtonComponent, CoachSearchComponent, DialogHeadComponent, TranslatePipe],
  template: `
    <lib-dialog-head (close)="leave()">
      @if (!isRunQor) {
        <lib-back-arrow-button (onBack)="displayPreviousModal()" />
      }
      <h2>{{ (isRunQor ? 'referCoach.addCoachReferral' : 'referCoach.addReferringCoach') | translate }}</h2>
    </lib-dialog-head>
    <div class="stack">
      <app-coach-search
        [placeholder]="'referCoach.enterNameNew' | translate"
        [waitMs]="300"
        [rowPill]="'referCoach.addCoach' | translate"
        [disabled]="saving.pending()"
        [busy]="saving.pending()"
        [(selectedCoach)]="selectedCoach"
        (searchFailed)="onError.emit($event)"
      />
      @if (selectedCoach(); as coach) {
        <button
          type="button"
          class="btn btn-primary btn-block"
          [libBusy]="saving.pending()"
          (click)="saveSelectedCoach(coach)"
        >
          {{ 'referCoach.addCoachButton' | translate }}
        </button>
      }
      <button type="button" class="btn btn-block" (click)="leave()">
        {{ 'referCoach.notReferredNew' | translate }}
      </button>
    </div>
  `,
  styles: `
    lib-dialog-head > lib-back-arrow-button {
      position: static;
      margin-left: calc(-1 * var(--s3));
    }
    h2 {
      flex: 1;
    }
  `,
})
export class ReferredByCoachModalComponent {
  readonly displayModal = input<DisplayModal>();
  readonly onSave = output();
  /** Emits the cause when a search or the save has failed. */
  readonly onError = output<unknown>();
  readonly onBack = output();
  readonly saving = new Saving();

  private readonly dashboardService = inject(DashboardService);

  protected readonly isRunQor = inject(LocalstorageService).isRunQor();
  protected readonly selectedCoach = signal<FoundCoach | undefined>(undefined);

  protected saveSelectedCoach({ coachId }: FoundCoach): void {
    this.saving.run(() => this.dashboardService.saveReferringCoach(coachId), {
      done: () => {
        this.onSave.emit();
        this.displayModal()?.hide();
      },
      failed: (_text, cause) => this.onError.emit(cause),
    });
  }

  protected displayPreviousModal(): void {
    if (this.saving.pending()) return;
    // Emit before closing: the outputs of a closed dialog no longer work.
    this.onBack.emit();
    this.leave();
  }

  /** Closes the dialog, but not during a save: once closed, it couldn't tell the caller about the added coach. */
  protected leave(): void {
    if (!this.saving.pending()) this.displayModal()?.hide();
  }
}

export function referredByCoachModal(modalService: DialogService): DialogHandle<ReferredByCoachModalComponent> {
  return modalService.open(ReferredByCoachModalComponent, {
    animated: false,
    panelClass: 'new-style-modal',
    isBusy: ({ saving }) => saving.holds(),
  });
}
