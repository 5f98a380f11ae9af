/*
 * Defines the status that the club screen sends to the phone and its short form for the way.
 * Encoding renames the fields and replaces layout and mask by one-letter codes. Decoding takes an
 * unknown value, checks every field against the limits here and returns either a complete status
 * or null. Both directions share the code tables, so a changed code needs the same version at both
 * ends.
 */
import {
  isFields,
  isListOf,
  isOneOf,
  isText,
  isWholeNumber,
  nameOfCode,
} from '../../../base/fields.ts';
import {
  SCRIPT_ADULTS,
  type ScreenLayout,
  type ScriptAdult,
} from '../../course/lesson/lesson-script.ts';

/** The largest count of held-back notes that a phone accepts. */
export const MAX_HIDDEN_LINES = 48;
export const MAX_PROMPT_LINES = 12;
/**
 * Counted per line, not for the whole prompt.
 */
export const MAX_PROMPT_LENGTH = 400;
const MAX_LABEL_LENGTH = 60;

/** The adults' notes for what the big screen shows. */
export interface ClubPrompt {
  readonly lines: readonly { readonly adult: ScriptAdult | null; readonly text: string }[];
  /** How many lines were held back. */
  readonly hidden: number;
  readonly two_adults: boolean;
}

/** What the club screen tells the phone that steers it. */
export interface ClubStatus {
  readonly block: string;
  /** Counted from 1; 0 when the block is not in the session's list. */
  readonly block_no: number;
  readonly blocks: number;
  readonly layout: ScreenLayout;
  readonly step: number;
  readonly steps: number;
  /** The words on the phone's action button. */
  readonly action: string | null;
  /**
   * Null is a state of its own, apart from false, and is accepted by the decoder; the same goes
   * for `mask`.
   */
  readonly dots: boolean | null;
  readonly mask: 'COVERED' | 'SHOWN' | null;
  readonly quiet: boolean;
  readonly black: boolean;
  readonly next: string | null;
  readonly prompt: ClubPrompt;
}

/**
 * The type asks for a code for every layout, so a new layout does not compile without one. The
 * codes must differ, because decoding looks the name up by its code.
 */
const LAYOUT_CODES: Readonly<Record<ScreenLayout, string>> = {
  WHOLE_CLASS: 'W',
  SPLIT_STATION: 'S',
  BUDDY_ENGINE: 'B',
  GAME_AND_FOLD: 'G',
};

const MASK_CODES = { COVERED: 'C', SHOWN: 'S' } as const;

/**
 * Checks no limits: a label of 61 letters is sent as it is, and the decoder then refuses the whole
 * status.
 */
export function encodeClubStatus({ prompt, ...status }: ClubStatus) {
  return {
    b: status.block,
    bn: status.block_no,
    bs: status.blocks,
    l: LAYOUT_CODES[status.layout],
    n: status.step,
    ns: status.steps,
    a: status.action,
    dt: status.dots,
    mk: status.mask && MASK_CODES[status.mask],
    q: status.quiet,
    k: status.black,
    nx: status.next,
    p: {
      ln: prompt.lines.map(({ adult, text }) => [adult, text]),
      h: prompt.hidden,
      two: prompt.two_adults,
    },
  };
}

/** Null when anything is out of bounds: half a status would mislead the adult. */
export function decodeClubStatus(value: unknown): ClubStatus | null {
  if (!isFields(value)) return null;
  const { b, bn, bs, l, n, ns, a, dt, mk, q, k, nx, p } = value;
  const layout = nameOfCode(LAYOUT_CODES, l);
  // Null is a valid mask, while an unknown code gives undefined. The check below must therefore
  // compare with undefined; a plain truth test would also refuse null.
  const mask = mk === null ? null : nameOfCode(MASK_CODES, mk);
  const prompt = decodePrompt(p);
  if (!layout || mask === undefined || !prompt) return null;
  if (!isLabel(b) || (a !== null && !isLabel(a)) || (nx !== null && !isLabel(nx))) return null;
  if (!isWholeNumber(bn, 0, 99) || !isWholeNumber(bs, 0, 99)) return null;
  // Step and total are checked separately, not against each other.
  if (!isWholeNumber(n, 0, 999) || !isWholeNumber(ns, 0, 999)) return null;
  if (typeof q !== 'boolean' || typeof k !== 'boolean') return null;
  if (dt !== null && typeof dt !== 'boolean') return null;
  return {
    block: b,
    block_no: bn,
    blocks: bs,
    layout,
    step: n,
    steps: ns,
    action: a,
    dots: dt,
    mask,
    quiet: q,
    black: k,
    next: nx,
    prompt,
  };
}

function decodePrompt(value: unknown): ClubPrompt | null {
  if (!isFields(value)) return null;
  const { ln, h, two } = value;
  // The list check comes first, so `length` and the later map work on known pairs.
  if (!isListOf(ln, isPromptLine) || ln.length > MAX_PROMPT_LINES) return null;
  if (!isWholeNumber(h, 0, MAX_HIDDEN_LINES) || typeof two !== 'boolean') return null;
  return { lines: ln.map(([adult, text]) => ({ adult, text })), hidden: h, two_adults: two };
}

/**
 * A line travels as a pair of adult and text. Exactly two entries are needed, and a null adult is
 * allowed.
 */
function isPromptLine(line: unknown): line is [ScriptAdult | null, string] {
  if (!Array.isArray(line) || line.length !== 2) return false;
  const [adult, text] = line;
  const isAdult = adult === null || isOneOf(SCRIPT_ADULTS, adult);
  return isAdult && isText(text) && text.length <= MAX_PROMPT_LENGTH;
}

function isLabel(value: unknown): value is string {
  return isText(value) && value.length <= MAX_LABEL_LENGTH;
}
