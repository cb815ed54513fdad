import type { Routes } from '@angular/router';
import { loginGuard } from '#core/guards/guards';
import { deviceOAuthCallbackGuard } from '#devices/device-oauth-callback.guard';
import { stepPageGuard } from '#onboarding/step-page.guard';

const signUp = () => import('#onboarding/screens/sign-up/sign-up-v2.component').then((m) => m.SignUpV2Component);
const educationSlider = () =>
  import('#onboarding/screens/education-slider/onboard-education-slider.component').then(
    (m) => m.OnboardEducationSliderComponent,
  );

/** Mounted twice: at the root without the frame, and below "onboard" inside it. */
export const ONBOARD_ROUTES: Routes = [
  {
    path: 'onboard',
    loadComponent: () => import('#onboarding/screens/welcome/onboard.component').then((m) => m.OnboardComponent),
  },
  {
    path: 'get-started',
    loadComponent: () =>
      import('#onboarding/screens/get-started/get-started-page.component').then((m) => m.GetStartedPageComponent),
  },
  {
    path: 'landing-page',
    canActivate: [deviceOAuthCallbackGuard, loginGuard],
    loadComponent: () =>
      import('#onboarding/widgets/checklist/in-app-onboarding-landing-page.component').then(
        (m) => m.InAppOnboardingLandingPageComponent,
      ),
  },
  { path: 'sign-up', loadComponent: signUp },
  {
    path: 'login',
    loadComponent: () => import('#sign-in/screens/login/login.component').then((m) => m.LoginComponent),
  },
  {
    path: 'forgot-password',
    loadComponent: () =>
      import('#sign-in/screens/forgot-password/forgot-password-page.component').then(
        (m) => m.ForgotPasswordPageComponent,
      ),
  },
  { path: 'education-slider', loadComponent: educationSlider },
  { path: 'education-slider/:specialLink', loadComponent: educationSlider },
  {
    path: 'basic-personal-info',
    canActivate: [stepPageGuard],
    loadComponent: () =>
      import('#onboarding/screens/basic-personal-info/basic-personal-info.component').then(
        (m) => m.BasicPersonalInfoComponent,
      ),
  },
  { path: 'sign-up/:coachRelativeUrl', loadComponent: signUp },
  {
    path: 'connections',
    canActivate: [deviceOAuthCallbackGuard, loginGuard],
    loadComponent: () =>
      import('#onboarding/screens/connections/connections.component').then((m) => m.ConnectionsComponent),
  },
  ...['performance', 'performance/:performanceType', 'performance/:performanceType/:mode'].map((path) => ({
    path,
    canActivate: [stepPageGuard],
    loadComponent: () =>
      import('#onboarding/screens/performance/onboard-performance.component').then(
        (m) => m.OnboardPerformanceComponent,
      ),
  })),
  {
    path: 'eu-consent',
    loadComponent: () =>
      import('#onboarding/screens/eu-consent/eu-consent-page.component').then((m) => m.EuConsentPageComponent),
  },
  {
    path: 'refer-coach',
    canActivate: [loginGuard],
    loadComponent: () =>
      import('#onboarding/screens/refer-coach/onboard-refer-coach.component').then((m) => m.OnboardReferCoachComponent),
  },
  { path: 'VALKOR', loadComponent: signUp },
  { path: 'valkor', loadComponent: signUp },
  {
    path: 'basic-info',
    canActivate: [loginGuard],
    loadComponent: () =>
      import('#onboarding/screens/basic-info/basic-info-page.component').then((m) => m.BasicInfoPageComponent),
  },
  {
    path: 'qor-score-assistant',
    canActivate: [loginGuard],
    loadComponent: () =>
      import('#onboarding/widgets/score-assistant/qor-score-assistant-page.component').then(
        (m) => m.QorScoreAssistantPageComponent,
      ),
  },
  {
    path: 'getting-started',
    canActivate: [deviceOAuthCallbackGuard, loginGuard],
    loadComponent: () =>
      import('#onboarding/screens/getting-started/getting-started.component').then((m) => m.GettingStartedComponent),
  },
];
