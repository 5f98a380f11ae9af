/*
 * Builds separate stores with deviceWith, lets an adult on one or more of them decide on the same
 * child's move up, passes bundles between them and reads the child back with childOf. A phone's
 * decision goes to the laptop as RESULTS_SUMMARY, the laptop's goes out in the children's list,
 * ROSTER, and sendListToLaptop carries a phone's own list. The time given to deviceWith is that
 * device's clock, so it says which decision is the later one, while the order of the sends says
 * who hears of it first. Where no adult should be asked, a preview is checked before the merge
 * changes the device.
 */
import { expect, test } from 'vitest';
import { promotionRows } from '../../rules/club/move-up/promotions.ts';
import { SPLIT_BASE_4_TRACKS } from '../../rules/club/sessions/seat-layouts.ts';
import { autoMergeable } from '../../rules/devices/packs/auto-merge.ts';
import type { LearnerFlag } from '../../rules/model/club-constants.ts';
import { setFlag } from '../../rules/model/student.ts';
import { conflictKey } from '../../rules/sync/merge/conflicts.ts';
import type { Store } from '../../store/store.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aChild, aClass, aClub, aSession } from '../../testing/club/club.ts';
import { decideOnMoveUp, nominateAndDecide } from '../../testing/club/move-ups.ts';
import { at } from '../../testing/sync/states.ts';
import { deviceWith, merge } from '../../testing/sync/stored-club.ts';
import { changeChild, childOf, send, sendListToLaptop } from '../../testing/sync/two-devices.ts';
import { giveResult, takeOutResult } from '../assessment/child-assessments.ts';
import { finishSession } from '../club/sessions.ts';
import { moveChild } from '../club/store-classes.ts';
import { applyMerge, previewList, previewMerge } from './apply-merge.ts';
import { buildBundle } from './bundles.ts';

/* Moves up that are decided on a laptop and on phones that have not heard of each other. */

const ADA = { current_group: 'UGO_A1', group_assigned_at: '2026-01-10T10:00:00.000Z' } as const;
/**
 * One child in UGO_A1 and in the class 'first', with 'second' as a class to move to. Tests that
 * need other children or classes either spread this and replace a list, or declare a `records` of
 * their own that hides it.
 */
const records = {
  students: [aChild({ ...ADA, team_id: 'first' })],
  teams: ['first', 'second'].map(team_id => aClass({ team_id, name: team_id })),
  class_sessions: [aSession()],
};
/**
 * The clock of a device that decides long after the other, two weeks after ADA was given her
 * group.
 */
const WEEK_LATER = '2026-01-24T12:00:00.000Z';

test('a move up approved on a phone holds on every device, and changes nothing else', async () => {
  const records = {
    students: [aChild({ current_group: 'UGO_A1', team_id: 'class-1' })],
    teams: [aClass(), aClass({ team_id: 'class-2', name: 'Comets', level: 'B2' })],
    class_sessions: [aSession()],
  };
  // The laptop's clock is an hour ahead of the phone's, so what it writes on finishing the session
  // has the later time. The approval of 11:00 must hold all the same.
  const laptop = await deviceWith(records, at('12:00'));
  const [phone, other] = [await deviceWith(records, at('11:00')), await deviceWith(records)];
  const active_flags: LearnerFlag[] = ['FLAG_PROMOTION_WATCH'];
  // The age is changed on this phone alone and is looked up again further down, to show that the
  // laptop's list does not put the old one back.
  await changeChild(phone, child => ({ ...child, age_years: 9, active_flags }));
  expect(await decideOnMoveUp(phone)).toMatchObject({ ok: true });
  await finishSession(aSession(), 'teacher-1', laptop);

  // Only the laptop gets the results. The other phone hears of the approval through the laptop's
  // list, which is why the list is built after this.
  await send('RESULTS_SUMMARY', phone, laptop);
  const list = await buildBundle(aClub(), 'ROSTER', null, laptop);
  for (const device of [phone, other]) {
    // Asked before the merge, while the device still differs from the list: no adult may be needed
    // here, neither on the phone that approved nor on the one that knew nothing.
    expect(autoMergeable((await previewMerge(aClub(), list, device)).result, true)).toBe(true);
    await merge(device, list);
  }
  // The date of the new group is a midnight and not the 11:00 of the phone's clock, and it has to
  // be the same on all three devices.
  const moved = { current_group: 'UGO_A2', group_assigned_at: '2026-01-19T00:00:00.000Z' };
  for (const device of [laptop, phone, other]) expect(await childOf(device)).toMatchObject(moved);
  expect((await childOf(phone)).age_years).toBe(9);

  // The lead teacher thinks better of it, and the phone sends the same results once more.
  const back = { current_group: 'UGO_A1', group_assigned_at: at('12:30') } as const;
  // The clock time of the change back, 12:30, is later than the approval at 11:00. The same
  // approval arriving a second time is old news and must not move the child up again.
  await changeChild(laptop, child => ({ ...child, ...back }));
  await send('RESULTS_SUMMARY', phone, laptop);
  expect(await childOf(laptop)).toMatchObject(back);
});

test('a phone that approved one move up follows the next, which another phone approves', async () => {
  const first = await deviceWith(records, at('10:00'));
  const laptop = await deviceWith(records, at('10:00'));
  const second = await deviceWith(records, WEEK_LATER);
  await nominateAndDecide(first, 'APPROVED');
  await send('RESULTS_SUMMARY', first, laptop);
  // The second phone has to know of UGO_A2 before it decides, so that its approval is the next
  // step, to ODUM_B, and not a rival of the first one.
  await send('ROSTER', laptop, second);
  expect(await nominateAndDecide(second, 'APPROVED', 'ODUM_B')).toMatchObject({ ok: true });
  await send('RESULTS_SUMMARY', second, laptop);
  // The first phone gets the list last. It still holds its own approval of UGO_A2, which must not
  // keep the child from ODUM_B.
  await send('ROSTER', laptop, first);
  for (const device of [laptop, first, second]) {
    expect(await childOf(device)).toMatchObject({ current_group: 'ODUM_B' });
  }
});

test.each(['phone', 'laptop'])(
  'of two decisions the later holds on both devices, first sent by the %s',
  async first => {
    // The laptop takes the default time of deviceWith, and the test counts its refusal as the
    // later decision against the phone's 10:00.
    const [phone, laptop] = [await deviceWith(records, at('10:00')), await deviceWith(records)];
    await nominateAndDecide(phone, 'APPROVED');
    await nominateAndDecide(laptop, 'REJECTED');
    // These are functions and not promises, so nothing is sent until the loop calls them one after
    // another, in the order that the case asks for.
    const sendBoth = [
      () => send('ROSTER', laptop, phone),
      () => send('RESULTS_SUMMARY', phone, laptop),
      () => sendListToLaptop(phone, laptop),
    ];
    // The devices have decided the opposite of each other, yet the phone's list may not raise a
    // conflict. As this is only a preview, the laptop still knows nothing of the phone when the
    // sending starts.
    const { result } = await previewMerge(
      aClub(),
      await buildBundle(aClub(), 'ROSTER', null, phone),
      laptop,
    );
    expect(result).toMatchObject({ report: { conflicts: [] } });
    // Turned round in place: for 'phone' the order is the phone's list, its results and then the
    // laptop's list; for 'laptop' it is the reverse.
    if (first === 'phone') sendBoth.reverse();
    for (const sendNext of sendBoth) await sendNext();
    for (const device of [laptop, phone]) {
      expect(await childOf(device)).toMatchObject({ current_group: 'UGO_A1', active_flags: [] });
    }
  },
);

test.each([
  ['phone', 'REJECTED'],
  ['phone', 'REASSESS'],
  ['laptop', 'REJECTED'],
  ['laptop', 'REASSESS'],
] as const)(
  'what is decided on the %s on the day of the result holds on the other device: %s',
  async (decider, decision) => {
    const [laptop, phone] = [await deviceWith(records), await deviceWith(records)];
    // The result is of the same day as the decision, so the date alone cannot tell whether the
    // decision came after it. The laptop sends result and flag over first, and both devices then
    // start from the same row.
    const result = aPlacementRun('L2', { completed_at: at('09:06') });
    await giveResult(await laptop.assessments.put(result), laptop);
    await changeChild(laptop, child => setFlag(child, 'FLAG_PROMOTION_WATCH', true));
    await send('ROSTER', laptop, phone);
    // Works out the child's row afresh from what this store holds, so the last check reads the
    // decision from the other device's own records and not from the row that was passed on. Only
    // one child is handed to promotionRows, which makes the first row the right one.
    const rowOn = async (store: Store) => {
      const [assessments, sessions] = [store.assessments.list(), store.classSessions.list()];
      const rows = [[await childOf(store)], await assessments, await sessions] as const;
      return promotionRows(...rows, SPLIT_BASE_4_TRACKS)[0]!;
    };

    // The decider also settles the kind of bundle: a phone sends its results, the laptop its list.
    const [here, there] = decider === 'phone' ? [phone, laptop] : [laptop, phone];
    const row = await rowOn(here);
    await decideOnMoveUp(here, { row, decision });
    await send(decider === 'phone' ? 'RESULTS_SUMMARY' : 'ROSTER', here, there);
    expect(await rowOn(there)).toMatchObject({ decision: { decision } });
  },
);

test('a move up holds also where another device has changed the class before', async () => {
  const phone = await deviceWith(records, at('10:00'));
  // The change of class at 10:00 comes before the approval at 11:00, and the laptop decides
  // without knowing of it.
  await moveChild('club-1', { student_id: 'child-1', team_id: 'second', reason: '' }, phone);
  const laptop = await deviceWith(records, at('11:00'));
  await nominateAndDecide(laptop, 'APPROVED');
  await send('ROSTER', laptop, phone);
  await sendListToLaptop(phone, laptop);
  for (const device of [laptop, phone]) {
    // This class is neither 'first' nor 'second' of `records`. It comes with the approval and
    // takes the place of the class that the phone had given an hour before.
    expect(await childOf(device)).toMatchObject({
      current_group: 'UGO_A2',
      team_id: 'team-b2-club-1',
    });
  }
});

test('a refusal on a phone holds on a laptop that has corrected the child’s age since', async () => {
  const laptop = await deviceWith(records, at('09:00'));
  await changeChild(laptop, child => setFlag(child, 'FLAG_PROMOTION_WATCH', true));
  const phone = await deviceWith(records, at('10:00'));
  await nominateAndDecide(phone, 'REJECTED');
  // Stands for the same laptop two hours on: the clock is set when a store is made, so the child
  // is carried over into a new one. Its correction at 11:00 is newer than the refusal at 10:00,
  // which must still take the flag off and leave the age of 9 alone.
  const later = await deviceWith({ ...records, students: [await childOf(laptop)] }, at('11:00'));
  await changeChild(later, child => ({ ...child, age_years: 9 }));
  await send('RESULTS_SUMMARY', phone, later);
  expect(await childOf(later)).toMatchObject({ active_flags: [], age_years: 9 });
});

// The phone asks for another check at 10:00. The flag may reach the laptop only in the first case;
// in the others the child has already moved up there, at 11:00 or on 12 January, and the request
// is about a group that was left.
test.each([
  ['on the laptop’s list, too', {}, ['FLAG_PROMOTION_WATCH']],
  ['not, when it has moved up there since', { group_assigned_at: at('11:00') }, []],
  [
    'not, when it had moved up there before',
    {
      group_assigned_at: '2026-01-12T00:00:00.000Z',
      last_assessed_at: '2026-01-10T10:00:00.000Z',
    },
    [],
  ],
])('a child to check again is %s', async (_, moved, active_flags) => {
  const phone = await deviceWith(records, at('10:00'));
  await nominateAndDecide(phone, 'REASSESS');
  const laptop = await deviceWith(records, at('11:00'));
  // The empty case has no group_assigned_at and keeps UGO_A1. Both others have one, so the child
  // stands in UGO_A2 when the results arrive.
  const current_group = 'group_assigned_at' in moved ? 'UGO_A2' : 'UGO_A1';
  await changeChild(laptop, child => ({ ...child, ...moved, current_group }));
  await send('RESULTS_SUMMARY', phone, laptop);
  expect(await childOf(laptop)).toMatchObject({ ...moved, current_group, active_flags });
});

test('a phone that has decided itself is asked nothing when the laptop decides later', async () => {
  const [phone, laptop] = [await deviceWith(records, at('10:00')), await deviceWith(records)];
  await nominateAndDecide(phone, 'APPROVED');
  await nominateAndDecide(laptop, 'REJECTED');
  // The phone takes over the refusal first, so it holds its own approval and the laptop's later
  // answer when the laptop changes its mind.
  await send('ROSTER', laptop, phone);
  await nominateAndDecide(laptop, 'APPROVED');
  const list = await buildBundle(aClub(), 'ROSTER', null, laptop);
  const { result } = await previewList(aClub(), list, phone);
  expect(autoMergeable(result, true)).toBe(true);
  await merge(phone, list);
  expect(await childOf(phone)).toMatchObject({ current_group: 'UGO_A2' });
});

test('where the class differs, too, the move up that an adult keeps stays', async () => {
  const laptop = await deviceWith(records, at('10:00'));
  await nominateAndDecide(laptop, 'APPROVED');
  const phone = await deviceWith(records, at('11:00'));
  // An hour later than the approval, so the phone's side is the newer one and the preview proposes
  // INCOMING.
  await changeChild(phone, child => ({ ...child, team_id: 'second' }));
  const list = await buildBundle(aClub(), 'ROSTER', null, phone);
  const { result } = await previewMerge(aClub(), list, laptop);
  // A preview that failed gives no conflict, and the next check then fails on undefined.
  const [conflict] = result.ok ? result.report.conflicts : [];
  expect(conflict).toMatchObject({ kept: 'INCOMING' });
  // The adult turns the proposal round for this one conflict, which is found by its key. The
  // laptop's group and the class that came with it both stay, and the phone has to take them
  // although its own change was later.
  await merge(laptop, list, new Map([[conflictKey(conflict!), 'LOCAL']]), false);
  await send('ROSTER', laptop, phone);
  for (const device of [laptop, phone]) {
    expect(await childOf(device)).toMatchObject({
      current_group: 'UGO_A2',
      team_id: 'team-b2-club-1',
    });
  }
});

// In each case the refusal is later than the approval, by two hours, by three days or by more.
// Only the 'phone' cases let the laptop hear of the approval before it makes its list.
test.each([
  ['phone', at('10:00'), at('12:00')],
  ['laptop', at('10:00'), at('12:00')],
  ['phone', at('10:00'), WEEK_LATER],
  ['laptop', '2026-01-21T18:00:00.000Z', WEEK_LATER],
])(
  'a phone follows the laptop’s later refusal (first sent by the %s, approved %s, refused %s)',
  async (first, approvedAt, refusedAt) => {
    const phone = await deviceWith(records, approvedAt);
    const laptop = await deviceWith(records, refusedAt);
    await nominateAndDecide(phone, 'APPROVED');
    await nominateAndDecide(laptop, 'REJECTED');
    if (first === 'phone') await send('RESULTS_SUMMARY', phone, laptop);

    const list = await buildBundle(aClub(), 'ROSTER', null, laptop);
    const preview = await previewList(aClub(), list, phone);
    expect(preview.result).toMatchObject({ report: { conflicts: [] } });
    // The preview is applied as it is, without any choice by an adult. The phone's results go over
    // once more after it, and may not bring the approval back.
    await applyMerge(preview, undefined, phone);
    await send('RESULTS_SUMMARY', phone, laptop);
    for (const device of [laptop, phone]) {
      // The refusal undoes the class as well as the group: the approval had taken the child out of
      // 'first'.
      expect(await childOf(device)).toMatchObject({ current_group: 'UGO_A1', team_id: 'first' });
    }
  },
);

test('a class given on a phone after the laptop’s refusal is for an adult to decide', async () => {
  const approved = await deviceWith(records, at('10:00'));
  await nominateAndDecide(approved, 'APPROVED');
  const laptop = await deviceWith(records, WEEK_LATER);
  await nominateAndDecide(laptop, 'REJECTED');
  const [students, class_sessions] = [
    [await childOf(approved)],
    await approved.classSessions.list(),
  ];
  // The phone that approved, an hour after the laptop's refusal of 12:00: a new store with its
  // child and its sessions, so that the change of class gets the later time.
  const phone = await deviceWith(
    { ...records, students, class_sessions },
    '2026-01-24T13:00:00.000Z',
  );
  await changeChild(phone, child => ({ ...child, team_id: 'second' }));

  const preview = await previewList(
    aClub(),
    await buildBundle(aClub(), 'ROSTER', null, laptop),
    phone,
  );
  // Exactly one conflict, as the lists are compared by length, too. The proposal is to keep the
  // phone's own side, because its class was given last.
  expect(preview.result).toMatchObject({ report: { conflicts: [{ kept: 'LOCAL' }] } });
});

test.each(['before', 'after'])(
  'a move up stays when the laptop takes out its result %s it hears of the approval',
  async order => {
    // This device only makes the history that both others start from: an earlier result of L1,
    // then the misread L2, then the flag.
    const saturday = await deviceWith(records);
    const read = { assessed_on: '2026-01-14', completed_at: '2026-01-14T10:00:00.000Z' };
    const misread = aPlacementRun('L2', { completed_at: at('09:06') });
    for (const result of [aPlacementRun('L1', { assessment_id: 'earlier', ...read }), misread]) {
      await giveResult(await saturday.assessments.put(result), saturday);
    }
    await changeChild(saturday, child => setFlag(child, 'FLAG_PROMOTION_WATCH', true));
    const [students, assessments] = [[await childOf(saturday)], await saturday.assessments.list()];
    const known = { ...records, students, assessments };
    const phone = await deviceWith(known, at('18:00'));
    await nominateAndDecide(phone, 'APPROVED');
    const laptop = await deviceWith(known, '2026-01-22T18:00:00.000Z');
    // With 'before' the result is gone when the approval comes in. With 'after' the approval is
    // there first and has to outlive the result that it was based on.
    const steps = [
      () => takeOutResult(misread, laptop),
      () => send('RESULTS_SUMMARY', phone, laptop),
    ];
    for (const step of order === 'before' ? steps : steps.reverse()) await step();
    // The level falls back to the L1 of the result that is left, while the group stays as it was
    // approved.
    expect(await childOf(laptop)).toMatchObject({ current_level: 'L1', current_group: 'UGO_A2' });
  },
);

test.each([
  ['APPROVED', 'UGO_A2'],
  ['REJECTED', 'UGO_A1'],
] as const)(
  'what a phone decides holds on a laptop whose clock is hours ahead: %s',
  async (decision, current_group) => {
    // The child starts without the group and class of the shared records; the laptop places it by
    // its own clock, 17:30.
    const records = { students: [aChild()], class_sessions: [aSession()] };
    const laptop = await deviceWith(records, at('17:30'));
    const phone = await deviceWith(records, at('09:00'));
    const active_flags: LearnerFlag[] = ['FLAG_PROMOTION_WATCH'];
    const placed = { current_group: 'UGO_A1', group_assigned_at: at('17:30') } as const;
    await changeChild(laptop, child => ({ ...child, ...placed, active_flags }));
    await decideOnMoveUp(laptop, { decision: 'REASSESS' });
    await send('ROSTER', laptop, phone);

    // By the clocks this decision of 09:00 is older than the laptop's REASSESS of 17:30. It was
    // taken with that one in hand, so it has to win even so.
    expect(await decideOnMoveUp(phone, { decision })).toMatchObject({ ok: true });
    await send('RESULTS_SUMMARY', phone, laptop);
    expect(await childOf(laptop)).toMatchObject({ current_group, active_flags: [] });
    const { huddle_summary } = (await laptop.classSessions.get('session-1'))!;
    // One entry and no more: the phone's decision replaces the REASSESS in the session and is not
    // added to it.
    expect(huddle_summary?.promotion_decisions).toMatchObject([{ decision }]);
  },
);

test('what a laptop decides holds on a phone whose clock is hours ahead', async () => {
  const active_flags: LearnerFlag[] = ['FLAG_PROMOTION_WATCH'];
  const child = aChild({ current_group: 'UGO_A1', active_flags });
  const records = { students: [child], class_sessions: [aSession()] };
  const [laptop, phone] = [
    await deviceWith(records, at('09:00')),
    await deviceWith(records, at('17:30')),
  ];
  // The other way round: the phone decides at 17:30 by its clock, the laptop hears of it and
  // decides at 09:00 by its own. The later step must win on the phone, not the later time.
  await decideOnMoveUp(phone, { decision: 'REASSESS' });
  await send('RESULTS_SUMMARY', phone, laptop);

  await decideOnMoveUp(laptop);
  await send('ROSTER', laptop, phone);
  expect(await childOf(phone)).toMatchObject({ current_group: 'UGO_A2', active_flags: [] });
});
