/*
 * Builds two stores from the same records, lets each load the board, finish a session or edit a
 * child on its own, and then passes bundles between them. The assertions read both stores
 * afterwards, so a change that is lost in either direction shows up. Most cases hang on order:
 * which device acted before the exchange, at which time, and which bundle went first.
 */
import { expect, test } from 'vitest';
import { nextPlacementForm } from '../../rules/assessment/placement/placement-result.ts';
import { buildAssessBoard } from '../../rules/club/assess-board/assess-board.ts';
import { moveToList } from '../../rules/club/assess-board/queue-changes.ts';
import { planFromPreset } from '../../rules/course/plan/plan-from-preset.ts';
import type { LearnerFlag } from '../../rules/model/club-constants.ts';
import type { Store } from '../../store/store.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aChild, aClass, aClub, aSession, marks } from '../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { at } from '../../testing/sync/states.ts';
import { deviceWith } from '../../testing/sync/stored-club.ts';
import {
  changeChild,
  childOf,
  meet,
  place,
  rename,
  send,
  sendListToLaptop,
} from '../../testing/sync/two-devices.ts';
import { loadBoard } from '../assessment/board-data.ts';
import { giveResult } from '../assessment/child-assessments.ts';
import { saveAttendance } from '../club/save-attendance.ts';
import { finishSession } from '../club/sessions.ts';
import { moveChild } from '../club/store-classes.ts';
import { updateSession } from '../club/update-session.ts';

/* The laptop and the phones make the day's lists of whom to read with, and one list holds. */

test.each(['WEEK1_BASELINE', 'ROUTINE'] as const)(
  'on a %s day the phone lists the children as the laptop does',
  async mode => {
    // Spreading the string gives three children with the ids a, b and c, and the codes ZLM-a,
    // ZLM-b and ZLM-c.
    const students = [...'abc'].map(id => aChild({ student_id: id, learner_code: `ZLM-${id}` }));
    const here = marks({ a: 'P', b: 'P', c: 'A' });
    const made = aSession({ mode, attendance_records: here });
    const records = { students, class_sessions: [made] };
    const laptop = await deviceWith(records, at('11:00'));
    const phone = await deviceWith(records, at('11:05'));
    // Loads the board from the device's own store and builds the cards from it, so two calls agree
    // only if the stored records lead to the same list. Apart from the store, the one input that
    // differs is the flag that tells loadBoard it runs on a phone.
    const listOn = async (device: Store) => {
      const isPhone = device === phone;
      const data = await loadBoard(aClub(), null, made.session_date, device, isPhone);
      const { cards } = buildAssessBoard({
        ...data,
        config: aClub().config,
        today: made.session_date,
        week: made.week_number,
        chooseForm: nextPlacementForm,
        deviceLastForm: null,
        teacherNames: new Map(),
        block: { blocks: data.blocks, id: null },
      });
      // Only the child, the slot and the place within the half are compared; other differences
      // between the cards would pass.
      return cards.map(card => [card.student_id, card.slot, card.half, card.half_seat]);
    };
    // The phone places b while the laptop knows nothing of it, so the laptop first loads its board
    // from older records. That list is dropped: what counts is the one it gives once the two have
    // met.
    await place(phone, 'b');
    await listOn(laptop);
    await meet(phone, laptop);
    const list = await listOn(laptop);
    // Child c is marked A and still gets a card, after the two who are marked P.
    expect(list.map(([id]) => id)).toEqual(['a', 'b', 'c']);
    expect(await listOn(phone)).toEqual(list);
  },
);

test.each(['WEEK1_BASELINE', 'ROUTINE'] as const)(
  'a phone that opens the board of a %s session takes back nothing of the laptop’s',
  async mode => {
    // The child is marked P, so there is somebody whom the phone could put on a list when it opens
    // the board.
    const made = aSession({ mode, attendance_records: marks({ 'child-1': 'P' }) });
    const records = { students: [aChild()], class_sessions: [made] };
    const laptop = await deviceWith(records, at('11:00'));
    const phone = await deviceWith(records, at('11:05'));
    const changes = { session_name: 'Market day', ended_at: at('11:00') };
    await updateSession('session-1', stored => ({ ...stored, ...changes }), laptop);
    // The phone still holds the session without the new name and end, and its time is five minutes
    // later. If opening the board counted as an edit of the session, the older copy could win the
    // merge.
    await loadBoard(aClub(), 'session-1', made.session_date, phone, true);

    await meet(phone, laptop);
    const merged = (await laptop.classSessions.get('session-1'))!;
    // The empty queue has to match exactly: the phone's visit must not put child-1 on the list of
    // a session that the laptop has ended.
    expect(merged).toMatchObject({ ...changes, scheduled_assessment_queue: [] });
    expect(await phone.classSessions.get('session-1')).toEqual(merged);
  },
);

test('a phone that opens the board late leaves the lists as an adult has arranged them', async () => {
  const here = marks({ 'child-1': 'P' });
  const club_plan = planFromPreset('week1_baseline', null);
  const made = aSession({ mode: 'WEEK1_BASELINE', attendance_records: here, club_plan });
  const records = { students: [aChild()], class_sessions: [made] };
  const laptop = await deviceWith(records, at('11:00'));
  const phone = await deviceWith(records, at('11:05'));
  // The laptop opens the board first so that the lists are there before the child is moved between
  // them.
  await loadBoard(aClub(), 'session-1', made.session_date, laptop);
  await updateSession('session-1', stored => moveToList(stored, 'child-1', 3), laptop);
  // This copy has not seen the move, so whatever lists the phone makes here are its own, and later
  // than the arranged ones.
  await loadBoard(aClub(), 'session-1', made.session_date, phone, true);

  await meet(phone, laptop);
  for (const device of [laptop, phone]) {
    const { baseline_waves } = (await device.classSessions.get('session-1'))!;
    // Lists are counted from 0, so moving the child to list 3 puts it into the fourth, and it must
    // be gone from the other three.
    expect(baseline_waves?.map(list => list.student_ids)).toEqual([[], [], [], ['child-1']]);
  }
});

test.each(['ROSTER', 'FULL'] as const)(
  'the list that the laptop makes reaches a phone in a %s bundle, and outlasts a later check-in',
  async kind => {
    const made = aSession({ attendance_records: marks({ 'child-1': 'P' }) });
    const students = [aChild(), aChild({ student_id: 'child-2', learner_code: 'ZLM-002' })];
    const records = { students, class_sessions: [made] };
    const laptop = await deviceWith(records, at('11:00'));
    const phone = await deviceWith(records, at('11:05'));
    // Only child-1 is marked at this point, so the laptop's list holds that child alone. It has to
    // reach the phone before the check-in below.
    await loadBoard(aClub(), 'session-1', made.session_date, laptop);
    await send(kind, laptop, phone);
    const known = { sessions: [], students: [] };
    await saveAttendance('session-1', marks({ 'child-2': 'P' }), known, phone);
    await send('RESULTS_SUMMARY', phone, laptop);
    for (const device of [laptop, phone]) {
      const session = (await device.classSessions.get('session-1'))!;
      // By now child-2 is marked P as well, yet the queue stays as the laptop made it. The two
      // attendance records show that the check-in itself did arrive, so the queue is not unchanged
      // merely because nothing was merged.
      expect(session.scheduled_assessment_queue).toEqual(['child-1']);
      expect(session.attendance_records).toHaveLength(2);
    }
  },
);

// Each row gives the phone's change, the fields it must leave on both devices, the phone's time,
// and the device that sends its list first. The two rows differ in both time and direction.
test.each([
  [
    'moved it to another class',
    (phone: Store) =>
      moveChild('club-1', { student_id: 'child-1', team_id: 'second', reason: '' }, phone),
    { team_id: 'second' },
    '10:00',
    'laptop',
  ],
  [
    'corrected its age',
    (phone: Store) => changeChild(phone, child => ({ ...child, age_years: 9 })),
    { age_years: 9 },
    '12:00',
    'phone',
  ],
] as const)(
  'a child who missed an assessment has to catch up, also where a phone has %s',
  async (_, change, changed, time, first) => {
    const queued = aSession({ scheduled_assessment_queue: ['child-1'] });
    const records = {
      students: [aChild({ current_group: 'UGO_A1', team_id: 'first' })],
      teams: ['first', 'second'].map(team_id => aClass({ team_id, name: team_id })),
      class_sessions: [queued],
    };
    const [laptop, phone] = [await deviceWith(records), await deviceWith(records, at(time))];
    // Both devices change the same child before either hears of the other: the phone its class or
    // age, the laptop its flags by ending a session in which the queued child was not assessed.
    await change(phone);
    await finishSession(queued, 'teacher-1', laptop);

    // The transfers are held as functions so that nothing is sent until the order is settled.
    // Reversing in place is harmless because the array is made anew for each row.
    const lists = [() => send('ROSTER', laptop, phone), () => sendListToLaptop(phone, laptop)];
    // One after the other, since the second bundle has to carry what its sender took in from the
    // first.
    for (const sendList of first === 'laptop' ? lists : lists.reverse()) await sendList();
    for (const device of [laptop, phone]) {
      // Neither change may replace the whole child: both devices need the phone's field together
      // with the laptop's flag.
      expect(await childOf(device)).toMatchObject({
        ...changed,
        active_flags: ['FLAG_ABSENT_CATCHUP'],
      });
    }
  },
);

test('a phone that was away when its child missed an assessment says so, too', async () => {
  const run = aPlacementRun('L1', { assessed_on: saturdayOf(1), week_number: 1 });
  // Makes a session that ended at noon UTC on the Saturday of that week, with the given children
  // still in its queue.
  const held = (week: number, scheduled_assessment_queue: string[]) => {
    const ended_at = `${saturdayOf(week)}T12:00:00.000Z`;
    return sessionOfWeek(week, {}, { scheduled_assessment_queue, ended_at });
  };
  const records = { students: [aChild()], class_sessions: [held(1, ['child-1'])] };
  const phone = await deviceWith(records);
  // In the phone's own records the child was queued in week 1 and assessed in week 1, so nothing
  // there calls for a catch-up.
  await giveResult(await phone.assessments.put(run), phone);
  const active_flags: LearnerFlag[] = ['FLAG_ABSENT_CATCHUP'];
  // The laptop starts from the phone's child and assessments and knows two weeks more: in week 2
  // the child was queued without a result, and in week 3 the queue was empty. The flag must
  // survive that later week too.
  const known = {
    students: [{ ...(await childOf(phone)), active_flags }],
    assessments: await phone.assessments.list(),
    class_sessions: [...records.class_sessions, held(2, ['child-1']), held(3, [])],
  };
  const laptop = await deviceWith(known, '2026-01-31T08:00:00.000Z');
  await send('ROSTER', laptop, phone);
  expect(await childOf(phone)).toMatchObject({ active_flags });
});

test('a flag that the board clears undoes no other change to the child', async () => {
  const records = {
    students: [aChild({ active_flags: ['FLAG_ABSENT_CATCHUP'] })],
    class_sessions: [aSession({ scheduled_assessment_queue: ['child-1'] })],
  };
  const laptop = await deviceWith(records, at('11:00'));
  // Only this device has the placement run, which is what lets its board clear the flag.
  const other = await deviceWith({ ...records, assessments: [aPlacementRun('L1')] }, at('11:05'));
  await rename(laptop, 'Adaeze');
  // The flag is cleared at 11:05, after the rename at 11:00, on a copy that still has the old
  // name. Were the clearing stamped like an adult's edit, this copy would be the later one and
  // undo the rename.
  await loadBoard(aClub(), null, '2026-01-17', other);
  expect((await childOf(other)).active_flags).toEqual([]);

  // The copy with the old name travels first, which is the direction that could overwrite the new
  // one. The roster then brings the name back to the other device.
  await send('FULL', other, laptop);
  await send('ROSTER', laptop, other);
  for (const device of [laptop, other]) expect((await childOf(device)).display_name).toBe('Adaeze');
});
