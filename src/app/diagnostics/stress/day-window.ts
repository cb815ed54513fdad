import { addDays, addMonths, type Day } from '#core/time/days';

/** The days that a chart shows. The last one is `endDate`, and the zoom level determines how many there are. */
export interface DayWindow {
  zoomLevel: number;
  endDate: Day;
}

const addWeeks = (day: Day, count: number) => addDays(day, 7 * count);

/**
 * The zoom levels, from 30 days to a year. `zoomStep` is the number of days by which the end of the window moves when
 * zooming out to the next level, so that the middle stays in place.
 */
const zoomLevels = [
  { startBefore: (end: Day) => addDays(end, -30), scroll: addDays, zoomStep: 30 },
  { startBefore: (end: Day) => addDays(end, -90), scroll: addWeeks, zoomStep: 45 },
  { startBefore: (end: Day) => addMonths(end, -6), scroll: addMonths, zoomStep: 90 },
  { startBefore: (end: Day) => addMonths(end, -12), scroll: addMonths, zoomStep: 0 },
];

export const windowAround = (today: Day): DayWindow => ({ zoomLevel: 0, endDate: addDays(today, 15) });

export const movedBy = ({ zoomLevel, endDate }: DayWindow, days: number): DayWindow => ({
  zoomLevel,
  endDate: addDays(endDate, days),
});

export function daysWithin(days: Day[], { zoomLevel, endDate }: DayWindow): Day[] {
  const start = zoomLevels[zoomLevel]!.startBefore(endDate);
  return days.filter((day) => day > start && day <= endDate);
}

export function scrolled({ zoomLevel, endDate }: DayWindow, steps: number): DayWindow {
  return { zoomLevel, endDate: zoomLevels[zoomLevel]!.scroll(endDate, steps) };
}

/** Zooms out (1) or in (-1). Returns the same object if there is no further level. */
export function zoomed(window: DayWindow, step: 1 | -1): DayWindow {
  const zoomLevel = window.zoomLevel + step;
  if (!zoomLevels[zoomLevel]) return window;
  const { zoomStep } = zoomLevels[Math.min(zoomLevel, window.zoomLevel)]!;
  return { zoomLevel, endDate: addDays(window.endDate, step * zoomStep) };
}
