import { Component } from '@angular/core';
import { EntryPageComponent } from '#sign-in/widgets/page-frame/entry-page.component';
import { GetStartedWithKorvidOnboardingComponent } from '#sign-in/widgets/page-frame/get-started-with-korvid-onboarding.component';

@Component({
  selector: 'app-get-started-page',
  imports: [EntryPageComponent, GetStartedWithKorvidOnboardingComponent],
  template: '<app-entry-page><app-get-started-with-korvid-onboarding /></app-entry-page>',
})
export class GetStartedPageComponent {}
