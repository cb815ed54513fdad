import { Component, computed, inject, input, linkedSignal, viewChild } from '@angular/core';
import { finalize, switchMap } from 'rxjs';
import { DEFAULT_ERROR_MESSAGE } from '#core/constants/app-constants';
import { MessagesService } from '#core/dialogs/messages.service';
import { editsOf } from '#core/edits';
import { Saving } from '#core/http/saving';
import { sameId } from '#core/ids';
import { escapeHtml } from '#core/text';
import { DropdownMenuComponent } from '#library/dropdown/dropdown-menu.component';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { FieldComponent } from '#library/field/field.component';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import type { ShowSaved } from '#schedule/actions/action-runner';
import { hasFixedLength } from '#schedule/actions/allowed-actions';
import type { SessionPatch } from '#schedule/schedule-request.records';
import type { ScheduledSession, TrainingDay } from '#schedule/schedule.records';
import { disciplineOf, isBlank, isCompleted } from '#schedule/session-rules';
import { WeeklyService } from '#schedule/weekly.service';
import { BOUNDS, isLongEnough } from '../../session-values/bounds';
import { kindOf, requireSameKind } from '../../session-values/same-kind';
import { SessionValueComponent } from '../../session-values/session-value.component';

type Values = Pick<SessionPatch, 'plannedTotal' | 'sessionLevel' | 'warmUpDuration' | 'warmUpImpact'>;

const SENT: Partial<Record<string, (keyof Values)[]>> = {
  SWIM: ['plannedTotal', 'warmUpDuration', 'sessionLevel'],
  BIKE: ['plannedTotal', 'sessionLevel'],
  STRENGTH: ['plannedTotal', 'sessionLevel'],
  OTHER: ['plannedTotal', 'sessionLevel'],
  RUN: ['plannedTotal', 'warmUpImpact', 'sessionLevel'],
};

const IMPACTS = Array.from({ length: BOUNDS.warmUpImpact.most }, (_, at) => ({ value: at + 1, text: `${at + 1}` }));

/** Lets an acting coach change the time, warm-up and level of the displayed session. */
@Component({
  selector: 'app-coach-create-session',
  imports: [BusyButtonComponent, CustomTooltipDirective, DropdownMenuComponent, FieldComponent, SessionValueComponent],
  templateUrl: './coach-create-session.component.html',
  styleUrl: './coach-create-session.component.css',
  host: { lang: 'en' },
})
export class CoachCreateSessionComponent {
  private readonly weekly = inject(WeeklyService);
  private readonly messages = inject(MessagesService);

  readonly session = input.required<ScheduledSession>();
  readonly day = input.required<TrainingDay>();
  readonly showSaved = input.required<ShowSaved>();

  protected readonly bounds = BOUNDS;
  protected readonly impacts = IMPACTS;
  protected readonly saving = new Saving();
  private readonly plannedTime = viewChild<SessionValueComponent>('plannedTime');

  /**
   * The coach's unsaved changes. A reload of the session keeps them, unless the session is now of another kind, or has
   * been completed and can't be edited any more.
   */
  private readonly draft = linkedSignal<unknown, Values>({
    source: computed(() => `${this.session().sessionId} ${kindOf(this.session())} ${isCompleted(this.session())}`),
    computation: () => ({}),
  });
  private readonly values = computed<Values>(() => ({ ...this.session(), ...this.draft() }));

  protected readonly isCoachCanEdit = computed(() => !isCompleted(this.session()));
  protected readonly hasFixedLength = computed(() => hasFixedLength(this.session()));
  protected readonly discipline = computed(() => disciplineOf(this.session()));
  protected readonly hasStack = computed(() => !isBlank(this.session()));
  protected readonly plannedSeconds = computed(() => parseInt(String(this.values().plannedTotal), 10));
  protected readonly warmUpSeconds = computed(() => 60 * Number(this.values().warmUpDuration) || 0);
  protected readonly impact = computed(() => Number(this.values().warmUpImpact));
  protected readonly level = computed(() => Number(this.values().sessionLevel) || 0);
  protected readonly isTooShort = computed(
    () => 'plannedTotal' in this.draft() && !isLongEnough(this.plannedSeconds()),
  );

  protected change(values: Values): void {
    this.draft.update((draft) => ({ ...draft, ...values }));
  }

  protected update(): void {
    this.plannedTime()?.applyTyped();
    if (this.isTooShort()) return;
    const [session, draft] = [this.session(), this.draft()];
    const fields = SENT[session.sessionType?.toUpperCase()];
    if (!fields) return this.showError(DEFAULT_ERROR_MESSAGE);

    const patchOf = (now: ScheduledSession) => {
      requireSameKind(session, now);
      const values: Values = { ...now, ...draft };
      const sent = Object.fromEntries(fields.map((name) => [name, values[name]]));
      return { ...sent, isCoachAdjusted: true, latitude: null, longitude: null };
    };
    this.saving.run(() => this.send(session, patchOf, draft), {
      subject: session.sessionId,
      done: () => {
        // Keep the changes that were made during the save, as they aren't stored yet.
        if (sameId(session.sessionId, this.session().sessionId)) this.draft.update((now) => editsOf(draft, now));
      },
      failed: (text) => this.showError(text),
      fallback: DEFAULT_ERROR_MESSAGE,
    });
  }

  private send(session: ScheduledSession, patchOf: (now: ScheduledSession) => SessionPatch, draft: Values) {
    const wait = 'Please wait while we are saving the new session';
    const { modalRef } = this.messages.modalMessage({
      modalTitle: 'Saving session',
      message: wait,
      modalType: 'loading',
    });
    return this.weekly.editSession(session, patchOf).pipe(
      switchMap(() => this.showSaved()(session.sessionId, draft)),
      finalize(() => modalRef.hide()),
    );
  }

  private showError(text: string): void {
    this.messages.modalMessage({
      modalTitle: 'Error',
      message: escapeHtml(text),
      modalType: 'error',
      successBtnTxt: 'Dismiss',
    });
  }
}
