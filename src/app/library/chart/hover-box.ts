import type { ChartKey } from './chart-types';

export interface HoverRow extends ChartKey {
  value: string;
}

function element(tag: string, className: string, ...content: (Node | string)[]): HTMLElement {
  const made = Object.assign(document.createElement(tag), { className });
  made.append(...content);
  return made;
}

function rowOf({ label, color, value }: HoverRow): HTMLElement {
  const key = element('i', 'key');
  key.style.setProperty('--c', color);
  return element('li', '', key, `${label}:`, element('b', '', value));
}

/**
 * Creates the dark box that shows the values at the pointer. Use it for the `formatter` of an ECharts tooltip, or for
 * `boxAt` of `lib-curves`. Strings aren't parsed as markup.
 */
export function hoverBox(title: string, rows: HoverRow[]): HTMLElement {
  const box = element('div', 'tooltip');
  if (title) box.append(element('b', '', title));
  if (rows.length) box.append(element('ul', '', ...rows.map(rowOf)));
  // The chart positions the box, so override the position that the class sets.
  Object.assign(box.style, { position: 'static', transform: 'none', font: 'var(--type-label)' });
  return box;
}
