import { Component, computed, ErrorHandler, inject, viewChild } from '@angular/core';
import { map, tap } from 'rxjs';
import { DashboardService } from '#coaching/dashboard.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { answerOf } from '#core/http/answer-of';
import { serverMessageOf } from '#core/http/failures';
import { retriedResource } from '#core/http/retried-resource';
import { MemberPreferencesService } from '#core/profile/member-preferences.service';
import { UserProfileService } from '#core/profile/user-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import type { AccountAddress } from '../../assessment.records';
import { systemOf } from '../../environment';
import { ThresholdHistoryComponent } from './threshold-history.component';

@Component({
  selector: 'app-threshold-history',
  imports: [ThresholdHistoryComponent],
  template: `
    <lib-threshold-history
      [measurementSystem]="measurementSystem()"
      [prefDateFormat]="profile().prefDateFormat || 'MM/DD/YYYY'"
      [accountAddress]="accountAddress()"
      [memberPreference]="memberPreference()"
      (postUpdate)="postUpdate()"
      (onError)="onError($event)"
    />
  `,
  styles: ':host { display: block; }',
})
export class ThresholdHistoryPageComponent {
  readonly history = viewChild.required(ThresholdHistoryComponent);

  private readonly account = inject(UserProfileService);
  private readonly preferences = inject(MemberPreferencesService);
  private readonly dashboard = inject(DashboardService);
  private readonly messages = inject(MessagesService);
  private readonly errors = inject(ErrorHandler);
  private readonly report = { error: (failure: unknown) => this.errors.handleError(failure) };

  protected readonly profile = inject(LocalstorageService).athlete;
  protected readonly measurementSystem = computed(() => systemOf(this.profile()));
  protected readonly accountAddress = answerOf(
    retriedResource({
      stream: () =>
        this.account.subscription().pipe(
          map((record) => record?.accountAddress),
          tap<AccountAddress | undefined>(this.report),
        ),
    }),
  );
  protected readonly memberPreference = answerOf(
    retriedResource({
      stream: () =>
        this.preferences.getMemberPreferences().pipe(tap({ ...this.report, next: () => this.markAsSeen() })),
    }),
  );

  protected postUpdate(): void {
    this.account.profile().subscribe(this.report);
  }

  protected onError(failure: unknown): void {
    this.messages.defaultErrorModalMessage(serverMessageOf(failure));
  }

  private markAsSeen(): void {
    if (!Number(this.profile().assessmentChecked)) this.dashboard.enableAssessment().subscribe(this.report);
  }
}
