import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { delayWhen, map } from 'rxjs';
import { DAILY_WORKOUT_ROUTE } from '#core/constants/routes';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { failureText } from '#core/http/failures';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { sameId } from '#core/ids';
import { TranslationService } from '#core/language/translation.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { DropdownMenuComponent } from '#library/dropdown/dropdown-menu.component';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { FieldComponent } from '#library/field/field.component';
import type { ShowSaved } from '#schedule/actions/action-runner';
import type { NewlyGenerated } from '#schedule/schedule-request.records';
import type { Id, ScheduledSession } from '#schedule/schedule.records';
import { calendarDayOf, disciplineIconOf, disciplineOf } from '#schedule/session-rules';
import { WeeklyService } from '#schedule/weekly.service';
import { assessmentFor, createPayload, SWIM_TEST } from './assessments';

/** The dialog that replaces a session with an assessment of the same discipline, and then opens the assessment. */
@Component({
  selector: 'lib-perform-assessment-modal',
  imports: [
    BusyButtonComponent,
    DialogHeadComponent,
    DropdownMenuComponent,
    FieldComponent,
    IconComponent,
    TranslatePipe,
  ],
  template: `
    <lib-dialog-head (close)="closeModal()">
      <span class="disc" [class]="discipline()"><svg [appIcon]="icon()" /></span>
      <h2>{{ 'lib.performAssessment.title' | translate }}</h2>
    </lib-dialog-head>
    <p>{{ currentAssessment().desc | translate }}</p>
    @let label = 'lib.performAssessment.assessmentType' | translate;
    @if (choices().length) {
      <lib-field [label]="label">
        <lib-dropdown-menu
          [items]="choices()"
          [defaultLabel]="'lib.performAssessment.selectAssessmentType' | translate"
          [(value)]="assessmentType"
        />
      </lib-field>
    } @else {
      <div class="field">
        <b>{{ label }}</b>
        <p>{{ 'performAssessment.swimCssTest' | translate }}</p>
      </div>
    }
    <footer>
      <button
        type="button"
        class="btn btn-primary"
        [class.runqor-btn]="isRunQor"
        [disabled]="!assessmentType()"
        [libBusy]="saving.pending()"
        (click)="onSaveAssessment()"
      >
        {{ 'lib.performAssessment.saveAndAddAssessment' | translate }}
      </button>
    </footer>
  `,
  styles: `
    .field {
      margin-top: var(--s4);
    }
    .runqor-btn:enabled {
      background: var(--success);
    }
  `,
})
export class PerformAssessmentModalComponent {
  readonly session = input.required<ScheduledSession>();
  readonly performAssessmentModal = input<DisplayModal>();
  readonly showSaved = input.required<ShowSaved>();

  private readonly weekly = inject(WeeklyService);
  private readonly messages = inject(MessagesService);
  private readonly router = inject(Router);
  private readonly translate = inject(TranslationService);

  protected readonly isRunQor = inject(LocalstorageService).isRunQor();
  protected readonly discipline = computed(() => disciplineOf(this.session()));
  protected readonly icon = computed(() => disciplineIconOf(this.session()));
  protected readonly currentAssessment = computed(() => assessmentFor(this.session()));
  protected readonly choices = computed(() =>
    this.currentAssessment().assessmentTypes.map(({ text, value }) => ({ text: this.translate.instant(text), value })),
  );
  protected readonly assessmentType = linkedSignal<string>(() => (this.discipline() === 'swim' ? SWIM_TEST : ''));
  protected readonly saving = new Saving();

  protected onSaveAssessment(): void {
    const request = createPayload(this.session(), this.assessmentType());
    // If the answer is lost, reads the day: if the original session is gone, the assessment was stored.
    const look = () =>
      this.weekly
        .getNextDate(calendarDayOf(this.session()))
        .pipe(
          map(({ sessions }) =>
            sessions.some(({ sessionId }) => sameId(sessionId, request.originalSessionId)) ? undefined : null,
          ),
        );
    const replace = this.weekly.replaceAssessment(request);
    const write = () => this.saving.once.send<NewlyGenerated | null | undefined>(request, replace, look);
    this.saving.run(() => write().pipe(delayWhen(() => this.showSaved()(request.originalSessionId))), {
      done: (created) => {
        this.closeModal();
        this.goToSelectedSession(request.date, created?.newlyGeneratedId);
      },
      failed: (_, cause) => {
        const usual = this.translate.instant('validation.performAssessmentFailed');
        this.messages.defaultErrorModalMessage(failureText(cause, usual));
      },
    });
  }

  protected closeModal(): void {
    this.performAssessmentModal()?.hide();
  }

  private goToSelectedSession(day: string, sessionId?: Id): void {
    void this.router.navigate([DAILY_WORKOUT_ROUTE], { queryParams: { day, sessionId } });
  }
}
