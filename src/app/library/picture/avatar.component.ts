import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { IconComponent } from '#core/icons/icon.component';
import { moduleData } from '#core/module-data';
import { initialsOf, type Named } from '#core/profile/person-name';

/** A member's picture, or initials if it is missing or broken. Screen readers skip it, so put the name beside it. */
@Component({
  selector: 'lib-avatar',
  imports: [IconComponent],
  template: `
    @if (shown(); as address) {
      <img alt="" loading="lazy" [src]="address" (error)="shown.set(undefined)" />
    } @else if (initials()) {
      {{ initials() }}
    } @else {
      <svg appIcon="user" />
    }
  `,
  styles: `
    :host {
      position: relative;
    }
    img {
      position: absolute;
      width: 100%;
      height: 100%;
      border-radius: inherit;
      object-fit: cover;
    }
  `,
  host: {
    class: 'avatar',
    'aria-hidden': 'true',
    '[style.width.px]': 'size()',
    '[style.height.px]': 'size()',
    '[style.font-size.px]': 'size() && size()! * 0.35',
  },
})
export class AvatarComponent {
  readonly person = input.required<Named>();
  /** A complete URL, such as `AthleteProfileService.ownImage()`. */
  readonly picture = input<string | null>();
  /** The path of the picture below the back end's base URL, as in a coach's record. Used if there is no `picture`. */
  readonly photoPath = input<string | null>();
  /** The diameter in pixels. By default 36, as in the design kit. */
  readonly size = input<number>();

  private readonly api = inject(moduleData).baseApiUrl;

  protected readonly initials = computed(() => initialsOf(this.person()));
  protected readonly shown = linkedSignal(() => this.picture() || (this.photoPath() && this.api + this.photoPath()));
}
