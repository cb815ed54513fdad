import { Component, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AddRaceStatus } from '#core/constants/app-constants';
import { DialogService } from '#core/dialogs/dialog.service';
import { RacesService } from '../../races.service';
import { AddRaceFlowComponent } from './add-race-flow.component';
import { OptimizedRacePlanModalComponent } from './progress/optimized-race-plan-modal.component';

/**
 * The dialog with the wizard for adding a race. While the race is being added, another dialog shows the progress. This
 * one is hidden meanwhile, but keeps what was entered, in case of a failure.
 */
@Component({
  selector: 'lib-add-race-flow-wrapper',
  imports: [AddRaceFlowComponent],
  template: '<lib-add-race-flow (close)="close.emit()" />',
  styles: ':host(.dialog) { padding-bottom: 0; text-align: left; }',
  host: { '[style.visibility]': 'isSubmitted() ? "hidden" : null' },
})
export class AddRaceFlowWrapperComponent {
  private readonly dialogs = inject(DialogService);

  /** Whether the wizard is part of Vantrix, the race-planning application. */
  readonly isVantrix = input(false);
  readonly close = output();

  protected readonly isSubmitted = signal(false);

  constructor() {
    inject(RacesService)
      .getAddRaceState()
      .pipe(takeUntilDestroyed())
      .subscribe(({ status }) => {
        this.isSubmitted.set(status === AddRaceStatus.SUBMITTED);
        if (status === AddRaceStatus.SUBMITTED) this.showProgress();
        if (status === AddRaceStatus.COMPLETED) this.close.emit();
      });
  }

  private showProgress(): void {
    const modalRef = this.dialogs.open(OptimizedRacePlanModalComponent, {
      inputs: { isVantrix: this.isVantrix() },
      isBusy: (progress) => !progress.isComplete(),
      dimsPage: false,
      animated: false,
    });
    modalRef.update({ modalRef });
  }
}
