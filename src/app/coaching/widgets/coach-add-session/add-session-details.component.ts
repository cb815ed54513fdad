import { NgTemplateOutlet } from '@angular/common';
import { readAgain } from '#core/http/answer-of';
import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  ErrorHandler,
  inject,
  Injector,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { catchError, of, type Subscription } from 'rxjs';
import { MessagesService } from '#core/dialogs/messages.service';
import { DropdownMenuComponent } from '#library/dropdown/dropdown-menu.component';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import { hasFixedLength } from '#schedule/actions/allowed-actions';
import { WeeklyService } from '#schedule/weekly.service';
import { CoachAddSessionService } from '../../coach-add-session.service';
import { BOUNDS, isLongEnough } from '../../session-values/bounds';
import { SessionValueComponent } from '../../session-values/session-value.component';
import { NO_PROPOSAL } from './proposed-texts';
import { SessionDraft, wholeNumberOf } from './session-draft';

/** The form for a session's zone, stack (the kind of workout), level and times. */
@Component({
  selector: 'app-add-session-details',
  imports: [CustomTooltipDirective, DropdownMenuComponent, NgTemplateOutlet, SessionValueComponent],
  templateUrl: './add-session-details.component.html',
  styleUrls: ['./step.css', './add-session-details.component.css'],
})
export class AddSessionDetailsComponent {
  protected readonly draft = inject(SessionDraft);
  private readonly weekly = inject(WeeklyService);
  private readonly proposals = inject(CoachAddSessionService);
  private readonly messages = inject(MessagesService);
  private readonly errors = inject(ErrorHandler);
  private readonly injector = inject(Injector);

  readonly onAddingSessionDetails = output();

  protected readonly bounds = BOUNDS;
  /** The limits for the planned time, starting at 0 because new sessions do. */
  protected readonly plannedTimeBounds = { ...BOUNDS.plannedTime, least: 0 };
  protected readonly zones = [1, 2, 3, 4, 5, 6];
  protected readonly plan = this.draft.planSession;
  protected readonly hasFixedLength = computed(() => !!this.draft.session() && hasFixedLength(this.draft.session()!));
  protected readonly choosesStack = computed(() => !this.draft.isBlank() && !this.draft.isEditMode());
  private readonly plannedTime = viewChild.required<SessionValueComponent>('plannedTime');
  private proposal?: Subscription;

  private readonly sessionStacks = rxResource({
    params: this.draft.zoneId,
    stream: ({ params: zone }) =>
      this.weekly.getSessionStacks(zone, this.plan().sessionType).pipe(
        catchError((failure) => {
          this.errors.handleError(failure);
          this.messages.defaultErrorModalMessage('Get Session Stacks Failed');
          return of([]);
        }),
      ),
    defaultValue: [],
  });
  protected readonly sessionStackForDropdownList = computed(() =>
    this.sessionStacks.value().map(({ name, lookupName }) => ({ text: name, value: lookupName })),
  );

  private readonly faults = computed(() => {
    const { sessionStackName, sessionLevel, plannedTotal } = this.plan();
    const isLevel = sessionLevel >= BOUNDS.level.least && sessionLevel <= BOUNDS.level.most;
    return {
      isZoneLevelHasError: this.choosesStack() && !this.draft.zoneId(),
      isSessionStackHasError: this.choosesStack() && !sessionStackName,
      isLevelHasError: !this.draft.isBlank() && !isLevel,
      isPlannedTimeHasError: !isLongEnough(plannedTotal),
    };
  });
  private readonly faultNames = computed(() =>
    Object.entries(this.faults()).flatMap(([name, isWrong]) => (isWrong ? name : [])),
  );
  private readonly wasChecked = signal(false);
  protected readonly validationErrors = computed(() => (this.wasChecked() ? this.faults() : undefined));
  /** The first fault that was found at the last press of Next. A tooltip explains it until it is corrected. */
  private readonly firstFault = signal('');
  protected readonly explained = computed(() => this.faultNames().find((name) => name === this.firstFault()));

  constructor() {
    inject(DestroyRef).onDestroy(() => this.proposal?.unsubscribe());
  }

  protected chooseZone(zone: number): void {
    this.proposal?.unsubscribe();
    if (zone === this.draft.zoneId()) readAgain(this.sessionStacks);
    this.draft.zoneId.set(zone);
    this.draft.change({ sessionStackId: undefined, sessionStackName: undefined });
  }

  protected chooseStack(sessionStackId: string): void {
    if (sessionStackId !== this.plan().sessionStackId) this.draft.written.set({});
    const sessionStackName = this.sessionStackForDropdownList().find(({ value }) => value === sessionStackId)?.text;
    this.draft.change({ sessionStackId, sessionStackName });

    this.proposal?.unsubscribe();
    this.proposal = this.proposals.getAdditionalSessionDetails(this.plan()).subscribe({
      next: (proposal) =>
        this.draft.change({
          plannedTotal: wholeNumberOf(proposal?.plannedTimeInSec),
          warmUpDuration: wholeNumberOf(proposal?.warmupTimeInSec),
        }),
      error: () => this.messages.defaultErrorModalMessage(NO_PROPOSAL),
    });
  }

  protected next(): void {
    this.plannedTime().applyTyped();
    this.wasChecked.set(true);
    const [first] = this.faultNames();
    if (!first) return this.onAddingSessionDetails.emit();
    // Pressing Next closes an open tooltip. It only opens again when its input changes, so reset the input first.
    this.firstFault.set('');
    afterNextRender(() => this.firstFault.set(first), { injector: this.injector });
  }
}
