/*
 * Sends one score card through the compact JSON, the QR chunks and back, and checks what the
 * decoder turns down. The bad cases start from the compact form of that same good card and change
 * one thing, so a null can be put down to that change. For marks, the whole list is replaced by
 * the single mark under test.
 */
import { expect, test } from 'vitest';
import { utf8Bytes, utf8Text } from '../../../base/bytes.ts';
import { deflateCodec } from '../../../base/deflate.ts';
import { addQrChunk, finishQrBytes, newQrAssembly } from '../../../base/qr-chunks.ts';
import { aScoreCard } from '../../../testing/assessment/score-cards.ts';
import { decodeIrrCardBytes, encodeIrrCard, irrCardQrChunks } from './score-card-code.ts';

/**
 * The dotted letters and curly quotes take several bytes each in UTF-8, so the round trip tests
 * the byte encoding too. The null seat has to come back as null.
 */
const card = aScoreCard({ name: 'Ọbịọma “Obi”', seat: null });
const compact = JSON.parse(utf8Text(encodeIrrCard(card)));
const readJson = (value: unknown) => decodeIrrCardBytes(utf8Bytes(JSON.stringify(value)));
const readMark = (mark: object) => readJson({ ...compact, m: [mark] });

test('a card comes back as it was from its QR codes', async () => {
  const chunks = await irrCardQrChunks(card, null);
  // Each chunk is added to the assembly that the chunk before it returned.
  const scanned = chunks.reduce((held, text) => addQrChunk(held, text).assembly, newQrAssembly());
  const result = await finishQrBytes(scanned, deflateCodec);
  expect(result.ok && decodeIrrCardBytes(result.bytes)).toEqual(card);
});

test('marks travel in the short form that other versions read', () => {
  // Object.keys follows the order of insertion, so this pins the order of the keys as well as
  // their names.
  expect(Object.keys(compact)).toEqual(['k', 'r', 'sc', 's', 'n', 't', 'm']);
  expect(compact.m.slice(0, 4)).toEqual([
    { p: 'P', i: 8, o: 'C', x: ['A-th'] },
    { p: 'P', i: 11, o: 'S' },
    { p: 'P', i: 19, o: 'E', e: ['E-cd'] },
    { p: 'P', i: 23, o: 'K', b: 'C' },
  ]);
  expect(compact.m.at(-2)).toEqual({ p: 'P', i: 35, o: 'E', h: 1 });
});

test('a card of another script version comes without marks', () => {
  // Under the known script this mark would drop the card, so the empty list shows that the marks
  // weren't read at all.
  expect(readJson({ ...compact, sc: 'IRR_PRACTICE_V2', m: [{ p: 'X' }] })).toMatchObject({
    script_id: 'IRR_PRACTICE_V2',
    marks: [],
  });
});

test.each([
  ['another kind of code', { ...compact, k: 'IRR2' }],
  ['a room code of three digits', { ...compact, r: '123' }],
  ['a room code with a hyphen', { ...compact, r: '04-17' }],
  ['an unknown seat', { ...compact, s: 'T4' }],
  ['no name', { ...compact, n: undefined }],
  ['a list', [compact]],
])('%s is no card', (_, value) => {
  expect(readJson(value)).toBeNull();
  // The byte 0xff never occurs in UTF-8, so what is left can't be parsed as JSON.
  expect(decodeIrrCardBytes(new Uint8Array([0xff, 0x7b]))).toBeNull();
});

test.each([
  ['a word beyond the part', { p: 'N', i: 36, o: 'E' }],
  ['half a word', { p: 'P', i: 1.5, o: 'E' }],
  ['an unknown outcome', { p: 'P', i: 1, o: 'X' }],
  ['an empty tag list', { p: 'P', i: 1, o: 'C', x: [] }],
  ['an error tag among accents', { p: 'P', i: 1, o: 'C', x: ['E-cd'] }],
  ['a second hesitation', { p: 'P', i: 1, o: 'E', h: 2 }],
  ['an earlier outcome on a word that was read', { p: 'P', i: 1, o: 'E', b: 'C' }],
  ['a line skipped twice', { p: 'P', i: 1, o: 'K', b: 'K' }],
  ['nothing', null],
])('a mark with %s drops the whole card', (_, mark) => {
  // The same word with a plain error is accepted, so each refusal comes from what its case
  // changes.
  expect(readMark({ p: 'P', i: 1, o: 'E' })?.marks).toHaveLength(1);
  expect(readMark(mark as object)).toBeNull();
});
