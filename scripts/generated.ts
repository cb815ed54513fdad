import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';

/**
 * Writes a file that the build includes. If it is unchanged, it isn't written again: another build may be reading it.
 */
export function writeGenerated(name: string, content: string): void {
  const file = join('.generated', name);
  if (existsSync(file) && readFileSync(file, 'utf8') === content) return;
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, content);
}
