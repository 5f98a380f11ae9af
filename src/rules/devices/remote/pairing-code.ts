/*
 * Turns a pairing offer or answer into QR texts and reads such texts back. On the way out the
 * session description is shrunk where compactSdp can do it, put into JSON with one-letter keys and
 * cut into chunks. On the way in the chunks are gathered in any order, finished to bytes and then
 * checked field by field by decodePairingCode. Reading failures come back as values: those of the
 * QR layer unchanged, the others as NOT_PAIR or VERSION.
 */
import { utf8Bytes, utf8Text } from '../../../base/bytes.ts';
import type { DeflateCodec } from '../../../base/deflate.ts';
import { type Fields, parseFields } from '../../../base/fields.ts';
import {
  addQrChunk,
  encodeQrBytes,
  finishQrBytes,
  newQrAssembly,
  type QrBytesFailure,
} from '../../../base/qr-chunks.ts';
import { checkCompactSdp, compactSdp, expandSdp } from './compact-sdp.ts';
import { frameVersionOf, type RemoteScreen, screenOfFrameVersion } from './remote-frame.ts';
import { isToken } from './tokens.ts';

const CHUNK_CHARS = 600;
const MAX_WHOLE_SDP_CHARS = 8000;
const SESSION_ID = /^[\w-]{1,64}$/;

/** The big screen shows an offer, the phone an answer with the offer's nonce. */
export type PairingCode = {
  readonly screen: RemoteScreen;
  readonly nonce: string;
  readonly sdp: string;
} & (
  | { readonly kind: 'offer'; readonly session_id: string | null }
  | { readonly kind: 'answer'; readonly phone: string }
);

export type PairingCodeResult =
  | { readonly ok: true; readonly code: PairingCode }
  | { readonly ok: false; readonly error: 'NOT_PAIR' | 'VERSION' }
  | QrBytesFailure;

const NOT_PAIR = { ok: false, error: 'NOT_PAIR' } as const;

/** The texts of its QR codes. */
export function encodePairingCode(
  code: PairingCode,
  codec: Pick<DeflateCodec, 'deflateRaw'>,
): Promise<string[]> {
  const compact = compactSdp(code.sdp);
  // JSON.stringify leaves out undefined values, so an offer without a session has no s and is read
  // back with null. The description goes either into d, shrunk, or into q, whole.
  const text = JSON.stringify({
    v: frameVersionOf(code.screen),
    t: code.kind === 'offer' ? 'o' : 'a',
    n: code.nonce,
    ...(code.kind === 'offer' ? { s: code.session_id ?? undefined } : { p: code.phone }),
    ...(compact ? { d: compact } : { q: code.sdp }),
  });
  return encodeQrBytes(utf8Bytes(text), CHUNK_CHARS, codec);
}

export function decodePairingCode(bytes: Uint8Array): PairingCodeResult {
  const fields = fieldsOf(bytes);
  const { v, t, n: nonce, s, p: phone } = fields;
  // The type comes before the version, so that VERSION is only said of something that looks like a
  // pairing code: v 2 with t "o" gives VERSION, v 2 with t "x" gives NOT_PAIR.
  if (t !== 'o' && t !== 'a') return NOT_PAIR;
  const screen = screenOfFrameVersion(v);
  if (!screen) return { ok: false, error: 'VERSION' };
  const sdp = descriptionOf(fields);
  if (!isToken(nonce) || sdp === null) return NOT_PAIR;
  const shared = { screen, nonce, sdp };
  if (t === 'a') {
    return isToken(phone) ? { ok: true, code: { kind: 'answer', ...shared, phone } } : NOT_PAIR;
  }
  // A missing s is fine, but a JSON null or an id of 65 characters spoils the whole code.
  if (s !== undefined && !(typeof s === 'string' && SESSION_ID.test(s))) return NOT_PAIR;
  return { ok: true, code: { kind: 'offer', ...shared, session_id: s ?? null } };
}

/** A pasted code: the text of one QR code on each line, in any order. */
export async function readPairingCodeText(
  text: string,
  codec: Pick<DeflateCodec, 'inflateRaw'>,
): Promise<PairingCodeResult> {
  let assembly = newQrAssembly();
  for (const line of text.split(/[\r\n]+/)) {
    // The blank is a letter of Base45, so a code may end in one or two. Its checksum tells.
    for (const end of ['', ' ', '  ']) assembly = addQrChunk(assembly, line.trim() + end).assembly;
  }
  const result = await finishQrBytes(assembly, codec);
  // A failure of the QR layer passes through with its list of missing chunks, which
  // pairingCodeFailureText names to the user.
  return result.ok ? decodePairingCode(result.bytes) : result;
}

export function pairingCodeFailureText(failure: PairingCodeResult & { ok: false }): string {
  switch (failure.error) {
    case 'VERSION':
      return 'That code comes from a different version of the app. Update the app on both devices, then pair again.';
    case 'NOT_PAIR':
      return 'That is not a pairing code.';
    case 'INCOMPLETE':
      return `Some codes are missing (${failure.missing.join(', ')}). Paste them all.`;
    default:
      return 'The code did not read cleanly. Copy it again.';
  }
}

function fieldsOf(bytes: Uint8Array): Fields {
  try {
    return parseFields(utf8Text(bytes));
  } catch {
    // Without fields the type is undefined, so unreadable bytes end as NOT_PAIR and not as an
    // exception.
    return {};
  }
}

function descriptionOf({ d, q }: Fields): string | null {
  // Once d is there it decides alone: a broken d gives null, even beside a usable q.
  if (d !== undefined) {
    const compact = checkCompactSdp(d);
    return compact && expandSdp(compact);
  }
  return typeof q === 'string' && q.startsWith('v=0') && q.length <= MAX_WHOLE_SDP_CHARS ? q : null;
}
