import { Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { CommonUtils } from '#core/common-utils';
import { DialogService, type DisplayModal } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { ViewportService } from '#core/platform/viewport.service';
import { injectWayUp } from '#core/platform/way-up';

/** Explains perks and unlocks, as a dialog or as a page. */
@Component({
  selector: 'app-perk-faq',
  imports: [IconComponent, TranslatePipe],
  template: `
    @if (!displayModal()) {
      @if (isMobile()) {
        <header class="page-head">
          <button type="button" class="btn btn-icon" [attr.aria-label]="'action.back' | translate" (click)="close()">
            <svg appIcon="arrow-left" />
          </button>
          <h1>{{ 'perks.perksTitle' | translate }}</h1>
        </header>
      } @else {
        <h1 class="visually-hidden">{{ 'perks.perksTitle' | translate }}</h1>
      }
    }
    <div class="form" [class]="displayModal() ? '' : 'card one-column'">
      <h2>
        <em>{{ 'perks.perksUnlockingFeature' | translate }}</em>
      </h2>
      <section class="prose">
        <h3>{{ 'perks.whatArePerks' | translate }}</h3>
        <p>{{ 'perks.perksExplanation' | translate }}</p>
      </section>
      <section class="prose">
        <h3>{{ 'perks.earnUnlocks' | translate }}</h3>
        <p>{{ 'perks.earnUnlocksAnswer' | translate }}</p>
      </section>
      @if (displayModal() || !isMobile()) {
        <button
          type="button"
          class="btn btn-icon btn-default is-centred"
          [attr.aria-label]="'action.close' | translate"
          (click)="close()"
        >
          <svg appIcon="x" />
        </button>
      }
    </div>
  `,
  styles: `
    :host(.dialog) {
      max-width: 520px;
      text-align: left;
    }
  `,
})
export class PerkFaqComponent {
  private readonly wayUp = injectWayUp();
  protected readonly isMobile = inject(ViewportService).isMobile;

  /** Undefined if the component is shown as a page, not as a dialog. */
  readonly displayModal = input<DisplayModal>();

  protected close(): void {
    const dialog = this.displayModal();
    if (dialog) dialog.hide();
    else this.wayUp('/perks');
  }
}

/** Returns a function that opens the explanation: on a phone as a page, in a wider window as a dialog. */
export function injectOpenFaq(): () => void {
  const router = inject(Router);
  const dialogs = inject(DialogService);
  return () => void (CommonUtils.isMobile() ? router.navigateByUrl('/perks/faq') : dialogs.open(PerkFaqComponent));
}
