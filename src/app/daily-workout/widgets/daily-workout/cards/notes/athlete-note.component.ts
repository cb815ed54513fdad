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
import { firstValueFrom } from 'rxjs';
import { CommonUtils } from '#core/common-utils';
import { DialogService } from '#core/dialogs/dialog.service';
import { serverMessageOf } from '#core/http/failures';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { RichTextComponent } from '#library/rich-text/rich-text.component';
import type { ScheduledSession } from '#schedule/schedule.records';
import { WeeklyService } from '#schedule/weekly.service';
import { DayStore } from '../../day-store';
import { encodedNote, noteOf, withNote } from './athlete-note';

/** The athlete's own words about a session. A coach only reads them. */
@Component({
  selector: 'app-athlete-note',
  imports: [IconComponent, RichTextComponent, TranslatePipe],
  template: `
    @if (notesEditing()) {
      <div class="input">
        <textarea
          #box
          rows="4"
          [attr.aria-label]="'Athlete Notes' | translate"
          [placeholder]="(isCoach() ? 'conversation.athleteNotes' : 'conversation.addNote') | translate"
          [disabled]="isCoach()"
          [readOnly]="isSaving()"
          [value]="sessionNotes()"
          (input)="draft.set(box.value)"
        ></textarea>
        @if (!isCoach()) {
          <footer>
            <button type="button" class="btn btn-primary" [disabled]="!canSave()" (click)="save()">
              {{ 'conversation.add' | translate }}
              @if (isSaving()) {
                <span class="spinner"></span>
              }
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
  private readonly dialogs = inject(DialogService);
  private readonly texts = inject(TranslationService);
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);

  readonly session = input.required<ScheduledSession>();
  readonly isCoach = input(false);

  private readonly box = viewChild<ElementRef<HTMLElement>>('box');
  private readonly editButton = viewChild<ElementRef<HTMLElement>>('editButton');
  /** What is being typed outlasts a reload of the session, but not a change to another. */
  private readonly sessionId = computed(() => this.session().sessionId);

  protected readonly saved = linkedSignal({ source: this.session, computation: noteOf });
  protected readonly draft = linkedSignal<string, string | null>({ source: this.sessionId, computation: () => null });
  protected readonly isSaving = linkedSignal({ source: this.sessionId, computation: () => false });
  protected readonly sessionNotes = computed(() => this.draft() ?? this.saved());
  protected readonly notesEditing = computed(() => this.draft() !== null || !this.saved());
  /** An empty box is saved only to clear a note. */
  protected readonly canSave = computed(() => !this.isSaving() && !!(this.sessionNotes() || this.saved()));

  protected edit(): void {
    this.draft.set(this.saved());
    this.focus(this.box);
  }

  protected async save(): Promise<void> {
    const [session, text] = [this.session(), this.sessionNotes()];
    const isOnShow = () => !this.destroyRef.destroyed && this.sessionId() === session.sessionId;
    this.isSaving.set(true);
    // The button is about to be disabled, and would lose the focus.
    this.box()?.nativeElement.focus();
    try {
      await firstValueFrom(this.schedule.updateNotes(encodedNote(text), session.sessionId));
      this.store.updateSession(session.sessionId, withNote(session, encodedNote(text)));
      if (!isOnShow()) return;
      this.saved.set(text);
      this.draft.set(null);
      if (document.activeElement === this.box()?.nativeElement) this.focus(this.editButton);
    } catch (failure) {
      CommonUtils.defaultErrorModalMessage(
        this.dialogs,
        serverMessageOf(failure) ?? this.texts.instant('sessionCard.noteNotSaved'),
      );
    } finally {
      if (isOnShow()) this.isSaving.set(false);
    }
  }

  private focus(target: Signal<ElementRef<HTMLElement> | undefined>): void {
    afterNextRender(() => target()?.nativeElement.focus(), { injector: this.injector });
  }
}
