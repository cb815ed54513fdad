/**
 * How long the content of a download stays available. The browser reads it some time after the click, and doesn't
 * report when.
 */
const KEPT_MS = 60_000;

/** Saves a file as a download. */
export function saveFile(name: string, content: Blob): void {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(content);
  link.download = name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), KEPT_MS);
}
