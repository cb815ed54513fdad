import type { WorkoutDataAvailability, WorkoutFileType, WorkoutPushVendor } from '#schedule/workout-export.records';
import { type Athlete, athleteOf } from '../account/members.ts';
import { firstDayUnfinished } from '../kit/all-zones.ts';
import { refuse } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import type { Session } from '../schedule/sessions.ts';
import { hasDeviceWorkout, NO_WORKOUT } from './device-workout.ts';
import { optionsIn, preferencesFor } from './export-preferences.ts';
import { workoutFile } from './workout-file.ts';

const PLATFORMS: Record<WorkoutPushVendor, { name: string; fileType: WorkoutFileType; takesSwims: boolean }> = {
  ZWIFT: { name: 'Zwift', fileType: 'ZWO', takesSwims: false },
  GARMIN: { name: 'Garmin', fileType: 'FIT', takesSwims: true },
  COROS: { name: 'COROS', fileType: 'FIT', takesSwims: true },
  WAHOO: { name: 'Wahoo', fileType: 'FIT', takesSwims: false },
};

export const VENDORS = Object.keys(PLATFORMS) as WorkoutPushVendor[];

function isConnected({ connections }: Athlete, vendor: WorkoutPushVendor): boolean {
  const devices = connections.find((connection) => connection.vendor.name.toUpperCase() === vendor)?.devices ?? [];
  return devices.some(({ permissions }) => vendor !== 'GARMIN' || permissions.includes('WORKOUT_IMPORT'));
}

const takes = (vendor: WorkoutPushVendor, { type }: Session) => type !== 'swim' || PLATFORMS[vendor].takesSwims;

/** Returns where a workout can be sent. Garmin is listed even if not connected: its button then offers to connect. */
export function availabilityOf({ store }: Context, session: Session): WorkoutDataAvailability {
  const athlete = athleteOf(store, session.athleteId);
  const allowed = hasDeviceWorkout(session);
  return {
    isWorkoutDownloadAllowed: `${allowed}`,
    isWorkoutPushAllowed: `${allowed}`,
    pushDownloadErrorMessage: allowed ? '' : NO_WORKOUT,
    workoutPushVendors: VENDORS.filter(
      (vendor) => allowed && takes(vendor, session) && (vendor === 'GARMIN' || isConnected(athlete, vendor)),
    ),
  };
}

/** Returns the name of the stored file that stands in for the platform's inbox. */
export const pushedFileName = (vendor: WorkoutPushVendor, sessionId: number) => `pushed/${vendor}/${sessionId}`;

export function pushWorkout(context: Context, session: Session, vendor: WorkoutPushVendor): string {
  const { store } = context;
  const { name, fileType } = PLATFORMS[vendor];
  if (!isConnected(athleteOf(store, session.athleteId), vendor)) refuse(`Please connect ${name} first.`);
  if (!takes(vendor, session)) refuse(`${name} does not take swim workouts.`);
  if (vendor !== 'GARMIN' && session.day < firstDayUnfinished(context))
    refuse(`${name} does not take workouts of past days.`);

  const { bytes } = workoutFile(
    context,
    session,
    optionsIn({ ...preferencesFor(store, session), prefExportFileType: fileType }),
  );
  store.putFile(pushedFileName(vendor, session.id), bytes);
  return `The workout was sent to ${name}.`;
}
