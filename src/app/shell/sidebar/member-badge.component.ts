import { Component, computed, inject } from '@angular/core';
import { AthleteProfileService } from '#core/profile/athlete-profile.service';
import { displayName } from '#core/profile/person-name';
import { LocalstorageService } from '#core/session/localstorage.service';
import { AvatarComponent } from '#library/picture/avatar.component';

/** The picture and name of the athlete or coach whose pages are open. */
@Component({
  selector: 'app-member-badge',
  imports: [AvatarComponent],
  template: `
    <lib-avatar [person]="person()" [picture]="athleteProfile.ownImage()" [photoPath]="coachPhoto()" />
    <span class="wide one-line">{{ name() }}</span>
  `,
  styles: ':host { display: contents; }',
})
export class MemberBadgeComponent {
  private readonly session = inject(LocalstorageService);
  protected readonly athleteProfile = inject(AthleteProfileService);

  protected readonly person = computed(() =>
    this.session.isCoachLogin() ? this.session.coach() : this.session.athlete(),
  );
  protected readonly name = computed(() => displayName(this.person()));
  protected readonly coachPhoto = computed(() =>
    this.session.isCoachLogin() ? this.session.coach().profilePhotoSmall : undefined,
  );
}
