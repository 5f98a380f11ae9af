/*
 * Turns the subtasks of a finished run back into what would be typed in from a paper sheet.
 * `sheetPart` picks the marks and boxes of one part, and `typedMarks` turns such marks into events
 * that rebuild them on an empty grid. For that, each mark's outcome is traced back to the actions
 * behind it.
 */
import {
  type ItemMark,
  type MarkAction,
  subtaskLines,
} from '../../rules/assessment/marks/marks.ts';
import type { PaperPartInput } from '../../rules/assessment/paper/part-events.ts';
import type { PaperPartKey } from '../../rules/assessment/paper/sheet-parts.ts';
import type { PlacementForm } from '../../rules/assessment/placement/placement-bundle.ts';
import type { PlacementEvent } from '../../rules/assessment/placement/placement-run.ts';
import type { RunSubtasks } from '../../rules/assessment/placement/placement-state.ts';

// A finished run as an adult would have written it on a paper sheet, and how the sheet is typed in.

/** The taps that copy the marks of one part onto its grid. */
export function typedMarks(form: PlacementForm, marks: readonly ItemMark[]): PlacementEvent[] {
  // The first mark decides the part, so the list must hold marks of one part. An empty list gives
  // no events.
  const part = marks[0]?.subtask;
  if (!part) return [];
  // A skipped line is known by its first item: a line with `start` 10 counts as skipped if item 10
  // has the outcome `SKIPPED_LINE`.
  const skipped = new Set(
    marks.filter(mark => mark.outcome === 'SKIPPED_LINE').map(mark => mark.item_index),
  );
  // Items go before skips, since an item on a skipped line may hold an earlier outcome that must
  // be on the grid first.
  return [
    ...marks.flatMap(mark =>
      actionsFor(mark).map(
        (action): PlacementEvent => ({ type: 'ITEM', index: mark.item_index, action }),
      ),
    ),
    ...subtaskLines(form, part)
      .filter(({ start }) => skipped.has(start))
      .map((line): PlacementEvent => ({ type: 'SKIP_LINE', line })),
  ];
}

function actionsFor(mark: ItemMark): MarkAction[] {
  const { exempt_tags = [], error_tags = [], hesitation_3s, outcome_before_skip } = mark;
  const outcome = outcome_before_skip ?? mark.outcome;
  const tags: MarkAction[] = [
    ...exempt_tags.map(tag => ({ kind: 'accent' as const, tag })),
    ...error_tags.map(tag => ({ kind: 'error' as const, tag })),
    ...(hesitation_3s ? [{ kind: 'hesitation' as const }] : []),
  ];
  const tap: MarkAction = { kind: 'tap' };
  // A correct item can still carry tags or a hesitation, and these are typed without a tap.
  if (outcome === 'CORRECT') return tags;
  // A bare tap is used when there is nothing more exact. A self-corrected item gets one tap more,
  // so without tags it takes two.
  const wrong = tags.length > 0 ? tags : [tap];
  return outcome === 'SELF_CORRECTED' ? [...wrong, tap] : wrong;
}

/** The marks and boxes that the sheet holds for a part. */
export function sheetPart(
  subtasks: RunSubtasks,
  part: PaperPartKey,
): { marks: readonly ItemMark[]; input: PaperPartInput } {
  // Ask just for parts that the run holds: `!` checks nothing at run time, and reading from an
  // absent part throws.
  const { paragraph, story_orf, real_words, nonwords, letter_sounds } = subtasks;
  switch (part) {
    case 'PARAGRAPH': {
      const { marks, early_stop_triggered, fluent_sentence_reading, halting } = paragraph!;
      const reading = { fluent: fluent_sentence_reading, halting };
      return { marks, input: { part, ...reading, stopped_early: early_stop_triggered } };
    }
    case 'STORY': {
      const { marks, elapsed_seconds, last_word_read_index: bracket, fluent } = story_orf!;
      return { marks, input: { part, elapsed_seconds, bracket, fluent } };
    }
    case 'QUESTIONS':
      return { marks: [], input: { part } };
    case 'REAL_WORD': {
      const { marks, early_stop_triggered: stopped_early } = real_words!;
      return { marks, input: { part, stopped_early } };
    }
    case 'NONWORD':
      return { marks: nonwords!.marks, input: { part } };
    case 'LETTER': {
      const { marks, early_stop_triggered, letter_name_prompt_used } = letter_sounds!;
      const reminder_used = letter_name_prompt_used;
      return { marks, input: { part, reminder_used, stopped_early: early_stop_triggered } };
    }
  }
}
