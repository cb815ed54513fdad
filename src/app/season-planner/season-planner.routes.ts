import type { Routes } from '@angular/router';
import { guarded } from '../core/guards/guarded';
import { ATHLETE_GUARDS } from '../core/guards/guards';
import { upcoming } from '../pages/widgets/upcoming-page/upcoming';

export const SeasonPlannerRoutes: Routes = guarded(ATHLETE_GUARDS, [
  upcoming('training-phase', 'trainingPhase'),
  upcoming('training-phase/weekly-summary', 'calendar'),
  upcoming('training-phase/weekly-summary/weekly-xp-progress-mobile', 'progress'),
  upcoming('training-phase/weekly-summary/weekly-xp-progress-mobile/fit-profile', 'progress'),
  upcoming('training-phase/weekly-summary-mobile', 'calendar'),
  upcoming('training-phase/weekly-summary/daily-workout', 'soon'),
  upcoming('training-phase/weekly-calendar/single-day', 'soon'),
  upcoming('training-phase/weekly-summary/weekly-progress-mobile', 'progress'),
  upcoming('add-race', 'addRace'),
  upcoming('advance-schedule', 'schedule'),
]);
