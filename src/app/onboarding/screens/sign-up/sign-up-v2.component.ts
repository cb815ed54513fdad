import { Component, inject } from '@angular/core';
import { TranslationService } from '#core/language/translation.service';
import { AuthService } from '#core/session/auth.service';
import { OnboardService } from '#sign-in/onboard.service';
import { SignUpFormComponent } from './sign-up-form.component';

/** The sign-up page. Opening it ends any sign-in on this device. */
@Component({
  selector: 'app-sign-up-v2',
  imports: [SignUpFormComponent],
  template: '<lib-sign-up-form [specialCoachSettings]="{}" />',
})
export class SignUpV2Component {
  constructor() {
    void inject(TranslationService).setCurrentLanguagePreLogin();
    inject(OnboardService).clear();
    inject(AuthService).rememberSignUpPage();
  }
}
