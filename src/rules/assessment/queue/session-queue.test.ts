/*
 * Checks how a session's queue is filled, topped up and shown as rows, and how queued children who
 * were missed get flagged afterwards. The filling tests share twelve present children and compare
 * by `toBe`, because getting the very same session back tells the caller that there is nothing to
 * write. The status tests share four runs of one child, and the row test reuses the finished one.
 * Variations are spread into new objects, so the shared fixtures stay as they are from test to
 * test.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aChild, aClub, aSession, marks } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { DEFAULT_WAVE_WINDOWS } from '../big/assessment-windows.ts';
import { nextPlacementForm } from '../placement/placement-result.ts';
import { absentCatchUpChanges } from './absent-catch-up.ts';
import {
  fillSessionQueue,
  type QueueRecords,
  queueStatusOf,
  sessionQueueRows,
  topUpQueue,
} from './session-queue.ts';

const { config } = aClub();
/**
 * The numbers run from 10 to 21, all two digits wide, so sorting by learner code in
 * `presentChildren` keeps the order of this array. With 1 to 12, "child-10" would sort before
 * "child-2" and the slices below would no longer match.
 */
const ids = Array.from({ length: 12 }, (_, i) => `child-${10 + i}`);
const students = ids.map(id => aChild({ student_id: id, learner_code: id }));
const records: QueueRecords = { students, assessments: [], device: { last_form_used: null } };
const everybody = marks(Object.fromEntries(ids.map(id => [id, 'P'])));
const checkedIn = aSession({ week_number: 12, attendance_records: everybody });

test('the queue is filled after check-in and then stays as it is', () => {
  const filled = fillSessionQueue(checkedIn, records, config);
  expect(filled.scheduled_assessment_queue).toEqual(ids.slice(0, 10));
  // The stored queue is no longer empty, so the function returns before it picks again. A second
  // pick could reorder children whom adults are already working through.
  expect(fillSessionQueue(filled, records, config)).toBe(filled);
});

const assessed = ids.map(id =>
  aPlacement({ assessment_id: id, student_id: id, week_number: 12, assessed_on: '2026-03-27' }),
);
/**
 * Week 12 falls into a round under these windows, while the plain `config` has none open then.
 */
const withRounds: ClubConfig = { ...config, wave_windows: DEFAULT_WAVE_WINDOWS };

// The cases leave at different points. No check-in and an ended session stop at the first guard,
// an open round stops before the pick, and with everybody assessed the pick does run but comes
// back empty.
test.each<[reason: string, session: ClassSession, input: QueueRecords, club: ClubConfig]>([
  ['nobody has checked in', aSession(), records, config],
  ['everybody was assessed this week', checkedIn, { ...records, assessments: assessed }, config],
  ['a big-assessment round is open', checkedIn, records, withRounds],
  ['the session has ended', { ...checkedIn, ended_at: '2026-03-28T12:00:00Z' }, records, config],
])('a session is left untouched when %s', (_, session, input, club) => {
  expect(fillSessionQueue(session, input, club)).toBe(session);
});

test('the session of week 1 gets four lists for its adults', () => {
  // The week-1 branch returns before `currentWave` is asked, so the windows in `withRounds` don't
  // hold these lists back.
  const session: ClassSession = { ...checkedIn, week_number: 1, mode: 'WEEK1_BASELINE' };
  const filled = fillSessionQueue(session, records, withRounds);
  expect(filled.baseline_waves?.map(list => list.student_ids.length)).toEqual([4, 3, 3, 2]);
  expect(filled.baseline_waves?.[0]).not.toHaveProperty('weight');
  expect(filled.scheduled_assessment_queue).toEqual(ids);
  // This holds only if `withLatecomers` hands back the stored array itself when nobody is new,
  // since the check is `lists === stored`. An equal copy would cause a write on every call.
  expect(fillSessionQueue(filled, records, withRounds)).toBe(filled);
});

test('two adults share the children of week 1 between them, each in one half', () => {
  const session: ClassSession = { ...checkedIn, week_number: 1, mode: 'WEEK1_BASELINE' };
  const filled = fillSessionQueue(session, records, config, '2_ADULTS');
  expect(filled.baseline_waves).toEqual([
    { wave: 1, seat: 'T1', student_ids: ids.slice(0, 6) },
    { wave: 2, seat: 'T2', student_ids: ids.slice(6) },
  ]);
});

test('in week 1 whoever comes late gets a place on a list, and nobody changes lists', () => {
  const present = (some: readonly string[]) => marks(Object.fromEntries(some.map(id => [id, 'P'])));
  // Only three children are there when the lists are first made. The other nine count as
  // latecomers on the next call.
  const early = aSession({
    week_number: 1,
    mode: 'WEEK1_BASELINE',
    attendance_records: present(ids.slice(0, 3)),
  });
  const opened = fillSessionQueue(early, records, config);
  // The last child already has a placement in week 1 and so needs no place: 12 present less 1
  // leaves 11, spread as 2 + 3 + 3 + 3.
  const assessments = [aPlacement({ student_id: ids[11]!, week_number: 1 })];
  const everyoneCame = { ...opened, attendance_records: present(ids) };
  const filled = fillSessionQueue(everyoneCame, { ...records, assessments }, config);
  const lists = filled.baseline_waves!.map(list => list.student_ids);
  expect(lists.map(list => list.length)).toEqual([2, 3, 3, 3]);
  // The first three children still head the lists they were given before the others came.
  expect(lists.slice(0, 3).map(list => list[0])).toEqual(ids.slice(0, 3));
  expect([...lists.flat()].sort()).toEqual(ids.slice(0, 11));
  expect(filled.scheduled_assessment_queue).toEqual(lists.flat());
  expect(fillSessionQueue(filled, { ...records, assessments }, config)).toBe(filled);

  // Nine children are without a place here, yet the check for `ended_at` comes before the week-1
  // branch, so an ended session takes no latecomers.
  const ended = { ...everyoneCame, ended_at: '2026-01-10T12:00:00Z' };
  expect(fillSessionQueue(ended, records, config)).toBe(ended);
});

/**
 * The defaults place a run in the session and week that the status test asks about. Each case then
 * overrides just the field that should change the outcome.
 */
const run = (fields: Parameters<typeof aPlacement>[0]) =>
  aPlacement({ class_session_id: 'session-1', week_number: 12, ...fields });
const started = (time: string) => `2026-03-28T${time}:00.000Z`;
const done = run({ assessment_id: 'done', form_id: 'WAVE_B', started_at: started('09:00') });
/**
 * `assessed_on` lies weeks before the session day, and one case below also moves the run to week
 * 11. It still counts as open, because open runs are not filtered by week or session.
 */
const open = run({
  assessment_id: 'open',
  status: 'IN_PROGRESS',
  assessed_on: '2026-03-01',
  started_at: started('09:10'),
});
const saidNo = run({
  assessment_id: 'no',
  status: 'ABORTED_NO_ASSENT',
  started_at: started('09:20'),
});
const left = run({
  assessment_id: 'left',
  status: 'ABANDONED',
  started_at: started('09:30'),
  result: null,
});

test.each([
  { runs: [done, open, left], status: 'DONE', shown: 'done' },
  { runs: [open, left], status: 'IN_PROGRESS', shown: 'open' },
  { runs: [{ ...open, week_number: 11 }], status: 'IN_PROGRESS', shown: 'open' },
  { runs: [saidNo, left], status: 'STOPPED', shown: 'left' },
  { runs: [saidNo], status: 'SAID_NO', shown: 'no' },
  { runs: [{ ...left, class_session_id: 'another' }], status: 'TODO', shown: null },
  { runs: [{ ...done, week_number: 11 }], status: 'TODO', shown: null },
  { runs: [{ ...done, is_irr_practice: true }], status: 'TODO', shown: null },
])('a child stands at $status by the run $shown', ({ runs, status, shown }) => {
  const day = { week: 12, date: '2026-03-28', sessionId: 'session-1' };
  const found = queueStatusOf(aChild(), day, runs);
  expect(found).toMatchObject({ status, assessment_id: shown });
});

test('an assessment made today leaves the tiers and waiting days of the session as they were', () => {
  const [first, second, third] = ids as [string, string, string];
  // From 14 February to 28 March 2026 is 14 + 28 = 42 days, the wait expected below. Counting
  // today's run would make it 0.
  const earlier = run({ student_id: first, week_number: 6, assessed_on: '2026-02-14' });
  const today = { ...done, student_id: first, assessed_on: '2026-03-28' };
  const result = sessionQueueRows({
    session: {
      ...checkedIn,
      session_date: '2026-03-28',
      scheduled_assessment_queue: [second, first, 'unknown', third, second],
    },
    students: students.map(child => ({ ...child, active: child.student_id !== third })),
    assessments: [earlier, today],
    config,
    chooseForm: nextPlacementForm,
    deviceLastForm: 'FORM_A',
  });
  expect(result?.preview).toBe(false);
  // The forms alternate from the device's last one. After FORM_A the first waiting child gets
  // FORM_B. The finished child keeps the form of its run and doesn't advance the sequence, so the
  // next waiting child gets FORM_A.
  expect(result?.rows.map(row => [row.student.student_id, row.status, row.form_id])).toEqual([
    [second, 'TODO', 'FORM_B'],
    [first, 'DONE', 'WAVE_B'],
    [third, 'TODO', 'FORM_A'],
  ]);
  expect(result?.rows[1]).toMatchObject({ tier: 'DUE', days_since_last: 42 });
  // `queueRows` treats queued children as active only while it works out their tiers. The row
  // carries the real record, so a child who became inactive after the queue was stored stays
  // visible as such.
  expect(result?.rows[2]?.student.active).toBe(false);
});

test('before the queue is filled its rows are a preview', () => {
  const options = { ...records, config, chooseForm: nextPlacementForm, deviceLastForm: null };
  const result = sessionQueueRows({ ...options, session: checkedIn });
  expect([result?.preview, result?.rows.length]).toEqual([true, 10]);
  expect(sessionQueueRows({ ...options, session: { ...checkedIn, mode: 'WEEK1_BASELINE' } })).toBe(
    null,
  );
});

test('a refill keeps who has begun and fills the free places', () => {
  const stored = ['a', 'b', 'c', 'b'];
  const isKept = (id: string) => id !== 'a';
  // "a" is dropped and the double "b" counts once, which leaves 2 of 4 places. "c" is already in,
  // so "d" and "e" take them and "f" is left out.
  expect(topUpQueue(stored, isKept, ['c', 'd', 'e', 'f'], 4)).toEqual(['b', 'c', 'd', 'e']);
  // Two kept children exceed the capacity of 1. Nobody who is kept is pushed out, and the free
  // places stop at 0 instead of going negative.
  expect(topUpQueue(stored, isKept, ['d'], 1)).toEqual(['b', 'c']);
});

test('a queued child who was not assessed since is marked to catch up, and cleared afterwards', () => {
  const child = (student_id: string, isMarked = false) =>
    aChild({
      student_id,
      active_flags: isMarked
        ? ['FLAG_PROMOTION_WATCH', 'FLAG_ABSENT_CATCHUP']
        : ['FLAG_PROMOTION_WATCH'],
    });
  // Every child carries a second flag, so the expected lists also prove that setting or clearing
  // the catch-up flag leaves other flags alone.
  const children = [
    child('missed'),
    child('never assessed'),
    child('still missed', true),
    child('assessed since', true),
    child('sheet typed in today', true),
    child('not queued'),
    // Only their record tells of results that another device holds.
    { ...child('elsewhere'), last_assessed_at: `${saturdayOf(5)}T10:20:00.000Z` },
    { ...child('earlier'), last_assessed_at: `${saturdayOf(4)}T10:20:00.000Z` },
  ];
  const queue = [
    'missed',
    'never assessed',
    'still missed',
    'assessed since',
    'sheet typed in today',
    'elsewhere',
    'earlier',
  ];
  const ended_at = `${saturdayOf(5)}T12:00:00.000Z`;
  const sessions = [
    sessionOfWeek(5, {}, { ended_at, scheduled_assessment_queue: queue }),
    // Still running: its children have yet to come.
    sessionOfWeek(6, {}, { scheduled_assessment_queue: ['sheet typed in today', 'not queued'] }),
  ];
  // The session that ended is that of week 5. A result from week 3 is too old to count, while one
  // from week 5 itself or from week 6 clears the mark.
  const assessments = [
    aPlacement({ student_id: 'missed', week_number: 3 }),
    aPlacement({ student_id: 'assessed since', week_number: 6 }),
    aPlacement({ student_id: 'sheet typed in today', week_number: 5 }),
  ];
  // Only children whose flags change are listed, each with the whole new list. "still missed" is
  // marked already and "elsewhere" was assessed on the session's day, so both are absent. "not
  // queued" stands only in the queue of the running session.
  expect([...absentCatchUpChanges(children, sessions, assessments)]).toEqual([
    ['missed', ['FLAG_PROMOTION_WATCH', 'FLAG_ABSENT_CATCHUP']],
    ['never assessed', ['FLAG_PROMOTION_WATCH', 'FLAG_ABSENT_CATCHUP']],
    ['assessed since', ['FLAG_PROMOTION_WATCH']],
    ['sheet typed in today', ['FLAG_PROMOTION_WATCH']],
    ['earlier', ['FLAG_PROMOTION_WATCH', 'FLAG_ABSENT_CATCHUP']],
  ]);
});
