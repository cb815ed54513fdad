import { afterNextRender, Component, computed, inject, signal, viewChild } from '@angular/core';
import { form, required, type SchemaPath } from '@angular/forms/signals';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { concat, tap } from 'rxjs';
import { DEFAULT_ERROR_MESSAGE, EU_CONSENT_AGREED, LANGUAGE_OPTIONS } from '#core/constants/app-constants';
import { DialogService } from '#core/dialogs/dialog.service';
import { EuConsentModalComponent } from '#core/guards/eu-consent-modal.component';
import { GlobalService } from '#core/http/global.service';
import { checkForm, Saving } from '#core/http/saving';
import { TranslationService } from '#core/language/translation.service';
import { SupportUtils } from '#core/outside/support-utils';
import { GeolocationService } from '#core/position/geolocation.service';
import type { LanguageCode, MeasurementSystem } from '#core/profile/profile.records';
import { UserProfileService } from '#core/profile/user-profile.service';
import { AuthService } from '#core/session/auth.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { environment } from '#environment';
import { NewMemberRules } from '#library/body/body-rules';
import { DayInputComponent } from '#library/body/day-input.component';
import { HeightInputComponent } from '#library/body/height-input.component';
import { WeightInputComponent } from '#library/body/weight-input.component';
import { HorizontalSwitchComponent } from '#library/choice/horizontal-switch.component';
import { DropdownMenuComponent } from '#library/dropdown/dropdown-menu.component';
import { FORM_PARTS } from '#library/field/form-parts';
import { MousePress } from '#library/field/mouse-press';
import { rule } from '#library/field/rules';
import { OnboardService } from '#sign-in/onboard.service';
import type { BasicProfile, OnboardingUser } from '#sign-in/onboarding.records';
import { OnboardWrapperComponent } from '#sign-in/widgets/page-frame/onboard-wrapper.component';
import { requireText } from '../../widgets/personal-details/form-faults';
import {
  addressAt,
  checkHomeAddress,
  isUnresolved,
  type SearchedLocation,
  townAmong,
} from '../../widgets/personal-details/home-address';
import { HomeAddressFieldsComponent } from '../../widgets/personal-details/home-address-fields.component';
import { detailsOf, saveOverProfile } from '../../widgets/personal-details/known-details';
import { basicProfileOf, dateFormatOf, type PersonalInfo, personalInfoFrom, recordOf } from './personal-info';

const EMPTY = 'error.fieldCannotBeEmpty';
const SWIM_STEP = '/onboard/performance/swim';

/** The first page of the step-by-step onboarding: name, home address and body data in one form. */
@Component({
  selector: 'app-basic-personal-info',
  imports: [
    DayInputComponent,
    DropdownMenuComponent,
    FORM_PARTS,
    HeightInputComponent,
    HomeAddressFieldsComponent,
    HorizontalSwitchComponent,
    OnboardWrapperComponent,
    TranslatePipe,
    WeightInputComponent,
  ],
  templateUrl: './basic-personal-info.component.html',
  styles: `
    header p {
      margin-top: var(--s1);
    }
    .btn-link {
      justify-self: start;
      margin-top: calc(-1 * var(--s3));
    }
  `,
  host: { '(window:beforeunload)': 'confirmLeaving($event)' },
})
export class BasicPersonalInfoComponent {
  private readonly onboard = inject(OnboardService);
  private readonly auth = inject(AuthService);
  private readonly session = inject(LocalstorageService);
  private readonly global = inject(GlobalService);
  private readonly geolocation = inject(GeolocationService);
  private readonly translation = inject(TranslationService);
  private readonly dialogs = inject(DialogService);
  private readonly router = inject(Router);
  private readonly home = viewChild.required(HomeAddressFieldsComponent);
  private readonly profiles = inject(UserProfileService);
  private readonly formerInfo = this.formerEntries();
  private readonly formerLanguage = detailsOf(this.session.athlete()).defaultLanguageCode;
  private defaultLanguageCode = this.formerLanguage;

  protected readonly languages = environment.isTranslationEnabled ? LANGUAGE_OPTIONS : undefined;
  protected readonly genders = this.options({ m: 'gender.male', f: 'gender.female' });
  protected readonly systems = this.options({ standard: 'measurement.standard', metric: 'measurement.metric' });
  protected readonly saving = new Saving();
  protected readonly isLeaving = signal(false);

  protected readonly personalInfoForm = form(signal(this.formerInfo), (path) => {
    requireText(path.firstName, EMPTY);
    requireText(path.lastName, EMPTY);
    for (const field of [path.gender, path.dob, path.height, path.weight] as SchemaPath<unknown>[])
      required(field, { message: EMPTY });
    checkHomeAddress(path.address, { empty: EMPTY, notFound: 'basicPersonalInfo.unableToFindLocation' });
    rule(path.dob, NewMemberRules.birthDate);
    rule(path.height, (height, { valueOf }) => NewMemberRules.height(height, valueOf(path.units)));
    rule(path.weight, (weight, { valueOf }) => NewMemberRules.weight(weight, valueOf(path.units)));
  });
  protected readonly units = computed(() => this.personalInfoForm.units().value());
  protected readonly dateFormat = computed(() => dateFormatOf(this.personalInfoForm().value()));
  /** The message for a weight that isn't a number. It names the valid range. */
  protected readonly weightError = computed(() => NewMemberRules.weight(0, this.units()));
  protected readonly looksWrong = inject(MousePress).steady(
    () => this.personalInfoForm().touched() && this.personalInfoForm().invalid(),
  );
  /** The message key for the link that switches between search and manual entry, or false if there is no link. */
  protected readonly addressLink = inject(MousePress).steady(() => {
    const { isManualAddressEntry, location } = this.personalInfoForm.address;
    if (isManualAddressEntry().value()) return 'basicPersonalInfo.returnToLocationSearch';
    return location().touched() && isUnresolved(location().value()) && 'basicPersonalInfo.enterManualLocation';
  });

  constructor() {
    inject(SupportUtils).showOrhideSupportButton(true);
    afterNextRender(() => {
      const former = this.personalInfoForm.address.location().value();
      if (former.text) void this.findAgain(former);
      else void this.followPosition();
    });
  }

  protected followPlace({ place }: SearchedLocation): void {
    this.unitsChange(addressAt(place).country === 'US' ? 'standard' : 'metric');
  }

  /**
   * Fills in the town where the device is, and selects the units that are usual there. Leaves the units alone if birth
   * date, height or weight has been entered by then, since a change of units would clear them.
   */
  private async followPosition(): Promise<void> {
    const found = await this.home().setCurrentLocation();
    const { dob, height, weight } = this.personalInfoForm;
    const isFilled = [dob, height, weight].some((field) => field().dirty() || field().value() !== null);
    if (found?.place && !isFilled) this.followPlace(found);
  }

  /** Changes the units. Clears height, weight and birth date, since the date format depends on the units as well. */
  protected unitsChange(units: MeasurementSystem): void {
    if (units === this.units()) return;
    this.personalInfoForm.units().value.set(units);
    for (const field of [this.personalInfoForm.dob, this.personalInfoForm.height, this.personalInfoForm.weight])
      field().reset(null);
  }

  protected languageChange(code: LanguageCode): void {
    this.defaultLanguageCode = code;
    void this.translation.setCurrentLanguagePreLogin(code);
  }

  protected confirmLeaving(event: Event): void {
    if (this.personalInfoForm().dirty()) event.preventDefault();
  }

  protected onSubmit(): void {
    if (!checkForm(this.personalInfoForm)) return;
    const info = this.personalInfoForm().value();
    const profile = basicProfileOf(info, this.session.memberId()!, this.defaultLanguageCode);
    const save = (euConsentAgreed: number) => this.saveBasicProfile({ ...profile, euConsentAgreed }, recordOf(info));

    // An acting coach can't give consent on the athlete's behalf.
    if (this.session.actsAsAthlete() || !this.global.isEUCountry(profile.paymentDetails.country)) return save(0);
    const inputs = { isOnboardingStep: true };
    const consent = this.dialogs.open(EuConsentModalComponent, { inputs, backdrop: 'static', keyboard: false });
    consent.instance.decision.subscribe(() => save(EU_CONSENT_AGREED));
  }

  /** Saves the profile. Also reports the device step as done, since the member goes straight on to the swim step. */
  private saveBasicProfile(profile: BasicProfile, record: OnboardingUser): void {
    const former = { ...this.formerInfo, defaultLanguageCode: this.formerLanguage };
    const write = () =>
      concat(
        saveOverProfile(this.profiles, former, profile, (details) =>
          this.onboard.saveBasicProfile(details).pipe(
            tap((answer) => {
              if (answer?.header?.accessToken) this.auth.renewToken(answer.header.accessToken);
              this.onboard.updateUser(record);
            }),
          ),
        ),
        this.onboard.setOnboardingStatus('BASIC_PROFILE', '/onboard/connections'),
        this.onboard.setOnboardingStatus('SKIP_OR_CONNECT_DEVICE', SWIM_STEP),
      );
    this.saving.run(write, { done: () => this.goOn(), fallback: DEFAULT_ERROR_MESSAGE });
  }

  private goOn(): void {
    this.isLeaving.set(true);
    void this.router.navigateByUrl(SWIM_STEP).finally(() => this.isLeaving.set(false));
  }

  /**
   * Searches again for the town that was entered earlier, since only its name is stored. The units stay as the member
   * chose them.
   */
  private async findAgain(former: SearchedLocation): Promise<void> {
    const found = townAmong(await this.geolocation.getLocationBySearchText(former.text).catch(() => []));
    if (found.place) this.personalInfoForm.address.location().value.update((now) => (now === former ? found : now));
  }

  private formerEntries(): PersonalInfo {
    const isFilledIn = this.onboard.userHasFields('fullName');
    return personalInfoFrom(isFilledIn ? this.onboard.user : {}, this.session.athlete());
  }

  private options<Value extends string>(keys: Record<Value, string>) {
    return computed(() =>
      (Object.keys(keys) as Value[]).map((value) => ({ value, displayValue: this.translation.instant(keys[value]) })),
    );
  }
}
