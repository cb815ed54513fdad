import { Directive, ElementRef, inject, output, signal } from '@angular/core';

/** A "Connected" button that offers "Disconnect" on hover, on keyboard focus and after a first tap. */
@Directive({
  selector: 'button[appConnected]',
  exportAs: 'appConnected',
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
export class ConnectedButtonDirective {
  readonly disconnect = output();

  private readonly button = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  readonly offersDisconnect = signal(false);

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
