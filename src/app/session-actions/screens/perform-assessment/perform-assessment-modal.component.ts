import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { CommonUtils } from '#core/common-utils';
import { DAILY_WORKOUT_ROUTE } from '#core/constants/routes';
import { DialogService, type DisplayModal } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { DropdownMenuComponent } from '#library/dropdown/dropdown-menu.component';
import type { Id, ScheduledSession } from '#schedule/schedule.records';
import { disciplineIconOf, disciplineOf } from '#schedule/session-rules';
import { WeeklyService } from '#schedule/weekly.service';
import { assessmentFor, createPayload, SWIM_TEST } from './assessments';

/** Puts a test of the same discipline in a planned session's place, and opens it. */
@Component({
  selector: 'lib-perform-assessment-modal',
  imports: [DialogHeadComponent, DropdownMenuComponent, IconComponent, TranslatePipe],
  template: `
    <lib-dialog-head (close)="closeModal()">
      <span class="disc" [class]="discipline()"><svg [appIcon]="icon()" /></span>
      <h2>{{ 'lib.performAssessment.title' | translate }}</h2>
    </lib-dialog-head>
    <p>{{ currentAssessment().desc | translate }}</p>
    <div class="field">
      @if (choices().length) {
        <label for="assessment-type">{{ 'lib.performAssessment.assessmentType' | translate }}</label>
        <lib-dropdown-menu
          inputId="assessment-type"
          [items]="choices()"
          [defaultLabel]="'lib.performAssessment.selectAssessmentType' | translate"
          [(value)]="assessmentType"
        />
      } @else {
        <b>{{ 'lib.performAssessment.assessmentType' | translate }}</b>
        <p>{{ 'performAssessment.swimCssTest' | translate }}</p>
      }
    </div>
    <footer>
      <!-- Not disabled while loading, which would drop the focus. -->
      <button
        type="button"
        class="btn btn-primary"
        [class.runqor-btn]="isRunQor"
        [disabled]="!assessmentType()"
        [attr.aria-disabled]="loading() || null"
        (click)="onSaveAssessment()"
      >
        @if (loading()) {
          <span class="spinner"></span>
        }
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

  private readonly weekly = inject(WeeklyService);
  private readonly dialogs = inject(DialogService);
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
  protected readonly loading = signal(false);

  /** It runs to its end also when the dialog is closed meanwhile: the page shows a session that is gone. */
  protected async onSaveAssessment(): Promise<void> {
    if (this.loading()) return;
    this.loading.set(true);
    const request = createPayload(this.session(), this.assessmentType());
    try {
      const created = await firstValueFrom(this.weekly.replaceAssessment(request));
      this.goToSelectedSession(request.date, created?.newlyGeneratedId);
      this.closeModal();
    } catch {
      CommonUtils.defaultErrorModalMessage(this.dialogs, this.translate.instant('validation.performAssessmentFailed'));
    } finally {
      this.loading.set(false);
    }
  }

  protected closeModal(): void {
    this.performAssessmentModal()?.hide();
  }

  private goToSelectedSession(day: string, sessionId?: Id): void {
    void this.router.navigate([DAILY_WORKOUT_ROUTE], { queryParams: { day, sessionId } });
  }
}
