import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { withEditorFormatsOnly } from './markup';

/** Shows what somebody wrote in the rich-text editor. The markup passes the framework's sanitiser last. */
@Component({
  selector: 'lib-rich-text',
  template: '',
  styleUrl: './rich-text.css',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'rich-text', '[innerHTML]': 'markup()' },
})
export class RichTextComponent {
  readonly html = input<string | null>();

  protected readonly markup = computed(() => withEditorFormatsOnly(this.html() ?? ''));
}
