import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogService } from '#core/dialogs/dialog.service';
import { latestOf } from '#core/http/answer-of';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { GeneticsService } from '../../genetics/genetics.service';
import { DiagnosticsTitleComponent } from '../diagnostics-title.component';
import { GeneticsGlossaryComponent } from './genetics-glossary.component';
import { GeneticsHeaderComponent } from './genetics-header.component';
import { GeneticsListComponent } from './genetics-list.component';
import { GlossaryDialogComponent } from './glossary-dialog.component';
import './i18n/texts';

const HAS_READ_GLOSSARY = 'gene-navigator-not-first-view';

@Component({
  selector: 'genetics-navigator-page',
  imports: [
    DiagnosticsTitleComponent,
    GeneticsGlossaryComponent,
    GeneticsHeaderComponent,
    GeneticsListComponent,
    IconComponent,
    LoadErrorComponent,
    RouterLink,
    TranslatePipe,
  ],
  template: `
    <app-diagnostics-title [heading]="'lib.genovara.myGenovaraProfile' | translate">
      <a before class="btn btn-icon" routerLink="/genetics" [attr.aria-label]="'action.back' | translate"
        ><svg appIcon="arrow-back-up"
      /></a>
    </app-diagnostics-title>

    @if (geneticsData(); as data) {
      <div class="stack">
        <genetics-header [geneticsData]="data" />
        <genetics-list [genetics]="data.genetics ?? []" />
        <section class="card">
          <h2>
            <button
              type="button"
              class="row"
              [attr.aria-expanded]="expandedInformation()"
              (click)="expandedInformation.set(!expandedInformation())"
            >
              {{ 'lib.genovara.importantGeneticInformation' | translate }}
              <svg class="push" [appIcon]="expandedInformation() ? 'chevron-up' : 'chevron-down'" />
            </button>
          </h2>
          @if (expandedInformation()) {
            <genetics-glossary animate.enter="ngIfExpandHeight" />
          }
        </section>
      </div>
    } @else if (request.error()) {
      <lib-load-error [reading]="request" />
    }
  `,
  styles: `
    [before] {
      margin-left: -8px;
    }
    h2 > button {
      width: 100%;
      min-height: var(--control);
      padding: 0;
      border: 0;
      background: none;
      text-align: left;
    }
  `,
})
export class GeneticsNavigatorPageComponent {
  private readonly genetics = inject(GeneticsService);
  private readonly dialogs = inject(DialogService);
  private readonly storage = inject(LocalstorageService);

  protected readonly request = rxResource({
    params: inject(TranslationService).language,
    stream: () => this.genetics.getGeneticsData(),
  });
  protected readonly geneticsData = latestOf(this.request);
  protected readonly expandedInformation = signal(false);

  constructor() {
    const isLoaded = computed(() => !!this.geneticsData());
    effect(() => isLoaded() && untracked(() => this.introduce()));
  }

  private introduce(): void {
    if (this.storage.getItem(HAS_READ_GLOSSARY) === 'true') return;
    this.dialogs
      .open(GlossaryDialogComponent, { inputs: { isFirstView: true }, panelClass: 'dialog-lg' })
      .instance.acknowledged.subscribe(() => this.storage.setItem(HAS_READ_GLOSSARY, 'true'));
  }
}
