import { Component, computed, input } from '@angular/core';
import { withEditorFormatsOnly } from './markup';

/** Shows text that was written in the rich-text editor. Angular also sanitises the markup. */
@Component({
  selector: 'lib-rich-text',
  template: '',
  host: { class: 'rich-text', '[innerHTML]': 'markup()' },
})
export class RichTextComponent {
  readonly html = input<string | null>();

  protected readonly markup = computed(() => withEditorFormatsOnly(this.html() ?? ''));
}
