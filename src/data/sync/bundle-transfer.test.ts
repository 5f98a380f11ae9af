/*
 * Tests sealed files and QR codes from outside: what opens, what is refused and with which error.
 * One bundle is sealed once when the module loads, and most cases then edit its JSON and try to
 * open it. One test opens a file with Node's own crypto and zlib instead of the app's code, which
 * fixes the format independently of the code that writes it.
 */
import { createDecipheriv, pbkdf2Sync } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { inflateRawSync } from 'node:zlib';
import { expect, test } from 'vitest';
import { utf8Bytes } from '../../base/bytes.ts';
import { deflateCodec } from '../../base/deflate.ts';
import { addQrChunk, finishQrBundle, newQrAssembly } from '../../base/qr-chunks.ts';
import { encodeBundle } from '../../rules/sync/bundle/bundle-codec.ts';
import { readBundleHeader } from '../../rules/sync/bundle/bundle-envelope.ts';
import { encryptBundle } from '../../rules/sync/bundle/sealed-bundle.ts';
import { aClub } from '../../testing/club/club.ts';
import { aBundle, aSampleState, SENT } from '../../testing/sync/states.ts';
import {
  BUNDLE_FACILITIES,
  bundleQrChunks,
  encryptBundleFile,
  openBundleFile,
  QR_BUNDLE_CODEC,
} from './bundle-transfer.ts';

/**
 * The zero, the one and the space matter: the tests below type the same code with O, I, L, dashes
 * and spaces.
 */
const CODE = 'K0M1 2345';
const BUNDLE = aBundle(aSampleState());
/**
 * Fewer rounds than the 600,000 of a real file, to keep the tests quick. It is also the smallest
 * number accepted, as 99,999 is refused below.
 */
const QUICKLY = { ...BUNDLE_FACILITIES, iterations: 100_000 };
const TEXT = await encryptBundle(BUNDLE, CODE, QUICKLY);
const FILE = JSON.parse(TEXT);

/**
 * JSON leaves out fields that are undefined, so `{ cipher: undefined }` removes the cipher.
 */
const edited = (changes: object) => JSON.stringify({ ...FILE, ...changes });
const withKdf = (changes: object) => edited({ kdf: { ...FILE.kdf, ...changes } });
const base64Of = (bytes: number) => Buffer.alloc(bytes).toString('base64');

// The stored file and its expected contents must stay as they are: they show that files already
// saved by users can still be read.
test('a file of the first release still opens', async () => {
  const read = (name: string) => readFileSync(new URL(`files/${name}`, import.meta.url), 'utf8');
  expect(await openBundleFile(read('version-1.qvb'), '23456789')).toEqual({
    ok: true,
    bundle: JSON.parse(read('version-1.json')),
  });
});

test('a sealed file can be opened by its description alone', async () => {
  const created_at = '2026-03-07T23:59:59.999Z';
  const file = await encryptBundleFile({ ...BUNDLE, created_at }, CODE);
  expect([file.name, file.type]).toEqual(['qv-FULL-20260307-2359.qvb', 'application/octet-stream']);
  const text = await file.text();
  const { kdf, cipher, ct } = JSON.parse(text);
  // Compares the whole text, so the order and names of the fields are part of the format. Just the
  // salt, the IV and the encrypted text are taken from the file itself.
  expect(text).toBe(
    `{"format":"quorvel-bundle","v":1,"kind":"FULL","cohort_id":"club-1","from_device":"phone","created_at":"${created_at}",` +
      `"kdf":{"name":"PBKDF2-SHA256","iterations":600000,"salt":"${kdf.salt}"},` +
      `"cipher":{"name":"AES-256-GCM","iv":"${cipher.iv}"},"ct":"${ct}"}`,
  );
  // Salt and IV must be new for each sealing. With AES-GCM, using an IV twice under one key breaks
  // the encryption.
  expect(kdf.salt).not.toBe(FILE.kdf.salt);
  expect(cipher.iv).not.toBe(FILE.cipher.iv);

  const bytes = (base64: string) => Buffer.from(base64, 'base64');
  // The key comes from the code in its plain form: 'K0M1 2345' loses its space first.
  const key = pbkdf2Sync('K0M12345', bytes(kdf.salt), 600_000, 32, 'sha256');
  // The clear header fields are authenticated as a JSON array in exactly this order, and the last
  // 16 bytes of `ct` are the tag. Any difference makes `final()` throw.
  const aes = createDecipheriv('aes-256-gcm', key, bytes(cipher.iv))
    .setAAD(Buffer.from(`["quorvel-bundle",1,"FULL","club-1","phone","${created_at}"]`))
    .setAuthTag(bytes(ct).subarray(-16));
  const opened = inflateRawSync(
    Buffer.concat([aes.update(bytes(ct).subarray(0, -16)), aes.final()]),
  );
  expect(new Uint8Array(opened)).toEqual(encodeBundle({ ...BUNDLE, created_at }));
});

test.each([
  ['K0M12345', true],
  [' kom-l2 345\n', true],
  ['KOMI2345', true],
  ['K0M12346', false],
  ['', false],
])('the code typed as "%s"', async (typed, opens) => {
  expect(await openBundleFile(TEXT, typed)).toEqual(
    opens ? { ok: true, bundle: BUNDLE } : { ok: false, error: 'WRONG_SECRET' },
  );
});

// The error tells how far opening came. Text that is no sealed file gives NOT_QVB, and a header
// with values out of range gives UNSUPPORTED. Whatever fails authentication gives WRONG_SECRET,
// because a changed file cannot be told from a mistyped code. Kind and club are authenticated too,
// so editing them in the clear header has the same result.
test.each([
  ['empty', '', 'NOT_QVB'],
  ['cut off', TEXT.slice(0, -40), 'NOT_QVB'],
  ['a plain export', JSON.stringify(BUNDLE), 'NOT_QVB'],
  ['the JSON value null', 'null', 'NOT_QVB'],
  ['of a newer version', edited({ v: 2 }), 'UNSUPPORTED'],
  ['of an unknown kind', edited({ kind: 'PHOTOS' }), 'UNSUPPORTED'],
  ['without its cipher', edited({ cipher: undefined }), 'UNSUPPORTED'],
  ['too quickly sealed', withKdf({ iterations: 99_999 }), 'UNSUPPORTED'],
  ['too slowly sealed', withKdf({ iterations: 10_000_001 }), 'UNSUPPORTED'],
  ['counted in fractions', withKdf({ iterations: 100_000.5 }), 'UNSUPPORTED'],
  ['counted in text', withKdf({ iterations: '100000' }), 'UNSUPPORTED'],
  ['short of salt', withKdf({ salt: base64Of(15) }), 'UNSUPPORTED'],
  ['long of IV', edited({ cipher: { ...FILE.cipher, iv: base64Of(16) } }), 'UNSUPPORTED'],
  ['no Base64', edited({ ct: '***' }), 'UNSUPPORTED'],
  ['emptied', edited({ ct: '' }), 'WRONG_SECRET'],
  ['changed inside', edited({ ct: `AAAA${FILE.ct.slice(4)}` }), 'WRONG_SECRET'],
  ['given another kind', edited({ kind: 'ROSTER' }), 'WRONG_SECRET'],
  ['given to another club', edited({ cohort_id: 'club-2' }), 'WRONG_SECRET'],
])('a file that is %s is refused', async (_name, text, error) => {
  expect(await openBundleFile(text, CODE)).toEqual({ ok: false, error });
});

// These files are sealed with the right code and pass authentication, so the fault shows only in
// what comes out. Replacing `deflateInSteps` puts the bad contents inside. In 0xff the block type
// bits are 11, which DEFLATE does not allow.
test.each([
  ['no DEFLATE stream', async () => Uint8Array.of(0xff, 0xff)],
  ['no bundle', () => deflateCodec.deflateRaw(utf8Bytes('{}'))],
  [
    'a bundle other than its header says',
    () => deflateCodec.deflateRaw(encodeBundle({ ...BUNDLE, from_device: 'laptop' })),
  ],
])('a file that opens to %s is damaged', async (_name, deflateInSteps) => {
  const text = await encryptBundle(BUNDLE, CODE, { ...QUICKLY, deflateInSteps });
  expect(await openBundleFile(text, CODE)).toEqual({ ok: false, error: 'CORRUPT' });
});

test('the header names the club without any code', () => {
  // 10,000,000 rounds is the highest number accepted, one less than the refused case above.
  // Reading the header derives no key, so this stays quick.
  expect(readBundleHeader(withKdf({ iterations: 10_000_000 }))).toEqual({
    ok: true,
    header: { kind: 'FULL', cohort_id: 'club-1', ...SENT },
  });
});

test("a bundle travels as QR codes of the club's size", async () => {
  const club = aClub({ config: { ...aClub().config, qr_chunk_chars: 300 } });
  const chunks = await bundleQrChunks(BUNDLE, club);
  expect(Math.max(...chunks.map(chunk => chunk.length))).toBeLessThanOrEqual(300);
  // Adds the chunks from last to first, since codes may be scanned in any order.
  const read = chunks.reduceRight((all, text) => addQrChunk(all, text).assembly, newQrAssembly());
  expect(await finishQrBundle(read, QR_BUNDLE_CODEC)).toEqual({ ok: true, bundle: BUNDLE });
});
