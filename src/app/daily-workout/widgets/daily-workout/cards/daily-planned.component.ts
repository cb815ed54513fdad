import { Component, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CoachNotificationsService } from '#coaching/coach-notifications.service';
import { SpeechBubbleComponent } from '#library/speech-bubble/speech-bubble.component';
import type { WorkoutResource } from '#schedule/schedule.records';
import { disciplineOf, zoneShares } from '#schedule/session-rules';
import { CardFrameComponent } from './card-frame.component';
import { hasPrescription, PrescriptionComponent } from './prescription/prescription.component';
import { hasGuidance } from './prescription/resource-rules';
import { SessionGuidanceComponent } from './prescription/session-guidance.component';
import { SessionProfileComponent } from './profile/session-profile.component';
import { SessionCardDirective } from './session-card.directive';
import { SessionZonesMobileComponent } from './zones/session-zones-mobile.component';

const SAMPLE_STACK = /^[sbr]\.sample$/;

/** The card of a session that is still to be done: its workout, its guidance and its zones. */
@Component({
  selector: 'app-daily-planned',
  imports: [
    CardFrameComponent,
    PrescriptionComponent,
    SessionGuidanceComponent,
    SessionProfileComponent,
    SessionZonesMobileComponent,
    SpeechBubbleComponent,
    TranslatePipe,
  ],
  templateUrl: './daily-planned.component.html',
  styleUrl: './session-card.css',
})
export class DailyPlannedComponent extends SessionCardDirective {
  private readonly isConversationPanelOpened = inject(CoachNotificationsService).conversationPanelOpened;

  /**
   * "EXPANDED" shows all parts of the prescription at once, "SESSION" one at a time. While the view is unknown, the
   * prescription and the guidance are hidden.
   */
  readonly defaultSessionView = input<string>();
  readonly workoutResources = input<readonly WorkoutResource[] | null>();
  /** Emits when the session has changed in the back end and must be read again. */
  readonly sessionChanged = output();

  private readonly hasView = computed(() => ['SESSION', 'EXPANDED'].includes(this.defaultSessionView() ?? ''));
  protected readonly isOther = computed(() => disciplineOf(this.session()) === 'other');
  protected readonly isSample = computed(() => SAMPLE_STACK.test(this.session().sessionStackName ?? ''));
  protected readonly showsPrescription = computed(
    () => this.hasView() && !this.isOther() && (hasPrescription(this.session()) || this.isSample()),
  );
  protected readonly showsGuidance = computed(() => this.hasView() && hasGuidance(this.session().sessionNotes));
  /** Whether to show the zones. A race has no targets, so without planned zones its table would contain only zeros. */
  protected readonly showsZones = computed(() =>
    disciplineOf(this.session()) === 'race' ? zoneShares(this.session()).length > 0 : !this.isOther(),
  );
  protected readonly isSideBySide = computed(
    () => this.showsPrescription() && this.showsGuidance() && !this.isConversationPanelOpened(),
  );
}
