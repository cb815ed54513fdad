import { Component, computed, inject, input } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { map, tap } from 'rxjs';
import { DialogService } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { LocalizedDatePipe } from '#core/language/localized-date.pipe';
import { TranslationService } from '#core/language/translation.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { addDays, mondayOf, readDay, sundayOf, today } from '#core/time/days';
import { SessionTitleComponent } from '#daily-workout/widgets/session-title/session-title.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import type { Id, TrainingDay } from '#schedule/schedule.records';
import { WeeklyService } from '#schedule/weekly.service';
import { DailyMenuComponent } from '#session-actions/widgets/daily-menu/daily-menu.component';

/** The day menu over a real week of the athlete who is signed in. For developers: its own texts are not translated. */
@Component({
  selector: 'app-day-menu-gallery',
  imports: [IconComponent, LoadErrorComponent, LocalizedDatePipe, RouterLink, SessionTitleComponent],
  template: `
    <header class="row">
      <h1>Day menu</h1>
      <a
        class="btn btn-icon push"
        aria-label="Previous week"
        routerLink="."
        [queryParams]="{ day: addDays(monday(), -7) }"
      >
        <svg appIcon="chevron-left" />
      </a>
      <a class="btn btn-icon" aria-label="Next week" routerLink="." [queryParams]="{ day: addDays(monday(), 7) }">
        <svg appIcon="chevron-right" />
      </a>
    </header>
    @if (week.hasValue()) {
      <div class="week">
        @for (day of week.value().days; track day.date) {
          @let name = day.date | localizedDate: 'ddd MMM DD';
          <section class="day" [attr.aria-label]="name">
            <header>
              {{ name }}
              <button
                type="button"
                class="btn btn-icon"
                aria-label="Day menu"
                (click)="openMenu(day, week.value().phaseId)"
              >
                <svg appIcon="dots" />
                @if (day.unlinkedFiles.length) {
                  <i class="dot"></i>
                }
              </button>
            </header>
            <ul>
              @for (session of day.sessions; track session.sessionId) {
                <li><app-session-title isWeekly [session]="session" [day]="day" /></li>
              }
            </ul>
          </section>
        }
      </div>
    } @else if (week.error()) {
      <lib-load-error (retry)="week.reload()" />
    }
  `,
  styles: `
    header:has(h1) {
      padding-top: var(--s5);
    }
    li + li {
      margin-top: var(--s1);
    }
  `,
  host: { class: 'page stack' },
})
export class DayMenuGalleryComponent {
  /** From the query: any day of the week to show. */
  readonly day = input<string>();

  private readonly weekly = inject(WeeklyService);
  private readonly dialogs = inject(DialogService);

  protected readonly monday = computed(() => mondayOf(readDay(this.day()) ?? today()));
  protected readonly week = rxResource({ params: this.monday, stream: () => this.load() });
  protected readonly addDays = addDays;

  constructor() {
    // Outside the frame nobody else does.
    void inject(TranslationService).setCurrentLanguage(inject(LocalstorageService).athlete().defaultLanguageCode);
  }

  protected openMenu(day: TrainingDay, phaseId?: Id): void {
    const reload = () => this.load().pipe(tap((week) => this.week.set(week)));
    this.dialogs.open(DailyMenuComponent, { inputs: { day, phaseId, reload } });
  }

  private load() {
    return this.weekly.getMultiWeekSchedule(this.monday(), sundayOf(this.monday())).pipe(map(({ weeks }) => weeks[0]));
  }
}
