import { Component, signal } from '@angular/core';
import { RichTextEditorComponent } from '../../rich-text/rich-text-editor.component';
import { RichTextComponent } from '../../rich-text/rich-text.component';

@Component({
  selector: 'lib-rich-text-section',
  imports: [RichTextComponent, RichTextEditorComponent],
  template: `
    <lib-rich-text-editor label="Note" placeholder="Write a note..." [disabled]="locked()" [(value)]="note" />
    <label class="row"><input type="checkbox" (change)="locked.set(!locked())" />Disabled</label>
    <lib-rich-text class="message" [html]="note()" />
    <lib-rich-text-editor label="Comment" placeholder="One line until it is used..." />
  `,
  host: { class: 'stack' },
})
export class RichTextSection {
  protected readonly locked = signal(false);
  protected readonly note = signal(
    '<h3 class="ql-align-center">Race week</h3><p>Keep it <strong>short</strong>.</p><ol><li>Sleep</li><li>Eat</li></ol>',
  );
}
