/*
 * These tests run a store made by `memoryStore` and check what a caller can rely on: ids set the
 * order of reads, a filter must be one the table can look up, and nothing is returned from a row
 * that does not open. Rows are changed behind the store's back with `damageRow` or a raw `change`,
 * and the reads that follow have to fail. Other tests lock the store halfway to see what still
 * answers without a key. Every test makes its own store, so none depends on another.
 */
import { expect, test } from 'vitest';
import { fixedId, withFixedIds } from '../base/ids.ts';
import { aPlacement } from '../testing/assessment/assessments.ts';
import { aChild, aClub, aSession } from '../testing/club/club.ts';
import { damageRow } from '../testing/damage.ts';
import { memoryStore } from '../testing/memory-store.ts';
import { DamagedRecordError, LockedError } from './errors.ts';

test('records come back as they were stored, hundreds of them in the order of their ids', async () => {
  const { store } = await memoryStore();
  // The padding makes text order equal to number order: `child-010` sorts after `child-009`, while
  // `child-10` would sort before `child-9`. Names grow from 0 to 2990 added letters, so the rows
  // differ widely in size, and every third child, 100 in all, belongs to club-2.
  const children = Array.from({ length: 300 }, (_, i) =>
    aChild({
      student_id: `child-${String(i).padStart(3, '0')}`,
      cohort_id: i % 3 === 0 ? 'club-2' : 'club-1',
      display_name: `Ọlá ${'x'.repeat(i * 10)}`,
    }),
  );
  // Stored backwards, so that a list in the order of writing would fail. The spread copies the
  // array first, because `reverse` works in place and `children` is needed in its own order below.
  const stored = await store.students.putMany([...children].reverse());
  // This `reverse` also turns `stored` itself round, from child-299 first to child-000 first. The
  // later `stored[7]` is child-007 only because of it.
  expect(await store.students.list()).toEqual(stored.reverse());
  const inClub = await store.students.query({ cohort_id: 'club-2' });
  expect(inClub.map(child => child.student_id)).toEqual(
    children.filter(child => child.cohort_id === 'club-2').map(child => child.student_id),
  );
  expect(await store.students.get('child-007')).toEqual(stored[7]);
  expect(await store.students.get('nobody')).toBeUndefined();
});

test.each([0, 1, 4, 5, 53])('%i sessions are read, each once and in order', async length => {
  const { store } = await memoryStore();
  const ids = Array.from({ length }, (_, i) => `s-${String(i).padStart(2, '0')}`);
  await store.classSessions.putMany(ids.map(class_session_id => aSession({ class_session_id })));
  expect((await store.classSessions.list()).map(one => one.class_session_id)).toEqual(ids);
});

test('a year of assessments is read, each once and in order', async () => {
  const { store } = await memoryStore();
  const ids = Array.from({ length: 121 }, (_, i) => `a-${String(i).padStart(3, '0')}`);
  await store.assessments.putMany(ids.map(assessment_id => aPlacement({ assessment_id })));
  const read = await store.assessments.query({ cohort_id: 'club-1' });
  expect(read.map(one => one.assessment_id)).toEqual(ids);
});

test('nothing about a child can be read in the database itself', async () => {
  const { store } = await memoryStore();
  await store.students.put(aChild({ display_name: 'Adaeze', guardian_consent_ref: 'F-77' }));
  const rows = JSON.stringify((await store.dumpAllTables()).students);
  // Finding the plain id shows that the row is in the dump, so the missing name and reference are
  // not just the result of an empty table.
  expect(rows).toContain('child-1');
  expect(rows).not.toMatch(/Adaeze|F-77/);
});

test('sessions of one club week are found, and further filter fields count as well', async () => {
  const { store } = await memoryStore();
  await store.classSessions.putMany([
    aSession({ class_session_id: 's-1', week_number: 3, session_date: '2026-01-23' }),
    aSession({ class_session_id: 's-2', week_number: 3, session_date: '2026-01-24' }),
    aSession({ class_session_id: 's-3', week_number: 4 }),
    aSession({
      class_session_id: 's-4',
      week_number: 3,
      session_date: '2026-01-24',
      cohort_id: 'club-2',
    }),
  ]);
  const ids = async (filter: Parameters<typeof store.classSessions.query>[0]) =>
    (await store.classSessions.query(filter)).map(session => session.class_session_id);
  expect(await ids({ cohort_id: 'club-1', week_number: 3 })).toEqual(['s-1', 's-2']);
  // Without a club the week alone is looked up, across clubs, which gives s-1, s-2 and s-4. The
  // date, which is not among the table's plain fields, then drops s-1.
  expect(await ids({ week_number: 3, session_date: '2026-01-24' })).toEqual(['s-2', 's-4']);
  // A field given as undefined counts as left out; it is not compared with the record.
  expect(await ids({ cohort_id: undefined, week_number: 4 })).toEqual(['s-3']);
  // A date alone gives the store no plain field to look up by, so the query is refused and does
  // not answer with an empty list.
  await expect(ids({ session_date: '2026-01-24' })).rejects.toThrow();
});

test('reading from a week on gives every later record of the club once, and opens no earlier one', async () => {
  const { store } = await memoryStore();
  // The weeks are out of order and hold 3 twice. Compared as text, 26, 27 and 28 would come before
  // 3 and be lost.
  const weeks = [2, 90, 27, 3, 26, 28, 4, 3];
  const stored = await store.classSessions.putMany([
    ...weeks.map((week_number, i) => aSession({ class_session_id: `s-${i}`, week_number })),
    aSession({ class_session_id: 's-elsewhere', week_number: 5, cohort_id: 'club-2' }),
  ]);
  // This hits s-0, the one record of week 2. Reading from week 3 must therefore succeed and
  // reading from week 2 must fail, which shows that earlier rows stay unopened.
  await damageRow(store, 'classSessions');
  const fromWeek = (week: number) => store.queryFromWeek('classSessions', 'club-1', week);
  // The slice drops s-0 at the front and the other club's record at the end. What remains is in
  // the order of ids, with weeks 90, 27, 3, 26, 28, 4, 3, and not sorted by week.
  expect(await fromWeek(3)).toEqual(stored.slice(1, -1));
  expect(await fromWeek(91)).toEqual([]);
  await expect(fromWeek(2)).rejects.toThrow(DamagedRecordError);
  store.lock();
  await expect(fromWeek(3)).rejects.toThrow(LockedError);
});

test('a row copied to another id does not open', async () => {
  const { store } = await memoryStore();
  await store.students.put(aChild());
  const dump = await store.dumpAllTables();
  const [row] = dump.students as { id: string }[];
  // Writes the raw row past the record table, which would have encrypted it anew. The content is
  // unchanged and only the id differs, so what fails below is opening it under an id it was not
  // stored for.
  await store.change(['students'], tx =>
    tx.objectStore('students').put({ ...row!, id: 'child-2' } as never),
  );
  await expect(store.students.get('child-2')).rejects.toThrow(DamagedRecordError);
  // The row of child-1 is still intact, yet the whole list fails; a shorter list would hide the
  // loss.
  await expect(store.students.list()).rejects.toThrow(DamagedRecordError);
});

test('a damaged row is never skipped: reads that need it fail and name the way out', async () => {
  const { store } = await memoryStore();
  await store.students.putMany([aChild(), aChild({ student_id: 'child-2' })]);
  expect(await store.students.list()).toHaveLength(2);
  await damageRow(store, 'students');
  const wayOut = /damaged.*last backup/;
  await expect(store.students.query({ cohort_id: 'club-1' })).rejects.toThrow(wayOut);
  await expect(store.students.get('child-1')).rejects.toThrow(wayOut);
  // The damage is confined to the row of child-1: a read by id that does not need that row still
  // answers.
  expect(await store.students.get('child-2')).toMatchObject({ student_id: 'child-2' });
});

test('a locked store refuses every record, but knows its device and its story packs', async () => {
  const { store } = await memoryStore();
  const deviceId = await store.deviceId();
  await store.cohorts.put(aClub());
  store.lock();
  await expect(store.cohorts.list()).rejects.toThrow(LockedError);
  await expect(store.cohorts.put(aClub())).rejects.toThrow(LockedError);
  await expect(store.deleteClassSession('session-1')).rejects.toThrow(LockedError);
  await expect(store.tombstones('club-1')).rejects.toThrow(LockedError);
  expect(await store.isInitialized()).toBe(true);
  expect(await store.deviceId()).toBe(deviceId);
  // The club stored before the lock is waiting for export, and counting it needs no key.
  expect(await store.unexportedCount()).toBe(1);
  await store.setCloudState('upload', { at: 1 });
  expect(await store.getCloudState('upload')).toEqual({ at: 1 });
  await store.setCloudState('upload', null);
  expect(await store.getCloudState('upload')).toBeNull();
});

test('in fixed-id mode records get the fixed time and device', async () => {
  const { store } = await memoryStore();
  const time = Date.parse('2026-10-19T08:00:00Z');
  await withFixedIds(time, async () => {
    // A first put, so that the one below replaces a stored record and its stamps are those of a
    // change.
    await store.cohorts.put(aClub());
    const club = await store.cohorts.put(aClub({ name: 'Sunday readers' }));
    expect(club.updated_at).toBe('2026-10-19T08:00:00.000Z');
    expect(club.updated_by_device).toBe(fixedId(time, 100));
  });
});
