import { Component, input, signal } from '@angular/core';
import type { IconName } from '#core/icons/icon-names';
import { IconComponent } from '#core/icons/icon.component';
import { PopupDirective } from '#library/popup/popup.directive';

/**
 * A button with a menu, whose entries are this element's content. A click in the menu closes it, and doesn't reach the
 * parent element.
 */
@Component({
  selector: 'custom-menu',
  imports: [IconComponent, PopupDirective],
  template: `
    <button
      #toggle
      type="button"
      class="btn btn-icon"
      [attr.aria-label]="label()"
      [attr.aria-expanded]="isOpen()"
      (click)="isOpen.set(!isOpen())"
    >
      <svg [appIcon]="iconName()" />
    </button>
    <ng-template [libPopup]="toggle" [(open)]="isOpen">
      <div
        class="menu"
        role="group"
        tabindex="-1"
        (click)="isOpen.set(false); toggle.focus()"
        (keydown.escape)="toggle.focus()"
      >
        <button type="button" class="btn btn-icon" aria-label="Close"><svg [appIcon]="closeIconName()" /></button>
        <ng-content />
      </div>
    </ng-template>
  `,
  host: { class: 'dropdown', '(click)': '$event.stopPropagation()' },
})
export class CustomMenuComponent {
  readonly label = input.required<string>();
  readonly iconName = input<IconName>('menu-2');
  readonly closeIconName = input<IconName>('x');

  protected readonly isOpen = signal(false);
}
