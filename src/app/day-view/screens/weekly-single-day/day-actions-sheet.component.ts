import { TitleCasePipe } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import type { IconName } from '#core/icons/icon-names';
import { IconComponent } from '#core/icons/icon.component';
import { hasTraining } from '#schedule/actions/allowed-actions';
import type { TrainingDay } from '#schedule/schedule.records';
import { hasFiles } from '#schedule/session-rules';
import { CarouselDayActions, type DayAction, type DayOnShow } from '../../carousel-day-actions';

interface Entry {
  action: DayAction;
  label: string;
  icon: IconName;
  isOffered?: (day: TrainingDay) => boolean;
}

// prettier-ignore
const ENTRIES: Entry[] = [
  { action: 'move', label: 'weeklyMenu.moveSessions', icon: 'arrows-move', isOffered: hasTraining },
  { action: 'copy', label: 'weeklyMenu.copySessions', icon: 'copy', isOffered: hasTraining },
  { action: 'add', label: 'weeklyMenu.addSessions', icon: 'plus' },
  { action: 'restore', label: 'restore', icon: 'restore' },
  { action: 'review', label: 'weeklyMenu.reviewUnlinkedFiles', icon: 'file-alert', isOffered: (day) => day.unlinkedFiles.length > 0 },
  { action: 'unlink', label: 'weeklyMenu.unlinkDataFile', icon: 'unlink', isOffered: (day) => day.sessions.some(hasFiles) },
];

/**
 * The sheet with the actions for a day. It closes at once if the member chooses to review unlinked files. For any other
 * action, it closes afterwards, and only if the schedule may have changed.
 */
@Component({
  selector: 'app-day-actions-sheet',
  imports: [IconComponent, TitleCasePipe, TranslatePipe],
  template: `
    <h2 class="visually-hidden">{{ 'singleDay.dayActions' | translate }}</h2>
    @for (entry of entries(); track entry.action) {
      @let label = entry.label | translate;
      <button type="button" class="menu-item" (click)="run(entry.action)">
        {{ entry.action === 'restore' ? (label | titlecase) : label }}
        @if (entry.action === 'review') {
          <i class="dot"></i>
        }
        <svg [appIcon]="entry.icon" />
      </button>
    }
  `,
})
export class DayActionsSheetComponent {
  private readonly actions = inject(CarouselDayActions);

  readonly onShow = input.required<DayOnShow>();
  readonly displayModal = input.required<DisplayModal>();

  protected readonly entries = computed(() =>
    ENTRIES.filter(({ isOffered }) => isOffered?.(this.onShow().day) ?? true),
  );

  protected async run(action: DayAction): Promise<void> {
    if (action === 'review') this.displayModal().hide();
    if (await this.actions.run(action, this.onShow())) this.displayModal().hide();
  }
}
