export interface PageLink {
  label: string;
  page: number;
}

const MOST_LINKS = 7;

/**
 * Returns links to the first, the last and the nearby pages. A gap, shown as "...", is a link too: it leads to the
 * nearest page that it hides.
 */
export function pageLinks(current: number, pageCount: number): PageLink[] {
  const length = Math.min(pageCount, MOST_LINKS);
  const first = Math.max(1, Math.min(current - Math.floor(MOST_LINKS / 2), pageCount - length + 1));
  return Array.from({ length }, (_, index) => {
    const page = index === 0 ? 1 : index === length - 1 ? pageCount : first + index;
    const isGap = (index === 1 && page > 2) || (index === length - 2 && page < pageCount - 1);
    return { label: isGap ? '...' : String(page), page };
  });
}
