import { buffer } from 'node:stream/consumers';
import { serialize } from 'node:v8';
import { runInNewContext } from 'node:vm';
import { gzipSync } from 'node:zlib';
import { Refusal } from '../../kit/answers.ts';
import { TOO_LARGE } from './activity.ts';
import type { Answer, Head, Upload } from './read-upload.ts';
import { readFile } from './read-file.ts';

// A program of its own, which `read-upload.ts` starts for each file.

function answerTo(bytes: Buffer, { homeZone, seconds }: Head): Answer {
  const read = (): Upload => ({ ...readFile(bytes, homeZone), zipped: gzipSync(bytes) });
  try {
    // This process limits its own time, in case the server has been killed. Node can only limit the time of a script,
    // so the function is called from one.
    return { upload: runInNewContext('read()', { read }, { timeout: seconds * 1000 }) as Upload };
  } catch (failure) {
    if (failure instanceof Refusal) return { refusal: failure.message };
    if ((failure as NodeJS.ErrnoException).code === 'ERR_SCRIPT_EXECUTION_TIMEOUT') return { refusal: TOO_LARGE };
    throw failure;
  }
}

const input = await buffer(process.stdin);
const headEnd = input.indexOf('\n');
const head = JSON.parse(input.toString('utf8', 0, headEnd)) as Head;
process.stdout.write(serialize(answerTo(input.subarray(headEnd + 1), head)));
