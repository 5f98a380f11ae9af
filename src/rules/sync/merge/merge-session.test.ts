/*
 * Checks that merging two copies of one class session keeps each part from the copy that changed
 * it last, whichever side starts the merge. The tests build a copy per device from a common
 * starting session, either by hand or by replaying timed deeds, and pass both through one helper
 * that also swaps the sides and merges the result again. The first half covers attendance marks
 * with the answers attached to them. The second covers plan and run, the separately dated details,
 * and decisions on moving up.
 */
import { describe, expect, test } from 'vitest';
import { aSession, marks } from '../../../testing/club/club.ts';
import { aPlan } from '../../../testing/course/plans.ts';
import { at, by } from '../../../testing/sync/states.ts';
import { withRunTakenOver } from '../../club/run/run-changes.ts';
import { layMarksOver, markAttendance, markUnmarked } from '../../club/sessions/attendance.ts';
import { isHomePractised, setHomePractised } from '../../club/sessions/home-ticks.ts';
import { stampDetails, stampPlan } from '../../club/sessions/session-changes.ts';
import { buildHuddleSummary } from '../../club/sessions/session-review.ts';
import { returneeStatus, setReturneeMark } from '../../course/buddies/returnees.ts';
import type { ClassSession, PromotionDecision } from '../../model/class-session.ts';
import { mergeSession } from './merge-session.ts';

const STAMP = { now: at('10:00'), device_id: 'phone' };

/** What the two versions become, after checking that both devices get it and that it then stays. */
function merged(a: ClassSession, b: ClassSession): ClassSession {
  const result = mergeSession(a, b);
  // Devices merge in either direction, so swapping the sides must give an equal session; otherwise
  // two devices would keep different results for good.
  expect(mergeSession(b, a)).toEqual(result);
  // Merging the result with a copy that went into it must change nothing, whether that copy stands
  // on the left or the right. Otherwise sessions would go on changing with every exchange.
  expect([mergeSession(result, a), mergeSession(b, result)]).toEqual([result, result]);
  return result;
}

const mark = (id: string, status: 'P' | 'A', time: string) => ({
  ...marks({ [id]: status })[0]!,
  updated_at: at(time),
});

test('keeps the marks and finished blocks of both devices, the later of each', () => {
  const laptop = aSession({
    attendance_records: [mark('uche', 'P', '10:30'), mark('ada', 'P', '10:00')],
    blocks_done: { story: { at: at('10:00'), by: 'T1' } },
    ...by('laptop', '10:30'),
  });
  // The block was finished at 10:00 and taken back at 10:05, so this entry is later than the
  // laptop's plain finish at 10:00 and has to replace it.
  const undone = { at: at('10:00'), by: 'T1', undone_at: at('10:05') } as const;
  const phone = aSession({
    attendance_records: [mark('obi', 'A', '10:10'), mark('ada', 'A', '10:20')],
    blocks_done: { story: undone, game: { at: at('10:10'), by: 'T2' } },
    ...by('phone', '10:20'),
  });
  // The laptop's stamp of 10:30 is the newer, so its updated_at and device stay. For ada the
  // absence at 10:20 replaces the presence at 10:00, and the marks come out sorted by student id,
  // not in the order of either device.
  expect(merged(laptop, phone)).toEqual({
    ...laptop,
    attendance_records: [
      mark('ada', 'A', '10:20'),
      mark('obi', 'A', '10:10'),
      mark('uche', 'P', '10:30'),
    ],
    blocks_done: phone.blocks_done,
  });
  // toEqual treats a key that holds undefined like a missing one, so only this check shows that
  // the merge leaves the key out when neither side has finished a block.
  expect(mergeSession(aSession(), aSession(by('a', '10:00')))).not.toHaveProperty('blocks_done');
});

test('a mark by name counts before a mark for all, and “All present” before “Everyone else absent”', () => {
  const stamp = (now: string) => ({ ...STAMP, now: at(now), sessions: [] });
  const listed = aSession();
  const everyone = (status: 'P' | 'A', now: string) =>
    layMarksOver(listed, markUnmarked(listed, ['ada', 'obi'], status, stamp(now)));
  const laptop = everyone('P', '09:00');
  const corrected = markAttendance(laptop, ['obi'], 'A', stamp('09:02'));
  // One time lies before the laptop's 09:00 and one after it, so the outcome can't come from
  // comparing times. Ada stays present because “All present” wins, and obi stays absent because of
  // the mark by name.
  for (const time of ['08:50', '09:30']) {
    const phone = everyone('A', time);
    const marks = merged(corrected, phone).attendance_records;
    expect(marks.map(({ status }) => status)).toEqual(['P', 'A']);
  }
});

describe.each([
  {
    answer: 'a Home tick',
    give: setHomePractised,
    isGiven: (held: ClassSession) => isHomePractised(held.attendance_records[0]),
  },
  {
    answer: 'an answer about a returnee',
    give: (held: ClassSession, id: string, isBack: boolean, stamp: typeof STAMP) =>
      setReturneeMark(held, id, isBack, [], stamp),
    isGiven: (held: ClassSession) => returneeStatus('ada', held, []).returnee,
  },
])('$answer', ({ give, isGiven }) => {
  type Deed = 'P' | 'A' | 'give' | 'take back';
  // Replays one deed on ada's record. P and A are marks by name, while the other two deeds give or
  // withdraw the answer under test, so each case runs alike for both kinds of answer.
  const act = (held: ClassSession, deed: Deed, time: string) => {
    const stamp = { ...STAMP, now: at(time) };
    return deed === 'P' || deed === 'A'
      ? markAttendance(held, ['ada'], deed, { ...stamp, sessions: [] })
      : give(held, 'ada', deed === 'give', stamp);
  };
  const known = act(aSession(), 'P', '09:00');

  // Columns: the deeds after the answer on the device that gave it, the deeds on the other device,
  // the merged status, and whether the answer still shows.
  test.each<[string, Deed[], Deed[], string, boolean]>([
    ['stays where another device marks the child later', [], ['A', 'P'], 'P', true],
    ['is gone where it was taken back since', ['take back'], ['A', 'P'], 'P', false],
    ['is gone where the mark was changed and put right since', ['A', 'P'], [], 'P', false],
    ['does not show beside a later absence', [], ['A'], 'A', false],
  ])('%s', (_name, onGiven, onOther, status, stays) => {
    const given = act(known, 'give', '09:05');
    // The index becomes the last digit of the minute, so the deeds fall at 09:10, 09:11 and so on,
    // after the answer at 09:05. More than ten deeds would make invalid times.
    const since = onGiven.reduce((held, deed, i) => act(held, deed, `09:1${i}`), given);
    // This side starts from known, not from given, so it marks the child at 09:20 and later
    // without having heard of the answer.
    const other = onOther.reduce((held, deed, i) => act(held, deed, `09:2${i}`), known);
    const both = merged(since, other);
    // The second round merges the stale copy from 09:05 in again: an answer that was taken back
    // must not return with it.
    for (const session of [both, merged(both, given)]) {
      expect(session.attendance_records[0]?.status).toBe(status);
      expect(isGiven(session)).toBe(stays);
    }
  });

  test('takes back no absence that it had not heard of, and comes to light once the child is here', () => {
    // The copy with the answer is stamped 10:30 but still holds the presence from 09:00, so the
    // absence at 10:00 is the later mark and wins.
    const both = merged(act(known, 'A', '10:00'), act(known, 'give', '10:30'));
    expect(both.attendance_records[0]?.status).toBe('A');
    // A third device that knows nothing of the answer marks the child absent and then present at
    // 10:41. The answer shows again only if the earlier merge kept it beside the absence.
    const third = act(act(known, 'A', '10:40'), 'P', '10:41');
    const corrected = merged(both, third);
    expect(corrected.attendance_records[0]?.status).toBe('P');
    expect(isGiven(corrected)).toBe(true);
  });
});

test('a Home tick takes back no absence that was marked by name', () => {
  const stamp = (now: string) => ({ ...STAMP, now, sessions: [] });
  const listed = aSession();
  const everyone = (status: 'P' | 'A', now: string) =>
    layMarksOver(listed, markUnmarked(listed, ['ada'], status, stamp(now)));
  const ticked = setHomePractised(everyone('P', at('09:00')), 'ada', true, stamp(at('09:05')));
  const statusBeside = (other: ClassSession) => merged(ticked, other).attendance_records[0]?.status;
  // A later absence given to everyone left unmarked doesn't override the presence of a child who
  // was ticked, whereas the absence by name in the next check does.
  expect(statusBeside(everyone('A', '2026-01-20T09:10:00.000Z'))).toBe('P');
  expect(statusBeside(markAttendance(listed, ['ada'], 'A', stamp(at('09:10'))))).toBe('A');
});

test('a Home tick and an answer about a returnee, given on two devices, both stay', () => {
  const stamp = (time: string) => ({ ...STAMP, now: at(time) });
  const known = aSession({ attendance_records: [mark('ada', 'P', '09:00')] });
  const laptop = setReturneeMark(known, 'ada', true, [], stamp('10:00'));
  const phone = setHomePractised(known, 'ada', true, stamp('10:30'));
  const [held] = merged(laptop, phone).attendance_records;
  // Each answer is on one side only, so taking the newer record whole would lose the returnee
  // answer from 10:00. The record still carries the later time, 10:30.
  expect(held).toMatchObject({ returnee: true, home_practised: true, updated_at: at('10:30') });
});

test('an answer of an older version comes with its mark, if that is the newer one', () => {
  const known = aSession({ attendance_records: [mark('ada', 'P', '09:00')] });
  const ticked = setHomePractised(known, 'ada', true, { ...STAMP, now: at('09:05') });
  const [tick] = ticked.attendance_records;
  const unticked = { ...tick!, updated_at: at('09:10') };
  // The key is removed, not set to false, as in a record written by a version that doesn't know
  // the field. Being newer, 09:10 against 09:05, its silence counts as no tick.
  delete unticked.home_practised;
  const older = { ...known, attendance_records: [unticked] };
  expect(isHomePractised(merged(ticked, older).attendance_records[0])).toBe(false);
});

/** What an adult does on one device at one time. */
type Deed = (held: ClassSession, now: string, isLaptop: boolean) => Partial<ClassSession>;

const change =
  (changes: Partial<ClassSession>): Deed =>
  () =>
    changes;
/**
 * Goes through stampPlan, so the plan counts as an adult's choice. fillIn returns a bare plan
 * without that step, and the cases below rely on the difference.
 */
const plan =
  (schedule_name: string): Deed =>
  (held, now, isLaptop) =>
    stampPlan(held, { ...held, club_plan: aPlan([], { schedule_name }) }, now, isLaptop);
/**
 * Sets neither from_laptop nor led_by: stampDetails in copyOf adds the one that fits the device.
 */
const start: Deed = (_, now) => ({
  timeline_run: { template: 'CLUB_120', started_at: now, events: [] },
});
/**
 * Needs a copy that already holds a run, so a start has to come before it in the deeds or in the
 * copy they build on.
 */
const turnPage: Deed = ({ timeline_run: run }, now) => ({
  timeline_run: { ...run!, events: [...run!.events, { kind: 'PAUSE', at: now, by_seat: null }] },
});
const takeOver: Deed = (held, now) => withRunTakenOver(held, now, null);
const fillIn: Deed = () => {
  const lesson = { pack: 'SEASON_A', lesson: 'L02', suggested: true } as const;
  return { club_plan: aPlan([], { lessons: { story: lesson } }) };
};
const end: Deed = (_, now) => ({ ended_at: now, ended_by: 'teacher-1' });

type Deeds = Readonly<Record<string, Deed>>;

/** The copy of a device after these deeds, each at its time. */
function copyOf(heard: ClassSession, device: string, deeds: Deeds): ClassSession {
  const isLaptop = device === 'laptop';
  let held = heard;
  // Deeds run in the order they are written, not sorted by time, and each sees the changes of
  // those before it. List them from early to late.
  for (const [time, deed] of Object.entries(deeds)) {
    // A key with a T is a full timestamp and is used as it stands, which lets a deed fall on
    // another day.
    const now = time.includes('T') ? time : at(time);
    const changes = { ...deed(held, now, isLaptop), updated_at: now, updated_by_device: device };
    // stampDetails gets the copy before and after the deed, so it can date the parts that differ.
    // The merge depends on those dates, not just on updated_at.
    held = stampDetails(held, { ...held, ...changes }, now, isLaptop, device);
  }
  return held;
}

/**
 * Both devices start from this session, so whatever a test's deeds leave alone is equal on both
 * sides.
 */
const heard = copyOf(aSession({ created_at: at('07:00') }), 'laptop', { '07:30': plan('heard') });
const EVENING_BEFORE = '2026-01-16T18:00:00.000Z';
const isOf = (device: string) => (device === 'laptop' ? { from_laptop: true } : { led_by: device });

// An undefined plan stands for the default name that aPlan gives, as with filled-in lessons. A
// case without run expects that the merged session has none.
test.each<[string, Deeds, Deeds, { plan: string | undefined; run?: 'laptop' | 'phone' }]>([
  ['the later plan', { '08:00': plan('early') }, { '08:30': plan('late') }, { plan: 'late' }],
  [
    'an adult’s plan before lessons that are filled in later',
    { '09:00': fillIn },
    { '08:00': plan('picked') },
    { plan: 'picked' },
  ],
  ['the filled-in plan before its own earlier copy', { '09:00': fillIn }, {}, { plan: undefined }],
  [
    'the laptop’s run before a phone’s, however late',
    { '10:00': start },
    { '10:10': start, '11:00': turnPage },
    { plan: 'heard', run: 'laptop' },
  ],
  [
    'the laptop’s run before a plan changed on a phone since',
    { '10:00': start },
    { '10:20': plan('phone’s') },
    { plan: 'heard', run: 'laptop' },
  ],
  [
    'a phone’s run where the laptop has none, not even one from before the day',
    { [EVENING_BEFORE]: start },
    { '10:00': start },
    { plan: 'heard', run: 'phone' },
  ],
  [
    'a run rather than a tick or the end on an older copy',
    { '11:00': end, '11:01': change({ session_name: 'Market day' }) },
    { '10:00': start },
    { plan: 'heard', run: 'phone' },
  ],
])('plan and run are %s', (_, onLaptop, onPhone, expected) => {
  const both = merged(copyOf(heard, 'laptop', onLaptop), copyOf(heard, 'phone', onPhone));
  expect(both.club_plan?.schedule_name).toBe(expected.plan ?? aPlan([]).schedule_name);
  if (expected.run) expect(both.timeline_run).toMatchObject(isOf(expected.run));
  else expect(both.timeline_run).toBeUndefined();
});

test('the laptop’s run stands though a phone changes its plan or takes the class over', () => {
  const started = copyOf(heard, 'laptop', { '10:00': start });
  const laptops = copyOf(started, 'laptop', { '10:10': turnPage });
  // Both deeds happen at 10:20, after the laptop's last event at 10:10. Plan and run must still
  // equal the laptop's in full, with nothing mixed in from the phone.
  for (const deed of [plan('phone’s'), takeOver]) {
    const { club_plan, timeline_run } = merged(
      laptops,
      copyOf(started, 'phone', { '10:20': deed }),
    );
    expect({ club_plan, timeline_run }).toEqual({
      club_plan: laptops.club_plan,
      timeline_run: laptops.timeline_run,
    });
  }
});

test('a laptop takes over what a phone has led', () => {
  const phones = copyOf(heard, 'phone', { '10:00': start });
  const laptops = copyOf(phones, 'laptop', { '10:20': takeOver });
  // The phone goes on from its own copy at 10:30, unaware of the takeover at 10:20. The later time
  // doesn't help it, as a run led by the laptop is compared before any time.
  const further = copyOf(phones, 'phone', { '10:30': turnPage });
  expect(merged(laptops, further).timeline_run).toEqual(laptops.timeline_run);
});

/**
 * The merge orders buddy plans by the saved_at inside them, so the time given here should match
 * that of the deed.
 */
const pairs = (id: string, time: string) => ({ groups: [], with_a3: [id], saved_at: at(time) });

test.each<[string, Deeds, Deeds, Partial<ClassSession>]>([
  [
    'the name of one device and the queue, the end and the buddies of the other',
    { '09:00': change({ session_name: 'Market day' }), '09:10': change({ assessment_day: true }) },
    {
      '08:30': change({ scheduled_assessment_queue: ['ada'] }),
      '09:30': change({ buddy_plan: pairs('obi', '09:30') }),
      '11:45': end,
    },
    {
      session_name: 'Market day',
      assessment_day: true,
      scheduled_assessment_queue: ['ada'],
      buddy_plan: pairs('obi', '09:30'),
      ended_at: at('11:45'),
    },
  ],
  ['the later end', { '11:45': end }, { '11:50': end }, { ended_at: at('11:50') }],
  [
    'the later name, whatever was planned or queued since',
    { '09:00': change({ session_name: 'Open day' }) },
    { '08:00': change({ session_name: 'Old name' }), '10:00': plan('late') },
    { session_name: 'Open day' },
  ],
  [
    'the later queue with its lists',
    { '09:20': change({ scheduled_assessment_queue: ['obi'], baseline_waves: [] }) },
    { '09:00': change({ scheduled_assessment_queue: ['ada'] }) },
    { scheduled_assessment_queue: ['obi'], baseline_waves: [] },
  ],
  [
    'the names of the adults whom a plan from the other device seats',
    { '09:00': change({ session_name: 'Open day' }) },
    {
      '08:00': change({
        club_plan: aPlan([], { adults: { T3: 'teacher-9' } }),
        adult_names: [{ teacher_id: 'teacher-9', name: 'Chidi' }],
        planned_at: at('08:00'),
      }),
    },
    { session_name: 'Open day', adult_names: [{ teacher_id: 'teacher-9', name: 'Chidi' }] },
  ],
])('a session has %s', (_, onLaptop, onPhone, expected) => {
  const both = merged(copyOf(heard, 'laptop', onLaptop), copyOf(heard, 'phone', onPhone));
  // Only the listed fields are compared, but arrays must match in full, so a queue blended from
  // both devices would fail.
  expect(both).toMatchObject(expected);
});

test('the moves up that were decided on two devices stay, the later for each child', () => {
  type Moves = Record<string, [PromotionDecision['decision'], string]>;
  const reviewed = (moves: Moves): Deed => {
    const decisions = Object.entries(moves).map(([student_id, [decision, time]]) => {
      const row = { student_id, kind: 'WATCH', assessment_id: null } as const;
      return { ...row, decision, decided_at: at(time) };
    });
    const basis = { top: { error: [], accent: [] }, newRoteIds: [], parityPassed: true };
    // The summary is built from the copy as it is when the deed runs, so the deed has to be a
    // function of held and not a fixed change.
    return held => ({ huddle_summary: buildHuddleSummary(held, basis, decisions) });
  };
  const phone = copyOf(heard, 'phone', {
    '11:40': reviewed({ obi: ['APPROVED', '11:30'], ada: ['APPROVED', '11:40'] }),
  });
  const laptop = copyOf(heard, 'laptop', { '11:45': reviewed({ obi: ['REJECTED', '11:45'] }) });
  // Obi's rejection at 11:45 replaces the approval at 11:30, so only ada is promoted. Decisions
  // are sorted by time, which puts ada's from 11:40 first.
  expect(merged(phone, laptop).huddle_summary).toMatchObject({
    promotion_decisions: [
      { student_id: 'ada', decision: 'APPROVED' },
      { student_id: 'obi', decision: 'REJECTED' },
    ],
    promoted_student_ids: ['ada'],
  });
  // This copy is newer than the phone's but holds no summary. A part that one side lacks comes
  // from the other, so ending the class doesn't wipe the decisions.
  const ended = copyOf(heard, 'laptop', { '11:50': end });
  expect(merged(phone, ended)).toMatchObject({
    ended_at: at('11:50'),
    huddle_summary: phone.huddle_summary,
  });
});
