import { Component, computed, input, output } from '@angular/core';
import type { CoachAthlete } from '#coaching/coach.records';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { isTrue } from '#core/flag';
import { IconComponent } from '#core/icons/icon.component';
import { formatDate } from '#core/time/format-date';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { AvatarComponent } from '#library/picture/avatar.component';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import { HelpButtonComponent } from '../../help-button.component';
import { nameOrAddressOf } from './athlete-name';

const titleCase = (text?: string | null) =>
  (text ?? '').toLowerCase().replace(/(^|\s)\S/g, (start) => start.toUpperCase());

/** A summary of an athlete, with two switches for the coach's notifications. The parent component saves the choices. */
@Component({
  selector: 'lib-coach-athlete-preview-panel',
  imports: [AvatarComponent, CustomTooltipDirective, DialogHeadComponent, HelpButtonComponent, IconComponent],
  templateUrl: './coach-athlete-preview-panel.component.html',
  styles: `
    /* In a low window the panel scrolls. Its rows must not shrink instead. */
    :host {
      display: grid;
      grid-auto-rows: max-content;
    }
    :host > lib-dialog-head {
      align-items: start;
      margin-bottom: 0;
    }
    .list-item {
      flex: 1;
      min-width: 0;
      padding-bottom: 0;
    }
    h2 {
      color: var(--text);
      overflow-wrap: anywhere;
    }
    .well {
      overflow-wrap: anywhere;
    }
    .split {
      align-items: start;
      gap: var(--s5);
    }
  `,
  host: { class: 'form', lang: 'en' },
})
export class CoachAthletePreviewPanelComponent {
  readonly athleteDetails = input.required<CoachAthlete>();
  readonly appType = input('korvid');
  readonly togglePostWorkoutEmailsLoading = input(false);
  readonly toggleAthleteActivityLoading = input(false);
  readonly displayModal = input.required<DisplayModal>();
  readonly memberNotificationsSetting = output<{ feature: 'communication' | 'activity'; state: boolean }>();

  protected readonly name = computed(() => nameOrAddressOf(this.athleteDetails()));
  protected readonly birthday = computed(() => formatDate(this.athleteDetails().dob, 'MM/DD/YYYY'));
  protected readonly place = computed(() => {
    const { city, state, country } = this.athleteDetails();
    return [city, [state, country].filter(Boolean).join(' ')].filter(Boolean).join(', ');
  });

  protected readonly preferences = computed(() => {
    const { swimVolume, runVolume, bikeVolume, longBikeDay, longRunDay, dayOff } = this.athleteDetails();
    const columns = [
      { 'Swim Volume': swimVolume, 'Run Volume': runVolume, 'Bike Volume': bikeVolume },
      { 'Long Bike': longBikeDay || 'none', 'Long Run': longRunDay || 'none', 'Day Off': dayOff },
    ];
    return columns.map((column) =>
      Object.entries(column)
        .filter(([label]) => this.appType() === 'korvid' || !/Swim|Bike/.test(label))
        .map(([label, value]) => ({ label, value: titleCase(value) })),
    );
  });

  protected readonly switches = computed(() => [
    {
      feature: 'communication' as const,
      label: 'Athlete Communication',
      help: 'Notifications sent when an athlete leaves a session note or conversation message',
      isOn: isTrue(this.athleteDetails().activityEmails),
      isSaving: this.togglePostWorkoutEmailsLoading(),
    },
    {
      feature: 'activity' as const,
      label: 'Athlete Activity',
      help: 'Notifications sent related to session completion, races, volume preference adjustments, and account activity',
      isOn: isTrue(this.athleteDetails().athleteActivityNotificationsToggledOn),
      isSaving: this.toggleAthleteActivityLoading(),
    },
  ]);
}
