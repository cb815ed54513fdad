import { Component, computed, inject, signal } from '@angular/core';
import { disabled, form } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { isAlike } from '#core/edits';
import { failureText } from '#core/http/failures';
import { Saving } from '#core/http/saving';
import { UserProfileService } from '#core/profile/user-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { formatDate } from '#core/time/format-date';
import { ToastService } from '#core/toast/toast.service';
import { CopyToClipboardComponent } from '#library/copy-to-clipboard/copy-to-clipboard.component';
import { EditCardComponent } from '#library/edit-card/edit-card.component';
import { FORM_PARTS } from '#library/field/form-parts';
import { KorvidTimepickerComponent } from '#library/timepicker/korvid-timepicker.component';
import { InfoButtonComponent } from '../info/info-button.component';

const NO_EMAIL = -1;
const SUGGESTED_HOUR = 6;

/** The card with the time of the daily workout e-mail, and with links for subscribing to the calendar. */
@Component({
  selector: 'app-notification-preferences',
  imports: [
    CopyToClipboardComponent,
    EditCardComponent,
    FORM_PARTS,
    InfoButtonComponent,
    KorvidTimepickerComponent,
    TranslatePipe,
  ],
  template: `
    <form
      libEditCard
      [heading]="'preferences.notificationPreferences' | translate"
      [saving]="saving"
      [(editing)]="editing"
      (edit)="form().reset(saved())"
      (save)="updateNotificationPreference()"
    >
      @let emailLabel = 'preferences.emailMeMyDailyWorkouts' | translate;
      <div class="setting">
        <span>{{ emailLabel }}<app-info topic="email" /></span>
        <div class="row">
          @if (editing()) {
            <lib-field
              hideLabel
              errorsOn="never"
              [label]="'time' | translate"
              [hint]="'preferences.onTheHour' | translate"
              [error]="form.emailPrefIdTime().invalid() && 'Please, provide a valid time'"
            >
              <lib-korvid-timepicker [takesFocus]="false" [formField]="form.emailPrefIdTime" />
            </lib-field>
            <label class="switch">
              <span class="visually-hidden">{{ emailLabel }}</span>
              <input type="checkbox" role="switch" [formField]="form.isEmailNotificationPreferred" />
            </label>
          } @else {
            @let isOn = saved().isEmailNotificationPreferred;
            <b [class.muted]="!isOn">{{ timeText() }}</b>
            <span class="switch">
              <input type="checkbox" role="switch" disabled [attr.aria-label]="emailLabel" [checked]="isOn" />
            </span>
          }
        </div>
      </div>
      <div class="setting">
        <span>{{ 'preferences.calendarSync' | translate }}<app-info topic="calendarSync" /></span>
        <div class="links">
          <lib-copy-to-clipboard
            [label]="'preferences.googleCalendar' | translate"
            [valueToCopy]="googleCalUrlToCopy()"
          />
          <lib-copy-to-clipboard [label]="'preferences.iCal' | translate" [valueToCopy]="iCalUrlToCopy()" />
        </div>
      </div>
    </form>
  `,
  styles: `
    .row {
      align-items: start;
    }
    .row > b {
      font: var(--type-strong);
      line-height: 44px;
    }
    lib-field {
      flex: 0 1 200px;
    }
    .links {
      display: flex;
      flex-wrap: wrap;
      column-gap: var(--s4);
      font-weight: 600;
    }
    @media (max-width: 575px) {
      .links {
        flex-direction: column;
        align-items: end;
      }
    }
  `,
})
export class NotificationPreferencesComponent {
  private readonly profiles = inject(UserProfileService);
  private readonly athleteProfile = inject(LocalstorageService).athlete;
  private readonly toasts = inject(ToastService);

  /**
   * Returns the stored choices. Creates a new `Date` each time: if the member travels to another time zone, an old one
   * would show another hour.
   */
  protected saved() {
    const hour = Number(this.athleteProfile().emailPrefId ?? SUGGESTED_HOUR);
    return {
      isEmailNotificationPreferred: hour !== NO_EMAIL,
      // Use a day without a clock change, on which every hour exists.
      emailPrefIdTime: new Date(2000, 0, 1, hour === NO_EMAIL ? SUGGESTED_HOUR : hour),
    };
  }
  protected readonly timeText = computed(() => formatDate(this.saved().emailPrefIdTime, 'h:mm A'));

  private readonly icalURL = computed(() => this.athleteProfile().icalURL ?? '');
  protected readonly iCalUrlToCopy = computed(() => `webcal://${this.icalURL()}`);
  protected readonly googleCalUrlToCopy = computed(() => {
    const isOwnHost = this.icalURL().startsWith(`${location.host}/`);
    return `${isOwnHost ? location.protocol : 'https:'}//${this.icalURL()}`;
  });

  protected readonly editing = signal(false);
  protected readonly saving = new Saving();
  protected readonly form = form(signal(this.saved()), (path) =>
    disabled(path.emailPrefIdTime, {
      when: ({ valueOf }) => this.saving.pending() || !valueOf(path.isEmailNotificationPreferred),
    }),
  );

  protected updateNotificationPreference(): void {
    const hourOf = ({ isEmailNotificationPreferred, emailPrefIdTime }: ReturnType<typeof this.saved>) =>
      isEmailNotificationPreferred ? emailPrefIdTime.getHours() : NO_EMAIL;
    const sent = this.form().value();
    this.saving.submit(this.form, (value) => this.profiles.saveProfile({ emailPrefId: hourOf(value) }), {
      done: (answer) => {
        this.editing.set(!isAlike(this.form().value(), sent));
        if (answer?.header?.status === 'success') this.toasts.show('Successfully Saved Notification Preferences');
        else this.toasts.show('Failed to Save Notification Preferences', 'error');
      },
      failed: (_, cause) => {
        this.saving.clear();
        this.toasts.show(failureText(cause, 'Failed to Save Notification Preferences'), 'error');
      },
    });
  }
}
