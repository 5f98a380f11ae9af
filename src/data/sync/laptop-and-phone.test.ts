import { describe, expect, onTestFinished, test, vi } from 'vitest';
import { WAVE_FORM_ROTATIONS } from '../../rules/assessment/big/form-rotation.ts';
import { completeTriggers, waitingTriggers } from '../../rules/assessment/notes/triggers.ts';
import { overridePlacementGroup } from '../../rules/assessment/placement/assessment-record.ts';
import { latestRealByStudent } from '../../rules/assessment/placement/latest-results.ts';
import { assessedElsewhereOn } from '../../rules/assessment/placement/newest-result.ts';
import { finishedAt } from '../../rules/assessment/placement/removed-results.ts';
import { lastFormsRead } from '../../rules/assessment/placement/used-forms.ts';
import { pendingPlanOf } from '../../rules/assessment/skill/next-step-plans.ts';
import { approvePlan, overridePlan } from '../../rules/assessment/skill/plan-decisions.ts';
import { reviewSoundsFromSkillChecks } from '../../rules/assessment/skill/review-sounds.ts';
import { nextSkillCheckForm } from '../../rules/assessment/skill/skill-check-choice.ts';
import { SKILL_CHECK_PARTS } from '../../rules/assessment/skill/skill-enums.ts';
import { nominationsOf } from '../../rules/club/assess-board/nominations.ts';
import { moveToList } from '../../rules/club/assess-board/queue-changes.ts';
import { emptyStudentDraft } from '../../rules/club/children/student-draft.ts';
import type { ClubClasses } from '../../rules/club/classes/class-change.ts';
import {
  teamOfStudent,
  trackOfStudent,
  waitingForClass,
  withGroupsOfToday,
} from '../../rules/club/classes/team-members.ts';
import { assessmentBand, placementSuggestions } from '../../rules/club/classes/team-placement.ts';
import { moveUpToCheck, openMoveUps } from '../../rules/club/figures/club-figures.ts';
import { moveUpAdvice } from '../../rules/club/move-up/move-up-advice.ts';
import { moveUpLines } from '../../rules/club/move-up/move-up-lines.ts';
import { rosterMoveUpMarks } from '../../rules/club/move-up/move-up-marks.ts';
import { recomputeAbsenceStreaks } from '../../rules/club/sessions/attendance.ts';
import { SPLIT_BASE_4_TRACKS } from '../../rules/club/sessions/seat-layouts.ts';
import { planFromPreset } from '../../rules/course/plan/plan-from-preset.ts';
import { JOLLY_GROUPS } from '../../rules/course/words/phonemes.ts';
import { autoMergeable } from '../../rules/devices/packs/auto-merge.ts';
import { absenceFollowUps } from '../../rules/model/attendance-weeks.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { LearnerFlag, PlacementLevel } from '../../rules/model/club-constants.ts';
import { bandOfLevel } from '../../rules/model/levels.ts';
import type { Student } from '../../rules/model/student.ts';
import { isLiveTeam } from '../../rules/model/team.ts';
import { GROUP_CODE_OF_TRACK, type Track, trackOfGroupCode } from '../../rules/model/tracks.ts';
import type { BundleKind } from '../../rules/sync/bundle/sync-bundle.ts';
import { withCatchUp } from '../../rules/sync/merge/record-rules.ts';
import type { Store } from '../../store/store.ts';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { aNote, anAttempt } from '../../testing/assessment/class-notes.ts';
import {
  anOpenPlacement,
  aPlacementRun,
  finishPlacement,
} from '../../testing/assessment/placement-runs.ts';
import { aSkillCheck } from '../../testing/assessment/skill-checks.ts';
import { aChild, aClass, aClub, aSession, marks } from '../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { at } from '../../testing/sync/states.ts';
import { deviceWith, merge } from '../../testing/sync/stored-club.ts';
import { loadBoard } from '../assessment/board-data.ts';
import {
  correctResult,
  giveGroupOfResult,
  giveResult,
  storeAssessment,
} from '../assessment/child-assessments.ts';
import { refreshMasteryWatch } from '../assessment/mastery-watch.ts';
import { loadAssessmentHubData } from '../assessment/queue-data.ts';
import { correctSkillCheck, storeFinishedCheck } from '../assessment/skill-check-results.ts';
import { loadPlansAboutSounds } from '../assessment/skill-records.ts';
import { loadSoundData } from '../assessment/sound-data.ts';
import { saveWaveFormSequence } from '../assessment/wave-form-sequence.ts';
import { type ClassOutcome, readClubClasses } from '../club/club-classes.ts';
import { deleteSession } from '../club/delete-session.ts';
import { loadEarlierMarks } from '../club/earlier-marks.ts';
import { saveMoveUpDecision, takeBackApproval } from '../club/move-up-decision.ts';
import { addStudent } from '../club/new-student.ts';
import { saveAttendance } from '../club/save-attendance.ts';
import { finishSession } from '../club/sessions.ts';
import { moveChild, placeChildren, saveClass } from '../club/store-classes.ts';
import { deleteStudent, updateStudent } from '../club/students.ts';
import { ensureTeams } from '../club/teams.ts';
import { updateSession } from '../club/update-session.ts';
import { cancelCheck, deleteClassNotes, takeOutNote } from '../devices/class-notes.ts';
import { loadTeacherPhoneData } from '../devices/teacher-phone-data.ts';
import { loadClub } from '../load-club.ts';
import { deleteQuizAttempt } from '../planning/quiz-attempts.ts';
import { previewMerge } from './apply-merge.ts';
import { buildBundle } from './bundles.ts';
import { loadCohortState } from './cohort-state.ts';
import { tablesToSend } from './phones/unsent-results.ts';

/* Both devices begin a Saturday with the same records and meet again only after class. */

const childOf = async (store: Store) => (await store.students.get('child-1'))!;

async function send(kind: BundleKind, from: Store, to: Store): Promise<void> {
  await merge(to, await buildBundle(aClub(), kind, null, from));
}

function rename(store: Store, display_name: string) {
  return updateStudent('child-1', child => ({ ...child, display_name }), store);
}

async function place(store: Store, student_id = 'child-1'): Promise<void> {
  await giveResult(await store.assessments.put(aPlacementRun('L1', { student_id })), store);
}

test.each(['WEEK1_BASELINE', 'ROUTINE'] as const)(
  "a phone that opens the board of a %s session leaves the laptop's changes to it",
  async mode => {
    const made = aSession({ mode, attendance_records: marks({ 'child-1': 'P' }) });
    const records = { students: [aChild()], class_sessions: [made] };
    const laptop = await deviceWith(records, at('11:00'));
    const phone = await deviceWith(records, at('11:05'));
    const changes = { session_name: 'Market day', ended_at: at('11:00') };
    await updateSession('session-1', stored => ({ ...stored, ...changes }), laptop);
    const { sessions } = await loadBoard(aClub(), 'session-1', made.session_date, phone);

    await merge(laptop, await buildBundle(aClub(), 'RESULTS_SUMMARY', null, phone));
    await merge(phone, await buildBundle(aClub(), 'ROSTER', null, laptop));
    const merged = (await laptop.classSessions.get('session-1'))!;
    expect(merged).toMatchObject({ ...changes, scheduled_assessment_queue: ['child-1'] });
    expect(merged.baseline_waves).toEqual(sessions[0]!.baseline_waves);
    expect(await phone.classSessions.get('session-1')).toEqual(merged);
  },
);

test.each(['ROSTER', 'FULL'] as const)(
  'the queue that the laptop fills under the old stamp travels in a %s bundle, and outlasts a later check-in',
  async kind => {
    const made = aSession({ attendance_records: marks({ 'child-1': 'P' }) });
    const students = [aChild(), aChild({ student_id: 'child-2', learner_code: 'ZLM-002' })];
    const records = { students, class_sessions: [made] };
    const laptop = await deviceWith(records, at('11:00'));
    const phone = await deviceWith(records, at('11:05'));
    await loadBoard(aClub(), 'session-1', made.session_date, laptop);
    await send(kind, laptop, phone);
    const known = { sessions: [], students: [] };
    await saveAttendance('session-1', marks({ 'child-2': 'P' }), known, phone);
    await send('RESULTS_SUMMARY', phone, laptop);
    for (const device of [laptop, phone]) {
      const session = (await device.classSessions.get('session-1'))!;
      expect(session.scheduled_assessment_queue).toEqual(['child-1']);
      expect(session.attendance_records).toHaveLength(2);
    }
  },
);

test('a session that the laptop doesn’t know yet comes without the pages that an adult has looked at on the phone', async () => {
  const template = 'CLUB_120';
  const timeline_run = {
    template,
    started_at: at('09:00'),
    events: [],
    looks_ahead: true,
  } as const;
  const phone = await deviceWith({ class_sessions: [aSession({ timeline_run })] });
  const laptop = await deviceWith();
  await send('RESULTS_SUMMARY', phone, laptop);
  expect((await laptop.classSessions.get('session-1'))!.timeline_run).toBeUndefined();
  expect((await phone.classSessions.get('session-1'))!.timeline_run).toEqual(timeline_run);
});

test('a phone whose adult looks ahead stays at that page when the laptop’s list comes, until the laptop runs the class', async () => {
  const run = { template: 'CLUB_120', started_at: at('09:00'), events: [] };
  const ahead = { ...run, looks_ahead: true } as const;
  const laptop = await deviceWith({ class_sessions: [aSession()] }, at('10:00'));
  const phone = await deviceWith({ class_sessions: [aSession({ timeline_run: ahead })] });
  const runOnPhone = async () => (await phone.classSessions.get('session-1'))!.timeline_run;
  await send('ROSTER', laptop, phone);
  expect(await runOnPhone()).toEqual(ahead);
  const started = { ...run, started_at: at('10:00') };
  await updateSession('session-1', held => ({ ...held, timeline_run: started }), laptop);
  await send('ROSTER', laptop, phone);
  expect(await runOnPhone()).toEqual({ ...started, from_laptop: true });
});

test('a phone that opens the board late leaves the lists as an adult has arranged them', async () => {
  const here = marks({ 'child-1': 'P' });
  const club_plan = planFromPreset('week1_baseline', null);
  const made = aSession({ mode: 'WEEK1_BASELINE', attendance_records: here, club_plan });
  const records = { students: [aChild()], class_sessions: [made] };
  const laptop = await deviceWith(records, at('11:00'));
  const phone = await deviceWith(records, at('11:05'));
  await loadBoard(aClub(), 'session-1', made.session_date, laptop);
  await updateSession('session-1', stored => moveToList(stored, 'child-1', 3), laptop);
  await loadBoard(aClub(), 'session-1', made.session_date, phone);

  await merge(laptop, await buildBundle(aClub(), 'RESULTS_SUMMARY', null, phone));
  await merge(phone, await buildBundle(aClub(), 'ROSTER', null, laptop));
  for (const device of [laptop, phone]) {
    const { baseline_waves } = (await device.classSessions.get('session-1'))!;
    expect(baseline_waves?.map(list => list.student_ids)).toEqual([[], [], [], ['child-1']]);
  }
});

test("a catch-up flag that the board clears does not undo another device's change to the child", async () => {
  const records = {
    students: [aChild({ active_flags: ['FLAG_ABSENT_CATCHUP'] })],
    class_sessions: [aSession({ scheduled_assessment_queue: ['child-1'] })],
  };
  const laptop = await deviceWith(records, at('11:00'));
  const other = await deviceWith({ ...records, assessments: [aPlacementRun('L1')] }, at('11:05'));
  await laptop.students.put({ ...(await childOf(laptop)), display_name: 'Adaeze' });
  await loadBoard(aClub(), null, '2026-01-17', other);
  expect((await childOf(other)).active_flags).toEqual([]);

  await merge(laptop, await buildBundle(aClub(), 'FULL', null, other));
  await merge(other, await buildBundle(aClub(), 'ROSTER', null, laptop));
  for (const device of [laptop, other]) expect((await childOf(device)).display_name).toBe('Adaeze');
});

/** What the pages, papers and files say of a child's level before it is in a class. */
const SHOWN_LEVELS: readonly ((club: ClubClasses) => unknown)[] = [
  ({ students, teams }) => trackOfStudent(students[0]!, teams),
  ({ students, teams }) => trackOfGroupCode(withGroupsOfToday(students, teams)[0]!.current_group),
  ({ students, teams, assessments }) =>
    placementSuggestions(students, teams, assessments)[0]!.level,
  ({ students }) => bandOfLevel(students[0]!.current_level as PlacementLevel),
  ({ assessments }) => assessmentBand(latestRealByStudent(assessments).get('child-1')),
];

test('a new child whom the laptop placed while a phone had begun has the level and class of the result that came last everywhere', async () => {
  const before = {
    current_group: 'UGO_A2',
    group_assigned_at: '2026-01-10T10:00:00.000Z',
  } as const;
  const records = {
    students: [aChild(), aChild({ student_id: 'ada', team_id: 'B2', ...before })],
    teams: (['B1', 'B2'] as const).map(level => aClass({ team_id: level, name: level, level })),
  };
  const [laptop, phone] = await Promise.all([deviceWith(records), deviceWith(records)]);
  const begin = (device_id: string, time: string) =>
    anOpenPlacement({ assessment_id: `on-${device_id}`, device_id, now: at(time) });
  const there = finishPlacement(begin('phone', '09:00'), 'L1', at('09:08'));
  const here = finishPlacement(begin('laptop', '09:02'), 'L2', at('09:06'));
  await giveResult(await laptop.assessments.put(here), laptop);
  await giveResult(await phone.assessments.put(there), phone);
  expect(await childOf(laptop)).toMatchObject({ current_group: 'UGO_A2' });

  await send('RESULTS_SUMMARY', phone, laptop);
  const club = await readClubClasses('club-1', laptop);
  const waiting = { ...club, students: club.students.filter(child => !child.team_id) };
  expect(SHOWN_LEVELS.map(read => read(waiting))).toEqual(SHOWN_LEVELS.map(() => 'B1'));
  await placeChildren('club-1', new Map([['child-1', null]]), laptop);
  await send('ROSTER', laptop, phone);
  for (const device of [laptop, phone]) {
    expect(await childOf(device)).toMatchObject({ current_level: 'L1', team_id: 'B1' });
  }
});

test.each([
  ['nothing of that class', 'RESULTS_SUMMARY'],
  ['nothing of that class', 'FULL'],
  ['the child in that class', 'RESULTS_SUMMARY'],
  ['the child in that class', 'FULL'],
  ['the child out of it', 'RESULTS_SUMMARY'],
  ['the child out of it', 'FULL'],
] as const)(
  'a child taken out of a class before its first test goes where that says, by a phone that knew %s and sends a %s bundle',
  async (known, kind) => {
    const lions = aClass({ team_id: 'lions', level: 'INT' });
    const records = { students: [aChild()], teams: [lions] };
    const [laptop, phone] = [await deviceWith(records), await deviceWith(records)];
    const tick = (list: 'added' | 'removed') => {
      const edit = { fields: {}, added: new Set<string>(), removed: new Set<string>(), reason: '' };
      return saveClass('club-1', 'lions', { ...edit, [list]: new Set(['child-1']) }, laptop);
    };
    await tick('added');
    if (known === 'the child in that class') await send('ROSTER', laptop, phone);
    await tick('removed');
    if (known === 'the child out of it') await send('ROSTER', laptop, phone);
    const times = { entered_at: at('13:00'), completed_at: at('13:05') };
    await giveResult(await phone.assessments.put(aPlacementRun('L1', times)), phone);

    const { result } = await previewMerge(
      aClub(),
      await buildBundle(aClub(), kind, null, phone),
      laptop,
    );
    expect(result).toMatchObject({ report: { conflicts: [] } });
    await send(kind, phone, laptop);
    const { students, teams, assessments } = await readClubClasses('club-1', laptop);
    expect(waitingForClass(students, teams)).toHaveLength(1);
    expect(placementSuggestions(students, teams, assessments)).toMatchObject([{ level: 'B1' }]);
    // A child that was read with in its class keeps the level of that until it is placed.
    const isFree = known !== 'the child in that class';
    if (isFree) expect(trackOfStudent(students[0]!, teams)).toBe('B1');
    await send('ROSTER', laptop, phone);
    const { known_advice: _, ...held } = await childOf(phone);
    expect(held).toEqual(await childOf(laptop));
  },
);

test('a sheet typed in a week later counts on a phone for the day on the paper, and the next run for its own', async () => {
  const laptop = await deviceWith({ students: [aChild()] }, at('09:00'));
  const phone = await deviceWith({ students: [aChild()] }, at('09:30'));
  await rename(phone, 'Adaeze');
  const dayOnPhone = async () => {
    await send('ROSTER', laptop, phone);
    return assessedElsewhereOn(await childOf(phone), []);
  };
  const sheet = aPlacementRun('L2', { source: 'PAPER', assessed_on: '2026-01-10' });
  await giveResult(await laptop.assessments.put(sheet), laptop);
  expect(await dayOnPhone()).toBe('2026-01-10');

  const times = { entered_at: at('10:00'), completed_at: at('10:05') };
  const run = aPlacementRun('L3', { assessment_id: 'placement-2', ...times });
  await giveResult(await laptop.assessments.put(run), laptop);
  expect(await dayOnPhone()).toBe('2026-01-17');
});

test.each(['laptop', 'phone'])(
  'an older list of a %s that comes after the newest leaves the level, the form and who has to catch up',
  async sender => {
    const ids = ['child-1', 'child-2'];
    const students = ids.map(student_id => aChild({ student_id, learner_code: student_id }));
    const laptop = await deviceWith({ students, class_sessions: [aSession()] }, at('09:30'));
    const phone = await deviceWith({ students }, at('09:00'));
    await giveResult(await laptop.assessments.put(aPlacementRun('L1')), laptop);
    const standIn = await deviceWith({ students }, at('09:00'));
    await send('ROSTER', laptop, standIn);
    const older = await buildBundle(aClub(), 'ROSTER', null, sender === 'phone' ? standIn : laptop);

    const times = { entered_at: at('10:00'), completed_at: at('10:05') };
    const run = aPlacementRun('L3', { assessment_id: 'later', form_id: 'FORM_B', ...times });
    await giveResult(await laptop.assessments.put(run), laptop);
    const active_flags: LearnerFlag[] = ['FLAG_ABSENT_CATCHUP'];
    const missed = (await laptop.students.get('child-2'))!;
    await laptop.students.put({ ...missed, active_flags }, { keepStamp: true, derived: true });
    await updateSession('session-1', session => ({ ...session, ended_at: at('10:30') }), laptop);
    await send('ROSTER', laptop, phone);
    const heard = await phone.students.query({ cohort_id: 'club-1' });
    expect(heard).toMatchObject([
      { current_level: 'L3', last_form_used: 'FORM_B' },
      { active_flags },
    ]);

    await merge(phone, older);
    expect(await phone.students.query({ cohort_id: 'club-1' })).toEqual(heard);
  },
);

test('a list made between the end of the session and the results of another phone takes no level back', async () => {
  const records = { students: [aChild()], class_sessions: [aSession()] };
  const laptop = await deviceWith(records, at('11:00'));
  const [phone, other] = [await deviceWith(records), await deviceWith(records)];
  await place(laptop);
  await finishSession(aSession(), 'teacher-1', laptop);
  const early = await buildBundle(aClub(), 'ROSTER', null, laptop);
  const times = { entered_at: at('10:00'), completed_at: at('10:05') };
  const later = aPlacementRun('L3', { assessment_id: 'later', ...times });
  await giveResult(await other.assessments.put(later), other);
  await send('RESULTS_SUMMARY', other, laptop);

  await send('ROSTER', laptop, phone);
  await merge(phone, early);
  expect(await childOf(phone)).toMatchObject({ current_level: 'L3' });
});

test.each(['laptop', 'phone'])(
  'a level that a lead teacher sets on the %s stays when another device has placed the child, too',
  async setOn => {
    const records = { students: [aChild()], teams: [aClass()] };
    const laptop = await deviceWith(records, at('09:30'));
    const phone = await deviceWith(records, at('09:30'));
    const [first, second] = setOn === 'laptop' ? [laptop, phone] : [phone, laptop];
    const placed = await storeAssessment(aPlacementRun('L2', { device_id: setOn }), first);
    await giveResult(placed, first);
    await send('RESULTS_SUMMARY', phone, laptop);
    const set = overridePlacementGroup(placed, 'INT', 'Reads at home')!;
    await giveGroupOfResult(await storeAssessment(set, first), first);
    const later = { assessment_id: 'later', device_id: 'other', entered_at: at('09:20') };
    await giveResult(await storeAssessment(aPlacementRun('L1', later), second), second);

    await send('RESULTS_SUMMARY', phone, laptop);
    await send('ROSTER', laptop, phone);
    for (const device of [laptop, phone]) {
      expect(await childOf(device)).toMatchObject({ current_group: 'ODUM_B' });
    }
  },
);

test.each([
  ['of a class', { current_group: 'UGO_A2', group_assigned_at: at('08:00'), team_id: 'comets' }],
  ['without a class', {}],
] as const)(
  'a wrong level set on a phone for a child %s, and put right on the laptop, does not come back',
  async (_, seat) => {
    const teams = [aClass({ team_id: 'comets', level: 'B2' })];
    const records = { students: [aChild(seat)], teams };
    const phone = await deviceWith(records, at('10:00'));
    const laptop = await deviceWith(records, at('10:10'));
    const placed = await storeAssessment(aPlacementRun('L2'), phone);
    await giveResult(placed, phone);
    const mistaken = await storeAssessment(overridePlacementGroup(placed, 'ADV', 'Oops')!, phone);
    await giveGroupOfResult(mistaken, phone);
    await send('RESULTS_SUMMARY', phone, laptop);
    const corrected = overridePlacementGroup(mistaken, 'B2', 'Reads words')!;
    await giveGroupOfResult(await storeAssessment(corrected, laptop), laptop);

    await send('ROSTER', phone, laptop);
    await send('ROSTER', laptop, phone);
    for (const device of [laptop, phone]) {
      // Who was there already has been there since then.
      expect(await childOf(device)).toMatchObject({ current_group: 'UGO_A2', ...seat });
    }
  },
);

test.each([
  ['', []],
  [', after a level by mistake', ['INT']],
] as const)(
  'once the lead teacher has kept a child in its class%s, the phone that placed it asks no more',
  async (_, slips) => {
    const seat = {
      current_group: 'UGO_A1',
      group_assigned_at: at('08:00'),
      team_id: 'class-1',
    } as const;
    const records = { students: [aChild(seat)], teams: [aClass()] };
    const phone = await deviceWith(records, at('10:00'));
    const laptop = await deviceWith(records, at('10:10'));
    const placed = await storeAssessment(aPlacementRun('L3'), phone);
    await giveResult(placed, phone);
    await send('RESULTS_SUMMARY', phone, laptop);
    const advice = async () => moveUpAdvice(await childOf(phone), await phone.assessments.list());
    expect((await advice()).reasons).toEqual(['ABOVE_TRACK']);

    for (const level of [...slips, 'B1'] as const) {
      const set = overridePlacementGroup(placed, level, 'Stays with her sister')!;
      await giveGroupOfResult(await storeAssessment(set, laptop), laptop);
    }
    await send('ROSTER', laptop, phone);
    expect(await advice()).toMatchObject({ state: 'STAY', reasons: ['REGROUPED'] });
    expect((await phone.assessments.list())[0]?.has_marks).toBe(true);
  },
);

describe.each([
  ['a placement', place, { current_level: 'L1' }],
  [
    'the start of a big assessment',
    (store: Store) => saveWaveFormSequence('child-1', WAVE_FORM_ROTATIONS[1]!, store),
    { wave_form_sequence: WAVE_FORM_ROTATIONS[1] },
  ],
  [
    'a score that shows lasting mastery',
    async (store: Store) => {
      const lessons = [1, 2].map(week => sessionOfWeek(week, { 'child-1': 'P' }));
      await store.classSessions.putMany(lessons);
      const answered_on = saturdayOf(5);
      await store.quizAttempts.putMany(
        JOLLY_GROUPS[0]!.map(sound => anAttempt({ skill_id: `PHONEME_${sound}`, answered_on })),
      );
      await refreshMasteryWatch(aClub(), ['child-1'], store, '2026-02-14', store.nowIso());
    },
    { active_flags: ['FLAG_PROMOTION_WATCH'] },
  ],
])('what %s works out for a child', (_name, act, workedOut) => {
  const records = {
    students: [aChild({ current_group: 'UGO_A1', team_id: 'first' })],
    teams: ['first', 'second'].map(team_id => aClass({ team_id, name: team_id, level: 'B1' })),
  };

  test("on a phone leaves the laptop's earlier class move", async () => {
    const laptop = await deviceWith(records, at('09:30'));
    const phone = await deviceWith(records, at('10:30'));
    await moveChild('club-1', { student_id: 'child-1', team_id: 'second', reason: '' }, laptop);
    await act(phone);
    expect(await childOf(phone)).toMatchObject(workedOut);

    await send('RESULTS_SUMMARY', phone, laptop);
    await send('ROSTER', laptop, phone);
    await send('ROSTER', phone, laptop);
    for (const device of [laptop, phone]) expect((await childOf(device)).team_id).toBe('second');
  });

  test('on the laptop reaches a phone, and stays when its old list comes back', async () => {
    const [laptop, phone] = await Promise.all([deviceWith(records), deviceWith(records)]);
    await act(laptop);
    await send('ROSTER', phone, laptop);
    await send('ROSTER', laptop, phone);
    for (const device of [laptop, phone]) expect(await childOf(device)).toMatchObject(workedOut);
  });

  test('on the laptop reaches a phone that changed the child earlier and sends only results', async () => {
    const laptop = await deviceWith(records, at('10:30'));
    const phone = await deviceWith(records, at('08:00'));
    await rename(phone, 'Adaeze');
    await act(laptop);
    await send('RESULTS_SUMMARY', phone, laptop);
    await send('ROSTER', laptop, phone);
    expect(await childOf(phone)).toMatchObject({ ...workedOut, display_name: 'Adaeze' });
  });

  test('stays when it comes between the planning and the storing of a merge', async () => {
    const laptop = await deviceWith(records, at('10:30'));
    const phone = await deviceWith(records, at('08:00'));
    await rename(phone, 'Adaeze');
    const write = laptop.applySyncPlan.bind(laptop);
    vi.spyOn(laptop, 'applySyncPlan').mockImplementationOnce(async (...plan) => {
      await act(laptop);
      return write(...plan);
    });
    await send('ROSTER', phone, laptop);
    expect(await childOf(laptop)).toMatchObject({ ...workedOut, display_name: 'Adaeze' });
  });
});

test('children whom two lead teachers put into classes meanwhile are together in one further class', async () => {
  const students = ['ada', 'obi', 'uche'].map(student_id =>
    aChild({ student_id, learner_code: student_id, current_group: 'ODUM_B' }),
  );
  const before = aClass({ team_id: 'team-int-club-1', level: 'INT', deleted_at: at('08:00') });
  const laptop = await deviceWith({ students, teams: [before] }, at('11:00'));
  const phone = await deviceWith({ students, teams: [before] }, at('11:05'));
  const put = (ids: string[], device: Store) =>
    placeChildren('club-1', new Map(ids.map(id => [id, null])), device);
  await put(['ada', 'obi'], laptop);
  await put(['obi', 'uche'], phone);

  const list = await buildBundle(aClub(), 'ROSTER', null, phone);
  const { result } = await previewMerge(aClub(), list, laptop);
  expect(result).toMatchObject({ report: { conflicts: [] } });
  await merge(laptop, list, undefined, true);
  await send('ROSTER', laptop, phone);
  const made = (await laptop.teams.list()).filter(isLiveTeam);
  expect(made).toMatchObject([{ name: 'Drummers' }]);
  for (const device of [laptop, phone]) {
    expect((await device.teams.list()).filter(isLiveTeam)).toEqual(made);
    const children = await device.students.list();
    expect(new Set(children.map(({ team_id }) => team_id))).toEqual(new Set([made[0]!.team_id]));
  }
});

const BEFORE = '2026-01-10T10:00:00.000Z';
const moveOnPhone = { student_id: 'child-1', team_id: 'INT', reason: 'Reads stories' };
test.each<[string, (phone: Store) => Promise<ClassOutcome>]>([
  ['by a move', phone => moveChild('club-1', moveOnPhone, phone)],
  [
    'in the class editor',
    phone => {
      const edit = { fields: {}, added: new Set(['child-1']), removed: new Set<string>() };
      return saveClass('club-1', 'INT', { ...edit, reason: moveOnPhone.reason }, phone);
    },
  ],
])(
  'a phone with only an earlier result moves a child to another level, and the results keep their reasons, %s',
  async (_where, moveThere) => {
    const ofWeek1 = { assessed_on: '2026-01-10', week_number: 1 };
    const earlier = aPlacementRun('L1', { ...ofWeek1, entered_at: BEFORE });
    const records = {
      students: [aChild({ current_group: 'UGO_A1', team_id: 'B1' })],
      teams: (['B1', 'B2', 'INT'] as const).map(level =>
        aClass({ team_id: level, name: level, level }),
      ),
      assessments: [{ ...earlier, completed_at: BEFORE }],
    };
    const laptop = await deviceWith(records, at('11:00'));
    const phone = await deviceWith(records, at('11:30'));
    await giveResult(
      await laptop.assessments.put(aPlacementRun('L1', { assessment_id: 'later' })),
      laptop,
    );
    const withReason = { ...moveOnPhone, team_id: 'B2', reason: 'Reads at home' };
    expect(await moveChild('club-1', withReason, laptop)).toMatchObject({ ok: true });
    const results = await laptop.assessments.list();
    await send('ROSTER', laptop, phone);

    expect(await moveThere(phone)).toMatchObject({ ok: true, regrouped: [{ to: 'ODUM_B' }] });
    await send('RESULTS_SUMMARY', phone, laptop);
    await send('ROSTER', phone, laptop);
    await send('ROSTER', laptop, phone);
    expect(await laptop.assessments.list()).toEqual(results);
    for (const device of [laptop, phone]) {
      expect(await childOf(device)).toMatchObject({ current_group: 'ODUM_B', team_id: 'INT' });
    }
  },
);

test('a first group and the form used reach a phone that changed the child earlier', async () => {
  const records = { students: [aChild()] };
  const laptop = await deviceWith(records, at('10:30'));
  const phone = await deviceWith(records, at('08:00'));
  await rename(phone, 'Adaeze');
  await place(laptop);
  const list = await buildBundle(aClub(), 'ROSTER', null, laptop);
  expect((await previewMerge(aClub(), list, phone)).result).toMatchObject({
    report: { conflicts: [{ kept: 'LOCAL' }] },
  });

  await merge(phone, list);
  expect(await childOf(phone)).toMatchObject({
    display_name: 'Adaeze',
    current_group: 'UGO_A1',
    last_form_used: 'FORM_A',
  });
});

test.each([
  ['a phone', true, { current_group: 'ODUM_B', team_id: 'INT' }],
  ['an older version', false, { current_group: 'UGO_A1', team_id: 'B1' }],
])(
  'the list of %s takes no child out of a class that it has not heard of',
  async (_, notes, seat) => {
    const teams = (['B1', 'INT'] as const).map(level =>
      aClass({ team_id: level, name: level, level }),
    );
    const records = { students: [aChild()], teams };
    const laptop = await deviceWith(records, at('08:00'));
    const phone = await deviceWith(records, at('10:30'));
    await moveChild('club-1', { student_id: 'child-1', team_id: 'INT', reason: '' }, laptop);
    await rename(phone, 'Adaeze');
    await place(phone);
    const { last_edits, ...child } = await childOf(phone);
    if (!notes) await phone.students.put(child, { keepStamp: true });

    await merge(laptop, await buildBundle(aClub(), 'ROSTER', null, phone), undefined, true);
    await send('ROSTER', laptop, phone);
    for (const device of [laptop, phone]) {
      expect(await childOf(device)).toMatchObject(seat);
    }
  },
);

test('children whom two phones place on the first day are in the same classes on every device', async () => {
  const ids = ['ada', 'obi', 'uche'];
  const students = ids.map((student_id, i) => aChild({ student_id, learner_code: `ZLM-00${i}` }));
  const laptop = await deviceWith({ students });
  const phones = [await deviceWith({ students }), await deviceWith({ students })] as const;
  const runs = [
    [phones[0], aPlacementRun('L1', { assessment_id: 'run-1', student_id: 'ada' })],
    [phones[1], aPlacementRun('L1', { assessment_id: 'run-2', student_id: 'obi' })],
    [phones[1], aPlacementRun('L3', { assessment_id: 'run-3', student_id: 'uche' })],
  ] as const;
  for (const [phone, run] of runs) await giveResult(await phone.assessments.put(run), phone);
  for (const phone of phones) {
    await ensureTeams('club-1', phone);
    await send('RESULTS_SUMMARY', phone, laptop);
  }
  for (const phone of phones) await send('ROSTER', laptop, phone);

  const classes = { ada: 'team-b1-club-1', obi: 'team-b1-club-1', uche: 'team-int-club-1' };
  for (const device of [laptop, ...phones]) {
    const children = await device.students.list();
    expect(Object.fromEntries(children.map(child => [child.student_id, child.team_id]))).toEqual(
      classes,
    );
    expect(await device.teams.list()).toHaveLength(2);
  }
});

test('a new child whom two devices placed has one level and class on both', async () => {
  const records = { students: [aChild()], class_sessions: [aSession()] };
  const [laptop, phone] = [await deviceWith(records), await deviceWith(records)];
  const runs = [aPlacementRun('L3', { completed_at: at('09:30') }), aPlacementRun('L1')];
  for (const [i, store] of [laptop, phone].entries()) {
    const run = { ...runs[i]!, assessment_id: `run-${i}` };
    await giveResult(await store.assessments.put(run), store);
    await ensureTeams('club-1', store);
  }
  await send('RESULTS_SUMMARY', phone, laptop);
  await send('ROSTER', laptop, phone);
  for (const device of [laptop, phone]) {
    const { current_group, team_id } = await childOf(device);
    expect([current_group, team_id]).toEqual(['ODUM_B', 'team-int-club-1']);
    expect(await device.teams.list()).toMatchObject([{ team_id: 'team-int-club-1' }]);
  }
});

test("an older list does not bring back the class of another child's result, which was taken out", async () => {
  const others = (['B1', 'INT'] as const).map(level =>
    aClass({ team_id: level, level, name: level }),
  );
  const records = { students: [aChild()], class_sessions: [aSession()], teams: others };
  const [laptop, phone] = [await deviceWith(records), await deviceWith(records)];
  const [misread, own] = [aPlacementRun('L3'), aPlacementRun('L1', { completed_at: at('10:30') })];
  await giveResult(await phone.assessments.put(misread), phone);
  await send('RESULTS_SUMMARY', phone, laptop);

  await correctResult(misread, 'REMOVE', phone);
  await giveResult(await phone.assessments.put({ ...own, assessment_id: 'own' }), phone);
  await send('ROSTER', laptop, phone);
  expect((await childOf(phone)).current_group).toBe('UGO_A1');
});

test.each(['ROSTER', 'FULL'] as const)(
  'a child keeps its class on the laptop when a phone has it in one that was deleted there, %s',
  async kind => {
    const sunrise = aClass();
    const lions = aClass({ team_id: 'lions', name: 'Lions', level: 'ADV' });
    const early = {
      current_group: 'UGO_A1',
      group_assigned_at: at('09:00'),
      team_id: 'class-1',
    } as const;
    const late = {
      current_group: 'ENYI_C',
      group_assigned_at: at('10:00'),
      team_id: 'lions',
    } as const;
    const phone = await deviceWith({ students: [aChild(early)], teams: [sunrise] });
    const laptop = await deviceWith({
      students: [aChild(late)],
      teams: [{ ...sunrise, deleted_at: at('09:30') }, lions],
    });
    await merge(laptop, await buildBundle(aClub(), kind, null, phone), undefined, true);
    await send(kind, laptop, phone);
    for (const device of [laptop, phone]) expect(await childOf(device)).toMatchObject(late);
  },
);

describe('classes that an adult makes on the laptop while phones make their own first ones', () => {
  const ids = ['ada', 'obi'];
  const students = ids.map((student_id, i) => aChild({ student_id, learner_code: `ZLM-00${i}` }));
  const lions = aClass({ team_id: 'lions', name: 'Lions', level: 'B1' });

  async function firstDay() {
    const laptop = await deviceWith({ students, teams: [lions] }, at('11:00'));
    const phones = [await deviceWith({ students }), await deviceWith({ students })];
    for (const [i, phone] of phones.entries()) {
      const run = aPlacementRun('L1', { assessment_id: `run-${i}`, student_id: ids[i]! });
      await giveResult(await phone.assessments.put(run), phone);
      await ensureTeams('club-1', phone);
    }
    return { laptop, phones };
  }

  /** Each child's class as the screens show it, and the classes. */
  async function classesOn(device: Store) {
    const [children, teams] = [await device.students.list(), await device.teams.list()];
    return [
      ...children.map(child => teamOfStudent(child, teams)?.name ?? null),
      teams.map(({ name }) => name),
    ];
  }

  test.each([
    ['before', true],
    ['after', false],
  ])(
    'are the only ones, and all children wait for them, with a list sent %s the results',
    async (_when, isEarlyList) => {
      const { laptop, phones } = await firstDay();
      expect(await classesOn(phones[0]!)).toEqual(['Sunrise', null, ['Sunrise']]);
      if (isEarlyList) for (const phone of phones) await send('ROSTER', laptop, phone);
      for (const phone of phones) await send('RESULTS_SUMMARY', phone, laptop);
      for (const phone of phones) await send('ROSTER', laptop, phone);
      for (const device of [laptop, ...phones]) {
        expect(await classesOn(device)).toEqual([null, null, ['Lions']]);
      }

      await placeChildren('club-1', new Map(ids.map(id => [id, null])), laptop);
      for (const phone of phones) await send('ROSTER', laptop, phone);
      for (const device of [laptop, ...phones]) {
        expect(await classesOn(device)).toEqual(['Lions', 'Lions', ['Lions']]);
      }
    },
  );

  test('leave a first class in which an adult has put a child on the phone', async () => {
    const { laptop, phones } = await firstDay();
    const phone = phones[0]!;
    const move = { student_id: 'obi', team_id: 'team-b1-club-1', reason: '' };
    await moveChild('club-1', move, phone);
    for (const sender of phones) await send('RESULTS_SUMMARY', sender, laptop);
    await send('ROSTER', laptop, phone);
    expect(await classesOn(phone)).toEqual(['Sunrise', 'Sunrise', ['Lions', 'Sunrise']]);

    await send('ROSTER', phone, laptop);
    expect(await classesOn(laptop)).toEqual(await classesOn(phone));
  });
});

const approval = {
  row: {
    student_id: 'child-1',
    kind: 'WATCH',
    assessment_id: null,
    decision: null,
    target: 'UGO_A2',
  },
  decision: 'APPROVED',
  reason: 'Reads new words.',
  cohortStart: aClub().start_date,
  layout: SPLIT_BASE_4_TRACKS,
} as const;
const basis = { top: { error: [], accent: [] }, newRoteIds: [], parityPassed: true };

test('a move up that a phone approves is one everywhere, and takes nothing else back', async () => {
  const records = {
    students: [aChild({ current_group: 'UGO_A1', team_id: 'class-1' })],
    teams: [aClass(), aClass({ team_id: 'class-2', name: 'Comets', level: 'B2' })],
    class_sessions: [aSession()],
  };
  const laptop = await deviceWith(records, at('12:00'));
  const [phone, other] = [await deviceWith(records, at('11:00')), await deviceWith(records)];
  const active_flags: LearnerFlag[] = ['FLAG_PROMOTION_WATCH'];
  await updateStudent('child-1', child => ({ ...child, age_years: 9, active_flags }), phone);
  expect(await saveMoveUpDecision('session-1', approval, basis, phone)).toMatchObject({ ok: true });
  await finishSession(aSession(), 'teacher-1', laptop);

  await send('RESULTS_SUMMARY', phone, laptop);
  const list = await buildBundle(aClub(), 'ROSTER', null, laptop);
  for (const device of [phone, other]) {
    expect(autoMergeable((await previewMerge(aClub(), list, device)).result, true)).toBe(true);
    await merge(device, list);
  }
  const moved = { current_group: 'UGO_A2', group_assigned_at: '2026-01-19T00:00:00.000Z' };
  for (const device of [laptop, phone, other]) expect(await childOf(device)).toMatchObject(moved);
  expect((await childOf(phone)).age_years).toBe(9);

  // The lead teacher thinks better of it, and the phone sends the same results once more.
  const back = { current_group: 'UGO_A1', group_assigned_at: at('12:30') } as const;
  await updateStudent('child-1', child => ({ ...child, ...back }), laptop);
  await send('RESULTS_SUMMARY', phone, laptop);
  expect(await childOf(laptop)).toMatchObject(back);
});

test.each([
  ['APPROVED', 'UGO_A2'],
  ['REJECTED', 'UGO_A1'],
] as const)(
  'what a phone decides after a laptop whose time zone puts it hours ahead holds there: %s',
  async (decision, current_group) => {
    const records = { students: [aChild()], class_sessions: [aSession()] };
    const laptop = await deviceWith(records, at('17:30'));
    const phone = await deviceWith(records, at('09:00'));
    const active_flags: LearnerFlag[] = ['FLAG_PROMOTION_WATCH'];
    const placed = { current_group: 'UGO_A1', group_assigned_at: at('17:30') } as const;
    await updateStudent('child-1', child => ({ ...child, ...placed, active_flags }), laptop);
    await saveMoveUpDecision('session-1', { ...approval, decision: 'REASSESS' }, basis, laptop);
    await send('ROSTER', laptop, phone);

    const decided = { ...approval, decision };
    expect(await saveMoveUpDecision('session-1', decided, basis, phone)).toMatchObject({
      ok: true,
    });
    await send('RESULTS_SUMMARY', phone, laptop);
    expect(await childOf(laptop)).toMatchObject({ current_group, active_flags: [] });
    const { huddle_summary } = (await laptop.classSessions.get('session-1'))!;
    expect(huddle_summary?.promotion_decisions).toMatchObject([{ decision }]);
  },
);

test.each([
  ['phone', 'phone', true],
  ['phone', 'phone', false],
  ['phone', 'laptop', false],
  ['laptop', 'phone', false],
])(
  'a move approved on a %s on a day that fell out holds everywhere once a %s deletes its session (heard of before: %s)',
  async (decidedOn, deletedOn, isHeardBefore) => {
    const students = ['child-1', 'child-2'].map(student_id =>
      aChild({
        student_id,
        learner_code: student_id,
        current_group: 'UGO_A1',
        group_assigned_at: '2026-01-10T10:00:00.000Z',
        active_flags: ['FLAG_PROMOTION_WATCH'],
      }),
    );
    const fellOut = sessionOfWeek(3);
    const records = { students, class_sessions: [sessionOfWeek(2, { 'child-1': 'P' }), fellOut] };
    const laptop = await deviceWith(records, '2026-01-24T10:00:00.000Z');
    const phone = await deviceWith(records, '2026-01-24T11:00:00.000Z');
    const device = (name: string) => (name === 'phone' ? phone : laptop);
    await saveMoveUpDecision('w3', approval, basis, device(decidedOn));
    if (isHeardBefore) await send('RESULTS_SUMMARY', phone, laptop);
    const row = { ...approval.row, student_id: 'child-2' };
    await saveMoveUpDecision('w2', { ...approval, row, decision: 'REJECTED' }, basis, laptop);
    await deleteSession(fellOut, device(deletedOn));

    await send('RESULTS_SUMMARY', phone, laptop);
    await send('ROSTER', laptop, phone);
    for (const device of [laptop, phone]) {
      expect(await childOf(device)).toMatchObject({
        current_group: 'UGO_A2',
        group_assigned_at: '2026-01-26T00:00:00.000Z',
        active_flags: [],
      });
      const decided = (await device.classSessions.list()).map(
        ({ class_session_id, huddle_summary }) => [
          class_session_id,
          huddle_summary?.promotion_decisions?.map(made => [made.student_id, made.decision]).sort(),
        ],
      );
      const both = [
        ['child-1', 'APPROVED'],
        ['child-2', 'REJECTED'],
      ];
      expect(decided).toEqual([['w2', both]]);
    }
  },
);

test('what a laptop decides after a phone whose clock is hours ahead holds there, also when taken back', async () => {
  const active_flags: LearnerFlag[] = ['FLAG_PROMOTION_WATCH'];
  const child = aChild({ current_group: 'UGO_A1', active_flags });
  const records = { students: [child], class_sessions: [aSession()] };
  const [laptop, phone] = [
    await deviceWith(records, at('09:00')),
    await deviceWith(records, at('17:30')),
  ];
  await saveMoveUpDecision('session-1', { ...approval, decision: 'REASSESS' }, basis, phone);
  await send('RESULTS_SUMMARY', phone, laptop);

  const approved = await saveMoveUpDecision('session-1', approval, basis, laptop);
  await send('ROSTER', laptop, phone);
  expect(await childOf(phone)).toMatchObject({ current_group: 'UGO_A2', active_flags: [] });

  const { decision } = approved as Extract<typeof approved, { ok: true }>;
  await takeBackApproval('session-1', decision, 'REJECTED', aClub().start_date, phone);
  await send('RESULTS_SUMMARY', phone, laptop);
  expect(await childOf(laptop)).toMatchObject({ current_group: 'UGO_A1', active_flags: [] });
});

test("a child added on a phone comes over with that phone's list and finds its records", async () => {
  const records = { class_sessions: [aSession()] };
  const laptop = await deviceWith(records, at('12:00'));
  const phone = await deviceWith(records, at('10:00'));
  const draft = {
    ...emptyStudentDraft('ZLM-002'),
    display_name: 'Chidi',
    age_years: 8,
    consent_checked: true,
    consent_ref: 'Form 2',
    consent_date: '2026-01-17',
  };
  const { student_id } = await addStudent('club-1', draft, phone);
  const here = marks({ [student_id]: 'P' });
  await saveAttendance('session-1', here, { sessions: [], students: [] }, phone);
  await place(phone, student_id);

  await send('RESULTS_SUMMARY', phone, laptop);
  await finishSession(aSession(), 'teacher-1', laptop);
  await send('ROSTER', laptop, phone);
  expect(await laptop.students.list()).toEqual([]);

  await send('ROSTER', phone, laptop);
  expect(await laptop.students.list()).toMatchObject([
    { student_id, display_name: 'Chidi', current_level: 'L1', current_group: 'UGO_A1' },
  ]);
  expect(await laptop.assessments.list()).toMatchObject([{ student_id }]);
  expect(await laptop.classSessions.get('session-1')).toMatchObject({
    attendance_records: here,
    ended_at: at('12:00'),
  });
});

test('the text of a placement that was stopped on the laptop is not the next one on a phone', async () => {
  const last_assessed_at = at('08:00');
  const students = [aChild({ last_form_used: 'FORM_A', last_assessed_at })];
  const [laptop, phone] = [await deviceWith({ students }), await deviceWith({ students })];
  const stopped = (assessment_id: string, now: string) => {
    const run = anOpenPlacement({ assessment_id, now, form_id: 'FORM_B' });
    return { ...run, status: 'ABANDONED' as const, verbal_assent_granted: true };
  };
  await storeAssessment(stopped('before', at('07:00')), laptop);
  await storeAssessment(stopped('since', at('09:00')), laptop);
  await send('ROSTER', laptop, phone);
  const held = await phone.assessments.query({});
  expect(held.map(({ assessment_id }) => assessment_id)).toEqual(['since']);
  expect(lastFormsRead(held)(await childOf(phone))).toBe('FORM_B');
});

test.each(['ON_DEMAND', 'MOVE_UP_CHECK'] as const)(
  'after a skill check on the laptop (%s) a child gets other cards on a phone',
  async purpose => {
    const laptop = await deviceWith({ students: [aChild()] }, at('10:00'));
    const phone = await deviceWith({ students: [aChild()] }, at('10:00'));
    await storeFinishedCheck(aSkillCheck({ form_id: 'A', purpose }), null, laptop);
    await send('ROSTER', laptop, phone);
    expect(nextSkillCheckForm([], await childOf(phone), 'phone', '2026-01-17')).toBe('B');
  },
);

test.each(['laptop', 'phone'])(
  'the warm-up has the same review sounds on both devices, whichever did the first of two skill checks: the %s',
  async first => {
    const laptop = await deviceWith({ students: [aChild()] }, at('10:00'));
    const phone = await deviceWith({ students: [aChild()] }, at('10:00'));
    const soundsOn = async (store: Store) => {
      const plans = await loadPlansAboutSounds('club-1', store, '2026-01-24');
      return reviewSoundsFromSkillChecks(plans, await store.students.list(), '2026-01-24');
    };
    const parts = { subtest1_letters: { wrong: [3, 5] }, subtest2_sounds: { wrong: [0, 2] } };
    await storeFinishedCheck(aSkillCheck({ parts }), null, first === 'laptop' ? laptop : phone);
    await send('RESULTS_SUMMARY', phone, laptop);
    const [made] = await laptop.nextStepPlans.list();
    const approved = approvePlan(made!, 'teacher-1', at('11:00'));
    if (approved.ok) await laptop.nextStepPlans.put(approved.plan);
    await send('ROSTER', laptop, phone);
    expect(await soundsOn(phone)).toEqual(['a', 'i', 'm', 'o']);

    const known = { id: 'later', assessed_on: '2026-01-24', week_number: 3 };
    const later = aSkillCheck({ ...known, parts: { subtest2_sounds: {} } });
    await storeFinishedCheck(later, null, laptop);
    await send('ROSTER', laptop, phone);
    expect([await soundsOn(laptop), await soundsOn(phone)]).toEqual([
      ['a', 'i'],
      ['a', 'i'],
    ]);

    // It was another child's.
    await correctSkillCheck((await laptop.diagnostics.get('later'))!, 'REMOVE', laptop);
    await send('ROSTER', laptop, phone);
    expect(await soundsOn(phone)).toEqual(await soundsOn(laptop));
    expect(await soundsOn(phone)).toHaveLength(4);
  },
);

describe("a child's skill checks on both devices leave one plan to review", () => {
  const records = { students: [aChild()] };
  const waitingPlan = async (store: Store) =>
    pendingPlanOf(await store.nextStepPlans.list(), 'child-1');
  const waitsFor = async (store: Store) => (await waitingPlan(store))?.source_assessment_id;

  async function approveOn(store: Store): Promise<void> {
    const approved = approvePlan((await waitingPlan(store))!, 'teacher-1', at('11:30'));
    if (approved.ok) await store.nextStepPlans.put(approved.plan);
  }

  async function checkOnBoth() {
    const laptop = await deviceWith(records, at('10:00'));
    const phone = await deviceWith(records, at('11:00'));
    await storeFinishedCheck(aSkillCheck({ id: 'earlier' }), null, laptop);
    await storeFinishedCheck(aSkillCheck({ id: 'newer' }), null, phone);
    await send('RESULTS_SUMMARY', phone, laptop);
    expect(await waitsFor(laptop)).toBe('newer');
    return { laptop, phone };
  }

  test("that of the earlier one doesn't wait again once the newer is approved", async () => {
    const { laptop } = await checkOnBoth();
    await approveOn(laptop);
    expect(await waitsFor(laptop)).toBeUndefined();
  });

  test('that of the earlier one waits again when the newer turns out to be another child’s', async () => {
    const { laptop, phone } = await checkOnBoth();
    await correctSkillCheck((await phone.diagnostics.get('newer'))!, 'REMOVE', phone);
    await send('RESULTS_SUMMARY', phone, laptop);
    expect(await waitsFor(laptop)).toBe('earlier');
  });

  test('approved on a phone, that of the earlier one waits no longer where the newer was taken out', async () => {
    const laptop = await deviceWith(records, at('11:00'));
    const phone = await deviceWith(records, at('10:00'));
    await storeFinishedCheck(aSkillCheck({ id: 'earlier' }), null, phone);
    await send('RESULTS_SUMMARY', phone, laptop);
    const { check } = await storeFinishedCheck(aSkillCheck({ id: 'mistaken' }), null, laptop);
    await send('ROSTER', laptop, phone);
    await correctSkillCheck(check, 'REMOVE', laptop);
    await send('ROSTER', laptop, phone);
    await approveOn(phone);
    expect(await waitsFor(laptop)).toBe('earlier');
    await send('RESULTS_SUMMARY', phone, laptop);
    expect(await waitsFor(laptop)).toBeUndefined();
  });

  test('that of the newer one waits when the laptop has since gone back to an earlier check', async () => {
    const laptop = await deviceWith(records, at('10:00'));
    const phone = await deviceWith(records, at('11:00'));
    await storeFinishedCheck(aSkillCheck({ id: 'earlier' }), null, laptop);
    const later = await deviceWith(await loadCohortState(aClub(), laptop), at('12:00'));
    const { check } = await storeFinishedCheck(aSkillCheck({ id: 'mistaken' }), null, later);
    await storeFinishedCheck(aSkillCheck({ id: 'newer' }), null, phone);
    await correctSkillCheck(check, 'REMOVE', later);
    expect(await waitsFor(later)).toBe('earlier');
    await send('RESULTS_SUMMARY', phone, later);
    expect(await waitsFor(later)).toBe('newer');
  });

  test.each([
    ['that was typed in late', true, 'newer'],
    ['of a word check that the child has passed since', false, undefined],
  ])('one %s stays replaced', async (_, isLate, waiting) => {
    const laptop = await deviceWith(records, at('10:00'));
    const phone = await deviceWith(records, at('11:00'));
    const words = (id: string, wrong: number[]) =>
      aSkillCheck({ id, purpose: 'MOVE_UP_CHECK', parts: { subtest3_blend: { wrong } } });
    const checks = isLate
      ? [aSkillCheck({ id: 'newer' }), aSkillCheck({ id: 'late', assessed_on: '2026-01-10' })]
      : [words('failed', [0, 1, 2, 3, 4, 5, 6, 7, 8, 9]), words('passed', [])];
    for (const check of checks) await storeFinishedCheck(check, null, laptop);
    expect(await waitsFor(laptop)).toBe(waiting);
    await send('RESULTS_SUMMARY', phone, laptop);
    expect(await waitsFor(laptop)).toBe(waiting);

    // The other device did the second of them.
    const [first, second] = checks;
    const other = await deviceWith(records, at('10:00'));
    await storeFinishedCheck(first!, null, other);
    await storeFinishedCheck(second!, null, phone);
    await send('RESULTS_SUMMARY', phone, other);
    expect(await waitsFor(other)).toBe(waiting);
  });

  test('an approved one from a phone whose clock runs ahead does not replace those made since', async () => {
    const laptop = await deviceWith(records, at('12:00'));
    const phone = await deviceWith(records, '2027-01-17T11:00:00.000Z');
    await storeFinishedCheck(aSkillCheck({ id: 'ahead' }), null, phone);
    await send('RESULTS_SUMMARY', phone, laptop);
    await approveOn(laptop);
    await storeFinishedCheck(aSkillCheck({ id: 'newer' }), null, laptop);
    await send('RESULTS_SUMMARY', phone, laptop);
    expect(await waitsFor(laptop)).toBe('newer');
  });
});

describe('what an adult decided on the laptop holds against a phone that has not heard of it', () => {
  const records = { students: [aChild()], class_sessions: [aSession()] };

  test('a plan stays approved when the phone checks the child again', async () => {
    const laptop = await deviceWith(records, at('10:00'));
    const phone = await deviceWith(records, at('09:00'));
    const [plan] = (await storeFinishedCheck(aSkillCheck({ id: 'march' }), null, phone)).plans;
    await send('RESULTS_SUMMARY', phone, laptop);
    const approved = approvePlan(plan!, 'teacher-1', at('10:00'));
    if (approved.ok) await laptop.nextStepPlans.put(approved.plan);

    const later = await deviceWith(await loadCohortState(aClub(), phone), at('11:00'));
    await storeFinishedCheck(aSkillCheck({ id: 'april' }), null, later);
    await send('RESULTS_SUMMARY', later, laptop);
    const decisions = (await laptop.nextStepPlans.list()).map(stored => [
      stored.source_assessment_id,
      stored.decision,
    ]);
    expect(new Map(decisions as [string, string][])).toEqual(
      new Map([
        ['march', 'APPROVED'],
        ['april', 'PENDING_REVIEW'],
      ]),
    );
  });

  async function planOfPhone() {
    const laptop = await deviceWith(records, at('10:00'));
    const phone = await deviceWith(records, at('11:00'));
    const [plan] = (await storeFinishedCheck(aSkillCheck(), null, phone)).plans;
    await send('RESULTS_SUMMARY', phone, laptop);
    const changed = overridePlan(plan!, 'She reads with Obi.', 'teacher-1', at('10:00'));
    if (changed.ok) await laptop.nextStepPlans.put(changed.plan);
    return { laptop, phone, plan: plan! };
  }

  test('a phone doesn’t ask for a decision that its list brings', async () => {
    const { laptop, phone } = await planOfPhone();
    await send('ROSTER', laptop, phone);
    expect(pendingPlanOf(await phone.nextStepPlans.list(), 'child-1')).toBeNull();
  });

  test('nor for one on a plan that was replaced there, until the check after it is taken out', async () => {
    const laptop = await deviceWith(records, at('11:00'));
    const phone = await deviceWith(records, at('10:00'));
    const asksFor = async () =>
      pendingPlanOf(await phone.nextStepPlans.list(), 'child-1')?.source_assessment_id;
    const gap = { attempted: 2 };
    const onPhone = aSkillCheck({ id: 'on-phone', parts: { subtest2_sounds: gap } });
    await storeFinishedCheck(onPhone, null, phone);
    await send('RESULTS_SUMMARY', phone, laptop);
    // A check of another part alone leaves the plan as it is.
    const ofWords = aSkillCheck({ id: 'of-words', parts: { subtest3_blend: {} } });
    await storeFinishedCheck(ofWords, null, laptop);
    await send('ROSTER', laptop, phone);
    expect(await asksFor()).toBe('on-phone');

    const parts = { subtest1_letters: {}, subtest2_sounds: {}, subtest3_blend: gap };
    const whole = aSkillCheck({ id: 'on-laptop', parts });
    const { check } = await storeFinishedCheck(whole, null, laptop);
    for (const _ of ['now', 'and with each later list']) {
      await send('ROSTER', laptop, phone);
      expect(await asksFor()).toBeUndefined();
    }
    await correctSkillCheck(check, 'REMOVE', laptop);
    await send('ROSTER', laptop, phone);
    expect(await asksFor()).toBe('on-phone');
  });

  test('a plan that was changed outlasts a later yes to what it was before', async () => {
    const { laptop, phone, plan } = await planOfPhone();
    const approved = approvePlan(plan, 'teacher-2', at('11:00'));
    if (approved.ok) await phone.nextStepPlans.put(approved.plan);
    await send('RESULTS_SUMMARY', phone, laptop);
    await send('ROSTER', laptop, phone);
    for (const device of [laptop, phone]) {
      expect(await device.nextStepPlans.list()).toMatchObject([
        { decision: 'OVERRIDDEN', override_note: 'She reads with Obi.' },
      ]);
    }
  });

  test('a level reaches the phone that changed the child after the placement', async () => {
    const laptop = await deviceWith(records, at('10:00'));
    const phone = await deviceWith(records, at('10:30'));
    await place(laptop);
    await updateStudent('child-1', child => ({ ...child, age_years: 9 }), phone);
    const list = await buildBundle(aClub(), 'ROSTER', null, laptop);
    expect((await previewMerge(aClub(), list, phone)).result).toMatchObject({
      report: { conflicts: [] },
    });
    await merge(phone, list);
    expect(await childOf(phone)).toMatchObject({
      age_years: 9,
      current_level: 'L1',
      current_group: 'UGO_A1',
      last_form_used: 'FORM_A',
    });
  });
});

test("ending a session marks who missed an assessment and leaves another device's change to the child", async () => {
  const queued = aSession({ scheduled_assessment_queue: ['child-1'] });
  const records = {
    students: [aChild({ current_group: 'UGO_A1', team_id: 'first' })],
    teams: ['first', 'second'].map(team_id => aClass({ team_id, name: team_id, level: 'B1' })),
    class_sessions: [queued],
  };
  const phone = await deviceWith(records, at('10:00'));
  const laptop = await deviceWith(records, at('12:00'));
  await moveChild('club-1', { student_id: 'child-1', team_id: 'second', reason: '' }, phone);
  await finishSession(queued, 'teacher-1', laptop);

  await send('ROSTER', laptop, phone);
  await send('ROSTER', phone, laptop);
  for (const device of [laptop, phone]) {
    expect(await childOf(device)).toMatchObject({
      team_id: 'second',
      active_flags: ['FLAG_ABSENT_CATCHUP'],
    });
  }
});

test('a phone that was away when its child missed an assessment says so, too', async () => {
  const [day, missed, last] = ['2026-01-10', '2026-01-17', '2026-01-24'];
  const run = aPlacementRun('L1', { assessed_on: day, week_number: 1 });
  const held = (session_date: string, week_number: number, queue: string[]) =>
    aSession({
      class_session_id: session_date,
      session_date,
      week_number,
      scheduled_assessment_queue: queue,
      ended_at: `${session_date}T12:00:00.000Z`,
    });
  const records = { students: [aChild()], class_sessions: [held(day, 1, ['child-1'])] };
  const phone = await deviceWith(records);
  await giveResult(await phone.assessments.put(run), phone);
  const known = {
    students: [withCatchUp(await childOf(phone), true)],
    assessments: await phone.assessments.list(),
    class_sessions: [...records.class_sessions, held(missed, 2, ['child-1']), held(last, 3, [])],
  };
  const laptop = await deviceWith(known, '2026-01-31T08:00:00.000Z');
  await send('ROSTER', laptop, phone);
  expect((await childOf(phone)).active_flags).toEqual(['FLAG_ABSENT_CATCHUP']);
});

test('of two children who got the same code on two devices one gets another, on both devices', async () => {
  const draft = (display_name: string) => ({
    ...emptyStudentDraft('ZLM-014'),
    display_name,
    age_years: 8,
    consent_checked: true,
    consent_ref: 'Form 2',
    consent_date: '2026-01-17',
  });
  const [laptop, phone] = [await deviceWith({}, at('09:00')), await deviceWith({}, at('10:00'))];
  await addStudent('club-1', draft('Ada'), laptop);
  const { student_id } = await addStudent('club-1', draft('Obi'), phone);
  const list = await buildBundle(aClub(), 'ROSTER', null, phone);
  const { result } = await previewMerge(aClub(), list, laptop);
  expect(autoMergeable(result, false)).toBe(false);
  expect(autoMergeable(result, true)).toBe(false);

  await merge(laptop, list);
  await updateStudent(student_id, child => ({ ...child, age_years: 9 }), phone);
  await send('ROSTER', laptop, phone);
  await send('ROSTER', phone, laptop);
  for (const device of [laptop, phone]) {
    const codes = (await device.students.list()).map(child => [
      child.display_name,
      child.learner_code,
    ]);
    expect(Object.fromEntries(codes)).toEqual({ Ada: 'ZLM-014', Obi: 'ZLM-015' });
  }
});

test('two children who have long shared a code are settled on the laptop, and the phone follows', async () => {
  const pair = [
    aChild({ student_id: 'obi', learner_code: 'ZLM-014', created_at: at('08:00') }),
    aChild({ student_id: 'ada', learner_code: 'ZLM-014', created_at: at('07:00') }),
  ];
  const laptop = await deviceWith({ students: pair }, at('09:00'));
  const phone = await deviceWith({ students: pair }, at('10:00'));
  const asks = async (kind: BundleKind, from: Store, to: Store) => {
    const { result } = await previewMerge(aClub(), await buildBundle(aClub(), kind, 2, from), to);
    return !autoMergeable(result, kind === 'ROSTER');
  };
  expect(await asks('ROSTER', laptop, phone)).toBe(false);
  expect(await asks('RESULTS_SUMMARY', phone, laptop)).toBe(true);

  await send('RESULTS_SUMMARY', phone, laptop);
  await send('ROSTER', laptop, phone);
  for (const device of [laptop, phone]) {
    const codes = (await device.students.list()).map(child => child.learner_code);
    expect(codes).toEqual(['ZLM-014', 'ZLM-015']);
  }
  expect(await asks('RESULTS_SUMMARY', phone, laptop)).toBe(false);
});

test('a phone that placed the child doesn’t ask again for the move-up check done on the laptop', async () => {
  const child = aChild({ current_group: 'UGO_A1' });
  const laptop = await deviceWith({ students: [child] }, at('10:30'));
  const phone = await deviceWith({ students: [child] }, at('10:00'));
  await giveResult(await phone.assessments.put(aPlacementRun('L2')), phone);
  const toCheck = async () =>
    moveUpToCheck(await phone.students.list(), await phone.assessments.list(), [], new Map());
  expect(await toCheck()).toMatchObject([{ step: 'RUN_CHECK' }]);

  await send('RESULTS_SUMMARY', phone, laptop);
  const parts = { subtest3_blend: { wrong: [0, 1, 2, 3, 4, 5] } };
  const check = aSkillCheck({ purpose: 'MOVE_UP_CHECK', assessed_on: '2026-01-17', parts });
  await storeFinishedCheck(check, null, laptop);
  await send('ROSTER', laptop, phone);
  expect(await toCheck()).toEqual([]);
});

const toCheck = async (device: Store) =>
  moveUpToCheck(
    await device.students.list(),
    await device.assessments.list(),
    await device.diagnostics.list(),
    new Map(),
  ).map(({ student, step }) => [student.student_id, step]);

test('each device lists the move-up check of a child whom another phone has placed', async () => {
  const students = [aChild({ student_id: 'first' }), aChild()].map((child, i) => ({
    ...child,
    learner_code: `ZLM-00${i + 1}`,
  }));
  const laptop = await deviceWith({ students }, at('08:00'));
  const [one, two] = [await deviceWith({ students }), await deviceWith({ students })];
  const day = { assessed_on: '2026-01-10', completed_at: '2026-01-10T09:05:00.000Z' };
  await giveResult(
    await laptop.assessments.put(aPlacementRun('L1', { assessment_id: 'start', ...day })),
    laptop,
  );
  for (const phone of [one, two]) await send('ROSTER', laptop, phone);
  await giveResult(await one.assessments.put(aPlacementRun('L2', {}, await childOf(one))), one);
  await send('RESULTS_SUMMARY', one, laptop);
  await send('ROSTER', laptop, two);
  const due = [['child-1', 'RUN_CHECK']];
  expect(await Promise.all([laptop, one, two].map(toCheck))).toEqual([due, due, due]);
  expect(await tablesToSend(two)).toEqual([]);

  const parts = { subtest3_blend: { wrong: [0, 1, 2, 3, 4, 5] } };
  const check = aSkillCheck({ purpose: 'MOVE_UP_CHECK', assessed_on: '2026-01-17', parts });
  await storeFinishedCheck(check, null, two);
  await send('RESULTS_SUMMARY', two, laptop);
  await send('ROSTER', laptop, one);
  expect(await Promise.all([laptop, one, two].map(toCheck))).toEqual([[], [], []]);
});

test('each device knows that a skill check found no gap in a child who read below its class', async () => {
  const low = aPlacement({ assessed_on: '2026-01-10', result: { assigned_level: 'L2' } });
  const read = { current_level: 'L2', last_assessed_at: finishedAt(low) } as const;
  const students = [aChild({ ...read, current_group: 'ODUM_B' })];
  const laptop = await deviceWith({ students, assessments: [low] });
  const [one, two] = [await deviceWith(), await deviceWith()];
  await send('ROSTER', laptop, one);
  const parts = Object.fromEntries(SKILL_CHECK_PARTS.map(part => [part, {}]));
  await storeFinishedCheck(aSkillCheck({ track: 'INT', parts }), null, laptop);
  for (const phone of [one, two]) await send('ROSTER', laptop, phone);
  const due = [['child-1', 'PLACE_AGAIN']];
  expect(await Promise.all([laptop, one, two].map(toCheck))).toEqual([due, due, due]);
});

describe('what follows from results on the laptop', () => {
  const standOf = async (device: Store) =>
    openMoveUps(
      await device.students.list(),
      await device.assessments.list(),
      await device.diagnostics.list(),
      new Map(),
    ).map(({ advice, step, needsCloserLook }) => [advice.reasons[0], step, needsCloserLook]);

  /** A laptop with a child who was read with in these weeks, and a phone with its list. */
  async function clubOf(track: Track, ...read: (readonly [week: number, PlacementLevel])[]) {
    const assessments = read.map(([week_number, assigned_level]) =>
      aPlacement({
        assessment_id: `week-${week_number}`,
        week_number,
        assessed_on: saturdayOf(week_number),
        result: { assigned_level },
      }),
    );
    const child = aChild({
      current_group: GROUP_CODE_OF_TRACK[track],
      group_assigned_at: '2026-01-03T09:00:00.000Z',
      current_level: read.at(-1)![1],
      last_assessed_at: finishedAt(assessments.at(-1)!),
    });
    const laptop = await deviceWith({ students: [child], assessments });
    const phone = await deviceWith();
    await send('ROSTER', laptop, phone);
    return [laptop, phone] as const;
  }

  const again = (assigned_level: PlacementLevel, child: Student) =>
    aPlacementRun(assigned_level, { assessment_id: 'again' }, child);

  test.each([
    [
      'B1',
      [
        [1, 'L1'],
        [6, 'L1'],
      ],
      'NO_PROGRESS',
      null,
      true,
    ],
    ['B1', [[1, 'L2']], 'ABOVE_TRACK', 'CHOOSE_CLASS', false],
    [
      'B1',
      [
        [1, 'L1'],
        [3, 'L2'],
      ],
      'MET_THRESHOLD',
      'RUN_CHECK',
      false,
    ],
    ['INT', [[1, 'L2']], 'BELOW_TRACK', null, true],
    [
      'INT',
      [
        [1, 'L2'],
        [2, 'L2'],
      ],
      'BELOW_TRACK',
      'CHOOSE_CLASS',
      false,
    ],
  ] as const)('is so on a phone: %s %j', async (track, read, ...stand) => {
    const [laptop, phone] = await clubOf(track, ...read);
    // It passes that on while the laptop is away.
    const other = await deviceWith();
    await merge(other, await buildBundle(aClub(), 'ROSTER', null, phone, false));
    const stands = await Promise.all([laptop, phone, other].map(standOf));
    expect(stands).toEqual(Array(3).fill([stand]));
    expect(await phone.assessments.list()).toEqual([]);
    const list = await buildBundle(aClub(), 'ROSTER', null, laptop);
    expect((await previewMerge(aClub(), list, phone)).result).toMatchObject({
      report: { added: 0, updated: 0 },
    });
  });

  test('speaks against a move for which the child still waits, also where the level stayed', async () => {
    const [laptop, phone] = await clubOf('B1', [0, 'L1'], [1, 'L2']);
    const word_check = { checked_at: '2026-01-17T11:00:00.000Z', pct: 90 };
    const sent = { active_flags: ['FLAG_PROMOTION_WATCH' as const], word_check };
    await updateStudent('child-1', child => ({ ...child, ...sent }), laptop);
    const seenOn = async (device: Store) => {
      const [students, assessments, checks] = await Promise.all([
        device.students.list(),
        device.assessments.list(),
        device.diagnostics.list(),
      ]);
      return [
        rosterMoveUpMarks(students, assessments, [], checks).get('child-1'),
        moveUpLines(students, assessments, checks).get('child-1')?.is_ready,
      ];
    };
    await send('ROSTER', laptop, phone);
    expect(await Promise.all([laptop, phone].map(seenOn))).toMatchObject([
      { 1: true },
      { 1: true },
    ]);

    const run = again('L2', await childOf(laptop));
    const withExtraVowel = {
      ...run,
      tag_counts: { ...run.tag_counts, 'E-ep': 1 },
      computed_result: { ...run.computed_result!, promotion_eligible: false },
    };
    await giveResult(await laptop.assessments.put(withExtraVowel), laptop);
    await send('ROSTER', laptop, phone);
    expect(await Promise.all([laptop, phone].map(seenOn))).toEqual(Array(2).fill(['WATCH', false]));
  });

  test('gives way to what the phone finds out itself', async () => {
    const [laptop, phone] = await clubOf('INT', [1, 'L2']);
    const parts = Object.fromEntries(SKILL_CHECK_PARTS.map(part => [part, {}]));
    const check = aSkillCheck({ track: 'INT', assessed_on: '2026-01-10', parts });
    await storeFinishedCheck(check, null, phone);
    const toPlaceAgain = [['BELOW_TRACK', 'PLACE_AGAIN', false]];
    expect(await standOf(phone)).toEqual(toPlaceAgain);
    await send('RESULTS_SUMMARY', phone, laptop);
    // Of one part: it takes nothing back.
    const later = { id: 'later', assessed_on: '2026-01-17', updated_at: at('10:00') };
    const letters = aSkillCheck({ ...later, track: 'INT', parts: { subtest1_letters: {} } });
    await storeFinishedCheck(letters, null, laptop);
    await send('ROSTER', laptop, phone);
    const both = await Promise.all([laptop, phone].map(standOf));
    expect(both).toEqual([toPlaceAgain, toPlaceAgain]);

    const run = again('L3', await childOf(phone));
    await giveResult(await phone.assessments.put(run), phone);
    expect(await standOf(phone)).toMatchObject([[expect.anything(), null, false]]);
  });

  test('still tells a class chosen before the first test from a move up, once the phone has placed the child again', async () => {
    const [laptop, phone] = await clubOf('B1', [1, 'L2']);
    const run = again('L2', await childOf(phone));
    await giveResult(await phone.assessments.put(run), phone);
    await send('ROSTER', laptop, phone);
    const before = await standOf(phone);
    await send('RESULTS_SUMMARY', phone, laptop);
    expect([before, await standOf(laptop)]).toEqual(
      Array(2).fill([['ABOVE_TRACK', 'CHOOSE_CLASS', false]]),
    );
  });

  test('is worked out there, whatever a phone’s backup says', async () => {
    const [laptop, phone] = await clubOf('B1', [1, 'L1'], [6, 'L1']);
    await rename(phone, 'Adaeze');
    await merge(laptop, await buildBundle(aClub(), 'FULL', null, phone), undefined, true);
    await correctResult((await laptop.assessments.get('week-1'))!, 'REMOVE', laptop);
    expect(await childOf(laptop)).toMatchObject({ display_name: 'Adaeze' });
    expect(await standOf(laptop)).toEqual([['BELOW_THRESHOLD', null, false]]);
  });
});

test('a skill check on the laptop settles the note of the phone that asked for it', async () => {
  const records = { students: [aChild()], class_sessions: [aSession()] };
  const laptop = await deviceWith(records, at('10:00'));
  const phone = await deviceWith(records, at('10:00'));
  const asked = aNote({
    recorded_at: at('09:00'),
    trigger: {
      type: 'TYPE2_EGRA',
      mode: 'QUEUE_FOR_BUDDY',
      prefill_subtests: [],
      status: 'QUEUED',
    },
  });
  const settled = async () => completeTriggers([asked], [], [], await phone.students.list());
  await storeFinishedCheck(
    aSkillCheck({ assessed_on: '2026-01-17', updated_at: at('10:00') }),
    null,
    laptop,
  );
  expect(await settled()).toEqual([]);
  await send('ROSTER', laptop, phone);
  expect(await settled()).toMatchObject([{ id: asked.id, trigger: { status: 'DONE' } }]);
});

test("another child's skill check taken out on the laptop does not come back with a phone's results, and the list tells the phone", async () => {
  const records = { students: [aChild({ current_group: 'UGO_A1' })] };
  const laptop = await deviceWith(records, at('10:30'));
  const phone = await deviceWith(records, at('10:00'));
  const parts = { subtest3_blend: {} };
  const check = aSkillCheck({ purpose: 'MOVE_UP_CHECK', assessed_on: '2026-01-17', parts });
  const skills = aSkillCheck({ id: 'skills', parts: { subtest2_sounds: { wrong: [1, 2, 3] } } });
  await storeFinishedCheck(check, null, phone);
  const [plan] = (await storeFinishedCheck(skills, null, phone)).plans;
  await send('RESULTS_SUMMARY', phone, laptop);
  expect(await childOf(laptop)).toMatchObject({ word_check: { pct: 100 } });
  for (const wrong of await laptop.diagnostics.list()) {
    await correctSkillCheck(wrong, 'REMOVE', laptop);
  }

  // The phone has not heard of it.
  await phone.nextStepPlans.put({ ...plan!, decision: 'APPROVED', decided_at: at('10:40') });
  await phone.diagnostics.put({ ...(await phone.diagnostics.get('skills'))!, misreads: [] });
  await send('RESULTS_SUMMARY', phone, laptop);
  await send('ROSTER', phone, laptop);
  await send('ROSTER', laptop, phone);
  for (const device of [laptop, phone]) {
    const child = await childOf(device);
    expect([child.word_check, child.skill_checked_at]).toEqual([undefined, undefined]);
    const statuses = (await device.diagnostics.list()).map(({ status }) => status);
    expect(statuses).toEqual(['ABANDONED', 'ABANDONED']);
    expect(await device.nextStepPlans.list()).toMatchObject([{ decision: 'SUPERSEDED' }]);
  }
});

test("a skill check taken out on the laptop leaves a phone what it knows of the child's own one", async () => {
  const word_check = { checked_at: at('10:30'), pct: 100 };
  const records = { students: [aChild({ current_group: 'UGO_A1', word_check })] };
  const checkAt = (id: string, time: string) =>
    aSkillCheck({
      id,
      purpose: 'MOVE_UP_CHECK',
      assessed_on: '2026-01-17',
      updated_at: at(time),
      parts: { subtest3_blend: {} },
    });
  const misread = checkAt('misread', '10:00');
  const diagnostics = [misread, checkAt('own', '10:30')];
  const laptop = await deviceWith({ ...records, diagnostics }, at('11:00'));
  const phone = await deviceWith(records, at('11:00'));
  await correctSkillCheck(misread, 'REMOVE', laptop);
  await send('ROSTER', laptop, phone);
  for (const device of [laptop, phone]) expect(await childOf(device)).toMatchObject({ word_check });
});

test("a score taken out on the laptop does not come back with the phone's results, and the list tells the phone", async () => {
  const records = { students: [aChild()], quiz_attempts: [anAttempt()] };
  const laptop = await deviceWith(records, at('11:00'));
  // Its clock is ahead.
  const phone = await deviceWith(records, at('13:00'));
  const sounds = async (store: Store) =>
    (await loadSoundData('club-1', undefined, store)).evidence.map(({ sound }) => sound);
  expect(await sounds(laptop)).toEqual(['s']);
  await deleteQuizAttempt((await phone.quizAttempts.list())[0]!.attempt_id, laptop);
  await send('RESULTS_SUMMARY', phone, laptop);
  expect(await sounds(laptop)).toEqual([]);
  await send('ROSTER', laptop, phone);
  expect(await sounds(phone)).toEqual([]);
});

test('a class note and a score that turn out to be about another child two weeks later leave the phone, too', async () => {
  const records = {
    students: [aChild()],
    live_observations: [aNote()],
    quiz_attempts: [anAttempt()],
  };
  const laptop = await deviceWith(records, '2026-01-31T11:00:00.000Z');
  const phone = await deviceWith(records, '2026-01-31T11:00:00.000Z');
  await takeOutNote('note-1', laptop);
  await deleteQuizAttempt(anAttempt().attempt_id, laptop);
  await send('ROSTER', laptop, phone);
  const { liveObservations } = await loadClub('club-1', ['liveObservations'], phone);
  expect([liveObservations, (await loadSoundData('club-1', undefined, phone)).evidence]).toEqual([
    [],
    [],
  ]);
});

describe('a check that the laptop’s note asks for', () => {
  const asking = (type: 'TYPE1_TARL' | 'TYPE2_EGRA') =>
    aNote({
      recorded_at: at('09:00'),
      note: 'Cries when she reads',
      trigger: { type, mode: 'QUEUE_NEXT_WEEK', status: 'QUEUED', prefill_subtests: [] },
    });
  const asked = async (device: Store) => {
    const { skill, placement } = nominationsOf(await loadAssessmentHubData('club-1', device));
    return [...skill.values(), ...placement.values()].map(({ detail }) => detail);
  };

  test.each(['TYPE1_TARL', 'TYPE2_EGRA'] as const)(
    'is asked for on each phone until one has done it: %s',
    async type => {
      const students = [aChild()];
      const laptop = await deviceWith({ students, live_observations: [asking(type)] }, at('10:30'));
      const [one, two] = [await deviceWith({ students }), await deviceWith({ students })];
      for (const phone of [one, two]) await send('ROSTER', laptop, phone);
      const told = [['Suggested in class'], ['Suggested in class']];
      expect(await Promise.all([one, two].map(asked))).toEqual(told);

      if (type === 'TYPE1_TARL') await place(one);
      else await storeFinishedCheck(aSkillCheck({ assessed_on: '2026-01-17' }), 'note-1', one);
      expect(await Promise.all([one, two].map(asked))).toEqual([[], ['Suggested in class']]);
      await send('RESULTS_SUMMARY', one, laptop);
      await send('ROSTER', laptop, two);
      expect(await Promise.all([laptop, one, two].map(asked))).toEqual([[], [], []]);
      expect((await laptop.liveObservations.get('note-1'))?.note).toBe('Cries when she reads');
    },
  );

  test('is asked for on the phones as long as it stands, and not read for every list', async () => {
    const note = { ...asking('TYPE2_EGRA'), session_id: 'earlier' };
    const records = { students: [aChild()], live_observations: [note] };
    const laptop = await deviceWith(records, '2026-05-02T10:00:00.000Z');
    const phone = await deviceWith({ students: [aChild()] });
    await send('ROSTER', laptop, phone);
    expect(await asked(phone)).toEqual(['Suggested in class']);
    const reading = vi.spyOn(laptop.liveObservations, 'list');
    await send('ROSTER', laptop, phone);
    expect(reading).not.toHaveBeenCalled();

    const writer = await deviceWith(records);
    await cancelCheck('note-1', laptop);
    for (const device of [phone, writer]) await send('ROSTER', laptop, device);
    expect(await Promise.all([phone, writer].map(asked))).toEqual([[], []]);
  });

  test('is passed on by a phone in the place of the lost laptop', async () => {
    const records = { students: [aChild()], live_observations: [asking('TYPE2_EGRA')] };
    const laptop = await deviceWith(records, at('10:30'));
    const [one, two] = [await deviceWith(), await deviceWith()];
    await send('ROSTER', laptop, one);
    await merge(two, await buildBundle(aClub(), 'ROSTER', null, one, false));
    expect(await asked(two)).toEqual([]);
    await merge(two, await buildBundle(aClub(), 'ROSTER', null, one, true));
    expect(await asked(two)).toEqual(['Suggested in class']);
  });

  test('stays the laptop’s own: undone there, it does not come back from a phone', async () => {
    const records = { students: [aChild()], live_observations: [asking('TYPE2_EGRA')] };
    const laptop = await deviceWith(records, at('10:30'));
    const phone = await deviceWith({ students: [aChild()] });
    const list = await buildBundle(aClub(), 'ROSTER', null, laptop);
    await merge(phone, list);
    expect(await asked(phone)).toHaveLength(1);
    expect(await tablesToSend(phone)).toEqual([]);
    await deleteClassNotes(['note-1'], laptop);
    await send('RESULTS_SUMMARY', phone, laptop);
    await merge(phone, {
      ...(await buildBundle(aClub(), 'ROSTER', null, laptop)),
      created_at: at('10:40'),
    });
    // Nor with an older list, picked by mistake.
    await merge(phone, list);
    expect(await Promise.all([laptop, phone].map(asked))).toEqual([[], []]);
  });
});

test('a check that is cancelled on the laptop is no longer asked for on the phone whose note asked for it', async () => {
  const trigger = { type: 'TYPE2_EGRA', mode: 'QUEUE_NEXT_WEEK', status: 'QUEUED' } as const;
  const note = aNote({ trigger: { ...trigger, prefill_subtests: [] } });
  const records = { students: [aChild()], live_observations: [note] };
  const laptop = await deviceWith(records, '2026-01-31T11:00:00.000Z');
  const phone = await deviceWith(records, '2026-01-31T11:00:00.000Z');
  await cancelCheck(note.id, laptop);
  await send('ROSTER', laptop, phone);
  const { liveObservations } = await loadClub('club-1', ['liveObservations'], phone);
  expect(waitingTriggers(liveObservations, [], [], [])).toEqual([]);
});

test('a check that was another child’s leaves the note waiting on all devices, also where a phone hears of it late', async () => {
  const trigger = { type: 'TYPE2_EGRA', mode: 'QUEUE_NEXT_WEEK', status: 'QUEUED' } as const;
  const note = aNote({ recorded_at: at('09:00'), trigger: { ...trigger, prefill_subtests: [] } });
  const records = { students: [aChild()], live_observations: [note] };
  const laptop = await deviceWith(records, at('10:30'));
  const phone = await deviceWith(records, at('11:00'));
  const check = aSkillCheck({ assessed_on: '2026-01-17', updated_at: at('10:00') });
  await storeFinishedCheck(check, null, phone);
  await send('RESULTS_SUMMARY', phone, laptop);
  await correctSkillCheck((await laptop.diagnostics.get(check.id))!, 'REMOVE', laptop);

  const { observations } = await loadTeacherPhoneData('club-1', phone);
  expect(observations).toMatchObject([{ trigger: { status: 'DONE' } }]);
  await send('RESULTS_SUMMARY', phone, laptop);
  await send('ROSTER', laptop, phone);
  for (const device of [laptop, phone]) {
    expect(await device.liveObservations.list()).toMatchObject([{ trigger }]);
  }
});

test.each([
  ['PAAAA', 1, 4],
  ['AAPPA', 2, 1],
] as const)(
  'a phone that missed some Saturdays learns how long a child has been away (%s)',
  async (came, heard, weeks) => {
    const saturdays = ['2026-01-10', '2026-01-17', '2026-01-24', '2026-01-31', '2026-02-07'];
    const held = saturdays.map((session_date, i) =>
      aSession({
        class_session_id: session_date,
        session_date,
        week_number: i + 1,
        attendance_records: marks({ 'child-1': came[i] as 'P' | 'A' }, session_date),
      }),
    );
    const away = { students: [aChild({ consecutive_absences: weeks })], class_sessions: held };
    const laptop = await deviceWith(away, '2026-02-07T15:00:00.000Z');
    const before = aChild({ consecutive_absences: came[0] === 'P' ? 0 : heard });
    const phone = await deviceWith({ students: [before], class_sessions: held.slice(0, heard) });
    await send('ROSTER', laptop, phone);
    expect(await childOf(phone)).toMatchObject({ consecutive_absences: weeks });
    // As on a phone that had this list before its version kept them.
    await phone.setMeta('earlier_marks', null);
    await send('ROSTER', laptop, phone);

    const next = { class_session_id: 'next', session_date: '2026-02-14', week_number: 6 };
    await phone.classSessions.put(aSession(next));
    // "All present" comes first, and those who are away are marked after it.
    for (const [status, at, count] of [
      ['P', '2026-02-14T10:00:00.000Z', 0],
      ['A', '2026-02-14T10:01:00.000Z', weeks + 1],
    ] as const) {
      const sessions = await phone.classSessions.list();
      const marked = marks({ 'child-1': status }).map(mark => ({ ...mark, updated_at: at }));
      await saveAttendance('next', marked, { sessions, students: [await childOf(phone)] }, phone);
      expect(await childOf(phone)).toMatchObject({ consecutive_absences: count });
    }
    await send('ROSTER', laptop, phone);
    expect(await childOf(phone)).toMatchObject({ consecutive_absences: weeks + 1 });
  },
);

test.each([
  ['hasn’t heard of a rained-off Saturday', 'PFA', 1, []],
  ['hasn’t heard of a rained-off Saturday between two absences', 'PAFA', 1, [2]],
  ['was there on it, and not when the child came since', 'PFPAA', 2, [2]],
] as const)(
  'a phone that %s asks after the same children as the laptop',
  async (_, weeks, heard, away) => {
    const held = [...weeks].map((came, i) => {
      const day = saturdayOf(i + 2);
      const fellOut = came === 'F';
      const attendance_records = marks(
        { 'child-1': came === 'P' ? 'P' : 'A', 'child-2': fellOut ? 'A' : 'P' },
        // "Everyone else absent" is stamped back by a year or more.
        fellOut ? `2025${day.slice(4)}` : day,
      );
      return sessionOfWeek(i + 2, {}, { attendance_records, ended_at: `${day}T12:00:00.000Z` });
    });
    const children = [aChild(), aChild({ student_id: 'child-2', learner_code: 'ZLM-002' })];
    const after = (sessions: readonly ClassSession[]) => ({
      students: children.map(child => recomputeAbsenceStreaks([child], sessions)[0] ?? child),
      class_sessions: [...sessions],
    });
    const now = `${saturdayOf(weeks.length + 2)}T08:00:00.000Z`;
    const laptop = await deviceWith(after(held), now);
    const phone = await deviceWith(after(held.slice(0, heard)), now);
    await send('ROSTER', laptop, phone);
    for (const device of [laptop, phone]) {
      const { students, classSessions } = await loadClub(
        'club-1',
        ['students', 'classSessions'],
        device,
      );
      const asked = absenceFollowUps(students, classSessions);
      expect(asked.map(child => child.consecutive_absences)).toEqual(away);
    }
  },
);

test('a mark put right two weeks later reaches a phone that has the session, and takes nothing from it', async () => {
  const class_sessions = ['2026-01-17', '2026-01-24', '2026-01-31'].map((session_date, i) =>
    aSession({
      class_session_id: session_date,
      session_date,
      week_number: i + 2,
      ended_at: `${session_date}T12:00:00.000Z`,
      attendance_records: marks({ 'child-1': 'A', 'child-2': 'P' }),
    }),
  );
  const students = [
    aChild({ consecutive_absences: 3 }),
    aChild({ student_id: 'child-2', learner_code: 'ZLM-002' }),
  ];
  const records = { students, class_sessions };
  const laptop = await deviceWith(records, '2026-01-31T15:00:00.000Z');
  const phone = await deviceWith(records, '2026-01-31T15:10:00.000Z');
  const newPhone = await deviceWith({}, '2026-01-31T15:20:00.000Z');
  const mark = async (device: Store, id: string, status: 'P' | 'A') => {
    const marked = marks({ [id]: status }).map(one => ({ ...one, updated_at: device.nowIso() }));
    const known = { sessions: await device.classSessions.list(), students };
    await saveAttendance('2026-01-17', marked, known, device);
  };
  await mark(laptop, 'child-1', 'P');
  await mark(phone, 'child-2', 'A');
  for (const device of [phone, newPhone]) {
    await send('ROSTER', laptop, device);
    expect(await childOf(device)).toMatchObject({ consecutive_absences: 2 });
  }
  const corrected = await phone.classSessions.get('2026-01-17');
  expect(corrected?.attendance_records.map(({ status }) => status)).toEqual(['P', 'A']);
  expect(corrected?.ended_at).toBeTruthy();
});

test('a phone that got its list during check-in and missed the next Saturday learns how that day went', async () => {
  const held = (session_date: string, week_number: number, status: 'P' | 'A', time: string) => {
    const updated_at = `${session_date}T${time}:00.000Z`;
    const attendance_records = marks({ 'child-1': status }).map(mark => ({ ...mark, updated_at }));
    const day = { class_session_id: session_date, session_date, week_number };
    return aSession({ ...day, attendance_records });
  };
  const ended_at = '2026-01-17T12:00:00.000Z';
  const class_sessions = [
    { ...held('2026-01-17', 2, 'A', '10:20'), ended_at },
    held('2026-01-24', 3, 'A', '10:00'),
  ];
  const away = { students: [aChild({ consecutive_absences: 2 })], class_sessions };
  const laptop = await deviceWith(away, '2026-01-31T09:00:00.000Z');
  const heard = { students: [aChild()], class_sessions: [held('2026-01-17', 2, 'P', '10:00')] };
  const phone = await deviceWith(heard, '2026-01-31T09:10:00.000Z');
  await send('ROSTER', laptop, phone);
  expect(await childOf(phone)).toMatchObject({ consecutive_absences: 2 });
  const attendance_records = [{ status: 'A' }];
  const known = await phone.classSessions.get('2026-01-17');
  expect(known).toMatchObject({ ended_at, attendance_records });
});

test('an older list that comes after the newest counts no absence that was put right since', async () => {
  const class_sessions = ['2026-01-17', '2026-01-24', '2026-01-31'].map((session_date, i) =>
    aSession({
      class_session_id: session_date,
      session_date,
      week_number: i + 2,
      attendance_records: marks({ 'child-1': 'A' }),
    }),
  );
  const away = { students: [aChild({ consecutive_absences: 3 })], class_sessions };
  const laptop = await deviceWith(away, '2026-01-31T11:00:00.000Z');
  const phone = await deviceWith({});
  const older = await buildBundle(aClub(), 'ROSTER', null, laptop);
  const updated_at = laptop.nowIso();
  const marked = marks({ 'child-1': 'P' }).map(mark => ({ ...mark, updated_at }));
  await saveAttendance('2026-01-17', marked, { ...away, sessions: class_sessions }, laptop);
  await updateSession('2026-01-31', session => ({ ...session, ended_at: updated_at }), laptop);
  await send('ROSTER', laptop, phone);
  const heard = await loadEarlierMarks(phone);

  await merge(phone, older);
  expect(await childOf(phone)).toMatchObject({ consecutive_absences: 2 });
  expect(await loadEarlierMarks(phone)).toEqual(heard);
});

test.each(['laptop', 'phone'])(
  'a session made by mistake on the %s and deleted on a phone counts nowhere, and the weeks before still do',
  async madeOn => {
    const session = (session_date: string, week_number: number) =>
      aSession({
        class_session_id: session_date,
        session_date,
        week_number,
        attendance_records: marks({ 'child-1': 'A' }, session_date),
      });
    const saturdays = ['2026-01-10', '2026-01-17', '2026-01-24', '2026-01-31'];
    const held = saturdays.map((day, i) => session(day, i + 1));
    const mistaken = session('2026-02-07', 5);
    const [class_sessions, weeks] =
      madeOn === 'laptop' ? [[...held, mistaken], 5] : ([held, 4] as const);
    const away = { students: [aChild({ consecutive_absences: weeks })], class_sessions };
    const laptop = await deviceWith(away, '2026-02-07T15:00:00.000Z');
    const phone = await deviceWith({}, '2026-02-07T15:10:00.000Z');
    await send('ROSTER', laptop, phone);
    const check = async (marked: ClassSession, count: number) => {
      if (!(await phone.classSessions.get(marked.class_session_id))) {
        await phone.classSessions.put({ ...marked, attendance_records: [] });
      }
      const known = {
        sessions: await phone.classSessions.list(),
        students: [await childOf(phone)],
      };
      await saveAttendance(marked.class_session_id, marked.attendance_records, known, phone);
      expect(await childOf(phone)).toMatchObject({ consecutive_absences: count });
    };
    await check(mistaken, 5);
    await deleteSession(mistaken, phone);
    expect(await childOf(phone)).toMatchObject({ consecutive_absences: 4 });
    // It has not heard of the deletion.
    await rename(laptop, 'Adaeze');
    await send('ROSTER', laptop, phone);
    expect(await childOf(phone)).toMatchObject({ consecutive_absences: 4 });
    await check(session('2026-02-14', 6), 5);
  },
);

test('an older session deleted on a phone counts nowhere once the laptop has heard of it', async () => {
  const held = ['2026-01-10', '2026-01-17', '2026-01-24', '2026-01-31'].map((session_date, i) =>
    aSession({
      class_session_id: session_date,
      session_date,
      week_number: i + 1,
      attendance_records: marks({ 'child-1': 'A' }),
    }),
  );
  const away = { students: [aChild({ consecutive_absences: 4 })], class_sessions: held };
  const phone = await deviceWith(away, '2026-02-07T15:00:00.000Z');
  const laptop = await deviceWith(away, '2026-02-07T15:10:00.000Z');
  await deleteSession(held[1]!, phone);
  await send('ROSTER', laptop, phone);
  await send('RESULTS_SUMMARY', phone, laptop);
  await send('ROSTER', laptop, phone);
  for (const device of [laptop, phone]) {
    expect(await childOf(device)).toMatchObject({ consecutive_absences: 3 });
  }
});

test('a phone forgets the weeks that a deleted child was away, whatever an older list says', async () => {
  // More than the list brings.
  const later = [2, 3, 4, 5, 6, 7, 8, 9, 10].map(week =>
    sessionOfWeek(week, {}, { ended_at: `${saturdayOf(week)}T12:00:00.000Z` }),
  );
  const records = {
    students: [aChild({ consecutive_absences: 1 })],
    class_sessions: [sessionOfWeek(1, { 'child-1': 'A' }), ...later],
  };
  const laptop = await deviceWith(records, `${saturdayOf(10)}T15:00:00.000Z`);
  const phone = await deviceWith({});
  await send('ROSTER', laptop, phone);
  expect(await loadEarlierMarks(phone)).toHaveLength(1);
  await deleteStudent('child-1', { seat: 'T1', roles: ['ADMIN'] }, phone);
  expect(await loadEarlierMarks(phone)).toEqual([]);
  await send('ROSTER', laptop, phone);
  expect(await loadEarlierMarks(phone)).toEqual([]);
});

test('a list that has not heard that a child came counts only the weeks after it, and no holidays', async () => {
  const held = ['2026-01-17', '2026-01-31', '2026-02-07'].map((session_date, i) =>
    aSession({
      class_session_id: session_date,
      session_date,
      week_number: [2, 4, 5][i]!,
      attendance_records: marks({ 'child-1': 'A' }),
    }),
  );
  const away = { students: [aChild({ consecutive_absences: 3 })], class_sessions: held };
  const laptop = await deviceWith(away, '2026-02-07T15:00:00.000Z');
  const came = { ...held[0]!, attendance_records: marks({ 'child-1': 'P' }) };
  const phone = await deviceWith({ students: [aChild()], class_sessions: [came] });
  await send('ROSTER', laptop, phone);
  expect(await childOf(phone)).toMatchObject({ consecutive_absences: 2 });
});

test('a child who came on one of the last week’s two days and has no mark on the other was not away', async () => {
  const held = [
    { session_date: '2026-02-07', attendance_records: marks({ 'child-1': 'P' }) },
    { session_date: '2026-02-11', attendance_records: marks({ obi: 'P' }) },
  ].map((day, i) => aSession({ ...day, class_session_id: `day-${i}`, week_number: 5 }));
  const obi = aChild({ student_id: 'obi', learner_code: 'ZLM-002' });
  const records = { students: [aChild(), obi], class_sessions: held };
  const laptop = await deviceWith(records, '2026-02-18T09:00:00.000Z');
  const phone = await deviceWith({ ...records, class_sessions: held.slice(0, 1) });
  await rename(laptop, 'Adaeze');
  await send('ROSTER', laptop, phone);
  expect(await childOf(phone)).toMatchObject({ display_name: 'Adaeze', consecutive_absences: 0 });
});

test('pages that an adult looks at ahead on a phone are nothing to send, and hide nothing that is', async () => {
  vi.stubGlobal('matchMedia', () => ({ matches: true }));
  onTestFinished(() => void vi.unstubAllGlobals());
  const run = { template: 'CLUB_120', started_at: at('10:00'), events: [] };
  const timeline_run = { ...run, looks_ahead: true } as const;
  const phone = await deviceWith({ class_sessions: [aSession()] });
  await updateSession('session-1', stored => ({ ...stored, timeline_run }), phone);
  expect(await tablesToSend(phone)).toEqual([]);
  await saveAttendance('session-1', marks({ ada: 'P' }), { sessions: [], students: [] }, phone);
  await updateSession('session-1', ({ timeline_run: _, ...stored }) => stored, phone);
  expect(await tablesToSend(phone)).toEqual(['classSessions']);
});

test('a phone’s marks wait to be sent until a list from the laptop brings all of them back', async () => {
  const students = ['child-0', 'child-1', 'child-2'].map(student_id =>
    aChild({ student_id, learner_code: student_id }),
  );
  const records = { students, class_sessions: [aSession()] };
  const laptop = await deviceWith(records, at('11:00'));
  const phone = await deviceWith(records, at('11:05'));
  const checkIn = (child: string, store: Store) =>
    saveAttendance('session-1', marks({ [child]: 'P' }), { sessions: [], students: [] }, store);
  const isWaiting = async () => (await tablesToSend(phone)).includes('classSessions');

  await checkIn('child-1', phone);
  await send('ROSTER', laptop, phone);
  await send('ROSTER', phone, phone);
  expect(await isWaiting()).toBe(true);

  await send('RESULTS_SUMMARY', phone, laptop);
  const list = await buildBundle(aClub(), 'ROSTER', null, laptop);
  await checkIn('child-2', phone);
  await merge(phone, list);
  expect(await isWaiting()).toBe(true);

  await send('RESULTS_SUMMARY', phone, laptop);
  await checkIn('child-0', laptop);
  await send('ROSTER', laptop, phone);
  expect(await isWaiting()).toBe(false);
});

test('what a phone has checked in still waits for the laptop after another phone has sent it back', async () => {
  vi.stubGlobal('matchMedia', () => ({ matches: true }));
  onTestFinished(() => void vi.unstubAllGlobals());
  const records = { students: [aChild({ student_id: 'ada' })], class_sessions: [aSession()] };
  const [phone, other] = [await deviceWith(records), await deviceWith(records)];
  await saveAttendance('session-1', marks({ ada: 'P' }), { sessions: [], students: [] }, phone);
  await send('ROSTER', phone, other);
  await send('ROSTER', other, phone);
  expect(await tablesToSend(phone)).toContain('classSessions');
});

test('a result that comes late from a phone can show a check to a phone set up after it', async () => {
  const child = aChild({ current_group: 'UGO_A1', group_assigned_at: '2026-01-03T10:00:00.000Z' });
  const [laptop, phone] = [
    await deviceWith({ students: [child] }, at('12:00')),
    await deviceWith({ students: [child] }, at('12:00')),
  ];
  const day = { assessed_on: '2026-01-10', completed_at: '2026-01-10T09:05:00.000Z' };
  const first = aPlacementRun('L1', { assessment_id: 'start', ...day });
  await giveResult(await phone.assessments.put(first), phone);
  await giveResult(await laptop.assessments.put(aPlacementRun('L2')), laptop);
  await buildBundle(aClub(), 'ROSTER', null, laptop);
  await send('RESULTS_SUMMARY', phone, laptop);
  const later = await deviceWith();
  await send('ROSTER', laptop, later);
  expect(await toCheck(laptop)).toEqual([['child-1', 'RUN_CHECK']]);
  expect(await toCheck(later)).toEqual(await toCheck(laptop));
});
