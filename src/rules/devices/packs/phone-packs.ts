import { compareCodeUnits } from '../../../base/compare.ts';
import { isFields, isListOf } from '../../../base/fields.ts';

/** A pack is the Base64 text of a sealed bundle file. */
export const MAX_PACK_CHARS = 2_097_152;

/** The children's list in the helper's outbox. */
export const ROSTER_PACK_ID = 'laptop-roster';

const ID_LETTERS = 'abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_-';
const NEW_ID_LENGTH = 16;

/** One pack that waits on the connection helper. */
export interface PhonePack {
  readonly id: string;
  /** The length of its text. */
  readonly bytes: number;
  /** When the helper received it. */
  readonly at: string;
}

export function isPackId(value: unknown): value is string {
  return typeof value === 'string' && /^[\w-]{1,64}$/.test(value);
}

export function isPackText(value: unknown, maxChars = MAX_PACK_CHARS): value is string {
  if (typeof value !== 'string') return false;
  return value.length >= 1 && value.length <= maxChars && !/[^\w+/=-]/.test(value);
}

export function newPackId(randomBytes: (count: number) => Uint8Array): string {
  return Array.from(randomBytes(NEW_ID_LENGTH), byte => ID_LETTERS[byte % 64]).join('');
}

/** One bad entry refuses the whole list. */
export function parsePackList(value: unknown): PhonePack[] | null {
  if (!isFields(value) || !isListOf(value.packs, isPhonePack)) return null;
  return value.packs.map(({ id, bytes, at }) => ({ id, bytes, at }));
}

export function packListKey(packs: readonly PhonePack[]): string {
  return packs.map(({ id, bytes, at }) => `${id}:${bytes}:${at}`).join('|');
}

export function oldestFirst(packs: Iterable<PhonePack>): PhonePack[] {
  return [...packs].sort((a, b) => compareCodeUnits(a.at, b.at) || compareCodeUnits(a.id, b.id));
}

export function newestPack(packs: readonly PhonePack[]): PhonePack | null {
  return oldestFirst(packs).pop() ?? null;
}

function isPhonePack(entry: unknown): entry is PhonePack {
  return (
    isFields(entry) &&
    isPackId(entry.id) &&
    Number.isFinite(entry.bytes) &&
    typeof entry.at === 'string'
  );
}
