import { Component, computed, inject, signal } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { COACH_CONNECT_URL } from '#core/constants/app-constants';
import { MessagesService } from '#core/dialogs/messages.service';
import { FreshRecord } from '#core/http/edited-record';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { ownPath } from '#core/outside/addresses';
import { phoneShell } from '#core/outside/phone-shell';
import { SisterAppService } from '#core/outside/sister-app.service';
import { browserWindow } from '#core/platform/browser-window';
import { entryNotes, type EntryNotes, noteInEntry } from '#core/platform/history-entry';
import { LocalstorageService } from '#core/session/localstorage.service';
import { DropdownMenuComponent } from '#library/dropdown/dropdown-menu.component';
import { FooterComponent } from '#library/footer/footer.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { LoadingOverlayComponent } from '#library/loaders/loading-overlay.component';
import { AvatarComponent } from '#library/picture/avatar.component';
import { RichTextComponent } from '#library/rich-text/rich-text.component';
import { DashboardService } from '../../dashboard.service';
import { type CoachFilters, coachTextOf, FOCUS_GROUPS, fullNameOf, matches, NO_FILTERS } from '../directory-rules';

const CHOICES = Object.entries({ gender: ['male', 'female'], ...FOCUS_GROUPS }) as [keyof CoachFilters, string[]][];

/** The coach directory, for athletes without a coach. */
@Component({
  selector: 'app-coaches',
  imports: [
    AvatarComponent,
    DropdownMenuComponent,
    FooterComponent,
    IconComponent,
    LoadErrorComponent,
    LoadingOverlayComponent,
    RichTextComponent,
    RouterLink,
    TranslatePipe,
  ],
  templateUrl: './coaches.component.html',
  styleUrl: './coaches.component.css',
  host: { class: 'stack' },
})
export class CoachesComponent {
  private readonly dashboardService = inject(DashboardService);
  private readonly messages = inject(MessagesService);
  private readonly texts = inject(TranslationService);
  private readonly sisterApps = inject(SisterAppService);

  protected readonly hasCoach = !!inject(LocalstorageService).athlete()?.coach?.coachId;
  protected readonly filters = signal<CoachFilters>({ ...NO_FILTERS, ...entryNotes().coachDirectory?.filters });

  protected readonly directory = new FreshRecord({
    of: () => (this.hasCoach ? undefined : true),
    read: () => this.dashboardService.getCoaches('', true),
    isSteady: true,
    failed: () => this.messages.defaultErrorModalMessage(this.texts.instant('coachDirectory.notLoaded')),
  });
  private readonly cards = computed(() =>
    (this.directory.stored() ?? []).map((coach) => ({
      coach,
      name: fullNameOf(coach),
      about: coachTextOf(coach.about),
    })),
  );
  protected readonly shown = computed(() => this.cards().filter(({ coach }) => matches(coach, this.filters())));
  protected readonly notes = computed<EntryNotes>(() => ({
    coachDirectory: { filters: this.filters(), shown: this.shown().map(({ coach }) => coach.coachId) },
  }));

  protected readonly dropdowns = computed(() =>
    CHOICES.map(([key, values]) => ({
      key,
      label: this.texts.instant(`coachDirectory.group.${key}`),
      items: values.map((value) => ({ value, text: this.texts.instant(`coachDirectory.choice.${value}`) })),
    })),
  );

  constructor() {
    if (this.hasCoach) void inject(Router).navigate(['/coaches/coach-profile'], { replaceUrl: true });
  }

  protected filter(key: keyof CoachFilters, value: string): void {
    this.show({ ...this.filters(), [key]: value });
  }

  protected reset(): void {
    this.show(NO_FILTERS);
  }

  /**
   * Opens the external site for finding a coach. When the athlete closes it in the phone app, the application is
   * reloaded, since the athlete may have a coach by then.
   */
  protected connect(): void {
    // If there is no such site, the setting contains the address of this page.
    if (ownPath(COACH_CONNECT_URL) === '/coaches')
      this.sisterApps.explainAbsence(this.texts.instant('coachDirectory.banner.title'));
    else phoneShell.openInAppBrowser(COACH_CONNECT_URL, { exit: () => browserWindow.load(location.origin) });
  }

  private show(filters: CoachFilters): void {
    this.filters.set(filters);
    noteInEntry(this.notes());
  }
}
