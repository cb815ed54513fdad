import { Component, type ElementRef, output, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';

let tipCount = 0;

/** A bubble around its content, with a "Got it!" button on the lower edge. */
@Component({
  selector: 'lib-tip-bubble',
  imports: [IconComponent, TranslatePipe],
  template: `
    <div [id]="textId"><ng-content /></div>
    <button #pill type="button" class="pill" [attr.aria-describedby]="textId" (click)="gotIt.emit()">
      {{ 'animatedTooltip.gotIt' | translate }}<svg class="icon-sm" appIcon="thumb-up" />
    </button>
  `,
  styles: ':host { display: block; color: var(--text); overflow-wrap: break-word; }',
  host: { class: 'bubble' },
})
export class TipBubbleComponent {
  private readonly pill = viewChild.required<ElementRef<HTMLElement>>('pill');

  readonly gotIt = output();

  protected readonly textId = `tip-${++tipCount}`;

  focus(): void {
    this.pill().nativeElement.focus({ preventScroll: true });
  }
}
