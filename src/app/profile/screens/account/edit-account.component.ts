import { Component, computed, effect, inject, input, output, untracked } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { form, maxLength, readonly } from '@angular/forms/signals';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, map, type Observable, of, switchMap } from 'rxjs';
import { LANGUAGE_OPTIONS } from '#core/constants/app-constants';
import { MessagesService } from '#core/dialogs/messages.service';
import { answerOf } from '#core/http/answer-of';
import { EditedRecord } from '#core/http/edited-record';
import { serverMessageOf } from '#core/http/failures';
import { GlobalService } from '#core/http/global.service';
import { retriedResource } from '#core/http/retried-resource';
import { Saving } from '#core/http/saving';
import { sameId } from '#core/ids';
import { TranslationService } from '#core/language/translation.service';
import type { AccountContactRecord } from '#core/profile/account.records';
import { FeatureToggleService } from '#core/profile/feature-toggle.service';
import { UserProfileService } from '#core/profile/user-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { blankFault } from '#library/address/address-rules';
import { CountriesService } from '#library/address/countries.service';
import { CountrySelectComponent } from '#library/address/country-select.component';
import { StateInputComponent } from '#library/address/state-input.component';
import { DropdownMenuComponent } from '#library/dropdown/dropdown-menu.component';
import { SettingComponent } from '#library/edit-card/setting.component';
import { IsFeatureToggledDirective } from '#library/feature-toggle/is-feature-toggled.directive';
import { FORM_PARTS } from '#library/field/form-parts';
import { rule } from '#library/field/rules';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { VerifiedMarkComponent } from '../verified-mark.component';
import { draftOf, emailFault, phoneFault, recordOf } from './contact-draft';
import { injectEmailCheck } from './email-check';
import { PhoneInputComponent } from './phone-input.component';

const REQUIRED = ['firstName', 'lastName', 'address', 'city', 'state', 'zip', 'countryCode'] as const;
const LONGEST = [
  ['firstName', 30],
  ['lastName', 30],
  ['email', 80],
  ['address', 100],
  ['city', 50],
  ['state', 50],
  ['ngbMemberNumber', 30],
] as const;

/** The rows of the member's contact data. The edit card around them has the buttons. */
@Component({
  selector: 'app-edit-account',
  imports: [
    CountrySelectComponent,
    DropdownMenuComponent,
    FORM_PARTS,
    IsFeatureToggledDirective,
    LoadErrorComponent,
    PhoneInputComponent,
    SettingComponent,
    StateInputComponent,
    TranslatePipe,
    VerifiedMarkComponent,
  ],
  templateUrl: './edit-account.component.html',
  styles: `
    :host {
      display: block;
      border-bottom: 1px solid var(--line);
    }
    lib-load-error,
    .skeleton {
      margin: var(--s4) 0;
    }
    .skeleton {
      height: 424px;
    }
    .lines {
      white-space: pre-line;
    }
    @media (min-width: 576px) {
      .is-tall {
        align-items: baseline;
      }
    }
  `,
})
export class EditAccountComponent {
  readonly canEdit = input(false);
  /** Emits when the contact data have been saved, unless they were edited again meanwhile. */
  readonly subscriptionChange = output();

  private readonly profiles = inject(UserProfileService);
  private readonly global = inject(GlobalService);
  private readonly toggles = inject(FeatureToggleService);
  private readonly countries = inject(CountriesService);
  private readonly translation = inject(TranslationService);
  private readonly messages = inject(MessagesService);
  protected readonly session = inject(LocalstorageService);

  readonly verification = retriedResource({ stream: () => this.profiles.getProfileVerificationDetails() });
  private readonly verificationState = answerOf(this.verification);
  protected readonly verifiedName = computed(() => this.verificationState()?.data?.name);

  protected readonly account = new EditedRecord({
    start: draftOf(),
    read: () => this.profiles.subscription().pipe(map((record) => record && draftOf(record))),
    save: (draft) => {
      const record = recordOf(draft, this.countries.nameOf(draft.countryCode), this.bodies() ?? undefined);
      return this.profiles.updateContactInfo(record).pipe(switchMap(() => this.showEverywhere(record)));
    },
  });
  protected readonly bodies = answerOf(retriedResource({ stream: () => this.global.getNGBs() }));
  private readonly german = rxResource({ stream: () => this.toggles.isFeatureToggled('GERMAN-LANGUAGE-SUPPORT') });
  protected readonly languages = computed(() =>
    LANGUAGE_OPTIONS.filter(({ value }) => value !== 'de' || this.german.value()),
  );

  protected readonly saved = computed(() => this.account.stored() ?? draftOf());
  protected readonly shown = computed(() => {
    const saved = this.saved();
    const body = this.bodies()?.find(({ id }) => sameId(id, saved.ngbId));
    const lines = [saved.address, saved.city, [saved.state, saved.zip].filter(Boolean).join(', ')];
    return {
      name: `${saved.firstName}\u00a0${saved.lastName}${this.verifiedName() ? ` / ${this.verifiedName()}` : ''}`,
      address: lines.filter(Boolean).join('\n'),
      country: this.countries.nameOf(saved.countryCode),
      language: this.languages().find(({ value }) => value === saved.defaultLanguageCode)?.text ?? 'English',
      body: body?.name && `${body.name} ${saved.ngbMemberNumber}`,
    };
  });

  protected readonly emailCheck = injectEmailCheck(
    computed(() => {
      const { email } = this.account.draft();
      return email === this.saved().email || emailFault(email) ? undefined : email;
    }),
  );

  protected readonly form = form(this.account.draft, (path) => {
    for (const name of REQUIRED) rule(path[name], blankFault);
    for (const [name, longest] of LONGEST) maxLength(path[name], longest);
    rule(path.email, emailFault);
    rule(path.mobilePhone, (phone, { valueOf }) => phoneFault(phone, valueOf(path.countryCode)));
    // An acting coach can't change the e-mail address, since the password can be reset with it.
    readonly(path.email, { when: () => this.session.actsAsAthlete() || this.emailCheck.isRunning() });
  });

  readonly saving = new Saving();
  readonly isFormValid = computed(
    () => this.form().dirty() && this.form().valid() && !this.emailCheck.isOpen() && !this.emailCheck.fault(),
  );

  constructor() {
    // Mark missing values as soon as editing starts. They disable the Save button, so a press on it couldn't reveal
    // them.
    effect(() => {
      if (this.canEdit() && this.account.stored()) untracked(() => this.form().markAsTouched());
    });
  }

  formReset(): void {
    this.form().reset(this.saved());
  }

  save(): void {
    if (!this.isFormValid()) return;
    this.saving.submit(this.form, () => this.account.save(), {
      done: () => {
        if (this.account.isEdited()) return;
        this.formReset();
        this.subscriptionChange.emit();
      },
      failed: (_text, cause) => {
        this.saving.clear();
        if (this.session.hasUserSignedIn()) this.messages.defaultErrorModalMessage(serverMessageOf(cause));
      },
    });
  }

  private showEverywhere({
    firstName,
    lastName,
    email,
    defaultLanguageCode,
  }: AccountContactRecord): Observable<unknown> {
    this.session.updateAthleteProfile({ firstName, lastName, email, defaultLanguageCode });
    if (this.translation.getCurrentLanguage() !== defaultLanguageCode)
      void this.translation.setCurrentLanguage(defaultLanguageCode);
    // Read the profile, which says whether a new e-mail address must be confirmed. Ignore a failure: the contact data
    // are saved.
    return this.profiles.profile().pipe(catchError(() => of(null)));
  }
}
