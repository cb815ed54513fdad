import { accountArea } from './account/account.area.ts';
import { assessmentsArea } from './assessments/assessments.area.ts';
import { coachingArea } from './coaching/coaching.area.ts';
import { communityArea } from './community/community.area.ts';
import { compensationArea } from './compensation/compensation.area.ts';
import { devicesArea } from './devices/devices.area.ts';
import { diagnosticsArea } from './diagnostics/diagnostics.area.ts';
import { gamificationArea } from './gamification/gamification.area.ts';
import type { Area } from './kit/area.ts';
import { metricsArea } from './metrics/metrics.area.ts';
import { notificationsArea } from './notifications/notifications.area.ts';
import { onboardingArea } from './onboarding/onboarding.area.ts';
import { placesArea } from './places/places.area.ts';
import { preferencesArea } from './preferences/preferences.area.ts';
import { racePlansArea } from './race-plans/race-plans.area.ts';
import { scheduleArea } from './schedule/schedule.area.ts';
import { signInArea } from './sign-in/sign-in.area.ts';
import { workoutsArea } from './workouts/workouts.area.ts';

/** All areas, in the order of their seeds: the seed of an area may use the data of those before it. */
export const AREAS: Area[] = [
  accountArea,
  signInArea,
  placesArea,
  onboardingArea,
  communityArea,
  devicesArea,
  notificationsArea,
  preferencesArea,
  scheduleArea,
  assessmentsArea,
  coachingArea,
  compensationArea,
  workoutsArea,
  metricsArea,
  racePlansArea,
  diagnosticsArea,
  // Must be last: its seed calculates points from all sessions that the other areas have seeded.
  gamificationArea,
];
