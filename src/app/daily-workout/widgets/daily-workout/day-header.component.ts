import { Component, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import { LocalizedDatePipe } from '#core/language/localized-date.pipe';
import { LocalstorageService } from '#core/session/localstorage.service';
import { disciplineIconOf, disciplineOf, isCompleted } from '#schedule/session-rules';
import { DayStore } from './day-store';

/** The header of a day: its sessions' icons, its date between two arrows, and the buttons that open the sheets. */
@Component({
  selector: 'app-day-header',
  imports: [IconComponent, LocalizedDatePipe, TranslatePipe],
  templateUrl: './day-header.component.html',
  styles: `
    :host(.is-embedded) {
      grid-template-columns: auto 1fr;
      column-gap: var(--s2);
      margin-inline: 0;
    }
    :host(.is-embedded) > :last-child {
      justify-content: flex-start;
    }
    .discs {
      isolation: isolate;
      min-width: var(--control);
      border-radius: var(--round);
    }
    .discs:disabled {
      cursor: default;
    }
    .btn-icon {
      flex: none;
    }
    /* Equally wide for every date, so that the arrows stay under the pointer. */
    h1 {
      min-width: 4.4em;
      text-align: center;
      text-transform: uppercase;
      white-space: nowrap;
    }
  `,
  host: { class: 'bar', '[class.is-embedded]': 'isCoachNotification()' },
})
export class DayHeaderComponent {
  protected readonly store = inject(DayStore);
  protected readonly member = inject(LocalstorageService);

  readonly isCoachNotification = input(false);
  readonly back = output();
  readonly nextSession = output();
  readonly addSession = output();
  readonly prevDay = output();
  readonly nextDay = output();
  readonly chooseDay = output();
  readonly openPreferences = output();
  readonly openMenu = output();

  protected readonly iconArray = computed(() =>
    (this.store.day()?.sessions ?? []).map((session, index, sessions) => ({
      discipline: disciplineOf(session),
      icon: disciplineIconOf(session),
      isShown: session === this.store.session(),
      // The icons of the day's sessions overlap. That of the shown session is on top.
      layer: sessions.length - Math.abs(index - sessions.indexOf(this.store.session()!)),
    })),
  );
  protected readonly place = computed(() => ({
    position: this.iconArray().findIndex(({ isShown }) => isShown) + 1,
    count: this.iconArray().length,
  }));
  protected readonly isPlanned = computed(() => {
    const session = this.store.session();
    return !!session && !isCompleted(session);
  });
}
