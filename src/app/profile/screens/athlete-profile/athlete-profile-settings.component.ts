import { Component, inject } from '@angular/core';
import { LocalstorageService } from '#core/session/localstorage.service';
import { AthleteBioComponent } from './athlete-bio.component';
import { TrainingHistoryComponent } from './training-history.component';
import { VelkarisComponent } from './velkaris.component';

/** The cards of the athlete's profile. Each card saves only its own fields, so that none undoes another's changes. */
@Component({
  selector: 'app-athlete-profile-settings',
  imports: [AthleteBioComponent, TrainingHistoryComponent, VelkarisComponent],
  template: `
    @if (session.memberId()) {
      <app-velkaris [profile]="session.athlete()" />
      <app-training-history [profile]="session.athlete()" />
      <app-athlete-bio [profile]="session.athlete()" />
    }
  `,
  host: { class: 'stack' },
})
export class AthleteProfileSettingsComponent {
  protected readonly session = inject(LocalstorageService);
}
