import { execFile } from 'node:child_process';
import { fileURLToPath } from 'node:url';
import { promisify } from 'node:util';
import { deserialize } from 'node:v8';
import { refuse } from '../../kit/answers.ts';
import { Turns } from '../../kit/turns.ts';
import type { TimeZone } from '../../places/time-zones.ts';
import type { FileKind } from '../data-files.ts';
import type { Recording } from '../recording.ts';
import { TOO_LARGE } from './activity.ts';

export interface Upload {
  kind: FileKind;
  legs: Recording[];
  /** The original file, compressed by the reader process. Storing it uncompressed would block the server for longer. */
  zipped: Uint8Array;
}

export type Answer = { upload: Upload } | { refusal: string };

/** The first line of the reader process's input, as JSON. The file's bytes follow it. */
export interface Head {
  homeZone?: TimeZone;
  seconds: number;
}

const READER = fileURLToPath(new URL('reader.ts', import.meta.url));
const run = promisify(execFile);

/**
 * The limits for reading one file: three times what the file of a whole day needs, with a sample each second, in the
 * most verbose format.
 */
const LIMITS = { seconds: 40, megabytes: 1000 };

/** The exit code of a process that ran out of memory on Windows, where it doesn't end with a signal. */
const ABORTED_ON_WINDOWS = 134;

interface Options {
  /** The time zone of the athlete's home. */
  homeZone?: TimeZone;
  /** Aborted when the sender has disconnected, as nobody waits for the answer then. */
  sender?: AbortSignal;
  limits?: typeof LIMITS;
}

/** Reads a file in a process of its own, because a thread that runs out of memory can crash the server. */
async function answerTo(bytes: Buffer, { homeZone, sender, limits = LIMITS }: Options): Promise<Answer> {
  const { seconds, megabytes } = limits;
  const reader = run(process.execPath, [`--max-old-space-size=${megabytes}`, READER], {
    encoding: 'buffer',
    maxBuffer: Infinity,
    signal: sender,
    killSignal: 'SIGKILL',
  });
  // Ignore errors here. If the process ends before it has read the whole file, the rejection below gives the reason.
  const input = reader.child.stdin!.on('error', () => undefined);
  input.write(`${JSON.stringify({ homeZone, seconds } satisfies Head)}\n`);
  input.end(bytes);
  try {
    return deserialize((await reader).stdout) as Answer;
  } catch (failure) {
    const { signal, code } = failure as { signal?: string; code?: unknown };
    const wasStopped = sender?.aborted || signal || code === ABORTED_ON_WINDOWS;
    if (wasStopped) return { refusal: TOO_LARGE };
    throw failure;
  }
}

/** At most one file of each athlete, and four in all, are read at once, since a file may need a lot of memory. */
const turns = new Turns(1, 4);

export function readUpload(athleteId: number, bytes: Buffer, options: Options = {}): Promise<Upload> {
  return turns.take(athleteId, async () => {
    const answer = await answerTo(bytes, options);
    return 'upload' in answer ? answer.upload : refuse(answer.refusal);
  });
}
