/*
 * Deletes children and sessions in an in-memory store and checks what is left in the tables, the
 * sessions, the club, the tombstones and the log. recordsOf supplies a child's records, and
 * plainFieldsOf turns a dump into text in which a leftover id can be searched for. Two tests bring
 * in another writer: one in a second window after the deletion, one in the middle of it. The rest
 * take up missing ids and a session that is deleted twice.
 */
import { expect, test, vi } from 'vitest';
import { newLearnerCode } from '../rules/club/children/learner-codes.ts';
import { aChild, aClub, aSession, marks } from '../testing/club/club.ts';
import { memoryStore, secondWindow } from '../testing/memory-store.ts';
import { ChildGoneError } from './errors.ts';
import type { TableName } from './tables.ts';

const BY = { by_seat: 'T1', by_roles: ['ADMIN'] } as const;
const NOW = '2026-01-17T08:00:00.000Z';

/** One row in each table that belongs to a child; only the fields that the deletion looks at. */
function recordsOf(student_id: string) {
  const common = { cohort_id: 'club-1', student_id };
  // The child's id ends each row's own id, so a text search for it also finds these rows. The refs
  // differ so that C17 can raise a home_ref_max of 12 while C03 can't.
  const rows: [TableName, object][] = [
    ['assessments', { ...common, assessment_id: `a-${student_id}` }],
    ['vrnhForms', { ...common, vrnh_form_id: `f-${student_id}` }],
    ['quizAttempts', { ...common, attempt_id: `q-${student_id}` }],
    ['bookLoans', { ...common, loan_id: `l-${student_id}` }],
    ['diagnostics', { ...common, id: `d-${student_id}` }],
    ['nextStepPlans', { ...common, id: `n-${student_id}` }],
    ['liveObservations', { ...common, id: `o-${student_id}` }],
    ['homeLinks', { ...common, id: `h-${student_id}`, ref: student_id === 'ada' ? 'C17' : 'C03' }],
    ['homeSyncReports', { ...common, id: `r-${student_id}` }],
  ];
  return rows.map(([table, put]) => ({ table, put }) as never);
}

/** Without the cipher text, which is random and spells any short word now and then. */
const plainFieldsOf = (tables: object) =>
  JSON.stringify(tables, (key, value) => (key === 'enc' ? undefined : value));

test('a deleted child is gone from every table and session, and other children stay', async () => {
  const { store } = await memoryStore({ now: NOW });
  const present = {
    status: 'P',
    needs_catchup_card: false,
    updated_at: NOW,
    updated_by_device: 'd',
  } as const;
  await store.write([
    { table: 'cohorts', put: aClub({ home_ref_max: 12 }) },
    { table: 'students', put: aChild({ student_id: 'ada', learner_code: 'ZLM-002' }) },
    { table: 'students', put: aChild({ student_id: 'obi' }) },
    {
      table: 'classSessions',
      put: aSession({
        attendance_records: [
          { student_id: 'ada', ...present },
          { student_id: 'obi', ...present },
        ],
      }),
    },
    { table: 'classSessions', put: aSession({ class_session_id: 'without-ada' }) },
    ...recordsOf('ada'),
    ...recordsOf('obi'),
  ]);
  const bystander = await store.classSessions.get('without-ada');

  const entry = await store.deleteStudent('ada', BY);

  expect(entry).toEqual({
    deleted_at: NOW,
    reason: 'GUARDIAN_WITHDREW_CONSENT',
    cohort_id: 'club-1',
    ...BY,
    assessments_deleted: 1,
    vrnh_forms_deleted: 1,
    class_sessions_updated: 1,
    quiz_attempts_deleted: 1,
    book_loans_deleted: 1,
    assess_home_deleted: 5,
  });
  // meta is left out of the search because its tombstone rightly names ada; the sessions and the
  // club are looked at through the store below.
  const { cohorts, classSessions, meta, ...tables } = await store.dumpAllTables();
  // A hyphen counts as a word boundary, so the pattern would also find ids such as a-ada.
  expect(plainFieldsOf(tables)).not.toMatch(/\bada\b/);
  // Ten is obi's own row plus the nine rows of recordsOf, one match each.
  expect(JSON.stringify(tables).match(/"\w*-?obi"/g)).toHaveLength(10);
  const session = await store.classSessions.get('session-1');
  expect(session?.attendance_records.map(record => record.student_id)).toEqual(['obi']);
  expect(await store.classSessions.get('without-ada')).toEqual(bystander);
  // Neither the family's number nor the learner code may go to another child.
  const club = await store.cohorts.get('club-1');
  // The club began at 12; ada's link C17 raises it to 17, and obi's C03 changes nothing.
  expect(club?.home_ref_max).toBe(17);
  const codes = (await store.students.list()).map(child => child.learner_code);
  // With ZLM-001 alone still in use, ZLM-002 would look free if the club had not remembered it, so
  // the next code is ZLM-003.
  expect([codes, newLearnerCode(club!, codes)]).toEqual([['ZLM-001'], 'ZLM-003']);
  expect(await store.tombstones('club-1')).toEqual([{ student_id: 'ada', deleted_at: NOW }]);
  expect(meta).toContainEqual({ key: 'deletion_log', value: [entry] });
});

test('a window that still shows a deleted child can store nothing of it again', async () => {
  const { store, name } = await memoryStore();
  const children = [aChild({ student_id: 'ada' }), aChild({ student_id: 'obi' })] as const;
  await store.students.putMany(children);
  const other = secondWindow(name);
  // The second window takes the key over from the first, so its writes fail because the child is
  // gone and not because it is locked.
  await other.adoptUnlock(store.requireDek(), store.currentTeacher()!.teacher_id);
  await store.deleteStudent('ada', BY);

  const ofAda = [{ table: 'students' as const, put: children[0] }, ...recordsOf('ada')];
  for (const op of ofAda) {
    // obi's rows stand first in each batch, so a write that stored rows until it met ada's would
    // leave them behind. The list below shows that none stayed.
    await expect(other.write([...recordsOf('obi'), op])).rejects.toThrow(ChildGoneError);
  }
  expect(await store.listUnexported()).toEqual([
    { table: 'students', id: 'obi' },
    { table: 'tombstones', id: 'ada' },
  ]);
  await other.write(recordsOf('obi'));
  expect(await store.assessments.list()).toHaveLength(1);
});

test('what another window stores of a child while it is being deleted goes too', async () => {
  const { store } = await memoryStore();
  await store.cohorts.put(aClub());
  await store.students.put(aChild({ student_id: 'ada' }));
  const change = store.change.bind(store);
  // Plays the other window: ada's records are stored after the deletion has searched, just before
  // its own change. The replacement serves one call, so the second pass meets the real change.
  vi.spyOn(store, 'change').mockImplementationOnce(async (...deletion) => {
    await store.write(recordsOf('ada'));
    return change(...deletion);
  });
  const entry = await store.deleteStudent('ada', BY);
  // The first pass had found no records, so these counts come from the second.
  expect(entry).toMatchObject({ assessments_deleted: 1, assess_home_deleted: 5 });
  const { meta, ...tables } = await store.dumpAllTables();
  expect(plainFieldsOf(tables)).not.toMatch(/\bada\b/);
  expect((await store.cohorts.get('club-1'))?.home_ref_max).toBe(17);
  expect(await store.readTombstones()).toHaveLength(1);
});

test('deleting a child who is not there fails and leaves no tombstone', async () => {
  const { store } = await memoryStore();
  await expect(store.deleteStudent('ada', BY)).rejects.toThrow('No child with id ada.');
  await expect(store.deleteClassSession('x')).rejects.toThrow('No session with id x.');
  expect(await store.readTombstones()).toEqual([]);
  expect(await store.readSessionTombstones()).toEqual([]);
});

test('a session that came back and is deleted again has one tombstone, the new one', async () => {
  const { store, setNow } = await memoryStore();
  await store.classSessions.put(aSession({ attendance_records: marks({ ada: 'P' }) }));
  await store.deleteClassSession('session-1');
  // A family has sent word that its child can't come, which says nothing about the others.
  await store.classSessions.put(aSession({ attendance_records: marks({ ada: 'A' }) }));
  // The clock moves on so that the two tombstones can be told apart. The first deletion saw a P
  // and set no was_unmarked; the second sees just an A and sets it.
  setNow('2026-02-01T08:00:00.000Z');
  await store.deleteClassSession('session-1');
  expect(await store.sessionTombstones('club-1')).toEqual([
    { class_session_id: 'session-1', deleted_at: '2026-02-01T08:00:00.000Z', was_unmarked: true },
  ]);
  expect(await store.sessionTombstones('club-2')).toEqual([]);
  expect(await store.classSessions.list()).toEqual([]);
});
