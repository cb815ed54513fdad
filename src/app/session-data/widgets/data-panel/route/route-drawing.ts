import type { LatLng } from '#core/position/place.records';
import { METER_TO_FEET } from '#core/constants/units';
import { numberOf } from '../../../measures';
import type { Trackpoint } from '../../../session-data.records';

/** The longer side of the drawing, in units of the SVG. */
const SIZE = 1000;
const METERS_PER_DEGREE = 111_195;
/** The drawing's longer side covers at least this many metres, so that a tiny track isn't enlarged too much. */
const LEAST_METERS = 100;
/** The grid extends this far from the origin, so that it fills the card around a track of any shape. */
const GRID_REACH = 4 * SIZE;

const inMeters = (unit: string, meters: number, counts: number[]) =>
  counts.map((count) => ({ meters: count * meters, label: `${count} ${unit}` }));
const LONG = [1, 2, 5, 10, 20, 50, 100, 500];
const SCALES = {
  metric: [...inMeters('m', 1, [20, 50, 100, 200, 500]), ...inMeters('km', 1000, LONG)],
  standard: [...inMeters('ft', 1 / METER_TO_FEET, [50, 100, 200, 500, 1000, 2000]), ...inMeters('mi', 1609.34, LONG)],
};

/** Returns the positions of the samples that have one. Devices write 0 while they don't know their position. */
export const trackOf = (samples: Trackpoint[]): LatLng[] =>
  samples
    .map(({ latitude, longitude }) => ({ lat: numberOf(latitude), lng: numberOf(longitude) }))
    .filter(({ lat, lng }) => lat && lng);

function boundsOf(values: number[]): { middle: number; span: number } {
  const least = values.reduce((one, other) => Math.min(one, other));
  const most = values.reduce((one, other) => Math.max(one, other));
  return { middle: (least + most) / 2, span: most - least };
}

export function gridOf(step: number): string {
  const count = Math.ceil(GRID_REACH / step);
  return Array.from({ length: 2 * count + 1 }, (_, index) => ((index - count) * step).toFixed(1))
    .map((at) => `M${at} ${-GRID_REACH}V${GRID_REACH}M${-GRID_REACH} ${at}H${GRID_REACH}`)
    .join('');
}

/** Draws a track of at least one point to scale, north up. Start and finish are in per cent of the drawing's size. */
export function drawingOf(track: LatLng[], isStandard: boolean) {
  const narrowing = Math.cos((boundsOf(track.map(({ lat }) => lat)).middle * Math.PI) / 180);
  // Longitudes are measured from the start, so that a track across the date line stays in one piece.
  const east = track.map(({ lng }) => (((lng - track[0]!.lng + 540) % 360) - 180) * narrowing * METERS_PER_DEGREE);
  const south = track.map(({ lat }) => -lat * METERS_PER_DEGREE);
  const [across, down] = [boundsOf(east), boundsOf(south)];
  const longest = Math.max(across.span, down.span, LEAST_METERS);
  const factor = SIZE / longest;
  const [width, height] = [across, down].map(({ span }) => Math.max(span * factor, SIZE / 4)) as [number, number];

  const pointAt = (index: number) => ({
    x: (east.at(index)! - across.middle) * factor + width / 2,
    y: (south.at(index)! - down.middle) * factor + height / 2,
  });
  const shareAt = (index: number) => ({ x: (pointAt(index).x * 100) / width, y: (pointAt(index).y * 100) / height });

  // Points that are closer together than the line is wide are left out, as they wouldn't be visible.
  const points = [pointAt(0)];
  track.forEach((_, index) => {
    const [point, last] = [pointAt(index), points.at(-1)!];
    if (Math.hypot(point.x - last.x, point.y - last.y) > 2 || index === track.length - 1) points.push(point);
  });

  const scales = SCALES[isStandard ? 'standard' : 'metric'];
  const scale = scales.find(({ meters }) => meters >= longest / 10) ?? scales.at(-1)!;
  return {
    viewBox: `0 0 ${width} ${height}`,
    ratio: width / height,
    path: `M${points.map(({ x, y }) => `${x.toFixed(1)} ${y.toFixed(1)}`).join('L')}`,
    grid: gridOf(Math.max(scale.meters * factor, SIZE / 20)),
    start: shareAt(0),
    finish: shareAt(-1),
    scale: { label: scale.label, share: (scale.meters * factor) / width },
  };
}
