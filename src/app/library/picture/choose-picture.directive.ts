import { DestroyRef, Directive, ElementRef, inject, output } from '@angular/core';

/**
 * Lets the member choose a picture from the device, and emits the file:
 * `<button type="button" (libChoosePicture)="upload($event)">`.
 */
@Directive({ selector: 'button[libChoosePicture]', host: { '(click)': 'open()' } })
export class ChoosePictureDirective {
  readonly libChoosePicture = output<File>();

  private readonly button = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly chooser = Object.assign(document.createElement('input'), {
    type: 'file',
    accept: 'image/*',
    hidden: true,
  });

  constructor() {
    this.chooser.addEventListener('change', () => {
      const file = this.chooser.files?.[0];
      if (file) this.libChoosePicture.emit(file);
      // Forget the choice, or `change` wouldn't be emitted if the member chose the same file again.
      this.chooser.value = '';
    });
    inject(DestroyRef).onDestroy(() => this.chooser.remove());
  }

  protected open(): void {
    // Add the invisible file field to the page: Safari wouldn't report the member's choice otherwise.
    this.button.after(this.chooser);
    this.chooser.click();
  }
}
