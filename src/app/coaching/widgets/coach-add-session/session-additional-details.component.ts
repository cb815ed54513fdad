import { Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { form, FormField, readonly } from '@angular/forms/signals';
import { forkJoin, map, type Observable, of, tap } from 'rxjs';
import { MessagesService } from '#core/dialogs/messages.service';
import { answerOf } from '#core/http/answer-of';
import { formatDuration } from '#core/time/format-duration';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { FieldComponent } from '#library/field/field.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { RichTextEditorComponent } from '#library/rich-text/rich-text-editor.component';
import type { PrescriptionPart, ScheduledSession } from '#schedule/schedule.records';
import { CoachAddSessionService } from '../../coach-add-session.service';
import type { AdditionalSessionDetails, CoachPlanSession, Topic } from '../../coach-session.records';
import {
  keysToTitles,
  lineWithKeys,
  lineWithTitles,
  linesToMarkup,
  searchKeyStringMapOf,
  titlesToKeys,
} from './editor-texts';
import { followProposal, NO_PROPOSAL, PARTS } from './proposed-texts';
import { SessionDraft } from './session-draft';

/** The texts when this step opens, and the resources that they may mention. */
interface Start {
  details: AdditionalSessionDetails;
  topics: Topic[];
  /** For each text that doesn't adapt to the planned time: the planned time for which it was written, in seconds. */
  writtenFor?: ScheduledSession['writtenFor'];
}

/** The session's fields on which the proposed texts depend. */
const SHAPING = ['sessionLevel', 'plannedTotal', 'warmUpDuration'] as const;
const NO_TEXTS: AdditionalSessionDetails = { title: '', mainSet: '', warmUp: '', coolDown: '', topics: [] };
const NAMES: Record<PrescriptionPart, string> = { warmUp: 'Warmup', mainSet: 'Mainset', coolDown: 'Cooldown' };

/** The wizard's second step: the title and the three texts. Unedited texts are sent exactly as they were read. */
@Component({
  selector: 'app-session-additional-details',
  imports: [BusyButtonComponent, FieldComponent, FormField, LoadErrorComponent, RichTextEditorComponent],
  templateUrl: './session-additional-details.component.html',
  styleUrl: './step.css',
  styles: `
    :host > .spinner {
      width: 40px;
      height: 40px;
      margin: var(--s7) auto;
    }
  `,
})
export class SessionAdditionalDetailsComponent {
  protected readonly draft = inject(SessionDraft);
  private readonly proposals = inject(CoachAddSessionService);
  private readonly messages = inject(MessagesService);

  readonly resources = input<Topic[]>([]);
  readonly sessionCreating = input(false);
  readonly onNext = output<AdditionalSessionDetails>();
  readonly showMainSessionDetails = output();

  protected readonly noProposal = NO_PROPOSAL;
  protected readonly reading = rxResource({
    stream: () => this.read().pipe(tap({ error: () => this.messages.defaultErrorModalMessage(NO_PROPOSAL) })),
  });
  protected readonly start = answerOf(this.reading);
  /** Whether the discipline is "other". In this step, such a session has only a title, which mentions no resources. */
  private readonly isOther = computed(() => this.draft.athleteSessionType() === 'other');
  private readonly searchKeyStringMap = computed(() =>
    searchKeyStringMapOf(this.isOther() ? [] : (this.start()?.topics ?? [])),
  );

  private readonly untouchedTitle = computed(() =>
    lineWithTitles(this.start()?.details.title ?? '', this.searchKeyStringMap()),
  );
  protected readonly title = form(
    linkedSignal(() => this.draft.written().title ?? this.untouchedTitle(), {
      set: (title) => this.draft.write('title', title),
    }),
    (path) => readonly(path, { when: () => !this.draft.isBlank() }),
  );
  protected readonly editors = computed(() => {
    const parts = this.isOther() ? [] : PARTS;
    return parts.map((part) => ({
      part,
      name: NAMES[part],
      untouched: keysToTitles(linesToMarkup(this.start()?.details[part] ?? ''), this.searchKeyStringMap()),
      hint: this.hintFor(part),
    }));
  });
  protected readonly buttonText = computed(() => {
    if (this.draft.isBlank()) return 'Next';
    return this.draft.isEditMode() ? 'Save' : 'Create Session';
  });

  protected next({ details }: Start): void {
    const written = { ...this.draft.written() };
    if (written.title) written.title = lineWithKeys(written.title, this.searchKeyStringMap(), details.title ?? '');
    for (const part of PARTS) {
      if (written[part]) written[part] = titlesToKeys(written[part], this.searchKeyStringMap(), details[part] ?? '');
    }
    this.onNext.emit({ ...details, ...written });
  }

  /** Returns a hint like "Written for a session of 1:30" if the text was written for another planned time, else "". */
  private hintFor(part: PrescriptionPart): string {
    const lengths = part in this.draft.written() ? this.draft.writtenFor() : this.start()?.writtenFor;
    const seconds = Number(lengths?.[part] ?? 0);
    const isOutgrown = seconds && !this.draft.isBlank() && seconds !== this.draft.planSession().plannedTotal;
    return isOutgrown ? `Written for a session of ${formatDuration(seconds, 'H:mm')}` : '';
  }

  private read(): Observable<Start> {
    const [plan, original, resources] = [this.draft.planSession(), this.draft.original(), this.resources()];
    const warmUpMinutesOf = ({ sessionType, warmUpDuration }: CoachPlanSession) =>
      sessionType === 'swim' ? warmUpDuration / 60 : undefined;
    const propose = (asked: CoachPlanSession) =>
      this.proposals.getAdditionalSessionDetails(asked, warmUpMinutesOf(asked));
    const stored = original?.sessionDetailData ?? NO_TEXTS;
    const writtenFor = this.draft.session()?.writtenFor;

    if (this.draft.isBlank() || !plan.sessionStackId) return of({ details: stored, topics: resources });
    if (!original) return propose(plan).pipe(map((details) => ({ details, topics: details.topics ?? resources })));
    if (SHAPING.every((field) => plan[field] === original[field])) {
      return of({ details: stored, topics: resources, writtenFor });
    }
    return forkJoin([propose(original), propose(plan)]).pipe(
      map(([former, present]) => {
        const details = followProposal(stored, former, present);
        const kept = PARTS.filter((part) => details[part] === stored[part] && present[part] !== former[part]);
        const lengths = Object.fromEntries(kept.map((part) => [part, original.plannedTotal]));
        const topics = [...resources, ...(present.topics ?? [])];
        return { details, topics, writtenFor: { ...lengths, ...writtenFor } };
      }),
    );
  }
}
