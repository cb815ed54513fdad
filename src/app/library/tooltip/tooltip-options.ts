export type TooltipPlacement = 'top' | 'bottom' | 'left' | 'right';

/** Times are in milliseconds, lengths in pixels. */
export interface TooltipOptions {
  placement: TooltipPlacement;
  /** The time until the tooltip appears. Unless it is 0, it replaces `show-delay`. */
  delay: number;
  'show-delay': number;
  /**
   * The time until the tooltip disappears. With the trigger "click", a tooltip stays until the next click if this is 0,
   * and otherwise closes by itself.
   */
  'hide-delay': number;
  /** The shortest hide delay on a touch device. */
  'hide-delay-mobile': number;
  'z-index': number;
  'animation-duration': number;
  trigger: 'hover' | 'click';
  'tooltip-class': string;
  /** Whether the tooltip reacts to hovering and clicks at all. */
  display: boolean;
  'display-mobile': boolean;
  shadow: boolean;
  theme: 'dark' | 'light';
  offset: number;
  offsetX: number;
  /** A number of pixels, or a CSS length such as "20em". */
  'max-width': number | string;
  /** An "error" needs no hover or click: it is shown as soon as it has a text. */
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

/**
 * Fills in the defaults of missing options. If several records contain an option, the last one counts. An empty value
 * or 0 counts as missing, but `false` doesn't.
 */
export function withDefaults(...records: (Partial<TooltipOptions> | undefined)[]): TooltipOptions {
  const given = records.flatMap((record) => Object.entries(record ?? {}));
  return { ...TooltipDefaultOptions, ...Object.fromEntries(given.filter(([, value]) => value || value === false)) };
}
