/**
 * The options for fetching a file that index.html preloads. With different options, Safari would load it a second time.
 */
export const PRELOADED = { mode: 'no-cors', credentials: 'include' } as const;

/** Returns the versioned address under which index.html preloads the file, or `file` if it isn't preloaded. */
export const preloadedAddress = (file: string): string =>
  document.querySelector(`link[href^="${file}"]`)?.getAttribute('href') ?? file;
