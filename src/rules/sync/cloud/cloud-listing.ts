import { compareCodeUnits } from '../../../base/compare.ts';
import { isFields, isListOf, isWholeNumber } from '../../../base/fields.ts';

/** One upload in the club's folder. */
export interface BundleInfo {
  readonly id: string;
  readonly size: number;
  readonly sha256: string;
  readonly device: string;
  readonly created_at: string;
  readonly uploaded_at: string;
  readonly seq: number;
}

export interface ListingPage {
  readonly bundles: readonly BundleInfo[];
  /** Sent back as `since`, it gives only what was listed after this page. */
  readonly next: string | null;
  readonly more: boolean;
}

/** One bad entry refuses the whole page. */
export function parseListingPage(body: unknown): ListingPage | null {
  if (!isFields(body)) return null;
  const { bundles, next, more } = body;
  if (!isListOf(bundles, isBundleInfo) || (next !== null && typeof next !== 'string')) return null;
  return { bundles, next, more: more === true };
}

function isBundleInfo(value: unknown): value is BundleInfo {
  if (!isFields(value)) return false;
  const { id, size, sha256, device, created_at, uploaded_at, seq } = value;
  return (
    typeof id === 'string' &&
    /^[\w-]{8,64}$/.test(id) &&
    typeof sha256 === 'string' &&
    /^[\da-f]{64}$/.test(sha256) &&
    isWholeNumber(size, 0, Infinity) &&
    isWholeNumber(seq, 1, Infinity) &&
    [device, created_at, uploaded_at].every(text => typeof text === 'string')
  );
}

/**
 * The last upload of every other device, in the order to merge them: the oldest first. The server counts
 * the uploads; a device's own clock may have been set back between two of them.
 */
export function newestPerDevice(entries: readonly BundleInfo[], ownTag: string): BundleInfo[] {
  const others = entries.filter(({ device }) => device !== ownTag).sort((a, b) => a.seq - b.seq);
  return [...new Map(others.map(entry => [entry.device, entry])).values()].sort(
    (a, b) => compareCodeUnits(a.created_at, b.created_at) || a.seq - b.seq,
  );
}
