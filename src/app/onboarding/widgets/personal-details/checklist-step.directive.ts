import { computed, Directive, inject, input, type Signal } from '@angular/core';
import { type Observable, tap } from 'rxjs';
import { DialogService, type DisplayModal } from '#core/dialogs/dialog.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { failureText, serverMessageOf } from '#core/http/failures';
import { Saving } from '#core/http/saving';
import { TranslationService } from '#core/language/translation.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import type { SpeechBubbleConfig } from '#library/speech-bubble/speech-bubble.component';
import { OnboardSharedService } from '#sign-in/onboard-shared.service';

/** The base of the dialogs for the checklist's two profile entries. */
@Directive()
export abstract class ChecklistStepDirective {
  readonly displayModal = input.required<DisplayModal>();

  /** The entry's key in the checklist. */
  protected abstract readonly entryKey: string;
  /** The prefix of the message keys for the tip and for a failed save, such as "basicInfo". */
  protected abstract readonly texts: string;

  protected readonly shared = inject(OnboardSharedService);
  protected readonly session = inject(LocalstorageService);
  protected readonly dialogs = inject(DialogService);
  protected readonly messages = inject(MessagesService);
  protected readonly translation = inject(TranslationService);
  protected readonly saving = new Saving();

  protected readonly speechBubbleConfig: Signal<SpeechBubbleConfig> = computed(() => ({
    title: this.text('speechBubbleTitle'),
    content: this.text('speechBubbleContent'),
    showTip: true,
  }));

  /** Saves the entry, and reports it as complete even if the dialog has been closed before the answer arrives. */
  protected send(request: Observable<unknown>): void {
    this.saving.run(() => request.pipe(tap(() => this.shared.completeSection(this.entryKey))), {
      done: () => this.displayModal().hide(),
      failed: (_text, cause) => this.messages.defaultErrorModalMessage(this.reasonFor(cause)),
      fallback: `${this.texts}.unableToSave`,
    });
  }

  /** Returns the message for a failed save. Acting coaches also get the server's reason, such as a missing right. */
  private reasonFor(cause: unknown): string {
    const reason = this.session.actsAsAthlete() ? serverMessageOf(cause) : undefined;
    return failureText(cause, [this.text('unableToSave'), reason].filter(Boolean).join('\n'));
  }

  private text(name: string): string {
    return this.translation.instant(`${this.texts}.${name}`);
  }
}
