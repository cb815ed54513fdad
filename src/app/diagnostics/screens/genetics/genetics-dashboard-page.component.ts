import { Component, computed, effect, inject, signal } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogService } from '#core/dialogs/dialog.service';
import { answerOf } from '#core/http/answer-of';
import { FreshRecord } from '#core/http/edited-record';
import { retriedResource } from '#core/http/retried-resource';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { DismissableBlockComponent } from '#library/dismissable/dismissable-block.component';
import { SaveErrorComponent } from '#library/field/save-error.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { GeneticsService } from '../../genetics/genetics.service';
import { EFFECT_CATEGORIES } from '../../genetics/results';
import { DiagnosticsTitleComponent } from '../diagnostics-title.component';
import { GaugeChartSvgComponent } from './gauge-chart-svg.component';
import { GenomeUploadComponent } from './genome-upload.component';
import { GlossaryDialogComponent } from './glossary-dialog.component';
import './i18n/texts';

/** The member's DNA results, with a card for each category. A member without results is redirected to the upload. */
@Component({
  selector: 'genetics-dashboard-page',
  imports: [
    DiagnosticsTitleComponent,
    DismissableBlockComponent,
    GaugeChartSvgComponent,
    GenomeUploadComponent,
    IconComponent,
    LoadErrorComponent,
    RouterLink,
    SaveErrorComponent,
    TranslatePipe,
  ],
  templateUrl: './genetics-dashboard-page.component.html',
  styles: `
    .card,
    .effects {
      display: grid;
      gap: var(--s3);
    }
    .effects {
      gap: var(--gutter);
    }
    .effects > .card {
      grid-template-rows: auto 1fr auto;
      text-align: center;
    }
    .effects p {
      padding-top: var(--s4);
      border-top: 1px solid var(--line);
    }
    .effects .btn {
      justify-self: center;
    }
    .buttons {
      display: flex;
      flex-wrap: wrap;
      gap: var(--s3);
    }
    h2 > .icon {
      color: var(--success-strong);
    }
    @media (max-width: 575px) {
      .buttons > * {
        flex: 1 1 auto;
      }
    }
    @media (min-width: 901px) {
      .effects {
        grid-template-columns: 1fr 1fr;
      }
    }
  `,
})
export class GeneticsDashboardPageComponent {
  private readonly genetics = inject(GeneticsService);
  private readonly dialogs = inject(DialogService);
  private readonly translation = inject(TranslationService);

  protected readonly categories = EFFECT_CATEGORIES;
  protected readonly saving = new Saving();
  protected readonly serverSuccess = signal(false);
  private readonly connectionTest = retriedResource({ stream: () => this.genetics.getConnectionStatus() });
  protected readonly connectionStatus = answerOf(this.connectionTest);
  private readonly results = new FreshRecord({
    of: () => (this.connectionStatus() ? this.translation.language() : undefined),
    read: () => this.genetics.getGeneticsData(),
  });
  protected readonly geneticsData = this.results.stored;
  protected readonly failedRequest = computed(() => {
    if (this.results.hasFailed()) return this.results;
    return this.connectionTest.error() && this.connectionTest;
  });

  constructor() {
    const router = inject(Router);
    effect(() => {
      // Replace this page in the history. Otherwise, the back button would return here, only to redirect again.
      if (this.connectionStatus() === false) void router.navigateByUrl('/genetics/connect', { replaceUrl: true });
    });
  }

  protected openModal(): void {
    this.dialogs.open(GlossaryDialogComponent, { panelClass: 'dialog-lg' });
  }
}
