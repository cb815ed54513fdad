/**
 * Choices about the athlete's training that aren't part of the profile. Fields not listed here are sent back unchanged.
 */
export interface MemberTrainingPreferences {
  /** Whether synced activities other than swim, bike and run are shown in the calendar. */
  displayOtherActivities?: 'ALL' | 'NONE';
  /** Whether pool-school drills replace the usual swim drills. "UNAVAILABLE": the choice is not offered. */
  scheduleKpsDrills?: 'ACTIVE' | 'INACTIVE' | 'UNAVAILABLE';
}
