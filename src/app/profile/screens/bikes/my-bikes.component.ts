import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { finalize, map, type Observable } from 'rxjs';
import { DEFAULT_ERROR_MESSAGE } from '#core/constants/app-constants';
import { ConfirmationModalComponent } from '#core/dialogs/confirmation-modal.component';
import { DialogService } from '#core/dialogs/dialog.service';
import { closeOnBack } from '#core/dialogs/layers';
import { MessagesService } from '#core/dialogs/messages.service';
import { withInnerEdits } from '#core/edits';
import { isTrue } from '#core/flag';
import { serverMessageOf } from '#core/http/failures';
import { saveEdits } from '#core/http/save-edits';
import { Saving } from '#core/http/saving';
import { sameId } from '#core/ids';
import { TranslationService } from '#core/language/translation.service';
import type { Bike } from '#core/profile/profile.records';
import { UserProfileService } from '#core/profile/user-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { escapeHtml } from '#core/text';
import { ToastService } from '#core/toast/toast.service';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { LoadingOverlayComponent } from '#library/loaders/loading-overlay.component';
import { isStored } from './bike-draft';
import { BikeEditorComponent } from './bike-editor.component';
import { BikeRowComponent } from './bike-row.component';
import { BikeViewComponent } from './bike-view.component';
import { MyBikesLearnMoreModalComponent } from './my-bikes-learn-more-modal.component';
import './i18n/texts';

const withFourDecimals = (value: Bike['cda']) =>
  value == null || value === '' || Number.isNaN(Number(value)) ? value : Number(value).toFixed(4);

/** The athlete's bikes: a list in which one bike can be opened as a card, or the editor in place of the list. */
@Component({
  selector: 'app-my-bikes',
  imports: [
    BikeEditorComponent,
    BikeRowComponent,
    BikeViewComponent,
    LoadErrorComponent,
    LoadingOverlayComponent,
    TranslatePipe,
  ],
  templateUrl: './my-bikes.component.html',
  styles: `
    h2 {
      outline: 0;
    }
    li + li {
      border-top: 1px solid var(--line);
    }
    .head {
      flex-wrap: wrap;
      justify-content: end;
    }
    .card > .head > .btn.btn-primary:last-child {
      margin-right: 0;
    }
    .head > h2 {
      flex-basis: max-content;
    }
  `,
})
export class MyBikesComponent {
  private readonly profiles = inject(UserProfileService);
  private readonly dialogs = inject(DialogService);
  private readonly messages = inject(MessagesService);
  private readonly toasts = inject(ToastService);
  private readonly translation = inject(TranslationService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly page = inject(DestroyRef);
  private readonly session = inject(LocalstorageService);

  protected readonly hasLoaded = signal(false);
  protected readonly hasFailed = signal(false);
  protected readonly athleteId = this.session.memberId;
  protected readonly measurementSystem = computed(() => this.session.athlete().measurementSystem!);
  /**
   * The bikes of the cached profile, which is updated when they are loaded and when one is set to active or inactive.
   */
  protected readonly bikes = computed(() =>
    ((this.hasLoaded() && this.session.athlete().bikes) || []).map((bike): Bike => ({
      ...bike,
      cda: withFourDecimals(bike.cda),
      crr: withFourDecimals(bike.crr),
    })),
  );

  protected readonly loaderToBeVisible = signal(false);
  protected readonly selectedBike = signal<Bike | undefined>(undefined);
  protected readonly editingBike = signal<Partial<Bike> | undefined>(undefined);
  protected readonly saving = new Saving();
  protected readonly deleting = new Saving();
  protected readonly isTrue = isTrue;
  protected readonly isStored = isStored;
  protected readonly sameId = sameId;

  private readonly editor = viewChild(BikeEditorComponent);

  constructor() {
    this.getBikeProfiles();
    closeOnBack(
      () => !!this.editingBike(),
      () => this.stepBack(),
      () => !!this.editor()?.isEdited(),
    );
  }

  /** Loads the bikes. Set `isQuiet` to show no message if that fails, for example in an automatic retry. */
  protected getBikeProfiles({ isQuiet = false, whenShown }: { isQuiet?: boolean; whenShown?: () => void } = {}): void {
    this.loaderToBeVisible.set(!isQuiet);
    this.profiles
      .profile()
      .pipe(
        finalize(() => this.loaderToBeVisible.set(false)),
        takeUntilDestroyed(this.page),
      )
      .subscribe({
        next: () => {
          this.hasLoaded.set(true);
          this.hasFailed.set(false);
        },
        complete: () => this.page.destroyed || whenShown?.(),
        error: () => {
          this.hasFailed.set(true);
          if (!isQuiet) this.messages.defaultErrorModalMessage()?.hideWhen(this.hasLoaded);
        },
      });
  }

  protected addBike(): void {
    this.editBike({ active: true, nickName: '', memberId: this.athleteId() });
  }

  protected editBike(bike: Partial<Bike> | undefined): void {
    this.editingBike.set(bike);
    this.focusOn('h2');
  }

  protected selectBike(bike: Bike | undefined): void {
    const index = this.bikes().findIndex(({ bikeId }) => sameId(bikeId, (bike ?? this.selectedBike())?.bikeId));
    this.selectedBike.set(bike);
    this.focusOn(`li:nth-child(${index + 1}) .name`);
  }

  protected save(bike: Bike): void {
    const { bikeId, bikeName } = bike;
    const before = this.bikes();
    const isNew = (other: Bike) => !before.some((former) => sameId(former.bikeId, other.bikeId));
    // If the answer to a save is lost, this finds out whether a new bike was stored anyway. An edited bike needs no
    // such check: saving it twice does no harm.
    const isThere = (bikes: Bike[]) =>
      !isStored(bike) && bikes.some((other) => other.nickName === bikeName && isNew(other));
    const send = (each: Bike) =>
      this.profiles.saveBike(this.athleteId()!, {
        ...each,
        crr: each.manualMatrix?.crr,
        cda: each.manualMatrix?.baseCda,
        nickName: each.bikeName,
      });
    const former = isStored(bike) && (this.editingBike() as Bike);
    const now = this.profiles.profile().pipe(map(({ bikes }) => bikes?.find((other) => sameId(other.bikeId, bikeId))));
    const request = former
      ? saveEdits(now.pipe(map((stored) => stored ?? former)), former, bike, send, withInnerEdits)
      : send(bike);
    this.write(this.saving, bike, request, isThere, 'gearSection.saved');
  }

  protected removeBike({ nickName, bikeId }: Partial<Bike>): void {
    const name = nickName || this.translation.instant('gearSection.currentBike');
    const message = escapeHtml(`${this.translation.instant('gearSection.areYouSureMsg')} ${name}?`);
    this.dialogs.open(ConfirmationModalComponent, { inputs: { message } }).instance.confirmation.subscribe((yes) => {
      const isGone = (bikes: Bike[]) => !bikes.some((bike) => sameId(bike.bikeId, bikeId));
      const request = this.profiles.deleteBike(this.athleteId()!, bikeId!);
      if (yes) this.write(this.deleting, bikeId, request, isGone, 'gearSection.deleted');
    });
  }

  protected onServerError(failure: unknown): void {
    this.messages.defaultErrorModalMessage(serverMessageOf(failure) ?? DEFAULT_ERROR_MESSAGE);
  }

  protected openLearnMoreModal(): void {
    this.dialogs.open(MyBikesLearnMoreModalComponent, { panelClass: ['dialog-lg', 'is-full'] });
  }

  /** Returns from the editor to the list. Asks first whether to discard the edits, if there are any. */
  private async stepBack(): Promise<void> {
    if (this.saving.pending() || this.deleting.pending()) return;
    if (!this.editor()?.isEdited() || (await this.dialogs.mayDiscard())) this.editBike(undefined);
  }

  private write(
    saving: Saving,
    content: unknown,
    request: Observable<unknown>,
    isDone: (bikes: Bike[]) => boolean,
    doneKey: string,
  ): void {
    const look = () => this.profiles.profile().pipe(map(({ bikes }) => isDone(bikes ?? []) || undefined));
    saving.run(() => saving.once.send(content, request, look), {
      done: () => {
        this.editingBike.set(undefined);
        this.selectedBike.set(undefined);
        this.getBikeProfiles({ whenShown: () => this.focusOn('h2') });
        this.toasts.show(this.translation.instant(doneKey));
      },
      failed: (_text, cause) => this.onServerError(cause),
    });
  }

  /** Moves the focus, because the control that was pressed disappears when list, card and editor replace each other. */
  private focusOn(selector: string): void {
    afterNextRender(() => this.host.querySelector<HTMLElement>(selector)?.focus(), { injector: this.injector });
  }
}
