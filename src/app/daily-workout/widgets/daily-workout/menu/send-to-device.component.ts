import { Component, computed, inject, input } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { combineLatest, map, of } from 'rxjs';
import { isAlike } from '#core/edits';
import { IconComponent } from '#core/icons/icon.component';
import { FeatureToggleService } from '#core/profile/feature-toggle.service';
import type { ScheduledSession } from '#schedule/schedule.records';
import type { WorkoutDataAvailability } from '#schedule/workout-export.records';
import { platformsFor } from './menu-rules';
import { WorkoutSender } from './workout-sender';

/** A button for each platform to which the session can be sent. */
@Component({
  selector: 'app-send-to-device',
  imports: [IconComponent, TranslatePipe],
  template: `
    @if (platforms().length) {
      <fieldset>
        <legend>{{ 'sessionMenu.sendSessionTo' | translate }}</legend>
        <div class="split">
          @for (platform of platforms(); track platform.vendor) {
            @let isSending = sender.isSending(platform.vendor);
            <button
              type="button"
              class="btn btn-default"
              [attr.aria-disabled]="isSending"
              (click)="sender.sendSessionTo(session(), platform.vendor)"
            >
              @if (isSending) {
                <span class="spinner"></span>
              } @else if (platforms().length < 4) {
                <svg appIcon="device-watch" />
              }
              {{ platform.name }}
            </button>
          }
        </div>
      </fieldset>
    }
  `,
  styles: `
    fieldset {
      min-width: 0;
      margin: 0;
      padding: 0 0 var(--s4);
      border: 0;
    }
    legend {
      padding: var(--s3) var(--s1) var(--s2);
    }
    .split {
      gap: var(--s2);
    }
    .btn {
      gap: var(--s1);
      padding: 0;
    }
  `,
})
export class SendToDeviceComponent {
  private readonly toggles = inject(FeatureToggleService);
  protected readonly sender = inject(WorkoutSender);

  readonly session = input.required<ScheduledSession>();
  readonly availability = input<WorkoutDataAvailability>();

  private readonly candidates = computed(() => platformsFor(this.session(), this.availability()), { equal: isAlike });
  private readonly switchedOn = rxResource({
    params: () => (this.candidates().length ? this.candidates() : undefined),
    stream: ({ params }) =>
      combineLatest(params.map(({ toggle }) => (toggle ? this.toggles.isFeatureToggled(toggle) : of(true)))).pipe(
        map((answers) => params.filter((_, index) => answers[index])),
      ),
  });

  protected readonly platforms = computed(
    () => this.switchedOn.value() ?? this.candidates().filter(({ toggle }) => !toggle),
  );
}
