import { environment } from '#environment';

/** The address of one of the operator's videos or banners; null in an installation that has none. */
export const artwork = (path: string): string | null =>
  environment.ARTWORK_URL ? `${environment.ARTWORK_URL}/${path}` : null;
