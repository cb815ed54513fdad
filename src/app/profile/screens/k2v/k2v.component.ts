import { Component, computed, inject, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { finalize } from 'rxjs';
import { DialogService } from '#core/dialogs/dialog.service';
import { isTrue } from '#core/flag';
import { answerOf } from '#core/http/answer-of';
import { IconComponent } from '#core/icons/icon.component';
import { ViewportService } from '#core/platform/viewport.service';
import { UserProfileService } from '#core/profile/user-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { SegmentedControlToggleComponent } from '#library/choice/segmented-control-toggle.component';
import { FooterComponent } from '#library/footer/footer.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { bricksOf } from './bricks';
import { K2vInfoComponent } from './k2v-info.component';

const ROWS = [
  { label: 'K2V Factor', field: 'bikeToRunFactorOverall', count: 10, whileLoading: '0' },
  { label: 'Korvids', field: 'bikeToRunKorvids', count: 3, whileLoading: '0' },
  { label: 'Sport Age', field: 'bikeToRunSportAge', count: 3, whileLoading: '0' },
  { label: 'FTHR', field: 'bikeToRunFthr', count: 3, whileLoading: '' },
] as const;

/** Shows whether the training should favour the bike or the run, and switches that adjustment on or off. */
@Component({
  selector: 'app-k2v',
  imports: [FooterComponent, IconComponent, LoadErrorComponent, SegmentedControlToggleComponent],
  templateUrl: './k2v.component.html',
  styleUrl: './k2v.component.css',
})
export class K2vComponent {
  private readonly profiles = inject(UserProfileService);
  private readonly session = inject(LocalstorageService);
  private readonly dialogs = inject(DialogService);
  private readonly viewport = inject(ViewportService);

  protected readonly factors = rxResource({ stream: () => this.profiles.qvx() });
  private readonly scores = answerOf(this.factors);
  protected readonly rows = computed(() =>
    ROWS.map(({ label, field, count, whileLoading }) => {
      const score = this.scores()?.[field];
      return { label, text: score ?? (this.factors.isLoading() ? whileLoading : '-'), ...bricksOf(count, score) };
    }),
  );

  /** The choices that are being saved, the latest last. If there are none, the switch shows the stored one. */
  private readonly underWay = signal<boolean[]>([]);
  protected readonly k2VFactor = computed(() => this.underWay().at(-1) ?? isTrue(this.session.athlete().k2vFactor));
  protected readonly choices = computed(() => {
    const lead = this.viewport.isMobile() ? '' : 'K2V ';
    return [
      { value: true, displayValue: `${lead}On` },
      { value: false, displayValue: `${lead}Off` },
    ];
  });

  protected updateK2V(state: boolean): void {
    if (state === this.k2VFactor()) return;
    this.underWay.update((choices) => [...choices, state]);
    // Saves of the profile usually end in the order in which they began, so the choice that was just saved is the first
    // in the list.
    this.profiles
      .saveProfile({ k2vFactor: state ? 'true' : 'false' })
      .pipe(finalize(() => this.underWay.update((choices) => choices.slice(1))))
      .subscribe({ error: console.error });
  }

  protected openInformation(): void {
    this.dialogs.open(K2vInfoComponent, { panelClass: ['dialog-lg', 'is-full'] });
  }
}
