import { type TooltipOptions, withDefaults } from './tooltip-options';
import { tooltipPosition } from './tooltip-position';

const VIEW = { width: 400, height: 600 };
const TOOLTIP = { width: 200, height: 40 };

it.each<[string, number, number, Partial<TooltipOptions>, number, number]>([
  ['above the middle, where an offset of 0 stays 8', 190, 300, { offset: 0 }, 100, 252],
  ['moved by its offsets', 190, 300, { offset: -75, offsetX: 10 }, 110, 335],
  ['to the right', 100, 300, { placement: 'right' }, 128, 290],
  ['below, in the top left corner', 0, 0, {}, 4, 28],
  ['above, in the bottom right corner', 380, 580, { placement: 'bottom' }, 196, 532],
  ['on the other side at the edge', 380, 300, { placement: 'right' }, 172, 290],
  ['above, with no room on either side', 190, 300, { placement: 'left' }, 100, 252],
  ['behind the left boundary', 95, 300, { leftBoundary: 20 }, 20, 252],
  ['before the right boundary', 290, 300, { rightBoundary: 320 }, 120, 252],
])('a tooltip stands %s', (_case, x, y, options, left, top) => {
  const element = { left: x, top: y, width: 20, height: 20 };
  expect(tooltipPosition(element, TOOLTIP, VIEW, withDefaults(options))).toEqual({ left, top });
});
