import { Component, computed, effect, inject, signal } from '@angular/core';
import { isTrue } from '#core/flag';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import { ViewportService } from '#core/platform/viewport.service';
import { disciplineOf } from '#schedule/session-rules';
import { CardFrameComponent } from './card-frame.component';
import { hasPrescription, PrescriptionComponent } from './prescription/prescription.component';
import { hasGuidance } from './prescription/resource-rules';
import { SessionGuidanceComponent } from './prescription/session-guidance.component';
import { SessionProfileComponent } from './profile/session-profile.component';
import { RecordedDataComponent } from './recorded-data.component';
import { SessionCardDirective } from './session-card.directive';
import { SessionZonesMobileComponent } from './zones/session-zones-mobile.component';

/** The window's width in pixels from which the CSS class `halves` puts two elements side by side. */
const WIDE_FROM = 754;

/** The card of a completed session, which compares the session with its plan. */
@Component({
  selector: 'app-daily-actuals',
  imports: [
    CardFrameComponent,
    IconComponent,
    PrescriptionComponent,
    RecordedDataComponent,
    SessionGuidanceComponent,
    SessionProfileComponent,
    SessionZonesMobileComponent,
    TranslatePipe,
  ],
  templateUrl: './daily-actuals.component.html',
  styleUrl: './session-card.css',
  styles: `
    hr {
      margin: 0 0 var(--s5);
    }
    div + .btn {
      margin-top: var(--s3);
    }
  `,
})
export class DailyActualsComponent extends SessionCardDirective {
  private readonly viewport = inject(ViewportService);

  protected readonly sessionCompleteExpanded = signal(false);
  /** Whether the details open with an animation. They don't if the page must scroll to a note in them. */
  protected readonly unfolds = signal(true);
  protected readonly isWide = computed(() => this.viewport.width() >= WIDE_FROM);
  /** Whether there is a planned workout to compare with. Unplanned sessions and the discipline "other" have none. */
  protected readonly isPrimaryDataFile = computed(
    () => !this.session().isSessionAutoCreated && disciplineOf(this.session()) !== 'other',
  );
  protected readonly hasRecording = computed(() => isTrue(this.session().isLinkedFile));
  protected readonly hasPrescription = computed(() => hasPrescription(this.session()));
  protected readonly hasGuidance = computed(() => hasGuidance(this.session().sessionNotes));

  constructor() {
    super();
    effect(() => {
      if (!this.leadsToNote() || !this.hasGuidance()) return;
      this.unfolds.set(false);
      this.sessionCompleteExpanded.set(true);
    });
  }

  protected toggle(): void {
    this.unfolds.set(true);
    this.sessionCompleteExpanded.update((isExpanded) => !isExpanded);
  }
}
