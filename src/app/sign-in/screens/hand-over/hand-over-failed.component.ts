import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { LocalstorageService } from '#core/session/localstorage.service';
import { NoticePageComponent } from '#library/notice-page/notice-page.component';

@Component({
  selector: 'app-hand-over-failed',
  imports: [NoticePageComponent, RouterLink, TranslatePipe],
  template: `
    <app-notice-page icon="alert-triangle" [heading]="'handOver.failed' | translate">
      <p>{{ (refused() ? 'handOver.refused' : 'error.somethingWrongTryAgain') | translate }}</p>
      @if (session.hasUserSignedIn()) {
        <p>{{ 'handOver.stillSignedIn' | translate: { name: name() } }}</p>
        <a class="btn btn-primary" routerLink="/" replaceUrl>{{ 'action.continue' | translate }}</a>
      }
      <a class="btn btn-default" routerLink="/login" replaceUrl>{{ 'login.login' | translate }}</a>
    </app-notice-page>
  `,
})
export class HandOverFailedComponent {
  /** Whether the sign-in was refused. False if the back end couldn't be reached. */
  readonly refused = input.required<boolean>();

  protected readonly session = inject(LocalstorageService);
  protected readonly name = computed(() => {
    const { firstName, lastName } = this.session.getCoachID() ? this.session.coach() : this.session.athlete();
    return [firstName, lastName].join(' ').trim();
  });
}
