import { Component, computed, inject, input, linkedSignal, output, viewChildren } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import type { MenuEntry } from '../navigation/menu-entries';
import { MenuEntriesComponent } from '../navigation/menu-entries.component';
import { type GroupId, groupOf, type MenuGroup } from '../navigation/menus';
import { NavigationService } from '../navigation/navigation.service';
import { FlyoutDirective } from './flyout.directive';

/** The athlete's main menu. A group expands in place, or opens beside a collapsed sidebar. */
@Component({
  selector: 'app-menu-groups',
  imports: [FlyoutDirective, IconComponent, MenuEntriesComponent, RouterLink, TranslatePipe],
  templateUrl: './menu-groups.component.html',
  host: { class: 'nav-list', '(document:pointerover)': 'closeAllDropMenusOver($event.target)' },
})
export class MenuGroupsComponent {
  private readonly navigation = inject(NavigationService);
  private readonly flyouts = viewChildren(FlyoutDirective);

  readonly groups = input.required<MenuGroup[]>();
  readonly collapsed = input(false);
  readonly chosen = output<MenuEntry>();

  protected readonly activeMenuItem = computed(() => groupOf(this.navigation.path(), this.groups()));
  protected readonly openMenuItem = linkedSignal<string, GroupId | undefined>({
    source: this.navigation.path,
    computation: () => this.activeMenuItem(),
  });

  protected press({ id, heading, entries }: MenuGroup, flyout: FlyoutDirective, click: MouseEvent): void {
    if (heading.disabled) flyout.open();
    else if (!entries.length) this.navigation.choose(heading);
    else if (!this.collapsed()) this.openMenuItem.update((open) => (open === id ? undefined : id));
    // Pointing at the button has already opened the menu, so a click must not close it. A key press opens or closes it.
    else if (click.detail) flyout.open();
    else flyout.toggle();
  }

  protected enter({ heading, entries }: MenuGroup, flyout: FlyoutDirective, { pointerType }: PointerEvent): void {
    if (pointerType !== 'mouse') return;
    for (const other of this.flyouts()) if (other !== flyout) other.close();
    if (this.collapsed() && entries.length && !heading.disabled) flyout.open();
  }

  protected leave({ heading }: MenuGroup, flyout: FlyoutDirective, { pointerType }: PointerEvent): void {
    if (pointerType !== 'mouse') return;
    if (heading.disabled) flyout.close();
    else flyout.closeSoon();
  }

  /** Closes the menus when the pointer is on the cards below, which show their tooltips in the same place. */
  protected closeAllDropMenusOver(target: EventTarget | null): void {
    if (target instanceof Element && target.closest('.sidebar-extras')) this.flyouts().forEach((menu) => menu.close());
  }
}
