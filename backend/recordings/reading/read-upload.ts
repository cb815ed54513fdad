import { once } from 'node:events';
import { Worker } from 'node:worker_threads';
import { refuse } from '../../kit/answers.ts';
import type { Position } from '../../places/weather.ts';
import type { FileKind } from '../data-files.ts';
import type { Recording } from '../recording.ts';
import { TOO_LARGE } from './activity.ts';

export interface Upload {
  kind: FileKind;
  legs: Recording[];
  /** The file itself. Storing it as it came would hold up the server. */
  zipped: Uint8Array;
}

export interface Task {
  bytes: Uint8Array;
  home?: Position;
}

export type Answer = { upload: Upload } | { refusal: string };

const MOST_MEGABYTES = 1500;
const LONGEST_MS = 120_000;

async function inWorker(task: Task): Promise<Upload> {
  const worker = new Worker(new URL('worker.ts', import.meta.url), {
    workerData: task,
    execArgv: [],
    resourceLimits: { maxOldGenerationSizeMb: MOST_MEGABYTES },
  });
  try {
    const [answer] = (await once(worker, 'message', { signal: AbortSignal.timeout(LONGEST_MS) })) as [Answer];
    return 'upload' in answer ? answer.upload : refuse(answer.refusal);
  } catch (failure) {
    const { code } = failure as NodeJS.ErrnoException;
    if (code === 'ERR_WORKER_OUT_OF_MEMORY' || code === 'ABORT_ERR') refuse(TOO_LARGE);
    throw failure;
  } finally {
    void worker.terminate();
  }
}

let queue: Promise<unknown> = Promise.resolve();

/** Reads a file in a thread of its own; one file at a time, because a large one takes much memory. */
export function readUpload(bytes: Buffer, home?: Position): Promise<Upload> {
  const upload = queue.then(() => inWorker({ bytes, home }));
  queue = upload.then(
    () => undefined,
    () => undefined,
  );
  return upload;
}
