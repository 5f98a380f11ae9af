import { countText } from '../../../base/figure-text.ts';
import { byChildName } from '../../model/child-names.ts';
import { enrollmentOf } from '../../model/enrollment.ts';
import type { Student } from '../../model/student.ts';
import { isMentor } from '../../model/tiers.ts';
import type { PlanBlockType } from '../plan/block-types/block-catalogue.ts';
import type { PlanBlock } from '../plan/lesson-plan.ts';
import { cleanStaffNote, STAFF_NOTE_MAX } from '../plan/staff-notes.ts';

/** What a mentor does during a block; `edited` when a lead teacher wrote it. */
export interface MentorRole {
  readonly text: string;
  readonly edited: boolean;
}

/** The paper sheet that the Book Circle helpers fill in. */
export interface BookCircleLog {
  readonly title: string;
  readonly when: string;
  /** One name a row; the empty rows are for writing. */
  readonly helpers: readonly string[];
  readonly helpers_left_out: number;
  readonly steps: readonly string[];
}

export const MENTOR_NOTE_MAX = STAFF_NOTE_MAX;
export const NO_MENTORS_YET = 'No mentors yet';
/** Stands beside texts that the club has yet to review. */
export const DRAFT_TAG = '(draft, to be reviewed)';

export const BOOK_CIRCLE_LOG_TITLE = 'Book Circle log';
export const BOOK_CIRCLE_LOG_STEPS: readonly string[] = [
  'Before class: write the Book Circle book and the chapter for this week.',
  'Reading buddies: each Book Circle helper writes the two children they read with, and one thing they practised.',
  'Fold time: help younger children fold their little book. Give this sheet to A1 at the end.',
];
export const LOG_HELPER_ROWS_MIN = 12;
export const LOG_HELPER_ROWS_MAX = 18;

const WITH_THE_BOOK_CIRCLE = 'Book Circle + F1 helper';

export const MENTOR_ROLE_DEFAULTS: Readonly<Record<PlanBlockType, string>> = {
  silent_signal: WITH_THE_BOOK_CIRCLE,
  station_split: WITH_THE_BOOK_CIRCLE,
  storytelling: WITH_THE_BOOK_CIRCLE,
  learning_game: WITH_THE_BOOK_CIRCLE,
  custom_card: WITH_THE_BOOK_CIRCLE,
  break: 'Break with the class',
  buddy_reading: 'Read with two F1 children (Pause, Prompt, Praise)',
  tiered_qa: 'Help ask the Advanced questions',
  fold_and_bookbank: 'Fold time: help younger children fold their little book',
  one_to_one_tests: 'Help run the quiet activity',
  typed: 'Join in with the class',
};

export function activeMentors<Child extends Student>(children: readonly Child[]): Child[] {
  return children
    .filter(child => enrollmentOf(child) === 'ACTIVE' && isMentor(child))
    .sort(byChildName);
}

/** Nothing when there is no mentor to add. */
export function mentorsChipText(count: number): string | null {
  if (!Number.isInteger(count) || count < 1) return null;
  return `+ ${countText(count, 'mentor')}`;
}

/** A typed note as it is stored; nothing when there is none. */
export const normalizeMentorNote = cleanStaffNote;

export function mentorRoleOf(block: Pick<PlanBlock, 'block_type' | 'mentor_note'>): MentorRole {
  const note = normalizeMentorNote(block.mentor_note);
  return note
    ? { text: note, edited: true }
    : { text: MENTOR_ROLE_DEFAULTS[block.block_type], edited: false };
}

/** Whether the group split shows what the Book Circle does meanwhile. */
export function bookCircleStripOn(block: Pick<PlanBlock, 'block_type' | 'content'>): boolean {
  return block.block_type === 'station_split' && block.content?.book_circle !== false;
}

export function bookCircleLog(when: string, names: readonly string[]): BookCircleLog {
  const helpers = names.slice(0, LOG_HELPER_ROWS_MAX);
  const emptyRows = Math.max(0, LOG_HELPER_ROWS_MIN - helpers.length);
  return {
    title: BOOK_CIRCLE_LOG_TITLE,
    when,
    helpers: [...helpers, ...Array<string>(emptyRows).fill('')],
    helpers_left_out: names.length - helpers.length,
    steps: BOOK_CIRCLE_LOG_STEPS,
  };
}
