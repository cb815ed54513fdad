import {
  afterRenderEffect,
  Component,
  computed,
  type ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { interval, take } from 'rxjs';
import { CommonUtils } from '#core/common-utils';
import { AddRaceStatus } from '#core/constants/app-constants';
import { SINGLE_DAY_ROUTE, WEEKLY_SUMMARY_ROUTE } from '#core/constants/routes';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { type SisterApp, SisterAppService } from '#core/outside/sister-app.service';
import { browserWindow } from '#core/platform/browser-window';
import { PlatformHelper } from '#core/platform/platform';
import { LocalstorageService } from '#core/session/localstorage.service';
import { AdaptiveTooltipComponent } from '#library/tooltip/adaptive-tooltip.component';
import { type AddRaceState, RacesService } from '../../../races.service';
import { progressScreens } from './progress-screens';

const SCREEN_MS = 2500;

/** Shows a series of screens while a race is added. Afterwards, offers to open the race plan or the training. */
@Component({
  selector: 'lib-optimized-race-plan-modal',
  imports: [AdaptiveTooltipComponent, IconComponent, TranslatePipe],
  templateUrl: './optimized-race-plan-modal.component.html',
  styleUrl: './optimized-race-plan-modal.component.css',
})
export class OptimizedRacePlanModalComponent {
  private readonly member = inject(LocalstorageService);
  private readonly sisterApps = inject(SisterAppService);
  private readonly firstButton = viewChild<ElementRef<HTMLElement>>('firstButton');

  readonly modalRef = input<DisplayModal>();
  /** Whether the dialog is part of Vantrix, the race-planning application. */
  readonly isVantrix = input(false);
  readonly addRaceComplete = output();

  protected readonly isRunQor = this.member.isRunQor();
  private readonly screens = progressScreens(this.isRunQor);
  private readonly lastPosition = this.screens.length - 1;
  private readonly ticks = signal(0);
  private readonly added = signal<AddRaceState | undefined>(undefined);

  readonly isComplete = computed(() => !!this.added() && this.ticks() === this.lastPosition);
  protected readonly screen = computed(
    () => this.screens[this.isComplete() ? this.lastPosition : Math.min(this.ticks(), this.lastPosition - 1)]!,
  );
  protected readonly scores = computed(() => {
    const { equalizedSwimQor: swim, equalizedBikeQor: bike, equalizedRunQor: run } = this.member.athlete();
    return { swim, bike, run };
  });

  constructor() {
    interval(SCREEN_MS)
      .pipe(take(this.lastPosition), takeUntilDestroyed())
      .subscribe((count) => {
        this.ticks.set(count + 1);
        this.reportCompletion();
      });
    inject(RacesService)
      .getAddRaceState()
      .pipe(takeUntilDestroyed())
      .subscribe((state) => {
        if (state.status !== AddRaceStatus.COMPLETED) return this.modalRef()?.hide();
        this.added.set(state);
        this.reportCompletion();
      });
    afterRenderEffect(() => this.firstButton()?.nativeElement.focus());
  }

  protected goToRacePlan(): void {
    this.goTo(`/race-plan/${this.added()?.racePlanId ?? ''}`, this.isVantrix() ? undefined : 'Vantrix');
  }

  protected goToTraining(): void {
    const trainingApp = this.isRunQor ? 'RunQor' : 'Korvid';
    this.goTo(
      CommonUtils.isMobile() ? SINGLE_DAY_ROUTE : WEEKLY_SUMMARY_ROUTE,
      this.isVantrix() ? trainingApp : undefined,
    );
  }

  /**
   * Opens a page of `otherApp` or, without one, of this application. This application is loaded from scratch, so that
   * nothing of the old schedule remains.
   */
  private goTo(path: string, otherApp?: SisterApp): void {
    if (otherApp) this.sisterApps.open(otherApp, path, PlatformHelper.isShell() ? '_blank' : '_self');
    else browserWindow.load(location.origin + path);
  }

  private reportCompletion(): void {
    if (this.isComplete()) this.addRaceComplete.emit();
  }
}
