/*
 * Packs one week's class practice into a nine-character code and reads it back from a bare code or
 * an address. Encoding refuses values that don't fit before it packs them, then appends one check
 * value. Decoding goes the other way: find the code, test its length and check value, unpack, then
 * test each field's range. Both directions share `CLASS_LINK_FIELDS`, so its order and widths are
 * the format of links already sent.
 */
import { isWholeNumber } from '../../../base/fields.ts';
import { THEME_PACK_IDS, type ThemePackId } from '../../model/club-constants.ts';
import { LESSON_IDS, type LessonId } from '../../model/lesson-ids.ts';
import { TRACKS, type Track } from '../../model/tracks.ts';
import {
  CODE_ALPHABET,
  dateOfDayNumber,
  dayNumber,
  MAX_CLASS_LINK_WEEK,
  normaliseHomeCode,
} from '../home-codes.ts';
import {
  type CodeError,
  type CodeFailure,
  codeValues,
  packFields,
  percentDecoded,
  unpackFields,
} from './code-bits.ts';

/** One week's practice of one class. */
export interface ClassLink {
  level: Track;
  theme_pack: ThemePackId;
  lesson: LessonId;
  /**
   * From 1 to 1023, the most that ten bits hold.
   */
  week: number;
  issued_on: string;
  cap: number;
}

/**
 * The widths add up to 40 bits, eight whole characters. A new total must stay a multiple of five,
 * or `packFields` can't cut it evenly.
 */
export const CLASS_LINK_FIELDS = {
  version: 3,
  level: 2,
  skin: 2,
  lesson: 4,
  week: 10,
  issued: 13,
  cap: 4,
  reserved: 2,
} as const;

export const CLASS_LINK_MESSAGES: Readonly<Record<CodeError, string>> = {
  EMPTY: 'Open the link the teacher sent, or scan the class QR code.',
  FORMAT: 'That is not a link from Zembri Lumbrel. Ask the teacher to send it again.',
  WEEK: 'This link is for a week the club does not have. Ask the teacher for this week’s link.',
  CHECK: 'Part of this link is changed or cut off. Open the link from the teacher again.',
  VERSION: 'This link comes from a newer version of the app. Update the app on this phone.',
  RANGE: 'This link cannot be read. Ask the teacher for this week’s link.',
};

/** Finds the code in an address. */
export const CODE_IN_ADDRESS = /[?&]k=([^&#\s]*)/;

/**
 * Eight characters of data and one check character.
 */
const CODE_LENGTH = 9;
/**
 * Day 8191, the highest number in 13 bits.
 */
const LAST_DAY = 2 ** CLASS_LINK_FIELDS.issued - 1;
const LEAST_CAP = 10;
const MOST_CAP = 20;

/** Times x, modulo x^5 + x^2 + 1: any one wrong character and any swap of two change the result. */
function double(value: number): number {
  // Doubling 16 gives 32, which leaves five bits; the XOR with 37 brings it back to 5.
  return value < 16 ? value * 2 : ((value * 2) ^ 0b100101) & 31;
}

/**
 * Each step doubles what came before, so a value's place counts: 3, 1 folds to 6 ^ 1 = 7, but 1, 3
 * to 2 ^ 3 = 1.
 */
function fold(values: readonly number[]): number {
  return values.reduce((sum, value) => double(sum) ^ value, 0);
}

export function linkCheckValue(data: readonly number[]): number {
  // One more doubling makes the fold of data and check value 0: for 3, 1 it gives 14, and 14 ^ 14
  // = 0.
  return double(fold(data));
}

function isIssueDate(date: string): boolean {
  try {
    // `dayNumber` may throw on a text that is no date; that counts as a misfit, so the caller can
    // name the field.
    return isWholeNumber(dayNumber(date), 0, LAST_DAY);
  } catch {
    return false;
  }
}

export function checkLinkWeek(week: number): void {
  if (!isWholeNumber(week, 1, MAX_CLASS_LINK_WEEK)) throw new RangeError(`class link week ${week}`);
}

/** Throws a range error that names the first field which does not fit. */
export function encodeClassLink(link: ClassLink): string {
  // These checks must come before packing: an unknown name has index -1, and a number too wide for
  // its field would push all later fields out of place.
  const refusal = (field: keyof ClassLink) => new RangeError(`class link ${field} ${link[field]}`);
  if (!TRACKS.includes(link.level)) throw refusal('level');
  if (!THEME_PACK_IDS.includes(link.theme_pack)) throw refusal('theme_pack');
  if (!LESSON_IDS.includes(link.lesson)) throw refusal('lesson');
  checkLinkWeek(link.week);
  if (!isIssueDate(link.issued_on)) throw refusal('issued_on');
  if (!isWholeNumber(link.cap, LEAST_CAP, MOST_CAP)) throw refusal('cap');
  // Lesson is stored from 1, so 0 can be refused on reading. Cap is stored from 10: a cap of 15
  // becomes 5 and fits four bits.
  const numbers = {
    version: 0,
    level: TRACKS.indexOf(link.level),
    skin: THEME_PACK_IDS.indexOf(link.theme_pack),
    lesson: LESSON_IDS.indexOf(link.lesson) + 1,
    week: link.week,
    issued: dayNumber(link.issued_on),
    cap: link.cap - LEAST_CAP,
    reserved: 0,
  };
  const data = packFields(numbers, CLASS_LINK_FIELDS);
  return [...data, linkCheckValue(data)].map(value => CODE_ALPHABET.charAt(value)).join('');
}

function failure(error: CodeError): CodeFailure {
  return { ok: false, error, message: CLASS_LINK_MESSAGES[error] };
}

/** Takes a bare code or an address that holds one. */
export function decodeClassLink(text: string): ({ ok: true } & ClassLink) | CodeFailure {
  // An empty `k=` gives an empty text, not undefined, so it ends as EMPTY instead of the whole
  // address being read as a code.
  const inAddress = CODE_IN_ADDRESS.exec(text)?.[1];
  const code = normaliseHomeCode(
    inAddress === undefined ? text : (percentDecoded(inAddress) ?? inAddress),
  );
  if (!code) return failure('EMPTY');
  const values = codeValues(code);
  if (!values) return failure('FORMAT');
  if (values.length !== CODE_LENGTH) {
    // A later version may have longer codes; its number stands in the first three bits.
    const isNewer = values.length > CODE_LENGTH && values[0]! >> 2 !== 0;
    return failure(isNewer ? 'VERSION' : 'CHECK');
  }
  // The last value is the check itself, so an intact code folds to 0.
  if (fold(values) !== 0) return failure('CHECK');

  const fields = unpackFields(values.slice(0, -1), CLASS_LINK_FIELDS);
  if (fields.version !== 0) return failure('VERSION');
  // Week goes before the range tests, so a link with several bad fields still gets the message
  // about the week.
  if (fields.week === 0) return failure('WEEK');
  const theme_pack = THEME_PACK_IDS[fields.skin];
  const lesson = LESSON_IDS[fields.lesson - 1];
  // Four bits reach 15, which would be a cap of 25; stored values above 10 are refused below.
  const cap = fields.cap + LEAST_CAP;
  if (!theme_pack || !lesson || cap > MOST_CAP || fields.reserved !== 0) return failure('RANGE');
  return {
    ok: true,
    level: TRACKS[fields.level]!,
    theme_pack,
    lesson,
    week: fields.week,
    issued_on: dateOfDayNumber(fields.issued),
    cap,
  };
}
