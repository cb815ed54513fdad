import {
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { debounceTime, finalize, firstValueFrom, of, Subject } from 'rxjs';
import { CoachNotificationsService } from '#coaching/coach-notifications.service';
import type { CoachAthlete } from '#coaching/coach.records';
import { CoachService } from '#coaching/coach.service';
import { CommonUtils } from '#core/common-utils';
import { DEBOUNCE_MS } from '#core/constants/app-constants';
import { SINGLE_DAY_ROUTE, WEEKLY_SUMMARY_ROUTE } from '#core/constants/routes';
import { DialogService } from '#core/dialogs/dialog.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { failureText } from '#core/http/failures';
import { Freshness } from '#core/http/freshness';
import { IconComponent } from '#core/icons/icon.component';
import { afterPaint } from '#core/platform/after-paint';
import { growingList } from '#core/platform/growing-list';
import { keepPlace } from '#core/platform/keep-place';
import { FooterComponent } from '#library/footer/footer.component';
import { FillingLogoComponent } from '#library/loaders/filling-logo.component';
import { AthleteAccessService } from '../../athlete-access.service';
import { confirmToggle, TOGGLE_FAILED } from '../../questions';
import { AthleteList, type RowInView } from './athlete-list';
import { nameOrAddressOf } from './athlete-name';
import { CoachAthleteRowComponent } from './coach-athlete-row.component';
import { CoachGlobalPreferencesComponent } from './coach-global-preferences.component';
import { FilterBarComponent } from './filter-bar.component';

/** How many more rows each frame draws. */
const STEP = 15;
/** How many rows below the first one fill even a large window. */
const ROWS_IN_VIEW = 30;

@Component({
  selector: 'coach-athletes',
  imports: [CoachAthleteRowComponent, FillingLogoComponent, FilterBarComponent, FooterComponent, IconComponent],
  providers: [AthleteList],
  templateUrl: './coach-athletes.component.html',
  styles: `
    .stack {
      gap: var(--s4);
    }
    [aria-busy='true'] > tbody {
      opacity: 0.5;
      transition: opacity var(--normal) var(--fast);
    }
  `,
  host: { lang: 'en' },
})
export class CoachAthletesComponent {
  protected readonly list = inject(AthleteList);
  private readonly access = inject(AthleteAccessService);
  private readonly coachService = inject(CoachService);
  private readonly notifications = inject(CoachNotificationsService);
  private readonly dialogs = inject(DialogService);
  private readonly messages = inject(MessagesService);
  private readonly freshness = inject(Freshness);
  private readonly destroyRef = inject(DestroyRef);

  private readonly body = viewChild.required<ElementRef<HTMLTableSectionElement>>('body');
  protected readonly rows = growingList(this.list.athletes, ({ athleteId }) => athleteId, STEP);
  /** Whether the rows stay hidden because those to which the coach returns aren't drawn yet. */
  protected readonly isReturning = computed(() => {
    const place = this.list.returnsTo();
    return !!place && this.rows().length < Math.min(place.row + ROWS_IN_VIEW, this.list.athletes().length);
  });

  protected readonly fireSearch = new Subject<string>();
  protected readonly isUserDashboardLoading = signal(false);
  protected readonly togglePostWorkoutEmailsLoading = signal(false);
  protected readonly toggleAthleteActivityLoading = signal(false);

  constructor() {
    this.fireSearch.pipe(debounceTime(DEBOUNCE_MS), takeUntilDestroyed()).subscribe((text) => this.list.search(text));
    keepPlace(toObservable(this.list.athletes), () => this.list.notePlace(this.firstInView()));
    afterRenderEffect((onCleanup) => {
      const place = this.list.returnsTo();
      if (!place || this.isReturning() || !this.list.athletes().length) return;
      this.scrollTo(place);
      // Scroll again once the rows in view have their real heights.
      const end = afterPaint(of(place)).subscribe(() => {
        this.scrollTo(place);
        this.list.returnsTo.set(undefined);
      });
      onCleanup(() => end.unsubscribe());
    });
  }

  protected openPreferencesModal(): void {
    this.dialogs.open(CoachGlobalPreferencesComponent);
  }

  protected onNavigateToAthleteDashboard({ athleteId }: CoachAthlete): void {
    const target = CommonUtils.isMobile() ? SINGLE_DAY_ROUTE : WEEKLY_SUMMARY_ROUTE;
    this.isUserDashboardLoading.set(true);
    this.access
      .loginAsAthlete(athleteId, { target, coachLastPage: 'coach/coachAthletes' })
      .pipe(
        finalize(() => this.isUserDashboardLoading.set(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({ error: () => this.messages.defaultErrorModalMessage() });
  }

  protected async onToggleNotificationStatus(athlete: CoachAthlete, on: boolean) {
    const { athleteId } = athlete;
    this.toggleAthleteActivityLoading.set(true);
    try {
      if (!(await confirmToggle(this.dialogs, nameOrAddressOf(athlete), on))) return;
      await firstValueFrom(this.notifications.toggleNotificationStatus(athleteId, on));
      this.list.change(athleteId, { athleteActivityNotificationsToggledOn: on });
    } catch (failure) {
      this.reportToggle(failure, TOGGLE_FAILED);
    } finally {
      this.toggleAthleteActivityLoading.set(false);
    }
  }

  protected onPostWorkoutEmailsToggled({ athleteId }: CoachAthlete, on: boolean): void {
    this.togglePostWorkoutEmailsLoading.set(true);
    this.coachService
      .toggleActivityEmail(this.list.coachId, athleteId, on)
      .pipe(finalize(() => this.togglePostWorkoutEmailsLoading.set(false)))
      .subscribe({
        next: () => this.list.change(athleteId, { activityEmails: on }),
        error: (failure) => this.reportToggle(failure),
      });
  }

  private scrollTo({ row, top }: RowInView): void {
    const { rows } = this.body().nativeElement;
    const now = rows[Math.min(row, rows.length - 1)]!.getBoundingClientRect().top;
    window.scrollBy({ top: now - top, behavior: 'instant' });
  }

  private firstInView(): RowInView | undefined {
    const tops = Array.from(this.body().nativeElement.rows, (row) => row.getBoundingClientRect());
    const row = tops.findIndex(({ bottom }) => bottom > 0);
    return row < 0 ? undefined : { row, top: tops[row]!.top };
  }

  private reportToggle(failure: unknown, text = ''): void {
    this.messages.defaultErrorModalMessage(failureText(failure, text));
    // The change may have been stored although the request failed, so read the athletes again.
    this.freshness.tellChange();
  }
}
