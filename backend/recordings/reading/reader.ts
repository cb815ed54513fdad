import { buffer } from 'node:stream/consumers';
import { serialize } from 'node:v8';
import { gzipSync } from 'node:zlib';
import { Refusal } from '../../kit/answers.ts';
import type { Position } from '../../places/weather.ts';
import type { Answer } from './read-upload.ts';
import { readFile } from './read-file.ts';

// A program of its own, which `read-upload.ts` starts for each file.

function answerTo(bytes: Buffer, home?: Position): Answer {
  try {
    return { upload: { ...readFile(bytes, home), zipped: gzipSync(bytes) } };
  } catch (failure) {
    if (failure instanceof Refusal) return { refusal: failure.message };
    throw failure;
  }
}

const home = JSON.parse(process.argv[2]!) as Position | null;
process.stdout.write(serialize(answerTo(await buffer(process.stdin), home ?? undefined)));
