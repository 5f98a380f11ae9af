/*
 * Keeps the marks an adult gives to the items of a placement, as a sparse list in which a missing
 * item counts as plainly right. The functions that change marks return a new list and leave the
 * one they are given alone. Each change goes through withMark, which replaces the item's old mark,
 * has storedMark tidy the new one, and keeps the list sorted. The functions for tokens and lines
 * supply the item indexes that the marks refer to.
 */
import {
  ACCENT_TAGS,
  type AccentTag,
  DECODING_TAGS,
  type DecodingTag,
} from '../../model/club-constants.ts';
import type { PlacementForm } from '../placement/placement-bundle.ts';

/** The parts of a placement whose items an adult marks one by one. */
export type PlacementSubtask = 'PARAGRAPH' | 'STORY' | 'REAL_WORD' | 'NONWORD' | 'LETTER';

export type ItemOutcome = 'CORRECT' | 'ERROR' | 'SELF_CORRECTED' | 'SKIPPED_LINE';

/** Stored only for items that differ from plainly right; a list is sorted by `item_index`. */
export interface ItemMark {
  subtask: PlacementSubtask;
  /**
   * Position in the tokens of the subtask, from 0. It alone identifies a mark within a list, so a
   * list must hold the marks of one subtask only.
   */
  item_index: number;
  token: string;
  outcome: ItemOutcome;
  exempt_tags?: AccentTag[];
  error_tags?: DecodingTag[];
  hesitation_3s?: true;
  /**
   * Set only while the line is skipped, so that unskipLine can restore the outcome; tags and
   * hesitation stay on the mark in the meantime.
   */
  outcome_before_skip?: ItemOutcome;
}

export type MarkAction =
  | { kind: 'tap' }
  | { kind: 'accent'; tag: AccentTag }
  | { kind: 'error'; tag: DecodingTag }
  | { kind: 'hesitation' }
  | { kind: 'clear' };

/** Item indexes from `start` to `end`, both inclusive. */
export interface LineRange {
  start: number;
  end: number;
}

const LETTERS_PER_ROW = 5;

export function subtaskTokens(form: PlacementForm, subtask: PlacementSubtask): string[] {
  switch (subtask) {
    case 'PARAGRAPH':
      return form.paragraph.tokens;
    case 'STORY':
      return form.story_orf.tokens;
    case 'REAL_WORD':
      return form.real_words.map(item => item.word);
    case 'NONWORD':
      return form.nonwords.items.map(item => item.word);
    case 'LETTER':
      return form.letter_sounds.map(letter => letter.display_alt);
  }
}

/** The lines as the child's card prints them. */
export function subtaskLines(form: PlacementForm, subtask: PlacementSubtask): LineRange[] {
  switch (subtask) {
    case 'PARAGRAPH':
      return lineRanges(form.paragraph.line_breaks);
    case 'STORY':
      return lineRanges(form.story_orf.line_breaks);
    case 'REAL_WORD':
      // The row is as long as the list, so all words form one line. With no words the loop in
      // rowsOf never starts, and a row length of 0 does no harm.
      return rowsOf(form.real_words.length, form.real_words.length);
    case 'NONWORD':
      return rowsOf(form.nonwords.items.length, form.nonwords.items.length);
    case 'LETTER':
      return rowsOf(form.letter_sounds.length, LETTERS_PER_ROW);
  }
}

/**
 * Each break is the index of the last word on its line, and the next line starts one further.
 * Breaks [3, 7] give 0–3 and 4–7; the first line has no break before it, so -1 stands in and it
 * starts at 0.
 */
export function lineRanges(lineBreaks: readonly number[]): LineRange[] {
  return lineBreaks.map((end, line) => ({ start: (lineBreaks[line - 1] ?? -1) + 1, end }));
}

function rowsOf(itemCount: number, rowLength: number): LineRange[] {
  const rows: LineRange[] = [];
  for (let start = 0; start < itemCount; start += rowLength) {
    // The last row may be short: 12 items in rows of 5 give 0–4, 5–9 and 10–11.
    rows.push({ start, end: Math.min(start + rowLength, itemCount) - 1 });
  }
  return rows;
}

export function markAt(marks: readonly ItemMark[], index: number): ItemMark | undefined {
  return marks.find(mark => mark.item_index === index);
}

export function outcomeAt(marks: readonly ItemMark[], index: number): ItemOutcome {
  return markAt(marks, index)?.outcome ?? 'CORRECT';
}

/**
 * Applies one action to one item. An item without a mark starts as CORRECT, and its mark is
 * dropped again if the action leaves nothing to store.
 */
export function editMark(
  marks: readonly ItemMark[],
  subtask: PlacementSubtask,
  index: number,
  token: string,
  action: MarkAction,
): ItemMark[] {
  const current = markAt(marks, index) ?? unmarked(subtask, index, token);
  // A word on a skipped line can't be marked until the line is brought back, as an edit would
  // overwrite the skip.
  if (current.outcome === 'SKIPPED_LINE') return [...marks];
  return withMark(marks, afterAction(current, action));
}

export function skipLine(
  marks: readonly ItemMark[],
  subtask: PlacementSubtask,
  tokens: readonly string[],
  line: LineRange,
): ItemMark[] {
  let next = [...marks];
  for (let index = line.start; index <= line.end; index++) {
    const current = markAt(marks, index) ?? unmarked(subtask, index, tokens[index] ?? '');
    // Without this a second skip would store SKIPPED_LINE as the outcome to go back to.
    if (current.outcome === 'SKIPPED_LINE') continue;
    next = withMark(next, {
      ...current,
      outcome: 'SKIPPED_LINE',
      outcome_before_skip: current.outcome,
    });
  }
  return next;
}

/** Gives every word of the line the mark it had before the line was skipped. */
export function unskipLine(marks: readonly ItemMark[], line: LineRange): ItemMark[] {
  let next = [...marks];
  for (const mark of marks) {
    const isOnLine = mark.item_index >= line.start && mark.item_index <= line.end;
    if (!isOnLine || mark.outcome !== 'SKIPPED_LINE') continue;
    // Taking the field out of `rest` keeps it off the restored mark. A word that was CORRECT
    // without tags then disappears from the list.
    const { outcome_before_skip = 'CORRECT', ...rest } = mark;
    next = withMark(next, { ...rest, outcome: outcome_before_skip });
  }
  return next;
}

/**
 * True only if each word of the line is skipped; a range whose `end` lies before its `start` also
 * gives true.
 */
export function isLineSkipped(marks: readonly ItemMark[], line: LineRange): boolean {
  for (let index = line.start; index <= line.end; index++) {
    if (outcomeAt(marks, index) !== 'SKIPPED_LINE') return false;
  }
  return true;
}

function unmarked(subtask: PlacementSubtask, item_index: number, token: string): ItemMark {
  return { subtask, item_index, token, outcome: 'CORRECT' };
}

/**
 * Works out the new mark without storing it. It may leave empty tag lists, doubled tags or an
 * undefined hesitation behind, which storedMark clears away.
 */
function afterAction(mark: ItemMark, action: MarkAction): ItemMark {
  const { exempt_tags = [], error_tags = [], hesitation_3s, ...item } = mark;
  // The mark without tags or hesitation: branches that build on it drop whatever they don't add
  // back, which is how an accent removes errors and an error removes accents.
  const plain: ItemMark = { ...item, outcome: 'CORRECT' };
  const isError = mark.outcome === 'ERROR';
  switch (action.kind) {
    case 'tap':
      // Spreading the whole mark keeps the error tags, so a self-corrected word still tells what
      // went wrong at first.
      if (isError) return { ...mark, outcome: 'SELF_CORRECTED' };
      if (mark.outcome === 'SELF_CORRECTED') return plain;
      return { ...plain, outcome: 'ERROR', error_tags, hesitation_3s };
    case 'accent':
      if (exempt_tags.includes(action.tag)) {
        return { ...mark, exempt_tags: exempt_tags.filter(tag => tag !== action.tag) };
      }
      return { ...plain, exempt_tags: [...exempt_tags, action.tag] };
    case 'error':
      // Only a word that is wrong now loses the tag. A self-corrected word given a tag it already
      // has becomes wrong again and keeps that tag.
      if (isError && error_tags.includes(action.tag)) {
        return { ...mark, error_tags: error_tags.filter(tag => tag !== action.tag) };
      }
      return { ...plain, outcome: 'ERROR', error_tags: [...error_tags, action.tag], hesitation_3s };
    case 'hesitation':
      // Choosing it again removes the hesitation but not the error, so the word has to be tapped
      // or cleared to be right.
      if (isError && hesitation_3s) return { ...plain, outcome: 'ERROR', error_tags };
      return { ...plain, outcome: 'ERROR', error_tags, hesitation_3s: true };
    case 'clear':
      return plain;
  }
}

/** Puts the mark in its place, or takes it out when nothing is left to tell. */
function withMark(marks: readonly ItemMark[], changed: ItemMark): ItemMark[] {
  const others = marks.filter(mark => mark.item_index !== changed.item_index);
  const stored = storedMark(changed);
  if (!stored) return others;
  return [...others, stored].sort((a, b) => a.item_index - b.item_index);
}

function storedMark(mark: ItemMark): ItemMark | null {
  const { exempt_tags = [], error_tags = [], hesitation_3s, ...item } = mark;
  // Filtering the fixed list, not the mark's own, puts the tags in a set order and leaves each one
  // once: E-bd then E-cd is stored as E-cd, E-bd.
  const accents = ACCENT_TAGS.filter(tag => exempt_tags.includes(tag));
  const errors = DECODING_TAGS.filter(tag => error_tags.includes(tag));
  if (item.outcome === 'CORRECT' && !accents.length && !errors.length && !hesitation_3s) {
    return null;
  }
  // Spreading false adds no key, so empty lists and a missing hesitation are absent from the mark,
  // not stored as empty or undefined.
  return {
    ...item,
    ...(accents.length > 0 && { exempt_tags: accents }),
    ...(errors.length > 0 && { error_tags: errors }),
    ...(hesitation_3s && { hesitation_3s }),
  };
}
