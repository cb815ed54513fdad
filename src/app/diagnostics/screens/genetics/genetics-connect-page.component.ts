import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, type ParamMap, Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { ConfirmationModalComponent } from '#core/dialogs/confirmation-modal.component';
import { DialogService } from '#core/dialogs/dialog.service';
import { answerOf } from '#core/http/answer-of';
import { retriedResource } from '#core/http/retried-resource';
import { Saving } from '#core/http/saving';
import { TranslationService } from '#core/language/translation.service';
import { environment } from '#environment';
import { SaveErrorComponent } from '#library/field/save-error.component';
import { GENETICS_OAUTH_STATE, GeneticsService } from '../../genetics/genetics.service';
import { logFailure } from '../chart-page/chart-parts';
import { GenomeUploadComponent } from './genome-upload.component';

/** Explains how to get a genome file, and uploads it. */
@Component({
  selector: 'genetics-connect-page',
  imports: [GenomeUploadComponent, NgTemplateOutlet, SaveErrorComponent, TranslatePipe],
  templateUrl: './genetics-connect-page.component.html',
  styles: `
    :host {
      display: grid;
      align-items: start;
      gap: var(--gutter);
    }
    .card {
      display: grid;
      gap: var(--s3);
    }
    ol {
      padding-left: var(--s5);
      list-style: decimal;
      overflow-wrap: anywhere;
    }
    li + li {
      margin-top: var(--s1);
    }
    @media (min-width: 576px) {
      :host {
        grid-template-columns: minmax(200px, 1fr) minmax(0, 3fr);
      }
    }
  `,
})
export class GeneticsConnectPageComponent {
  private readonly genetics = inject(GeneticsService);
  private readonly router = inject(Router);
  private readonly dialogs = inject(DialogService);
  private readonly translation = inject(TranslationService);

  readonly isRunQor = input(false);

  protected readonly variant = computed(() => {
    const texts = `lib.genetics.${this.isRunQor() ? 'runQorDesc' : 'korvidDesc'}`;
    return { desc1: `${texts}.desc1`, desc2: `${texts}.desc2`, desc3: `${texts}.desc3` };
  });
  protected readonly providers = [
    { name: '23andMe', url: environment.TWENTYTHREEANDME_URL },
    { name: 'Ancestry', url: environment.ANCESTRY_URL },
  ];
  protected readonly saving = new Saving();
  protected readonly geneticsData = answerOf(
    retriedResource({ stream: () => this.genetics.getGeneticsData().pipe(logFailure()) }),
  );

  constructor() {
    inject(ActivatedRoute)
      .queryParamMap.pipe(takeUntilDestroyed())
      .subscribe((query) => this.offerToLink(query));
  }

  protected openDashboard(): void {
    void this.router.navigateByUrl('/genetics');
  }

  /**
   * Asks the member before the code in the address is sent. Otherwise, a link from somebody else could connect that
   * person's DNA test to the member's account.
   */
  private offerToLink(query: ParamMap): void {
    if (query.has('error')) return console.error('23andMe error:', query.get('error'), query.get('error_description'));
    const code = query.get('code');
    if (!code || query.get('state') !== GENETICS_OAUTH_STATE) return;

    const [modalTitle, message] = ['linkAccount', 'linkAccountWarning'].map((key) =>
      this.translation.instant(`lib.genetics.${key}`),
    );
    this.dialogs
      .open(ConfirmationModalComponent, { inputs: { modalTitle, message } })
      .instance.confirmation.subscribe((isConfirmed) => {
        if (isConfirmed)
          this.saving.run(() => this.genetics.addGeneticDevice(code), { done: () => this.openDashboard() });
      });
  }
}
