import { Component, computed } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadingOverlayComponent } from '#library/loaders/loading-overlay.component';
import { EFFECT_CATEGORIES } from '../../genetics/results';
import { DiagnosticsTitleComponent } from '../diagnostics-title.component';
import { injectPerk } from '../perk-lock/perk';
import { PerkLockComponent } from '../perk-lock/perk-lock.component';
import { GaugeChartSvgComponent } from './gauge-chart-svg.component';
import { GeneticsConnectPageComponent } from './genetics-connect-page.component';
import './i18n/texts';

@Component({
  selector: 'genetics-connect-host',
  imports: [
    DiagnosticsTitleComponent,
    GaugeChartSvgComponent,
    GeneticsConnectPageComponent,
    LoadingOverlayComponent,
    PerkLockComponent,
    TranslatePipe,
  ],
  template: `
    <app-diagnostics-title [heading]="'sidebar.genovara' | translate" />
    @if (perk.request.isLoading()) {
      <app-loading-overlay />
    }
    @if (isUnlocked()) {
      <genetics-connect-page />
    } @else {
      <app-perk-lock description="perks.genovaraUnlockDescription" [perk]="perk" [locksMeanwhile]="true">
        <div class="card picture">
          @for (category of categories; track category) {
            <gauge-chart-svg
              [chartType]="category.chartType"
              [title]="category.text | translate"
              [result]="$first ? 40 : 'high'"
            />
          }
        </div>
      </app-perk-lock>
    }
  `,
  styles: `
    .picture {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(100%, max(270px, 40%)), 1fr));
      max-height: 600px;
      overflow: hidden;
    }
  `,
})
export class GeneticsConnectHostComponent {
  protected readonly categories = EFFECT_CATEGORIES;
  protected readonly perk = injectPerk('GENOVARA');
  protected readonly isUnlocked = computed(() => this.perk.request.hasValue() && this.perk.status() !== 'LOCKED');
}
