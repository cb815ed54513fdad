import { Decoder, type FitMessages, Profile, Stream } from '@garmin/fitsdk';
import { refuse } from '../../kit/answers.ts';
import { MOST_SAMPLES, TOO_LARGE } from './activity.ts';

// The FIT library's decoder fails on much that real devices write: times packed into a message's header, fields of a
// wrong size, `cycles` beside `totalCycles`, faulty fields of add-ons, a truncated end. Therefore it gets a copy of the
// file with only the fields that we read.

/** For each message number that we read, matches the names of the fields that we need. */
const WANTED = new Map<number, RegExp>([
  [
    Profile.MesgNum['RECORD']!,
    /^(position.*|(enhanced)?(altitude|speed)|heartRate|(fractional)?cadence|(compressedSpeed)?distance|power|temperature)$/i,
  ],
  [Profile.MesgNum['EVENT']!, /^event(Type)?$/],
  [Profile.MesgNum['FILE_ID']!, /^type$/],
  ...['SESSION', 'LAP', 'LENGTH', 'ACTIVITY', 'SPORT', 'HR'].map((name) => [Profile.MesgNum[name]!, /./] as const),
]);

const [PACKED_TIME, DEFINITION, HAS_ADD_ON_FIELDS] = [0x80, 0x40, 0x20];
const PACKED_TIME_RANGE = 32;
const TIMESTAMP = { number: 253, size: 4, type: 0x86 };
const NO_TIME = 0xffffffff;
/**
 * How many bytes a definition message has before its fields: the header, a reserved byte, the byte order, the message
 * number (two bytes) and the number of fields.
 */
const DEFINITION_HEAD = 6;
const BYTES_OF_TYPE = [1, 1, 1, 2, 2, 4, 4, 1, 4, 8, 1, 2, 4, 1, 8, 8, 8];
const SHORTEST_HEADER = 12;
const CHECKSUM_BYTES = 2;

interface Field {
  number: number;
  size: number;
  type: number;
  at: number;
}

interface Layout {
  definitionSize: number;
  size: number;
  isBigEndian: boolean;
  timestampAt?: number;
  kept: Field[];
  /** The definition message for the copy, without its first byte. */
  copied: Buffer;
}

export const isFit = (bytes: Buffer): boolean =>
  bytes.toString('latin1', 8, 12) === '.FIT' && bytes[0]! >= SHORTEST_HEADER;

/** Reads a definition message. Returns undefined if it is truncated. */
function layoutOf(bytes: Buffer): Layout | undefined {
  const fieldsEnd = DEFINITION_HEAD + 3 * Number(bytes[DEFINITION_HEAD - 1]);
  const definitionSize = bytes[0]! & HAS_ADD_ON_FIELDS ? fieldsEnd + 1 + 3 * Number(bytes[fieldsEnd]) : fieldsEnd;
  if (!(definitionSize <= bytes.length)) return undefined;

  const fields: Field[] = [];
  let size = 0;
  for (let at = DEFINITION_HEAD; at < fieldsEnd; size += bytes[at + 1]!, at += 3) {
    fields.push({ number: bytes[at]!, size: bytes[at + 1]!, type: bytes[at + 2]!, at: size });
  }
  for (let at = fieldsEnd + 1; at < definitionSize; at += 3) size += bytes[at + 1]!;

  const isBigEndian = bytes[2] === 1;
  const message = isBigEndian ? bytes.readUInt16BE(3) : bytes.readUInt16LE(3);
  const isWanted = ({ number }: Field) =>
    WANTED.get(message)?.test(Profile.messages[message]?.fields[number]?.name ?? '');
  const isSound = ({ size, type }: Field) => size > 0 && size % Number(BYTES_OF_TYPE[type & 31]) === 0;
  const kept = fields
    .filter((field) => field.number !== TIMESTAMP.number && isWanted(field) && isSound(field))
    // Some fields have a short form with a higher number. The decoder throws if that comes before the full form.
    .sort((a, b) => a.number - b.number);
  const described = [TIMESTAMP, ...kept].flatMap(({ number, size, type }) => [number, size, type]);
  return {
    definitionSize,
    size,
    isBigEndian,
    timestampAt: fields.find(({ number, size }) => number === TIMESTAMP.number && size === TIMESTAMP.size)?.at,
    kept,
    copied: Buffer.from([0, Number(isBigEndian), bytes[3]!, bytes[4]!, kept.length + 1, ...described]),
  };
}

/** Yields the messages of one file that have fields we need, up to the first message that can't be read. */
function* messagesIn(data: Buffer): Generator<{ kind: number; layout: Layout; time: number; values: Buffer }> {
  const layouts = new Map<number, Layout>();
  for (let at = 0, lastTime = 0; at < data.length;) {
    const header = data[at]!;
    const isPacked = header >= PACKED_TIME;
    const kind = isPacked ? (header >> 5) & 3 : header & 15;
    const isDefinition = !isPacked && header & DEFINITION;
    const layout = isDefinition ? layoutOf(data.subarray(at)) : layouts.get(kind);
    if (!layout) return;
    if (isDefinition) {
      layouts.set(kind, layout);
      at += layout.definitionSize;
      continue;
    }

    const values = data.subarray(at + 1, (at += 1 + layout.size));
    if (at > data.length) return;
    let time = NO_TIME;
    if (isPacked) time = Math.min(NO_TIME, lastTime + ((header - (lastTime % PACKED_TIME_RANGE)) % PACKED_TIME_RANGE));
    else if (layout.timestampAt !== undefined) {
      time = layout.isBigEndian ? values.readUInt32BE(layout.timestampAt) : values.readUInt32LE(layout.timestampAt);
    }
    if (time !== NO_TIME) lastTime = time;
    if (layout.kept.length > 0) yield { kind, layout, time, values };
  }
}

/**
 * Yields the data of each FIT file in an upload. There are several if the heartbeats that a chest strap has stored were
 * appended.
 */
function* chainedData(file: Buffer): Generator<Buffer> {
  for (let rest = file; isFit(rest);) {
    // The size is 0 if the device's battery ran out before it was written.
    const end = rest[0]! + (rest.readUInt32LE(4) || rest.length);
    yield rest.subarray(rest[0], end);
    rest = rest.subarray(end + CHECKSUM_BYTES);
  }
}

/** Returns the messages that we need, as far as they can be read. Times are the format's own numbers, not dates. */
export function fitMessagesOf(file: Buffer): FitMessages {
  const inForce = new Map<number, Layout>();
  const copy: Buffer[] = [];
  for (const data of chainedData(file)) {
    for (const { kind, layout, time, values } of messagesIn(data)) {
      const head = Buffer.alloc(1 + TIMESTAMP.size, kind);
      head[layout.isBigEndian ? 'writeUInt32BE' : 'writeUInt32LE'](time, 1);
      const definition = inForce.get(kind) === layout ? [] : [Buffer.of(DEFINITION | kind), layout.copied];
      inForce.set(kind, layout);
      copy.push(
        Buffer.concat([...definition, head, ...layout.kept.map(({ at, size }) => values.subarray(at, at + size))]),
      );
      if (copy.length > MOST_SAMPLES) refuse(TOO_LARGE);
    }
  }
  const stream = Stream.fromBuffer(Buffer.concat([...copy, Buffer.alloc(CHECKSUM_BYTES)]));
  return new Decoder(stream).read({ dataOnly: true, convertDateTimesToDates: false }).messages;
}
