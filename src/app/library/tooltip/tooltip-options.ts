export type TooltipPlacement = 'top' | 'bottom' | 'left' | 'right';

/** Times are in milliseconds, lengths in pixels. */
export interface TooltipOptions {
  placement: TooltipPlacement;
  /** When not 0, it stands for `show-delay`. */
  delay: number;
  'show-delay': number;
  /** With the trigger "click" it also makes the tooltip go by itself, rather than with the next click. */
  'hide-delay': number;
  /** The least hide delay on a touch device. */
  'hide-delay-mobile': number;
  'z-index': number;
  'animation-duration': number;
  trigger: 'hover' | 'click';
  'tooltip-class': string;
  /** False: hover and click show nothing. */
  display: boolean;
  'display-mobile': boolean;
  shadow: boolean;
  theme: 'dark' | 'light';
  offset: number;
  offsetX: number;
  /** Pixels, or a length of the style sheet. */
  'max-width': number | string;
  /** An error shows as soon as there is a message. */
  'tooltip-type': 'normal' | 'error';
  /** From the left edge of the window; 0 is none. */
  leftBoundary: number;
  rightBoundary: number;
}

export const TooltipDefaultOptions: TooltipOptions = {
  placement: 'top',
  delay: 0,
  'show-delay': 0,
  'hide-delay': 0,
  'hide-delay-mobile': 1500,
  'z-index': 0,
  'animation-duration': 300,
  trigger: 'hover',
  'tooltip-class': '',
  display: true,
  'display-mobile': true,
  shadow: true,
  theme: 'dark',
  offset: 8,
  offsetX: 0,
  'max-width': '',
  'tooltip-type': 'normal',
  leftBoundary: 0,
  rightBoundary: 0,
};

/** "show" and "hide" come as a fade starts, "shown" and "hidden" as it ends. */
export type TooltipEvent = 'show' | 'shown' | 'hide' | 'hidden';

/** Later records win. An empty or zero value never replaces an earlier one; `false` does. */
export function withDefaults(...records: (Partial<TooltipOptions> | undefined)[]): TooltipOptions {
  const given = records.flatMap((record) => Object.entries(record ?? {}));
  return { ...TooltipDefaultOptions, ...Object.fromEntries(given.filter(([, value]) => value || value === false)) };
}
