import { expect, it } from 'vitest';
import { sampleFile } from '../sample-file.ts';
import { readUpload } from './read-upload.ts';

const [SAM, TOM] = [1, 2];
const run = sampleFile('run').buffer;
const flood = Buffer.from(`<gpx>${'<a/>'.repeat(2_000_000)}</gpx>`);

it('stops a file that takes too long, and reads those of others meanwhile', async () => {
  const ended: string[] = [];
  const short = { seconds: 0.5, megabytes: 1000 };
  const floods = Array.from({ length: 6 }, () =>
    readUpload(SAM, flood, undefined, short).catch((refusal: Error) => ended.push(refusal.message)),
  );
  await readUpload(TOM, run).then(({ kind }) => ended.push(kind));
  await Promise.all(floods);
  expect(ended.filter((end) => end === 'This file is too large.')).toHaveLength(6);
  expect(ended.at(-1)).not.toBe('fit');
});

it('stops a file that takes too much memory, and reads the next', async () => {
  await expect(readUpload(SAM, flood, undefined, { seconds: 30, megabytes: 10 })).rejects.toThrow('too large');
  expect((await readUpload(SAM, run)).legs).toHaveLength(1);
});
