/*
 * Checks that a note finds its plan block again by session, instance and type together, and finds
 * nothing once one of these no longer fits.
 */
import { expect, test } from 'vitest';
import { aNote } from '../../../testing/assessment/class-notes.ts';
import { aSession } from '../../../testing/club/club.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { blockOfNote } from './session-blocks.ts';

test('a note belongs to the part of its own session, unless that has become another one since', () => {
  const drumming = aBlock('typed', { type_id: 'bt-1' });
  const held = aSession({ class_session_id: 'held', club_plan: aPlan([drumming]) });
  const other = aSession({ class_session_id: 'other', club_plan: aPlan([aBlock('typed')]) });
  const note = aNote({
    session_id: 'held',
    block_instance_id: drumming.instance_id,
    block_type: 'typed',
  });
  expect(blockOfNote(note, [other, held])).toBe(drumming);
  // The instance id still matches here, but the type differs: the place in the plan now holds
  // something else, so the note must not be shown under it.
  expect(blockOfNote({ ...note, block_type: 'break' }, [held])).toBeUndefined();
  expect(blockOfNote(note, [other])).toBeUndefined();
});
