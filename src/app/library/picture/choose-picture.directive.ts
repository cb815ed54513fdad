import { DestroyRef, Directive, ElementRef, inject, output } from '@angular/core';

/** `<button type="button" (libChoosePicture)="upload($event)">` opens the device's chooser for an image file. */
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
      // Otherwise the same file could not be chosen again.
      this.chooser.value = '';
    });
    inject(DestroyRef).onDestroy(() => this.chooser.remove());
  }

  protected open(): void {
    // Safari doesn't report the choice if the field isn't in the page.
    this.button.after(this.chooser);
    this.chooser.click();
  }
}
