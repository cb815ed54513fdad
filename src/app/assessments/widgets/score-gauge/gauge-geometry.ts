export const USUAL_WIDTH = 230;

const MARGIN = 15;

/**
 * Returns the measures of a gauge, in pixels. The ring is open at the bottom. A score of 100 fills it from end to end.
 */
export function gaugeGeometry(width: number, score: number) {
  const centre = width / 2;
  const radius = centre - MARGIN;
  const circleLength = Math.round(2 * Math.PI * radius);
  const mainCircleLength = Math.round(circleLength - circleLength / 6.5 - 30);
  const progress = Math.round((mainCircleLength / 100) * Math.min(100, Math.max(0, score)));
  const progressCircleLength = `${progress} ${circleLength - progress}`;
  return { width, centre, radius, circleLength, mainCircleLength, progressCircleLength };
}
