import { randomUUID } from 'node:crypto';
import { copyFileSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build } from './server.ts';

/** The current time in tests: a Wednesday morning in the middle of the season. */
export const TEST_TIME = new Date('2026-05-13T09:00:00');

/** Seeds one store for the whole test run, so that each test only has to copy it. Returns the clean-up function. */
export default async function prepareSeed(): Promise<() => void> {
  const folder = mkdtempSync(join(tmpdir(), 'korvid-test-'));
  const { server } = await build({ store: join(folder, 'seed.sqlite'), startTime: TEST_TIME });
  await server.close();
  process.env['KORVID_TEST_STORES'] = folder;
  return () => rmSync(folder, { recursive: true, force: true });
}

/** Copies the seeded store, and returns the copy's path. */
export function seededStore(): string {
  const folder = process.env['KORVID_TEST_STORES']!;
  const copy = join(folder, `${randomUUID()}.sqlite`);
  copyFileSync(join(folder, 'seed.sqlite'), copy);
  return copy;
}
