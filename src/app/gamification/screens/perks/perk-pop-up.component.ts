import { Component, computed, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '#environment';
import { STORE_PAGE } from '#core/constants/routes';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { TranslationService } from '#core/language/translation.service';
import { SisterAppService } from '#core/outside/sister-app.service';
import { browserWindow } from '#core/platform/browser-window';
import { getPerkSrc } from '../../perk-rules';
import type { MemberFeaturePerk } from '../../perk.records';
import { type PerkPopUpText, PerkPopUpTextTable } from './perk-pop-up-texts';

/** Congratulates the member on an unlocked perk, and leads to what the perk offers. */
@Component({
  selector: 'app-perk-pop-up',
  imports: [TranslatePipe],
  template: `
    @if (perkPopUp(); as row) {
      <div class="form" [lang]="language()">
        <img class="is-centred" alt="" width="64" height="64" [src]="picture()" />
        <h2>
          <em>{{ row.title }}</em>
        </h2>
        <p>{{ row.description }}</p>
        @if (row.code) {
          <em class="figure code">{{ row.code }}</em>
          <em class="small muted">{{ row.subtitle }}</em>
        }
        <button type="button" class="btn btn-primary" (click)="action(row)">{{ row.buttonText }}</button>
      </div>
    } @else {
      <h2>
        <em>{{ perk().title }}</em>
      </h2>
      <p>{{ 'perks.unlocked' | translate }}</p>
    }
    <button type="button" class="btn btn-link" (click)="displayModal()?.hide()">{{ 'dismiss' | translate }}</button>
  `,
  styles: `
    .form {
      text-align: center;
    }
    h2,
    .btn-primary {
      white-space: pre-line;
    }
    p {
      color: var(--text-soft);
    }
    .code {
      padding: var(--s3);
      border-radius: var(--r2);
      background: var(--sunken);
      font-weight: 650;
      -webkit-user-select: all;
      user-select: all;
    }
    .btn-link {
      margin-top: var(--s3);
    }
  `,
})
export class PerkPopUpComponent {
  private readonly router = inject(Router);
  private readonly translation = inject(TranslationService);
  private readonly sisterApps = inject(SisterAppService);

  readonly perk = input.required<MemberFeaturePerk>();
  readonly displayModal = input<DisplayModal>();

  protected readonly language = computed(() => (this.translation.getCurrentLanguage() === 'es' ? 'es' : 'en'));
  protected readonly picture = computed(() => getPerkSrc(this.perk().featurePerkType));
  protected readonly perkPopUp = computed(() =>
    PerkPopUpTextTable[this.language()].find(({ featurePerkType }) => featurePerkType === this.perk().featurePerkType),
  );

  protected action({ code, link }: PerkPopUpText): void {
    // The dialog stays open, as the member has to enter the code at the store.
    if (code) return this.visitStore();
    this.displayModal()?.hide();
    if (link === 'vantrix') this.sisterApps.open('Vantrix', '/', '_system');
    else if (link) void this.router.navigateByUrl(link);
  }

  private visitStore(): void {
    if (environment.STORE_URL) browserWindow.open(environment.STORE_URL + STORE_PAGE);
    else this.sisterApps.explainAbsence(this.translation.instant('sidebar.store'));
  }
}
