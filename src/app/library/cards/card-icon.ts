import { iconFor } from '#core/icons/icon-for';
import type { IconName } from '#core/icons/icon-names';

export type IconType = keyof typeof IconType;
export const IconType = { NUCLEO: 'NUCLEO', IMG: 'IMG', SCORE: 'SCORE' } as const;

export interface CardIcon {
  type: IconType;
  /** An icon's name, a picture path or a glyph class: anything that `iconFor` accepts. */
  pathOrClass: string;
}

/**
 * Returns the name of the icon to draw, or null if there is none. Cards draw nothing for the type "SCORE", which only
 * the onboarding checklist shows.
 */
export function drawingOf(icon: CardIcon | undefined): IconName | null {
  const isDrawn = icon?.type === IconType.NUCLEO || icon?.type === IconType.IMG;
  return isDrawn && icon.pathOrClass ? iconFor(icon.pathOrClass) : null;
}
