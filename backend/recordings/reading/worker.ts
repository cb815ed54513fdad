import { parentPort, workerData } from 'node:worker_threads';
import { gzipSync } from 'node:zlib';
import { Refusal } from '../../kit/answers.ts';
import type { Answer, Task } from './read-upload.ts';
import { readFile } from './read-file.ts';

function answerTo({ bytes, home }: Task): Answer {
  try {
    return { upload: { ...readFile(Buffer.from(bytes), home), zipped: gzipSync(bytes) } };
  } catch (failure) {
    if (failure instanceof Refusal) return { refusal: failure.message };
    throw failure;
  }
}

parentPort!.postMessage(answerTo(workerData as Task));
