/*
 * Tests the activity log from writing to CSV. The cases that write follow entries through both
 * places where they can lie, the encrypted auditLog table and the plain audit_pending list of a
 * locked store, and check the limit, the order and the move from one to the other. The rest check
 * the wording, sorting and filtering of entries, and how an export event becomes an entry. A
 * second window is a second store under the same name, so both work on the same data.
 */
import { expect, test } from 'vitest';
import { exportAuditHook } from '../rules/records/export-audit-hook.ts';
import { memoryStore, secondWindow, TEST_PIN } from '../testing/memory-store.ts';
import type { AuditInput } from './audit-entries.ts';
import { auditDetailsText, auditLogCsv, filterAuditByAction } from './audit-log.ts';
import { exportAuditEntry, installExportAuditHook } from './export-audit.ts';
import { getStore } from './store.ts';

const ENTRY: AuditInput = {
  seat: 'T2',
  roles: ['TEACHER', 'ADMIN'],
  action: 'TEAM_SAVE',
  target_id: 'class-1',
  details: { level: 'B1', children_moved: 2, new_team: true },
};
const targets = (entries: readonly { target_id: string | null }[]) =>
  entries.map(entry => entry.target_id);

test('the log keeps its newest entries, and so does the list that waits', async () => {
  const { store } = await memoryStore();
  const entry = await store.audit(ENTRY);
  // The copies carry the same moment, so what counts as oldest is the order of arrival. With the
  // first entry 2001 rows come in; the limit of 2000 drops that first one, and id-0 leads.
  const more = Array.from({ length: 2000 }, (_, i) => ({ ...entry, id: `id-${i}` }));
  await store.appendAudit(more);
  const rows = (await store.dumpAllTables()).auditLog as { id: string }[];
  expect(rows).toHaveLength(2000);
  expect(rows[0]!.id).toBe('id-0');

  await store.setMeta('audit_pending', more);
  store.lock();
  // The waiting list is full already: 2000 and this one make 2001, and the cut at the front takes
  // id-0.
  await store.audit(ENTRY);
  const pending = await store.readPendingAudit();
  expect([pending.length, pending[0]!.id]).toEqual([2000, 'id-1']);
});

test('details are told in words', () => {
  expect(
    auditDetailsText({ records_written: 12, shared: true, week: null, seat: 'T2', own: false }),
  ).toBe('records written: 12 · shared: yes · week: — · seat: A2 · own: no');
  expect(auditDetailsText({})).toBe('');
});

test('what happened while locked waits, and joins the log in order once the store is open', async () => {
  const { store, setNow } = await memoryStore();
  const { teacher_id } = store.currentTeacher()!;
  store.lock();
  await store.audit({ ...ENTRY, target_id: 'first' });
  setNow('2026-01-17T09:00:00.000Z');
  await store.audit({ ...ENTRY, target_id: 'second' });
  await expect(store.auditLog()).rejects.toThrow();
  expect(targets(await store.readPendingAudit())).toEqual(['first', 'second']);
  await store.unlock(teacher_id, TEST_PIN);
  setNow('2026-01-17T10:00:00.000Z');
  await store.audit({ ...ENTRY, target_id: 'third' });
  expect(await store.readPendingAudit()).toEqual([]);
  expect(targets((await store.dumpAllTables()).auditLog as never)).toHaveLength(3);
  expect(targets(await store.auditLog())).toEqual(['third', 'second', 'first']);
});

test('two windows writing at once neither lose nor double the waiting entries', async () => {
  const { store, name } = await memoryStore();
  const other = secondWindow(name);
  // The same key in both windows: each can then open the rows that the other has sealed.
  await other.adoptUnlock(store.requireDek(), store.currentTeacher()!.teacher_id);
  const locked = secondWindow(name);
  for (const target_id of ['a', 'b']) await locked.audit({ ...ENTRY, target_id });
  // Both unlocked windows may read a and b as waiting and seal them; in the transaction only the
  // first still finds them in the list, and the other leaves its copies out. The d from the locked
  // window may come too late for either and is then moved by the last auditLog().
  await Promise.all([
    store.audit({ ...ENTRY, target_id: 'c' }),
    locked.audit({ ...ENTRY, target_id: 'd' }),
    other.audit({ ...ENTRY, target_id: 'e' }),
    other.auditLog(),
  ]);
  expect(targets(await store.auditLog()).sort()).toEqual(['a', 'b', 'c', 'd', 'e']);
});

test('the log is saved as a spreadsheet', async () => {
  const { store } = await memoryStore();
  await store.audit({ ...ENTRY, at: '2026-01-17T08:00:00.000Z' });
  const [, line] = auditLogCsv(await store.auditLog()).split('\r\n');
  // The seat T2 is written as A2, and the details are quoted, with their own quotes doubled,
  // because their JSON holds commas and quotes.
  expect(line).toBe(
    '2026-01-17T08:00:00.000Z,A2,TEACHER;ADMIN,TEAM_SAVE,class-1,' +
      '"{""level"":""B1"",""children_moved"":2,""new_team"":true}"',
  );
});

test('the spreadsheet has the newest entry first, in whatever order they come', () => {
  const entry = (id: string, hour: string) => ({
    ...ENTRY,
    id,
    target_id: id,
    at: `2026-01-17T${hour}:00:00.000Z`,
  });
  // a and b share a moment, so the greater id goes first: b, a, and then c from an hour earlier.
  const csv = auditLogCsv([entry('c', '08'), entry('a', '09'), entry('b', '09')]);
  const lines = csv.trim().split('\r\n').slice(1);
  expect(lines.map(line => line.split(',')[4])).toEqual(['b', 'a', 'c']);
});

test('entries can be narrowed to one action', async () => {
  const { store } = await memoryStore();
  await store.audit(ENTRY);
  await store.audit({ ...ENTRY, action: 'TEAM_DELETE' });
  const entries = await store.auditLog();
  expect(filterAuditByAction(entries, 'TEAM_SAVE')).toHaveLength(1);
  expect(filterAuditByAction(entries, null)).toEqual(entries);
});

test('CSV files that leave the device are logged with their rows', async () => {
  const event = {
    kind: 'CSV_EXPORT',
    at: '2026-01-17T08:00:00.000Z',
    by_seat: 'T1',
    by_roles: ['ADMIN'],
    include_names: true,
    range: { from: '2026-01-01', to: '2026-01-31' },
    files: [
      { name: 'students.csv', rows: 30 },
      { name: 'attendance.csv', rows: 120 },
    ],
  } as const;
  expect(exportAuditEntry(event)).toEqual({
    at: event.at,
    seat: 'T1',
    roles: ['ADMIN'],
    action: 'EXPORT_CSV',
    target_id: null,
    details: {
      include_names: true,
      from: '2026-01-01',
      to: '2026-01-31',
      rows_students: 30,
      rows_attendance: 120,
    },
  });
  // The hook writes to the shared store, which is locked here, so the entry is found in the
  // waiting list.
  installExportAuditHook();
  await exportAuditHook()!(event);
  expect(await getStore().readPendingAudit()).toMatchObject([exportAuditEntry(event)]);
});
