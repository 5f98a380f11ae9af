/*
 * Turns the 15 characters of a child's code, typed or scanned, into a home payload, or into a
 * failure with a message for the family. `readChildCodeText` splits the QR text and hands the code
 * to `decodeChildCode`, which tests the length and both check values before it unpacks a field.
 * The name and focus are added last: they stand outside the checked characters, so a bad one is
 * dropped without refusing the code.
 */
import {
  HOME_PACK_IDS,
  HOME_PROGRESS_LEVELS,
  HOME_PROGRESS_SKILLS,
} from '../../assessment/skill/skill-enums.ts';
import { THEME_PACK_IDS } from '../../model/club-constants.ts';
import { LESSON_IDS } from '../../model/lesson-ids.ts';
import { TRACKS } from '../../model/tracks.ts';
import { cleanFirstName, dateOfDayNumber, luhnMod32, normaliseHomeCode } from '../home-codes.ts';
import type { HomePayload } from '../home-payload.ts';
import { formatHomeRef } from '../home-refs.ts';
import {
  type CodeError,
  type CodeFailure,
  codeValues,
  percentDecoded,
  unpackFields,
} from './code-bits.ts';
import { parseFocus } from './focus.ts';

// The older code for one child. Families still hold some, so it is read; none is made any more.

export const CHILD_CODE_FIELDS = {
  version: 2,
  ref: 10,
  week: 5,
  lesson: 4,
  track: 2,
  pack: 3,
  minutes: 4,
  progress: 10,
  tip: 6,
  cap: 4,
  issued: 13,
  skin: 2,
} as const;

/**
 * The sample in FORMAT has the right length and alphabet but fails the check values, so typing it
 * in gives CHECK.
 */
export const CHILD_CODE_MESSAGES: Readonly<Record<CodeError, string>> = {
  EMPTY: 'Scan the QR code from the teacher, or type the 15-character code.',
  FORMAT:
    'That is not a code from Zembri Lumbrel. It has 15 letters and digits, like K7Q2M-9XAD3-TRPWZ.',
  WEEK: 'This code is for a week the club does not have. Ask the teacher for a new code.',
  CHECK: 'One of the characters is mistyped. Check the code from the teacher and type it again.',
  VERSION: 'This code comes from a newer version of the app. Update the app on this phone.',
  RANGE: 'This code cannot be read. Ask the teacher for a new code.',
};

export type ChildCodeResult = ({ ok: true } & HomePayload) | CodeFailure;

/**
 * Thirteen characters of five bits hold exactly the 65 bits of `CHILD_CODE_FIELDS`; two check
 * characters follow them.
 */
const DATA_LENGTH = 13;
const LAST_WEEK = 24;
const LAST_REF = 999;
/**
 * Limits the number after QVH. The version field inside the code is separate and must be 0.
 */
const NEWEST_TEXT_VERSION = 2;
/** The code, then the first name, the focus sounds and the focus words. */
const QR_TEXT = /QVH([12]):([A-Za-z0-9]+)(?::([^\s&#:]*))?(?::([^\s&#:]*))?(?::([^\s&#:]*))?/;

function failure(error: CodeError): CodeFailure {
  return { ok: false, error, message: CHILD_CODE_MESSAGES[error] };
}

/** The second check value: it shows the swaps that the first lets pass. */
export function weightedMod32(values: readonly number[]): number {
  // The weights make order count: 3, 5 gives 3 + 10 = 13, but 5, 3 gives 5 + 6 = 11.
  return values.reduce((sum, value, i) => sum + (i + 1) * value, 0) % 32;
}

export function decodeChildCode(text: string): ChildCodeResult {
  const code = normaliseHomeCode(text);
  if (!code) return failure('EMPTY');
  const values = codeValues(code);
  // A character outside the alphabet makes `values` null, so it ends here as well.
  if (values?.length !== DATA_LENGTH + 2) return failure('FORMAT');
  const data = values.slice(0, DATA_LENGTH);
  const [first, second] = values.slice(DATA_LENGTH);
  // The second value also covers the first. Testing both before unpacking reports a typing slip as
  // CHECK, not as a wrong week or range.
  if (first !== luhnMod32(data) || second !== weightedMod32([...data, first])) {
    return failure('CHECK');
  }

  const fields = unpackFields(data, CHILD_CODE_FIELDS);
  if (fields.version !== 0) return failure('VERSION');
  if (fields.week < 1 || fields.week > LAST_WEEK) return failure('WEEK');
  // Lessons count from 1 in the code, so 0 looks up index -1, finds nothing and ends as RANGE.
  const lesson = LESSON_IDS[fields.lesson - 1];
  const pack = HOME_PACK_IDS[fields.pack];
  const theme_pack = THEME_PACK_IDS[fields.skin];
  const isRef = fields.ref >= 1 && fields.ref <= LAST_REF;
  if (!isRef || !lesson || !pack || !theme_pack || fields.cap > 10) return failure('RANGE');
  return {
    ok: true,
    first_name: '',
    ref: formatHomeRef(fields.ref),
    week: fields.week,
    lesson,
    track: TRACKS[fields.track]!,
    pack,
    minutes: fields.minutes + 5,
    progress: progressOf(fields.progress),
    tip: fields.tip,
    cap: fields.cap + 10,
    issued_on: dateOfDayNumber(fields.issued),
    ...(theme_pack !== 'SEASON_A' && { theme_pack }),
  };
}

/** Two bits a skill, the first skill in the highest. */
function progressOf(bits: number): HomePayload['progress'] {
  // With five skills the shifts are 8, 6, 4, 2, 0: bits 0001101111 give 0, 1, 2, 3, 3, and 3 has
  // no level, so it becomes null.
  const last = HOME_PROGRESS_SKILLS.length - 1;
  return HOME_PROGRESS_SKILLS.map(
    (_, i) => HOME_PROGRESS_LEVELS[(bits >> (2 * (last - i))) & 3] ?? null,
  );
}

/** The text of a child's QR code, or a bare code. */
export function readChildCodeText(text: string): ChildCodeResult {
  // Without a prefix this compares NaN, which is false, and the text goes on as a possible bare
  // code.
  if (Number(/QVH(\d+):/.exec(text)?.[1]) > NEWEST_TEXT_VERSION) return failure('VERSION');
  const [, version, code, name = '', sounds, words] = QR_TEXT.exec(text) ?? [];
  if (!code) return decodeChildCode(text);
  const decoded = decodeChildCode(code);
  if (!decoded.ok) return decoded;
  // Stays false for version 1 and null for a bad focus; spreading either below adds no `focus`
  // key.
  const focus = version === '2' && parseFocus(sounds, words);
  const first_name = cleanFirstName(percentDecoded(name) ?? '');
  return { ...decoded, first_name, ...(focus && { focus }) };
}
