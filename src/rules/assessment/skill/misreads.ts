import { partResult, wrongIndexes } from './part-results.ts';
import type { SkillCheck } from './skill-check.ts';
import {
  MISREAD_ERROR_TYPES,
  type MisreadErrorType,
  SKILL_CHECK_PARTS,
  type SkillCheckPart,
  type Subtest,
} from './skill-enums.ts';

/** A note on an item marked wrong: what the child said, why it went wrong, or both. */
export interface Misread extends MisreadItem {
  read_as?: string;
  error_type?: MisreadErrorType;
}

export interface MisreadItem {
  subtest: Subtest;
  /** Only for `subtest4_read`; a note without it belongs to 4A. */
  part?: '4A' | '4B';
  item_index: number;
}

/** A note as the adult typed it. */
export interface TypedMisread extends MisreadItem {
  read_as?: string;
  error_type?: string;
}

const READ_AS_MAX = 40;

export function misreadPart({ subtest, part }: Omit<MisreadItem, 'item_index'>): SkillCheckPart {
  return subtest === 'subtest4_read' ? (part ?? '4A') : subtest;
}

/** Notes are stored by part, then by item. */
export function compareMisreads(a: MisreadItem, b: MisreadItem): number {
  const place = (item: MisreadItem) => SKILL_CHECK_PARTS.indexOf(misreadPart(item));
  return place(a) - place(b) || a.item_index - b.item_index;
}

/** The note on an item. */
export function misreadOn(
  misreads: readonly Misread[] | undefined,
  part: SkillCheckPart,
  index: number,
): Misread | null {
  return misreads?.find(note => misreadPart(note) === part && note.item_index === index) ?? null;
}

/** The check with the note on its item, or the refusal in plain words. */
export function addMisread(check: SkillCheck, typed: TypedMisread): SkillCheck | string {
  const part = misreadPart(typed);
  const { subtest, item_index } = typed;
  if (subtest === 'subtest5_understand') return 'Question answers do not take a misread.';
  if (!wrongIndexes(partResult(check.subtests, part)).includes(item_index)) {
    return 'Only an item marked wrong in a finished part takes a misread.';
  }

  const read_as = typed.read_as?.trim() ?? '';
  const error_type = MISREAD_ERROR_TYPES.find(type => type === typed.error_type);
  if (typed.error_type && !error_type) return 'Unknown error type.';
  if (!read_as && !error_type) return 'Write what the child said or pick an error type.';
  if (read_as.length > READ_AS_MAX) return `Keep it under ${READ_AS_MAX} letters.`;

  const note: Misread = {
    subtest,
    ...((part === '4A' || part === '4B') && { part }),
    item_index,
    ...(read_as && { read_as }),
    ...(error_type && { error_type }),
  };
  const others = notesOnOtherItems(check, note);
  return { ...check, misreads: [...others, note].sort(compareMisreads) };
}

export function removeMisread(check: SkillCheck, item: MisreadItem): SkillCheck | string {
  const misreads = notesOnOtherItems(check, item);
  if (misreads.length === (check.misreads?.length ?? 0)) return 'There is no note on that item.';
  return { ...check, misreads };
}

function notesOnOtherItems({ misreads = [] }: SkillCheck, item: MisreadItem): Misread[] {
  return misreads.filter(note => compareMisreads(note, item) !== 0);
}
