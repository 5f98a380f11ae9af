import { expect, onTestFinished, test, vi } from 'vitest';
import { nextStamp } from '../../base/stamps.ts';
import { childrenInSessions } from '../../rules/club/classes/children-in-session.ts';
import type { ClassEdit } from '../../rules/club/classes/class-change.ts';
import { classesOfSession } from '../../rules/club/classes/classes-of-session.ts';
import { defaultTeamId } from '../../rules/club/classes/default-teams.ts';
import { trackOfStudent } from '../../rules/club/classes/team-members.ts';
import { placementSuggestions } from '../../rules/club/classes/team-placement.ts';
import { lessonTracksOf } from '../../rules/club/move-up/level-history.ts';
import { sessionTemplates } from '../../rules/course/plan/template-pacings.ts';
import { runPacing } from '../../rules/course/run/pacing.ts';
import { startPlanRunAtSegment } from '../../rules/course/run/plan-run.ts';
import { runStatus } from '../../rules/course/run/session-clock.ts';
import { type Student, setActive } from '../../rules/model/student.ts';
import { teamInSession } from '../../rules/model/team.ts';
import { DamagedRecordError } from '../../store/errors.ts';
import type { Store } from '../../store/store.ts';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aChild, aClass, aClub, marks } from '../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { damageRow } from '../../testing/damage.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { at } from '../../testing/sync/states.ts';
import { deviceWith, merge } from '../../testing/sync/stored-club.ts';
import { giveGroupOfResult, giveResult } from '../assessment/child-assessments.ts';
import { buildBundle } from '../sync/bundles.ts';
import { readClubClasses } from './club-classes.ts';
import { deleteClass, moveChild, placeChildren, saveClass } from './store-classes.ts';
import { updateStudent } from './students.ts';
import { ensureTeams } from './teams.ts';

const sunrise = aClass();
const comets = aClass({ team_id: 'class-2', name: 'Comets', level: 'B2' });

async function clubWith(...children: Partial<Student>[]): Promise<Store> {
  const { store } = await memoryStore();
  await store.teams.putMany([sunrise, comets]);
  await store.students.putMany(children.map(aChild));
  return store;
}

function anEdit({ added = [], removed = [], ...edit }: Edit = {}): ClassEdit {
  const { name, level, logo } = sunrise;
  const fields = { name, level, logo };
  return { fields, reason: '', ...edit, added: new Set(added), removed: new Set(removed) };
}
type Edit = Partial<Omit<ClassEdit, 'added' | 'removed'>> & {
  added?: string[];
  removed?: string[];
};

const f1 = { team_id: 'class-1', current_group: 'UGO_A1' } as const;
const f2 = { team_id: 'class-2', current_group: 'UGO_A2' } as const;

test('a class that moves up takes its children along, but not one unticked as not ready', async () => {
  const store = await clubWith(
    { student_id: 'ada', ...f1 },
    { student_id: 'obi', ...f1 },
    { student_id: 'away', ...f1, active: false },
  );
  const fields = { name: 'Sunrise', level: 'B2', logo: sunrise.logo } as const;
  const saved = await saveClass('club-1', 'class-1', anEdit({ fields, removed: ['obi'] }), store);
  expect(saved).toMatchObject({ ok: true, notice: 'Sunrise is saved. 3 children moved.' });
  expect(saved.ok && saved.regrouped.map(({ student_id }) => student_id)).toEqual(['ada', 'away']);
  expect(await store.students.get('obi')).toMatchObject({ team_id: null, current_group: 'UGO_A1' });
  expect(await store.students.get('away')).toMatchObject({ ...f1, current_group: 'UGO_A2' });
});

test.each([
  ['on the next club day', [sessionOfWeek(3, { ada: 'P' })], `${saturdayOf(3)}T09:00:00.000Z`],
  ['between two club days', [], `${saturdayOf(2)}T12:00:00.001Z`],
])(
  'a class that moves up %s, on a laptop that woke up years ago, had its old level before',
  async (_, later, movedAt) => {
    const store = await clubWith({ student_id: 'ada', ...f1 });
    const held = sessionOfWeek(2, { ada: 'P' }, { ended_at: `${saturdayOf(2)}T12:00:00.000Z` });
    await store.cohorts.put(aClub());
    await store.classSessions.putMany([held, ...later]);
    vi.spyOn(store, 'nowIso').mockReturnValue('2015-01-01T09:00:00.000Z');
    const fields = { name: 'Sunrise', level: 'B2', logo: sunrise.logo } as const;
    const saved = await saveClass('club-1', 'class-1', anEdit({ fields }), store);
    const team = saved.ok && saved.team;
    expect(team && teamInSession(team, held).level).toBe('B1');
    expect(await store.students.get('ada')).toMatchObject({ group_assigned_at: movedAt });
  },
);

test.each([
  { when: 'on the Monday', clock: '2026-01-19T09:00:00.000Z', levels: ['B1', 'B2'] },
  { when: 'by a clock a year ahead', clock: '2027-01-19T09:00:00.000Z', levels: ['B1', 'B2'] },
])(
  'where nobody pressed "End session", a class that moves up $when had $levels then and a week later',
  async ({ clock, levels }) => {
    const store = await clubWith({ student_id: 'ada', ...f1 });
    const held = sessionOfWeek(2, { ada: 'P' });
    const planned = sessionOfWeek(3, {}, { club_plan: aPlan([]) });
    await store.classSessions.putMany([held, planned]);
    vi.spyOn(store, 'nowIso').mockReturnValue(clock);
    await saveClass('club-1', 'class-1', anEdit({ fields: { level: 'B2' } }), store);
    const team = (await store.teams.get('class-1'))!;
    const later = { ...planned, attendance_records: marks({ ada: 'P' }, planned.session_date) };
    expect([held, later].map(session => teamInSession(team, session).level)).toEqual(levels);
  },
);

test('a class keeps its level while it can’t be told which club days were over', async () => {
  const store = await clubWith({ student_id: 'ada', ...f1 });
  await store.classSessions.put(sessionOfWeek(2, { ada: 'P' }));
  await damageRow(store, 'classSessions');
  const moveUp = saveClass('club-1', 'class-1', anEdit({ fields: { level: 'B2' } }), store);
  await expect(moveUp).rejects.toThrow(DamagedRecordError);
  expect(await store.teams.get('class-1')).toMatchObject({ level: 'B1' });
});

const toComets = (store: Store) =>
  moveChild('club-1', { student_id: 'ada', team_id: 'class-2', reason: 'Reads well.' }, store);
const withItsClass = (store: Store) =>
  saveClass('club-1', 'class-1', anEdit({ fields: { level: 'B2' } }), store);
const byItsResult = async (store: Store) => {
  const result = aPlacement({ student_id: 'ada', result: { assigned_level: 'L2' } });
  return { ok: (await giveGroupOfResult(result, store)).current_group === 'UGO_A2' };
};

test.each([
  ['alone', toComets, ['class-1', 'class-2']],
  ['with its class', withItsClass, ['class-1', 'class-1']],
  ['to the level of its result', byItsResult, ['class-1', 'class-2']],
])('a child moved up %s and then again stays where it was in between', async (_, move, classes) => {
  const store = await clubWith({
    student_id: 'ada',
    ...f1,
    group_assigned_at: '2026-01-10T10:00:00.000Z',
  });
  await store.teams.putMany([
    aClass({ team_id: 'class-3', name: 'Drummers', level: 'INT' }),
    aClass({ team_id: 'class-4', name: 'Newcomers' }),
  ]);
  const now = vi.spyOn(store, 'nowIso').mockReturnValue(`${saturdayOf(2)}T15:00:00.000Z`);
  expect(await move(store)).toMatchObject({ ok: true });
  now.mockReturnValue(`${saturdayOf(3)}T15:00:00.000Z`);
  const again = { student_id: 'ada', team_id: 'class-3', reason: 'Reads well.' };
  expect(await moveChild('club-1', again, store)).toMatchObject({ ok: true });

  const held = [2, 3].map(week =>
    sessionOfWeek(week, { ada: 'P' }, { ended_at: `${saturdayOf(week)}T12:00:00.000Z` }),
  );
  const [students, teams] = await Promise.all([store.students.list(), store.teams.list()]);
  const assessments = [aPlacement({ student_id: 'ada', assessed_on: '2026-01-10' })];
  const childrenIn = childrenInSessions({ students, teams, sessions: held, assessments });
  expect(held.map(session => childrenIn(session)[0]?.team_id)).toEqual(classes);
  const trackAt = lessonTracksOf({ student: students[0]!, sessions: held, assessments });
  expect(held.map(session => trackAt(session.ended_at!))).toEqual(['B1', 'B2']);
});

const move = (team_id: string) => (store: Store) =>
  moveChild('club-1', { student_id: 'ada', team_id, reason: 'A slip.' }, store);
const setLevel = (level: 'B2' | 'ADV') => (store: Store) =>
  saveClass('club-1', 'class-4', anEdit({ fields: { level } }), store);
const tick = (team_id: string) => (store: Store) =>
  saveClass('club-1', team_id, anEdit({ fields: {}, added: ['ada'], reason: 'A slip.' }), store);

test.each([
  ['alone', move('class-2'), move('class-4')],
  ['with its class', setLevel('B2'), setLevel('ADV')],
  ['by ticking it', tick('class-2'), tick('class-4')],
])(
  'a child given a wrong level %s, and its own again that day, has lost nothing',
  async (_, slip, back) => {
    const store = await clubWith({
      student_id: 'ada',
      team_id: 'class-4',
      current_group: 'ENYI_C',
      group_assigned_at: '2026-01-10T10:00:00.000Z',
      mentor_since: '2026-01-12',
      active_flags: ['FLAG_PROMOTION_WATCH'],
    });
    await store.teams.put(aClass({ team_id: 'class-4', name: 'Bookworms', level: 'ADV' }));
    await store.assessments.put(aPlacement({ student_id: 'ada' }));
    const records = async () => {
      const [[child], [result]] = [await store.students.list(), await store.assessments.list()];
      const { updated_at: _at, updated_by_device: _by, last_edits: _edits, ...ada } = child!;
      return [ada, result!.computed_result];
    };
    const before = await records();
    const now = vi.spyOn(store, 'nowIso').mockReturnValue('2026-01-24T12:00:00.000Z');
    expect(await slip(store)).toMatchObject({ ok: true });
    expect((await store.students.get('ada'))?.current_group).toBe('UGO_A2');
    now.mockReturnValue('2026-01-24T12:05:00.000Z');
    expect(await back(store)).toMatchObject({ ok: true });
    expect(await records()).toEqual(before);

    await slip(store);
    now.mockReturnValue('2026-01-31T12:00:00.000Z');
    await back(store);
    const decided = { group_assigned_at: '2026-01-31T12:00:00.000Z', active_flags: [] };
    expect(await store.students.get('ada')).toMatchObject(decided);
  },
);

test('a child ticked into a class on one device leaves the name that another has given it', async () => {
  const records = { teams: [sunrise], students: [aChild()] };
  const laptop = await deviceWith(records);
  const phone = await deviceWith(records, at('12:30'));
  const none = { added: new Set<string>(), removed: new Set<string>(), reason: '' };
  await saveClass('club-1', 'class-1', { ...none, fields: { name: 'Lions' } }, laptop);
  const ticked = { ...none, fields: {}, added: new Set(['child-1']) };
  expect(await saveClass('club-1', 'class-1', ticked, phone)).toMatchObject({ ok: true, moved: 1 });
  await merge(laptop, await buildBundle(aClub(), 'FULL', null, phone));
  expect(await laptop.teams.get('class-1')).toMatchObject({ name: 'Lions' });
  expect(await laptop.students.get('child-1')).toMatchObject({ team_id: 'class-1' });
});

const scored = { mastery_watch: { jolly_group: 1, set_at: at('09:00') } };

test.each([
  ['before any club day', null, [], {}],
  ['before the next club day', null, [sessionOfWeek(1, { other: 'P' })], {}],
  ['after a Saturday without a check-in', null, [sessionOfWeek(2)], {}],
  ['after a club day', 'B1', [sessionOfWeek(2, { ada: 'P' })], {}],
  ['after its scores in class moved it up', 'B1', [], scored],
])(
  'where nobody tests, a child taken out of its class %s has the level %s',
  async (_, level, sessions, child) => {
    const group_assigned_at = `${saturdayOf(2)}T08:00:00.000Z`;
    const store = await clubWith({ student_id: 'ada', ...f1, group_assigned_at, ...child });
    await store.classSessions.putMany(sessions);
    vi.spyOn(store, 'nowIso').mockReturnValue('2026-01-20T09:00:00.000Z');
    const ticks = { fields: {} };
    await saveClass('club-1', 'class-1', anEdit({ ...ticks, removed: ['ada'] }), store);
    const levelNow = async () => {
      const { students, teams } = await readClubClasses('club-1', store);
      return trackOfStudent(students[0]!, teams);
    };
    expect(await levelNow()).toBe(level);
    // Once more in a class, it is in there like any other child.
    await saveClass(
      'club-1',
      'class-2',
      anEdit({ ...ticks, added: ['ada'], reason: 'Reads.' }),
      store,
    );
    expect(await levelNow()).toBe('B2');
    expect(await store.students.get('ada')).not.toHaveProperty('left_untaught');
  },
);

test('a child moved to another level by hand no longer waits for a move up, nor is it a mentor', async () => {
  const active_flags = ['FLAG_PROMOTION_WATCH' as const];
  const ids = ['by-move', 'by-tick', 'same-level'] as const;
  const store = await clubWith(...ids.map(student_id => ({ student_id, ...f1, active_flags })));
  await store.teams.put(aClass({ team_id: 'class-3', name: 'Stars' }));
  const reason = 'Reads well.';
  await moveChild('club-1', { student_id: 'by-move', team_id: 'class-2', reason }, store);
  const { name, level, logo } = comets;
  const edit = anEdit({ fields: { name, level, logo }, added: ['by-tick'], reason });
  await saveClass('club-1', 'class-2', edit, store);
  await moveChild('club-1', { student_id: 'same-level', team_id: 'class-3', reason: '' }, store);
  const mentor = { student_id: 'mentor', team_id: 'class-4', current_group: 'ENYI_C' } as const;
  await store.teams.put(aClass({ team_id: 'class-4', name: 'Bookworms', level: 'ADV' }));
  await store.students.put(aChild({ ...mentor, mentor_since: '2026-01-10' }));
  await moveChild('club-1', { student_id: 'mentor', team_id: 'class-2', reason }, store);
  expect(await store.students.get('mentor')).not.toHaveProperty('mentor_since');
  const waiting = (await store.students.list()).filter(child => child.active_flags.length > 0);
  expect(waiting.map(child => child.student_id)).toEqual(['same-level']);
});

test('a child from another level needs a reason, which is kept with its latest result', async () => {
  const store = await clubWith({ ...f2 });
  await store.assessments.put(aPlacement());
  const edit = anEdit({ added: ['child-1'] });
  expect(await saveClass('club-1', 'class-1', edit, store)).toEqual({
    ok: false,
    message: 'Some children move to another level. Write one sentence on why.',
  });
  expect(await store.students.get('child-1')).toMatchObject(f2);

  const saved = await saveClass('club-1', 'class-1', { ...edit, reason: ' Too hard. ' }, store);
  expect(saved.ok && saved.regrouped).toEqual([
    { student_id: 'child-1', from: 'UGO_A2', to: 'UGO_A1' },
  ]);
  expect(await store.students.get('child-1')).toMatchObject(f1);
  expect((await store.assessments.get('placement-1'))?.computed_result).toMatchObject({
    teacher_override_group: 'UGO_A1',
    teacher_override_reason: 'Too hard.',
  });
});

test('an editor that was open for a while undoes nothing that another window did', async () => {
  const store = await clubWith({ student_id: 'ada', ...f1 }, { student_id: 'obi', ...f1 });
  // The editor opened with Ada and Obi; since then Obi was deleted and Eze joined.
  await store.deleteStudent('obi', { by_seat: null, by_roles: [] });
  await store.students.put(aChild({ student_id: 'eze', ...f1 }));
  await saveClass('club-1', 'class-1', anEdit(), store);
  const children = await store.students.list();
  expect(children.map(({ student_id, team_id }) => [student_id, team_id])).toEqual([
    ['ada', 'class-1'],
    ['eze', 'class-1'],
  ]);
  await deleteClass('club-1', 'class-2', store);
  expect(await saveClass('club-1', 'class-2', anEdit(), store)).toMatchObject({ ok: false });
  const toComets = { student_id: 'ada', team_id: 'class-2', reason: 'Ready.' };
  expect(await moveChild('club-1', toComets, store)).toMatchObject({ ok: false });
});

test('one child moves to a class of another level only with a reason', async () => {
  const store = await clubWith({ ...f1 });
  const move = { student_id: 'child-1', team_id: 'class-2', reason: '' };
  expect(await moveChild('club-1', move, store)).toMatchObject({ ok: false });
  const moved = await moveChild('club-1', { ...move, reason: 'Reads words.' }, store);
  expect(moved).toMatchObject({ ok: true, notice: 'Ada moved to Comets.' });
  expect(await store.students.get('child-1')).toMatchObject(f2);
});

test.each([
  ['before its first test', ['untick', 'test']],
  ['after it', ['test', 'untick']],
])(
  'a child taken out of a class that was chosen for it, %s, goes where that says',
  async (_, steps) => {
    const store = await clubWith({});
    await store.teams.put(aClass({ team_id: 'lions', name: 'Lions', level: 'INT' }));
    const suggested = async () => {
      const { students, teams, assessments } = await readClubClasses('club-1', store);
      return placementSuggestions(students, teams, assessments).map(({ level }) => level);
    };
    await saveClass('club-1', 'lions', anEdit({ fields: {}, added: ['child-1'] }), store);
    for (const step of steps) {
      expect(await suggested()).toEqual([]);
      if (step === 'untick') {
        await saveClass('club-1', 'lions', anEdit({ fields: {}, removed: ['child-1'] }), store);
      } else {
        const completed_at = nextStamp(store.nowIso(), store.nowIso());
        const run = aPlacementRun('L1', { entered_at: completed_at, completed_at });
        await giveResult(await store.assessments.put(run), store);
      }
    }
    expect(await suggested()).toEqual(['B1']);
    await placeChildren('club-1', new Map([['child-1', null]]), store);
    expect(await store.students.get('child-1')).toMatchObject(f1);
  },
);

test('a class is deleted when all have left; one who comes back joins the next class of its level', async () => {
  const store = await clubWith({ ...f1, active: false, enrollment_status: 'ALUMNI' });
  expect(await deleteClass('club-1', 'class-1', store)).toMatchObject({ ok: true });
  await updateStudent('child-1', child => setActive(child, true), store);
  await ensureTeams('club-1', store);
  expect(await store.students.get('child-1')).not.toHaveProperty('team_id');
  await store.teams.put(aClass({ team_id: 'lions', name: 'Lions' }));
  await ensureTeams('club-1', store);
  expect(await store.students.get('child-1')).toMatchObject({ ...f1, team_id: 'lions' });
});

test('a class is deleted only when nobody is left in it, not even a child who is away', async () => {
  const store = await clubWith({ ...f1, active: false });
  expect(await deleteClass('club-1', 'class-1', store)).toEqual({
    ok: false,
    message: 'Only an empty class can be deleted.',
  });
  expect(await deleteClass('club-1', 'class-2', store)).toMatchObject({ ok: true });
  expect(await store.teams.get('class-2')).toHaveProperty('deleted_at');
});

test('a block for a deleted class is hidden in the sessions to come, and kept in those that were', async () => {
  vi.setSystemTime(`${saturdayOf(4)}T08:00:00`);
  onTestFinished(() => void vi.useRealTimers());
  const store = await clubWith();
  await store.cohorts.put(aClub());
  const song = aBlock('custom_card', { instance_id: 'song', only: 'class-2' });
  const withSong = { club_plan: aPlan([aBlock('silent_signal'), song]) };
  const onlySong = { club_plan: aPlan([song]) };
  await store.classSessions.putMany([
    sessionOfWeek(3, {}, withSong),
    sessionOfWeek(4, {}, withSong),
    sessionOfWeek(5, {}, onlySong),
  ]);
  await deleteClass('club-1', 'class-2', store);
  const sessions = await store.classSessions.list();
  const isOn = sessions.map(({ class_session_id: id, club_plan, plan_at }) => [
    id,
    club_plan!.blocks.find(({ instance_id }) => instance_id === 'song')!.enabled,
    plan_at !== undefined,
  ]);
  // A plan without any block that is on could not be opened again.
  expect(isOn.sort()).toEqual([
    ['w3', true, false],
    ['w4', false, true],
    ['w5', true, false],
  ]);
});

test('a running session leaves the block of a deleted class for the next one', async () => {
  vi.setSystemTime(`${saturdayOf(2)}T10:00:00`);
  onTestFinished(() => void vi.useRealTimers());
  const store = await clubWith();
  await store.cohorts.put(aClub());
  const song = aBlock('custom_card', { instance_id: 'song', only: 'class-2' });
  const club_plan = aPlan([aBlock('silent_signal'), song, aBlock('break')]);
  const timeline_run = startPlanRunAtSegment(club_plan, 1, store.nowIso(), null);
  await store.classSessions.put(sessionOfWeek(2, {}, { club_plan, timeline_run }));
  const shownBlock = async () => {
    const run = (await store.classSessions.get('w2'))!.timeline_run!;
    const pacing = runPacing(sessionTemplates(), run)!;
    return pacing.segments[runStatus(pacing, run, store.nowIso()).current!.index]!.club_instance;
  };
  expect(await shownBlock()).toBe('song');
  expect(await deleteClass('club-1', 'class-2', store)).toMatchObject({ running: ['w2'] });
  expect(await shownBlock()).toBe('break-1');

  await store.teams.put(comets);
  // Moved along, it would pass for a run of today.
  const rehearsed = startPlanRunAtSegment(club_plan, 1, '2026-01-16T18:00:00.000Z', null);
  await store.classSessions.put(sessionOfWeek(2, {}, { club_plan, timeline_run: rehearsed }));
  expect(await deleteClass('club-1', 'class-2', store)).toMatchObject({ running: [] });
  expect(await store.classSessions.get('w2')).not.toHaveProperty('timeline_run');
});

test('a class made beside one that has changed its level was not there before', async () => {
  const store = await clubWith({ student_id: 'ada' });
  const changed = aClass({ team_id: defaultTeamId('club-1', 'INT'), level: 'ADV' });
  await store.teams.put(changed);
  await store.assessments.put(aPlacement({ student_id: 'ada', result: { assigned_level: 'L3' } }));
  await placeChildren('club-1', new Map([['ada', null]]), store);
  const made = (await store.teams.list()).find(team => team.level === 'INT')!;
  const held = sessionOfWeek(1, { ada: 'P' }, { ended_at: '2026-01-10T12:00:00.000Z' });
  expect(classesOfSession([changed, made], held)).toEqual([changed]);
});

test('assessed children of a level without a class get one together', async () => {
  const store = await clubWith({ student_id: 'ada' }, { student_id: 'obi' }, { student_id: 'eze' });
  await store.teams.put(aClass({ team_id: 'class-3', name: 'drummers' }));
  await store.assessments.putMany(
    ['ada', 'obi', 'eze'].map(student_id =>
      aPlacement({ assessment_id: student_id, student_id, result: { assigned_level: 'L3' } }),
    ),
  );
  const shown = new Map([
    ['ada', null],
    ['obi', null],
  ]);
  const placed = await placeChildren('club-1', shown, store);
  expect(placed).toMatchObject({ notice: '2 children were placed in classes.' });
  const made = (await store.teams.list()).filter(team => team.level === 'INT');
  expect(made).toMatchObject([{ name: 'Drummers 2', updated_by_device: 'auto-teams' }]);
  const { team_id } = made[0]!;
  expect(await store.students.get('obi')).toMatchObject({ team_id, current_group: 'ODUM_B' });
  expect(await store.students.get('eze')).not.toHaveProperty('team_id');

  const again = await placeChildren('club-1', shown, store);
  expect(again).toMatchObject({ ok: true, notice: '0 children were placed in classes.' });
});
