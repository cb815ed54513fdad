import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { ViewportService } from '#core/platform/viewport.service';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { ENTRIES } from '../navigation/menu-entries';
import { MenuEntriesComponent } from '../navigation/menu-entries.component';
import { COACH_MENU, mobileProfileMenu, mobileSidebarGroups, offered } from '../navigation/menus';
import { NavigationService } from '../navigation/navigation.service';
import { MemberBadgeComponent } from './member-badge.component';
import { MenuGroupsComponent } from './menu-groups.component';
import { PerksCardComponent } from './perks-card.component';
import { ScoresComponent } from './scores.component';

/** The two panels that replace the sidebar in narrow windows: the menu on the left, the profile on the right. */
@Component({
  selector: 'app-mobile-sidebar',
  imports: [
    DialogHeadComponent,
    MemberBadgeComponent,
    MenuEntriesComponent,
    MenuGroupsComponent,
    PerksCardComponent,
    ScoresComponent,
    TranslatePipe,
  ],
  template: `
    <lib-dialog-head (close)="close()">
      <h2>{{ (side() === 'left' ? 'sidebar.menu' : 'sidebar.myProfile') | translate }}</h2>
    </lib-dialog-head>
    <div class="sidebar-body">
      @if (entries(); as entries) {
        <app-menu-entries class="nav-list" itemClass="nav-item" icons="before" [entries]="entries" (chosen)="close()" />
      } @else {
        <app-sidebar-scores />
        <app-menu-groups [groups]="groups()" (chosen)="close()" />
        <app-perks-card />
      }
    </div>
    @if (!entries()) {
      <app-menu-entries itemClass="nav-item" icons="before" [entries]="help" />
    }
    <div class="nav-item"><app-member-badge /></div>
  `,
  host: { class: 'sidebar on-ink', '[class.is-right]': 'side() === "right"' },
})
export class MobileSidebarComponent {
  private readonly viewer = inject(NavigationService).viewer;
  private readonly isMobile = inject(ViewportService).isMobile;

  readonly side = input.required<'left' | 'right'>();
  readonly displayModal = input.required<DisplayModal>();

  protected readonly groups = computed(() => mobileSidebarGroups(this.viewer(), this.isMobile()));
  protected readonly help = [ENTRIES.questions];

  /** The entries of the panel's menu. Undefined for the athlete's main menu, which consists of groups instead. */
  protected readonly entries = computed(() => {
    const viewer = this.viewer();
    if (this.side() === 'right') return mobileProfileMenu(viewer);
    return viewer.isCoach ? offered(!viewer.isSecondaryCoach && ENTRIES.coachProfile, ...COACH_MENU) : undefined;
  });

  protected close(): void {
    this.displayModal().hide();
  }
}
