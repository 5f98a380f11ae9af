/*
 * Covers a pack's way from the helper's messages to the screen: list entries, chunk bounds,
 * joining, decoding and wording. Refusals are mostly tested by changing one field of a sound
 * sample, so each case points at a single rule.
 */
import { expect, test } from 'vitest';
import { utf8Bytes } from '../../../base/bytes.ts';
import { parseBridgeMessage } from './bridge-messages.ts';
import { addPackChunk, finishPackAssembly } from './pack-chunks.ts';
import { decodePackText, encodePackText } from './pack-text.ts';
import { packListRows, phonesWaitingAlert } from './pack-words.ts';
import { newestPack, parsePackList } from './phone-packs.ts';

const PACK = { id: 'a_B-1', bytes: 1500, at: '2026-01-17T09:05:00.000Z' };

test('waiting packs are shown with their local time and their size', () => {
  // Built from local time parts, so that 09:05 holds in whatever time zone the test runs.
  const at = new Date(2026, 0, 17, 9, 5).toISOString();
  expect(
    packListRows([
      { ...PACK, at },
      { id: 'b', bytes: 999, at: 'soon' },
    ]),
  ).toEqual([
    { id: PACK.id, received: '09:05', size: '1.5 KB' },
    { id: 'b', received: 'soon', size: '999 B' },
  ]);
  // For 0 the alert is null, hence the undefined detail.
  expect([0, 1, 2].map(count => phonesWaitingAlert(count)?.detail)).toEqual([
    undefined,
    '1 pack has not been merged yet. Merge it or discard it.',
    '2 packs have not been merged yet. Merge them or discard them.',
  ]);
});

test('the newest pack is the latest, and of two at one time the one with the greater id', () => {
  // The id z is the greatest but a day older. The other two share a time, and 'b' sorts after
  // 'a_B-1'.
  const packs = [{ ...PACK, id: 'b' }, { ...PACK, id: 'z', at: '2026-01-16' }, PACK];
  expect(newestPack(packs)?.id).toBe('b');
});

test('a pack opens with line breaks, URL-safe letters and no padding', () => {
  const text = 'Ọnyedị ???>>>!!';
  const standard = encodePackText(utf8Bytes(text));
  // Makes sure that the sample holds a plus or slash and padding; without them the replacements
  // below would prove nothing.
  expect(standard).toMatch(/[+/].*=$/);
  const loose = standard.replaceAll('+', '-').replaceAll('/', '_').replaceAll('=', '');
  expect(decodePackText(`${loose.slice(0, 5)}\r\n${loose.slice(5)}`)).toEqual({ ok: true, text });
});

test.each([{ id: 'x'.repeat(65) }, { id: 'a.b' }, { id: '' }, { bytes: '15' }, { at: null }])(
  'one entry with %o refuses the whole list',
  change => {
    // The unchanged entry must pass first, so the null below can only come from the change.
    expect(parsePackList({ packs: [PACK] })).toEqual([PACK]);
    expect(parsePackList({ packs: [PACK, { ...PACK, ...change }] })).toBeNull();
  },
);

// Blank text leaves no letters, padding may not stand in the middle, and five letters cannot be
// filled up to valid Base64. The last one decodes, but its bytes are not UTF-8.
test.each([
  [' \n', 'The pack is damaged (not base64).'],
  ['QQ==QQ==', 'The pack is damaged (not base64).'],
  ['QUFBQ', 'The pack is damaged (not base64).'],
  ['/w==', 'This is not a Lumbrel data pack.'],
])('the pack text %j is refused', (text, reason) => {
  expect(decodePackText(text)).toEqual({ ok: false, reason });
});

/**
 * The second of two chunks, with 2 of the 4 characters, so the first would have to bring the other
 * 2.
 */
const CHUNK = { t: 'qv-bridge-chunk', id: 'a', seq: 1, total: 2, size: 4, data: 'A=' };
const READY = { t: 'qv-bridge-ready', max_chunk: 3072, max_bytes: 2_097_152 };
const ACK = { t: 'qv-bridge-ack', id: 'a', seq: 0, got: 1, total: 2 };
const DONE = { t: 'qv-bridge-done', id: 'a', ok: true, status: 201, error: null };

// The first two cases break the ties between fields: `seq` must stay below the total of 2, and 5
// chunks cannot share 4 characters.
test.each([
  [CHUNK, { seq: 2 }],
  [CHUNK, { total: 5 }],
  [CHUNK, { size: 2_097_153 }],
  [CHUNK, { data: 'a b' }],
  [CHUNK, { data: 'A'.repeat(3073) }],
  [READY, { max_chunk: 4000 }],
  [READY, { max_bytes: 0 }],
  [ACK, { seq: 0.5 }],
  [ACK, { id: '../a' }],
  [DONE, { ok: 'yes' }],
  [DONE, { error: 5 }],
  [DONE, { t: 'constructor' }],
])('a message out of bounds is dropped (%#)', (message, change) => {
  expect(parseBridgeMessage(message)).toEqual(message);
  expect(parseBridgeMessage({ ...message, ...change })).toBeNull();
});

test('chunks that do not add up give no pack', () => {
  // Chunk 1 comes before chunk 0, which an assembly allows.
  const half = addPackChunk(null, CHUNK);
  if (!half.ok) throw new Error(half.reason);
  expect(finishPackAssembly(half.assembly)).toMatchObject({
    reason: 'Some parts of the pack are missing.',
  });
  // Same id but another size, so it is refused instead of starting a new assembly.
  expect(addPackChunk(half.assembly, { ...CHUNK, seq: 0, size: 5 })).toMatchObject({
    reason: 'The parts of the pack do not match each other.',
  });
  // 'A' and 'A=' join to 3 characters, while the chunks announced 4. All parts are there, so only
  // the length check can notice.
  const whole = addPackChunk(half.assembly, { ...CHUNK, seq: 0, data: 'A' });
  expect(whole.ok && finishPackAssembly(whole.assembly)).toMatchObject({
    reason: 'The pack is 3 characters, not 4.',
  });
});
