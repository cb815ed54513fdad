import type { Routes } from '@angular/router';
import { environment } from '#environment';
import { guarded } from '#core/guards/guarded';
import { ATHLETE_GUARDS } from '#core/guards/guards';
import { SingleDayWrapperComponent } from '#day-view/screens/hosts/single-day-wrapper.component';
import { wideHomeGuard } from '#day-view/screens/hosts/wide-home.guard';
import { upcoming } from './upcoming';

const SINGLE_DAY = 'training-phase/weekly-calendar/single-day';

export const SeasonPlannerRoutes: Routes = guarded(ATHLETE_GUARDS, [
  upcoming('training-phase', 'trainingPhase'),
  upcoming('training-phase/weekly-summary', 'calendar'),
  upcoming('training-phase/weekly-summary/weekly-xp-progress-mobile', 'progress'),
  upcoming('training-phase/weekly-summary/weekly-xp-progress-mobile/fit-profile', 'progress'),
  upcoming('training-phase/weekly-summary-mobile', 'calendar'),
  {
    path: 'training-phase/weekly-summary/daily-workout',
    loadComponent: () =>
      import('#day-view/screens/hosts/daily-workout-wrapper.component').then((m) => m.DailyWorkoutWrapperComponent),
  },
  environment.isNewMobileUXEnabled
    ? { path: SINGLE_DAY, canActivate: [wideHomeGuard], component: SingleDayWrapperComponent }
    : upcoming(SINGLE_DAY, 'calendar'),
  upcoming('training-phase/weekly-summary/weekly-progress-mobile', 'progress'),
  upcoming('add-race', 'addRace'),
  {
    path: 'advance-schedule',
    loadComponent: () =>
      import('#preferences/screens/advanced-schedule/advanced-schedule-preferences.component').then(
        (m) => m.AdvancedSchedulePreferencesComponent,
      ),
  },
]);
