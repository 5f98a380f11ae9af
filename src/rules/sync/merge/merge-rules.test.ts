import { describe, expect, test } from 'vitest';
import { aNote } from '../../../testing/assessment/class-notes.ts';
import { aPlacementRun } from '../../../testing/assessment/placement-runs.ts';
import { aChild, aClass, aClub, aSession, marks } from '../../../testing/club/club.ts';
import { aBlockType, aPlan } from '../../../testing/course/plans.ts';
import { at, by, SAMPLE_RECORDS } from '../../../testing/sync/states.ts';
import { putBackResult, removeResult } from '../../assessment/placement/removed-results.ts';
import { withoutRun, withRunTakenOver } from '../../club/run/run-changes.ts';
import { layMarksOver, markAttendance, markUnmarked } from '../../club/sessions/attendance.ts';
import { isHomePractised, setHomePractised } from '../../club/sessions/home-ticks.ts';
import { stampDetails, stampPlan } from '../../club/sessions/session-changes.ts';
import { buildHuddleSummary } from '../../club/sessions/session-review.ts';
import { returneeStatus, setReturneeMark } from '../../course/buddies/returnees.ts';
import { hasFallenOut } from '../../model/check-in.ts';
import type { ClassSession, PromotionDecision } from '../../model/class-session.ts';
import type { Cohort } from '../../model/club-config.ts';
import { editBankBook, setBookRetired } from '../../stories/bank/book-entry.ts';
import { stripMarks } from '../bundle/bundled-results.ts';
import { mergeCohort } from './merge-cohort.ts';
import { mergeSession } from './merge-session.ts';
import type { MergeRule } from './merge-table.ts';
import { pickNewer } from './pick-newer.ts';
import {
  mergeBook,
  mergePlan,
  mergeTeam,
  pickAssessment,
  pickNote,
  pickStudent,
} from './record-rules.ts';
import { stampSettings } from './settings-stamps.ts';

type Decision = PromotionDecision['decision'];

const STAMP = { now: at('10:00'), device_id: 'phone' };

/** What the two versions become, after checking that both devices get it and that it then stays. */
function merged<T>(rule: MergeRule<T>, a: T, b: T): T {
  const result = rule(a, b);
  expect(rule(b, a)).toEqual(result);
  expect([rule(result, a), rule(b, result)]).toEqual([result, result]);
  return result;
}

test.each([
  ['the later time', by('b', '10:00'), by('a', '10:01')],
  ['the later time in another zone', { updated_at: '2026-01-17T11:00:00+02:00' }, by('a', '10:00')],
  ['then the larger device', by('a', '10:00'), by('b', '10:00')],
  ['the device where a time is unreadable', by('a', '10:00'), { ...by('b', ''), updated_at: '?' }],
  ['then the larger text', { name: 'Ant' }, { name: 'Bee' }],
])('of two versions wins %s', (_name, loser, winner) => {
  expect(merged(pickNewer, aClass(loser), aClass(winner))).toEqual(aClass(winner));
});

test.each([
  ['level', { current_level: 'L2', last_assessed_at: at('10:00') }],
  ['first class', { team_id: 'class-1' }],
] as const)('a %s that was worked out wins over the copy with the same stamps', (_name, fields) => {
  expect(merged(pickStudent, aChild(), aChild(fields))).toEqual(aChild(fields));
});

test('with equal stamps the later level and the first class both stay, from either copy', () => {
  const seating = {
    current_group: 'UGO_A1',
    group_assigned_at: at('09:00'),
    team_id: 'class-1',
  } as const;
  const level = { current_level: 'L2', last_assessed_at: at('10:00') } as const;
  const seated = aChild({ ...seating, current_level: 'L1', last_assessed_at: at('09:00') });
  expect(merged(pickStudent, seated, aChild(level))).toEqual(aChild({ ...seating, ...level }));
});

test('a child that an adult took out of its class stays out', () => {
  const seated = aChild({ team_id: 'class-1', ...by('laptop', '09:00') });
  const out = aChild({ team_id: null, ...by('laptop', '10:00') });
  expect(merged(pickStudent, seated, out)).toEqual(out);
});

test.each([
  ['as it was', {}],
  ['with a later change', by('phone', '11:00')],
])('the groups before a move by hand outlast a copy from an older version, %s', (_, stamps) => {
  const until = at('09:00');
  const moved = aChild({
    ...{ current_group: 'UGO_A2', group_assigned_at: until, team_id: 'class-2' },
    earlier_groups: [{ group: 'UGO_A1', team_id: 'class-1', since: at('08:00'), until }],
    ...by('laptop', '09:00'),
  });
  const { earlier_groups, ...passedOn } = moved;
  const result = merged(pickStudent, moved, { ...passedOn, ...stamps });
  expect(result).toEqual({ ...moved, ...stamps });
});

test('a class renamed on a device that has not heard of its new level keeps that level', () => {
  const earlier_levels = [{ level: 'B1', until: at('09:00') }] as const;
  const moved = aClass({ level: 'B2', earlier_levels, ...by('laptop', '09:00') });
  const renamed = { name: 'Kites', ...by('phone', '11:00') };
  expect(merged(mergeTeam, moved, aClass({ level: 'B1', ...renamed }))).toEqual({
    ...moved,
    ...renamed,
  });
});

test('the last day of a class’s old level stays known, whatever its other copy lacks', () => {
  const former = { level: 'B1', until: at('09:00') } as const;
  const unheard = aClass({ level: 'B2', earlier_levels: [former] });
  const [older, known] = ['2026-01-10', '2026-01-17'].map(last_day =>
    aClass({ level: 'B2', earlier_levels: [{ ...former, last_day }] }),
  );
  for (const other of [unheard, older!]) expect(merged(mergeTeam, known!, other)).toBe(known);
});

test('a class that two devices made was there from the first time on, though renamed on the later one', () => {
  const made = aClass({ created_at: at('09:00') });
  const again = { ...made, created_at: at('11:00') };
  const renamed = { ...again, name: 'Kites', ...by('phone', '11:30') };
  expect(merged(mergeTeam, made, again)).toEqual(made);
  expect(merged(mergeTeam, made, renamed)).toEqual({ ...renamed, created_at: made.created_at });
});

test('a class deleted on one device stays deleted, though renamed later on another', () => {
  const deleted = aClass({ deleted_at: at('09:00'), ...by('laptop', '09:00') });
  expect(merged(mergeTeam, deleted, aClass({ name: 'Kites', ...by('phone', '11:00') }))).toBe(
    deleted,
  );
});

test.each([
  ['PENDING_REVIEW', 'SUPERSEDED'],
  ['SUPERSEDED', 'APPROVED'],
  ['PENDING_REVIEW', 'OVERRIDDEN'],
] as const)(
  'a plan that a device still holds as %s is %s, however late that copy',
  (late, holds) => {
    const plan = SAMPLE_RECORDS.next_step_plans;
    const decided = { ...plan, decision: holds, ...by('laptop', '09:00') };
    expect(merged(mergePlan, decided, { ...plan, decision: late, ...by('phone', '11:00') })).toBe(
      decided,
    );
  },
);

test('a book taken out of lending stays out, and its title stays corrected, whichever came first', () => {
  const book = SAMPLE_RECORDS.bank_books;
  const on = (device_id: string, now: string) => ({ id: '', cohort_id: 'club-1', device_id, now });
  const entry = { title: 'The Goat', level_color: book.level_color, copies: 9 };
  for (const [retiredAt, editedAt] of [
    [at('10:00'), at('10:10')],
    [at('10:10'), at('10:00')],
  ] as const) {
    const retired = setBookRetired(book, true, on('laptop', retiredAt));
    const edited = editBankBook(book, entry, [], [], on('phone', editedAt));
    if (!edited.ok) throw new Error(edited.errors.join());
    expect(merged(mergeBook, retired, edited.book)).toMatchObject({ ...entry, retired: true });
  }
});

describe('an assessment and its summary copy', () => {
  const full = aPlacementRun('L1', by('phone', '10:00'));
  const summary = { ...full, has_marks: false, subtasks: stripMarks(full.subtasks) };
  const overridden = { form_override_reason: 'Seen before', ...by('laptop', '11:00') };

  test('the marks stay, also under a later change to the copy', () => {
    expect(merged(pickAssessment, full, summary)).toBe(full);
    expect(merged(pickAssessment, full, { ...summary, ...overridden })).toEqual({
      ...full,
      ...overridden,
    });
  });

  test('marks that no longer fit the later scores are not given back', () => {
    const subtasks = stripMarks(aPlacementRun('L0').subtasks);
    const rescored = { ...summary, ...overridden, subtasks };
    expect(merged(pickAssessment, full, rescored)).toBe(rescored);
  });
});

test('a result that was taken out stays out under later edits, until an adult puts it back', () => {
  const known = aPlacementRun('L3', by('laptop', '10:00'));
  const removed = { ...removeResult(known, at('10:10'))!, ...by('laptop', '10:10') };
  const edited = { ...known, form_override_reason: 'Seen before', ...by('phone', '10:20') };
  const held = merged(pickAssessment, removed, edited);
  const { status, corrected_at } = removed;
  expect(held).toEqual({ ...edited, status, corrected_at });

  // By a clock that is behind.
  const back = { ...putBackResult(held, at('08:00'))!, ...by('laptop', '10:21') };
  expect(merged(pickAssessment, held, back)).toEqual(back);
  expect(merged(pickAssessment, removed, back).status).toBe('COMPLETED');
});

test('a class note that was taken out stays out, whatever a phone does with it later', () => {
  const note = aNote(by('phone', '10:00'));
  const removed = { ...note, removed_at: at('10:10'), ...by('laptop', '10:10') };
  const changed = { ...note, note: 'Adds “uh”', ...by('phone', '10:20') };
  expect(merged(pickNote, removed, changed)).toEqual({ ...changed, removed_at: at('10:10') });
});

describe('a session', () => {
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
    const undone = { at: at('10:00'), by: 'T1', undone_at: at('10:05') } as const;
    const phone = aSession({
      attendance_records: [mark('obi', 'A', '10:10'), mark('ada', 'A', '10:20')],
      blocks_done: { story: undone, game: { at: at('10:10'), by: 'T2' } },
      ...by('phone', '10:20'),
    });
    expect(merged(mergeSession, laptop, phone)).toEqual({
      ...laptop,
      attendance_records: [
        mark('ada', 'A', '10:20'),
        mark('obi', 'A', '10:10'),
        mark('uche', 'P', '10:30'),
      ],
      blocks_done: phone.blocks_done,
    });
    expect(mergeSession(aSession(), aSession(by('a', '10:00')))).not.toHaveProperty('blocks_done');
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
    const act = (held: ClassSession, deed: Deed, time: string) => {
      const stamp = { ...STAMP, now: at(time) };
      return deed === 'P' || deed === 'A'
        ? markAttendance(held, ['ada'], deed, { ...stamp, sessions: [] })
        : give(held, 'ada', deed === 'give', stamp);
    };
    const known = act(aSession(), 'P', '09:00');

    test.each<[string, Deed[], Deed[], string, boolean]>([
      ['stays where another device marks the child later', [], ['A', 'P'], 'P', true],
      ['is gone where it was taken back since', ['take back'], ['A', 'P'], 'P', false],
      ['is gone where the mark was changed and put right since', ['A', 'P'], [], 'P', false],
      ['does not show beside a later absence', [], ['A'], 'A', false],
    ])('%s', (_name, onGiven, onOther, status, stays) => {
      const given = act(known, 'give', '09:05');
      const since = onGiven.reduce((held, deed, i) => act(held, deed, `09:1${i}`), given);
      const other = onOther.reduce((held, deed, i) => act(held, deed, `09:2${i}`), known);
      const both = merged(mergeSession, since, other);
      for (const session of [both, merged(mergeSession, both, given)]) {
        expect(session.attendance_records[0]?.status).toBe(status);
        expect(isGiven(session)).toBe(stays);
      }
    });

    test('takes back no absence that it had not heard of, and comes to light once the child is here', () => {
      const both = merged(mergeSession, act(known, 'A', '10:00'), act(known, 'give', '10:30'));
      expect(both.attendance_records[0]?.status).toBe('A');
      const third = act(act(known, 'A', '10:40'), 'P', '10:41');
      const corrected = merged(mergeSession, both, third);
      expect(corrected.attendance_records[0]?.status).toBe('P');
      expect(isGiven(corrected)).toBe(true);
    });
  });

  test('whoever gives a Home tick to a child of "All present" has seen it, whatever others had marked before', () => {
    const stamp = (now: string) => ({ ...STAMP, now, sessions: [] });
    const listed = aSession();
    const everyone = (status: 'P' | 'A', now: string) =>
      layMarksOver(listed, markUnmarked(listed, ['ada'], status, stamp(now)));
    const ticked = setHomePractised(everyone('P', at('09:00')), 'ada', true, stamp(at('09:05')));
    const statusBeside = (other: ClassSession) =>
      merged(mergeSession, ticked, other).attendance_records[0]?.status;
    expect(statusBeside(everyone('A', '2026-01-20T09:10:00.000Z'))).toBe('P');
    expect(statusBeside(markAttendance(listed, ['ada'], 'A', stamp(at('09:02'))))).toBe('P');
    expect(statusBeside(markAttendance(listed, ['ada'], 'A', stamp(at('09:10'))))).toBe('A');
  });

  test('a club day doesn’t fall out where a phone that had not heard of “All present” marks everyone else absent', () => {
    const stamp = (now: string) => ({ ...STAMP, now: at(now), sessions: [] });
    const listed = aSession();
    const everyone = (status: 'P' | 'A', now: string) =>
      layMarksOver(listed, markUnmarked(listed, ['ada', 'obi'], status, stamp(now)));
    const laptop = everyone('P', '09:00');
    const corrected = markAttendance(laptop, ['obi'], 'A', stamp('09:02'));
    for (const time of ['08:50', '09:30']) {
      const phone = everyone('A', time);
      expect(hasFallenOut(phone)).toBe(true);
      expect(hasFallenOut(merged(mergeSession, laptop, phone))).toBe(false);
      const marks = merged(mergeSession, corrected, phone).attendance_records;
      expect(marks.map(({ status }) => status)).toEqual(['P', 'A']);
    }
  });

  test('a Home tick and an answer about a returnee, given on two devices, both stay', () => {
    const stamp = (time: string) => ({ ...STAMP, now: at(time) });
    const known = aSession({ attendance_records: [mark('ada', 'P', '09:00')] });
    const laptop = setReturneeMark(known, 'ada', true, [], stamp('10:00'));
    const phone = setHomePractised(known, 'ada', true, stamp('10:30'));
    const [held] = merged(mergeSession, laptop, phone).attendance_records;
    expect(held).toMatchObject({ returnee: true, home_practised: true, updated_at: at('10:30') });
  });

  test('an answer of an older version comes with its mark, if that is the newer one', () => {
    const known = aSession({ attendance_records: [mark('ada', 'P', '09:00')] });
    const ticked = setHomePractised(known, 'ada', true, { ...STAMP, now: at('09:05') });
    const [tick] = ticked.attendance_records;
    const unticked = { ...tick!, updated_at: at('09:10') };
    delete unticked.home_practised;
    const older = { ...known, attendance_records: [unticked] };
    expect(isHomePractised(merged(mergeSession, ticked, older).attendance_records[0])).toBe(false);
  });

  test('a plan that the planner filled in gives way to what an adult had planned elsewhere', () => {
    const listed = aSession({ created_at: at('07:00') });
    const filledIn = stampDetails(listed, { ...listed, club_plan: aPlan([]) }, at('09:00'));
    const club_plan = aPlan([], { schedule_name: 'Market day' });
    const stamp = { ...STAMP, now: at('08:00') };
    const planned = stampPlan(listed, { ...listed, club_plan }, stamp);
    const adults = stampDetails(listed, planned, stamp.now);
    expect(merged(mergeSession, filledIn, adults).club_plan).toEqual(club_plan);
  });

  test.each([
    ['whose details are older', { details_at: at('09:00'), session_name: 'Old name' }],
    ['that is still as it was made', {}],
    ['that was made by a clock a year ahead', { created_at: '2027-01-17T08:00:00.000Z' }],
  ])('keeps its review when a child is ticked later on a copy %s', (_name, copy) => {
    const laptop = aSession({
      ended_at: at('11:45'),
      details_at: at('11:45'),
      ...by('laptop', '11:45'),
    });
    const ticked = { attendance_records: [mark('ada', 'P', '11:50')], ...by('phone', '11:50') };
    expect(merged(mergeSession, laptop, aSession({ ...copy, ...ticked }))).toEqual({
      ...laptop,
      ...ticked,
    });
  });

  test.each([
    ['before', '11:30'],
    ['after', '11:50'],
  ])('keeps its review and the buddies that a phone saved %s it', (_name, time) => {
    const morning = aSession({
      buddy_plan: { groups: [], with_a3: ['ada'], saved_at: at('09:00') },
      details_at: at('09:00'),
    });
    const saved = (changes: object, device: string, time: string) =>
      stampDetails(morning, { ...morning, ...changes, ...by(device, time) }, at(time));
    const ended = {
      ended_at: at('11:45'),
      buddy_review: { decision: 'KEEP', at: at('11:45'), seat: 'T1' },
    };
    const paired = {
      buddy_plan: { groups: [], with_a3: ['obi'], saved_at: at(time) },
      buddy_trial: { rating: 'MOSTLY', at: at(time), seat: 'T3' },
    };
    expect(
      merged(mergeSession, saved(ended, 'laptop', '11:45'), saved(paired, 'phone', time)),
    ).toMatchObject({ ...ended, ...paired });
  });

  test('keeps its plan and its end when a phone that knows neither changes it later', () => {
    const morning = aSession({ details_at: at('08:00') });
    const saved = (changes: object, device: string, time: string) =>
      stampDetails(morning, { ...morning, ...changes, ...by(device, time) }, at(time));
    const plan = { blocks: [], lessons: { g: { pack: 'SEASON_A', lesson: 'L04' } } };
    const taught = { club_plan: plan, ended_at: at('11:45'), ended_by: 'teacher-1' };
    const laptop = saved(taught, 'laptop', '11:45');
    const phone = saved({ session_name: 'Market day' }, 'phone', '12:10');
    expect(merged(mergeSession, laptop, phone)).toMatchObject({
      ...taught,
      session_name: 'Market day',
    });
    const planned = saved({ club_plan: { blocks: [] } }, 'phone', '12:20');
    expect(merged(mergeSession, laptop, planned)).toMatchObject(taught);
    const named = saved({ session_name: 'Open day', assessment_day: true }, 'laptop', '09:00');
    const adult_names = [{ teacher_id: 'teacher-9', name: 'Chidi' }];
    const seated = { club_plan: aPlan([], { adults: { T3: 'teacher-9' } }), adult_names };
    expect(merged(mergeSession, named, saved(seated, 'phone', '12:20'))).toMatchObject({
      session_name: 'Open day',
      assessment_day: true,
      ...seated,
    });
    const { teacher_roles: roles } = morning;
    const T1 = { ...roles.T1, teacher_id: 'teacher-9' };
    const endedBy = saved({ ...taught, teacher_roles: { ...roles, T1 } }, 'phone', '12:20');
    expect(merged(mergeSession, named, endedBy)).toMatchObject({
      ...taught,
      session_name: 'Open day',
    });
    const running = { club_plan: plan, timeline_run: { started_at: at('10:00') } };
    const onScreen = saved(running, 'laptop', '10:00');
    expect(merged(mergeSession, onScreen, planned)).toMatchObject(running);

    const cleared = stampDetails(onScreen, withoutRun(onScreen), at('10:05'));
    const renamed = { ...onScreen, session_name: 'Market day', details_at: at('10:10') };
    const both = merged(mergeSession, cleared, renamed);
    expect(both).toMatchObject({ club_plan: plan, session_name: 'Market day' });
    expect(both).not.toHaveProperty('timeline_run');
  });

  test('takes a later name from an older version, which notes no day, but not one from before a later plan', () => {
    const here = { ...aSession(), ...by('laptop', '09:00') };
    const named = stampDetails(here, { ...here, session_name: 'Open day' }, at('09:00'));
    const older = { details_at: at('09:30'), ...by('phone', '09:30') };
    const renamed = aSession({ session_name: 'Market day', ...older });
    expect(merged(mergeSession, named, renamed).session_name).toBe('Market day');
    const planned = aSession({ club_plan: aPlan([]), plan_at: at('09:30'), ...older });
    expect(merged(mergeSession, named, planned).session_name).toBe('Open day');

    // The laptop's run stays beside the stamp of the phone's later plan.
    const run = { template: 'CLUB_120', started_at: at('10:00'), events: [] };
    const running = stampDetails(here, { ...here, timeline_run: run }, at('10:00'));
    const replanned = stampDetails(here, { ...here, club_plan: aPlan([]) }, at('10:05'), false);
    const both = merged(mergeSession, running, replanned);
    expect(merged(mergeSession, named, both).session_name).toBe('Open day');
  });

  test('goes by the laptop’s run and adults, whatever a phone turned to, planned or ended since', () => {
    const run = { template: 'CLUB_120', started_at: at('10:00'), events: [] };
    const saved = (held: ClassSession, changes: object, time: string, isLaptop: boolean) =>
      stampDetails(held, { ...held, ...changes }, at(time), isLaptop);
    const heard = aSession({ club_plan: aPlan([]) });
    const started = saved(heard, { timeline_run: run }, '10:00', true);
    const withoutA3 = saved(
      started,
      { assessment_day: true, club_plan: aPlan([], { adults: { T3: null } }) },
      '10:05',
      true,
    );
    const turned = {
      timeline_run: { ...started.timeline_run, events: [{ kind: 'PAUSE', at: at('10:30') }] },
    };
    const phones = saved(started, turned, '10:30', false);
    const ended = saved(phones, { ended_at: at('11:45'), ended_by: 'teacher-2' }, '11:45', false);
    const { club_plan, timeline_run } = withoutA3;
    expect(merged(mergeSession, withoutA3, phones)).toMatchObject({
      club_plan,
      timeline_run,
      assessment_day: true,
    });
    expect(merged(mergeSession, withoutA3, ended)).toMatchObject({
      club_plan,
      timeline_run,
      ended_at: at('11:45'),
      ended_by: 'teacher-2',
    });
    const own = saved(
      aSession(),
      { timeline_run: { ...run, started_at: at('10:20') } },
      '10:20',
      false,
    );
    expect(merged(mergeSession, withoutA3, own)).toMatchObject({ club_plan, timeline_run });

    // A phone cleared the timeline, which the laptop's next change outdid.
    const cleared = stampDetails(started, withoutRun(started), at('10:03'), false);
    const onward = merged(mergeSession, withoutA3, cleared);
    const ahead = saved(onward, turned, '10:50', false);
    expect(merged(mergeSession, onward, ahead)).toMatchObject({ club_plan, timeline_run });
  });

  test('goes by the phone that leads the class where there is no laptop, until another one takes it over', () => {
    const plan = aPlan([]);
    const run = { template: 'CLUB_120', started_at: at('10:00'), events: [] };
    const saved = (held: ClassSession, changes: object, time: string, phone: string) =>
      stampDetails(held, { ...held, ...changes }, at(time), false, phone);
    const turnedTo = (held: ClassSession, time: string, phone: string) => {
      const events = [...held.timeline_run!.events, { kind: 'PAUSE', at: at(time) }];
      return saved(held, { timeline_run: { ...held.timeline_run, events } }, time, phone);
    };
    const started = saved(aSession(), { timeline_run: run }, '10:00', 'first');
    const led = turnedTo(started, '10:20', 'first');
    const ahead = turnedTo(started, '10:30', 'second');
    const { timeline_run } = led;
    expect(merged(mergeSession, led, ahead)).toMatchObject({ timeline_run });
    const ended = saved(ahead, { ended_at: at('11:45') }, '11:45', 'second');
    expect(merged(mergeSession, led, ended)).toMatchObject({ timeline_run, ended_at: at('11:45') });

    const seat = null;
    const taken = withRunTakenOver(ahead, plan, { now: at('10:40'), seat, device_id: 'second' });
    const goesOn = turnedTo(saved(ahead, taken, '10:40', 'second'), '10:50', 'second');
    expect(merged(mergeSession, led, goesOn).timeline_run).toEqual(goesOn.timeline_run);
    expect(merged(mergeSession, turnedTo(goesOn, '11:00', 'first'), goesOn).timeline_run).toEqual(
      goesOn.timeline_run,
    );
  });

  test('leaves the laptop’s run where a phone that took the class over by mistake has cleared its own', () => {
    const heard = aSession({ club_plan: aPlan([]) });
    const timeline_run = { template: 'CLUB_120', started_at: at('10:00'), events: [] };
    const laptops = stampDetails(heard, { ...heard, timeline_run }, at('10:00'));
    const now = at('10:10');
    const taken = withRunTakenOver(heard, aPlan([]), { now, seat: null, device_id: 'phone' });
    const phones = stampDetails(heard, taken, now, false, 'phone');
    const cleared = stampDetails(phones, withoutRun(phones), at('10:11'), false, 'phone');
    expect(merged(mergeSession, laptops, cleared)).toMatchObject({ timeline_run });
    expect(merged(mergeSession, laptops, cleared).taken_over).toBeUndefined();
    expect(merged(mergeSession, phones, cleared).timeline_run).toBeUndefined();
  });

  test('keeps what was put right on a laptop without big screen, unless that was at home while a phone led the class', () => {
    const heard = aSession({ club_plan: aPlan([]) });
    const now = at('10:10');
    const taken = withRunTakenOver(heard, aPlan([]), { now, seat: null, device_id: 'phone' });
    const phones = stampDetails(heard, taken, now, false, 'phone');
    const { taken_over, timeline_run } = phones;
    const end = (held: ClassSession) =>
      stampDetails(held, { ...held, ended_at: at('11:45') }, at('11:45'));
    const ended = end({ ...heard, on_laptop: true });
    const club_plan = aPlan([], { adults: { T3: null } });
    const corrected = stampDetails(ended, { ...ended, club_plan }, at('12:00'));
    expect(merged(mergeSession, corrected, phones)).toMatchObject({ club_plan, taken_over });
    expect(merged(mergeSession, end(heard), phones)).toMatchObject({ timeline_run });
  });

  test.each([
    ['before the day', '2026-01-16T18:00:00.000Z'],
    ['before the class', at('09:50')],
    ['without having heard of the class’s run', at('10:25')],
  ])('takes nothing from pages that a helper’s phone has looked at %s', (_, started_at) => {
    const heard = aSession({ club_plan: aPlan([]), ...by('first', '08:00') });
    const run = { template: 'CLUB_120', started_at, events: [], looks_ahead: true } as const;
    const saved = (held: ClassSession, changes: object, now: string, phone: string) => ({
      ...stampDetails(held, { ...held, ...changes }, now, false, phone),
      updated_at: now,
      updated_by_device: phone,
    });
    const ahead = saved(heard, { timeline_run: run }, started_at, 'second');
    const turned = { ...run, events: [{ kind: 'PAUSE', at: at('10:40') }] };
    const further = saved(ahead, { timeline_run: turned }, at('10:40'), 'second');
    const cleared = saved(further, withoutRun(further), at('10:45'), 'second');
    const club_plan = aPlan([], { adults: { T3: null } });
    const planned = saved(heard, { club_plan }, '2026-01-16T17:00:00.000Z', 'first');
    const started = { timeline_run: { ...run, started_at: at('10:00'), looks_ahead: undefined } };
    const led = saved(planned, started, at('10:00'), 'first');
    for (const helpers of [ahead, further, cleared]) {
      for (const { timeline_run } of [planned, led]) {
        const classes = timeline_run ? led : planned;
        const both = merged(mergeSession, classes, helpers);
        expect([both.club_plan, both.timeline_run]).toEqual([club_plan, timeline_run]);
      }
    }

    const plan = aPlan([]);
    const basis = { now: at('10:50'), seat: null, device_id: 'second' };
    const taken = saved(further, withRunTakenOver(further, plan, basis), at('10:50'), 'second');
    expect(merged(mergeSession, led, taken).timeline_run).toEqual(taken.timeline_run);
  });

  test('keeps what the laptop planned and ended without the big screen, though a phone turned pages', () => {
    const run = { template: 'CLUB_120', started_at: at('10:00'), events: [] };
    const heard = aSession({ club_plan: aPlan([]) });
    const turned = { ...heard, timeline_run: { ...run, looks_ahead: true } as const };
    const phones = stampDetails(heard, turned, at('10:00'), false, 'phone');
    const club_plan = aPlan([], { adults: { T3: null } });
    const planned = stampDetails(heard, { ...heard, club_plan }, at('09:50'));
    const held = { ...planned, on_laptop: true, ended_at: at('11:45') } as const;
    const laptops = stampDetails(planned, held, at('11:45'));
    expect(merged(mergeSession, laptops, phones)).toMatchObject({
      club_plan,
      ended_at: at('11:45'),
    });
  });

  test('keeps the plan by which the laptop held the day, though a phone with an older one ends it later', () => {
    const heard = stampDetails(aSession(), aSession({ club_plan: aPlan([]) }), at('08:00'));
    const club_plan = aPlan([], { adults: { T3: null } });
    const planned = stampDetails(heard, { ...heard, club_plan }, at('08:30'));
    const laptops = stampDetails(planned, { ...planned, ended_at: at('11:45') }, at('11:45'));
    const phones = stampDetails(heard, { ...heard, ended_at: at('11:50') }, at('11:50'), false);
    expect(merged(mergeSession, laptops, phones)).toMatchObject({
      club_plan,
      ended_at: at('11:50'),
    });
  });

  test('keeps the moves up that were decided on two devices, the later for each child', () => {
    const reviewed = (device: string, time: string, moves: Record<string, [Decision, string]>) => {
      const decisions = Object.entries(moves).map(([student_id, [decision, time]]) => {
        const row = { student_id, kind: 'WATCH', assessment_id: null } as const;
        return { ...row, decision, decided_at: at(time) };
      });
      const basis = { top: { error: [], accent: [] }, newRoteIds: [], parityPassed: true };
      const made = aSession(by(device, time));
      const huddle_summary = buildHuddleSummary(made, basis, decisions);
      return { ...made, huddle_summary, details_at: at(time) };
    };
    const phone = reviewed('phone', '11:40', {
      obi: ['APPROVED', '11:30'],
      ada: ['APPROVED', '11:40'],
    });
    const laptop = reviewed('laptop', '11:45', { obi: ['REJECTED', '11:45'] });
    const ended = aSession({ ended_at: at('11:50'), details_at: at('11:50'), ...by('b', '11:50') });
    expect(merged(mergeSession, phone, ended)).toEqual({
      ...ended,
      huddle_summary: phone.huddle_summary,
    });
    expect(merged(mergeSession, phone, laptop).huddle_summary).toMatchObject({
      promotion_decisions: [
        { student_id: 'ada', decision: 'APPROVED' },
        { student_id: 'obi', decision: 'REJECTED' },
      ],
      promoted_student_ids: ['ada'],
    });

    // The phone had its list before the laptop named the session.
    const morning = aSession();
    const named = stampDetails(morning, { ...morning, session_name: 'Market day' }, at('11:20'));
    const { huddle_summary } = phone;
    const decided = stampDetails(morning, { ...morning, huddle_summary }, at('11:40'));
    expect(merged(mergeSession, named, { ...decided, ...by('phone', '11:40') })).toMatchObject({
      session_name: 'Market day',
      huddle_summary,
    });
  });

  test('keeps the queue that was filled later, where no adult has changed one', () => {
    const early = aSession({ scheduled_assessment_queue: ['obi'], queue_filled_at: at('09:00') });
    const late = aSession({ scheduled_assessment_queue: ['ada'], queue_filled_at: at('09:20') });
    expect(merged(mergeSession, early, late)).toEqual(late);
  });

  test.each([['ada'], ['zara']])(
    'keeps %s, whom a phone with an older version has queued: that moves only the stamp of the details',
    asked => {
      const queue_at = at('09:00');
      const laptop = aSession({ scheduled_assessment_queue: ['obi'], queue_at });
      const phone = aSession({
        scheduled_assessment_queue: [asked],
        queue_at,
        details_at: at('09:30'),
      });
      expect(merged(mergeSession, laptop, phone)).toEqual(phone);
    },
  );
});

describe('the club record', () => {
  const clubWith = (config: object, fields = {}) =>
    aClub({ config: { ...aClub().config, ...config }, ...fields });
  const review = (status: string, time: string) => ({ status, at: at(time) });

  test('is the newer one, with what either device gave out, edited or reviewed', () => {
    const drumming = aBlockType({ updated_at: at('09:00') });
    const bingo = { name: 'Lotto', updated_at: at('10:00') };
    const laptop = clubWith(
      {
        club_block_types: { custom: [drumming] },
        club_game_types: { games: { BINGO_3X3: bingo } },
        story_reviews: {
          rain: review('REJECTED', '10:00'),
          constructor: review('APPROVED', '10:00'),
        },
      },
      { home_ref_max: 12, last_learner_code: 'ZLM-012', ...by('laptop', '10:00') },
    );
    const phone = clubWith(
      {
        auto_lock_min: 5,
        club_game_types: { games: { BINGO_3X3: { name: 'Old' }, STAND_UP: { name: 'Up' }, X: {} } },
        story_reviews: { rain: review('APPROVED', '09:00'), goat: review('APPROVED', '09:00') },
      },
      { home_ref_max: 9, last_learner_code: 'ZLM-009', ...by('phone', '11:00') },
    );
    expect(merged(mergeCohort, laptop, phone)).toEqual(
      clubWith(
        {
          auto_lock_min: 5,
          club_block_types: { custom: [drumming] },
          club_game_types: { games: { BINGO_3X3: bingo, STAND_UP: { name: 'Up' } } },
          story_reviews: { ...phone.config.story_reviews, ...laptop.config.story_reviews },
        },
        { home_ref_max: 12, last_learner_code: 'ZLM-012', ...by('phone', '11:00') },
      ),
    );
  });

  test('has each setting, and each template, as it was changed last', () => {
    const template = (id: string, time: string, fields = {}) => ({
      template_id: id,
      updated_at: at(time),
      ...fields,
    });
    const before = clubWith({ club_schedule_templates: [template('old', '08:00')] });
    const change = (club: Cohort, device: string, time: string) =>
      stampSettings(before, { ...club, ...by(device, time) }, at(time));
    const deleted = template('old', '10:00', { deleted_at: at('10:00') });
    const laptop = change(
      clubWith(
        { fluency_ref_cwpm: 60, club_schedule_templates: [deleted, template('rain', '10:00')] },
        { name: 'Sunrise' },
      ),
      'laptop',
      '10:00',
    );
    const phone = change(
      clubWith({ ...before.config, auto_lock_min: 5, hesitation_bar: false }),
      'phone',
      '11:00',
    );
    expect(merged(mergeCohort, laptop, phone)).toMatchObject({
      name: 'Sunrise',
      config: {
        fluency_ref_cwpm: 60,
        auto_lock_min: 5,
        hesitation_bar: false,
        club_schedule_templates: [deleted, template('rain', '10:00')],
      },
      ...by('phone', '11:00'),
    });
  });

  test.each([
    ['are missing', undefined],
    ['are no map', ['rain']],
    ['hold no review', { rain: null }],
    ['hold one without a time', { rain: { status: 'APPROVED' } }],
    ['approve in the same moment', { rain: review('APPROVED', '10:00') }],
  ])('keeps a rejection against a newer record whose reviews %s', (_name, story_reviews) => {
    const rejected = { rain: review('REJECTED', '10:00') };
    const newer = clubWith({ story_reviews }, by('phone', '11:00'));
    const { config } = merged(mergeCohort, clubWith({ story_reviews: rejected }), newer);
    expect(config.story_reviews).toEqual(rejected);
  });
});
