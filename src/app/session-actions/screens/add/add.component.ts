import { Component, computed, input, output, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { TimeFormatMaskDirective } from '#library/time-format-mask/time-format-mask.directive';
import { KorvidTimepickerComponent } from '#library/timepicker/korvid-timepicker.component';
import type { NewSessionInput } from '#schedule/schedule-request.records';
import { timeOfDay, writeSessionTime } from '#schedule/session-time';
import { plannedSecondsOf } from './planned-time';

/** An athlete describes a session of their own. Its opener saves it, and hides the dialog once that has worked. */
@Component({
  selector: 'app-add',
  imports: [DialogHeadComponent, IconComponent, KorvidTimepickerComponent, TimeFormatMaskDirective, TranslatePipe],
  templateUrl: './add.component.html',
  styles: `
    .split {
      align-items: start;
    }
    button.input {
      white-space: nowrap;
    }
  `,
})
export class AddComponent {
  readonly displayModal = input<DisplayModal>();
  readonly session = output<NewSessionInput>();

  private readonly timepicker = viewChild(KorvidTimepickerComponent);

  protected readonly disciplines = ['swim', 'bike', 'run', 'strength'];
  protected readonly locations = ['Current', 'Home'];
  protected readonly parts = [
    { name: 'warmUp', label: 'Warmup' },
    { name: 'mainSet', label: 'Main Set' },
    { name: 'coolDown', label: 'Cool Down' },
  ] as const;

  protected readonly sessionType = signal('');
  protected readonly location = signal('');
  protected readonly indoor = signal(false);
  protected readonly sessionTime = signal<Date | null>(null);
  /** Null until the field has been edited. */
  protected readonly plannedTime = signal<string | null>(null);
  private readonly sessionDetail = signal({ warmUp: '', mainSet: '', coolDown: '' });

  private readonly plannedTotal = computed(() => plannedSecondsOf(this.plannedTime() ?? ''));
  protected readonly errorPlannedTotal = computed(() => {
    if (this.plannedTime() === null || this.plannedTotal() !== null) return null;
    return this.plannedTime() ? 'validation.plannedTimeRange' : 'validation.plannedTimeRequired';
  });

  /** Null while anything is missing. */
  protected readonly newSession = computed((): NewSessionInput | null => {
    const [sessionType, location, time] = [this.sessionType(), this.location(), this.sessionTime()];
    const [plannedTotal, sessionDetail] = [this.plannedTotal(), this.sessionDetail()];
    if (!time || this.timepicker()?.isFaulty()) return null;
    if (!sessionType || !location || plannedTotal === null || !sessionDetail.mainSet.trim()) return null;
    const sessionTime = writeSessionTime(time);
    return { sessionType, location, sessionTime, plannedTotal, indoor: this.indoor(), sessionDetail };
  });

  protected showTimepicker(): void {
    this.sessionTime.set(timeOfDay(new Date().getHours(), 0));
  }

  protected describe(part: 'warmUp' | 'mainSet' | 'coolDown', text: string): void {
    this.sessionDetail.update((detail) => ({ ...detail, [part]: text }));
  }

  protected closeModal(): void {
    this.displayModal()?.hide();
  }
}
