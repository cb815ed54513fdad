/** A value that athletes can track. Its name and options are also message keys, in `src/app/core/i18n/`. */
export interface Metric {
  id: number;
  name: string;
  /** The options to choose from, stored as "1", "2" and so on. Without options, the value is typed. */
  options?: string[];
  /** Whether a watch can measure the value. */
  isMeasured?: boolean;
}

export const SLEEP_HOURS: Metric = { id: 1, name: 'Sleep Hours', isMeasured: true };
export const RESTING_HEART_RATE: Metric = { id: 2, name: 'Resting Heart Rate', isMeasured: true };
export const VARIABILITY: Metric = { id: 3, name: 'Heart Rate Variability', isMeasured: true };
export const FATIGUE: Metric = { id: 5, name: 'Fatigue', options: ['None', 'Low', 'Moderate', 'High', 'Extreme'] };
export const SORENESS: Metric = {
  id: 6,
  name: 'Soreness',
  options: ['None', 'Slight', 'Moderate', 'Strong', 'Severe'],
};

const POOR_TO_GREAT = ['Very Poor', 'Poor', 'Okay', 'Good', 'Great'];

export const METRICS: Metric[] = [
  SLEEP_HOURS,
  RESTING_HEART_RATE,
  { id: 4, name: 'Sleep Quality', options: POOR_TO_GREAT },
  FATIGUE,
  SORENESS,
  VARIABILITY,
  { id: 7, name: 'Stress', options: ['None', 'Low', 'Moderate', 'High', 'Extreme'] },
  { id: 8, name: 'Mood', options: POOR_TO_GREAT },
  { id: 9, name: 'Motivation', options: POOR_TO_GREAT },
  { id: 10, name: 'Hydration', options: POOR_TO_GREAT },
  { id: 11, name: 'Weight' },
  { id: 12, name: 'Injury' },
];
