import { Component, computed, inject, output, signal } from '@angular/core';
import { DropdownMenuComponent } from '#library/dropdown/dropdown-menu.component';
import { AddSessionDetailsComponent } from './add-session-details.component';
import {
  type ApplicationSessionType,
  ATHLETE_SESSION_DISCIPLINE_TYPES,
  type AthleteSessionType,
  kindsFor,
} from './coach-session-type-options';
import { SessionDraft } from './session-draft';

/** The wizard's first step: the discipline, the kind of session and its main details. */
@Component({
  selector: 'app-coach-plan-add-session',
  imports: [AddSessionDetailsComponent, DropdownMenuComponent],
  template: `
    @if (!draft.isEditMode()) {
      <lib-dropdown-menu
        defaultLabel="Select Discipline"
        [items]="disciplines"
        [value]="draft.athleteSessionType()"
        (valueChange)="chooseDiscipline($event)"
      />
      <lib-dropdown-menu
        outlined
        defaultLabel="Select Session Type"
        [items]="kinds()"
        [disabled]="!draft.athleteSessionType()"
        [value]="draft.applicationSessionType()"
        (valueChange)="chooseKind($event)"
      />
    }
    @if (draft.applicationSessionType(); as kind) {
      @if (isShowSessionDetails()) {
        <!-- Another kind starts without the marks and requests of the former. -->
        @for (each of [kind]; track each) {
          <app-add-session-details (onAddingSessionDetails)="onSessionDetails.emit()" />
        }
      } @else {
        <button type="button" class="btn btn-primary" (click)="isShowSessionDetails.set(true)">Next</button>
      }
    }
  `,
  styleUrl: './step.css',
})
export class CoachPlanAddSessionComponent {
  protected readonly draft = inject(SessionDraft);

  readonly onSessionDetails = output();

  protected readonly disciplines = ATHLETE_SESSION_DISCIPLINE_TYPES;
  protected readonly kinds = computed(() => kindsFor(this.draft.athleteSessionType()));
  protected readonly isShowSessionDetails = signal(!!this.draft.applicationSessionType());

  protected chooseDiscipline(discipline: AthleteSessionType): void {
    if (discipline === this.draft.athleteSessionType()) return;
    this.draft.choose(discipline);
    this.isShowSessionDetails.set(false);
  }

  protected chooseKind(kind: ApplicationSessionType): void {
    if (kind !== this.draft.applicationSessionType()) this.draft.choose(this.draft.athleteSessionType(), kind);
  }
}
