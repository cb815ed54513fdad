import { Component, inject, input, output } from '@angular/core';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { RichTextEditorComponent } from '#library/rich-text/rich-text-editor.component';
import { linesToMarkup, noteOf } from './editor-texts';
import { SessionDraft } from './session-draft';

/** The wizard's last step for a blank session: the coach's note. */
@Component({
  selector: 'app-add-session-note',
  imports: [BusyButtonComponent, RichTextEditorComponent],
  template: `
    <lib-rich-text-editor
      label="Session Notes"
      placeholder="Session Notes..."
      [value]="atStart"
      (valueChange)="write($event)"
    />
    <button
      type="button"
      class="btn btn-primary"
      [libBusy]="sessionCreating()"
      (click)="handleSessionNotes.emit(note())"
    >
      {{ draft.isEditMode() ? 'Save' : 'Create Session' }}
    </button>
    @if (draft.isEditMode()) {
      <button type="button" class="btn btn-link" (click)="showAdditionalSessionDetails.emit()">Back</button>
    } @else {
      <button type="button" class="btn btn-link" (click)="showMainSessionDetails.emit()">Edit Session Details</button>
    }
  `,
  styleUrl: './step.css',
})
export class AddSessionNoteComponent {
  protected readonly draft = inject(SessionDraft);

  readonly sessionCreating = input(false);
  readonly handleSessionNotes = output<string>();
  readonly showMainSessionDetails = output();
  readonly showAdditionalSessionDetails = output();

  protected readonly atStart = linesToMarkup(this.note());

  protected note(): string {
    return this.draft.planSession().sessionNotes?.[0]?.content ?? '';
  }

  protected write(html: string): void {
    this.draft.change({ sessionNotes: [{ content: noteOf(html) }] });
  }
}
