import { Component, computed, input, linkedSignal, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Id, ScheduledSession } from '#schedule/schedule.records';
import { encodedNote, noteOf } from './athlete-note';

/** The athlete's note in a single box, for the coach's portal. The parent component saves the note. */
@Component({
  selector: 'app-session-notes',
  imports: [TranslatePipe],
  template: `
    <h3>{{ 'Athlete Notes' | translate }}</h3>
    <div class="input" (focusout)="leave($event)">
      <textarea
        #box
        rows="4"
        [attr.aria-label]="'Athlete Notes' | translate"
        [placeholder]="(isCoach() ? 'conversation.athleteNotes' : 'sessionCard.enterNotes') | translate"
        [disabled]="!canEdit()"
        [value]="sessionNotes()"
        (focus)="isEditing.set(true)"
        (input)="isEditing.set(true); pending.set(box.value)"
      ></textarea>
      @if (isEditing() && canEdit()) {
        <!-- Some browsers give a pressed button no focus: it would be gone before the click. -->
        <footer>
          <button type="button" class="btn btn-primary" (mousedown)="$event.preventDefault()" (click)="add()">
            {{ 'conversation.add' | translate }}
          </button>
        </footer>
      }
    </div>
  `,
  styleUrl: './note-box.css',
  host: { class: 'card' },
})
export class SessionNotesComponent {
  readonly session = input.required<ScheduledSession>();
  readonly canEdit = input(true);
  readonly isCoach = input(false);
  /** Emits the note to save, in its encoded form. */
  readonly updateNotes = output<string>();

  private readonly sessionId = computed(() => this.session().sessionId);
  private readonly saved = linkedSignal({ source: this.session, computation: noteOf });
  /** The text that was typed and isn't saved yet. Null if there is none. */
  protected readonly pending = linkedSignal<Id, string | null>({
    source: this.sessionId,
    computation: () => null,
  });
  protected readonly isEditing = linkedSignal({ source: this.sessionId, computation: () => false });
  protected readonly sessionNotes = computed(() => (this.isEditing() ? this.pending() : null) ?? this.saved());

  private lastSave?: { sessionId: Id; before: string; text: string };

  /** Restores the former note, and puts the typed text back into the box. The parent calls this if a save fails. */
  reopen(): void {
    if (!this.lastSave) return;
    const { sessionId, before, text } = this.lastSave;
    if (sessionId !== this.sessionId()) return;
    this.saved.set(before);
    this.pending.set(text);
    this.isEditing.set(true);
  }

  protected add(): void {
    const text = this.sessionNotes();
    this.lastSave = { sessionId: this.sessionId(), before: this.saved(), text };
    this.saved.set(text);
    this.pending.set(null);
    this.isEditing.set(false);
    this.updateNotes.emit(encodedNote(text));
  }

  protected leave({ currentTarget, relatedTarget }: FocusEvent): void {
    if (!(currentTarget as Node).contains(relatedTarget as Node | null)) this.isEditing.set(false);
  }
}
