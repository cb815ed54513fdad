import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import { isLinkActive, type MenuEntry } from './menu-entries';
import { NavigationService } from './navigation.service';

/** The rows of a menu in the frame: links for pages, and buttons for everything else. */
@Component({
  selector: 'app-menu-entries',
  imports: [IconComponent, NgTemplateOutlet, RouterLink, TranslatePipe],
  template: `
    @for (entry of entries(); track entry.label) {
      <ng-template #content>
        @if (icons() === 'before') {
          <svg [appIcon]="entry.icon" />
        }
        <span>{{ entry.label | translate }}</span>
        @if (entry.badge) {
          <span class="badge">{{ entry.badge }}</span>
        }
        @if (icons() === 'after') {
          <svg [appIcon]="entry.icon" />
        } @else if (entry.outgoing) {
          <svg class="icon-sm" appIcon="external-link" />
        }
      </ng-template>

      @if (entry.apart) {
        <hr />
      }
      @if (entry.route && !entry.disabled) {
        <a
          [class]="itemClass()"
          [class.is-active]="isActive(entry)"
          [attr.aria-current]="isActive(entry) ? 'page' : null"
          [routerLink]="entry.route"
          (click)="choose(entry)"
        >
          <ng-container [ngTemplateOutlet]="content" />
        </a>
      } @else {
        <button type="button" [class]="itemClass()" [attr.aria-disabled]="entry.disabled" (click)="choose(entry)">
          <ng-container [ngTemplateOutlet]="content" />
        </button>
      }
    }
  `,
  styles: ':host { display: block; } hr { margin: var(--s1) 0; }',
})
export class MenuEntriesComponent {
  private readonly navigation = inject(NavigationService);

  readonly entries = input.required<MenuEntry[]>();
  readonly itemClass = input('menu-item');
  readonly icons = input<'before' | 'after' | 'none'>('none');
  /** Also emits disabled entries, so that the menu can explain why nothing happens. */
  readonly chosen = output<MenuEntry>();

  protected isActive(entry: MenuEntry): boolean {
    return isLinkActive(entry, this.navigation.path());
  }

  protected choose(entry: MenuEntry): void {
    this.chosen.emit(entry);
    if (!entry.disabled) this.navigation.choose(entry);
  }
}
