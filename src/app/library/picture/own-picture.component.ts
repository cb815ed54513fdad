import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { AthleteProfileService } from '#core/profile/athlete-profile.service';
import { UserProfileService } from '#core/profile/user-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { BusyButtonComponent } from '../field/busy-button.component';
import { SaveErrorComponent } from '../field/save-error.component';
import { AvatarComponent } from './avatar.component';
import { ChoosePictureDirective } from './choose-picture.directive';

/** The current athlete's picture. A new one is saved immediately, independently of the form around it. */
@Component({
  selector: 'lib-own-picture',
  imports: [
    AvatarComponent,
    BusyButtonComponent,
    ChoosePictureDirective,
    IconComponent,
    SaveErrorComponent,
    TranslatePipe,
  ],
  template: `
    @if (canEdit()) {
      <button type="button" class="btn btn-default" [libBusy]="saving.pending()" (libChoosePicture)="upload($event)">
        <svg class="icon-sm wide-only" appIcon="upload" />{{ (pictures.ownImage() ? 'update' : 'upload') | translate }}
      </button>
    }
    <lib-avatar [person]="session.athlete()" [picture]="pictures.ownImage()" [size]="40" />
    <lib-save-error [saving]="saving" />
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--s2);
    }
    .btn ~ lib-avatar {
      margin-left: auto;
    }
    lib-save-error {
      contain: inline-size;
      flex-basis: 100%;
    }
  `,
})
export class OwnPictureComponent {
  readonly canEdit = input(false);

  private readonly userProfile = inject(UserProfileService);
  protected readonly pictures = inject(AthleteProfileService);
  protected readonly session = inject(LocalstorageService);
  protected readonly saving = new Saving();

  protected upload(file: File): void {
    const form = new FormData();
    form.set('file', file);
    this.saving.run(() => this.userProfile.editProfilePicture(form));
  }
}
