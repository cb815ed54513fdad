import { Component, computed, inject, model, signal } from '@angular/core';
import { form, readonly } from '@angular/forms/signals';
import { RouterLink } from '@angular/router';
import { map, switchMap } from 'rxjs';
import { CoachService } from '#coaching/coach.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { isAlike } from '#core/edits';
import { saveEdits } from '#core/http/save-edits';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { getShortAddressComponent } from '#core/position/place-labels';
import type { CoachProfile } from '#core/profile/profile.records';
import { EditCardComponent } from '#library/edit-card/edit-card.component';
import { FORM_PARTS } from '#library/field/form-parts';
import { rule } from '#library/field/rules';
import type { GeoPlace } from '#library/geo-autocomplete/geo-settings';
import { GlobalGeoAutocompleteComponent } from '#library/geo-autocomplete/global-geo-autocomplete.component';
import { AvatarComponent } from '#library/picture/avatar.component';
import { ChoosePictureDirective } from '#library/picture/choose-picture.directive';
import { HelpButtonComponent } from '../../help-button.component';

const fieldsOf = (coach: Partial<CoachProfile>) => ({
  firstName: coach.firstName ?? '',
  lastName: coach.lastName ?? '',
  email: coach.email ?? '',
  mobilePhone: coach.mobilePhone ?? '',
  address1: coach.address1 ?? '',
  address2: coach.address2 ?? '',
});

const joined = (separator: string, ...parts: (string | undefined)[]) => parts.filter(Boolean).join(separator);

@Component({
  selector: 'app-coach-contact-info',
  imports: [
    AvatarComponent,
    ChoosePictureDirective,
    EditCardComponent,
    FORM_PARTS,
    GlobalGeoAutocompleteComponent,
    HelpButtonComponent,
    IconComponent,
    RouterLink,
  ],
  templateUrl: './coach-contact-info.component.html',
  styleUrl: './coach-contact-info.component.css',
})
export class CoachContactInfoComponent {
  private readonly service = inject(CoachService);
  private readonly messages = inject(MessagesService);

  /** The stored profile. Edits stay in the form until they are saved. */
  readonly coachProfile = model.required<CoachProfile>();

  protected readonly editMode = signal(false);
  protected readonly saving = new Saving();
  protected readonly uploading = new Saving();
  protected readonly form = form(signal(fieldsOf({})), (path) => {
    for (const name of [path.firstName, path.lastName]) rule(name, (text) => !text.trim() && 'error.requiredField');
    readonly(path.email);
  });

  protected readonly lines = computed(() => {
    const { email, mobilePhone, address1, address2, city, state, zipCode, countryCode } = this.coachProfile();
    return [
      email,
      mobilePhone,
      address1,
      address2,
      joined(', ', city, joined(' ', state, zipCode)),
      countryCode,
    ].filter(Boolean);
  });
  /**
   * The place that was stored when the edit began. A save doesn't change this: otherwise, the field would lose a place
   * that was chosen meanwhile.
   */
  private readonly placeText = signal('');
  protected readonly locationSettings = computed(() => ({
    inputPlaceholderText: 'Choose Location',
    showSearchButton: false,
    geoTypes: ['(regions)', '(cities)'],
    showCurrentLocation: true,
    showRecentSearch: true,
    inputString: this.placeText(),
  }));

  /** The stored values of the fields. Cached, since every attempt to save must pass the same object to `saveEdits`. */
  private readonly storedFields = computed(() => fieldsOf(this.coachProfile()));
  private chosenPlace?: Partial<CoachProfile>;

  protected enableEditMode(): void {
    const { city, state, countryCode } = this.coachProfile();
    this.form().reset(this.storedFields());
    this.placeText.set(joined(', ', city, state || countryCode));
    this.chosenPlace = undefined;
  }

  protected onLocationChange(place: GeoPlace | null): void {
    if (!place?.address_components) return;
    const part = (type: string) => getShortAddressComponent(place, type) ?? '';
    this.chosenPlace = {
      city: part('locality'),
      state: part('administrative_area_level_1'),
      zipCode: part('postal_code'),
      countryCode: part('country'),
    };
  }

  protected save(): void {
    const place = this.chosenPlace;
    const typed = () => [this.form().value(), this.chosenPlace];
    const sent = typed();
    const write = (fields: ReturnType<typeof fieldsOf>) =>
      saveEdits(
        // Replace the whole place: if the new one has no state, for example, the former state must not remain.
        this.service.getCoachProfile().pipe(map(({ coachProfile }) => ({ ...coachProfile, ...place }))),
        this.storedFields(),
        fields as CoachProfile,
        (edited) => this.service.saveCoachProfile(edited),
      );
    this.saving.submit(this.form, write, {
      done: (saved) => {
        this.coachProfile.set(saved);
        this.editMode.set(!isAlike(typed(), sent));
      },
    });
  }

  protected onAvatarSelected(file: File): void {
    const write = () =>
      this.service
        .uploadAvatar(this.coachProfile().coachId, file)
        .pipe(switchMap(() => this.service.getCoachProfile()));
    this.uploading.run(write, {
      done: ({ coachProfile: { profilePhotoSmall, profilePhotoLarge } }) =>
        this.coachProfile.update((coach) => ({ ...coach, profilePhotoSmall, profilePhotoLarge })),
      failed: (reason) => this.messages.defaultErrorModalMessage(reason),
    });
  }
}
