import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { TranslationService } from '#core/language/translation.service';
import { OnboardService } from '#sign-in/onboard.service';
import { SignUpFormComponent } from './sign-up-form.component';
import { referralOf } from './sign-up-link';

/** Ends any sign-in on this device, and notes who has sent the visitor. */
@Component({
  selector: 'app-sign-up-v2',
  imports: [SignUpFormComponent],
  template: '<lib-sign-up-form [specialCoachSettings]="{}" />',
})
export class SignUpV2Component {
  constructor() {
    const onboardService = inject(OnboardService);
    const { snapshot } = inject(ActivatedRoute);
    void inject(TranslationService).setCurrentLanguagePreLogin();
    onboardService.clear();
    onboardService.updateUser({
      ...referralOf(snapshot),
      coachOnBoardRelativeUrl: snapshot.paramMap.get('coachRelativeUrl') ?? undefined,
    });
  }
}
