import type { Page } from '#core/guards/guarded';
import { loginGuard, visitorGuard } from '#core/guards/guards';
import { deviceOAuthCallbackGuard } from '#devices/device-oauth-callback.guard';
import { stepPageGuard } from '#onboarding/step-page.guard';

const signUp: Page = {
  title: 'signup.register',
  canActivate: [visitorGuard],
  loadComponent: () => import('#onboarding/screens/sign-up/sign-up-v2.component').then((m) => m.SignUpV2Component),
};
const educationSlider = () =>
  import('#onboarding/screens/education-slider/onboard-education-slider.component').then(
    (m) => m.OnboardEducationSliderComponent,
  );

/** These routes are used twice: at the root without the frame, and below "onboard" inside the frame. */
export const ONBOARD_ROUTES: Page[] = [
  {
    path: 'onboard',
    title: 'learnAndAskModal.welcomeToKorvid',
    loadComponent: () => import('#onboarding/screens/welcome/onboard.component').then((m) => m.OnboardComponent),
  },
  {
    path: 'get-started',
    title: 'learnAndAskModal.welcomeToKorvid',
    loadComponent: () =>
      import('#onboarding/screens/get-started/get-started-page.component').then((m) => m.GetStartedPageComponent),
  },
  {
    path: 'landing-page',
    title: 'sidebar.gettingStarted',
    canActivate: [deviceOAuthCallbackGuard, loginGuard],
    loadComponent: () =>
      import('#onboarding/widgets/checklist/in-app-onboarding-landing-page.component').then(
        (m) => m.InAppOnboardingLandingPageComponent,
      ),
  },
  { path: 'sign-up', ...signUp },
  {
    path: 'login',
    title: 'login.login',
    canActivate: [visitorGuard],
    loadComponent: () => import('#sign-in/screens/login/login.component').then((m) => m.LoginComponent),
  },
  {
    path: 'forgot-password',
    title: 'login.forgotPassword',
    loadComponent: () =>
      import('#sign-in/screens/forgot-password/forgot-password-page.component').then(
        (m) => m.ForgotPasswordPageComponent,
      ),
  },
  { path: 'education-slider', title: 'learnAndAskModal.welcomeToKorvid', loadComponent: educationSlider },
  { path: 'education-slider/:specialLink', title: 'learnAndAskModal.welcomeToKorvid', loadComponent: educationSlider },
  {
    path: 'basic-personal-info',
    title: 'basicPersonalInfo.justTheBasics',
    canActivate: [stepPageGuard],
    loadComponent: () =>
      import('#onboarding/screens/basic-personal-info/basic-personal-info.component').then(
        (m) => m.BasicPersonalInfoComponent,
      ),
  },
  { path: 'sign-up/:coachRelativeUrl', ...signUp },
  {
    path: 'connections',
    title: 'sidebar.connections',
    canActivate: [deviceOAuthCallbackGuard, loginGuard],
    loadComponent: () =>
      import('#onboarding/screens/connections/connections.component').then((m) => m.ConnectionsComponent),
  },
  ...['performance', 'performance/:performanceType', 'performance/:performanceType/:mode'].map((path) => ({
    path,
    title: 'performance.myPerformance',
    canActivate: [stepPageGuard],
    loadComponent: () =>
      import('#onboarding/screens/performance/onboard-performance.component').then(
        (m) => m.OnboardPerformanceComponent,
      ),
  })),
  {
    path: 'eu-consent',
    title: 'basicInfo.consentTitle',
    loadComponent: () =>
      import('#onboarding/screens/eu-consent/eu-consent-page.component').then((m) => m.EuConsentPageComponent),
  },
  {
    path: 'refer-coach',
    title: 'performance.almostDone',
    canActivate: [loginGuard],
    loadComponent: () =>
      import('#onboarding/screens/refer-coach/onboard-refer-coach.component').then((m) => m.OnboardReferCoachComponent),
  },
  { path: 'VALKOR', ...signUp },
  { path: 'valkor', ...signUp },
  {
    path: 'basic-info',
    title: 'basicPersonalInfo.justTheBasics',
    canActivate: [loginGuard],
    loadComponent: () =>
      import('#onboarding/screens/basic-info/basic-info-page.component').then((m) => m.BasicInfoPageComponent),
  },
  {
    path: 'qor-score-assistant',
    title: 'qorScoreAssistantHeaderLabel',
    canActivate: [loginGuard],
    loadComponent: () =>
      import('#onboarding/widgets/score-assistant/qor-score-assistant-page.component').then(
        (m) => m.QorScoreAssistantPageComponent,
      ),
  },
  {
    path: 'getting-started',
    title: 'sidebar.gettingStarted',
    canActivate: [deviceOAuthCallbackGuard, loginGuard],
    loadComponent: () =>
      import('#onboarding/screens/getting-started/getting-started.component').then((m) => m.GettingStartedComponent),
  },
];
