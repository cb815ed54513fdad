import { Component, input, linkedSignal, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { timePattern } from '#library/timepicker/clock-time';
import { KorvidTimepickerComponent } from '#library/timepicker/korvid-timepicker.component';

/** Today at "05:30PM" or "17:30"; now for anything else. */
function todayAt(text: string | undefined): Date {
  const [, hours, minutes, half] = /^(\d{1,2}):(\d\d)\s*([ap])?/i.exec(text ?? '') ?? [];
  const moment = new Date();
  const hour = half ? (Number(hours) % 12) + (half.toLowerCase() === 'p' ? 12 : 0) : Number(hours);
  if (hours) moment.setHours(hour, Number(minutes), 0, 0);
  return moment;
}

/** Asks for a session's start time. Its opener closes it. */
@Component({
  selector: 'app-session-timepicker',
  imports: [KorvidTimepickerComponent, TranslatePipe],
  template: `
    <h2>{{ 'preferences.sessions.editStartTime' | translate }}</h2>
    <form id="start-time" class="form" (submit)="save($event)" (input)="check($event)" novalidate>
      <div class="field">
        <lib-korvid-timepicker describedBy="start-time-error" [(value)]="value" />
        <span id="start-time-error" class="error" role="alert">
          @if (isFaulty()) {
            {{ 'preferences.sessions.invalidTime' | translate }}
          }
        </span>
      </div>
    </form>
    <footer>
      <button type="button" class="btn btn-default" (click)="updateTime.emit(false)">
        {{ 'action.cancel' | translate }}
      </button>
      <button type="submit" form="start-time" class="btn btn-primary" [disabled]="isFaulty()">
        {{ 'action.save' | translate }}
      </button>
    </footer>
  `,
  styles: `
    :host {
      max-width: 340px;
    }
    @media (max-width: 575px) {
      :host {
        max-width: none;
      }
    }
    form {
      margin: var(--s4) 0 calc(-1 * var(--s4));
    }
    .error {
      min-height: 1lh;
    }
  `,
})
export class SessionTimepickerComponent {
  readonly time = input<string>();
  /** False for "Cancel". */
  readonly updateTime = output<Date | false>();

  protected readonly value = linkedSignal(() => todayAt(this.time()));
  protected readonly isFaulty = signal(false);

  protected check({ target }: Event): void {
    this.isFaulty.set(!timePattern.test((target as HTMLInputElement).value));
  }

  protected save(event: Event): void {
    event.preventDefault();
    if (!this.isFaulty()) this.updateTime.emit(this.value());
  }
}
