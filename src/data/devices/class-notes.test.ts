/*
 * Checks how notes that ask for a check are saved, marked as done, cancelled and deleted, using an
 * in-memory store. Most tests start from `clubWithChecks` and then compare what
 * `loadTeacherPhoneData` returns with what the store holds, since the two can differ on purpose.
 * `setNow` moves the store's clock where the moment of saving or loading matters.
 */
import { expect, test } from 'vitest';
import type { NoteInput } from '../../rules/assessment/notes/observations.ts';
import type { Store } from '../../store/store.ts';
import { aNote } from '../../testing/assessment/class-notes.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aSkillCheck } from '../../testing/assessment/skill-checks.ts';
import { aChild, aClub, aSession } from '../../testing/club/club.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { cancelCheck, saveClassNotes } from './class-notes.ts';
import { loadTeacherPhoneData } from './teacher-phone-data.ts';

/** Ada has been placed since a note asked for it; Obi has not. */
async function clubWithChecks() {
  const { store, setNow } = await memoryStore();
  await store.cohorts.put(aClub());
  await store.students.putMany([aChild(), aChild({ student_id: 'obi', learner_code: 'ZLM-002' })]);
  const placement = await store.assessments.put(aPlacementRun('L1'));
  // Both notes carry the start time of the placement, so that run is not older than the note it
  // has to answer.
  const asked = (student_id: string) =>
    aNote(
      { id: `note-${student_id}`, student_id, recorded_at: placement.started_at },
      { trigger: { type: 'TYPE1_TARL' } },
    );
  await store.liveObservations.putMany([asked('child-1'), asked('obi')]);
  return { store, setNow, placement };
}

test('a load stores a check that has its result as done, once, and a late Cancel leaves it so', async () => {
  const { store, setNow, placement } = await clubWithChecks();
  const { observations } = await loadTeacherPhoneData('club-1', store);
  const done = await store.liveObservations.get('note-child-1');
  expect(done!.trigger).toMatchObject({
    status: 'DONE',
    linked_assessment_id: placement.assessment_id,
  });
  expect(observations).toHaveLength(2);
  // The page gets the very note that was stored, not a separate copy with other values.
  expect(observations).toContainEqual(done);

  // With a later clock, a second load that wrote the note again with a new time would differ from
  // `done`.
  setNow('2026-01-24T08:00:00.000Z');
  await loadTeacherPhoneData('club-1', store);
  expect(await cancelCheck('note-child-1', store)).toEqual(done);
  // Obi's check is still queued, so here the cancel does take effect. This shows that the line
  // before passed because of the DONE status.
  expect((await cancelCheck('note-obi', store))!.trigger).toMatchObject({ status: 'CANCELLED' });
});

// Here the result is known only from the child's own record, as the store holds no placement run
// for Obi. The load then reports DONE in what it returns but leaves the stored note QUEUED.
test('a placement that the laptop has done since is no longer asked for on a phone', async () => {
  const { store } = await clubWithChecks();
  const obi = (await store.students.get('obi'))!;
  // Puts the child back with another assessment time and loads again. The two years used lie on
  // either side of the note's time, so only the second counts as an answer to it.
  const statusAfter = async (last_assessed_at: string) => {
    await store.students.put({ ...obi, current_level: 'L2', last_assessed_at });
    const { observations } = await loadTeacherPhoneData('club-1', store);
    return observations.find(({ id }) => id === 'note-obi')?.trigger;
  };
  expect(await statusAfter('2020-01-01T10:00:00.000Z')).toMatchObject({ status: 'QUEUED' });
  expect(await statusAfter('2099-01-01T10:00:00.000Z')).toMatchObject({ status: 'DONE' });
  // The laptop's own note names the result, and must not lose it to this one.
  const stored = await store.liveObservations.get('note-obi');
  expect(stored!.trigger).toMatchObject({ status: 'QUEUED' });
});

// Forces one order of events: the load reads the notes, the deletion runs, and only then does the
// load get its turn to write. The load must look at the note again inside its turn, or it would
// bring the deleted note back.
test('a note deleted while the club is read is not written back as done', async () => {
  const { store } = await clubWithChecks();
  const { promise: isRead, resolve } = deferred();
  // Bound because it is called below without the store in front of it, and kept because the next
  // statement replaces the method.
  const inTurn = store.inTurn.bind(store);
  store.inTurn = task => {
    // The load asking for a turn is the sign that it has read the club, so the waiting deletion
    // may go on.
    resolve();
    return inTurn(task);
  };
  // Queued before the load starts, so it holds the turn first. It uses the unwrapped function, or
  // its own call would already give the sign.
  const deleting = inTurn(async () => {
    await isRead;
    await store.liveObservations.delete('note-child-1');
  });
  const [{ observations }] = await Promise.all([loadTeacherPhoneData('club-1', store), deleting]);
  expect(observations.map(({ id }) => id)).toEqual(['note-obi']);
  expect(await store.liveObservations.get('note-child-1')).toBeUndefined();
});

/**
 * A promise runs its callback at once, so `resolve` is the real function by the time it is
 * returned.
 */
function deferred() {
  let resolve = () => {};
  const promise = new Promise<void>(done => {
    resolve = done;
  });
  return { promise, resolve };
}

/**
 * Borrows the ids of the context from the standard test note, so that only the children and the
 * trigger vary between tests.
 */
function saveNote(store: Store, student_ids: string[], trigger: NoteInput['trigger']) {
  const { cohort_id, session_id, week_number, observer_teacher_id, device_id } = aNote();
  return saveClassNotes(
    { student_ids, signal: 'LEARNING_NOTE', tags: [], note: null, trigger },
    {
      cohort_id,
      session_id,
      week_number,
      observer_teacher_id,
      device_id,
      lessonOf: () => null,
      block: null,
    },
    store,
  );
}

test('a child deleted since being picked does not cost the others their note', async () => {
  const { store } = await clubWithChecks();
  await store.deleteStudent('obi', { by_seat: null, by_roles: ['ADMIN'] });
  const save = (student_ids: string[]) => saveNote(store, student_ids, { type: 'NONE' });
  // The match also checks the length of the list, so a note for the deleted child would fail it.
  expect(await save(['obi', 'child-1'])).toMatchObject([{ student_id: 'child-1' }]);
  // With nobody left there is no note to return, and the save fails instead of giving an empty
  // list.
  await expect(save(['obi'])).rejects.toMatchObject({ name: 'ChildGoneError' });
});

test('a note typed in late counts for the day of its session', async () => {
  const { store, setNow } = await clubWithChecks();
  await store.classSessions.put(aSession({ session_date: '2026-01-17' }));
  setNow('2026-01-26T16:00:00.000Z');
  const [asked] = await saveNote(store, ['child-1'], { type: 'TYPE2_EGRA' });
  // Typed in on the 26th for a session on the 17th, the note moves back nine days and keeps its
  // time of day.
  expect(asked.recorded_at).toBe('2026-01-17T16:00:00.000Z');
  const triggerNow = async () => {
    const { observations } = await loadTeacherPhoneData('club-1', store);
    return observations.find(({ id }) => id === asked.id)?.trigger;
  };
  expect(await triggerNow()).toMatchObject({ status: 'QUEUED' });
  setNow('2026-01-26T16:10:00.000Z');
  // The 24th lies after the session but before the typing. The check answers the note only because
  // the note was moved back to the 17th.
  await store.diagnostics.put(aSkillCheck({ assessed_on: '2026-01-24' }));
  expect(await triggerNow()).toMatchObject({ status: 'DONE' });
});
