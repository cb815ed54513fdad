import { Component, computed, inject, linkedSignal } from '@angular/core';
import { moduleData } from '#core/module-data';
import { LocalstorageService } from '#core/session/localstorage.service';
import { AthleteProfileService } from '#profile/athlete-profile.service';
import { displayName, initialsOf } from './person-name';

/** Picture and name of whoever the frame is for. Initials stand in for a picture that is missing or broken. */
@Component({
  selector: 'app-member-badge',
  template: `
    @if (profileImg(); as picture) {
      <img class="avatar" alt="" [src]="picture" (error)="profileImg.set(undefined)" />
    } @else {
      <span class="avatar" aria-hidden="true">{{ initials() }}</span>
    }
    <span class="wide one-line">{{ name() }}</span>
  `,
  styles: ':host { display: contents; } img { object-fit: cover; }',
})
export class MemberBadgeComponent {
  private readonly session = inject(LocalstorageService);
  private readonly api = inject(moduleData).baseApiUrl;
  private readonly athleteProfile = inject(AthleteProfileService);

  private readonly person = computed(() =>
    this.session.isCoachLogin() ? this.session.coach() : this.session.athlete(),
  );
  protected readonly name = computed(() => displayName(this.person()));
  protected readonly initials = computed(() => initialsOf(this.person()));

  protected readonly profileImg = linkedSignal(() => {
    if (!this.session.isCoachLogin()) return this.athleteProfile.ownImage() ?? this.session.getItem('profileImage');
    const { profilePhotoSmall } = this.session.coach();
    return profilePhotoSmall && this.api + profilePhotoSmall;
  });
}
