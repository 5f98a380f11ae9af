/*
 * Checks the item lists by playing events through a placement run instead of writing marks by
 * hand. `itemsAfter` grants assent, applies the events, copies the run into the record and hands
 * that to `itemByItem`. Expected words come from the form's own tokens, so they follow the
 * built-in bundle.
 */
import { expect, test } from 'vitest';
import { copyRunToRecord } from '../../../rules/assessment/placement/assessment-record.ts';
import { formOf, type PlacementEvent } from '../../../rules/assessment/placement/placement-run.ts';
import {
  anOpenPlacement,
  aPlacementRun,
  builtInPlacement,
  runPlacement,
  wrongItems,
} from '../../../testing/assessment/placement-runs.ts';
import { itemByItem } from './item-by-item.ts';

/**
 * One fixed time for the events that carry one, so no outcome hangs on the clock.
 */
const at = '2026-01-17T09:00:00.000Z';
const bundle = builtInPlacement();
const form = formOf(bundle, 'FORM_A');

function itemsAfter(...events: PlacementEvent[]) {
  const record = anOpenPlacement();
  const run = runPlacement(bundle, record.machine_state!, [
    { type: 'ASSENT', granted: true, at },
    ...events,
  ]);
  return itemByItem(copyRunToRecord(record, run, bundle), form)!;
}

/**
 * Collects the tokens without a view across all lines, in reading order, to compare them with a
 * slice of the form.
 */
const unread = (lines: readonly { token: string; view: object | null }[][]) =>
  lines.flat().flatMap(({ token, view }) => (view ? [] : [token]));

test('answers come with their question; a record without marks has no items', () => {
  const record = aPlacementRun('L4');
  expect(itemByItem(record, form)?.questions[0]).toEqual({
    q_id: 'FA_Q1',
    prompt: 'What animal did Chidi have?',
    is_correct: true,
    language: 'English',
  });
  // The flag alone decides: the record still holds its subtasks here.
  expect(itemByItem({ ...record, has_marks: false }, form)).toBeNull();
});

test('words after the last word read were not read, even when they are marked', () => {
  const { sections } = itemsAfter(
    { type: 'PARAGRAPH_DONE', fluent: true, halting: false, at },
    { type: 'STORY_START', at },
    ...wrongItems(2),
    { type: 'ITEM', index: 61, action: { kind: 'tap' } },
    { type: 'STORY_STOP', elapsed_seconds: 60 },
    { type: 'STORY_BRACKET', index: 60 },
    { type: 'STORY_DONE', fluent: true, at },
  );
  expect(sections.map(({ title, note }) => [title, note])).toEqual([
    ['Paragraph', 'none wrong'],
    ['Story', '2 wrong'],
  ]);
  // The bracket at 60 makes words 0 to 60 read. Word 61 was tapped, yet it leads the unread words
  // and is not in the count of 2.
  expect(unread(sections[1]!.lines)).toEqual(form.story_orf.tokens.slice(61));
});

test('a part that was stopped early shows what the child was spared', () => {
  const { sections } = itemsAfter(...wrongItems(6), { type: 'STEP_DOWN', at });
  expect(sections[0]?.note).toBe('6 wrong · stopped early');
  // Words 0 to 5 were read, so the unread ones start at index 6.
  expect(unread(sections[0]!.lines)).toEqual(form.paragraph.tokens.slice(6));
});
