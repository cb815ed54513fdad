import { Component, computed, inject, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { combineLatest } from 'rxjs';
import { DialogService } from '#core/dialogs/dialog.service';
import { answerOf } from '#core/http/answer-of';
import { Saving } from '#core/http/saving';
import { FeatureToggleService } from '#core/profile/feature-toggle.service';
import { UserProfileService } from '#core/profile/user-profile.service';
import { sourcesFor, ZWIFT_TOGGLE } from '#devices/vendors';
import { EditCardComponent } from '#library/edit-card/edit-card.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { PopUpComponent } from '../pop-up/pop-up.component';
import { AUTO_SEND_TOGGLES, EXPORT_CARDS, type ExportCard } from './export-cards';
import { ExportDraft } from './export-draft';
import { WorkoutExportPreferencesComponent } from './workout-export-preferences.component';

const ADDED_TIME_WARNING = {
  heading: 'Advanced Feature',
  popUpText:
    'Additional time can have an impact on your session’s effectiveness and post-session recovery, we recommend limiting this additional time to ensure that you are getting the full benefit from your Perivane™.',
  okButtonText: 'I understand',
  language: 'en',
  isShowCancel: true,
};

/** The card with the export preferences of all three disciplines, which share its Edit, Cancel and Save buttons. */
@Component({
  selector: 'app-data-preferences',
  imports: [EditCardComponent, LoadErrorComponent, TranslatePipe, WorkoutExportPreferencesComponent],
  template: `
    <form
      libEditCard
      [heading]="'preferences.dataPreferences' | translate"
      [saving]="saving"
      [saveDisabled]="hasWrongMinutes()"
      [(editing)]="editMode"
      (cancelled)="cancel()"
      (save)="checkForModal()"
    >
      @if (connectionsRead.error()) {
        <lib-load-error [message]="'preferences.sourcesNotRead' | translate" [reading]="connectionsRead" />
      }
      @for (draft of drafts; track draft) {
        <app-workout-export-preferences
          [draft]="draft"
          [editMode]="editMode()"
          [togglesOn]="togglesOn()"
          (workoutChanged)="onWorkoutPrefUpdate(draft.card.sport, $event)"
        />
      }
    </form>
  `,
})
export class DataPreferencesComponent {
  private readonly profiles = inject(UserProfileService);
  private readonly toggles = inject(FeatureToggleService);
  private readonly dialogs = inject(DialogService);

  protected readonly connectionsRead = rxResource({
    stream: () =>
      combineLatest({ list: this.profiles.getDevices(), hasZwift: this.toggles.isFeatureToggled(ZWIFT_TOGGLE) }),
  });
  private readonly connections = answerOf(this.connectionsRead);
  /** The feature toggles for automatic sending, read once for all three disciplines while their preferences load. */
  private readonly toggleReads = AUTO_SEND_TOGGLES.map((name) =>
    rxResource({ stream: () => this.toggles.isFeatureToggled(name) }),
  );
  protected readonly togglesOn = computed(() =>
    AUTO_SEND_TOGGLES.filter((_, index) => this.toggleReads[index]!.value()),
  );

  protected readonly drafts = EXPORT_CARDS.map((card) => {
    const sources = computed(() => sourcesFor(card.segment, this.connections()?.list, !!this.connections()?.hasZwift));
    return new ExportDraft(card, sources);
  });
  protected readonly editMode = signal(false);
  protected readonly saving = new Saving();
  protected readonly hasWrongMinutes = computed(() => this.drafts.some((draft) => draft.hasWrongMinutes()));
  private readonly isWorkoutExportPrefIncremented = { swim: false, bike: false, run: false };

  protected onWorkoutPrefUpdate(sport: ExportCard['sport'], hasAddedTime: boolean): void {
    this.isWorkoutExportPrefIncremented[sport] = hasAddedTime;
  }

  protected cancel(): void {
    for (const draft of this.drafts) draft.cancel();
  }

  protected checkForModal(): void {
    if (this.hasWrongMinutes() || this.saving.pending()) return;
    const addsTime = (draft: ExportDraft) =>
      this.isWorkoutExportPrefIncremented[draft.card.sport] || draft.hasRaisedMinutes();
    if (!this.drafts.some(addsTime)) return this.saveData();
    this.dialogs
      .open(PopUpComponent, { inputs: ADDED_TIME_WARNING, backdrop: 'static' })
      .instance.decision.subscribe((isUnderstood) => isUnderstood && this.saveData());
  }

  /** Saves one discipline after the other, even if one fails. */
  private saveData(): void {
    const [swim, ...others] = this.drafts;
    const saveAll = async () => {
      const outcomes = [];
      for (const draft of [...others, swim!]) outcomes.push(await draft.saveWorkoutExportPreferences());
      return outcomes.every(Boolean);
    };
    this.saving.run(saveAll, {
      done: () => this.editMode.set(this.drafts.some((draft) => draft.isEdited())),
    });
  }
}
