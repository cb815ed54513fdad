const [COMPRESSED, DEFINITION, HAS_DEVELOPER_FIELDS] = [0x80, 0x40, 0x20];
const TIMESTAMP = { number: 253, bytes: 4, type: 0x86 };
/** Header, a spare byte, byte order, two bytes of message number, and the count of the fields. */
const DEFINITION_HEAD = 6;
const OFFSET_RANGE = 32;
const UNCHECKED_CHECKSUM = Buffer.alloc(2);

interface Layout {
  definition: Buffer;
  isBigEndian: boolean;
  size: number;
  timestampAt?: number;
}

function layoutAt(records: Buffer, start: number): Layout {
  const layout: Omit<Layout, 'definition'> = { isBigEndian: records[start + 2] === 1, size: 0 };
  let at = start + DEFINITION_HEAD - 1;
  for (const list of records[start]! & HAS_DEVELOPER_FIELDS ? ['own', 'developer'] : ['own']) {
    for (let left = records.readUInt8(at++); left > 0; left--, at += 3) {
      if (list === 'own' && records[at] === TIMESTAMP.number) layout.timestampAt = layout.size;
      layout.size += records.readUInt8(at + 1);
    }
  }
  return { ...layout, definition: records.subarray(start, at) };
}

function withTimestampFirst(definition: Buffer): Buffer {
  const head = [...definition.subarray(0, DEFINITION_HEAD - 1), definition[DEFINITION_HEAD - 1]! + 1];
  return Buffer.from([...head, ...Object.values(TIMESTAMP), ...definition.subarray(DEFINITION_HEAD)]);
}

/**
 * Some devices pack a message's time into five bits of its header, which the decoder does not read.
 * Gives the messages of a sound file, without its header, each with its time written out.
 */
export function withFullTimestamps(file: Buffer, mostMessages: number): Buffer {
  const records = file.subarray(file[0], file[0]! + file.readUInt32LE(4));
  const layouts = new Map<number, Layout>();
  const inForce = new Map<number, Buffer>();
  const messages: Buffer[] = [];

  function write(kind: number, definition: Buffer, ...fields: Buffer[]): void {
    const isKnown = inForce.get(kind)?.equals(definition);
    inForce.set(kind, definition);
    messages.push(Buffer.concat([...(isKnown ? [] : [definition]), Buffer.of(kind), ...fields]));
  }

  let [at, time] = [0, 0];
  while (at < records.length && messages.length < mostMessages) {
    const header = records[at]!;
    const isCompressed = header >= COMPRESSED;
    const kind = isCompressed ? (header >> 5) & 3 : header & 15;
    if (!isCompressed && header & DEFINITION) {
      layouts.set(kind, layoutAt(records, at));
      at += layouts.get(kind)!.definition.length;
      continue;
    }

    const { definition, isBigEndian, size, timestampAt } = layouts.get(kind)!;
    const fields = records.subarray(at + 1, (at += 1 + size));
    if (isCompressed) {
      time += (header - (time % OFFSET_RANGE)) % OFFSET_RANGE;
      const stamp = Buffer.alloc(TIMESTAMP.bytes);
      stamp[isBigEndian ? 'writeUInt32BE' : 'writeUInt32LE'](time);
      write(kind, withTimestampFirst(definition), stamp, fields);
    } else {
      if (timestampAt !== undefined) time = fields[isBigEndian ? 'readUInt32BE' : 'readUInt32LE'](timestampAt);
      write(kind, definition, fields);
    }
  }
  return Buffer.concat([...messages, UNCHECKED_CHECKSUM]);
}
