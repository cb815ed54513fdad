/*
 * Measures the back end's work on recordings: reading the data of a six-hour ride seven times, and
 * taking in one file of about 24 MB. While the large file is uploaded, a monitor of the event loop
 * records the longest delay, which shows the server's own blocking because both run in one
 * process.
 */
import { monitorEventLoopDelay } from 'node:perf_hooks';
import { MARTA } from '../../backend/account/people.ts';
import { sampleFile } from '../../backend/recordings/sample-file.ts';
import { issueToken } from '../../backend/sign-in/tokens.ts';
import { type Bench, type Figures, median, megabytes, milliseconds, seconds } from './tools.ts';

const READS = 7;
const LARGE_FILE_BYTES = 24_000_000;

/**
 * Scales the length from an hour's ride: if that had 6,000,000 bytes, 60 * 24,000,000 / 6,000,000
 * would give 240 minutes.
 */
function largeFile(): Buffer {
  const ride = (minutes: number) => sampleFile('bike', { kind: 'tcx', day: '2026-05-10', minutes }).buffer;
  return ride(Math.ceil((60 * LARGE_FILE_BYTES) / ride(60).length));
}

export default async function measure({ backend, origin }: Bench): Promise<Figures> {
  const authorization = `Bearer ${issueToken(backend.context, MARTA.id)}`;

  /**
   * Returns a function that uploads a file. The form is encoded beforehand: the back end shares this thread, and the
   * sender's work must not be measured.
   */
  async function prepareUpload(bytes: Buffer): Promise<() => Promise<number>> {
    const form = new FormData();
    form.set('uploadMetaData', JSON.stringify({ header: {}, body: { userType: 'athlete' } }));
    form.set('file', new Blob([new Uint8Array(bytes)]), 'ride');
    // Response encodes the form and picks the boundary between its parts. The content type names
    // that boundary, so header and body have to come from the same object.
    const encoded = new Response(form);
    const headers = { authorization, 'content-type': encoded.headers.get('content-type')! };
    const body = await encoded.blob();
    return async () => {
      const answer = await fetch(`${origin}/dipsvc/file/schedule/receive`, { method: 'POST', headers, body });
      if (!answer.ok) throw new Error(await answer.text());
      return (await answer.json()).body.response.trainingsessionFileMetaId;
    };
  }

  async function timeRequest(path: string): Promise<number> {
    const start = performance.now();
    const answer = await fetch(origin + path, { headers: { authorization } });
    await answer.arrayBuffer();
    if (!answer.ok) throw new Error(`${path}: ${answer.status}`);
    return performance.now() - start;
  }

  const uploadRide = await prepareUpload(sampleFile('bike', { day: '2026-05-09', minutes: 360 }).buffer);
  // The upload's answer carries the id under which the ride is read back below.
  const id = await uploadRide();
  const reads: number[] = [];
  while (reads.length < READS) reads.push(await timeRequest(`/dipsvc/file/ui/sessionget/${id}`));

  const large = largeFile();
  const uploadLarge = await prepareUpload(large);
  // Measures how long the server's thread is blocked, which is the longest that another request has to wait.
  const delay = monitorEventLoopDelay({ resolution: 5 });
  // The monitor is on for the upload alone, so the building and encoding of the large file do not
  // show up as a wait.
  delay.enable();
  const start = performance.now();
  await uploadLarge();
  const uploadTime = performance.now() - start;
  delay.disable();

  // The monitor counts in nanoseconds, so max / 1e6 gives milliseconds: 150,000,000 becomes 150.
  return {
    'Linked data of a six-hour ride': { measured: milliseconds(median(reads)), aim: '200 ms' },
    [`Taking in a TCX file of ${megabytes(large.length)}`]: { measured: seconds(uploadTime), aim: '' },
    'Longest wait of another request meanwhile': { measured: milliseconds(delay.max / 1e6), aim: '200 ms' },
  };
}
