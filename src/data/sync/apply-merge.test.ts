/*
 * Checks what a merge of two devices' data leaves behind, on stores in memory. A test typically
 * fills a device, merges a bundle into it and compares the returned plan, the stored child or the
 * whole state. Some tests take preview and apply apart, to write something in between. Others send
 * bundles both ways, since two devices have to end up with the same data whichever merges first.
 */
import { afterEach, describe, expect, test, vi } from 'vitest';
import { JOLLY_GROUPS } from '../../rules/course/words/phonemes.ts';
import type { StateOfClub } from '../../rules/sync/bundle/build-bundles.ts';
import { decodeBundle, encodeBundle } from '../../rules/sync/bundle/bundle-codec.ts';
import { lostCheckIns } from '../../rules/sync/merge/lost-check-ins.ts';
import { CHILD_TABLES } from '../../store/child-records.ts';
import type { Store } from '../../store/store.ts';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { anAttempt } from '../../testing/assessment/class-notes.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aChild, aClub, aSession, marks } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { fillClub } from '../../testing/club/full-club.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { aBundle, aSampleState, at, by } from '../../testing/sync/states.ts';
import { deviceWith, merge } from '../../testing/sync/stored-club.ts';
import { loadBoard } from '../assessment/board-data.ts';
import { saveAttendance } from '../club/save-attendance.ts';
import { applyMerge, previewList, previewMerge } from './apply-merge.ts';
import { buildBundle, markBundleExported } from './bundles.ts';
import { loadCohortState } from './cohort-state.ts';

afterEach(() => vi.restoreAllMocks());

const stateOf = (store: Store) => loadCohortState(aClub(), store);
const childOf = async (store: Store) => (await store.students.get('child-1'))!;
const results = (records: Partial<StateOfClub>) => aBundle(records, 'RESULTS_SUMMARY');
/**
 * A plan that writes and deletes nothing. Records under keep retain the stamp they have; those
 * under fresh get a new one and then wait to be sent, as the conflict tests show.
 */
const NOTHING = { keep: [], fresh: [], deletes: [], tombstones: [], session_tombstones: [] };

test('an empty device restored from a full bundle equals the old one', async () => {
  const old = await deviceWith();
  await fillClub(old, {
    children: 30,
    classes: 4,
    sessions: 6,
    placements: 2,
    today: '2026-03-07',
  });
  // The sample club is made without its derived fields, which a first merge works out.
  const { store: first } = await memoryStore();
  await merge(first, await buildBundle(aClub(), 'FULL', null, old));
  // Encoding and decoding takes the bundle through its file form too, so a field lost there shows
  // up in the comparison below.
  const backup = decodeBundle(encodeBundle(await buildBundle(aClub(), 'FULL', null, first)))!;

  const { store: restored } = await memoryStore();
  await merge(restored, backup);
  expect(await stateOf(restored)).toEqual(await stateOf(first));
  // Compared with the old device as well: first was itself filled by a merge, and a loss in both
  // merges would not show between those two.
  expect((await stateOf(restored)).assessments).toEqual((await stateOf(old)).assessments);
  // What came in by a merge is not waiting to be sent out again.
  expect(await restored.unexportedCount()).toBe(0);
  expect(await merge(restored, backup)).toEqual(NOTHING);
});

test('a bundle that can not be merged, or not stored, changes nothing', async () => {
  const store = await deviceWith(aSampleState());
  const otherClub = aBundle({ cohort: aClub({ cohort_id: 'club-2' }) });
  await expect(merge(store, otherClub)).rejects.toThrow('Cannot merge: COHORT_MISMATCH');
  // An attempt without a stamp can't be stored. The new child and the deletion travel with it, so
  // that a merge that got halfway would show in the state.
  const unstamped = anAttempt({ attempt_id: 'new', updated_at: undefined as never });
  const tombstones = [{ student_id: 'other', deleted_at: at('08:00') }];
  const students = [aChild({ student_id: 'obi' })];
  await expect(
    merge(store, aBundle({ students, quiz_attempts: [unstamped], tombstones })),
  ).rejects.toThrow('quizAttempts new: keepStamp needs updated_at and updated_by_device.');
  expect(await stateOf(store)).toEqual(aSampleState());
});

test('a phone that missed the Saturday on which a child came back brings nothing new', async () => {
  // Absent in weeks 2 and 3 and present in week 4, which brings the count back to 0.
  const days = [2, 3, 4].map(week => sessionOfWeek(week, { 'child-1': week === 4 ? 'P' : 'A' }));
  const child = aChild({ consecutive_absences: 0 });
  const store = await deviceWith({ students: [child], class_sessions: days });
  const class_sessions = days.slice(0, 2);
  // The phone's 2 is right for the two weeks it has, but it must not replace the 0 that week 4
  // gives here.
  const bundle = aBundle({ students: [{ ...child, consecutive_absences: 2 }], class_sessions });
  const { result } = await previewMerge(aClub(), bundle, store);
  expect(result.ok && result.report).toMatchObject({ added: 0, updated: 0, conflicts: [] });
  expect(await merge(store, bundle)).toEqual(NOTHING);
});

test('a withdrawn consent deletes the child and its records, and is noted once', async () => {
  const store = await deviceWith(aSampleState());
  const tombstones = [{ student_id: 'child-1', deleted_at: at('08:00') }];
  const plan = await merge(store, results({ tombstones }));
  // The child itself plus the number of child tables. The session is no delete: it stays and loses
  // the child's mark.
  expect(plan.deletes).toHaveLength(1 + CHILD_TABLES.length);
  expect(plan.keep).toMatchObject([{ table: 'classSessions', put: { attendance_records: [] } }]);
  // The whole sample state comes in again, with the child in it; the tombstone has to keep the
  // child from returning.
  expect(await merge(store, aBundle(aSampleState({ tombstones })))).toEqual(NOTHING);
  // The tombstone is set aside because it has to name the child. No other record may still do so.
  const { tombstones: noted, ...records } = await stateOf(store);
  expect(noted).toEqual(tombstones);
  expect(JSON.stringify(records)).not.toContain('child-1');
});

test('a new laptop’s list asks a phone only about the children whom the phone itself has changed', async () => {
  const store = await deviceWith();
  // The stamp tells who changed a child last: obi bears the phone's own device id, ada that of the
  // old laptop.
  const phone = await store.deviceId();
  const students = [
    aChild({ student_id: 'ada', learner_code: 'ZLM-001', ...by('old laptop', '09:00') }),
    aChild({ student_id: 'obi', learner_code: 'ZLM-002', ...by(phone, '09:00') }),
  ];
  await merge(store, aBundle({ students }));
  // Later than both stamps, so both children are updated, but a question is asked just for obi,
  // where a change made on this phone would be lost.
  const changed = { active: false, ...by('new laptop', '10:00') };
  const list = aBundle({ students: students.map(child => ({ ...child, ...changed })) }, 'ROSTER');
  const { result } = await previewList(aClub(), list, store);
  expect(result.ok && result.report).toMatchObject({
    updated: 2,
    conflicts: [{ student_id: 'obi' }],
  });
});

describe('what is written between preview and merge', () => {
  const ON_LAPTOP = {
    students: ['ada', 'obi', 'uche'].map(student_id => aChild({ student_id })),
    class_sessions: [aSession(by('laptop', '11:00'))],
  };
  // A mark that comes in with a bundle, while markHere below saves one on the device itself.
  const marking = (id: string) =>
    results({ class_sessions: [aSession({ attendance_records: marks({ [id]: 'P' }) })] });
  const markHere = (store: Store, id: string) =>
    saveAttendance('session-1', marks({ [id]: 'P' }), { sessions: [], students: [] }, store);
  const markedIn = async (store: Store) =>
    (await store.classSessions.get('session-1'))!.attendance_records.map(mark => mark.student_id);

  test('is kept, also what comes in the last moment', async () => {
    const store = await deviceWith(ON_LAPTOP);
    const preview = await previewMerge(aClub(), marking('ada'), store);
    // From here on the preview is out of date: it was made before obi was marked.
    await markHere(store, 'obi');
    const write = store.applySyncPlan.bind(store);
    vi.spyOn(store, 'applySyncPlan').mockImplementationOnce(async (...plan) => {
      // Lands after the plan was worked out and before it is written, the latest moment at which a
      // mark can slip in.
      await markHere(store, 'uche');
      return write(...plan);
    });
    await applyMerge(preview, new Map(), store);
    expect(await markedIn(store)).toEqual(['ada', 'obi', 'uche']);
  });

  test('is kept when the board fills the queue in the last moment, which moves no stamp', async () => {
    const [made] = ON_LAPTOP.class_sessions;
    const class_sessions = [{ ...made!, attendance_records: marks({ obi: 'P' }) }];
    const store = await deviceWith({ ...ON_LAPTOP, class_sessions });
    const write = store.applySyncPlan.bind(store);
    vi.spyOn(store, 'applySyncPlan').mockImplementationOnce(async (...plan) => {
      // Loading the board writes the queue into the session but leaves its stamp as it was, so
      // comparing stamps would not reveal the change and the merge would write over the queue.
      await loadBoard(aClub(), 'session-1', made!.session_date, store);
      return write(...plan);
    });
    await merge(store, marking('ada'));
    expect(await markedIn(store)).toEqual(['ada', 'obi']);
    const { scheduled_assessment_queue } = (await store.classSessions.get('session-1'))!;
    expect(scheduled_assessment_queue).toEqual(['obi']);
  });

  test('is kept when two merges run at once and neither moves a stamp', async () => {
    const store = await deviceWith(ON_LAPTOP);
    // Both can plan from the same unmarked session. The one that stores second has to take in the
    // other's mark instead of replacing the list with its own.
    await Promise.all([merge(store, marking('ada')), merge(store, marking('obi'))]);
    expect(await markedIn(store)).toEqual(['ada', 'obi']);
  });

  test('is reported when it never ends', async () => {
    const store = await deviceWith(ON_LAPTOP);
    // The answer CHANGED sends applyMerge back to plan again. Given each time, it would keep it
    // going for good, so it has to give up with a message.
    vi.spyOn(store, 'applySyncPlan').mockResolvedValue('CHANGED');
    await expect(merge(store, marking('ada'))).rejects.toThrow('Nothing was changed. Try again.');
  });

  test('can be another club, and then nothing is merged', async () => {
    const { store } = await memoryStore();
    // Previewed with null, as a device that has no club yet.
    const preview = await previewMerge(null, aBundle(ON_LAPTOP), store);
    // The club appears after the preview, so the mismatch can't be found until the merge is
    // applied.
    await store.cohorts.put(aClub({ cohort_id: 'club-2' }));
    await expect(applyMerge(preview, new Map(), store)).rejects.toThrow('COHORT_MISMATCH');
    expect(await store.students.list()).toEqual([]);
  });
});

describe('a conflict', () => {
  // A stamp this late beats any edit made at the right time, if the later one simply wins.
  const AHEAD = '2027-01-17T10:00:00.000Z';

  // In both rows the chosen side has the earlier stamp and the other is ahead, so the decision has
  // to win against the order of the clocks.
  test.each([
    ['LOCAL', 'Laptop', at('10:00'), AHEAD],
    ['INCOMING', 'Phone', AHEAD, at('10:00')],
  ] as const)(
    'decided for %s against a clock a year ahead holds on both devices',
    async (side, display_name, laptopTime, phoneTime) => {
      // The name also serves as the device, so the child's display name tells whose version was
      // kept.
      const child = (name: string, updated_at: string) => ({
        students: [aChild({ display_name: name, updated_at, updated_by_device: name })],
      });
      const laptop = await deviceWith(child('Laptop', laptopTime));
      const fromPhone = aBundle(child('Phone', phoneTime));
      const plan = await merge(laptop, fromPhone, new Map([['student:child-1', side]]));
      // The decision goes out under a new stamp, also where the local version is kept. Under its
      // old one it would lose to the version that is ahead as soon as the devices meet again.
      expect(plan).toMatchObject({ keep: [], fresh: [{ table: 'students' }] });
      expect(await laptop.listUnexported()).toEqual([{ table: 'students', id: 'child-1' }]);

      const phone = await deviceWith(child('Phone', phoneTime));
      await merge(phone, await buildBundle(aClub(), 'ROSTER', null, laptop));
      // The phone's old bundle once more, now without a decision: the question is settled and its
      // late stamp may not win after all.
      await merge(laptop, fromPhone);
      expect([await childOf(laptop), await childOf(phone)]).toMatchObject([
        { display_name },
        { display_name },
      ]);
    },
  );

  test("over taps gives the child the chosen version's level; the suggested side adds nothing", async () => {
    const store = await deviceWith({
      students: [aChild()],
      assessments: [aPlacementRun('L1', by('laptop', '11:00'))],
    });
    // The same placement in two versions: L1 stored here at 11:00, L0 from the phone at 10:00.
    const bundle = aBundle({ assessments: [aPlacementRun('L0', by('phone', '10:00'))] });
    const choose = (side: 'LOCAL' | 'INCOMING') =>
      merge(store, bundle, new Map([['assessment:placement-1', side]]));
    // The later version is the suggested one and is already stored, so choosing it leaves nothing
    // to write.
    expect(await choose('LOCAL')).toEqual(NOTHING);
    expect((await choose('INCOMING')).fresh).toMatchObject([{ table: 'assessments' }]);
    // The level follows the version that was chosen, L0, though its stamp is the earlier one.
    expect(await childOf(store)).toMatchObject({ current_level: 'L0' });
  });
});

describe("a child's derived fields", () => {
  const PLACED = { current_level: 'L2', last_assessed_at: at('10:05') } as const;
  const placement = aPlacement({ result: { assigned_level: 'L2', recommended_group: 'UGO_A2' } });
  // The child is absent unless 'P' is passed.
  const absentIn = (week: number, status: 'P' | 'A' = 'A') =>
    sessionOfWeek(week, { 'child-1': status });

  test('a first placement gives level, group and class under the old stamps, and they stay', async () => {
    const laptop = await deviceWith({ students: [aChild()] });
    await merge(laptop, results({ assessments: [placement] }));
    // The stamps are those of aChild, because what follows from a result is no edit. With a new
    // stamp it could beat a real edit made on another device.
    const placed = aChild({
      ...PLACED,
      last_form_used: 'FORM_A',
      current_group: 'UGO_A2',
      group_assigned_at: at('10:05'),
      team_id: 'team-b2-club-1',
    });
    expect(await childOf(laptop)).toEqual(placed);
    // The class that the child now points to has to exist as a record too.
    expect(await laptop.teams.list()).toMatchObject([{ team_id: 'team-b2-club-1' }]);

    // The same child under the same stamps, but from before the placement: its missing level and
    // group must not wipe out the derived ones.
    const lastWeeksBackup = aBundle({ students: [aChild()] });
    expect(await merge(laptop, lastWeeksBackup)).toEqual(NOTHING);
    const otherPhone = await deviceWith({ students: [aChild()] });
    // A children's list carries no assessments, so the other phone can't work these fields out and
    // has to take them from the child.
    await merge(otherPhone, await buildBundle(aClub(), 'ROSTER', null, laptop));
    expect(await childOf(otherPhone)).toEqual(placed);
  });

  test('a later result changes the level and leaves the group', async () => {
    // Already in a group, so the placement's UGO_A2 is not applied; a recommendation fills a group
    // just where none is set.
    const store = await deviceWith({ students: [aChild({ current_group: 'UGO_A1' })] });
    await merge(store, results({ assessments: [placement] }));
    expect(await childOf(store)).toMatchObject({ ...PLACED, current_group: 'UGO_A1' });
  });

  test('the level survives an edit on a phone that never saw the placement', async () => {
    const laptop = await deviceWith({ students: [aChild(PLACED)], assessments: [placement] });
    // Later than the laptop's copy, so its age wins, but it has no level because that phone never
    // got the placement.
    const edited = aChild({ age_years: 9, ...by('phone', '11:00') });
    await merge(laptop, aBundle({ students: [edited] }, 'ROSTER'));
    expect(await childOf(laptop)).toMatchObject({ ...PLACED, age_years: 9 });
  });

  test.each([
    ['no placement', []],
    ['only an older placement', [aPlacement({ assessed_on: '2026-01-10' })]],
  ])('attendance leaves level and flags alone on a device with %s', async (_name, assessments) => {
    const inLevel = { current_group: 'UGO_A2', team_id: null } as const;
    const child = aChild({ ...PLACED, ...inLevel, active_flags: ['FLAG_ROTE_MEMORIZER'] });
    const store = await deviceWith({ students: [child], assessments });
    await merge(store, results({ class_sessions: [absentIn(1), absentIn(2)] }));
    // Just the count moves. Working out the level from what this device holds would clear it, or
    // set it back to the older placement.
    expect(await childOf(store)).toEqual({ ...child, consecutive_absences: 2 });
  });

  test('weeks absent are counted again without a deleted session, and against an old copy', async () => {
    const students = [aChild({ consecutive_absences: 2 })];
    const store = await deviceWith({ students, class_sessions: [absentIn(1), absentIn(2)] });
    const session_tombstones = [{ class_session_id: 'w2', deleted_at: at('11:00') }];
    // Without week 2 one absence is left, so the count drops from 2 to 1 though no attendance was
    // marked.
    await merge(store, results({ session_tombstones }));
    expect(await childOf(store)).toMatchObject({ consecutive_absences: 1 });
    const phonesList = aBundle({ students }, 'ROSTER');
    // The phone's list still says 2, but the sessions here give 1, and a merge that wrote the 2
    // would undo the deletion's effect.
    expect(await merge(store, phonesList, undefined, false)).toEqual(NOTHING);
  });

  test('an absence that was corrected since does not come back with an old list', async () => {
    const child = aChild({ consecutive_absences: 1 });
    // Week 1 was corrected to present, so week 2 alone counts and gives 1. The old list below
    // still says 2 and brings no session that explains it.
    const class_sessions = [absentIn(1, 'P'), absentIn(2)];
    const phone = await deviceWith({ students: [child], class_sessions });
    const students = [aChild({ consecutive_absences: 2 })];
    const oldList = aBundle({ students, class_sessions: [absentIn(2)] }, 'ROSTER');
    await merge(phone, oldList);
    expect(await childOf(phone)).toEqual(child);
  });

  test("the one week in a children's list does not shorten a long absence, but can end it", async () => {
    const away = aChild({ consecutive_absences: 4, follow_up_contacted_on: '2026-01-12' });
    const phone = await deviceWith();
    // Counting from the one session in the list would give 1. The 4 has to stand, since the
    // earlier weeks are not on this phone.
    await merge(phone, aBundle({ students: [away], class_sessions: [absentIn(5)] }, 'ROSTER'));
    expect(await childOf(phone)).toEqual(away);
    // Present in week 6: one such week is enough to end the absence, and the date of the follow-up
    // goes with it.
    const back = { students: [aChild()], class_sessions: [absentIn(6, 'P')] };
    await merge(phone, aBundle(back, 'ROSTER'));
    expect(await childOf(phone)).toEqual(aChild());
  });

  test('scores that show lasting mastery put the child on the watch under its old stamps', async () => {
    // One attempt for each sound of the first group, all in a late review, so that the whole group
    // counts as lasting.
    const quiz_attempts = JOLLY_GROUPS[0]!.map(sound =>
      anAttempt({ skill_id: `PHONEME_${sound}`, quiz_context: 'REVIEW_14D_PLUS' }),
    );
    const students = [aChild({ current_group: 'UGO_A1' })];
    const store = await deviceWith({ students }, '2026-02-14T10:00:00.000Z');
    const plan = await merge(store, results({ quiz_attempts }));
    // The flag is stored without a fresh stamp, so the child does not count as edited here.
    expect(plan.fresh).toEqual([]);
    const { updated_at, updated_by_device } = aChild();
    expect(await childOf(store)).toMatchObject({
      active_flags: ['FLAG_PROMOTION_WATCH'],
      updated_at,
      updated_by_device,
    });
  });
});

test.each([
  ['is named on both devices where the laptop had no check-in', {}, 1],
  ['is no news where the laptop had it', { attendance_records: marks({ 'child-1': 'P' }) }, 0],
])(
  "a phone's check-in of a session that the laptop has deleted since %s",
  async (_, known, count) => {
    const students = [aChild({ display_name: 'Ada' })];
    const laptop = await deviceWith({ students, class_sessions: [aSession(known)] });
    const marked = aSession({ attendance_records: marks({ 'child-1': 'P' }) });
    const phone = await deviceWith({ students, class_sessions: [marked] });
    // Leaves a deletion behind that travels in the backup. Without it the phone's session would
    // simply be added again.
    await laptop.deleteClassSession(marked.class_session_id);
    // The laptop may have broken since: the deletion comes from its backup.
    const restored = await deviceWith();
    const backup = encodeBundle(await buildBundle(aClub(), 'FULL', null, laptop));
    await merge(restored, decodeBundle(backup)!);

    const checkIn = await buildBundle(aClub(), 'RESULTS_SUMMARY', null, phone);
    const list = await buildBundle(aClub(), 'ROSTER', null, restored);
    // Each device previews what the other sends: the laptop a check-in, the phone a children's
    // list.
    const onLaptop = lostCheckIns(await previewMerge(aClub(), checkIn, restored));
    const onPhone = lostCheckIns(await previewList(aClub(), list, phone));
    expect(onLaptop).toHaveLength(count);
    // An empty list joins to an empty string, which the second pattern demands.
    expect(onLaptop.join()).toMatch(count ? /not kept\. Present: Ada\./ : /^$/);
    expect(onPhone).toEqual(onLaptop);
  },
);

test("a children's list reads only its own tables", async () => {
  const store = await deviceWith(aSampleState());
  const reads = vi.spyOn(store, 'queryRecords');
  await buildBundle(aClub(), 'ROSTER', null, store);
  // The order counts too, so a table that the list reads in addition has to be entered here.
  expect(reads.mock.calls.map(([table]) => table)).toEqual([
    'students',
    'classSessions',
    'teams',
    'nextStepPlans',
  ]);
});

test('a pack that has left has sent what it carried, not what changed since', async () => {
  const store = await deviceWith();
  await store.assessments.put(aPlacementRun('L1'));
  await store.quizAttempts.put(anAttempt());
  const session = await store.classSessions.put(aSession());
  const bundle = await buildBundle(aClub(), 'RESULTS_SUMMARY', 2, store);
  // Changed after the bundle was built, so the bundle holds the earlier version.
  await store.classSessions.put({ ...session, session_name: 'Later' });
  await markBundleExported(bundle, store);
  // The assessment and the attempt are marked as sent. The session stays, or its new name would
  // never reach another device.
  expect(await store.listUnexported()).toEqual([{ table: 'classSessions', id: 'session-1' }]);
});
