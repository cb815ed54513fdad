export type TooltipPlacement = 'top' | 'bottom' | 'left' | 'right';

/** Times are in milliseconds, lengths in pixels. */
export interface TooltipOptions {
  placement: TooltipPlacement;
  /** Replaces `show-delay`, unless it is 0. */
  delay: number;
  'show-delay': number;
  /** With the trigger "click", it also makes the tooltip close by itself instead of waiting for the next click. */
  'hide-delay': number;
  /** The shortest hide delay on a touch device. */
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
  /** Pixels, or a CSS length. */
  'max-width': number | string;
  /** An error is shown as soon as there is a message. */
  'tooltip-type': 'normal' | 'error';
  /** The limits between which the tooltip stays, measured from the window's left edge. 0 means no limit. */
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

/** "show" and "hide" are emitted when a fade starts, "shown" and "hidden" when it ends. */
export type TooltipEvent = 'show' | 'shown' | 'hide' | 'hidden';

/** Adds the defaults. Later records override earlier ones, except with an empty value or 0. `false` does override. */
export function withDefaults(...records: (Partial<TooltipOptions> | undefined)[]): TooltipOptions {
  const given = records.flatMap((record) => Object.entries(record ?? {}));
  return { ...TooltipDefaultOptions, ...Object.fromEntries(given.filter(([, value]) => value || value === false)) };
}
