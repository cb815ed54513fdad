import type { TooltipOptions, TooltipPlacement } from './tooltip-options';

interface Size {
  width: number;
  height: number;
}

interface Point {
  left: number;
  top: number;
}

const WINDOW_MARGIN = 4;
const OPPOSITE = { top: 'bottom', bottom: 'top', left: 'right', right: 'left' } as const;

/** Limits a value. If `lowest` is greater than `highest`, `lowest` applies. */
const clamp = (value: number, lowest: number, highest: number) => Math.max(lowest, Math.min(value, highest));

/**
 * Returns a tooltip's position in the window: on the requested side or, if there isn't enough room, on another. The
 * tooltip is kept inside the window and the boundaries.
 */
export function tooltipPosition(element: Point & Size, tooltip: Size, view: Size, options: TooltipOptions): Point {
  const { placement, offset, offsetX, leftBoundary, rightBoundary } = options;
  const centred = element.left + (element.width - tooltip.width) / 2 + offsetX;
  const level = element.top + (element.height - tooltip.height) / 2;
  const places: Record<TooltipPlacement, Point> = {
    top: { left: centred, top: element.top - tooltip.height - offset },
    bottom: { left: centred, top: element.top + element.height + offset },
    left: { left: element.left - tooltip.width - offset, top: level },
    right: { left: element.left + element.width + offset, top: level },
  };

  const leftmost = Math.max(leftBoundary, WINDOW_MARGIN);
  const rightmost = Math.min(rightBoundary || Infinity, view.width - WINDOW_MARGIN) - tooltip.width;
  const inside = ({ left, top }: Point): Point => ({
    left: clamp(left, leftmost, rightmost),
    top: clamp(top, WINDOW_MARGIN, view.height - WINDOW_MARGIN - tooltip.height),
  });
  const hasRoom = (side: TooltipPlacement) => {
    const axis = side === 'top' || side === 'bottom' ? 'top' : 'left';
    return inside(places[side])[axis] === places[side][axis];
  };

  const sides = [placement, OPPOSITE[placement], 'top', 'bottom'] as const;
  return inside(places[sides.find(hasRoom) ?? placement]);
}
