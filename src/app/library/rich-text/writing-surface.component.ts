import { Component, effect, type ElementRef, input, signal, viewChild, ViewEncapsulation } from '@angular/core';
import { type FormControl, ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { type EditorChangeContent, type EditorChangeSelection, QuillEditorComponent } from 'ngx-quill';
import type Quill from 'quill';
import { IconComponent } from '#core/icons/icon.component';
import { FormatBarComponent } from './format-bar.component';
import { linkAddress, withBreakableBlanks } from './markup';
import { type FormatValue, TOOLS } from './tools';

/** The inside of the rich-text editor. The library runs without a theme: toolbar and styles are ours. */
@Component({
  selector: 'lib-writing-surface',
  imports: [FormatBarComponent, IconComponent, QuillEditorComponent, ReactiveFormsModule, TranslatePipe],
  template: `
    <lib-format-bar
      [attr.aria-label]="'lib.richText.toolbar' | translate"
      [formats]="formats()"
      (formatChosen)="apply($event.format, $event.value)"
    />
    @if (asksForLink()) {
      <div class="link-row">
        <input
          #address
          inputmode="url"
          autocapitalize="off"
          placeholder="https://"
          [attr.aria-label]="'lib.richText.linkAddress' | translate"
          (keydown.enter)="closeLink($event, address.value)"
          (keydown.escape)="closeLink($event)"
        />
        <button type="button" class="btn" (click)="closeLink($event, address.value)">
          {{ 'lib.richText.applyLink' | translate }}
        </button>
        <button
          type="button"
          class="btn btn-icon"
          [attr.aria-label]="'action.close' | translate"
          (click)="closeLink($event)"
        >
          <svg appIcon="x" />
        </button>
      </div>
    }
    <quill-editor
      class="rich-text"
      theme="default"
      [formControl]="control()"
      [formats]="allowedFormats"
      [modules]="modules"
      [placeholder]="placeholder()"
      [sanitize]="true"
      [valueGetter]="markupOf"
      (onEditorCreated)="editor.set($event)"
      (onEditorChanged)="follow($event)"
    />
  `,
  styleUrl: './writing-surface.component.css',
  encapsulation: ViewEncapsulation.None,
  host: { '[class.is-resting]': 'resting()' },
})
export class WritingSurfaceComponent {
  readonly control = input.required<FormControl<string>>();
  /** Attributes for the element that is written in. */
  readonly aria = input.required<Record<string, string | null | undefined>>();
  readonly placeholder = input.required<string>();
  /** A single line without the toolbar. */
  readonly resting = input(false);

  /** Whatever else is pasted arrives as plain text. */
  protected readonly allowedFormats = [...new Set(TOOLS.map(({ format }) => format))];
  /** Without these bindings the Tab key moves on to the next control. */
  protected readonly modules = { toolbar: false, keyboard: { bindings: { tab: null, indent: null, outdent: null } } };

  protected readonly editor = signal<Quill | undefined>(undefined);
  protected readonly formats = signal<Record<string, unknown>>({});
  protected readonly asksForLink = signal(false);
  private readonly address = viewChild<ElementRef<HTMLInputElement>>('address');

  constructor() {
    effect(() => {
      const attributes = { role: 'textbox', 'aria-multiline': 'true', ...this.aria() };
      const root = this.editor()?.root;
      for (const [name, value] of Object.entries(attributes))
        if (value) root?.setAttribute(name, value);
        else root?.removeAttribute(name);
    });
    effect(() => this.address()?.nativeElement.focus());
  }

  /** Without the empty lines and list entries at its end, which only the writer is to see. */
  protected markupOf(editor: Quill): string {
    const text = editor.getText();
    const end = text.indexOf('\n', text.trimEnd().length) + 1;
    return text.trim() ? withBreakableBlanks(editor.getSemanticHTML(0, end)) : '';
  }

  protected follow({ event, source }: EditorChangeContent | EditorChangeSelection): void {
    // What was sent from here must not come back with "undo".
    if (event === 'text-change' && source !== 'user') this.editor()?.history.clear();
    this.readFormats();
  }

  private readFormats(): void {
    const [range] = this.editor()?.selection.getRange() ?? [];
    if (range) this.formats.set(this.editor()!.getFormat(range));
  }

  protected apply(format: string, value: FormatValue): void {
    const editor = this.editor();
    if (!editor?.isEnabled()) return;
    if (format !== 'link') editor.format(format, value, 'user');
    else if (value) this.asksForLink.set(true);
    else this.removeLink(editor);
    this.readFormats();
  }

  /** Links what is selected; without a selection the address itself is written. */
  protected closeLink(event: Event, typed = ''): void {
    // Enter must not submit the form around the editor, nor Escape close the panel that holds it.
    event.preventDefault();
    event.stopPropagation();
    this.asksForLink.set(false);

    const editor = this.editor()!;
    const { index, length } = editor.getSelection(true);
    const text = typed.trim();
    if (!text) return;
    if (length) editor.formatText(index, length, 'link', linkAddress(text), 'user');
    else editor.insertText(index, text, 'link', linkAddress(text), 'user');
    editor.setSelection(index + (length || text.length), 0);
  }

  private removeLink(editor: Quill): void {
    const { index, length } = editor.getSelection(true);
    const [leaf] = editor.getLeaf(index);
    if (length || !leaf) editor.format('link', false, 'user');
    else editor.formatText(editor.getIndex(leaf), leaf.length(), 'link', false, 'user');
  }
}
