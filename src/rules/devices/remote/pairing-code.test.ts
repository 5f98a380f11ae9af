/*
 * Checks that pairing codes survive the way from a session description to QR texts and back, and
 * that spoilt ones are refused with the right error. The cases share one description: COMPACT is
 * its shrunk form, and anOffer wraps whichever description a case needs. The refusal cases skip
 * the QR layer and hand JSON bytes straight to decodePairingCode, so that they test its own
 * checks.
 */
import { expect, test } from 'vitest';
import { utf8Bytes } from '../../../base/bytes.ts';
import { crc32 } from '../../../base/crc32.ts';
import { deflateCodec } from '../../../base/deflate.ts';
import { A_DESCRIPTION } from '../../../testing/devices/remote-links.ts';
import { compactSdp, expandSdp, normaliseCandidate } from './compact-sdp.ts';
import {
  decodePairingCode,
  encodePairingCode,
  type PairingCode,
  readPairingCodeText,
} from './pairing-code.ts';

const CANDIDATE = '1467250027 1 udp 2122260223 192.168.43.7 46243 typ host';
const COMPACT = compactSdp(A_DESCRIPTION)!;
const NONCE = '0123456789abcdef';

const anOffer = (sdp: string): PairingCode => ({
  kind: 'offer',
  screen: 'club',
  nonce: NONCE,
  session_id: 'session-1',
  sdp,
});

test('a description shrinks to what varies, and grows back into one that says the same', () => {
  expect(COMPACT).toEqual({
    u: 'Oyef',
    p: '7jo/6JNxbOTuHnnqAIgXT+Bz',
    f: 'A7'.repeat(32),
    r: 'x',
    m: '0',
    c: [CANDIDATE],
  });
  // Compares the compact forms and not the texts: the round trip has to keep the meaning, not the
  // exact lines.
  expect(compactSdp(expandSdp(COMPACT))).toEqual(COMPACT);
  // Repeated candidates are not merged, but the list stops at eight. The spoilt code with nine
  // candidates further down meets the same limit when reading.
  const crowded = A_DESCRIPTION + `a=candidate:${CANDIDATE}\n`.repeat(10);
  expect(compactSdp(crowded)?.c).toHaveLength(8);
});

// In the first row the protocol is lowered and the unknown pair "x 0" dropped, while raddr and
// rport stay. The other two are refused: one has component 2, the other has nothing after "typ".
test.each([
  [
    '1 1 UDP 9 a.local 5 typ srflx raddr ::1 x 0 rport 7',
    '1 1 udp 9 a.local 5 typ srflx raddr ::1 rport 7',
  ],
  ['1 2 udp 9 10.0.0.1 5 typ host', null],
  ['1 1 udp 9 10.0.0.1 5 typ', null],
])('the candidate "%s" becomes %s', (text, kept) => {
  expect(normaliseCandidate(text)).toBe(kept);
});

// A second media section, a second ufrag, a changed port and an odd setup value: the exact text
// has to come back, which a rebuilt description would not give. The word "constructor" is
// inherited by plain objects, so a careless table lookup would find it.
test.each([
  `${A_DESCRIPTION}m=audio 9 RTP/AVP 0\r\n`,
  `${A_DESCRIPTION}a=ice-ufrag:Else\r\n`,
  A_DESCRIPTION.replace(':5000', ':5001'),
  A_DESCRIPTION.replace('actpass', 'constructor'),
])('an unusual description travels whole (%#)', async sdp => {
  const chunks = await encodePairingCode(anOffer(sdp), deflateCodec);
  const read = await readPairingCodeText(chunks.join('\n'), deflateCodec);
  expect(read).toEqual({ ok: true, code: anOffer(sdp) });
});

test('an answer is one QR code', async () => {
  const sdp = expandSdp(COMPACT);
  const code: PairingCode = { kind: 'answer', screen: 'lesson', nonce: NONCE, phone: NONCE, sdp };
  const [only, ...more] = await encodePairingCode(code, deflateCodec);
  expect([await readPairingCodeText(only!, deflateCodec), more]).toEqual([{ ok: true, code }, []]);
});

test('long codes are read in any order, also where a line ends in a blank; gaps are named', async () => {
  let endingInBlank = 0;
  for (let round = 0; round < 40; round += 1) {
    // Checksums compress badly, which makes the code long enough for several chunks. Forty rounds
    // vary them so that some chunk ends in a blank; the last expectation fails if none did, as the
    // blanks would then be untested.
    const noise = Array.from({ length: 350 }, (_, n) => crc32(utf8Bytes(`${round}/${n}`)));
    const offer = anOffer(`v=0${noise.join('')}`);
    const chunks = await encodePairingCode(offer, deflateCodec);
    endingInBlank += chunks.filter(chunk => chunk.endsWith(' ')).length;
    const read = (lines: string[]) => readPairingCodeText(lines.join(' \r\n\n '), deflateCodec);
    expect(await read([...chunks].reverse())).toEqual({ ok: true, code: offer });
    // Leaves out the chunk at index 1; missing chunks are counted from 1, hence 2.
    expect(await read(chunks.filter((_, at) => at !== 1))).toMatchObject({ missing: [2] });
  }
  expect(endingInBlank).toBeGreaterThan(0);
});

// The second row shows that the type is judged before the version. An undefined d vanishes from
// the JSON, so q is read there, one character over its limit of 8000. An empty d beside a good q
// is still refused.
test.each<[string, object]>([
  ['VERSION', { v: 2 }],
  ['NOT_PAIR', { v: 2, t: 'x' }],
  ['NOT_PAIR', { n: 'nonce' }],
  ['NOT_PAIR', { s: 's'.repeat(65) }],
  ['NOT_PAIR', { t: 'a', p: NONCE.toUpperCase() }],
  ['NOT_PAIR', { d: undefined, q: 'v=0'.padEnd(8001) }],
  ['NOT_PAIR', { d: {}, q: A_DESCRIPTION }],
  ['NOT_PAIR', { d: { ...COMPACT, r: 'actpass' } }],
  ['NOT_PAIR', { d: { ...COMPACT, c: Array(9).fill(CANDIDATE) } }],
  ['NOT_PAIR', { d: { ...COMPACT, c: [`${CANDIDATE}\r\na=ice-lite`] } }],
  ['NOT_PAIR', { d: { ...COMPACT, c: [CANDIDATE.replace(' ', '\n')] } }],
  ['NOT_PAIR', { d: { ...COMPACT, p: `${COMPACT.p}\n` } }],
  ['NOT_PAIR', { d: { ...COMPACT, m: '0\na=x' } }],
])('%s for a spoilt code (%#)', (error, change) => {
  const read = (fields: object) =>
    decodePairingCode(utf8Bytes(JSON.stringify({ v: 4, t: 'o', n: NONCE, d: COMPACT, ...fields })));
  // The unchanged fields must be read first, which proves that the refusal comes from the change
  // alone.
  expect([read({}).ok, read(change)]).toEqual([true, { ok: false, error }]);
});

test('bytes that are no text are no pairing code', () => {
  expect(decodePairingCode(Uint8Array.of(0xff, 0xfe))).toEqual({ ok: false, error: 'NOT_PAIR' });
});
