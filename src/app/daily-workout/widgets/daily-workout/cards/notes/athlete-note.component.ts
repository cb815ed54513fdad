import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  type ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  type Signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { EMPTY, of, tap, throwError } from 'rxjs';
import { MessagesService } from '#core/dialogs/messages.service';
import { Drafts } from '#core/session/drafts';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { TranslateHolder } from '#core/language/translate-holder';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { RichTextComponent } from '#library/rich-text/rich-text.component';
import type { Id, ScheduledSession } from '#schedule/schedule.records';
import { WeeklyService } from '#schedule/weekly.service';
import { DayStore } from '../../day-store';
import { encodedNote, noteOf, withNote } from './athlete-note';

const aboutNote = (sessionId: Id) => `note ${sessionId}`;

/** The athlete's note about a session. A coach can only read it. */
@Component({
  selector: 'app-athlete-note',
  imports: [BusyButtonComponent, IconComponent, RichTextComponent, TranslatePipe],
  template: `
    @if (notesEditing()) {
      @if (newer(); as text) {
        <div class="notice is-warning" role="status">
          <svg appIcon="alert-triangle" />
          <div>
            <b>{{ 'sessionCard.noteChanged' | translate }}</b>
            <lib-rich-text [html]="text" />
          </div>
        </div>
      }
      <div class="input">
        <textarea
          #box
          rows="4"
          [attr.aria-label]="'Athlete Notes' | translate"
          [placeholder]="(isCoach() ? 'conversation.athleteNotes' : 'conversation.addNote') | translate"
          [disabled]="isCoach()"
          [readOnly]="saving.isWriting(sessionId())"
          [value]="sessionNotes()"
          (input)="write(box.value)"
          (keydown.escape)="escape($event)"
        ></textarea>
        @if (!isCoach()) {
          <footer>
            @if (hasDraft() || isOpen()) {
              <button type="button" class="btn" [disabled]="saving.isWriting(sessionId())" (click)="cancel()">
                {{ 'action.cancel' | translate }}
              </button>
            }
            <button
              type="button"
              class="btn btn-primary"
              [disabled]="!canSave()"
              [libBusy]="saving.isWriting(sessionId())"
              (click)="save()"
            >
              {{ (newer() ? 'sessionCard.replaceNote' : 'conversation.add') | translate }}
            </button>
          </footer>
        }
      </div>
    } @else {
      <div class="saved">
        <lib-rich-text [html]="saved()" />
        @if (!isCoach()) {
          <button
            #editButton
            type="button"
            class="btn btn-icon"
            [attr.aria-label]="'sessionCard.editNote' | translate"
            (click)="edit()"
          >
            <svg appIcon="pencil" />
          </button>
        }
      </div>
    }
  `,
  styleUrl: './note-box.css',
  styles: `
    .notice {
      margin-bottom: var(--s3);
    }
    .saved {
      position: relative;
      display: flex;
      align-items: flex-start;
      padding: var(--s1) var(--s1) var(--s1) var(--s4);
      border-radius: var(--r2);
      background: var(--sunken);
    }
    .saved > lib-rich-text {
      flex: 1;
      min-width: 0;
      padding: var(--s2) var(--s3) var(--s2) 0;
    }
    /* The button spreads over the whole note. */
    .saved > .btn {
      position: static;
    }
    .saved > .btn::after {
      content: '';
      position: absolute;
      inset: 0;
    }
  `,
})
export class AthleteNoteComponent {
  private readonly store = inject(DayStore);
  private readonly schedule = inject(WeeklyService);
  private readonly messages = inject(MessagesService);
  private readonly injector = inject(Injector);
  private readonly screen = inject(DestroyRef);

  readonly session = input.required<ScheduledSession>();
  readonly isCoach = input(false);

  private readonly box = viewChild<ElementRef<HTMLElement>>('box');
  private readonly editButton = viewChild<ElementRef<HTMLElement>>('editButton');
  private readonly drafts = inject(Drafts);
  protected readonly sessionId = computed(() => this.session().sessionId);

  protected readonly saved = linkedSignal({ source: this.session, computation: noteOf });
  /** The note that the member has typed but not saved. Undefined if it doesn't differ from the stored note. */
  private readonly draft = computed(() => this.drafts.read(aboutNote(this.sessionId())));
  readonly hasDraft = computed(() => !!this.draft());
  /** The stored note, if changed elsewhere since the draft was begun. Saving the draft would replace that note. */
  protected readonly newer = computed(() => {
    const [draft, saved] = [this.draft(), this.saved()];
    return draft && saved !== draft.former && saved !== draft.text ? saved : undefined;
  });
  protected readonly isOpen = linkedSignal({ source: this.sessionId, computation: () => false });
  protected readonly saving = new Saving();
  protected readonly sessionNotes = computed(() => this.draft()?.text ?? this.saved());
  protected readonly notesEditing = computed(() => this.isOpen() || this.hasDraft() || !this.saved());
  /** Whether there is anything to save. An empty box can only be saved to clear a stored note. */
  protected readonly canSave = computed(() => !!(this.sessionNotes() || this.saved()));

  protected edit(): void {
    this.isOpen.set(true);
    this.focus(this.box);
  }

  protected write(text: string): void {
    const former = this.draft()?.former ?? this.saved();
    this.isOpen.set(true);
    this.drafts.write(aboutNote(this.sessionId()), text === this.saved() ? undefined : { text, former });
  }

  /** Leaves the field on Escape, and keeps the draft. While an input method composes a word, only cancels that word. */
  protected escape(key: Event): void {
    if ((key as KeyboardEvent).isComposing) return;
    this.box()?.nativeElement.blur();
    // If nothing was changed, close the editor, which shows the stored note again.
    if (this.saved() && !this.hasDraft()) this.cancel();
  }

  protected cancel(): void {
    if (this.saving.isWriting(this.sessionId()) || !(this.isOpen() || this.hasDraft())) return;
    this.store.leaveField();
    this.drafts.write(aboutNote(this.sessionId()), undefined);
    this.isOpen.set(false);
    this.focus(this.saved() ? this.editButton : this.box);
  }

  protected save(): void {
    const [session, text, known] = [this.session(), this.sessionNotes(), this.saved()];
    const isOnShow = () => this.sessionId() === session.sessionId && !this.screen.destroyed;
    const showSaved = () => {
      this.store.updateSession(session.sessionId, withNote(session, encodedNote(text)));
      // The member may have opened another page, returned and continued writing during the save.
      const draft = this.drafts.read(aboutNote(session.sessionId));
      const isNewer = draft && draft.text !== text;
      this.drafts.write(aboutNote(session.sessionId), isNewer ? { ...draft, former: text } : undefined);
    };
    const write = () =>
      this.schedule
        .inTurn<unknown>(session, (now) => {
          const stored = noteOf(now);
          // The note is already stored, perhaps by an earlier try whose answer was lost.
          if (stored === text) return of(true);
          if (!stored || stored === known) return this.schedule.updateNotes(encodedNote(text), session.sessionId);
          this.store.updateSession(session.sessionId, { myNotes: now.myNotes });
          if (isOnShow()) return EMPTY;
          return throwError(() => ({ msg: TranslateHolder.instant('sessionCard.noteNotReplaced') }));
        })
        .pipe(tap(showSaved));
    this.saving.run(write, {
      subject: session.sessionId,
      done: () => isOnShow() && this.showSaved(text),
      failed: (reason) => this.messages.defaultErrorModalMessage(reason),
      fallback: 'sessionCard.noteNotSaved',
    });
  }

  private showSaved(text: string): void {
    this.saved.set(text);
    this.isOpen.set(false);
    if (this.box()?.nativeElement.parentElement?.contains(document.activeElement)) this.focus(this.editButton);
  }

  private focus(target: Signal<ElementRef<HTMLElement> | undefined>): void {
    afterNextRender(() => target()?.nativeElement.focus(), { injector: this.injector });
  }
}
