import { describe, expect, test } from 'vitest';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import { pendingPlanOf } from '../../rules/assessment/skill/next-step-plans.ts';
import { moveUpAdvice } from '../../rules/club/move-up/move-up-advice.ts';
import { promotionDecisionsOf, promotionRows } from '../../rules/club/move-up/promotions.ts';
import { setFollowUpContacted } from '../../rules/club/sessions/attendance.ts';
import { SPLIT_BASE_4_TRACKS } from '../../rules/club/sessions/seat-layouts.ts';
import { autoMergeable } from '../../rules/devices/packs/auto-merge.ts';
import type { PromotionDecision } from '../../rules/model/class-session.ts';
import type { GroupCode } from '../../rules/model/levels.ts';
import { type Student, setActive, setFlag } from '../../rules/model/student.ts';
import type { BundleKind } from '../../rules/sync/bundle/sync-bundle.ts';
import { conflictKey } from '../../rules/sync/merge/conflicts.ts';
import { mergeNotices } from '../../rules/sync/merge/merge-notices.ts';
import type { Store } from '../../store/store.ts';
import { aBigAssessment } from '../../testing/assessment/big-assessments.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aSkillCheck } from '../../testing/assessment/skill-checks.ts';
import { aChild, aClass, aClub, aSession, marks } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { damageRow } from '../../testing/damage.ts';
import { at } from '../../testing/sync/states.ts';
import { deviceWith, merge } from '../../testing/sync/stored-club.ts';
import { correctResult, giveResult } from '../assessment/child-assessments.ts';
import { correctSkillCheck, storeFinishedCheck } from '../assessment/skill-check-results.ts';
import { saveWaveFormSequence } from '../assessment/wave-form-sequence.ts';
import { saveMoveUpDecision, takeBackApproval } from '../club/move-up-decision.ts';
import { finishSession } from '../club/sessions.ts';
import { moveChild } from '../club/store-classes.ts';
import { updateStudent } from '../club/students.ts';
import { applyMerge, previewList, previewMerge } from './apply-merge.ts';
import {
  buildBundle,
  markBundleExported,
  markBundleHandedOver,
  markBundleSaved,
} from './bundles.ts';
import { lostResultsWaitAgain } from './phones/lost-results.ts';
import { settleUnsentChildren } from './phones/unsent-children.ts';
import { listChangesOnlyHere, tablesToSend, weeksOnlyHere } from './phones/unsent-results.ts';

/* Two adults change different things of one child, and neither device has heard of the other. */

const missed = { attendance_records: marks({ 'child-1': 'A' }) };
const records = {
  students: [
    aChild({
      current_group: 'UGO_A1',
      group_assigned_at: '2026-01-10T10:00:00.000Z',
      team_id: 'first',
      consecutive_absences: 2,
    }),
  ],
  teams: ['first', 'second'].map(team_id => aClass({ team_id, name: team_id })),
  class_sessions: [
    aSession({
      ...missed,
      class_session_id: 'before',
      session_date: '2026-01-10',
      week_number: 1,
    }),
    aSession(missed),
  ],
};

const childOf = async (store: Store) => (await store.students.get('child-1'))!;
const change = (store: Store, edit: (child: Student) => Student) =>
  updateStudent('child-1', edit, store);

async function send(kind: BundleKind, from: Store, to: Store, toLaptop = false): Promise<void> {
  await merge(to, await buildBundle(aClub(), kind, null, from), undefined, toLaptop);
}

test('a child from a saved file waits no longer once the laptop sends it back, unless it has changed here', async () => {
  const [laptop, phone] = [await deviceWith({ teams: records.teams }), await deviceWith()];
  await phone.students.putMany(['child-1', 'child-2'].map(student_id => aChild({ student_id })));
  const saved = await buildBundle(aClub(), 'ROSTER', null, phone);
  await markBundleSaved(saved, phone);
  await merge(laptop, saved, undefined, true);
  await moveChild('club-1', { student_id: 'child-1', team_id: 'second', reason: '' }, laptop);
  await updateStudent('child-2', child => ({ ...child, age_years: 9 }), phone);
  await markBundleSaved(await buildBundle(aClub(), 'ROSTER', null, phone), phone);

  const list = await buildBundle(aClub(), 'ROSTER', null, laptop);
  await merge(phone, list);
  expect(await settleUnsentChildren(list, phone)).toBe(1);
  const onlyHere = await phone.listUnexported({ isOnlyHere: true, withSaved: true });
  expect(onlyHere).toEqual([{ table: 'students', id: 'child-2' }]);
});

test('results that a phone has sent in a file wait again once the laptop has had time to merge them and lacks them', async () => {
  const [laptop, phone] = [await deviceWith(records, at('10:00')), await deviceWith(records)];
  const device_id = await phone.deviceId();
  await giveResult(await phone.assessments.put(aPlacementRun('L2', { device_id })), phone);
  const sendFile = async () => {
    const bundle = await buildBundle(aClub(), 'RESULTS_SUMMARY', null, phone);
    await markBundleExported(bundle, phone);
    return bundle;
  };
  const weeksAfterList = async (day: string, from = laptop) => {
    const made = await buildBundle(aClub(), 'ROSTER', null, from, from === laptop);
    const list = { ...made, created_at: `${day}T18:00:00Z` };
    const preview = await previewList(aClub(), list, phone);
    await applyMerge(preview, new Map(), phone);
    await lostResultsWaitAgain(preview, phone);
    return weeksOnlyHere(true, phone);
  };

  await sendFile();
  expect(await weeksAfterList('2026-01-24')).toEqual([]);
  expect(await weeksAfterList('2026-01-30', await deviceWith(records))).toEqual([]);
  expect(await weeksAfterList('2026-01-30')).toEqual([2]);
  await merge(laptop, await sendFile(), undefined, true);
  expect(await weeksAfterList('2026-01-31')).toEqual([]);
  await correctResult((await laptop.assessments.list())[0]!, 'REMOVE', laptop);
  expect(await weeksAfterList('2026-02-07')).toEqual([]);
});

test('a child whom both devices have put into one class is not to be sent again for a test that begins on the phone', async () => {
  const [laptop, phone] = [
    await deviceWith(records, at('10:00')),
    await deviceWith(records, at('10:05')),
  ];
  for (const device of [laptop, phone]) {
    await change(device, child => ({ ...child, team_id: 'second' }));
  }
  await saveWaveFormSequence('child-1', ['WAVE_B', 'WAVE_C', 'WAVE_A'], phone);
  const list = await buildBundle(aClub(), 'ROSTER', null, laptop);
  await merge(phone, list);
  expect(await settleUnsentChildren(list, phone)).toBe(0);
});

test.each([
  ['both devices have put into one class', ['second'], ['second']],
  ['a phone has moved by mistake and back', [], ['second', 'first']],
])('a child whom %s no longer waits to be sent after a Sync', async (_, onLaptop, onPhone) => {
  const laptop = await deviceWith(records, at('10:00'));
  const phone = await deviceWith(records, at('10:05'));
  for (const team_id of onLaptop) await change(laptop, child => ({ ...child, team_id }));
  for (const team_id of onPhone) await change(phone, child => ({ ...child, team_id }));
  const list = await buildBundle(aClub(), 'ROSTER', null, laptop);
  await merge(phone, list);
  expect(await settleUnsentChildren(list, phone)).toBe(0);
  expect((await listChangesOnlyHere(phone)).children).toBe(0);
});

const approval = {
  row: { student_id: 'child-1', kind: 'WATCH', assessment_id: null, decision: null },
  reason: 'Reads new words.',
  cohortStart: aClub().start_date,
  layout: SPLIT_BASE_4_TRACKS,
} as const;
const basis = { top: { error: [], accent: [] }, newRoteIds: [], parityPassed: true };

async function decide(
  store: Store,
  decision: PromotionDecision['decision'],
  target: GroupCode = 'UGO_A2',
  sessionId = 'session-1',
) {
  await change(store, child => setFlag(child, 'FLAG_PROMOTION_WATCH', true));
  const row = { ...approval.row, target };
  return saveMoveUpDecision(sessionId, { ...approval, row, decision }, basis, store);
}

describe.each([
  [
    'moved to another class',
    (store: Store) =>
      moveChild('club-1', { student_id: 'child-1', team_id: 'second', reason: '' }, store),
    { team_id: 'second' },
  ],
  ['moved up', (store: Store) => decide(store, 'APPROVED'), { current_group: 'UGO_A2' }],
  ['paused', (store: Store) => change(store, child => setActive(child, false)), { active: false }],
  [
    'renamed',
    (store: Store) => change(store, child => ({ ...child, display_name: 'Adaeze' })),
    { display_name: 'Adaeze' },
  ],
  [
    'sent to the lead teacher',
    (store: Store) => change(store, child => setFlag(child, 'FLAG_PROMOTION_WATCH', true)),
    { active_flags: ['FLAG_PROMOTION_WATCH'] },
  ],
  [
    'followed up',
    (store: Store) => change(store, child => setFollowUpContacted(child, '2026-01-17')),
    { follow_up_contacted_on: '2026-01-17' },
  ],
])('a child whom the laptop has %s', (_what, act, changed) => {
  test.each([
    ['ROSTER', '09:00'],
    ['FULL', '11:00'],
  ] as const)('stays so when another device corrects the rest, by %s at %s', async (kind, time) => {
    const corrected = {
      age_years: 9,
      ...('display_name' in changed ? { active: false } : { display_name: 'Adanna' }),
    };
    const [laptop, other] = [
      await deviceWith(records, at('10:00')),
      await deviceWith(records, at(time)),
    ];
    await act(laptop);
    await change(other, child => ({ ...child, ...corrected }));

    const list = await buildBundle(aClub(), 'ROSTER', null, laptop);
    const { result } = await previewList(aClub(), list, other);
    expect(autoMergeable(result, true)).toBe(true);
    await merge(other, list);
    expect(await settleUnsentChildren(list, other)).toBe(1);

    for (const _twice of [1, 2]) await send(kind, other, laptop, true);
    await send(kind, laptop, other);
    for (const device of [laptop, other]) {
      expect(await childOf(device)).toMatchObject({ ...changed, ...corrected });
    }
  });
});

test('whom a phone has sent to the lead teacher comes with the results, but not after a move or a refusal', async () => {
  const word_check = {
    checked_at: '2026-01-17T10:00:00.000Z',
    pct: 90,
    form_id: 'FORM_A',
  } as const;
  const checked = {
    ...records,
    students: records.students.map(child => ({ ...child, word_check })),
  };
  const laptop = await deviceWith(checked, at('10:00'));
  const phone = await deviceWith(checked, at('11:00'));
  await markBundleExported(await buildBundle(aClub(), 'ROSTER', null, phone), phone);
  await change(phone, child => setFlag(child, 'FLAG_PROMOTION_WATCH', true));
  expect((await listChangesOnlyHere(phone)).children).toBe(0);
  expect(await tablesToSend(phone)).toContain('watch');
  const list = await buildBundle(aClub(), 'ROSTER', null, laptop);
  await merge(phone, list);
  expect(await settleUnsentChildren(list, phone)).toBe(0);

  const results = await buildBundle(aClub(), 'RESULTS_SUMMARY', null, phone);
  const { result } = await previewMerge(aClub(), { ...results, class_sessions: [] }, laptop);
  expect(result).toMatchObject({ report: { updated: 1 } });
  await merge(laptop, results, undefined, true);
  await markBundleHandedOver(results, phone);
  expect(await tablesToSend(phone)).toEqual([]);
  expect((await childOf(laptop)).active_flags).toEqual(['FLAG_PROMOTION_WATCH']);

  const moved = await deviceWith(checked, at('09:00'));
  const next = { current_group: 'UGO_A2', group_assigned_at: at('09:00') } as const;
  await change(moved, child => ({ ...child, ...next }));
  await merge(moved, results, undefined, true);
  expect((await childOf(moved)).active_flags).toEqual([]);
  const later = await deviceWith({ ...checked, students: [await childOf(laptop)] }, at('12:00'));
  await decide(later, 'REJECTED');
  await send('RESULTS_SUMMARY', phone, later, true);
  expect((await childOf(later)).active_flags).toEqual([]);
});

test('whom a phone has sent to the lead teacher for another child’s result waits there no longer', async () => {
  const wrong = aPlacementRun('L3', { assessment_id: 'wrong', completed_at: at('11:10') });
  const word_check = { checked_at: at('11:15'), pct: 90, form_id: 'FORM_A' } as const;
  const first = aPlacementRun('L1', {
    assessed_on: '2026-01-10',
    week_number: 1,
    completed_at: '2026-01-10T10:00:00.000Z',
  });
  const tested = {
    students: [{ ...records.students[0]!, word_check }],
    assessments: [first, wrong],
  };
  const laptop = await deviceWith({ ...records, ...tested }, at('11:00'));
  const phone = await deviceWith({ ...records, ...tested }, at('11:20'));
  await markBundleExported(await buildBundle(aClub(), 'FULL', null, phone), phone);
  await giveResult(wrong, phone);
  const sync = async () => {
    const results = await buildBundle(aClub(), 'RESULTS_SUMMARY', null, phone);
    await merge(laptop, results, undefined, true);
    await markBundleHandedOver(results, phone);
    expect(await tablesToSend(phone)).toEqual([]);
    return (await childOf(laptop)).active_flags;
  };
  await change(phone, child => setFlag(child, 'FLAG_PROMOTION_WATCH', true));
  expect(await sync()).toContain('FLAG_PROMOTION_WATCH');
  await correctResult(wrong, 'REMOVE', phone);
  expect(await sync()).not.toContain('FLAG_PROMOTION_WATCH');
  expect((await listChangesOnlyHere(phone)).children).toBe(0);
  await correctResult(wrong, 'PUT_BACK', phone);
  expect(await sync()).toContain('FLAG_PROMOTION_WATCH');
});

test('a family that was called with a phone is not to be called again, unless the child has come since', async () => {
  const [laptop, phone] = [
    await deviceWith(records, at('10:00')),
    await deviceWith(records, at('11:00')),
  ];
  const sync = async () => {
    const results = await buildBundle(aClub(), 'RESULTS_SUMMARY', null, phone);
    const list = await buildBundle(aClub(), 'ROSTER', null, laptop);
    await merge(phone, list);
    expect(await settleUnsentChildren(list, phone)).toBe(0);
    const { result } = await previewMerge(aClub(), { ...results, class_sessions: [] }, laptop);
    await merge(laptop, results, undefined, true);
    return result.ok && result.report.updated;
  };
  const calledOn = async (store: Store) => (await childOf(store)).follow_up_contacted_on;
  await change(phone, child => setFollowUpContacted(child, '2026-01-20'));
  expect(await tablesToSend(phone)).toContain('follow_up_contacted_on');
  expect((await listChangesOnlyHere(phone)).children).toBe(0);
  const results = await buildBundle(aClub(), 'RESULTS_SUMMARY', null, phone);
  expect(await sync()).toBe(1);
  expect(await calledOn(laptop)).toBe('2026-01-20');
  expect(await sync()).toBe(0);

  await change(phone, child => setFollowUpContacted(child, null));
  await sync();
  expect(await calledOn(laptop)).toBeUndefined();

  const since = (['P', 'A', 'A'] as const).map((status, i) =>
    sessionOfWeek(i + 3, { 'child-1': status }),
  );
  const class_sessions = [...records.class_sessions, ...since];
  const later = await deviceWith({ ...records, class_sessions }, at('10:00'));
  await merge(later, results, undefined, true);
  expect(await calledOn(later)).toBeUndefined();
});

test('a family’s call waits until it has gone out, also if the laptop’s list has paused the child', async () => {
  const laptop = await deviceWith(records, at('10:00'));
  const phone = await deviceWith(records, at('11:00'));
  await markBundleExported(await buildBundle(aClub(), 'ROSTER', null, phone), phone);
  await change(phone, child => setFollowUpContacted(child, '2026-01-20'));
  await change(laptop, child => setActive(child, false));
  await send('ROSTER', laptop, phone);
  expect(await tablesToSend(phone)).toEqual(['follow_up_contacted_on']);
  const results = await buildBundle(aClub(), 'RESULTS_SUMMARY', null, phone);
  await change(phone, child => setFollowUpContacted(child, null));
  await markBundleHandedOver(results, phone);
  expect(await tablesToSend(phone)).toEqual(['follow_up_contacted_on']);
  await markBundleHandedOver(await buildBundle(aClub(), 'RESULTS_SUMMARY', null, phone), phone);
  expect(await tablesToSend(phone)).toEqual([]);
});

test('a damaged child keeps no results on the phone', async () => {
  const phone = await deviceWith(records);
  await damageRow(phone, 'students');
  const { class_sessions } = await buildBundle(aClub(), 'RESULTS_SUMMARY', null, phone);
  expect(class_sessions).toHaveLength(2);
});

test('a refusal on a phone holds on a laptop that has corrected the age of the child since', async () => {
  const laptop = await deviceWith(records, at('09:00'));
  await change(laptop, child => setFlag(child, 'FLAG_PROMOTION_WATCH', true));
  const phone = await deviceWith(records, at('10:00'));
  await decide(phone, 'REJECTED');
  const later = await deviceWith({ ...records, students: [await childOf(laptop)] }, at('11:00'));
  await change(later, child => ({ ...child, age_years: 9 }));
  await send('RESULTS_SUMMARY', phone, later, true);
  expect(await childOf(later)).toMatchObject({ active_flags: [], age_years: 9 });
});

test('of two names the adult’s choice holds everywhere, and all else that either device changed', async () => {
  const laptop = await deviceWith(records, at('10:00'));
  const phone = await deviceWith(records, at('11:00'));
  await change(laptop, child => ({ ...child, display_name: 'Adaeze' }));
  await decide(laptop, 'APPROVED');
  await change(phone, child => ({ ...setActive(child, false), display_name: 'Adaora' }));
  const list = await buildBundle(aClub(), 'ROSTER', null, phone);
  const { result } = await previewMerge(aClub(), list, laptop);
  const conflicts = result.ok ? result.report.conflicts : [];
  expect(conflicts).toMatchObject([
    { kept: 'INCOMING', fields: ['display_name'] },
    { kept: 'INCOMING', fields: ['active'] },
  ]);

  await merge(laptop, list, new Map([[conflictKey(conflicts[0]!), 'LOCAL']]), true);
  await send('ROSTER', laptop, phone);
  await send('ROSTER', phone, laptop, true);
  for (const device of [laptop, phone]) {
    expect(await childOf(device)).toMatchObject({
      display_name: 'Adaeze',
      current_group: 'UGO_A2',
      active: false,
    });
  }
});

test.each(['phone', 'laptop'])(
  'a move up approved on one device and refused later on the other is refused on both, first sent by the %s',
  async first => {
    const [phone, laptop] = [await deviceWith(records, at('10:00')), await deviceWith(records)];
    await decide(phone, 'APPROVED');
    await decide(laptop, 'REJECTED');
    const sendBoth = [
      () => send('ROSTER', laptop, phone),
      () => send('RESULTS_SUMMARY', phone, laptop, true),
      () => send('ROSTER', phone, laptop, true),
    ];
    const { result } = await previewMerge(
      aClub(),
      await buildBundle(aClub(), 'ROSTER', null, phone),
      laptop,
    );
    expect(result).toMatchObject({ report: { conflicts: [] } });
    if (first === 'phone') sendBoth.reverse();
    for (const sendNext of sendBoth) await sendNext();
    for (const device of [laptop, phone]) {
      expect(await childOf(device)).toMatchObject({ current_group: 'UGO_A1', active_flags: [] });
    }
  },
);

const weekLater = '2026-01-24T12:00:00.000Z';
test.each([
  ['phone', at('10:00'), at('12:00')],
  ['laptop', at('10:00'), at('12:00')],
  ['phone', at('10:00'), weekLater],
  ['laptop', '2026-01-21T18:00:00.000Z', weekLater],
])(
  'a laptop that refuses a move up that a phone has approved, unheard, is followed on Monday, too, first sent by the %s, approved %s, refused %s',
  async (first, approvedAt, refusedAt) => {
    const phone = await deviceWith(records, approvedAt);
    const laptop = await deviceWith(records, refusedAt);
    await decide(phone, 'APPROVED');
    const moved = { ...(await childOf(phone)), team_id: 'second' };
    await phone.students.put(moved, { keepStamp: true, derived: true });
    await decide(laptop, 'REJECTED');
    if (first === 'phone') await send('RESULTS_SUMMARY', phone, laptop, true);

    const list = await buildBundle(aClub(), 'ROSTER', null, laptop);
    const preview = await previewList(aClub(), list, phone);
    expect(preview.result).toMatchObject({ report: { conflicts: [] } });
    expect(mergeNotices(preview)).toEqual([expect.stringContaining('taken back for Ada')]);
    await applyMerge(preview, undefined, phone);
    await send('RESULTS_SUMMARY', phone, laptop, true);
    for (const device of [laptop, phone]) {
      expect(await childOf(device)).toMatchObject({ current_group: 'UGO_A1', team_id: 'first' });
    }
    expect(mergeNotices(await previewList(aClub(), list, phone))).toEqual([]);
    expect(await settleUnsentChildren(list, phone)).toBe(0);
  },
);

test.each([
  ['laptop', 'session-1'],
  ['laptop', 'later'],
  ['new laptop', 'session-1'],
  ['new laptop', 'later'],
  ['phone', 'later'],
])(
  'a move up refused on a new laptop, which has the backup from before the yes, is refused everywhere, first sent by the %s, decided in %s',
  async (first, reviewed) => {
    const days = ['2026-01-24', '2026-02-07'].map((session_date, i) =>
      aSession({
        class_session_id: i ? 'later' : 'next',
        session_date,
        week_number: i ? 5 : 3,
        attendance_records: marks({ 'child-1': 'P' }),
      }),
    );
    const approved = await deviceWith(records, at('12:00'));
    await decide(approved, 'APPROVED');
    const moved = {
      ...records,
      students: [{ ...(await childOf(approved)), team_id: 'second' }],
      class_sessions: [...(await approved.classSessions.list()), days[0]!],
    };
    const now = '2026-02-07T12:00:00.000Z';
    const [laptop, phone] = [await deviceWith(moved, now), await deviceWith(moved, now)];
    const class_sessions = [...records.class_sessions, days[1]!];
    const newLaptop = await deviceWith({ ...records, class_sessions }, now);
    await decide(newLaptop, 'REJECTED', 'UGO_A2', reviewed);

    await send('RESULTS_SUMMARY', phone, newLaptop, true);
    const list = await buildBundle(aClub(), 'ROSTER', null, newLaptop);
    await applyMerge(await previewList(aClub(), list, phone), undefined, phone);
    const sendBoth = [
      () => send('FULL', laptop, newLaptop, true),
      () => send('FULL', newLaptop, laptop, true),
    ];
    if (first === 'new laptop') sendBoth.reverse();
    if (first === 'phone') await send('RESULTS_SUMMARY', phone, laptop, true);
    for (const sendNext of sendBoth) await sendNext();
    for (const device of [phone, laptop, newLaptop]) {
      expect(await childOf(device)).toMatchObject({ current_group: 'UGO_A1', team_id: 'first' });
    }
  },
);

test.each([
  ['phone', 'had heard of'],
  ['laptop', 'had heard of'],
  ['phone', 'had approved, too'],
  ['laptop', 'had approved, too'],
])(
  'a move up taken back on a phone without the day in the new class is taken back everywhere, first sent by the %s, which the phone %s',
  async (first, known) => {
    const noon = '2026-01-24T12:00:00.000Z';
    const approved = await deviceWith(records, '2026-01-24T08:00:00.000Z');
    await decide(approved, 'APPROVED');
    const students = [{ ...(await childOf(approved)), team_id: 'second' }];
    const moved = { ...records, students, class_sessions: await approved.classSessions.list() };
    const today = sessionOfWeek(3, { 'child-1': 'P' });
    const taught = { ...moved, class_sessions: [...moved.class_sessions, today] };
    const laptop = await deviceWith(taught, noon);
    const isHeard = known === 'had heard of';
    const phone = await deviceWith(isHeard ? moved : records, noon);
    if (!isHeard) await decide(phone, 'APPROVED');
    const [held] = (await phone.classSessions.list()).flatMap(promotionDecisionsOf);
    const { start_date } = aClub();
    const takenBack = await takeBackApproval('session-1', held!, 'REJECTED', start_date, phone);
    expect(takenBack.ok).toBe(true);

    const sendBoth = [
      () => send('RESULTS_SUMMARY', phone, laptop, true),
      () => send('ROSTER', laptop, phone),
    ];
    if (first === 'laptop') sendBoth.reverse();
    for (const sendNext of sendBoth) await sendNext();
    for (const device of [laptop, phone]) {
      expect(await childOf(device)).toMatchObject({ current_group: 'UGO_A1', team_id: 'first' });
    }
  },
);

test('a class that a child got on the phone after the laptop’s unheard refusal is for an adult to decide', async () => {
  const approved = await deviceWith(records, at('10:00'));
  await decide(approved, 'APPROVED');
  const laptop = await deviceWith(records, weekLater);
  await decide(laptop, 'REJECTED');
  const [students, class_sessions] = [
    [await childOf(approved)],
    await approved.classSessions.list(),
  ];
  const phone = await deviceWith(
    { ...records, students, class_sessions },
    '2026-01-24T13:00:00.000Z',
  );
  await change(phone, child => ({ ...child, team_id: 'second' }));

  const preview = await previewList(
    aClub(),
    await buildBundle(aClub(), 'ROSTER', null, laptop),
    phone,
  );
  expect(preview.result).toMatchObject({ report: { conflicts: [{ kept: 'LOCAL' }] } });
  expect(mergeNotices(preview)).toEqual([]);
});

test('a phone that approved a child’s move up follows the next one, which another phone approves', async () => {
  const first = await deviceWith(records, at('10:00'));
  const laptop = await deviceWith(records, at('10:00'));
  const second = await deviceWith(records, '2026-01-24T12:00:00.000Z');
  await decide(first, 'APPROVED');
  await send('RESULTS_SUMMARY', first, laptop, true);
  await send('ROSTER', laptop, second);
  expect(await decide(second, 'APPROVED', 'ODUM_B')).toMatchObject({ ok: true });
  await send('RESULTS_SUMMARY', second, laptop, true);
  await send('ROSTER', laptop, first);
  for (const device of [laptop, first, second]) {
    expect(await childOf(device)).toMatchObject({ current_group: 'ODUM_B' });
  }
});

test('a phone that has decided on a move up is asked nothing when the laptop approves one later', async () => {
  const [phone, laptop] = [await deviceWith(records, at('10:00')), await deviceWith(records)];
  await decide(phone, 'APPROVED');
  await decide(laptop, 'REJECTED');
  await send('ROSTER', laptop, phone);
  await decide(laptop, 'APPROVED');
  const list = await buildBundle(aClub(), 'ROSTER', null, laptop);
  const { result } = await previewList(aClub(), list, phone);
  expect(autoMergeable(result, true)).toBe(true);
  await merge(phone, list);
  expect(await childOf(phone)).toMatchObject({ current_group: 'UGO_A2' });
});

test.each(['phone', 'laptop'])(
  'a child whom a phone sent to the lead teacher without having heard of the move up waits for no second one, first sent by the %s',
  async first => {
    const laptop = await deviceWith(records, at('10:00'));
    await decide(laptop, 'APPROVED');
    const phone = await deviceWith(records, at('11:00'));
    await change(phone, child => setFlag(child, 'FLAG_PROMOTION_WATCH', true));
    const sendBoth = [
      () => send('ROSTER', laptop, phone),
      () => send('ROSTER', phone, laptop, true),
    ];
    if (first === 'phone') sendBoth.reverse();
    for (const sendNext of sendBoth) await sendNext();
    for (const device of [laptop, phone]) {
      expect(await childOf(device)).toMatchObject({ current_group: 'UGO_A2', active_flags: [] });
    }
    const list = await buildBundle(aClub(), 'ROSTER', null, laptop);
    expect(await settleUnsentChildren(list, phone)).toBe(0);
  },
);

test('a child to check again is on the laptop’s list, too, unless it has moved there', async () => {
  const phone = await deviceWith(records, at('10:00'));
  await decide(phone, 'REASSESS');
  const moved = { current_group: 'UGO_A2', group_assigned_at: at('11:00') } as const;
  const movedBefore = {
    current_group: 'UGO_A2',
    group_assigned_at: '2026-01-12T00:00:00.000Z',
    last_assessed_at: '2026-01-10T10:00:00.000Z',
  } as const;
  for (const [since, active_flags] of [
    [{}, ['FLAG_PROMOTION_WATCH']],
    [moved, []],
    [movedBefore, []],
  ] as const) {
    const laptop = await deviceWith(records, at('11:00'));
    await change(laptop, child => ({ ...child, ...since }));
    await send('RESULTS_SUMMARY', phone, laptop, true);
    expect(await childOf(laptop)).toMatchObject({ ...since, active_flags });
  }
});

test('a child whose result the laptop has taken out is not sent again by a phone that says “Re-assess”', async () => {
  const [laptop, phone] = [await deviceWith(records), await deviceWith(records, at('12:00'))];
  const earlier = aPlacementRun('L1', { assessment_id: 'earlier', assessed_on: '2026-01-14' });
  const completed_at = '2026-01-14T10:00:00.000Z';
  await giveResult(await laptop.assessments.put({ ...earlier, completed_at }), laptop);
  const misread = aPlacementRun('L2', { completed_at: at('09:06') });
  await giveResult(await laptop.assessments.put(misread), laptop);
  await change(laptop, child => setFlag(child, 'FLAG_PROMOTION_WATCH', true));
  await send('ROSTER', laptop, phone);

  await correctResult(misread, 'REMOVE', laptop);
  await decide(phone, 'REASSESS');
  await send('RESULTS_SUMMARY', phone, laptop, true);
  await send('ROSTER', laptop, phone);
  for (const device of [laptop, phone]) {
    expect(await childOf(device)).toMatchObject({ current_level: 'L1', active_flags: [] });
  }
});

test.each([
  ['before', '2026-01-22T18:00:00.000Z'],
  ['after', '2026-01-22T18:00:00.000Z'],
  ['before', at('17:30')],
])(
  'a child whose result the laptop takes out %s it hears of the move up on a phone may be in the wrong class: %s',
  async (order, takenOut) => {
    const saturday = await deviceWith(records);
    const read = { assessed_on: '2026-01-14', completed_at: '2026-01-14T10:00:00.000Z' };
    const misread = aPlacementRun('L2', { completed_at: at('09:06') });
    for (const result of [aPlacementRun('L1', { assessment_id: 'earlier', ...read }), misread]) {
      await giveResult(await saturday.assessments.put(result), saturday);
    }
    await change(saturday, child => setFlag(child, 'FLAG_PROMOTION_WATCH', true));
    const [students, assessments] = [[await childOf(saturday)], await saturday.assessments.list()];
    const known = { ...records, students, assessments };
    const phone = await deviceWith(known, at('18:00'));
    await decide(phone, 'APPROVED');
    const laptop = await deviceWith(known, takenOut);
    const steps = [
      () => correctResult(misread, 'REMOVE', laptop),
      () => send('RESULTS_SUMMARY', phone, laptop, true),
    ];
    for (const step of order === 'before' ? steps : steps.reverse()) await step();
    const child = await childOf(laptop);
    expect(child.current_group).toBe('UGO_A2');
    expect(moveUpAdvice(child, await laptop.assessments.list()).reasons).toEqual(['BELOW_TRACK']);
  },
);

test.each([
  ['phone', 'REJECTED'],
  ['phone', 'REASSESS'],
  ['laptop', 'REJECTED'],
  ['laptop', 'REASSESS'],
] as const)(
  'the %s’s decision of the day of the result holds on the other device, too: %s',
  async (decider, decision) => {
    const [laptop, phone] = [await deviceWith(records), await deviceWith(records)];
    const result = aPlacementRun('L2', { completed_at: at('09:06') });
    await giveResult(await laptop.assessments.put(result), laptop);
    await change(laptop, child => setFlag(child, 'FLAG_PROMOTION_WATCH', true));
    await send('ROSTER', laptop, phone);
    const rowOn = async (store: Store) => {
      const [assessments, sessions] = [store.assessments.list(), store.classSessions.list()];
      const rows = [[await childOf(store)], await assessments, await sessions] as const;
      return promotionRows(...rows, SPLIT_BASE_4_TRACKS)[0]!;
    };

    const [here, there] = decider === 'phone' ? [phone, laptop] : [laptop, phone];
    const row = await rowOn(here);
    await saveMoveUpDecision('session-1', { ...approval, row, decision }, basis, here);
    await send(decider === 'phone' ? 'RESULTS_SUMMARY' : 'ROSTER', here, there, there === laptop);
    expect(await rowOn(there)).toMatchObject({ decision: { decision } });
  },
);

test('a move up that the adult keeps over another class on a phone stays', async () => {
  const laptop = await deviceWith(records, at('10:00'));
  await decide(laptop, 'APPROVED');
  const phone = await deviceWith(records, at('11:00'));
  await change(phone, child => ({ ...child, team_id: 'second' }));
  const list = await buildBundle(aClub(), 'ROSTER', null, phone);
  const { result } = await previewMerge(aClub(), list, laptop);
  const [conflict] = result.ok ? result.report.conflicts : [];
  expect(conflict).toMatchObject({ kept: 'INCOMING' });
  await merge(laptop, list, new Map([[conflictKey(conflict!), 'LOCAL']]), true);
  await send('ROSTER', laptop, phone);
  for (const device of [laptop, phone]) {
    expect(await childOf(device)).toMatchObject({ current_group: 'UGO_A2', team_id: 'first' });
  }
});

test('a class that the adult on a phone keeps over that of the laptop’s list stays', async () => {
  const phone = await deviceWith(records, at('10:00'));
  await moveChild('club-1', { student_id: 'child-1', team_id: 'second', reason: '' }, phone);
  const laptop = await deviceWith(records, at('11:00'));
  await decide(laptop, 'APPROVED');
  const list = await buildBundle(aClub(), 'ROSTER', null, laptop);
  const { result } = await previewList(aClub(), list, phone);
  const [conflict] = result.ok ? result.report.conflicts : [];
  expect(conflict).toMatchObject({ kept: 'INCOMING' });
  await merge(phone, list, new Map([[conflictKey(conflict!), 'LOCAL']]));
  await send('ROSTER', phone, laptop, true);
  for (const device of [laptop, phone]) {
    expect(await childOf(device)).toMatchObject({ current_group: 'UGO_A1', team_id: 'second' });
  }
});

test('an older version that corrects an age takes back no move up, and gets it with the next list', async () => {
  const laptop = await deviceWith(records, at('10:00'));
  await decide(laptop, 'APPROVED');
  const stamps = { updated_at: at('11:00'), updated_by_device: 'phone' };
  const students = [{ ...records.students[0]!, age_years: 9, ...stamps }];
  const phone = await deviceWith({ ...records, students }, at('11:10'));
  const list = await buildBundle(aClub(), 'ROSTER', null, phone);
  const { result } = await previewMerge(aClub(), list, laptop);
  expect(result).toMatchObject({ report: { conflicts: [] } });
  await merge(laptop, list, undefined, true);
  const child = await childOf(laptop);
  expect(child).toMatchObject({ current_group: 'UGO_A2', age_years: 9 });
  // It takes the whole child from the copy with the later stamp.
  expect(child.updated_at > stamps.updated_at).toBe(true);
  await merge(laptop, list, undefined, true);
  expect(await childOf(laptop)).toEqual(child);
});

test.each(['keeps', 'drops', 'knows fewer of'])(
  'a name given last by an older version, which %s the times of single changes, holds everywhere',
  async done => {
    const laptop = await deviceWith(records, at('10:00'));
    await change(laptop, child => ({ ...child, display_name: 'Adaeze' }));
    const { last_edits, ...child } = await childOf(laptop);
    const stamps = { updated_at: at('11:00'), updated_by_device: 'phone' };
    const renamed = {
      ...child,
      ...(done === 'keeps' && { last_edits }),
      ...(done === 'knows fewer of' && { last_edits: { ...last_edits!, roll: stamps } }),
      display_name: 'Adaora',
      ...stamps,
    };
    const phone = await deviceWith({ ...records, students: [renamed] }, at('12:00'));
    await change(laptop, known => setActive(known, false));
    await change(phone, known => ({ ...known, age_years: 9 }));
    await send('ROSTER', phone, laptop, true);
    await send('ROSTER', laptop, phone);
    for (const device of [laptop, phone]) {
      expect(await childOf(device)).toMatchObject({
        display_name: 'Adaora',
        active: true,
        age_years: 9,
      });
    }
  },
);

test('a skill check put back on a phone, which has no plans, brings its plan back to the laptop', async () => {
  const [laptop, phone] = [await deviceWith(records), await deviceWith(records)];
  const check = aSkillCheck({ parts: { subtest2_sounds: { wrong: [1, 2, 3] } } });
  await storeFinishedCheck(check, null, laptop);
  await correctSkillCheck(check, 'REMOVE', laptop);
  await send('ROSTER', laptop, phone);
  await correctSkillCheck((await phone.diagnostics.get(check.id))!, 'PUT_BACK', phone);
  await send('RESULTS_SUMMARY', phone, laptop, true);
  expect(pendingPlanOf(await laptop.nextStepPlans.list(), 'child-1')).toMatchObject({
    source_assessment_id: check.id,
  });
});

test('a child who missed an assessment still has to catch up when a phone sends its list from before the end', async () => {
  const session = aSession({ scheduled_assessment_queue: ['child-1'] });
  const queued = { ...records, class_sessions: [session] };
  const [laptop, phone] = [await deviceWith(queued), await deviceWith(queued)];
  await finishSession(session, 'teacher-1', laptop);
  await change(phone, child => ({ ...child, age_years: 9 }));
  await send('ROSTER', phone, laptop, true);
  await send('ROSTER', laptop, phone);
  for (const device of [laptop, phone]) {
    expect(await childOf(device)).toMatchObject({
      age_years: 9,
      active_flags: ['FLAG_ABSENT_CATCHUP'],
    });
  }
});

test('a child may get the texts again that another child had read to the laptop, also on a phone with its own result', async () => {
  const [laptop, phone] = [await deviceWith(records), await deviceWith(records)];
  const misread = aPlacementRun('L3', { completed_at: at('09:06') });
  await giveResult(await laptop.assessments.put(misread), laptop);
  await send('ROSTER', laptop, phone);
  const big = { ...aBigAssessment('L1'), entered_at: at('10:00'), completed_at: at('10:12') };
  await giveResult(await phone.assessments.put(big), phone);
  await send('RESULTS_SUMMARY', phone, laptop, true);

  await correctResult(misread, 'REMOVE', laptop);
  await send('ROSTER', phone, laptop, true);
  await send('ROSTER', laptop, phone);
  for (const device of [laptop, phone]) {
    expect(await childOf(device)).toMatchObject({ current_level: 'L1', last_form_used: null });
  }
});

test('of two sheets of one day the one typed in last counts on both devices when a later result is taken out', async () => {
  const [laptop, phone] = [await deviceWith(records), await deviceWith(records)];
  const finish = async (store: Store, record: Assessment) =>
    giveResult(await store.assessments.put(record), store);
  const sheet = { source: 'PAPER', assessed_on: '2026-01-10' } as const;
  const typed = (time: string) => ({ ...sheet, assessment_id: time, completed_at: at(time) });
  const misread = aPlacementRun('L4', { completed_at: at('10:30') });
  await finish(phone, aPlacementRun('L1', typed('10:00')));
  await finish(laptop, aPlacementRun('L2', typed('10:10')));
  await finish(laptop, misread);
  await send('ROSTER', laptop, phone);

  await correctResult(misread, 'REMOVE', laptop);
  await send('RESULTS_SUMMARY', phone, laptop, true);
  await send('ROSTER', laptop, phone);
  for (const device of [laptop, phone]) {
    expect(await childOf(device)).toMatchObject({ current_level: 'L2' });
  }
});
