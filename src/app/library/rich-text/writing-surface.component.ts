import { Component, effect, type ElementRef, input, signal, viewChild, ViewEncapsulation } from '@angular/core';
import { type FormControl, ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { type EditorChangeContent, type EditorChangeSelection, QuillEditorComponent } from 'ngx-quill';
import type Quill from 'quill';
import { IconComponent } from '#core/icons/icon.component';
import { FormatBarComponent } from './format-bar.component';
import { unwrapForeignTags } from './foreign-tags';
import { linkAddress, withBreakableBlanks } from './markup';
import { followPhoneKeyboards } from './phone-keyboards';
import { type FormatValue, TOOLS } from './tools';

/** An invisible character, which the editor library puts before the next letters after a format was chosen. */
const CURSOR_MARK = '\uFEFF';

/** The inside of the rich-text editor. The editor library runs without a theme: toolbar and styles are our own. */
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
      translate="no"
      theme="default"
      [formControl]="control()"
      [formats]="allowedFormats"
      [modules]="modules"
      [placeholder]="placeholder()"
      [sanitize]="true"
      [valueGetter]="markupOf"
      (onEditorCreated)="start($event)"
      (onEditorChanged)="follow($event)"
      (input)="reportUnfinished()"
      (keydown.control.enter)="finishWord()"
    />
  `,
  styleUrl: './writing-surface.component.css',
  encapsulation: ViewEncapsulation.None,
  host: { '[class.is-resting]': 'resting()' },
})
export class WritingSurfaceComponent {
  readonly control = input.required<FormControl<string>>();
  /** Attributes of the editable element. */
  readonly aria = input.required<Record<string, string | null | undefined>>();
  readonly placeholder = input.required<string>();
  /** Whether to show a single line without the toolbar. */
  readonly resting = input(false);

  /** The formats that the editor allows. All others are removed from pasted text. */
  protected readonly allowedFormats = [...new Set(TOOLS.map(({ format }) => format))];
  /**
   * The settings for the editor library. They remove its key bindings for Tab, so that Tab moves to the next control.
   */
  protected readonly modules = { toolbar: false, keyboard: { bindings: { tab: null, indent: null, outdent: null } } };

  protected readonly editor = signal<Quill | undefined>(undefined);
  protected readonly formats = signal<Record<string, unknown>>({});
  protected readonly asksForLink = signal(false);
  private readonly address = viewChild<ElementRef<HTMLInputElement>>('address');
  /** An editor that isn't shown, for `reportUnfinished`. */
  private reader?: Quill;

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

  /** Returns the markup without the empty lines and list items at its end, which only the writer should see. */
  protected markupOf(editor: Quill): string {
    const text = editor.getText();
    const end = text.indexOf('\n', text.trimEnd().length) + 1;
    return text.trim() ? withBreakableBlanks(editor.getSemanticHTML(0, end)) : '';
  }

  protected start(editor: Quill): void {
    unwrapForeignTags(editor);
    followPhoneKeyboards(editor);
    // If a word ends because the field loses the focus, the library would otherwise return to the place before the word.
    editor.on('composition-end', () => editor.selection.update('silent'));
    this.editor.set(editor);
  }

  /**
   * Reports the text while an input method composes a word, as phone keyboards do with every word. The editor library
   * takes over the word only when it is finished. Until then, a second editor reads the text, since the markup in the
   * field isn't the markup to store.
   */
  protected reportUnfinished(): void {
    const editor = this.editor();
    if (!editor?.composition.isComposing) return;
    this.reader ??= new (editor.constructor as typeof Quill)(document.createElement('div'), {
      registry: editor.options.registry,
      modules: this.modules,
    });
    const html = editor.root.innerHTML.replaceAll(CURSOR_MARK, '');
    this.reader.setContents(this.reader.clipboard.convert({ html }));
    editor.root.classList.toggle('ql-blank', this.reader.editor.isBlank());
    this.control().setValue(this.markupOf(this.reader), { emitModelToViewChange: false });
  }

  /**
   * Ends the composition of a word, and waits until the editor library is ready for a change to the text. A press on a
   * tool needs this, and so does Control+Enter, which can send the text: neither takes the focus away.
   */
  protected async finishWord(): Promise<void> {
    const { composition, root } = this.editor() ?? {};
    if (!composition?.isComposing) return;
    root!.blur();
    // The library's own `focus` would return to the place before the word.
    root!.focus({ preventScroll: true });
    // The library takes over the word in a microtask.
    await Promise.resolve();
  }

  protected follow(change: EditorChangeContent | EditorChangeSelection): void {
    // The form replaces the text, for example after sending it.
    if (change.event === 'text-change' && change.source !== 'user') {
      const { editor, oldDelta } = change;
      // "Undo" must not restore the old text.
      editor.history.clear();
      // The browser drops an unfinished word together with the old text, but doesn't tell the library.
      if (editor.composition.isComposing) editor.root.dispatchEvent(new Event('compositionend'));
      // A text that couldn't be sent comes back in front of what was written since: keep the cursor behind it.
      const behindCursor = oldDelta.length() - editor.selection.savedRange.index;
      if (editor.hasFocus()) editor.setSelection(editor.getLength() - behindCursor, 'silent');
    }
    this.readFormats();
  }

  private readFormats(): void {
    const [range] = this.editor()?.selection.getRange() ?? [];
    if (range) this.formats.set(this.editor()!.getFormat(range));
  }

  protected async apply(format: string, value: FormatValue): Promise<void> {
    const editor = this.editor();
    if (!editor?.isEnabled()) return;
    await this.finishWord();
    if (format !== 'link') editor.format(format, value, 'user');
    else if (value) this.asksForLink.set(true);
    else this.removeLink(editor);
    this.readFormats();
  }

  /** Closes the link field and links the selected text. Without a selection, the address itself is inserted. */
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
