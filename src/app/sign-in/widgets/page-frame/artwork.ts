import { environment } from '#environment';

/** Returns the URL of one of the operator's videos or pictures, or null if the installation has none. */
export const artwork = (path: string): string | null =>
  environment.ARTWORK_URL ? `${environment.ARTWORK_URL}/${path}` : null;
