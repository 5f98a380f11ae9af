/*
 * Builds one class note with a trigger, stores it through `keepAskedElsewhere` as part of a roster
 * bundle, and compares the observations that `loadQuickCheckRecords` gives for the club with that
 * note.
 */
import { expect, test } from 'vitest';
import { hasTrigger } from '../../rules/assessment/notes/triggers.ts';
import { aNote } from '../../testing/assessment/class-notes.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { aBundle } from '../../testing/sync/states.ts';
import { keepAskedElsewhere } from '../assessment/asked-elsewhere.ts';
import { loadQuickCheckRecords } from './quick-check-records.ts';

test('the quick checks know which checks the class notes of other devices ask for', async () => {
  const { store } = await memoryStore();
  const note = aNote({}, { trigger: { type: 'TYPE1_TARL', mode: 'QUEUE_NEXT_WEEK' } });
  const asked_checks = [note].filter(hasTrigger);
  // `asked_checks` stands after the spread, so it wins over whatever the bundle brings along.
  await keepAskedElsewhere({ ...aBundle({}, 'ROSTER'), asked_checks }, store);
  expect((await loadQuickCheckRecords('club-1', store)).observations).toEqual([note]);
});
