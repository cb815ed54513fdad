import { Component } from '@angular/core';
import { EntryPageComponent } from '../../widgets/page-frame/entry-page.component';
import { GetStartedWithKorvidOnboardingComponent } from '../../widgets/page-frame/get-started-with-korvid-onboarding.component';

@Component({
  selector: 'app-get-started-page',
  imports: [EntryPageComponent, GetStartedWithKorvidOnboardingComponent],
  template: '<app-entry-page><app-get-started-with-korvid-onboarding /></app-entry-page>',
})
export class GetStartedPageComponent {}
