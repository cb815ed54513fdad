import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  type OnInit,
  output,
  signal,
} from '@angular/core';
import { Router } from '@angular/router';
import { delayWhen, map, type Observable, of } from 'rxjs';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { Saving } from '#core/http/saving';
import type { Id } from '#core/ids';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import type { ScheduledSession } from '#schedule/schedule.records';
import { WeeklyService } from '#schedule/weekly.service';
import { CoachAddSessionService } from '../../coach-add-session.service';
import type { AdditionalSessionDetails, Topic } from '../../coach-session.records';
import { requireSameKind } from '../../session-values/same-kind';
import { AddSessionNoteComponent } from './add-session-note.component';
import { CoachPlanAddSessionComponent } from './coach-plan-add-session.component';
import { SessionAdditionalDetailsComponent } from './session-additional-details.component';
import { SessionDraft } from './session-draft';

type SessionDisplaySteps = 'MAIN_DETAILS' | 'ADDITIONAL_DETAILS' | 'SESSION_NOTES';

/**
 * The wizard in which an acting coach adds a session or edits a planned one. It closes after a successful save, unless
 * the coach has made further edits meanwhile.
 */
@Component({
  selector: 'app-coach-add-session',
  imports: [
    AddSessionNoteComponent,
    CoachPlanAddSessionComponent,
    DialogHeadComponent,
    SessionAdditionalDetailsComponent,
  ],
  providers: [SessionDraft],
  template: `
    <lib-dialog-head (close)="close()">
      <h2 tabindex="-1">{{ title() }}</h2>
    </lib-dialog-head>
    @switch (currentStep()) {
      @case ('MAIN_DETAILS') {
        <app-coach-plan-add-session (onSessionDetails)="show('ADDITIONAL_DETAILS')" />
      }
      @case ('ADDITIONAL_DETAILS') {
        <app-session-additional-details
          [inert]="isBeingAdded()"
          [resources]="resources() ?? []"
          [sessionCreating]="sessionCreating()"
          (showMainSessionDetails)="show('MAIN_DETAILS')"
          (onNext)="handleAdditionDetails($event)"
        />
      }
      @case ('SESSION_NOTES') {
        <app-add-session-note
          [inert]="isBeingAdded()"
          [sessionCreating]="sessionCreating()"
          (showMainSessionDetails)="show('MAIN_DETAILS')"
          (showAdditionalSessionDetails)="show('ADDITIONAL_DETAILS')"
          (handleSessionNotes)="handleSessionNotes($event)"
        />
      }
    }
  `,
  styles: `
    @media (min-width: 576px) {
      :host {
        width: 600px;
        max-width: calc(100vw - 2 * var(--s4));
      }
    }
    h2 {
      outline: 0;
      overflow-wrap: anywhere;
      text-transform: uppercase;
    }
  `,
  host: { lang: 'en' },
})
export class CoachAddSessionComponent implements OnInit {
  private readonly weekly = inject(WeeklyService);
  private readonly stacks = inject(CoachAddSessionService);
  private readonly messages = inject(MessagesService);
  private readonly router = inject(Router);
  private readonly draft = inject(SessionDraft);
  private readonly injector = inject(Injector);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly displayModal = input.required<DisplayModal>();
  readonly isEditMode = input(false);
  readonly planSessionOnEditMode = input<ScheduledSession | null>(null);
  readonly phaseId = input<Id>();
  readonly plannedDate = input.required<string>();
  readonly athleteId = input<Id>();
  readonly resources = input<Topic[]>();
  /** Reloads the data of the page beneath the wizard. Called after a save, before the wizard closes. */
  readonly reload = input<() => Promise<unknown>>();
  readonly sessionCreated = output<{ date: string; sessionId?: Id }>();

  readonly saving = new Saving();
  private readonly edited = computed(() => (this.isEditMode() ? this.planSessionOnEditMode() : null));

  readonly sessionCreating = this.saving.pending;
  /** Whether a new session is being saved. The form is inert meanwhile, since further edits couldn't be saved. */
  protected readonly isBeingAdded = computed(() => this.sessionCreating() && !this.edited());
  protected readonly currentStep = signal<SessionDisplaySteps>('MAIN_DETAILS');
  protected readonly title = computed(() => {
    const edited = this.edited();
    if (edited) return `Edit ${edited.sessionZoneLabel}`;
    const stack = this.currentStep() === 'ADDITIONAL_DETAILS' && this.draft.planSession().sessionStackName;
    return `Add ${stack || 'Session'}`;
  });

  ngOnInit(): void {
    const phaseId = this.phaseId() || this.router.routerState.snapshot.root.queryParams['phaseId'];
    this.draft.fillInitialValues({ athleteId: this.athleteId(), date: this.plannedDate(), phaseId });
    const edited = this.edited();
    if (edited) this.draft.convertFrom(edited);
  }

  /** Opens a step and focuses the title, since the button that was pressed is gone with the former step. */
  protected show(step: SessionDisplaySteps): void {
    if (this.sessionCreating()) return;
    this.currentStep.set(step);
    afterNextRender(() => this.host.querySelector('h2')?.focus(), { injector: this.injector });
  }

  protected close(): void {
    if (!this.saving.holds()) this.displayModal().hide();
  }

  protected handleAdditionDetails(sessionDetailData: AdditionalSessionDetails): void {
    this.draft.change({ sessionDetailData });
    if (this.draft.isBlank()) this.show('SESSION_NOTES');
    else this.save();
  }

  protected handleSessionNotes(content: string): void {
    this.draft.change({ sessionNotes: [{ content }] });
    this.save();
  }

  private save(): void {
    const edited = this.edited();
    const write = () => (edited ? this.editSession(edited) : this.createSession());
    const sent = this.draft.entries();
    this.saving.run(() => write().pipe(delayWhen(() => this.reload()?.() ?? of(null))), {
      done: (sessionId) => {
        this.sessionCreated.emit({ date: this.plannedDate(), sessionId });
        if (edited && this.draft.goesOnFrom(sent)) return;
        this.displayModal().hide();
        this.messages.defaultSuccessModalMessage(`Session ${edited ? 'updated' : 'created'} successfully`);
      },
      failed: (text) => this.messages.defaultErrorModalMessage(text),
      fallback: edited ? 'Update Session Failed' : 'Create Session Failed',
    });
  }

  private createSession(): Observable<Id | undefined> {
    const plan = this.draft.getNewSessionModel();
    const request = this.draft.isBlank() ? this.weekly.addCoachBlankSession(plan) : this.stacks.addStack(plan);
    return this.saving.once.send(plan, request).pipe(map((answer) => answer?.newlyGeneratedId));
  }

  private editSession(session: ScheduledSession): Observable<Id | undefined> {
    const patchOf = (now: ScheduledSession) => {
      requireSameKind(session, now);
      return this.draft.getPartialUpdateSessionModel(now);
    };
    return this.weekly.editSession(session, patchOf).pipe(map(() => session.sessionId));
  }
}
