import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { SINGLE_DAY_ROUTE } from '#core/constants/routes';
import { DialogLoader } from '#core/dialogs/dialog-loader';
import { DialogService } from '#core/dialogs/dialog.service';
import { isTrue } from '#core/flag';
import { TranslationService } from '#core/language/translation.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { NavigationService } from '../navigation/navigation.service';
import { CoachNotesService } from '../notes/coach-notes.service';
import { FooterIconsComponent } from './footer-icons.component';
import { FooterMenuEducationalTourComponent } from './footer-menu-educational-tour.component';
import { type FooterOption, isLocked, optionOf } from './footer-menus';

/** The menu bar at the bottom of the window on phones. */
@Component({
  selector: 'app-footer-menu',
  imports: [FooterIconsComponent, FooterMenuEducationalTourComponent, TranslatePipe],
  template: `
    <nav
      appFooterIcons
      class="footer-menu"
      [attr.aria-label]="'sidebar.main' | translate"
      [inert]="showEducationTour() && isEducationalTourActive()"
      [active]="activeMenuOption()"
      [locked]="locked()"
      [unread]="notes.unreadNotifications()"
      [athleteName]="navigation.athleteName()"
      (picked)="showMenu($event)"
    ></nav>
    @defer (when showEducationTour()) {
      @if (showEducationTour()) {
        <app-footer-menu-educational-tour
          [(currentIndex)]="slide"
          (educationTourStarted)="isEducationalTourActive.set(true)"
          (educationTourCompleted)="tourCompleted.set(true)"
        />
      }
    }
  `,
})
export class FooterMenuComponent {
  private readonly session = inject(LocalstorageService);
  private readonly dialogs = inject(DialogService);
  private readonly translate = inject(TranslationService);
  private readonly dialogLoader = inject(DialogLoader);
  protected readonly navigation = inject(NavigationService);
  protected readonly notes = inject(CoachNotesService);

  protected readonly activeMenuOption = computed(() => optionOf(this.navigation.path()));
  protected readonly locked = computed(() => isLocked(this.navigation.viewer(), this.navigation.path()));

  protected readonly slide = signal(0);
  protected readonly isEducationalTourActive = signal(false);
  protected readonly tourCompleted = signal(false);

  /**
   * Whether the open page is that of the current day, the only one on which the tour can appear. A query in the address
   * means another day, except in the address with which this menu starts.
   */
  private readonly isTourPage = linkedSignal<string, boolean>({
    source: this.navigation.url,
    computation: (url, previous) => (previous ? url : url.split('?')[0]) === SINGLE_DAY_ROUTE,
  });

  /** Whether to show the tour. Not for an acting coach, who would end the tour before the athlete has seen it. */
  protected readonly showEducationTour = computed(
    () =>
      this.isTourPage() &&
      !this.tourCompleted() &&
      !isTrue(this.session.athlete().educationalTourCompleted) &&
      !this.session.actsAsAthlete(),
  );

  protected async showMenu(option: FooterOption): Promise<void> {
    if (this.locked() && option !== 'user') return this.explainLock();
    const code = import('./footer-sheet.component').then((m) => m.FooterSheetComponent);
    const sheet = await this.dialogLoader.open(code, { kind: 'sheet', inputs: { option } });
    sheet?.instance.refused.subscribe(() => this.explainLock());
  }

  private async explainLock(): Promise<void> {
    const code = await import('#library/speech-bubble/speech-bubble-modal.component').catch(
      this.dialogLoader.tellMissingCode,
    );
    code?.speechBubbleModal(this.dialogs, this.translate.instant('sidebar.disabledItemInfoHtml'));
  }
}
