/*
 * Sorts the raw answers of the sync server into a small set of outcomes, without sending anything
 * itself. Each kind of request has its own function, which handles the statuses that mean
 * something special there and leaves the others to `statusClass`. An answer that may be better
 * next time becomes `RETRY`; how often to try is up to the caller. Bodies and ranges are checked
 * before their values are passed on, and `nextRange` works out which bytes come next.
 */
import { type Bytes, utf8Text } from '../../../base/bytes.ts';
import { isFields, isWholeNumber, parseJson } from '../../../base/fields.ts';
import { CloudError } from './cloud-error.ts';
import { type ListingPage, parseListingPage } from './cloud-listing.ts';

const MAX_CHUNK_BYTES = 262_144;

/** What the sync server answered. Status 0 stands for no answer, or half of one. */
export interface CloudAnswer {
  readonly status: number;
  readonly body: Bytes;
  readonly contentRange: string | null;
}

export interface Retry {
  readonly type: 'RETRY';
}

type Refusal =
  | { readonly type: 'AUTH' | 'TOO_LARGE' | 'UNSUPPORTED' | 'GONE' | 'CONFLICT' }
  | { readonly type: 'FAILED'; readonly status: number };

export type UploadOutcome =
  | Refusal
  | { readonly type: 'NONE' | 'COMPLETE' | 'CHECKSUM' }
  | { readonly type: 'PROGRESS' | 'OFFSET'; readonly received: number };

/**
 * `UploadOutcome` has no `Retry` in it, so a caller has to settle retries before it can hand an
 * outcome to `throwFor`.
 */
type Outcome<Value> = Retry | Refusal | { readonly type: 'OK'; readonly value: Value };

/** A stretch of a file. */
export interface FilePiece {
  readonly start: number;
  readonly bytes: Bytes;
}

const RETRY: Retry = { type: 'RETRY' };

function statusClass(status: number): Retry | Refusal {
  if (status === 401 || status === 403) return { type: 'AUTH' };
  // No answer, a timeout, too many requests and errors on the server's side may pass by
  // themselves. Other statuses, such as 400, would only repeat.
  const mayPass = status === 0 || status === 408 || status === 429 || status >= 500;
  return mayPass ? RETRY : { type: 'FAILED', status };
}

export function throwFor(outcome: UploadOutcome): never {
  const { type } = outcome;
  if (type === 'AUTH' || type === 'TOO_LARGE' || type === 'UNSUPPORTED' || type === 'GONE') {
    throw new CloudError(type);
  }
  // Outcomes without a code of their own become `SERVER`, with the status or the outcome's type as
  // the detail: a failed 400 gives `SERVER: 400`, a conflict `SERVER: CONFLICT`.
  throw new CloudError('SERVER', type === 'FAILED' ? String(outcome.status) : type);
}

export function chunkSizeOutcome(answer: CloudAnswer): Outcome<number> {
  if (answer.status !== 200) return statusClass(answer.status);
  const info = jsonOf(answer);
  // A body that is no object becomes an empty one, so its missing fields lead to `UNSUPPORTED` and
  // not to a crash.
  const { protocol, max_chunk, max_bundle } = isFields(info) ? info : {};
  const isPositive = (limit: unknown) => isWholeNumber(limit, 1, Infinity);
  if (protocol !== 1 || !isPositive(max_chunk) || !isPositive(max_bundle)) {
    return { type: 'UNSUPPORTED' };
  }
  // The smaller limit wins: a server that allows 1,000,000 bytes still gets chunks of 262,144, and
  // one that allows 100,000 gets 100,000.
  return { type: 'OK', value: Math.min(max_chunk, MAX_CHUNK_BYTES) };
}

export function listingOutcome(answer: CloudAnswer): Outcome<ListingPage> {
  if (answer.status !== 200) return statusClass(answer.status);
  const value = parseListingPage(jsonOf(answer));
  return value ? { type: 'OK', value } : { type: 'UNSUPPORTED' };
}

/** Of a chunk that was sent, or of the question how much the server holds. */
export function uploadOutcome(answer: CloudAnswer, size: number): UploadOutcome | Retry {
  const { status } = answer;
  const body = jsonOf(answer);
  const { complete, received, error } = isFields(body) ? body : {};
  // Has to come before `statusClass`, which would make a 404 a failure. Here it only means that
  // the server holds nothing of this upload.
  if (status === 404) return { type: 'NONE' };
  if (status === 413) return { type: 'TOO_LARGE' };
  if (status >= 200 && status <= 202) {
    if (complete === true) return { type: 'COMPLETE' };
    // Progress stays below `size`: a server that has all the bytes must say `complete`, or the
    // answer counts as one to retry.
    return isWholeNumber(received, 0, size - 1) ? { type: 'PROGRESS', received } : RETRY;
  }
  if (status === 409) {
    // Here `received` may equal `size`, unlike above: the server may already hold all the bytes
    // when it refuses an offset.
    const isOffset = error === 'OFFSET' && isWholeNumber(received, 0, size);
    return isOffset ? { type: 'OFFSET', received } : { type: 'CONFLICT' };
  }
  return status === 422 && error === 'CHECKSUM' ? { type: 'CHECKSUM' } : statusClass(status);
}

/** A server may send less than was asked for, or the whole file. */
export function rangeOutcome(answer: CloudAnswer, start: number, size: number): Outcome<FilePiece> {
  const { status, body: bytes, contentRange } = answer;
  if (status === 404 || status === 410) return { type: 'GONE' };
  if (status === 200) {
    // The whole file starts at 0, whatever `start` was asked for, so the caller must place the
    // bytes by the `start` of the piece. A body of another length is taken as cut short.
    return bytes.length === size ? { type: 'OK', value: { start: 0, bytes } } : RETRY;
  }
  if (status !== 206) return statusClass(status);
  const range = /^bytes (\d+)-(\d+)\/(\d+)$/.exec(contentRange?.trim() ?? '');
  if (!range) return RETRY;
  // The header counts its last byte in, hence the `+ 1`: `bytes 0-499/1000` gives 0, 500 and 1000,
  // and the body must then have 500 bytes.
  const [first, end, total] = [Number(range[1]), Number(range[2]) + 1, Number(range[3])];
  // A shorter piece than asked for is fine, but it has to begin at `start` and belong to a file of
  // the expected size.
  const isAsked = first === start && total === size && end > first && end <= total;
  return isAsked && bytes.length === end - first ? { type: 'OK', value: { start, bytes } } : RETRY;
}

/** `end` is not part of the range. */
export function nextRange(
  size: number,
  done: number,
  chunk: number,
): { start: number; end: number } | null {
  // A chunk of 0 would give empty ranges, and a loop over them would never get on.
  if (!isWholeNumber(chunk, 1, Infinity))
    throw new RangeError(`nextRange: bad chunk size ${chunk}`);
  // Also ends at once for an empty file.
  if (done >= size) return null;
  const start = Math.max(0, done);
  // The last range is cut at the end of the file: size 1000, 900 done and chunks of 256 give 900
  // to 1000.
  return { start, end: Math.min(size, start + chunk) };
}

function jsonOf({ body }: CloudAnswer): unknown {
  try {
    return parseJson(utf8Text(body));
  } catch {
    // Bodies that are no JSON count as having no fields, so that the status can still decide.
    return undefined;
  }
}
