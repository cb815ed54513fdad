import { Component, computed, DestroyRef, inject, input, type OnInit, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, forkJoin, interval, ReplaySubject, switchMap, take, tap, timer } from 'rxjs';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { OnboardSharedService } from '#sign-in/onboard-shared.service';
import {
  CompletingRegistrationStepTable,
  type Discipline,
  RunOnlyCompletingRegistrationStepTable,
} from './registration-steps';

const STAGE_MS = 3000;

/**
 * Shows the progress while a new member's first plan is made. The stages follow a timer, but the last one waits until
 * the back end has completed the registration.
 */
@Component({
  selector: 'lib-onboard-completing-registration',
  imports: [IconComponent, TranslatePipe],
  template: `
    <div class="lock muted"><svg appIcon="lock" /></div>
    <div class="picture">
      @if (step().score; as discipline) {
        <b class="ring ring-sm" [class]="discipline">{{ qorScore()[discipline] }}</b>
      } @else if (!step().icon && profileIconUrl()) {
        <img alt="Step Icon" lang="en" [src]="profileIconUrl()" />
      } @else {
        <svg [appIcon]="step().icon ?? 'user-circle'" [class.is-done]="isDone()" />
      }
    </div>
    <h2>{{ step().headerText | translate }}<span class="ellipsis" aria-hidden="true" [hidden]="isDone()">...</span></h2>
    <div
      class="progress"
      role="progressbar"
      [attr.aria-label]="step().headerText | translate"
      [attr.aria-valuenow]="step().progress"
    >
      <span [style.width.%]="step().progress"></span>
    </div>
    <p role="status">{{ step().progressInfoText | translate }}</p>
  `,
  styleUrls: ['./closing.css', './onboard-completing-registration.component.css'],
})
export class OnboardCompletingRegistrationComponent implements OnInit {
  private readonly results = inject(OnboardSharedService).getRegistrationCompleteAPI();
  private readonly destroyRef = inject(DestroyRef);

  readonly qorScore = input<Partial<Record<Discipline, number>>>({});
  readonly profileIconUrl = input<string>();
  readonly displayModal = input<DisplayModal>();
  readonly isRunQor = input(false);
  readonly onboardingComplete = output();

  private readonly position = signal(0);
  private readonly steps = computed(() =>
    this.isRunQor() ? RunOnlyCompletingRegistrationStepTable : CompletingRegistrationStepTable,
  );
  protected readonly step = computed(() => this.steps()[this.position()]!);
  protected readonly isDone = computed(() => this.step().progress === 100);

  /** Whether the registration has worked. The result is kept, since it can arrive before `ngOnInit`. */
  private readonly result = new ReplaySubject<boolean>(1);

  constructor() {
    this.results.pipe(takeUntilDestroyed()).subscribe((hasWorked) => {
      this.result.next(hasWorked);
      if (!hasWorked) this.displayModal()?.hide();
    });
  }

  ngOnInit(): void {
    const last = this.steps().length - 1;
    const stages = interval(STAGE_MS).pipe(
      take(last),
      tap((firing) => this.position.set(Math.min(firing + 1, last - 1))),
    );
    forkJoin([stages, this.result.pipe(take(1))])
      .pipe(
        filter(([, hasWorked]) => hasWorked),
        tap(() => this.position.set(last)),
        switchMap(() => timer(STAGE_MS)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(() => this.onboardingComplete.emit());
  }
}
