import { Component, computed, DestroyRef, effect, inject, input, output } from '@angular/core';
import type { CoachAthlete } from '#coaching/coach.records';
import { type DialogHandle, DialogService } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { LogoComponent } from '#core/icons/logo.component';
import { formatDate } from '#core/time/format-date';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { AvatarComponent } from '#library/picture/avatar.component';
import { scoreClassOf } from '#season-planner/week-rules';
import type { CoachAthleteStatus } from './athlete-filters';
import { nameOrAddressOf } from './athlete-name';
import { CoachAthletePreviewPanelComponent } from './coach-athlete-preview-panel.component';

@Component({
  selector: 'tr[libCoachAthleteRow]',
  imports: [AvatarComponent, BusyButtonComponent, IconComponent, LogoComponent],
  templateUrl: './coach-athlete-row.component.html',
  host: { role: 'row' },
})
export class CoachAthleteRowComponent {
  private readonly dialogs = inject(DialogService);

  readonly athleteDetails = input.required<CoachAthlete>();
  readonly athleteStatusFilter = input<CoachAthleteStatus>();
  /** Controls which disciplines are visible: all three for "korvid", only running for any other value. */
  readonly appType = input('korvid');
  readonly userDashboardLoading = input(false);
  readonly togglePostWorkoutEmailsLoading = input(false);
  readonly toggleAthleteActivityLoading = input(false);

  readonly navigateToAthleteDashboard = output();
  readonly postWorkoutEmailsToggled = output<boolean>();
  readonly toggleNotificationStatus = output<boolean>();

  protected readonly name = computed(() => nameOrAddressOf(this.athleteDetails()));
  protected readonly scores = computed(() => {
    const summary = this.athleteDetails().currentScoreSummary;
    return [
      { discipline: 'swim', value: summary?.equalizedSwimQor },
      { discipline: 'bike', value: summary?.equalizedBikeQor },
      { discipline: 'run', value: summary?.equalizedRunQor },
    ].filter(({ discipline }) => discipline === 'run' || this.appType() === 'korvid');
  });

  protected readonly averages = computed(() => {
    const { tavrin7d, tavrin4w, tavrin8w } = this.athleteDetails();
    return Object.entries({ 1: tavrin7d, 4: tavrin4w, 8: tavrin8w }).map(([weeks, average]) => {
      const value = average == null ? undefined : Math.round(average);
      return { weeks, value, colour: value === undefined ? '' : scoreClassOf(value) };
    });
  });

  protected readonly races = computed(() =>
    (this.athleteDetails().upcomingRaces ?? [])
      .map(({ raceName, city, raceDate }) => ({
        name: `${raceName} ${city ?? ''}`.trim(),
        day: formatDate(raceDate, 'YYYY-MM-DD'),
        date: formatDate(raceDate, 'MM/DD/YYYY'),
      }))
      .sort((one, other) => one.day.localeCompare(other.day)),
  );

  private readonly panelInputs = computed(() => ({
    athleteDetails: this.athleteDetails(),
    appType: this.appType(),
    togglePostWorkoutEmailsLoading: this.togglePostWorkoutEmailsLoading(),
    toggleAthleteActivityLoading: this.toggleAthleteActivityLoading(),
  }));
  private panel?: DialogHandle<CoachAthletePreviewPanelComponent>;

  constructor() {
    effect(() => {
      const inputs = this.panelInputs();
      this.panel?.update(inputs);
    });
    inject(DestroyRef).onDestroy(() => this.panel?.hide());
  }

  protected openAthletePreviewModal(): void {
    this.panel?.hide();
    this.panel = this.dialogs.open(CoachAthletePreviewPanelComponent, {
      inputs: this.panelInputs(),
      panelClass: ['is-full', 'athlete-panel-modal'],
    });
    this.panel.hidden.subscribe(() => (this.panel = undefined));
    this.panel.instance.memberNotificationsSetting.subscribe(({ feature, state }) =>
      (feature === 'communication' ? this.postWorkoutEmailsToggled : this.toggleNotificationStatus).emit(state),
    );
  }
}
