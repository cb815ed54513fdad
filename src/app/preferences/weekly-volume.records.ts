export type VolumeDiscipline = 'swim' | 'bike' | 'run';
export type VolumeName = 'low' | 'standard' | 'high' | 'fixed';

export interface VolumeChoice {
  preference: VolumeName;
  /** The number of sessions a week if the preference is "fixed". */
  fixedLevel?: number | null;
}

export type WeeklyVolumeRecord = Record<VolumeDiscipline, VolumeChoice>;
