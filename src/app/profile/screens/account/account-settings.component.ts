import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { map, timer } from 'rxjs';
import { SETTINGS_PAGES } from '#core/constants/menus';
import { answerOf } from '#core/http/answer-of';
import { retriedResource } from '#core/http/retried-resource';
import { isiOSApp } from '#core/platform/platform';
import { UserProfileService } from '#core/profile/user-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { EditCardComponent } from '#library/edit-card/edit-card.component';
import { EditAccountComponent } from './edit-account.component';
import { IdVerificationComponent } from './id-verification.component';
import { RemoveDataComponent } from './remove-data.component';

const LONGEST_WAIT_MS = 1000;

@Component({
  selector: 'app-account-settings',
  imports: [
    EditAccountComponent,
    EditCardComponent,
    IdVerificationComponent,
    RemoveDataComponent,
    RouterLink,
    TranslatePipe,
  ],
  template: `
    @if (isWaiting()) {
      <div class="card"><div class="skeleton"></div></div>
    }
    @if (hasRemoteRace() && !isLate()) {
      <lib-id-verification (verified)="contact.verification.reload()" />
    }

    <form
      libEditCard
      [hidden]="isWaiting()"
      [heading]="'account.userInformation' | translate"
      [saving]="contact.saving"
      [saveDisabled]="!contact.isFormValid()"
      [(editing)]="editAccount"
      (cancelled)="contact.formReset()"
      (save)="contact.save()"
    >
      <app-edit-account #contact [canEdit]="editAccount()" (subscriptionChange)="editAccount.set(false)" />
      <div class="setting">
        <span>{{ 'account.password' | translate }}</span>
        @if (editAccount()) {
          <a class="btn btn-default" [routerLink]="passwordPage">{{ 'menuAction.updatePassword' | translate }}</a>
        } @else {
          <b aria-hidden="true">••••••••</b>
        }
      </div>
    </form>

    @if (offersRemoval && !isWaiting()) {
      <app-remove-data />
    }
    @if (hasRemoteRace() && isLate()) {
      <lib-id-verification (verified)="contact.verification.reload()" />
    }
  `,
  styles: `
    a {
      justify-self: start;
    }
    /* As high as the card that replaces it. */
    .skeleton {
      height: 550px;
    }
  `,
  host: { class: 'stack' },
})
export class AccountSettingsComponent {
  private readonly session = inject(LocalstorageService);
  private readonly profiles = inject(UserProfileService);
  private readonly reading = retriedResource({
    params: this.session.memberId,
    stream: ({ params }) => this.profiles.getMyRaces(params),
  });
  private readonly races = answerOf(this.reading);

  protected readonly hasRemoteRace = computed(() => !!this.races()?.some(({ remote }) => remote === true));
  /**
   * Whether the races took so long, or had to be read again, that the cards were shown without them. The identity check
   * is then below them.
   */
  protected readonly isLate = toSignal(timer(LONGEST_WAIT_MS).pipe(map(() => !this.reading.hasValue())), {
    initialValue: false,
  });
  /** Whether the cards wait for the races, since the identity check above them would otherwise move them down. */
  protected readonly isWaiting = computed(() => this.reading.status() === 'loading' && !this.isLate());
  protected readonly editAccount = signal(false);
  protected readonly passwordPage = `${SETTINGS_PAGES.account}/change-password`;
  protected readonly offersRemoval = isiOSApp() && !this.session.actsAsAthlete();
}
