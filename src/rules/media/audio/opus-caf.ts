import type { Bytes } from '../../../base/bytes.ts';

const OGG_PAGE = 0x4f676753;
const PAGE_HEADER = 27;
const OPUS_RATE = 48_000;

/**
 * The Opus sound of an Ogg file in Apple's own container, the only one in which Safari plays Opus before
 * version 18.4. Null when the file is no such sound.
 */
export function opusCaf(ogg: Bytes): Bytes | null {
  const read = readOgg(ogg);
  if (!read) return null;
  const { head, sizes, packets, end } = read;
  const view = new DataView(head.buffer, head.byteOffset, head.length);
  const channels = view.getUint8(9);
  const skipped = view.getUint16(10, true);
  const perPacket = samplesIn(packets);

  const sound = new DataView(new ArrayBuffer(32));
  sound.setFloat64(0, OPUS_RATE);
  sound.setUint32(8, codeOf('opus'));
  sound.setUint32(20, perPacket);
  sound.setUint32(24, channels);

  const table = new DataView(new ArrayBuffer(24));
  table.setBigInt64(0, BigInt(sizes.length));
  table.setBigInt64(8, BigInt(end - skipped));
  table.setInt32(16, skipped);
  table.setInt32(20, sizes.length * perPacket - end);

  return joined([
    [0x63, 0x61, 0x66, 0x66, 0, 1, 0, 0],
    ...chunk('desc', bytesOf(sound)),
    ...chunk('pakt', bytesOf(table), sizes.flatMap(packedSize)),
    // Before the packets stands the number of edits.
    ...chunk('data', [0, 0, 0, 0], packets),
  ]);
}

/** The sizes and the bytes of the sound's packets, and the sample at which it ends. */
function readOgg(ogg: Bytes) {
  const view = new DataView(ogg.buffer, ogg.byteOffset, ogg.length);
  const bodies: Bytes[] = [];
  const sizes = [0];
  let end = 0;
  for (let page = 0; page < ogg.length; ) {
    if (page + PAGE_HEADER > ogg.length || view.getUint32(page) !== OGG_PAGE) return null;
    const samples = view.getUint32(page + 6, true);
    const start = page + PAGE_HEADER + ogg[page + 26]!;
    const segments = ogg.subarray(page + PAGE_HEADER, start);
    page = start;
    for (const segment of segments) {
      page += segment;
      sizes[sizes.length - 1]! += segment;
      // A full segment goes on in the next one, also over the end of a page.
      if (segment < 255) sizes.push(0);
    }
    if (page > ogg.length) return null;
    bodies.push(ogg.subarray(start, page));
    // A page in which no packet ends gives no time.
    if (segments.some(segment => segment < 255)) end = samples;
  }
  const [headSize = 0, tagsSize = 0, ...packetSizes] = sizes.slice(0, -1);
  const body = joined(bodies);
  const head = body.subarray(0, headSize);
  if (
    packetSizes.length === 0 ||
    headSize < 19 ||
    !String.fromCharCode(...head).startsWith('OpusHead')
  )
    return null;
  return { head, sizes: packetSizes, packets: body.subarray(headSize + tagsSize), end };
}

/** How long a packet sounds, which its first bytes tell. One encoder makes all of a length. */
function samplesIn([first = 0, second = 0]: Bytes): number {
  const mode = first >> 3;
  const frame =
    mode < 12
      ? [480, 960, 1920, 2880][mode & 3]!
      : mode < 16
        ? [480, 960][mode & 1]!
        : [120, 240, 480, 960][mode & 3]!;
  return frame * [1, 2, 2, second & 63][first & 3]!;
}

/** Seven bits in each byte, the highest first. */
function packedSize(size: number): number[] {
  return size < 128 ? [size] : [...packedSize(size >> 7).map(byte => byte | 128), size & 127];
}

function chunk(name: string, ...content: ArrayLike<number>[]): ArrayLike<number>[] {
  const header = new DataView(new ArrayBuffer(12));
  header.setUint32(0, codeOf(name));
  header.setBigInt64(4, BigInt(content.reduce((sum, { length }) => sum + length, 0)));
  return [bytesOf(header), ...content];
}

const codeOf = (name: string) =>
  [...name].reduce((code, letter) => code * 256 + letter.charCodeAt(0), 0);
const bytesOf = (view: DataView<ArrayBuffer>): Bytes => new Uint8Array(view.buffer);

function joined(parts: readonly ArrayLike<number>[]): Bytes {
  const whole = new Uint8Array(parts.reduce((sum, { length }) => sum + length, 0));
  let at = 0;
  for (const part of parts) {
    whole.set(part, at);
    at += part.length;
  }
  return whole;
}
