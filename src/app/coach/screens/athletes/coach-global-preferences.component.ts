import { Component, computed, inject, input, signal } from '@angular/core';
import { map, tap } from 'rxjs';
import { CoachService } from '#coaching/coach.service';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { isAlike } from '#core/edits';
import { EditedRecord } from '#core/http/edited-record';
import { failureText } from '#core/http/failures';
import { Saving } from '#core/http/saving';
import type { CoachPreferences } from '#core/profile/profile.records';
import { LocalstorageService } from '#core/session/localstorage.service';
import { HorizontalSwitchComponent } from '#library/choice/horizontal-switch.component';
import type { SwitchOption } from '#library/choice/switch.directive';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { LeftRightArrowChangeValueComponent } from '#library/stepper/left-right-arrow-change-value.component';
import { HelpButtonComponent } from '../../help-button.component';

const DEFAULTS: CoachPreferences = { landingPage: 'NOTIFICATIONS', numberOfWeeksToPresent: 1 };
const LANDING_PAGES: SwitchOption<CoachPreferences['landingPage']>[] = [
  { value: 'NOTIFICATIONS', displayValue: 'Notification Portal' },
  { value: 'ATHLETES', displayValue: 'Athletes Page' },
];
const WEEKS_EXPLAINED = ['Only current week', 'Current and next week', 'Previous, current and next week'];
const SAVE_FAILED = 'Update Global Preferences Failed';

@Component({
  selector: 'app-coach-global-preferences',
  imports: [
    BusyButtonComponent,
    DialogHeadComponent,
    HelpButtonComponent,
    HorizontalSwitchComponent,
    LeftRightArrowChangeValueComponent,
    LoadErrorComponent,
  ],
  templateUrl: './coach-global-preferences.component.html',
  styles: `
    .facts > div {
      flex-wrap: wrap;
      min-height: 60px;
      padding-block: var(--s2);
    }
    dd {
      white-space: nowrap;
    }
    lib-left-right-arrow-change-value {
      width: 136px;
    }
    lib-horizontal-switch {
      width: 290px;
    }
  `,
  host: { lang: 'en' },
})
export class CoachGlobalPreferencesComponent {
  private readonly service = inject(CoachService);
  private readonly session = inject(LocalstorageService);
  private readonly messages = inject(MessagesService);

  readonly displayModal = input.required<DisplayModal>();

  protected readonly preferences = new EditedRecord({
    start: DEFAULTS,
    read: () => this.service.getCoachPreferences().pipe(map((stored) => ({ ...DEFAULTS, ...stored }))),
    save: (preferences) => {
      const { coachPreferencesRes: former } = this.session.getCoachProfileIfExists();
      this.cache(preferences);
      return this.service.saveCoachPreferences(preferences).pipe(tap({ error: () => this.cache(former) }));
    },
    failed: () => this.messages.defaultErrorModalMessage(),
  });

  protected readonly landingPages = LANDING_PAGES;
  protected readonly coachPreferences = this.preferences.draft;
  protected readonly editMode = signal(false);
  protected readonly saving = new Saving();
  protected readonly weeks = computed(() => Number(this.coachPreferences().numberOfWeeksToPresent));
  protected readonly weeksExplanationTooltipText = computed(() => WEEKS_EXPLAINED[this.weeks() - 1] ?? '');
  protected readonly chosenLanding = computed(
    () => LANDING_PAGES.find(({ value }) => value === this.coachPreferences().landingPage)?.displayValue,
  );

  protected change(changes: Partial<CoachPreferences>): void {
    this.coachPreferences.update((preferences) => ({ ...preferences, ...changes }));
  }

  /** Starts an edit or saves it. One button does both, so that it keeps the focus. */
  protected editOrSave(): void {
    if (this.editMode()) this.updateCoachPreferences();
    else this.editMode.set(true);
  }

  protected cancel(): void {
    this.preferences.cancel();
    this.editMode.set(false);
  }

  private updateCoachPreferences(): void {
    if (isAlike(this.coachPreferences(), this.preferences.stored())) return;
    this.saving.run(() => this.preferences.save(), {
      fallback: SAVE_FAILED,
      done: () => this.displayModal().hide(),
      failed: (_, cause) => {
        this.displayModal().hide();
        this.messages.defaultErrorModalMessage(failureText(cause, SAVE_FAILED));
      },
    });
  }

  private cache(coachPreferencesRes: CoachPreferences | undefined): void {
    if (this.session.getCoachAccessToken())
      this.session.setCoachProfile({ ...this.session.coach(), coachPreferencesRes });
  }
}
