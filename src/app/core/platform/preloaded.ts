/** How to ask for a file that index.html preloads. Under other settings Safari would load it a second time. */
export const PRELOADED = { mode: 'no-cors', credentials: 'include' } as const;

/** The address under which index.html preloads a file, if it does: the build adds a version. */
export const preloadedAddress = (file: string): string =>
  document.querySelector(`link[href^="${file}"]`)?.getAttribute('href') ?? file;
