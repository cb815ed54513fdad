import type { CanMatchFn } from '@angular/router';
import { environment } from '#environment';
import { SINGLE_DAY_ROUTE } from '#core/constants/routes';
import { guarded, type Page } from '#core/guards/guarded';
import { ATHLETE_GUARDS, loginGuard } from '#core/guards/guards';
import { DEVELOPMENT_ROUTES } from './development.routes';
import { METRICS_ROUTES } from './metrics.routes';
import { ONBOARD_ROUTES } from './onboarding.routes';
import { FullScreenComponent } from '#shell/layout/full-screen.component';
import { LayoutComponent } from '#shell/layout/layout.component';

const mobileUx = environment.isNewMobileUXEnabled;
const nosidebar = true;
/** The home page's address without the leading "/": only a relative redirect keeps the query. */
const HOME = SINGLE_DAY_ROUTE.slice(1);

/** Whether the address continues after an area's prefix, such as "user". The prefix alone isn't a page. */
const hasPageBelow: CanMatchFn = (_route, segments) => segments.length > 1;

const latestReward = () =>
  import('#gamification/screens/latest-reward/latest-reward.component').then((m) => m.LatestRewardComponent);
const terms = () =>
  import('#pages/screens/legal/terms-and-conditions.component').then((m) => m.TermsAndConditionsComponent);
const privacy = () => import('#pages/screens/legal/privacy-policy.component').then((m) => m.PrivacyPolicyComponent);
const notFound = () =>
  import('#pages/screens/page-not-found/page-not-found.component').then((m) => m.PageNotFoundComponent);

/**
 * The pages inside the frame. The frame reads flags such as `nosidebar` only from these routes, not from their
 * children.
 */
const FRAMED_ROUTES: Page[] = [
  {
    path: 'dev/style-guide',
    title: 'Style Guide',
    data: { nosidebar },
    loadComponent: () => import('#pages/screens/developers/style-guide.component').then((m) => m.StyleGuideComponent),
  },
  {
    path: 'wattrell',
    title: 'Wattrell™',
    loadComponent: () => import('#pages/screens/developers/wattrell.component').then((m) => m.WattrellComponent),
  },

  {
    path: 'auth-redirect',
    title: 'login.login',
    data: { nosidebar },
    loadComponent: () =>
      import('#sign-in/screens/hand-over/auth-redirect.component').then((m) => m.AuthRedirectComponent),
  },
  {
    path: 'regconfirm',
    title: 'Verify Email',
    data: { nosidebar },
    loadComponent: () => import('#sign-in/screens/email/email-confirm.component').then((m) => m.EmailConfirmComponent),
  },
  {
    path: 'device-redirect',
    title: 'sidebar.connections',
    data: { nosidebar },
    loadComponent: () =>
      import('#sign-in/screens/hand-over/device-redirect.component').then((m) => m.DeviceRedirectComponent),
  },
  {
    path: 'coach-athlete-login',
    title: 'login.login',
    data: { nosidebar },
    loadComponent: () =>
      import('#sign-in/screens/hand-over/coach-athlete-login.component').then((m) => m.CoachAthleteLoginComponent),
  },
  {
    path: 'email-sent',
    title: 'emailSent.thanks',
    data: { nosidebar },
    loadComponent: () => import('#sign-in/screens/email/email-sent.component').then((m) => m.EmailSentComponent),
  },

  ...guarded(ATHLETE_GUARDS, [
    {
      path: 'leaderboard/:sessionId',
      title: 'leaderboard.title',
      data: { mobileUx },
      loadComponent: () =>
        import('#gamification/screens/leaderboards/leaderboard.component').then((m) => m.LeaderboardComponent),
    },
    {
      path: 'leaderboard',
      title: 'leaderboard.title',
      data: { mobileUx },
      loadComponent: () =>
        import('#gamification/screens/leaderboards/xp-leaderboard.component').then((m) => m.XpLeaderboardComponent),
    },
    {
      path: 'training-intensities',
      title: 'trainingIntensities.title',
      data: { mobileUx },
      loadComponent: () =>
        import('#assessments/screens/intensities/training-intensities.component').then(
          (m) => m.TrainingIntensitiesComponent,
        ),
    },
    ...['assessments', 'threshold-history'].map((path) => ({
      path,
      title: 'sidebar.thresholdHistory',
      data: { mobileUx },
      loadComponent: () =>
        import('#assessments/screens/history/threshold-history-page.component').then(
          (m) => m.ThresholdHistoryPageComponent,
        ),
    })),
    {
      path: 'coaches',
      title: 'sidebar.coaches',
      loadComponent: () => import('#coaching/screens/coaches/coaches.component').then((m) => m.CoachesComponent),
    },
    {
      path: 'coaches/coach-profile',
      title: 'conversation.coach',
      data: { mobileUx },
      loadComponent: () =>
        import('#coaching/screens/coach-profile/coach-profile.component').then((m) => m.CoachProfileComponent),
    },
    {
      path: 'swimform',
      title: 'sidebar.swimForm',
      data: { mobileUx },
      loadComponent: () =>
        import('#diagnostics/screens/swim-form/swim-form.component').then((m) => m.SwimFormComponent),
    },
    {
      path: 'graph',
      title: 'Graph',
      loadComponent: () => import('#pages/screens/developers/graph.component').then((m) => m.GraphComponent),
    },
  ]),

  { path: 'pages/terms-and-conditions', title: 'Terms and Conditions', loadComponent: terms },
  { path: 'pages/privacy-policy', title: 'Privacy Policy', loadComponent: privacy },
  {
    path: 'coach/pages/terms-and-conditions',
    title: 'Terms and Conditions',
    data: { nosidebar },
    loadComponent: terms,
  },
  { path: 'coach/pages/privacy-policy', title: 'Privacy Policy', data: { nosidebar }, loadComponent: privacy },

  ...guarded(
    [loginGuard],
    [
      {
        path: 'genetics',
        title: 'sidebar.genovara',
        data: { mobileUx },
        loadComponent: () =>
          import('#diagnostics/screens/genetics/genetics-dashboard-page.component').then(
            (m) => m.GeneticsDashboardPageComponent,
          ),
      },
      {
        path: 'genetics/navigator',
        title: 'sidebar.genovara',
        data: { mobileUx },
        loadComponent: () =>
          import('#diagnostics/screens/genetics/genetics-navigator-page.component').then(
            (m) => m.GeneticsNavigatorPageComponent,
          ),
      },
      {
        path: 'genetics/connect',
        title: 'sidebar.genovara',
        data: { mobileUx },
        loadComponent: () =>
          import('#diagnostics/screens/genetics/genetics-connect-host.component').then(
            (m) => m.GeneticsConnectHostComponent,
          ),
      },
    ],
  ),

  {
    path: 'level-up',
    title: 'Level',
    data: { mobileUx, nosidebar, rewardType: 'XP_LEVEL_UP' },
    loadComponent: latestReward,
  },
  {
    path: 'xp-bonus-notification',
    title: 'notificationPopups.bonus',
    data: { nosidebar, rewardType: 'TAVRIN_XP_BONUS' },
    loadComponent: latestReward,
  },
  {
    path: 'xp-bonuses/description',
    title: 'xpBonusesModal.weeklyXPBonuses',
    data: { mobileUx },
    loadComponent: () =>
      import('#gamification/screens/description-bonuses/description-bonuses.component').then(
        (m) => m.DescriptionBonusesComponent,
      ),
  },

  { path: 'sign-in', pathMatch: 'full', redirectTo: '/login' },
  { path: '', pathMatch: 'full', redirectTo: HOME },
  { path: 'dashboard', pathMatch: 'full', redirectTo: HOME },
  {
    path: 'season-planner',
    data: { mobileUx },
    canMatch: [hasPageBelow],
    loadChildren: () => import('./season-planner.routes').then((m) => m.SeasonPlannerRoutes),
  },
  { path: 'coach', loadChildren: () => import('./coach.routes').then((m) => m.COACH_ROUTES) },
  {
    path: 'user',
    canMatch: [hasPageBelow],
    loadChildren: () => import('./profile.routes').then((m) => m.UserRoutes),
  },
  {
    path: 'perks',
    data: { mobileUx },
    loadChildren: () => import('./perk.routes').then((m) => m.PERK_ROUTES),
  },
  { path: 'my-metrics', data: { mobileUx }, canMatch: [hasPageBelow], children: METRICS_ROUTES },
  { path: 'onboard', data: { mobileUx, nosidebar }, children: ONBOARD_ROUTES },

  { path: 'page-not-found', title: 'pageNotFound.title', data: { nosidebar }, loadComponent: notFound },
  { path: '**', title: 'pageNotFound.title', data: { nosidebar }, loadComponent: notFound },
];

export const ROOT_ROUTES: Page[] = [
  {
    path: '',
    component: FullScreenComponent,
    canMatch: [(_route, segments) => segments.length > 0],
    children: [...METRICS_ROUTES, ...ONBOARD_ROUTES, ...DEVELOPMENT_ROUTES],
  },
  { path: '', component: LayoutComponent, children: FRAMED_ROUTES },
];
