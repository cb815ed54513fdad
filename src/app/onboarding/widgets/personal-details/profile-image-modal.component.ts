import { Component, computed, inject, input, output, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { answerOf } from '#core/http/answer-of';
import { Saving } from '#core/http/saving';
import { AthleteProfileService } from '#core/profile/athlete-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { BackArrowButtonComponent } from '#library/back-arrow-button/back-arrow-button.component';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { ChoosePictureDirective } from '#library/picture/choose-picture.directive';
import { PictureButtonComponent } from './picture-button.component';

/** Shows a preview of the chosen picture, and uploads it only when the member saves it. */
@Component({
  selector: 'lib-profile-image-modal',
  imports: [
    BackArrowButtonComponent,
    BusyButtonComponent,
    ChoosePictureDirective,
    DialogHeadComponent,
    PictureButtonComponent,
    TranslatePipe,
  ],
  template: `
    <lib-back-arrow-button (onBack)="displayModal().hide()" />
    <lib-dialog-head (close)="displayModal().hide()">
      <h2>{{ 'profileImage.add' | translate }}</h2>
    </lib-dialog-head>
    <button
      [appPicture]="shown()"
      [attr.aria-label]="'profileImage.choose' | translate"
      (libChoosePicture)="createPreview($event)"
    ></button>
    @if (!hasImage()) {
      <h3>{{ 'profileImage.privacyTitle' | translate }}</h3>
      <p>{{ 'profileImage.privacyText1' | translate }}</p>
      <p>{{ 'profileImage.privacyText2' | translate }}</p>
    }
    <footer>
      <button
        type="button"
        class="btn btn-primary"
        [disabled]="!canSave()"
        [libBusy]="saving.pending()"
        (click)="save()"
      >
        {{ 'profileImage.saveAndContinue' | translate }}
      </button>
    </footer>
  `,
  styles: `
    :host {
      --size: 168px;
    }
    lib-back-arrow-button {
      top: var(--s4);
    }
    h2 {
      padding-left: var(--s6);
      text-align: center;
    }
    h3 {
      margin-top: var(--s5);
    }
  `,
})
export class ProfileImageModalComponent {
  readonly displayModal = input.required<DisplayModal>();
  /** The URL of the current picture, if the caller has it. Otherwise the dialog loads the picture. */
  readonly imageSrc = input<string>();
  /** Emits a local URL of the uploaded picture. */
  readonly onSave = output<string>();
  readonly onError = output<unknown>();

  private readonly pictures = inject(AthleteProfileService);
  private readonly session = inject(LocalstorageService);
  private readonly stored = answerOf(
    rxResource({
      params: () => (this.imageSrc() ? undefined : this.session.memberId()),
      stream: ({ params }) => this.pictures.getAthleteProfileImage(params, 'large'),
    }),
  );

  protected readonly saving = new Saving();
  protected readonly picked = signal<{ file: File; address: string } | undefined>(undefined);
  protected readonly shown = computed(() => this.picked()?.address ?? (this.imageSrc() || this.stored()));
  protected readonly hasImage = computed(() => !!this.shown());
  protected readonly canSave = computed(() => !!this.picked());

  protected createPreview(file: File): void {
    this.picked.set({ file, address: URL.createObjectURL(file) });
  }

  protected save(): void {
    const picked = this.picked();
    if (!picked) return;
    this.saving.run(() => this.pictures.uploadAthleteProfileImage(picked.file), {
      done: () => {
        this.onSave.emit(picked.address);
        this.displayModal().hide();
      },
      failed: (_, cause) => this.onError.emit(cause),
    });
  }
}
