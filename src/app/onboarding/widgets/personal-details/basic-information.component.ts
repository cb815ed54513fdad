import { Component, inject, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { form } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import { EU_CONSENT_AGREED, LANGUAGE_OPTIONS } from '#core/constants/app-constants';
import { GlobalService } from '#core/http/global.service';
import type { Place } from '#core/position/place.records';
import { FeatureToggleService } from '#core/profile/feature-toggle.service';
import { UserProfileService } from '#core/profile/user-profile.service';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { DropdownMenuComponent } from '#library/dropdown/dropdown-menu.component';
import { FORM_PARTS } from '#library/field/form-parts';
import { MousePress } from '#library/field/mouse-press';
import { SpeechBubbleComponent } from '#library/speech-bubble/speech-bubble.component';
import { ChecklistStepDirective } from './checklist-step.directive';
import { EuConsentComponent } from './eu-consent.component';
import { faultOf, REQUIRED_FIELDS, requireText, wasLeftEmpty } from './form-faults';
import { addressOf, checkHomeAddress, NO_ADDRESS } from './home-address';
import { HomeAddressFieldsComponent } from './home-address-fields.component';
import { detailsOf, saveOverProfile } from './known-details';
import { PictureButtonComponent } from './picture-button.component';
import { ProfileImageModalComponent } from './profile-image-modal.component';
import './i18n/texts';

/** The checklist's first step: name, home, language and picture. */
@Component({
  selector: 'app-basic-information',
  imports: [
    DialogHeadComponent,
    DropdownMenuComponent,
    FORM_PARTS,
    HomeAddressFieldsComponent,
    PictureButtonComponent,
    SpeechBubbleComponent,
    TranslatePipe,
  ],
  templateUrl: './basic-information.component.html',
  styleUrl: './checklist-step.css',
  host: { class: 'is-full' },
})
export class BasicInformationComponent extends ChecklistStepDirective {
  private readonly global = inject(GlobalService);
  private readonly profiles = inject(UserProfileService);
  protected readonly home = viewChild.required(HomeAddressFieldsComponent);

  protected readonly entryKey = 'personalInfo';
  protected readonly texts = 'basicInfo';
  protected readonly wasLeftEmpty = wasLeftEmpty;

  private readonly start = { ...detailsOf(this.session.athlete()), firstName: '', lastName: '' };
  protected readonly basicProfileForm = form(signal({ ...this.start, address: NO_ADDRESS }), (path) => {
    requireText(path.firstName, REQUIRED_FIELDS);
    requireText(path.lastName, REQUIRED_FIELDS);
    checkHomeAddress(path.address, { empty: REQUIRED_FIELDS, notFound: 'basicInfo.unableToFindLocation' });
  });
  protected readonly selectedImage = signal<string | undefined>(undefined);
  protected readonly languagesDropdown = toSignal(
    inject(FeatureToggleService)
      .isFeatureToggled('GERMAN-LANGUAGE-SUPPORT')
      .pipe(map((hasGerman) => LANGUAGE_OPTIONS.filter(({ value }) => value !== 'de' || hasGerman))),
    { initialValue: [] },
  );
  protected readonly errors = inject(MousePress).steady(() => {
    const { firstName, lastName, address } = this.basicProfileForm;
    const isMissing = wasLeftEmpty(firstName) || wasLeftEmpty(lastName) || wasLeftEmpty(address.location);
    const notFound = faultOf(address.location);
    return { missing: isMissing && REQUIRED_FIELDS, notFound, isSearching: this.home().isSearching() };
  });

  constructor() {
    super();
  }

  protected showProfileImageModal(): void {
    const { instance } = this.dialogs.open(ProfileImageModalComponent);
    instance.onSave.subscribe((address) => this.selectedImage.set(address));
    instance.onError.subscribe(() => this.messages.defaultErrorModalMessage());
  }

  protected save(): void {
    if (this.basicProfileForm().invalid() || this.saving.pending()) return;
    const { address, ...names } = this.basicProfileForm().value();
    const home = addressOf(address);
    const place = address.isManualAddressEntry ? null : address.location.place;
    const geocodeResults = place ? [geocodeResultOf(place)] : [];
    const record = { ...names, ...home, geocodeResults, memberId: this.session.memberId() };
    const send = (euConsentAgreed: number) =>
      this.send(
        saveOverProfile(this.profiles, this.start, record, (details) =>
          this.shared.saveBasicInformation({ ...details, euConsentAgreed }),
        ),
      );

    // An acting coach can't give consent on the athlete's behalf.
    if (this.session.actsAsAthlete() || !this.global.isEUCountry(home.country)) return send(0);
    const consent = this.dialogs.open(EuConsentComponent, { backdrop: 'static', keyboard: false });
    consent.instance.decision.subscribe(() => send(EU_CONSENT_AGREED));
  }
}

/** Returns only the fields that are saved. A place has many more, including photos and reviews. */
function geocodeResultOf({ address_components, formatted_address, geometry, place_id, types }: Place): Place {
  return { address_components, formatted_address, geometry, place_id, types };
}
