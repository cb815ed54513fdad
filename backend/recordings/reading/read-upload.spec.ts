import { expect, it } from 'vitest';
import { sampleFile } from '../sample-file.ts';
import { readUpload } from './read-upload.ts';

const SAM = 1;
const run = sampleFile('run').buffer;
const flood = Buffer.from(`<gpx>${'<a/>'.repeat(2_000_000)}</gpx>`);

it('stops files that take too long, and has the members take turns', async () => {
  const ended: string[] = [];
  const limits = { seconds: 0.2, megabytes: 1000 };
  const floods = [2, 2, 3, 3, 4, 4, 5, 5].map((athleteId) =>
    readUpload(athleteId, flood, { limits }).catch((refusal: Error) => ended.push(refusal.message)),
  );
  await readUpload(SAM, run).then(({ kind }) => ended.push(kind));
  await Promise.all(floods);
  expect(ended.filter((end) => end === 'This file is too large.')).toHaveLength(8);
  expect(ended.at(-1)).not.toBe('fit');
});

it('stops a file when nobody waits for it any more', async () => {
  const sender = new AbortController();
  const reading = readUpload(SAM, flood, { sender: sender.signal, limits: { seconds: 3600, megabytes: 1000 } });
  sender.abort();
  await expect(reading).rejects.toThrow();
});

it('stops a file that takes too much memory, and reads the next', async () => {
  await expect(readUpload(SAM, flood, { limits: { seconds: 30, megabytes: 10 } })).rejects.toThrow('too large');
  expect((await readUpload(SAM, run)).legs).toHaveLength(1);
});
