import { Component, ElementRef, inject, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';

/** "Connected", which turns into "Disconnect" under the mouse, with the keyboard's focus, and at a first tap. */
@Component({
  selector: 'button[appConnected]',
  imports: [IconComponent, TranslatePipe],
  template: `
    @if (offersDisconnect()) {
      {{ 'connections.disconnect' | translate }}
    } @else {
      <svg class="icon-sm" appIcon="check" />{{ 'connections.connected' | translate }}
    }
  `,
  // The icon goes when the pointer arrives, and would take the pointer's events with it.
  styles: '.icon { pointer-events: none; }',
  host: {
    class: 'btn',
    '[class]': 'offersDisconnect() ? "btn-danger" : "btn-done"',
    '(pointerenter)': 'onPointer($event, true)',
    '(pointerleave)': 'onPointer($event, false)',
    '(focus)': 'onFocus()',
    '(blur)': 'offersDisconnect.set(false)',
    '(click)': 'onClick()',
  },
})
export class ConnectedButtonComponent {
  readonly disconnect = output();

  private readonly button = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly offersDisconnect = signal(false);

  protected onPointer({ pointerType }: PointerEvent, isOver: boolean): void {
    if (pointerType === 'mouse') this.offersDisconnect.set(isOver);
  }

  protected onFocus(): void {
    if (this.button.matches(':focus-visible')) this.offersDisconnect.set(true);
  }

  protected onClick(): void {
    if (this.offersDisconnect()) this.disconnect.emit();
    this.offersDisconnect.update((wasOffered) => !wasOffered);
  }
}
