import { Component, computed, input } from '@angular/core';
import { withEditorFormatsOnly } from './markup';

/** Shows what somebody wrote in the rich-text editor. The markup passes the framework's sanitiser last. */
@Component({
  selector: 'lib-rich-text',
  template: '',
  host: { class: 'rich-text', '[innerHTML]': 'markup()' },
})
export class RichTextComponent {
  readonly html = input<string | null>();

  protected readonly markup = computed(() => withEditorFormatsOnly(this.html() ?? ''));
}
