/** The options for fetching a file that index.html preloads. With others, Safari would load it a second time. */
export const PRELOADED = { mode: 'no-cors', credentials: 'include' } as const;

/** Returns the address under which index.html preloads the file, which includes a version, or else `file` itself. */
export const preloadedAddress = (file: string): string =>
  document.querySelector(`link[href^="${file}"]`)?.getAttribute('href') ?? file;
