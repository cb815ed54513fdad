import {
  afterNextRender,
  Component,
  computed,
  type ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  type Signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { tap } from 'rxjs';
import { MessagesService } from '#core/dialogs/messages.service';
import { Drafts } from '#core/drafts';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { RichTextComponent } from '#library/rich-text/rich-text.component';
import type { Id, ScheduledSession } from '#schedule/schedule.records';
import { WeeklyService } from '#schedule/weekly.service';
import { DayStore } from '../../day-store';
import { encodedNote, noteOf, withNote } from './athlete-note';

/** The athlete's own words about a session. A coach only reads them. */
@Component({
  selector: 'app-athlete-note',
  imports: [BusyButtonComponent, IconComponent, RichTextComponent, TranslatePipe],
  template: `
    @if (notesEditing()) {
      <div class="input">
        <textarea
          #box
          rows="4"
          [attr.aria-label]="'Athlete Notes' | translate"
          [placeholder]="(isCoach() ? 'conversation.athleteNotes' : 'conversation.addNote') | translate"
          [disabled]="isCoach()"
          [readOnly]="saving.isWriting(sessionId())"
          [value]="sessionNotes()"
          (input)="write(sessionId(), box.value)"
        ></textarea>
        @if (!isCoach()) {
          <footer>
            <button
              type="button"
              class="btn btn-primary"
              [disabled]="!canSave()"
              [libBusy]="saving.isWriting(sessionId())"
              (click)="save()"
            >
              {{ 'conversation.add' | translate }}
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
    .saved {
      position: relative;
      display: flex;
      align-items: flex-start;
      padding: var(--s1) var(--s1) var(--s1) var(--s4);
      border-radius: var(--r2);
      background: var(--sunken);
    }
    lib-rich-text {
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

  readonly session = input.required<ScheduledSession>();
  readonly isCoach = input(false);

  private readonly box = viewChild<ElementRef<HTMLElement>>('box');
  private readonly editButton = viewChild<ElementRef<HTMLElement>>('editButton');
  private readonly drafts = inject(Drafts);
  protected readonly sessionId = computed(() => this.session().sessionId);

  protected readonly saved = linkedSignal({ source: this.session, computation: noteOf });
  /** Only what was typed. */
  private readonly draft = computed(() => this.drafts.read(`note ${this.sessionId()}`));
  private readonly isOpen = linkedSignal({ source: this.sessionId, computation: () => false });
  protected readonly saving = new Saving();
  protected readonly sessionNotes = computed(() => this.draft() ?? this.saved());
  protected readonly notesEditing = computed(() => this.isOpen() || this.draft() !== undefined || !this.saved());
  /** An empty box is saved only to clear a note. */
  protected readonly canSave = computed(() => !!(this.sessionNotes() || this.saved()));

  protected edit(): void {
    this.isOpen.set(true);
    this.focus(this.box);
  }

  protected write(sessionId: Id, text?: string): void {
    this.drafts.write(`note ${sessionId}`, text);
  }

  protected save(): void {
    const [session, text] = [this.session(), this.sessionNotes()];
    const write = () =>
      this.schedule.updateNotes(encodedNote(text), session.sessionId).pipe(
        tap(() => {
          this.store.updateSession(session.sessionId, withNote(session, encodedNote(text)));
          this.write(session.sessionId);
        }),
      );
    this.saving.run(write, {
      subject: session.sessionId,
      done: () => this.sessionId() === session.sessionId && this.showSaved(text),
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
