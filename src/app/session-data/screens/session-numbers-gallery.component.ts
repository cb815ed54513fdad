import { Component, computed, inject, input } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { answerOf, latestOf } from '#core/http/answer-of';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { MemberPreferencesService } from '#core/profile/member-preferences.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { addDays, readDay, today } from '#core/time/days';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { WeeklyService } from '#schedule/weekly.service';
import { zoneParameterFor } from '#schedule/zone.service';
import { SessionNumbersCompleteComponent } from '../widgets/session-numbers/session-numbers-complete.component';
import { SessionNumbersComponent } from '../widgets/session-numbers/session-numbers.component';

/** Shows the panels with the key numbers of each session of a day. For developers only, so it isn't translated. */
@Component({
  selector: 'app-session-numbers-gallery',
  imports: [IconComponent, LoadErrorComponent, RouterLink, SessionNumbersCompleteComponent, SessionNumbersComponent],
  template: `
    <header class="row">
      <h1>Session numbers, {{ date() }}</h1>
      <a
        class="btn btn-icon push"
        aria-label="Previous day"
        routerLink="."
        [queryParams]="{ day: addDays(date(), -1) }"
      >
        <svg appIcon="chevron-left" />
      </a>
      <a class="btn btn-icon" aria-label="Next day" routerLink="." [queryParams]="{ day: addDays(date(), 1) }">
        <svg appIcon="chevron-right" />
      </a>
    </header>
    @for (session of shown()?.sessions; track session.sessionId) {
      <section class="stack" [attr.aria-label]="session.sessionName">
        <h2>{{ session.sessionName }}</h2>
        @if (session.isLinkedFile === 'true') {
          <app-session-numbers-complete
            [session]="session"
            [weather]="session.weatherData"
            [profile]="member.athlete()"
            [selectedParam]="zoneParameterFor(session, member.athlete().measurementSystem)"
            [runIntensityMetric]="preferences()?.runIntensityMetric"
            (sessionChange)="read.reload()"
          />
        }
        <app-session-numbers
          [session]="session"
          [weather]="session.weatherData"
          [profile]="member.athlete()"
          [runIntensityMetric]="preferences()?.runIntensityMetric"
          (sessionChange)="read.reload()"
        />
      </section>
    }
    @if (read.error()) {
      <lib-load-error [reading]="read" />
    }
  `,
  styles: `
    header {
      padding-top: var(--s5);
    }
  `,
  host: { class: 'page stack' },
})
export class SessionNumbersGalleryComponent {
  /** The query parameter with the day to show. */
  readonly day = input<string>();

  protected readonly member = inject(LocalstorageService);
  private readonly weekly = inject(WeeklyService);
  private readonly memberPreferences = inject(MemberPreferencesService);

  protected readonly date = computed(() => readDay(this.day()) ?? today());
  protected readonly read = rxResource({
    params: this.date,
    stream: ({ params }) => this.weekly.getNextDate(params, null),
  });
  protected readonly shown = latestOf(this.read);
  protected readonly preferences = answerOf(
    rxResource({ stream: () => this.memberPreferences.getMemberPreferences() }),
  );
  protected readonly addDays = addDays;
  protected readonly zoneParameterFor = zoneParameterFor;

  constructor() {
    void inject(TranslationService).setCurrentLanguage(this.member.athlete().defaultLanguageCode);
  }
}
