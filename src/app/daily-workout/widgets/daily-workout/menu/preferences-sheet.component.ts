import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { serverMessageOf } from '#core/http/failures';
import { TranslationService } from '#core/language/translation.service';
import { MemberPreferencesService } from '#core/profile/member-preferences.service';
import { ToastService } from '#core/toast/toast.service';
import { HorizontalSwitchComponent } from '#library/choice/horizontal-switch.component';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { DayStore, type SessionView } from '../day-store';

const VIEWS: SessionView[] = ['EXPANDED', 'SESSION'];

@Component({
  selector: 'app-preferences-sheet',
  imports: [DialogHeadComponent, HorizontalSwitchComponent, TranslatePipe],
  template: `
    <lib-dialog-head (close)="displayModal().hide()"
      ><h2>{{ 'dailyWorkoutPreferenceSettings.dailyWorkoutPreferences' | translate }}</h2></lib-dialog-head
    >
    <div class="field">
      @let label = 'dailyWorkoutPreferenceSettings.defaultSessionView' | translate;
      <b>{{ label }}</b>
      <lib-horizontal-switch
        [options]="views()"
        [ariaLabel]="label"
        [selectedOption]="store.defaultSessionView()"
        (selectedOptionChange)="updatePref($event)"
      />
    </div>
  `,
  styleUrl: './sheet.css',
})
export class PreferencesSheetComponent {
  protected readonly store = inject(DayStore);
  private readonly preferences = inject(MemberPreferencesService);
  private readonly translate = inject(TranslationService);
  private readonly toasts = inject(ToastService);

  readonly displayModal = input.required<DisplayModal>();

  protected readonly views = computed(() =>
    VIEWS.map((value) => ({
      value,
      displayValue: this.translate.instant(`dailyWorkoutPreferenceSettings.${value.toLowerCase()}`),
    })),
  );

  /** Saves the view, even if the sheet is closed before the answer arrives. */
  protected updatePref(sessionView: SessionView): void {
    this.preferences.saveMemberPreferences({ sessionView }).subscribe({
      next: () => this.store.defaultSessionView.set(sessionView),
      error: (failure) =>
        this.toasts.show(serverMessageOf(failure) ?? this.translate.instant('error.somethingWrongTryAgain'), 'error'),
    });
  }
}
