import { describe, expect, test, vi } from 'vitest';
import { WAVE_FORM_ROTATIONS } from '../../rules/assessment/big/form-rotation.ts';
import { completeTriggers } from '../../rules/assessment/notes/triggers.ts';
import { overridePlacementGroup } from '../../rules/assessment/placement/assessment-record.ts';
import { assessedElsewhereOn } from '../../rules/assessment/placement/newest-result.ts';
import { nextPlacementForm } from '../../rules/assessment/placement/placement-result.ts';
import { pendingPlanOf } from '../../rules/assessment/skill/next-step-plans.ts';
import { approvePlan, overridePlan } from '../../rules/assessment/skill/plan-decisions.ts';
import { reviewSoundsFromSkillChecks } from '../../rules/assessment/skill/review-sounds.ts';
import { nextSkillCheckForm } from '../../rules/assessment/skill/skill-check-choice.ts';
import { buildAssessBoard } from '../../rules/club/assess-board/assess-board.ts';
import { moveToList } from '../../rules/club/assess-board/queue-changes.ts';
import { emptyStudentDraft } from '../../rules/club/children/student-draft.ts';
import { childrenWithoutTeam, teamOfStudent } from '../../rules/club/classes/team-members.ts';
import { recomputeAbsenceStreaks } from '../../rules/club/sessions/attendance.ts';
import { SPLIT_BASE_4_TRACKS } from '../../rules/club/sessions/seat-layouts.ts';
import { planFromPreset } from '../../rules/course/plan/plan-from-preset.ts';
import { JOLLY_GROUPS } from '../../rules/course/words/phonemes.ts';
import { autoMergeable } from '../../rules/devices/packs/auto-merge.ts';
import { absenceFollowUps } from '../../rules/model/attendance-weeks.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { LearnerFlag } from '../../rules/model/club-constants.ts';
import { isLiveTeam } from '../../rules/model/team.ts';
import type { BundleKind } from '../../rules/sync/bundle/sync-bundle.ts';
import type { Store } from '../../store/store.ts';
import { aNote, anAttempt } from '../../testing/assessment/class-notes.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aSkillCheck } from '../../testing/assessment/skill-checks.ts';
import { aChild, aClass, aClub, aSession, marks } from '../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { at } from '../../testing/sync/states.ts';
import { deviceWith, merge } from '../../testing/sync/stored-club.ts';
import { loadBoard } from '../assessment/board-data.ts';
import {
  giveGroupOfResult,
  giveResult,
  storeAssessment,
  takeOutResult,
} from '../assessment/child-assessments.ts';
import { refreshMasteryWatch } from '../assessment/mastery-watch.ts';
import { storeFinishedCheck } from '../assessment/skill-check-results.ts';
import { loadNextStepPlans } from '../assessment/skill-records.ts';
import { loadSoundData } from '../assessment/sound-data.ts';
import { saveWaveFormSequence } from '../assessment/wave-form-sequence.ts';
import { type ClassOutcome, readClubClasses } from '../club/club-classes.ts';
import { deleteSession } from '../club/delete-session.ts';
import { saveMoveUpDecision } from '../club/move-up-decision.ts';
import { addStudent } from '../club/new-student.ts';
import { saveAttendance } from '../club/save-attendance.ts';
import { finishSession } from '../club/sessions.ts';
import { moveChild, placeChildren, saveClass } from '../club/store-classes.ts';
import { updateStudent } from '../club/students.ts';
import { ensureTeams } from '../club/teams.ts';
import { updateSession } from '../club/update-session.ts';
import { loadClub } from '../load-club.ts';
import { deleteQuizAttempt } from '../planning/quiz-attempts.ts';
import { previewMerge } from './apply-merge.ts';
import { buildBundle } from './bundles.ts';
import { loadCohortState } from './cohort-state.ts';

/* Both devices begin a Saturday with the same records and meet again only after class. */

const childOf = async (store: Store) => (await store.students.get('child-1'))!;

async function send(kind: BundleKind, from: Store, to: Store): Promise<void> {
  await merge(to, await buildBundle(aClub(), kind, null, from));
}

/** The laptop follows nobody. */
async function sendListToLaptop(phone: Store, laptop: Store): Promise<void> {
  await merge(laptop, await buildBundle(aClub(), 'ROSTER', null, phone), undefined, false);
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
    await loadBoard(aClub(), 'session-1', made.session_date, phone, true);

    await merge(laptop, await buildBundle(aClub(), 'RESULTS_SUMMARY', null, phone));
    await merge(phone, await buildBundle(aClub(), 'ROSTER', null, laptop));
    const merged = (await laptop.classSessions.get('session-1'))!;
    expect(merged).toMatchObject({ ...changes, scheduled_assessment_queue: [] });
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

test('a phone that opens the board late leaves the lists as an adult has arranged them', async () => {
  const here = marks({ 'child-1': 'P' });
  const club_plan = planFromPreset('week1_baseline', null);
  const made = aSession({ mode: 'WEEK1_BASELINE', attendance_records: here, club_plan });
  const records = { students: [aChild()], class_sessions: [made] };
  const laptop = await deviceWith(records, at('11:00'));
  const phone = await deviceWith(records, at('11:05'));
  await loadBoard(aClub(), 'session-1', made.session_date, laptop);
  await updateSession('session-1', stored => moveToList(stored, 'child-1', 3), laptop);
  await loadBoard(aClub(), 'session-1', made.session_date, phone, true);

  await merge(laptop, await buildBundle(aClub(), 'RESULTS_SUMMARY', null, phone));
  await merge(phone, await buildBundle(aClub(), 'ROSTER', null, laptop));
  for (const device of [laptop, phone]) {
    const { baseline_waves } = (await device.classSessions.get('session-1'))!;
    expect(baseline_waves?.map(list => list.student_ids)).toEqual([[], [], [], ['child-1']]);
  }
});

test.each(['WEEK1_BASELINE', 'ROUTINE'] as const)(
  'on a %s day the phone lists the children as the laptop does',
  async mode => {
    const students = [...'abc'].map(id => aChild({ student_id: id, learner_code: `ZLM-${id}` }));
    const here = marks({ a: 'P', b: 'P', c: 'A' });
    const made = aSession({ mode, attendance_records: here });
    const records = { students, class_sessions: [made] };
    const laptop = await deviceWith(records, at('11:00'));
    const phone = await deviceWith(records, at('11:05'));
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
      return cards.map(card => [card.student_id, card.slot, card.half, card.half_seat]);
    };
    await place(phone, 'b');
    await listOn(laptop);
    await send('RESULTS_SUMMARY', phone, laptop);
    await send('ROSTER', laptop, phone);
    const list = await listOn(laptop);
    expect(list.map(([id]) => id)).toEqual(['a', 'b', 'c']);
    expect(await listOn(phone)).toEqual(list);
  },
);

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

test.each(['nothing of that class', 'the child in that class', 'the child out of it'] as const)(
  'a child taken out of a class before its first test stays out, by a phone that knew %s',
  async known => {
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

    await send('RESULTS_SUMMARY', phone, laptop);
    const { students, teams } = await readClubClasses('club-1', laptop);
    expect(childrenWithoutTeam(students, teams)).toHaveLength(1);
    await send('ROSTER', laptop, phone);
    expect(await childOf(phone)).toEqual(await childOf(laptop));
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

test('a level that a lead teacher sets stays when another device has placed the child, too', async () => {
  const records = { students: [aChild()], teams: [aClass()] };
  const laptop = await deviceWith(records, at('09:30'));
  const phone = await deviceWith(records, at('09:30'));
  const placed = await storeAssessment(aPlacementRun('L2'), laptop);
  await giveResult(placed, laptop);
  const set = overridePlacementGroup(placed, 'INT', 'Reads at home')!;
  await giveGroupOfResult(await storeAssessment(set, laptop), laptop);
  const later = { assessment_id: 'later', entered_at: at('09:20') };
  await giveResult(await storeAssessment(aPlacementRun('L1', later), phone), phone);

  await send('RESULTS_SUMMARY', phone, laptop);
  await send('ROSTER', laptop, phone);
  for (const device of [laptop, phone]) {
    expect(await childOf(device)).toMatchObject({ current_group: 'ODUM_B' });
  }
});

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

    await sendListToLaptop(phone, laptop);
    await send('ROSTER', laptop, phone);
    for (const device of [laptop, phone]) {
      // Who was there already has been there since then.
      expect(await childOf(device)).toMatchObject({ current_group: 'UGO_A2', ...seat });
    }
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
      const quiz_context = 'REVIEW_14D_PLUS';
      await store.quizAttempts.putMany(
        JOLLY_GROUPS[0]!.map(sound => anAttempt({ skill_id: `PHONEME_${sound}`, quiz_context })),
      );
      await refreshMasteryWatch(aClub(), store, '2026-02-14', store.nowIso());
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
    await sendListToLaptop(phone, laptop);
    for (const device of [laptop, phone]) expect((await childOf(device)).team_id).toBe('second');
  });

  test('on the laptop reaches a phone, and stays when its old list comes back', async () => {
    const [laptop, phone] = await Promise.all([deviceWith(records), deviceWith(records)]);
    await act(laptop);
    await sendListToLaptop(phone, laptop);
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
    await sendListToLaptop(phone, laptop);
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
  await merge(laptop, list, undefined, false);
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
    const day = { assessed_on: '2026-01-10', week_number: 1 };
    const earlier = aPlacementRun('L1', { ...day, entered_at: BEFORE });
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
    await sendListToLaptop(phone, laptop);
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

    await sendListToLaptop(phone, laptop);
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

  await takeOutResult(misread, phone);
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
    await merge(laptop, await buildBundle(aClub(), kind, null, phone), undefined, false);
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
    'are the only ones, and all children are in them, with a list sent %s the results',
    async (_when, isEarlyList) => {
      const { laptop, phones } = await firstDay();
      expect(await classesOn(phones[0]!)).toEqual(['Sunrise', null, ['Sunrise']]);
      if (isEarlyList) for (const phone of phones) await send('ROSTER', laptop, phone);
      for (const phone of phones) await send('RESULTS_SUMMARY', phone, laptop);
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
    expect(await classesOn(phone)).toEqual(['Lions', 'Sunrise', ['Lions', 'Sunrise']]);

    await sendListToLaptop(phone, laptop);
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

test('what a laptop decides after a phone whose clock is hours ahead holds there', async () => {
  const active_flags: LearnerFlag[] = ['FLAG_PROMOTION_WATCH'];
  const child = aChild({ current_group: 'UGO_A1', active_flags });
  const records = { students: [child], class_sessions: [aSession()] };
  const [laptop, phone] = [
    await deviceWith(records, at('09:00')),
    await deviceWith(records, at('17:30')),
  ];
  await saveMoveUpDecision('session-1', { ...approval, decision: 'REASSESS' }, basis, phone);
  await send('RESULTS_SUMMARY', phone, laptop);

  await saveMoveUpDecision('session-1', approval, basis, laptop);
  await send('ROSTER', laptop, phone);
  expect(await childOf(phone)).toMatchObject({ current_group: 'UGO_A2', active_flags: [] });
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

  await sendListToLaptop(phone, laptop);
  expect(await laptop.students.list()).toMatchObject([
    { student_id, display_name: 'Chidi', current_level: 'L1', current_group: 'UGO_A1' },
  ]);
  expect(await laptop.assessments.list()).toMatchObject([{ student_id }]);
  expect(await laptop.classSessions.get('session-1')).toMatchObject({
    attendance_records: here,
    ended_at: at('12:00'),
  });
});

test('after a skill check on the laptop a child gets other cards on a phone', async () => {
  const laptop = await deviceWith({ students: [aChild()] }, at('10:00'));
  const phone = await deviceWith({ students: [aChild()] }, at('10:00'));
  await storeFinishedCheck(aSkillCheck({ form_id: 'A' }), null, laptop);
  await send('ROSTER', laptop, phone);
  expect(nextSkillCheckForm([], await childOf(phone), 'phone', '2026-01-17')).toBe('B');
});

test.each(['laptop', 'phone'])(
  'the warm-up has the same review sounds on both devices, whichever did the first of two skill checks: the %s',
  async first => {
    const laptop = await deviceWith({ students: [aChild()] }, at('10:00'));
    const phone = await deviceWith({ students: [aChild()] }, at('10:00'));
    const soundsOn = async (store: Store) => {
      const plans = await loadNextStepPlans('club-1', store);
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
  },
);

describe("the plans of a child's skill checks on both devices", () => {
  const records = { students: [aChild()] };
  const waitingPlan = async (store: Store) =>
    pendingPlanOf(await store.nextStepPlans.list(), 'child-1');
  const waitsFor = async (store: Store) => (await waitingPlan(store))?.source_assessment_id;

  async function approveOn(store: Store): Promise<void> {
    const approved = approvePlan((await waitingPlan(store))!, 'teacher-1', at('11:30'));
    if (approved.ok) await store.nextStepPlans.put(approved.plan);
  }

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

  test('a phone doesn’t ask for a decision that its list brings', async () => {
    const laptop = await deviceWith(records, at('10:00'));
    const phone = await deviceWith(records, at('11:00'));
    const [plan] = (await storeFinishedCheck(aSkillCheck(), null, phone)).plans;
    await send('RESULTS_SUMMARY', phone, laptop);
    const changed = overridePlan(plan!, 'She reads with Obi.', 'teacher-1', at('10:00'));
    if (changed.ok) await laptop.nextStepPlans.put(changed.plan);
    await send('ROSTER', laptop, phone);
    expect(pendingPlanOf(await phone.nextStepPlans.list(), 'child-1')).toBeNull();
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
  await sendListToLaptop(phone, laptop);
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
  const active_flags: LearnerFlag[] = ['FLAG_ABSENT_CATCHUP'];
  const known = {
    students: [{ ...(await childOf(phone)), active_flags }],
    assessments: await phone.assessments.list(),
    class_sessions: [...records.class_sessions, held(missed, 2, ['child-1']), held(last, 3, [])],
  };
  const laptop = await deviceWith(known, '2026-01-31T08:00:00.000Z');
  await send('ROSTER', laptop, phone);
  expect(await childOf(phone)).toMatchObject({ active_flags });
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
  expect(autoMergeable(result, false)).toBe(true);

  await merge(laptop, list, undefined, false);
  await updateStudent(student_id, child => ({ ...child, age_years: 9 }), phone);
  await send('ROSTER', laptop, phone);
  await sendListToLaptop(phone, laptop);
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
  await send('RESULTS_SUMMARY', phone, laptop);
  await send('ROSTER', laptop, phone);
  for (const device of [laptop, phone]) {
    const codes = (await device.students.list()).map(child => child.learner_code);
    expect(codes).toEqual(['ZLM-014', 'ZLM-015']);
  }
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

test("a score taken out on the laptop does not come back with the phone's results", async () => {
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

test('a long absence stays as long on a phone, which has the last sessions only, until the child comes', async () => {
  const held = Array.from({ length: 12 }, (_, i) => sessionOfWeek(i + 1, { 'child-1': 'A' }));
  const students = [aChild({ consecutive_absences: 12 })];
  const laptop = await deviceWith(
    { students, class_sessions: held },
    `${saturdayOf(13)}T08:00:00Z`,
  );
  await laptop.classSessions.put(sessionOfWeek(13));
  const phone = await deviceWith();
  await send('ROSTER', laptop, phone);
  const weeksAway = async () => (await childOf(phone)).consecutive_absences;
  expect(await weeksAway()).toBe(12);
  const mark = async (status: 'A' | 'P', updated_at: string) => {
    const marked = marks({ 'child-1': status }).map(one => ({ ...one, updated_at }));
    const known = { sessions: await phone.classSessions.list(), students: [await childOf(phone)] };
    await saveAttendance('w13', marked, known, phone);
  };
  await mark('A', `${saturdayOf(13)}T09:00:00.000Z`);
  expect(await weeksAway()).toBe(12);
  await mark('P', `${saturdayOf(13)}T09:10:00.000Z`);
  expect(await weeksAway()).toBe(0);
});

test.each([
  ['hasn’t heard of a Saturday on which nobody came', 'PFA', 1, [2]],
  ['hasn’t heard of one between two absences', 'PAFA', 1, [3]],
  ['was there on it, and not when the child came since', 'PFPAA', 2, [2]],
] as const)(
  'a phone that %s asks after the same children as the laptop',
  async (_, weeks, heard, away) => {
    const held = [...weeks].map((came, i) => {
      const day = saturdayOf(i + 2);
      const fellOut = came === 'F';
      const attendance_records = marks(
        { 'child-1': came === 'P' ? 'P' : 'A', 'child-2': fellOut ? 'A' : 'P' },
        day,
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
      const { students } = await loadClub('club-1', ['students'], device);
      const asked = absenceFollowUps(students);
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

  await merge(phone, older);
  expect(await childOf(phone)).toMatchObject({ consecutive_absences: 2 });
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
