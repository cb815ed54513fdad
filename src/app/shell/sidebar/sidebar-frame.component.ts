import { Component, computed, type ElementRef, inject, input, viewChild } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import { LogoComponent } from '#core/icons/logo.component';
import { SidebarService } from '#core/session/sidebar.service';
import { MenuEntriesComponent } from '../navigation/menu-entries.component';
import { profileMenu } from '../navigation/menus';
import { NavigationService } from '../navigation/navigation.service';
import { FlyoutDirective } from './flyout.directive';
import { MemberBadgeComponent } from './member-badge.component';

/** The common parts of the athlete's and the coach's sidebar: logo, collapse button and profile menu. */
@Component({
  selector: 'nav[appSidebarFrame]',
  imports: [
    FlyoutDirective,
    IconComponent,
    LogoComponent,
    MemberBadgeComponent,
    MenuEntriesComponent,
    RouterLink,
    TranslatePipe,
  ],
  template: `
    <a class="logo" routerLink="/"><svg appLogo />Korvid</a>
    <button
      type="button"
      class="sidebar-toggle"
      [attr.aria-label]="(sidebar.toggled ? 'sidebar.expand' : 'sidebar.collapse') | translate"
      (click)="toggleSidebar()"
    >
      <svg [appIcon]="sidebar.toggled ? 'chevron-right' : 'chevron-left'" />
    </button>
    <div class="sidebar-body" #body><ng-content /></div>
    <ng-content select="[foot]" />
    @if (noMenu()) {
      <div class="nav-item"><app-member-badge /></div>
    } @else {
      <div appFlyout #menu="flyout">
        <button type="button" class="nav-item" [attr.aria-expanded]="menu.isOpen()" (click)="menu.toggle()">
          <app-member-badge />
          <span class="visually-hidden">{{ 'sidebar.profileMenu' | translate }}</span>
          <svg class="wide push" appIcon="settings" />
        </button>
        @if (menu.isOpen()) {
          <app-menu-entries class="menu flyout is-low" [entries]="profileMenu()" (chosen)="menu.dismiss()" />
        }
      </div>
    }
  `,
  host: { class: 'sidebar on-ink', '[class.is-collapsed]': 'sidebar.toggled' },
})
export class SidebarFrameComponent {
  private readonly viewer = inject(NavigationService).viewer;
  private readonly body = viewChild.required<ElementRef<HTMLElement>>('body');
  protected readonly sidebar = inject(SidebarService);

  readonly noMenu = input(false);

  protected readonly profileMenu = computed(() => profileMenu(this.viewer()));

  protected toggleSidebar(): void {
    this.sidebar.toggle();
    this.body().nativeElement.scrollTop = 0;
  }
}
