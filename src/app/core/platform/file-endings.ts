import { phoneShell } from '../outside/phone-shell';

/**
 * Returns the `accept` of a file field that offers only files with these endings, such as ".tcx, .fit". Null in the
 * phone app: on Android, its file picker takes the endings for media types, and no file could be chosen.
 */
export const offeredEndings = (endings: string): string | null => (phoneShell.isPresent ? null : endings);
