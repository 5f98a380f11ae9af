import { describe, expect, test } from 'vitest';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import { promotionRows } from '../../rules/club/move-up/promotions.ts';
import { setFollowUpContacted } from '../../rules/club/sessions/attendance.ts';
import { SPLIT_BASE_4_TRACKS } from '../../rules/club/sessions/seat-layouts.ts';
import { autoMergeable } from '../../rules/devices/packs/auto-merge.ts';
import type { PromotionDecision } from '../../rules/model/class-session.ts';
import type { GroupCode } from '../../rules/model/levels.ts';
import { type Student, setActive, setFlag } from '../../rules/model/student.ts';
import type { BundleKind } from '../../rules/sync/bundle/sync-bundle.ts';
import { conflictKey } from '../../rules/sync/merge/conflicts.ts';
import type { Store } from '../../store/store.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aChild, aClass, aClub, aSession, marks } from '../../testing/club/club.ts';
import { damageRow } from '../../testing/damage.ts';
import { at } from '../../testing/sync/states.ts';
import { deviceWith, merge } from '../../testing/sync/stored-club.ts';
import { giveResult, takeOutResult } from '../assessment/child-assessments.ts';
import { saveMoveUpDecision } from '../club/move-up-decision.ts';
import { finishSession } from '../club/sessions.ts';
import { moveChild } from '../club/store-classes.ts';
import { updateStudent } from '../club/students.ts';
import { applyMerge, previewList, previewMerge } from './apply-merge.ts';
import { buildBundle } from './bundles.ts';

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
  const isFollowing = kind === 'ROSTER' && !toLaptop;
  await merge(to, await buildBundle(aClub(), kind, null, from), undefined, isFollowing);
}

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

    for (const _twice of [1, 2]) await send(kind, other, laptop, true);
    await send(kind, laptop, other);
    for (const device of [laptop, other]) {
      expect(await childOf(device)).toMatchObject({ ...changed, ...corrected });
    }
  });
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

  await merge(laptop, list, new Map([[conflictKey(conflicts[0]!), 'LOCAL']]), false);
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
  'a laptop that refuses a move up that a phone has approved, unheard, is followed there, first sent by the %s, approved %s, refused %s',
  async (first, approvedAt, refusedAt) => {
    const phone = await deviceWith(records, approvedAt);
    const laptop = await deviceWith(records, refusedAt);
    await decide(phone, 'APPROVED');
    await decide(laptop, 'REJECTED');
    if (first === 'phone') await send('RESULTS_SUMMARY', phone, laptop, true);

    const list = await buildBundle(aClub(), 'ROSTER', null, laptop);
    const preview = await previewList(aClub(), list, phone);
    expect(preview.result).toMatchObject({ report: { conflicts: [] } });
    await applyMerge(preview, undefined, phone);
    await send('RESULTS_SUMMARY', phone, laptop, true);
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

test.each(['before', 'after'])(
  'a move up approved on a phone stays, whose result the laptop takes out %s it hears of that',
  async order => {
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
    const laptop = await deviceWith(known, '2026-01-22T18:00:00.000Z');
    const steps = [
      () => takeOutResult(misread, laptop),
      () => send('RESULTS_SUMMARY', phone, laptop, true),
    ];
    for (const step of order === 'before' ? steps : steps.reverse()) await step();
    expect(await childOf(laptop)).toMatchObject({ current_level: 'L1', current_group: 'UGO_A2' });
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
  await merge(laptop, list, new Map([[conflictKey(conflict!), 'LOCAL']]), false);
  await send('ROSTER', laptop, phone);
  for (const device of [laptop, phone]) {
    expect(await childOf(device)).toMatchObject({
      current_group: 'UGO_A2',
      team_id: 'team-b2-club-1',
    });
  }
});

test('a move up approved after another device has changed the class holds on both', async () => {
  const phone = await deviceWith(records, at('10:00'));
  await moveChild('club-1', { student_id: 'child-1', team_id: 'second', reason: '' }, phone);
  const laptop = await deviceWith(records, at('11:00'));
  await decide(laptop, 'APPROVED');
  await send('ROSTER', laptop, phone);
  await send('ROSTER', phone, laptop, true);
  for (const device of [laptop, phone]) {
    expect(await childOf(device)).toMatchObject({
      current_group: 'UGO_A2',
      team_id: 'team-b2-club-1',
    });
  }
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

  await takeOutResult(misread, laptop);
  await send('RESULTS_SUMMARY', phone, laptop, true);
  await send('ROSTER', laptop, phone);
  for (const device of [laptop, phone]) {
    expect(await childOf(device)).toMatchObject({ current_level: 'L2' });
  }
});
