/*
 * Lays the marks of an assessment over the words of its form, for showing them item by item. For
 * each part, `partRead` finds the marks and how far the child came, and `sectionOf` joins them
 * with the tokens and counts the wrong ones. Marks and tokens meet by index alone, so the form
 * must be the one that the child read.
 */
import {
  type ItemMark,
  markAt,
  type PlacementSubtask,
  subtaskLines,
  subtaskTokens,
} from '../../../rules/assessment/marks/marks.ts';
import { earlyStopWindow, type ResponseLang } from '../../../rules/assessment/marks/scoring.ts';
import type { Assessment } from '../../../rules/assessment/placement/assessment-record.ts';
import type { PlacementForm } from '../../../rules/assessment/placement/placement-bundle.ts';
import {
  SUBTASK_LABELS,
  SUBTASK_ORDER,
} from '../../../rules/assessment/placement/placement-cards.ts';
import type { RunSubtasks } from '../../../rules/assessment/placement/placement-state.ts';
import { type MarkView, markView } from '../grid/mark-view.ts';

export interface ReadItem {
  token: string;
  /** Null for an item that the child did not come to. */
  view: MarkView | null;
}

export interface ItemSection {
  part: PlacementSubtask;
  title: string;
  /** "2 wrong · stopped early" */
  note: string;
  /**
   * One inner list for each line of the form.
   */
  lines: ReadItem[][];
}

export interface AnsweredQuestion {
  q_id: string;
  prompt: string;
  is_correct: boolean;
  language: string;
}

/**
 * Typed by `ResponseLang`, so a new code without a label doesn't compile.
 */
export const ANSWERED_IN_LABELS: Readonly<Record<ResponseLang, string>> = {
  EN: 'English',
  IG: 'Igbo',
  MIX: 'English and Igbo',
  NONE: 'No answer',
};

/** Everything that was marked, item by item. Null for a copy that came without its marks. */
export function itemByItem(
  record: Assessment,
  form: PlacementForm,
): { sections: ItemSection[]; questions: AnsweredQuestion[] } | null {
  if (!record.has_marks) return null;
  const { subtasks } = record;
  return {
    sections: SUBTASK_ORDER.flatMap(part => {
      // A part without a result gives an empty list, which `flatMap` drops, so no empty section
      // appears.
      const read = partRead(subtasks, form, part);
      return read ? [sectionOf(form, part, read)] : [];
    }),
    questions: (subtasks.comprehension?.responses ?? []).map(answer => ({
      q_id: answer.q_id,
      prompt: promptOf(form, answer.q_id),
      is_correct: answer.is_correct,
      language: ANSWERED_IN_LABELS[answer.response_lang],
    })),
  };
}

/** The marks of a part and how far the child came in it. */
interface PartRead {
  marks: readonly ItemMark[];
  stoppedEarly: boolean;
  /**
   * Takes the item's index in the whole part, not in its line.
   */
  wasRead: (index: number) => boolean;
}

function partRead(
  subtasks: RunSubtasks,
  form: PlacementForm,
  part: PlacementSubtask,
): PartRead | null {
  const { story_orf } = subtasks;
  if (part === 'STORY') {
    if (!story_orf) return null;
    const { marks, last_word_read_index } = story_orf;
    // The last word read counts as read: with 60, index 60 is in and 61 is out, even when 61 has a
    // mark.
    return { marks, stoppedEarly: false, wasRead: index => index <= last_word_read_index };
  }
  const result = resultOf(subtasks, part);
  if (!result) return null;
  const { marks } = result;
  // Not every result type has this field, hence the check with `in`.
  const stoppedEarly = 'early_stop_triggered' in result && result.early_stop_triggered;
  const lastAsked = stoppedEarly ? earlyStopWindow(form, part)?.end : undefined;
  // Without a limit every item counts as read. After an early stop at index 5, item 6 counts only
  // if it has a mark.
  const wasRead = (index: number) =>
    lastAsked === undefined || index <= lastAsked || markAt(marks, index) !== undefined;
  return { marks, stoppedEarly, wasRead };
}

function resultOf(subtasks: RunSubtasks, part: Exclude<PlacementSubtask, 'STORY'>) {
  switch (part) {
    case 'PARAGRAPH':
      return subtasks.paragraph;
    case 'REAL_WORD':
      return subtasks.real_words;
    case 'NONWORD':
      return subtasks.nonwords;
    case 'LETTER':
      return subtasks.letter_sounds;
  }
}

function sectionOf(form: PlacementForm, part: PlacementSubtask, read: PartRead): ItemSection {
  // The view is null only for an unread item; a read item without a mark still goes through
  // `markView`. Indexes are used before the items are cut into lines.
  const items = subtaskTokens(form, part).map((token, index) => ({
    token,
    view: read.wasRead(index) ? markView(markAt(read.marks, index)) : null,
  }));
  // Skipped items count as wrong; unread ones have no view and so never count.
  const wrong = items.filter(({ view }) => view?.look === 'error' || view?.look === 'skipped');
  const count = wrong.length === 0 ? 'none wrong' : `${wrong.length} wrong`;
  // `end` is the last index of a line, hence the `+ 1` for `slice`.
  return {
    part,
    title: SUBTASK_LABELS[part],
    note: read.stoppedEarly ? `${count} · stopped early` : count,
    lines: subtaskLines(form, part).map(({ start, end }) => items.slice(start, end + 1)),
  };
}

function promptOf(form: PlacementForm, questionId: string): string {
  const questions = form.story_orf.comprehension_questions;
  // A question that the form doesn't have shows its id.
  return questions.find(({ q_id }) => q_id === questionId)?.en_prompt ?? questionId;
}
