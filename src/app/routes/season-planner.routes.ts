import { environment } from '#environment';
import { guarded, type Page } from '#core/guards/guarded';
import { ATHLETE_GUARDS } from '#core/guards/guards';
import { SingleDayWrapperComponent } from '#day-view/screens/hosts/single-day-wrapper.component';
import { wideHomeGuard } from '#day-view/screens/hosts/wide-home.guard';

const SINGLE_DAY = 'training-phase/weekly-calendar/single-day';

const weeklySummary = () =>
  import('#season-planner/screens/weekly-summary/weekly-summary.component').then((m) => m.WeeklySummaryComponent);

export const SeasonPlannerRoutes: Page[] = guarded(ATHLETE_GUARDS, [
  {
    path: 'training-phase',
    title: 'My Training Season',
    loadComponent: () =>
      import('#season-planner/screens/training-phase/training-phase.component').then((m) => m.TrainingPhaseComponent),
  },
  { path: 'training-phase/weekly-summary', title: 'sidebar.calendar', loadComponent: weeklySummary },
  {
    path: 'training-phase/weekly-summary/weekly-xp-progress-mobile',
    title: 'weeklyXP.title',
    loadComponent: () =>
      import('#gamification/screens/weekly-xp/weekly-xp-progress-mobile.component').then(
        (m) => m.WeeklyXpProgressMobileComponent,
      ),
  },
  {
    path: 'training-phase/weekly-summary/weekly-xp-progress-mobile/fit-profile',
    title: 'fitProfile.open',
    loadComponent: () =>
      import('#gamification/screens/fit-profile/fit-profile.component').then((m) => m.FitProfileComponent),
  },
  {
    path: 'training-phase/weekly-summary-mobile',
    title: 'sidebar.calendar',
    loadComponent: () =>
      import('#season-planner/screens/weekly-summary-mobile/weekly-summary-mobile.component').then(
        (m) => m.WeeklySummaryMobileComponent,
      ),
  },
  {
    path: 'training-phase/weekly-summary/daily-workout',
    title: 'singleDay.title',
    loadComponent: () =>
      import('#day-view/screens/hosts/daily-workout-wrapper.component').then((m) => m.DailyWorkoutWrapperComponent),
  },
  environment.isNewMobileUXEnabled
    ? { path: SINGLE_DAY, title: 'singleDay.title', canActivate: [wideHomeGuard], component: SingleDayWrapperComponent }
    : { path: SINGLE_DAY, title: 'sidebar.calendar', loadComponent: weeklySummary },
  {
    path: 'training-phase/weekly-summary/weekly-progress-mobile',
    title: 'weeklyXP.weeklyProgress',
    loadComponent: () =>
      import('#season-planner/screens/weekly-progress-mobile/weekly-progress-mobile.component').then(
        (m) => m.WeeklyProgressMobileComponent,
      ),
  },
  {
    path: 'advance-schedule',
    title: 'preferences.schedule.advancedScheduleCustomization',
    loadComponent: () =>
      import('#preferences/screens/advanced-schedule/advanced-schedule-preferences.component').then(
        (m) => m.AdvancedSchedulePreferencesComponent,
      ),
  },
]);
