import { Component, computed, ElementRef, inject, input, linkedSignal, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { MissingCodeComponent } from '#core/dialogs/missing-code.component';
import { ENTRIES, type MenuEntry } from '../navigation/menu-entries';
import { MenuEntriesComponent } from '../navigation/menu-entries.component';
import { NavigationService } from '../navigation/navigation.service';
import { CoachNotesService } from '../notes/coach-notes.service';
import { NotesViewComponent } from '../notes/notes-view.component';
import { FooterIconsComponent } from './footer-icons.component';
import { buildMenuOptions, type FooterOption, isLocked } from './footer-menus';

/** The sheet of the footer menu. It shows one of the four menus, or the coach's notes. */
@Component({
  selector: 'app-footer-sheet',
  imports: [FooterIconsComponent, MenuEntriesComponent, MissingCodeComponent, NotesViewComponent, TranslatePipe],
  template: `
    <h2 class="visually-hidden">{{ (showsNotes() ? 'Notifications' : 'sidebar.' + selectedOption()) | translate }}</h2>
    <nav
      appFooterIcons
      [attr.aria-label]="'sidebar.menu' | translate"
      [active]="selectedOption()"
      [locked]="locked()"
      (picked)="showMenu($event)"
    ></nav>
    @defer (when showsNotes()) {
      @if (showsNotes()) {
        <app-notes-view [togglesChat]="true" (closePanel)="displayModal().hide()" />
      }
    } @error {
      @if (showsNotes()) {
        <app-missing-code (told)="showsNotes.set(false)" />
      }
    }
    @if (!showsNotes()) {
      <app-menu-entries icons="after" [entries]="entries()" [style.--rows]="rows()" (chosen)="handleClick($event)" />
    }
  `,
  // As high as the longest menu, so that the icons don't move when another menu is shown.
  styles: 'app-menu-entries { min-height: calc(var(--rows) * 52px); }',
  host: { '[class.has-notes]': 'showsNotes()' },
})
export class FooterSheetComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly navigation = inject(NavigationService);
  private readonly notes = inject(CoachNotesService);

  readonly option = input.required<FooterOption>();
  readonly displayModal = input.required<DisplayModal>();
  /** Emits when the member chooses something that is locked during onboarding. */
  readonly refused = output();

  protected readonly selectedOption = linkedSignal(this.option);
  protected readonly showsNotes = signal(false);
  protected readonly locked = computed(() => isLocked(this.navigation.viewer(), this.navigation.path()));

  private readonly menuOptions = computed(() => {
    const unread = this.notes.notifications().length ? this.notes.unreadNotifications() : undefined;
    return buildMenuOptions(this.navigation.viewer(), this.locked(), unread);
  });
  protected readonly entries = computed(() => [...this.menuOptions()[this.selectedOption()], ENTRIES.learnAndAsk]);
  protected readonly rows = computed(
    () => 1 + Math.max(...Object.values(this.menuOptions()).map(({ length }) => length)),
  );

  protected showMenu(option: FooterOption): void {
    if (this.locked() && option !== 'user') return this.refused.emit();
    this.selectedOption.set(option);
    this.showsNotes.set(false);
  }

  protected handleClick({ disabled, action, outgoing }: MenuEntry): void {
    if (disabled) this.refused.emit();
    else if (action === 'notifications') this.showNotificationsList();
    else if (!outgoing && action !== 'findACoach') this.displayModal().hide();
  }

  /** Shows the notes in place of the menu. The sheet gets the focus, since the focused entry disappears. */
  private showNotificationsList(): void {
    this.host.parentElement?.focus();
    this.showsNotes.set(true);
  }
}
