import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { MenuEntriesComponent } from '../navigation/menu-entries.component';
import { COACH_MENU } from '../navigation/menus';
import { SidebarFrameComponent } from './sidebar-frame.component';

@Component({
  selector: 'app-coach-sidebar',
  imports: [MenuEntriesComponent, SidebarFrameComponent, TranslatePipe],
  template: `
    <nav appSidebarFrame [attr.aria-label]="'sidebar.main' | translate">
      <app-menu-entries class="nav-list" itemClass="nav-item" icons="before" [entries]="menu" />
    </nav>
  `,
})
export class CoachSidebarComponent {
  protected readonly menu = COACH_MENU;
}
