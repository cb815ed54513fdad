import { Component, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { weatherOf } from '#schedule/weather';
import { WeatherPanelComponent } from '#session-actions/widgets/weather-panel/weather-panel.component';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { isCompleted } from '#schedule/session-rules';
import { getSessionTime } from '#schedule/session-display';
import { DayStore } from '../day-store';
import { completionTitleOf, type MenuChoice, menuEntriesFor } from './menu-rules';
import { SendToDeviceComponent } from './send-to-device.component';
import { SessionDetails } from './session-details';

const LOCATIONS = [
  { value: 'HOME', label: 'Home' },
  { value: 'CURRENT', label: 'Current' },
];

/** The menu of the shown session, with all actions on it and its day. */
@Component({
  selector: 'app-session-menu',
  imports: [DialogHeadComponent, IconComponent, SendToDeviceComponent, TranslatePipe, WeatherPanelComponent],
  templateUrl: './session-menu.component.html',
  styleUrl: './sheet.css',
  styles: `
    .split {
      gap: var(--s2);
      margin-bottom: var(--s1);
    }
    .input > .icon {
      color: var(--text-muted);
    }
    button.input {
      white-space: nowrap;
    }
    .menu-item:last-child {
      border-bottom: 1px solid var(--line);
    }
    @media (min-width: 768px) {
      .menu-item {
        min-height: 44px;
      }
    }
    .btn-primary,
    app-weather-panel {
      margin-top: var(--s3);
    }
    app-send-to-device:not(:empty) + .btn-primary {
      margin-top: 0;
    }
  `,
})
export class SessionMenuComponent {
  protected readonly store = inject(DayStore);
  protected readonly details = inject(SessionDetails);
  protected readonly member = inject(LocalstorageService);
  private readonly translate = inject(TranslationService);

  readonly displayModal = input.required<DisplayModal>();
  readonly action = output<MenuChoice>();

  protected readonly session = computed(() => {
    const session = this.store.session();
    return session && this.details.latestOf(session);
  });
  protected readonly view = computed(() => {
    const session = this.session();
    return (
      session && {
        entries: menuEntriesFor(session, this.store.day()!, this.member.actsAsAthlete(), this.store.availability()),
        displayTime: getSessionTime(session.sessionTime),
        completionTitle: completionTitleOf(session),
        weather: weatherOf(session, this.member.athlete()),
        isCompleted: isCompleted(session),
      }
    );
  });
  /** The locations to choose from: "Home" and "Current". If the session has another location, that one comes first. */
  protected readonly locations = computed(() => {
    const location = this.session()?.location ?? '';
    const options = LOCATIONS.map(({ value, label }) => ({
      value,
      text: this.translate.instant(label),
      isChosen: value === location.toUpperCase(),
    }));
    if (options.some(({ isChosen }) => isChosen)) return options;
    return [{ value: '', text: location || this.translate.instant('Location'), isChosen: true }, ...options];
  });
}
