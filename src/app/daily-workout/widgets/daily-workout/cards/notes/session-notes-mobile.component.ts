import {
  Component,
  computed,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  untracked,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ConversationThreadComponent } from '#coaching/widgets/conversation-thread/conversation-thread.component';
import { DialogService } from '#core/dialogs/dialog.service';
import { TranslationService } from '#core/language/translation.service';
import type { AthleteProfile } from '#core/profile/profile.records';
import { LocalstorageService } from '#core/session/localstorage.service';
import { HorizontalSwitchComponent } from '#library/choice/horizontal-switch.component';
import type { SwitchOption } from '#library/choice/switch.directive';
import type { Id, ScheduledSession } from '#schedule/schedule.records';
import { DayStore } from '../../day-store';
import { AthleteNoteComponent } from './athlete-note.component';

type Tab = 'notes' | 'conversation';

/**
 * Two tabs: the athlete's note, and the conversation with the coach. Without a coach, there is only the note. The
 * hidden tab keeps what was typed in it.
 */
@Component({
  selector: 'app-session-notes-mobile',
  imports: [AthleteNoteComponent, ConversationThreadComponent, HorizontalSwitchComponent, TranslatePipe],
  template: `
    @if (isHaveCoach()) {
      <lib-horizontal-switch
        underscoreStyle
        [ariaLabel]="'Notes' | translate"
        [options]="switchOptions()"
        [selectedOption]="selectedOption()"
        (selectedOptionChange)="selectedOption.set($event)"
      />
      <div class="conversation" [hidden]="showsNote()">
        @defer (on idle) {
          @if (isHaveCoach()) {
            <app-conversation-thread
              #thread
              [participantType]="isCoach() ? 'COACH' : 'MEMBER'"
              [participantId]="isCoach() ? coach().coachId : athleteProfile().athleteId"
              [otherParticipantId]="isCoach() ? athleteProfile().athleteId : athleteProfile().coach?.coachId"
              [otherName]="isCoach() ? athleteProfile().firstName : athleteProfile().coach?.firstName"
              [sessionId]="session().sessionId"
              [conversationId]="conversationId()"
              [isCoachAccess]="isCoach()"
              (conversationIdChange)="conversationIdChange.emit($event)"
            />
          }
        } @error {
          <p class="empty small" role="alert">{{ 'sessionCard.partNotLoaded' | translate }}</p>
        }
      </div>
    } @else {
      <h3>{{ 'Notes' | translate }}</h3>
    }
    <app-athlete-note [hidden]="!showsNote()" [session]="session()" [isCoach]="isCoach()" />
  `,
  styles: `
    :host {
      display: block;
    }
    /* The room of a conversation without messages, kept while it loads. */
    .conversation {
      min-height: calc(var(--control) + 156px);
    }
    app-athlete-note {
      margin-top: var(--s4);
    }
  `,
  host: { class: 'card' },
})
export class SessionNotesMobileComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly texts = inject(TranslationService);
  protected readonly coach = inject(LocalstorageService).coach;

  readonly session = input.required<ScheduledSession>();
  readonly athleteProfile = input.required<Partial<AthleteProfile>>();
  /** Whether a coach acts as the athlete. */
  readonly isCoach = input(false);
  readonly conversationId = input<Id | null>();
  readonly conversationIdChange = output<Id>();

  private readonly note = viewChild.required(AthleteNoteComponent);
  /** Queried by its name in the template. A query by class would load the component's code together with the page. */
  private readonly thread = viewChild<ConversationThreadComponent>('thread');

  protected readonly isHaveCoach = computed(() => !!this.athleteProfile().coach?.coachId);
  /**
   * The selected tab, which stays selected for the next session. But if that session has unread messages, the
   * conversation is selected: the page marks them as read, so they must be visible.
   */
  protected readonly selectedOption = linkedSignal<string, Tab>({
    source: computed(() => this.session().sessionId),
    computation: (_, before) =>
      !before || untracked(this.session).hasUnreadConversationMessages ? 'conversation' : before.value,
  });
  protected readonly showsNote = computed(() => !this.isHaveCoach() || this.selectedOption() === 'notes');
  protected readonly switchOptions = computed<SwitchOption<Tab>[]>(() => [
    { value: 'notes', displayValue: this.texts.instant('Athlete Notes') },
    { value: 'conversation', displayValue: this.texts.instant('Coach Communication') },
  ]);

  constructor() {
    const dialogs = inject(DialogService);
    inject(DayStore).stayWhile(() => {
      // A message that a text couldn't be saved takes the focus only for a while.
      if (!this.host.contains(dialogs.focusOnPage())) return false;
      return this.showsNote() ? this.note().hasDraft() : !!this.thread()?.hasDraft();
    });
  }
}
