import type { Routes } from '@angular/router';
import { loginGuard } from '#core/guards/guards';
import { upcoming } from './upcoming';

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
  upcoming('landing-page', 'onboarding'),
  upcoming('sign-up', 'signUp'),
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
  upcoming('education-slider', 'onboarding'),
  upcoming('education-slider/:specialLink', 'onboarding'),
  {
    path: 'basic-personal-info',
    canActivate: [loginGuard],
    loadComponent: () =>
      import('#onboarding/screens/basic-personal-info/basic-personal-info.component').then(
        (m) => m.BasicPersonalInfoComponent,
      ),
  },
  upcoming('sign-up/:coachRelativeUrl', 'signUp'),
  upcoming('connections', 'onboarding'),
  upcoming('performance', 'onboarding'),
  upcoming('performance/:performanceType', 'onboarding'),
  upcoming('performance/:performanceType/:mode', 'onboarding'),
  {
    path: 'eu-consent',
    loadComponent: () =>
      import('#onboarding/screens/eu-consent/eu-consent-page.component').then((m) => m.EuConsentPageComponent),
  },
  upcoming('refer-coach', 'onboarding'),
  upcoming('VALKOR', 'signUp'),
  upcoming('valkor', 'signUp'),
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
  upcoming('getting-started', 'onboarding'),
];
