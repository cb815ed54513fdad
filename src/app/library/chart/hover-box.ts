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

/** The kit's dark box at the pointer, for a `formatter` or a `boxAt` to return. Its texts are never read as markup. */
export function hoverBox(title: string, rows: HoverRow[]): HTMLElement {
  const box = element('div', 'tooltip');
  if (title) box.append(element('b', '', title));
  if (rows.length) box.append(element('ul', '', ...rows.map(rowOf)));
  // The chart places it.
  Object.assign(box.style, { position: 'static', transform: 'none', font: 'var(--type-label)' });
  return box;
}
