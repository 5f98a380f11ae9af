/*
 * Turns a score card into short JSON bytes and QR chunks, and reads such bytes back into a card or
 * null. On the way out a mark keeps its part, its index and one-letter codes, but not its word; on
 * the way in the word is looked up in the script. An index therefore means something only beside
 * the script it was made with, and the script ids are compared before any mark is read. Each field
 * is checked on its own, as the bytes may hold anything.
 */
import { type Bytes, utf8Bytes, utf8Text } from '../../../base/bytes.ts';
import { deflateCodec } from '../../../base/deflate.ts';
import { type Fields, isFields, isOneOf, nameOfCode } from '../../../base/fields.ts';
import { encodeQrBytes } from '../../../base/qr-chunks.ts';
import type { Cohort } from '../../model/club-config.ts';
import { ACCENT_TAGS, CONFIG_DEFAULTS, DECODING_TAGS } from '../../model/club-constants.ts';
import { isSeat } from '../../model/seats.ts';
import type { ItemMark, ItemOutcome } from '../marks/marks.ts';
import type { IrrScoreCard } from './agreement.ts';
import { IRR_PRACTICE_V1 } from './built-in-script.ts';
import type { IrrScript, PracticeSubtask } from './practice-script.ts';
import { normaliseRoomCode } from './scoring-practice.ts';

/*
 * A score card on its way to the lead's device, as short JSON behind QR codes. Adults may run
 * different versions, so the letters and the order of the keys stay as they are.
 */

const KIND = 'IRR1';

/**
 * Both code tables are also read backwards, by nameOfCode in readMark, so no two names in one
 * table may share a letter. `satisfies` makes the compiler refuse a table that lacks a subtask or
 * an outcome.
 */
const PART_CODES = { PARAGRAPH: 'P', NONWORD: 'N' } as const satisfies Record<
  PracticeSubtask,
  string
>;
const OUTCOME_CODES = {
  CORRECT: 'C',
  ERROR: 'E',
  SELF_CORRECTED: 'S',
  SKIPPED_LINE: 'K',
} as const satisfies Record<ItemOutcome, string>;

export function encodeIrrCard(card: IrrScoreCard): Bytes {
  const compact = {
    k: KIND,
    r: card.room_code,
    sc: card.script_id,
    s: card.seat,
    n: card.name,
    t: card.submitted_at,
    m: card.marks.map(compactMark),
  };
  return utf8Bytes(JSON.stringify(compact));
}

/**
 * Spreading undefined, 0 or false adds no key, so whatever a mark doesn't have is left out. For an
 * empty tag list this is needed: readMark refuses one, and the whole card would be lost.
 */
function compactMark(mark: ItemMark) {
  return {
    p: PART_CODES[mark.subtask as PracticeSubtask],
    i: mark.item_index,
    o: OUTCOME_CODES[mark.outcome],
    ...(mark.exempt_tags?.length && { x: mark.exempt_tags }),
    ...(mark.error_tags?.length && { e: mark.error_tags }),
    ...(mark.hesitation_3s && { h: 1 }),
    ...(mark.outcome_before_skip && { b: OUTCOME_CODES[mark.outcome_before_skip] }),
  };
}

export function irrCardQrChunks(
  card: IrrScoreCard,
  club: Pick<Cohort, 'config'> | null,
): Promise<string[]> {
  const { qr_chunk_chars } = club?.config ?? CONFIG_DEFAULTS;
  return encodeQrBytes(encodeIrrCard(card), qr_chunk_chars, deflateCodec);
}

export function decodeIrrCardBytes(bytes: Uint8Array): IrrScoreCard | null {
  return decodeIrrCard(bytes, IRR_PRACTICE_V1);
}

/**
 * Null for anything but a sound card: one bad mark drops it whole. A card of another script version
 * comes without its marks, so that the refusal can say why.
 */
export function decodeIrrCard(bytes: Uint8Array, script: IrrScript): IrrScoreCard | null {
  const fields = jsonFields(bytes);
  // Bytes that hold no JSON fields end here too, as the optional chaining then gives undefined.
  if (fields?.k !== KIND) return null;
  const { r: room_code, sc: script_id, s: seat, n: name, t: submitted_at, m } = fields;
  // Normalising must change nothing: '0417' passes, '04-17' becomes '0417' and so differs, and
  // '123' gives null.
  if (typeof room_code !== 'string' || normaliseRoomCode(room_code) !== room_code) return null;
  if (typeof script_id !== 'string' || typeof name !== 'string') return null;
  if (typeof submitted_at !== 'string' || !Array.isArray(m)) return null;
  if (seat !== null && !isSeat(seat)) return null;

  const card = { room_code, script_id, seat, name, submitted_at };
  // The indexes would point at the wrong words of this script. As this comes before readMark, even
  // malformed marks don't matter here, as long as `m` is an array.
  if (script_id !== script.script_id) return { ...card, marks: [] };
  const marks = m.map(compact => readMark(compact, script));
  // An empty `m` passes and gives a card without marks.
  return marks.every(mark => mark !== null) ? { ...card, marks } : null;
}

function jsonFields(bytes: Uint8Array): Fields | null {
  try {
    const value: unknown = JSON.parse(utf8Text(bytes));
    return isFields(value) ? value : null;
  } catch {
    return null;
  }
}

function readMark(compact: unknown, script: IrrScript): ItemMark | null {
  if (!isFields(compact)) return null;
  const { p, i, o, x, e, h, b } = compact;
  const subtask = nameOfCode(PART_CODES, p);
  const outcome = nameOfCode(OUTCOME_CODES, o);
  const before = nameOfCode(OUTCOME_CODES, b);
  const tokens = script.parts.find(part => part.subtask === subtask)?.tokens;
  // The lookup is the range check as well: -1, 1.5 or an index past the end finds no token, and
  // the mark is refused below.
  const token = typeof i === 'number' ? tokens?.[i] : undefined;
  if (!subtask || !outcome || token === undefined) return null;
  if (x !== undefined && !isTagList(x, ACCENT_TAGS)) return null;
  if (e !== undefined && !isTagList(e, DECODING_TAGS)) return null;
  if (h !== undefined && h !== 1) return null;
  // Only a skipped word has an earlier outcome, and that is never a skip itself: K with C is
  // sound, E with C and K with K are not.
  const isSoundBefore = before && before !== 'SKIPPED_LINE' && outcome === 'SKIPPED_LINE';
  // Tests `b` and not `before`, so that a letter which stands for no outcome is refused instead of
  // being taken for a missing one.
  if (b !== undefined && !isSoundBefore) return null;
  // The cast of `i` holds because a token was found only for a number.
  return {
    subtask,
    item_index: i as number,
    token,
    outcome,
    ...(x && { exempt_tags: x }),
    ...(e && { error_tags: e }),
    ...(h && { hesitation_3s: true }),
    ...(before && { outcome_before_skip: before }),
  };
}

function isTagList<Tag extends string>(value: unknown, tags: readonly Tag[]): value is Tag[] {
  return Array.isArray(value) && value.length > 0 && value.every(tag => isOneOf(tags, tag));
}
