/*
 * Lets the laptop and a second device change different fields of one child, unaware of each other,
 * then exchanges lists and expects both changes on both devices. The first block runs each kind of
 * change on the laptop against a correction elsewhere, made earlier or later. The other tests
 * change the same field twice: once an adult chooses between two names, once the newest must win
 * although its record lacks exact times.
 */
import { describe, expect, test } from 'vitest';
import { setFollowUpContacted } from '../../rules/club/sessions/attendance.ts';
import { autoMergeable } from '../../rules/devices/packs/auto-merge.ts';
import { setActive, setFlag } from '../../rules/model/student.ts';
import { conflictKey } from '../../rules/sync/merge/conflicts.ts';
import type { Store } from '../../store/store.ts';
import { aChild, aClass, aClub } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { nominateAndDecide } from '../../testing/club/move-ups.ts';
import { at } from '../../testing/sync/states.ts';
import { deviceWith, merge } from '../../testing/sync/stored-club.ts';
import {
  changeChild,
  childOf,
  rename,
  send,
  sendListToLaptop,
} from '../../testing/sync/two-devices.ts';
import { moveChild } from '../club/store-classes.ts';
import { previewList, previewMerge } from './apply-merge.ts';
import { buildBundle } from './bundles.ts';

/* Two adults change different things of one child, and neither device has heard of the other. */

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
    sessionOfWeek(1, { 'child-1': 'A' }),
    sessionOfWeek(2, { 'child-1': 'A' }, { class_session_id: 'session-1' }),
  ],
};

// Each row has the words for the title, the laptop's change and the fields that must still show it
// at the end. With two bundle kinds for each row this makes twelve tests.
describe.each([
  [
    'moved to another class',
    (store: Store) =>
      moveChild('club-1', { student_id: 'child-1', team_id: 'second', reason: '' }, store),
    { team_id: 'second' },
  ],
  ['moved up', (store: Store) => nominateAndDecide(store, 'APPROVED'), { current_group: 'UGO_A2' }],
  [
    'paused',
    (store: Store) => changeChild(store, child => setActive(child, false)),
    { active: false },
  ],
  ['renamed', (store: Store) => rename(store, 'Adaeze'), { display_name: 'Adaeze' }],
  [
    'sent to the lead teacher',
    (store: Store) => changeChild(store, child => setFlag(child, 'FLAG_PROMOTION_WATCH', true)),
    { active_flags: ['FLAG_PROMOTION_WATCH'] },
  ],
  [
    'followed up',
    (store: Store) => changeChild(store, child => setFollowUpContacted(child, '2026-01-17')),
    { follow_up_contacted_on: '2026-01-17' },
  ],
])('a child whom the laptop has %s', (_what, act, changed) => {
  // The laptop acts at 10:00, so the other device is once an hour before it and once an hour
  // after. Taking the newer record as a whole would lose one side's change in either case.
  test.each([
    ['ROSTER', '09:00'],
    ['FULL', '11:00'],
  ] as const)('stays so when another device corrects the rest, by %s at %s', async (kind, time) => {
    // The correction must not touch the field that the laptop has changed. For 'renamed' it
    // therefore pauses the child instead of giving another name.
    const corrected = {
      age_years: 9,
      ...('display_name' in changed ? { active: false } : { display_name: 'Adanna' }),
    };
    const [laptop, other] = [
      await deviceWith(records, at('10:00')),
      await deviceWith(records, at(time)),
    ];
    await act(laptop);
    await changeChild(other, child => ({ ...child, ...corrected }));

    // The other device hears of the laptop's change first and must need no adult for it.
    const list = await buildBundle(aClub(), 'ROSTER', null, laptop);
    const { result } = await previewList(aClub(), list, other);
    expect(autoMergeable(result, true)).toBe(true);
    await merge(other, list);

    // The same content comes twice, and the second time may not undo or alter what the first has
    // done.
    for (const _twice of [1, 2]) {
      await merge(laptop, await buildBundle(aClub(), kind, null, other), undefined, false);
    }
    await send(kind, laptop, other);
    for (const device of [laptop, other]) {
      expect(await childOf(device)).toMatchObject({ ...changed, ...corrected });
    }
  });
});

test('of two names the adult’s choice holds everywhere, and all else that either device changed', async () => {
  const laptop = await deviceWith(records, at('10:00'));
  const phone = await deviceWith(records, at('11:00'));
  await rename(laptop, 'Adaeze');
  await nominateAndDecide(laptop, 'APPROVED');
  // One change with two fields, an hour after the laptop's. Its name contradicts the laptop's,
  // while the pause does not.
  await changeChild(phone, child => ({ ...setActive(child, false), display_name: 'Adaora' }));
  const list = await buildBundle(aClub(), 'ROSTER', null, phone);
  const { result } = await previewMerge(aClub(), list, laptop);
  const conflicts = result.ok ? result.report.conflicts : [];
  // The name and the pause are separate conflicts, so a choice about one leaves the other alone.
  // The move up is in neither.
  expect(conflicts).toMatchObject([
    { kept: 'INCOMING', fields: ['display_name'] },
    { kept: 'INCOMING', fields: ['active'] },
  ]);

  // Only the name is decided by the adult. The pause gets no choice and follows the proposal
  // INCOMING, which is why the child ends up inactive.
  await merge(laptop, list, new Map([[conflictKey(conflicts[0]!), 'LOCAL']]), false);
  await send('ROSTER', laptop, phone);
  // The phone's list comes back once more, to show that its later name does not return after the
  // adult has chosen the other.
  await sendListToLaptop(phone, laptop);
  for (const device of [laptop, phone]) {
    expect(await childOf(device)).toMatchObject({
      display_name: 'Adaeze',
      current_group: 'UGO_A2',
      active: false,
    });
  }
});

test.each(['keeps', 'drops', 'knows fewer of'])(
  'the newest name holds, also from an older version that %s the times of single changes',
  async done => {
    const laptop = await deviceWith(records, at('10:00'));
    await rename(laptop, 'Adaeze');
    // Takes the times of single changes off, so that each case can put them back whole, in part or
    // not at all.
    const { last_edits, ...child } = await childOf(laptop);
    const stamps = { updated_at: at('11:00'), updated_by_device: 'phone' };
    // The phone's record as an older version would leave it: a new name and a new time for the
    // whole record, 11:00, but no time for the name itself. With 'knows fewer of' only the `roll`
    // entry gets the new time.
    const renamed = {
      ...child,
      ...(done === 'keeps' && { last_edits }),
      ...(done === 'knows fewer of' && { last_edits: { ...last_edits!, roll: stamps } }),
      display_name: 'Adaora',
      ...stamps,
    };
    const phone = await deviceWith({ ...records, students: [renamed] }, at('12:00'));
    // The pause has the laptop's 10:00, which is older than the 11:00 on the phone's record, so
    // the child is expected to be active in the end.
    await changeChild(laptop, known => setActive(known, false));
    // A further change at 12:00 on the phone, of another field. The name must still count as newer
    // than the laptop's after it.
    await changeChild(phone, known => ({ ...known, age_years: 9 }));
    await sendListToLaptop(phone, laptop);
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
