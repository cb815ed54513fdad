import { Component, input, linkedSignal, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { LeftRightArrowChangeValueComponent } from '#library/stepper/left-right-arrow-change-value.component';
import { levelNamed, perDiscipline, VOLUME_DISCIPLINES, type VolumeLevel } from '../../weekly-volume';
import type { VolumeDiscipline } from '../../weekly-volume.records';
import { DisciplineDiscComponent } from '../discipline-disc.component';
import { VolumeRangePipe, type VolumeStatus } from './volume-range.pipe';

/** The dialog for choosing an exact number of sessions a week for each discipline. */
@Component({
  selector: 'app-fixed-sessions-volume',
  imports: [DisciplineDiscComponent, IconComponent, LeftRightArrowChangeValueComponent, TranslatePipe, VolumeRangePipe],
  template: `
    <h2 class="visually-hidden">{{ 'preferences.sessions.fixedSessions' | translate }}</h2>
    <div class="split">
      @for (discipline of disciplines; track discipline) {
        @let counter = counters()[discipline];
        @let name = 'sessionType.' + discipline | translate;
        <section>
          <h3>{{ name }}</h3>
          <app-discipline-disc [discipline]="discipline" />
          <lib-left-right-arrow-change-value
            buttons="signs"
            [ariaLabel]="name"
            [isEditable]="false"
            [displayValue]="counter | volumeRange"
            [isEnabledPreviousButton]="counter.volumeTrainingCount > bounds[discipline].lower"
            [isEnableNextButton]="counter.volumeTrainingCount < bounds[discipline].upper"
            (onDecrementValue)="step(discipline, -1)"
            (onIncrementValue)="step(discipline, 1)"
          />
          <b class="small">{{ counter.volumeLabel | translate }}</b>
          <button
            type="button"
            class="btn btn-icon"
            [attr.aria-label]="'preferences.sessions.reset' | translate: { name }"
            (click)="reset(discipline)"
          >
            <svg appIcon="restore" />
          </button>
        </section>
      }
    </div>
    <p class="small">{{ 'preferences.sessions.fixedSessionRecommendedMsg' | translate }}</p>
    <div class="notice is-warning">
      <svg appIcon="alert-triangle" />{{ 'preferences.sessions.fixedSessionWarning' | translate }}
    </div>
    <footer>
      <button type="button" class="btn btn-primary" (click)="confirm()">
        {{ 'preferences.schedule.iUnderstand' | translate }}
      </button>
    </footer>
    <button type="button" class="btn btn-block" (click)="displayModal().hide()">
      <u>{{ 'action.goBack' | translate }}</u>
    </button>
  `,
  styles: `
    section {
      display: grid;
      justify-items: center;
      gap: var(--s2);
    }
    h3 {
      font: var(--type-small);
      font-weight: 650;
      text-transform: uppercase;
    }
    section > lib-left-right-arrow-change-value {
      flex-direction: column-reverse;
      width: 64px;
      font: var(--type-h2);
    }
    :host > p,
    .notice {
      margin-top: var(--s3);
      text-align: left;
    }
    :host > footer > .btn.btn-primary {
      flex: 1;
    }
  `,
})
export class FixedSessionsVolumeComponent {
  readonly swimTrainingPreference = input.required<VolumeLevel>();
  readonly bikeTrainingPreference = input.required<VolumeLevel>();
  readonly runTrainingPreference = input.required<VolumeLevel>();
  readonly displayModal = input.required<DisplayModal>();
  readonly fixedSessionsVolumeChanges = output<Record<VolumeDiscipline, VolumeStatus>>();

  protected readonly disciplines = VOLUME_DISCIPLINES;
  protected readonly bounds = perDiscipline((discipline) => levelNamed(discipline, 'fixed').range);
  protected readonly counters = linkedSignal(() => perDiscipline((discipline) => this.openedWith(discipline)));

  protected step(discipline: VolumeDiscipline, by: 1 | -1): void {
    const counter = this.counters()[discipline];
    this.set(discipline, { ...counter, volumeLabel: 'Fixed', volumeTrainingCount: counter.volumeTrainingCount + by });
  }

  protected reset(discipline: VolumeDiscipline): void {
    this.set(discipline, this.openedWith(discipline));
  }

  protected confirm(): void {
    this.fixedSessionsVolumeChanges.emit(this.counters());
    this.displayModal().hide();
  }

  private openedWith(discipline: VolumeDiscipline): VolumeStatus {
    const row = this[`${discipline}TrainingPreference`]();
    return { initialStage: row, volumeLabel: row.label, volumeTrainingCount: row.fixedLevel || row.range.lower };
  }

  private set(discipline: VolumeDiscipline, counter: VolumeStatus): void {
    this.counters.update((counters) => ({ ...counters, [discipline]: counter }));
  }
}
