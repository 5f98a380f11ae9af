/*
 * Checks the messages that pass between the application and the helper's bridge page, one parser
 * for each direction. The field `t` picks the case, and each case copies only its known fields
 * into a new object. Whatever is unknown or out of bounds becomes null. Chunks travel both ways,
 * so both parsers share `parseChunk`.
 */
import { type Fields, isFields, isWholeNumber } from '../../../base/fields.ts';
import { MAX_CHUNK_CHARS, MAX_CHUNKS, type PackChunk } from './pack-chunks.ts';
import {
  isPackId,
  isPackText,
  MAX_PACK_CHARS,
  type PhonePack,
  parsePackList,
} from './phone-packs.ts';

export type BridgeChunk = Readonly<{ t: 'qv-bridge-chunk' } & PackChunk>;
export type BridgeReady = Readonly<{ t: 'qv-bridge-ready'; max_chunk: number; max_bytes: number }>;

/** How the helper answered the page. */
export interface BridgeDone {
  readonly t: 'qv-bridge-done';
  readonly id: string;
  readonly ok: boolean;
  readonly status: number;
  readonly bytes?: number;
  readonly error: string | null;
}

/** From the helper's bridge page to the application. */
export type BridgeMessage =
  | Readonly<{ t: 'qv-bridge-hello' }>
  | BridgeReady
  | Readonly<{ t: 'qv-bridge-ack'; id: string; seq: number; got: number; total: number }>
  | BridgeDone
  | Readonly<{ t: 'qv-bridge-list'; packs: readonly PhonePack[] }>
  | BridgeChunk;

/** From the application to the bridge page. A fetch without an id asks for the outbox's list. */
export type BridgeRequest =
  | Readonly<{ t: 'qv-bridge-hello' }>
  | Readonly<{ t: 'qv-bridge-fetch'; id?: string }>
  | Readonly<{ t: 'qv-bridge-ack'; id: string; seq: number }>
  | BridgeChunk;

export function parseBridgeMessage(value: unknown): BridgeMessage | null {
  if (!isFields(value)) return null;
  // The cast serves the compiler alone. At run time `t` can be anything, and the default case
  // catches it.
  const t = value.t as BridgeMessage['t'];
  switch (t) {
    case 'qv-bridge-hello':
      return { t };
    case 'qv-bridge-ready': {
      const { max_chunk, max_bytes } = value;
      // The helper may announce smaller limits than this program's own, but not larger ones: a
      // `max_chunk` of 4000 is refused because 3072 is the most.
      const isSound =
        isWholeNumber(max_chunk, 1, MAX_CHUNK_CHARS) && isWholeNumber(max_bytes, 1, MAX_PACK_CHARS);
      return isSound ? { t, max_chunk, max_bytes } : null;
    }
    case 'qv-bridge-ack': {
      const { id, seq, got, total } = value;
      // Here `seq` is not compared with `total`; `applyAck` later ignores a number that the plan
      // lacks.
      const isSound =
        isPackId(id) &&
        isWholeNumber(seq, 0, MAX_CHUNKS) &&
        isWholeNumber(got, 0, MAX_CHUNKS) &&
        isWholeNumber(total, 1, MAX_CHUNKS);
      return isSound ? { t, id, seq, got, total } : null;
    }
    case 'qv-bridge-done':
      return parseDone(value);
    case 'qv-bridge-list': {
      const packs = parsePackList(value);
      // An empty list is still a message, since an empty array is truthy. Only a refused list
      // gives null.
      return packs && { t, packs };
    }
    case 'qv-bridge-chunk':
      return parseChunk(value);
    default:
      // Stops compiling when the union gains a kind that has no case above.
      t satisfies never;
      return null;
  }
}

export function parseBridgeRequest(value: unknown): BridgeRequest | null {
  if (!isFields(value)) return null;
  const { id, seq } = value;
  const t = value.t as BridgeRequest['t'];
  switch (t) {
    case 'qv-bridge-hello':
      return { t };
    case 'qv-bridge-fetch':
      // A malformed id refuses the request, so that it cannot pass for a request for the list.
      return id === undefined || isPackId(id) ? { t, id } : null;
    case 'qv-bridge-ack':
      return isPackId(id) && isWholeNumber(seq, 0, MAX_CHUNKS) ? { t, id, seq } : null;
    case 'qv-bridge-chunk':
      return parseChunk(value);
    default:
      t satisfies never;
      return null;
  }
}

export function doneResult({ ok, status, bytes, error }: BridgeDone): {
  ok: boolean;
  detail: string;
} {
  const http = `HTTP ${status}`;
  // An empty error text also falls back to the HTTP status.
  if (!ok) return { ok, detail: error || http };
  return { ok, detail: bytes === undefined ? http : `${bytes} bytes, ${http}` };
}

/**
 * A missing `error` counts as null, so older or shorter reports without it are accepted.
 */
function parseDone({ id, ok, status, bytes, error = null }: Fields): BridgeDone | null {
  const isSound =
    isPackId(id) &&
    typeof ok === 'boolean' &&
    typeof status === 'number' &&
    (error === null || typeof error === 'string');
  if (!isSound) return null;
  // A `bytes` that is not a number is left out instead of refusing the report; spreading false
  // adds nothing.
  return {
    t: 'qv-bridge-done',
    id,
    ok,
    status,
    error,
    ...(typeof bytes === 'number' && { bytes }),
  };
}

function parseChunk({ id, seq, total, size, data }: Fields): BridgeChunk | null {
  // The order matters: `size` limits `total`, and `total` limits `seq`, so each must be known as a
  // number first. Every chunk holds at least one character, so a size of 4 cannot come in 5
  // chunks.
  const isSound =
    isPackId(id) &&
    isWholeNumber(size, 1, MAX_PACK_CHARS) &&
    isWholeNumber(total, 1, Math.min(size, MAX_CHUNKS)) &&
    isWholeNumber(seq, 0, total - 1) &&
    isPackText(data, MAX_CHUNK_CHARS);
  return isSound ? { t: 'qv-bridge-chunk', id, seq, total, size, data } : null;
}
