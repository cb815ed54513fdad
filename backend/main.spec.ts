import { spawnSync } from 'node:child_process';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it } from 'vitest';

it('names a damaged database in place of a stack trace', () => {
  const folder = mkdtempSync(join(tmpdir(), 'korvid-test-'));
  const store = join(folder, 'damaged.sqlite');
  writeFileSync(store, 'This was a database.');
  const env = { ...process.env, KORVID_STORE: store };
  const { status, stderr } = spawnSync(process.execPath, [join(import.meta.dirname, 'main.ts')], { env });
  rmSync(folder, { recursive: true });
  expect(status).toBe(1);
  expect(String(stderr)).toContain(`The database ${store} cannot be used: file is not a database.`);
  expect(String(stderr)).not.toContain('main.ts');
});
