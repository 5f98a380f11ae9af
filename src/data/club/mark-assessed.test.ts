/*
 * Checks how a stored result bears on a child's attendance that day. A result can turn a missing
 * or earlier absent mark into present, but not one an adult set later by name. The cases run on
 * one device, then with the mark and the result on two devices that are merged.
 */
import { expect, test } from 'vitest';
import { markUnmarked } from '../../rules/club/sessions/attendance.ts';
import { type AttendanceStatus, attendanceOfWeek } from '../../rules/model/attendance-weeks.ts';
import type { AttendanceRecord } from '../../rules/model/class-session.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aSkillCheck } from '../../testing/assessment/skill-checks.ts';
import { aChild, aClub, aSession, marks } from '../../testing/club/club.ts';
import { damageRow } from '../../testing/damage.ts';
import { at } from '../../testing/sync/states.ts';
import { deviceWith, merge } from '../../testing/sync/stored-club.ts';
import { giveResult } from '../assessment/child-assessments.ts';
import { storeFinishedCheck } from '../assessment/skill-check-results.ts';
import { buildBundle } from '../sync/bundles.ts';
import { saveAttendance } from './save-attendance.ts';

const students = ['ada', 'obi'].map(student_id => aChild({ student_id, learner_code: student_id }));
const { session_date } = aSession();

/**
 * Only ada is handed over as unmarked, so this gives her alone a mark, made at 10:30 by the button
 * for all the others and not by name.
 */
const everyoneElse = (status: AttendanceStatus) =>
  markUnmarked(aSession(), ['ada'], status, {
    sessions: [],
    now: at('10:30'),
    device_id: 'laptop',
  });

// A case without `marked` expects no mark for ada at all: a result alone does not start a
// check-in, and one from another day counts for nothing. In the Home case the record was touched
// at 11:00 but its status is older, and the time of the status decides.
test.each<{ name: string; before: AttendanceRecord[]; day?: string; marked?: AttendanceStatus }>([
  { name: 'a late child is here', before: marks({ obi: 'P' }), marked: 'P' },
  {
    name: 'a child who came after "Everyone else absent" is here',
    before: [...marks({ obi: 'P' }), ...everyoneElse('A')],
    marked: 'P',
  },
  {
    name: 'a child who was marked absent by name before is here',
    before: marks({ obi: 'P', ada: 'A' }),
    marked: 'P',
  },
  {
    name: 'a child who was marked absent before, by a clock ten minutes ahead, is here',
    before: marks({ obi: 'P', ada: 'A' }).map(mark => ({ ...mark, updated_at: at('09:15') })),
    marked: 'P',
  },
  {
    name: "an adult's later mark stays",
    before: marks({ obi: 'P', ada: 'A' }).map(mark => ({ ...mark, updated_at: at('11:00') })),
    marked: 'A',
  },
  {
    name: 'no later Home tick of another device keeps a child away who was marked absent before',
    before: marks({ obi: 'P', ada: 'A' }).map(mark => ({
      ...mark,
      updated_at: at('11:00'),
      changed_at: { status: mark.updated_at, home_practised: at('11:00') },
    })),
    marked: 'P',
  },
  { name: 'check-in comes first', before: [] },
  { name: 'a new child whom only a phone knows is no check-in', before: marks({ new: 'P' }) },
  { name: 'another day says nothing', before: marks({ obi: 'P' }), day: '2026-01-20' },
])('after a result: $name', async ({ before, marked, day = session_date }) => {
  const session = aSession({ attendance_records: before });
  const store = await deviceWith({ students, class_sessions: [session] });
  const run = aPlacementRun('L1', { student_id: 'ada', assessed_on: day });
  // The run is stored first, and `giveResult` works from the stored record.
  await giveResult(await store.assessments.put(run), store);
  expect(attendanceOfWeek(await store.classSessions.list()).get('ada')).toBe(marked);
});

test('a late child who went straight to a skill check is here', async () => {
  const session = aSession({ attendance_records: marks({ obi: 'P', ada: 'A' }) });
  const store = await deviceWith({ students, class_sessions: [session] });
  const parts = { subtest1_letters: { attempted: 10, correct: 7 } };
  // This way does not pass through `giveResult`, so it has to mark the child present by itself.
  await storeFinishedCheck(aSkillCheck({ student_id: 'ada', parts }), null, store);
  expect(attendanceOfWeek(await store.classSessions.list()).get('ada')).toBe('P');
});

test('a child is here who was marked absent before the clock was put back, and assessed since', async () => {
  // By the stamps alone the mark, at 11:00, is later than the result of 10:05 and would stay. But
  // the device's clock stands at 10:06, so a mark from 11:00 can't really have come after the
  // result.
  const absent = marks({ obi: 'P', ada: 'A' }).map(mark => ({ ...mark, updated_at: at('11:00') }));
  const class_sessions = [aSession({ attendance_records: absent })];
  const store = await deviceWith({ students, class_sessions }, at('10:06'));
  const run = aPlacementRun('L1', { student_id: 'ada', completed_at: at('10:05') });
  await giveResult(await store.assessments.put(run), store);
  expect(attendanceOfWeek(await store.classSessions.list()).get('ada')).toBe('P');
});

test("a result is stored, and does not look lost, where a session can't be read", async () => {
  const store = await deviceWith({ students, class_sessions: [aSession()] });
  await damageRow(store, 'classSessions');
  const run = aPlacementRun('L1', { student_id: 'ada' });
  // Bringing the attendance up to date fails on the damaged session, yet the call must not reject:
  // the child still gets its level.
  const child = await giveResult(await store.assessments.put(run), store);
  expect(child).toMatchObject({ current_level: 'L1' });
});

// The first case leaves out `marked` and so expects A. An absence set by name at 11:00 holds
// against the result, while one from the button gives way to it.
test.each([
  {
    by: 'name later',
    absent: marks({ ada: 'A' }).map(mark => ({ ...mark, updated_at: at('11:00') })),
  },
  { by: '"Everyone else absent"', absent: everyoneElse('A'), marked: 'P' },
])(
  'a child marked on the laptop by $by and assessed on a phone',
  async ({ absent, marked = 'A' }) => {
    // Both devices start with only obi marked. The absence is saved on the laptop alone, so the
    // phone gives its result without knowing of it.
    const session = aSession({ attendance_records: marks({ obi: 'P' }) });
    const records = { students, class_sessions: [session] };
    const laptop = await deviceWith(records, at('11:00'));
    const phone = await deviceWith(records, at('11:30'));
    await saveAttendance('session-1', absent, { sessions: [session], students }, laptop);
    const run = aPlacementRun('L1', { student_id: 'ada', assessed_on: session_date });
    await giveResult(await phone.assessments.put(run), phone);

    // Only here do the two meet, so the laptop has to weigh its own mark against a result that
    // arrives in a bundle.
    await merge(laptop, await buildBundle(aClub(), 'RESULTS_SUMMARY', null, phone));
    expect(attendanceOfWeek(await laptop.classSessions.list()).get('ada')).toBe(marked);
  },
);
