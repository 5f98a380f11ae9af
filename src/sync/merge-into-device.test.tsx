import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { previewMerge } from '../data/sync/apply-merge.ts';
import { forgetBackupFolder } from '../data/sync/backup/backup-folder.ts';
import { hasMetOtherDevices, lastSentList } from '../data/sync/phones/other-devices.ts';
import { markAttendance } from '../rules/club/sessions/attendance.ts';
import type { LessonPlan } from '../rules/course/plan/lesson-plan.ts';
import { planFromPreset } from '../rules/course/plan/plan-from-preset.ts';
import { startPlanRunAtSegment } from '../rules/course/run/plan-run.ts';
import type { ClassSession } from '../rules/model/class-session.ts';
import type { SyncBundle } from '../rules/sync/bundle/sync-bundle.ts';
import { services } from '../shell/background/services.ts';
import { session } from '../shell/session/session.ts';
import { SCREEN_CHANNEL } from '../shell/windows/screen-channel.ts';
import { getStore } from '../store/store.ts';
import { aNote } from '../testing/assessment/class-notes.ts';
import { aPlacementRun } from '../testing/assessment/placement-runs.ts';
import { aSkillCheck } from '../testing/assessment/skill-checks.ts';
import { aChild, aClass, aClub, aSession, marks } from '../testing/club/club.ts';
import { TEST_PIN } from '../testing/memory-store.ts';
import { signInAs } from '../testing/sign-in.ts';
import { chooseStick } from '../testing/sync/folders.ts';
import { aBundle } from '../testing/sync/states.ts';
import { mergeIntoDevice } from './merge-into-device.ts';
import { openSameNames } from './same-names.ts';

afterEach(async () => {
  delete services.runBackup;
  await forgetBackupFolder();
});

test('after a merge every page sees the merged club, and the activity log knows of it', async () => {
  await signInAs('TEACHER');
  const cohort = aClub({ name: 'Sunday readers', updated_at: '2099-01-01T00:00:00.000Z' });
  const bundle = aBundle({ cohort, students: [aChild()] }, 'ROSTER');
  await mergeIntoDevice(await previewMerge(session.cohort, bundle), new Map(), { source: 'cloud' });
  expect(session.cohort?.name).toBe('Sunday readers');
  const entries = await getStore().auditLog();
  expect(entries.filter(({ action }) => action === 'IMPORT_MERGE')).toMatchObject([
    {
      target_id: 'club-1',
      details: { kind: 'ROSTER', records_written: 2, records_deleted: 0, source: 'cloud' },
    },
  ]);
});

test('a merge is backed up at once, as the laptop may be closed right after it', async () => {
  await signInAs('LEAD_TEACHER');
  const held = await getStore().classSessions.put(aSession());
  const updated_at = '2099-01-01T00:00:00.000Z';
  const ended = { ...held, updated_at, updated_by_device: 'phone', ended_at: updated_at };
  const bundle = aBundle({ class_sessions: [ended] }, 'RESULTS_SUMMARY');
  await chooseStick();
  const triggers: string[] = [];
  services.runBackup = async () => async (_, trigger) => triggers.push(trigger);
  await mergeIntoDevice(await previewMerge(session.cohort, bundle));
  await expect.poll(() => triggers).toEqual(['SESSION_END']);
  const note = aBundle({ live_observations: [aNote()] }, 'RESULTS_SUMMARY');
  await mergeIntoDevice(await previewMerge(session.cohort, note));
  await expect.poll(() => triggers).toEqual(['SESSION_END', 'CATCH_UP']);
});

function holdPhone(): void {
  const { matchMedia } = window;
  vi.spyOn(window, 'matchMedia').mockImplementation(query =>
    matchMedia(query === '(pointer: coarse)' ? 'all' : query),
  );
  onTestFinished(() => void vi.restoreAllMocks());
}

async function holdNewPhone(): Promise<void> {
  await signInAs('LEAD_TEACHER', 'ADMIN');
  holdPhone();
  const { teacher_id, display_name, roles } = session.teacher!;
  await getStore().updateTeacher(teacher_id, { display_name, roles, seat: null });
  session.syncTeacher();
  await getStore().cohorts.delete('club-1');
  await session.refreshCohort();
}

function sessionWithA2(name: string) {
  const made = aSession({ adult_names: [{ teacher_id: 'on laptop', name }] });
  const T2 = { ...made.teacher_roles.T2, teacher_id: 'on laptop' };
  return { ...made, teacher_roles: { ...made.teacher_roles, T2 } };
}

test.each([
  ['who sits there has the same seat', ' ngozi', 'T2'],
  ['whom nobody knows has none', 'Obi', null],
])('the first list from the laptop seats a phone’s owner: %s', async (_, name, seat) => {
  await holdNewPhone();
  const list = aBundle({ cohort: aClub(), class_sessions: [sessionWithA2(name)] }, 'ROSTER');
  await mergeIntoDevice(await previewMerge(null, list));
  expect(session.teacher?.seat).toBe(seat);
});

test.each([
  ['gives its owner their usual seat', 'T1', [], 'T2'],
  ['leaves a seat that was chosen here', 'T3', [], 'T3'],
  ['leaves the usual seat to whoever has it here', 'T1', ['T2'], 'T1'],
] as const)('a club brought back to a new laptop %s', async (_, atSetup, others, seat) => {
  await signInAs('LEAD_TEACHER', 'ADMIN');
  const { teacher_id, display_name, roles } = session.teacher!;
  await getStore().updateTeacher(teacher_id, { display_name, roles, seat: atSetup });
  for (const taken of others) {
    await getStore().addTeacher({ display_name: 'Obi', roles: ['TEACHER'], seat: taken }, TEST_PIN);
  }
  session.syncTeacher();
  await getStore().cohorts.delete('club-1');
  await session.refreshCohort();
  const held = { cohort: aClub(), class_sessions: [sessionWithA2(display_name)] };
  await mergeIntoDevice(await previewMerge(null, aBundle(held, 'FULL')));
  expect(session.teacher?.seat).toBe(seat);
});

const checkedInBy = (updated_by_device: string) =>
  aSession({
    attendance_records: marks({ 'child-1': 'P' }).map(mark => ({ ...mark, updated_by_device })),
  });

test.each([
  ['two laptops', {}, false],
  ['a phone’s result', { assessments: [aPlacementRun('L1', { device_id: 'phone' })] }, true],
  ['a check-in on a phone', { class_sessions: [checkedInBy('phone')] }, true],
])(
  'a new laptop knows from the backup whether the club has phones: %s',
  async (_, records, isKnown) => {
    await signInAs('LEAD_TEACHER', 'ADMIN');
    await getStore().cohorts.delete('club-1');
    await session.refreshCohort();
    const held = {
      cohort: aClub({ created_by_device: 'first laptop' }),
      assessments: [aPlacementRun('L1', { device_id: 'first laptop' })],
      class_sessions: [checkedInBy('second laptop')],
      ...records,
    };
    const backup = { ...aBundle(held, 'FULL'), from_device: 'second laptop' };
    await mergeIntoDevice(await previewMerge(null, backup));
    expect(await hasMetOtherDevices()).toBe(isKnown);
    expect(await lastSentList()).toEqual(isKnown ? { at: '' } : null);
  },
);

test('a children’s list saved once, which no device has ever answered, speaks for phones only some weeks', async () => {
  await signInAs('LEAD_TEACHER');
  const saved = (weeksAgo: number) =>
    getStore().audit({
      ...{ action: 'EXPORT_FILE', seat: 'T1', roles: [], target_id: 'club-1' },
      details: { kind: 'ROSTER' },
      at: new Date(Date.now() - weeksAgo * 7 * 86_400_000).toISOString(),
    });
  await saved(5);
  expect(await hasMetOtherDevices()).toBe(false);
  await saved(3);
  expect(await hasMetOtherDevices()).toBe(true);
});

test('a phone with the club’s backup makes its sessions, until a laptop’s list brings one', async () => {
  await holdNewPhone();
  const cohort = aClub({ updated_by_device: 'lost phone' });
  const held = { cohort, class_sessions: [aSession()] };
  const restoredClub = async () => (await getStore().getDevice()).restored_club;

  await mergeIntoDevice(await previewMerge(null, aBundle(held, 'FULL')));
  expect(await restoredClub()).toBe('club-1');
  expect(session.teacher?.seat).toBe('T1');
  await mergeIntoDevice(await previewMerge(session.cohort, aBundle(held, 'ROSTER')));
  expect(await restoredClub()).toBe('club-1');
  const withNext = (id: string, fields: Partial<ClassSession> = {}) => {
    const next = aSession({ class_session_id: id, session_date: '2026-01-24', ...fields });
    return aBundle({ ...held, class_sessions: [aSession(), next] }, 'ROSTER');
  };
  const helpers = { ...withNext('made by a helper'), from_phone: true } as const;
  await mergeIntoDevice(await previewMerge(session.cohort, helpers));
  expect(await restoredClub()).toBe('club-1');
  await mergeIntoDevice(await previewMerge(session.cohort, withNext('next')));
  expect(await restoredClub()).toBeNull();

  await getStore().updateDevice({ restored_club: 'club-1' });
  const run = withNext('on the laptop', { session_date: '2026-01-17', on_laptop: true });
  await mergeIntoDevice(await previewMerge(session.cohort, { ...run, from_phone: true }));
  expect(await restoredClub()).toBeNull();

  // That laptop is lost, too.
  await getStore().updateDevice({ restored_club: 'club-1' });
  const since = { ...withNext('made since'), from_phone: true } as const;
  await mergeIntoDevice(await previewMerge(session.cohort, since));
  expect(await restoredClub()).toBe('club-1');
});

test('a helper’s phone that joined with the lead’s backup follows the next list made there', async () => {
  await holdNewPhone();
  const backup = aBundle({ cohort: aClub(), class_sessions: [aSession()] }, 'FULL');
  await mergeIntoDevice(await previewMerge(null, backup));
  const since = new Date(Date.now() + 1000).toISOString();
  const mergeList = async (name: string, fields: Partial<SyncBundle>) => {
    const students = [aChild({ student_id: name, learner_code: name, display_name: name })];
    const list = { ...aBundle({ cohort: aClub(), students }, 'ROSTER'), ...fields };
    await mergeIntoDevice(await previewMerge(session.cohort, list));
    return (await getStore().getDevice()).restored_club;
  };
  // An old file may be of a device that was lost since.
  expect(await mergeList('Tunde', {})).toBe('club-1');
  expect(await mergeList('Bisi', { created_at: since, from_phone: true })).toBe('club-1');
  expect(await mergeList('Kemi', { created_at: since })).toBeNull();
});

test('a phone asks whether two of one name are one child only where the laptop’s list had not both', async () => {
  await signInAs('LEAD_TEACHER');
  holdPhone();
  const names: Record<string, string> = { 'A-1': 'Ada E.', 'A-2': 'Ada E.', 'A-3': 'Ada Eze' };
  const ada = (student_id: string) =>
    aChild({ student_id, learner_code: student_id, display_name: names[student_id]! });
  const mergeList = async (...ids: string[]) => {
    const bundle = aBundle({ cohort: aClub(), students: ids.map(ada) }, 'ROSTER');
    await mergeIntoDevice(await previewMerge(session.cohort, bundle));
    const asked = openSameNames(await getStore().students.list());
    return asked.map(pair => pair.map(child => child.student_id));
  };
  await getStore().students.put(ada('A-1'));
  expect(await mergeList('A-1', 'A-2')).toEqual([]);
  await getStore().students.delete('A-2');
  expect(await mergeList('A-3')).toEqual([['A-1', 'A-3']]);
});

/** Checked in here before the results arrive. */
const obi = aChild({ student_id: 'obi', learner_code: 'ZLM-002' });

test.each([
  ['placed', { assessments: [aPlacementRun('L1')] }],
  ['given a skill check', { diagnostics: [aSkillCheck({ parts: { subtest2_sounds: {} } })] }],
])('a late child whom a phone has %s is checked in on the laptop', async (_, results) => {
  await signInAs('LEAD_TEACHER');
  await getStore().students.putMany([aChild(), obi]);
  await getStore().classSessions.put(aSession({ attendance_records: marks({ obi: 'P' }) }));
  const bundle = aBundle(results, 'RESULTS_SUMMARY');
  await mergeIntoDevice(await previewMerge(session.cohort, bundle));
  const [held] = await getStore().classSessions.list();
  expect(held?.attendance_records).toMatchObject([{}, { student_id: 'child-1', status: 'P' }]);
});

test('a late child whom a phone has marked absent before it was placed here is here', async () => {
  await signInAs('LEAD_TEACHER');
  await getStore().students.putMany([aChild(), obi]);
  const opened = aSession({ attendance_records: marks({ obi: 'P' }) });
  const held = await getStore().classSessions.put(opened);
  const times = {
    entered_at: '2026-01-17T10:20:00.000Z',
    completed_at: '2026-01-17T10:30:00.000Z',
  };
  await getStore().assessments.put(aPlacementRun('L1', times));
  const context = { sessions: [], now: '2026-01-17T10:00:00.000Z', device_id: 'phone' };
  const phones = markAttendance(held, ['child-1'], 'A', context);
  const bundle = aBundle({ class_sessions: [phones] }, 'RESULTS_SUMMARY');
  await mergeIntoDevice(await previewMerge(session.cohort, bundle));
  const [merged] = await getStore().classSessions.list();
  expect(merged?.attendance_records).toMatchObject([{ student_id: 'child-1', status: 'P' }, {}]);
});

test.each([
  ['before', (absence: SyncBundle, result: SyncBundle) => [absence, result]],
  ['after', (absence: SyncBundle, result: SyncBundle) => [result, absence]],
])(
  'a late child is here whose absence, by a clock ten minutes ahead, arrives %s its result',
  async (_, inOrder) => {
    await signInAs('LEAD_TEACHER');
    await getStore().students.putMany([aChild(), obi]);
    const opened = aSession({ attendance_records: marks({ obi: 'P' }) });
    const held = await getStore().classSessions.put(opened);
    const context = { sessions: [], now: '2026-01-17T09:15:00.000Z', device_id: 'phone' };
    const marked = markAttendance(held, ['child-1'], 'A', context);
    const absence = aBundle({ class_sessions: [marked] }, 'RESULTS_SUMMARY');
    const result = aBundle({ assessments: [aPlacementRun('L1')] }, 'RESULTS_SUMMARY');
    for (const bundle of inOrder(absence, result)) {
      await mergeIntoDevice(await previewMerge(session.cohort, bundle));
    }
    const [merged] = await getStore().classSessions.list();
    const mark = merged?.attendance_records.find(({ student_id }) => student_id === 'child-1');
    expect(mark?.status).toBe('P');
  },
);

test('whoever is marked absent here soon after its result arrived stays so, whatever phones send again', async () => {
  await signInAs('LEAD_TEACHER');
  await getStore().students.putMany([aChild(), obi]);
  const opened = await getStore().classSessions.put(
    aSession({ attendance_records: marks({ obi: 'P' }) }),
  );
  const run = aPlacementRun('L1');
  const lists = { assessments: [run], class_sessions: [opened] };
  const statusAfterSync = async () => {
    const bundle = aBundle(lists, 'RESULTS_SUMMARY');
    await mergeIntoDevice(await previewMerge(session.cohort, bundle));
    const held = (await getStore().classSessions.list())[0]!;
    const mark = held.attendance_records.find(({ student_id }) => student_id === 'child-1');
    return { held, status: mark?.status };
  };
  const { held, status } = await statusAfterSync();
  expect(status).toBe('P');
  const now = new Date(Date.parse(run.completed_at!) + 5 * 60_000).toISOString();
  const context = { sessions: [], now, device_id: 'laptop' };
  await getStore().classSessions.put(markAttendance(held, ['child-1'], 'A', context));
  expect((await statusAfterSync()).status).toBe('A');
});

test.each([
  ['the big screen while the session runs', true],
  ['a schedule builder that is open in another window', false],
])('a plan that a phone has changed reaches %s', async (_, isRunning) => {
  await signInAs('LEAD_TEACHER');
  const plan = planFromPreset('club_standard_120', null);
  const timeline_run = startPlanRunAtSegment(plan, null, '2026-01-17T10:00:00.000Z', 'T1');
  const planned = aSession({ club_plan: plan, ...(isRunning && { timeline_run }) });
  const held = await getStore().classSessions.put(planned);
  const at = '2099-01-01T00:00:00.000Z';
  const changed = { ...held, club_plan: { ...plan, start_time: '10:15' }, plan_at: at };
  const bundle = aBundle({ class_sessions: [{ ...changed, updated_at: at }] }, 'RESULTS_SUMMARY');
  const bigScreen = new BroadcastChannel(SCREEN_CHANNEL);
  const heard = new Promise(resolve => {
    bigScreen.onmessage = ({ data }) => resolve(data);
  });
  await mergeIntoDevice(await previewMerge(session.cohort, bundle));
  expect(await heard).toEqual({ kind: 'timeline', class_session_id: 'session-1' });
  bigScreen.close();
});

test('after a merge the day that was taught names every class’s lesson, and the plans to come hold picks alone', async () => {
  await signInAs('TEACHER');
  const store = getStore();
  await store.teams.put(aClass());
  const club_plan: LessonPlan = {
    ...planFromPreset('club_standard_120', null),
    lessons: {
      'station_split-1@class-1': { pack: 'SEASON_A', lesson: 'L05' },
      'station_split-1@B1': { pack: 'SEASON_A', lesson: 'L03', suggested: true },
    },
  };
  const { 'station_split-1@class-1': picked } = club_plan.lessons!;
  const next = { class_session_id: 'next', week_number: 3, session_date: '2099-01-03' };
  const class_sessions = [
    aSession({ attendance_records: marks({ 'child-1': 'P' }) }),
    aSession({ ...next, club_plan, plan_at: '2026-01-10T09:00:00.000Z' }),
  ];
  await mergeIntoDevice(
    await previewMerge(session.cohort, aBundle({ class_sessions }, 'RESULTS_SUMMARY')),
  );
  const [taught, coming] = await Promise.all(
    ['session-1', 'next'].map(id => store.classSessions.get(id)),
  );
  expect(taught?.club_plan?.lessons).toMatchObject({
    'station_split-1@class-1': { lesson: 'L02', suggested: true },
  });
  expect(coming).toMatchObject({ plan_at: '2026-01-10T09:00:00.000Z' });
  expect(coming?.club_plan?.lessons).toEqual({ 'station_split-1@class-1': picked });
});
