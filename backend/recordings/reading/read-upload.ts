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
  /** The file itself. Storing it as it came would hold up the server. */
  zipped: Uint8Array;
}

export type Answer = { upload: Upload } | { refusal: string };

/** Stands in JSON before the file's bytes, in a line of its own. */
export interface Head {
  homeZone?: TimeZone;
  seconds: number;
}

const READER = fileURLToPath(new URL('reader.ts', import.meta.url));
const run = promisify(execFile);

/** Three times what a whole day takes, second by second, in the wordiest format. */
const LIMITS = { seconds: 40, megabytes: 1000 };

interface Options {
  /** Where the athlete lives. */
  homeZone?: TimeZone;
  /** Aborted when nobody waits for the answer any more. */
  sender?: AbortSignal;
  limits?: typeof LIMITS;
}

/** In a process of its own, because a thread that runs out of memory can take the server with it. */
async function answerTo(bytes: Buffer, { homeZone, sender, limits = LIMITS }: Options): Promise<Answer> {
  const { seconds, megabytes } = limits;
  const reader = run(process.execPath, [`--max-old-space-size=${megabytes}`, READER], {
    encoding: 'buffer',
    maxBuffer: Infinity,
    signal: sender,
    killSignal: 'SIGKILL',
  });
  // Should it end before it has taken the whole file, the rejection below tells why.
  const input = reader.child.stdin!.on('error', () => undefined);
  input.write(`${JSON.stringify({ homeZone, seconds } satisfies Head)}\n`);
  input.end(bytes);
  try {
    return deserialize((await reader).stdout) as Answer;
  } catch (failure) {
    const wasStopped = sender?.aborted || !!(failure as { signal?: string }).signal;
    if (wasStopped) return { refusal: TOO_LARGE };
    throw failure;
  }
}

/** One file may take a lot of memory, and nobody takes all the places. */
const turns = new Turns(1, 4);

export function readUpload(athleteId: number, bytes: Buffer, options: Options = {}): Promise<Upload> {
  return turns.take(athleteId, async () => {
    const answer = await answerTo(bytes, options);
    return 'upload' in answer ? answer.upload : refuse(answer.refusal);
  });
}
