import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { SidebarService } from '#core/session/sidebar.service';
import { ENTRIES } from '../navigation/menu-entries';
import { MenuEntriesComponent } from '../navigation/menu-entries.component';
import { sidebarGroups } from '../navigation/menus';
import { NavigationService } from '../navigation/navigation.service';
import { MenuGroupsComponent } from './menu-groups.component';
import { ScoresComponent } from './scores.component';
import { SidebarExtrasComponent } from './sidebar-extras.component';
import { SidebarFrameComponent } from './sidebar-frame.component';

/** The athlete's navigation on wide screens. */
@Component({
  selector: 'app-sidebar',
  imports: [
    MenuEntriesComponent,
    MenuGroupsComponent,
    ScoresComponent,
    SidebarExtrasComponent,
    SidebarFrameComponent,
    TranslatePipe,
  ],
  template: `
    <nav appSidebarFrame [noMenu]="noMenu()" [attr.aria-label]="'sidebar.main' | translate">
      @if (!noMenu()) {
        <app-sidebar-scores />
        <app-menu-groups [groups]="groups()" [collapsed]="sidebar.toggled" />
      }
      @defer (when !noMenu()) {
        @if (!noMenu()) {
          <app-sidebar-extras [collapsed]="sidebar.toggled" />
        }
      }
      @if (!noMenu() || sidebar.toggled) {
        <app-menu-entries foot itemClass="nav-item" icons="before" [entries]="help" />
      }
    </nav>
  `,
})
export class SidebarComponent {
  private readonly viewer = inject(NavigationService).viewer;
  protected readonly sidebar = inject(SidebarService);

  readonly noMenu = input(false);

  protected readonly groups = computed(() => sidebarGroups(this.viewer()));
  protected readonly help = [ENTRIES.learnAndAsk];
}
