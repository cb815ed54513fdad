import {
  Component,
  computed,
  DestroyRef,
  type ElementRef,
  inject,
  linkedSignal,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { switchMap, tap, timer } from 'rxjs';
import { isTrue } from '#core/flag';
import { latestOf, readAgain } from '#core/http/answer-of';
import { retriedResource } from '#core/http/retried-resource';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { identityCheck } from '#core/outside/identity-check';
import { IdStatus } from '#core/profile/id-status';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { SaveErrorComponent } from '#library/field/save-error.component';
import { IdVerificationService } from '../../id-verification.service';
import { IDENTITY_SUPPORT_LINK } from '../support-link';

/** The card with the state of the member's identity check. The provider displays the check itself in `container`. */
@Component({
  selector: 'lib-id-verification',
  imports: [BusyButtonComponent, IconComponent, SaveErrorComponent, TranslatePipe],
  template: `
    <div class="row">
      <svg class="id" appIcon="id" />
      <p class="small">{{ 'lib.idVerification.message' | translate }}</p>
      <div aria-live="polite">
        @if (status() === statuses.NOT_VERIFIED && isEnabled() && hide()) {
          <button type="button" class="btn btn-primary" [libBusy]="saving.pending()" (click)="verify()">
            {{ 'lib.idVerification.verifyIdentity' | translate }}
          </button>
        } @else if (status() === statuses.STARTED || status() === statuses.HANDED_IN) {
          <p class="notice is-warning"><svg appIcon="clock" />{{ 'lib.idVerification.inProgress' | translate }}</p>
        } @else if (status() === statuses.VERIFIED) {
          <p class="notice is-success"><svg appIcon="circle-check" />{{ 'lib.idVerification.verified' | translate }}</p>
        } @else if (status() === statuses.FAILED) {
          <p class="notice is-error">
            <svg appIcon="alert-triangle" />
            <span>
              {{ 'lib.idVerification.verificationError' | translate }}
              <a [href]="supportLink">{{ 'support' | translate }}</a>.
            </span>
          </p>
        }
      </div>
    </div>
    <lib-save-error [saving]="saving" />
    <div #container id="verificationContainer" [hidden]="hide()"></div>
  `,
  styles: `
    .row {
      flex-wrap: wrap;
      gap: var(--s3) var(--s4);
    }
    .id {
      width: 55px;
      height: 55px;
      stroke-width: 1.25;
    }
    .row > p {
      flex: 1 1 14em;
    }
    @media (max-width: 575px) {
      .row > div {
        display: grid;
        flex-basis: 100%;
        align-items: start;
        /* The room of a notice, kept while the state is being read. */
        min-height: 48px;
      }
    }
  `,
  host: { class: 'card form' },
})
export class IdVerificationComponent {
  /** Emits when a check that was made here has succeeded. */
  readonly verified = output();

  private readonly service = inject(IdVerificationService);
  private readonly card = inject(DestroyRef);
  private readonly container = viewChild.required<ElementRef<HTMLElement>>('container');

  private readonly state = retriedResource({
    stream: () => this.service.verificationInitial().pipe(tap((state) => this.onState(Number(state?.status)))),
  });
  private readonly verification = latestOf(this.state);

  protected readonly statuses = IdStatus;
  protected readonly supportLink = IDENTITY_SUPPORT_LINK;
  protected readonly status = linkedSignal(() => Number(this.verification()?.status));
  protected readonly isEnabled = computed(() => isTrue(this.verification()?.enabled));
  protected readonly hide = signal(true);
  protected readonly saving = new Saving();

  protected verify(): void {
    const container = this.container().nativeElement;
    const begin = () =>
      this.service.verificationToken().pipe(
        tap(() => this.hide.set(false)),
        switchMap((token) => identityCheck.begin(token, container, (applicationId) => this.complete(applicationId))),
      );
    this.saving.run(begin, { failed: () => this.hide.set(true) });
  }

  private complete(applicationId: string): void {
    // The back end expects this request twice. The second one follows the answer to the first.
    const report = () => this.service.verificationComplete(applicationId);
    this.saving.run(() => report().pipe(switchMap(report)), {
      done: (answer) => {
        this.status.set(IdStatus.HANDED_IN);
        timer(Number(answer?.timeout) || 0)
          .pipe(takeUntilDestroyed(this.card))
          .subscribe(() => readAgain(this.state));
      },
    });
  }

  private onState(status: number): void {
    if (!this.hide() && status === IdStatus.VERIFIED) this.verified.emit();
    this.hide.set(true);
  }
}
