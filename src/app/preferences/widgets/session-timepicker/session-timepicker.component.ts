import { Component, input, linkedSignal, output } from '@angular/core';
import { form } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { FORM_PARTS } from '#library/field/form-parts';
import { currentTimeOfDay, timeOfDay } from '#library/timepicker/clock-time';
import { KorvidTimepickerComponent } from '#library/timepicker/korvid-timepicker.component';

/** Converts a time such as "05:30PM" or "17:30" for the time picker. Any other text gets the current time. */
function readTime(text: string | undefined): Date {
  const [, hours, minutes, half] = /^(\d{1,2}):(\d\d)\s*([ap])?/i.exec(text ?? '') ?? [];
  if (!hours) return currentTimeOfDay();
  const hour = half ? (Number(hours) % 12) + (half.toLowerCase() === 'p' ? 12 : 0) : Number(hours);
  return timeOfDay(hour, Number(minutes));
}

/** The dialog that asks for a session's start time. The code that opens it must also close it. */
@Component({
  selector: 'app-session-timepicker',
  imports: [FORM_PARTS, KorvidTimepickerComponent, TranslatePipe],
  template: `
    <h2>{{ 'preferences.sessions.editStartTime' | translate }}</h2>
    <form class="form" [formRoot]="form" (submit)="updateTime.emit(form().invalid() ? null : form().value())">
      <lib-field [error]="form().invalid() && 'preferences.sessions.invalidTime'">
        <lib-korvid-timepicker [formField]="form" />
      </lib-field>
      <footer>
        <button type="button" class="btn btn-default" (click)="updateTime.emit(false)">
          {{ 'action.cancel' | translate }}
        </button>
        <button type="submit" class="btn btn-primary">
          {{ 'action.save' | translate }}
        </button>
      </footer>
    </form>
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
      margin-top: var(--s4);
    }
  `,
})
export class SessionTimepickerComponent {
  readonly time = input<string>();
  /** Emits the time, false for "Cancel", or null if the entered time is invalid. */
  readonly updateTime = output<Date | false | null>();

  protected readonly form = form(linkedSignal(() => readTime(this.time())));
}
