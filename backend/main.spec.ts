import { spawnSync } from 'node:child_process';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it, vi } from 'vitest';
import { settingsFromVariables, withoutSlash } from '../scripts/settings.ts';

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

it('takes a slash off the addresses that are continued with a path, and off no others', () => {
  vi.stubEnv('KORVID_URL', 'https://korvid.test/');
  vi.stubEnv('KORVID_API_ENDPOINT', 'https://api.test/v1/');
  vi.stubEnv('KORVID_TERMS_URL', 'https://korvid.test/terms/');
  expect(settingsFromVariables()).toMatchObject({
    KORVID_URL: 'https://korvid.test',
    API_ENDPOINT: 'https://api.test/v1',
    TERMS_URL: 'https://korvid.test/terms/',
  });
  expect(['https://app.test/', 'https://app.test', 'file://'].map(withoutSlash)).toEqual([
    'https://app.test',
    'https://app.test',
    'file://',
  ]);
});
