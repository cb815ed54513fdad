/** One bar of a list of percentages. */
export interface ProgressItem {
  title: string;
  perc: number;
}
