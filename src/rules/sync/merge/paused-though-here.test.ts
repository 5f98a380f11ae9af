/*
 * Checks that a child who was paused on one device and marked present on another is named once the
 * two meet, in either direction of the merge. The pause and the mark are separate edits with their
 * own stamps, so mergeBundle can keep both. A device that already held both facts stays silent,
 * and so does one whose bundle comes from a device that did.
 */
import { expect, test } from 'vitest';
import { aChild, marks } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBundle, aState } from '../../../testing/sync/states.ts';
import { mergeBundle } from './merge-bundle.ts';
import { pausedThoughHere } from './paused-though-here.ts';

const made = { updated_at: '2026-01-10T10:00:00.000Z', updated_by_device: 'laptop' };
const ada = aChild({ display_name: 'Ada', ...made });
/**
 * Gives the pause its own stamp under last_edits, while the other fields keep the earlier one, so
 * the merge can tell when the status changed.
 */
const pausedOn = (day: string) => {
  const active = { updated_at: `${day}T12:00:00.000Z`, updated_by_device: 'laptop' };
  return { ...ada, ...active, active: false, last_edits: { earlier: made, active } };
};
const mark = { updated_at: '2026-01-24T10:00:00.000Z', updated_by_device: 'phone' };
const came = sessionOfWeek(
  3,
  {},
  { attendance_records: [{ ...marks({ 'child-1': 'P' })[0]!, ...mark }] },
);

test.each([
  ['paused a week before', '2026-01-17', true],
  ['paused after that class', came.session_date, false],
])('a child marked present on one device and %s on the other is named: %s', (_, day, isNamed) => {
  const [paused, present] = [
    { students: [pausedOn(day)] },
    { students: [ada], class_sessions: [came] },
  ];
  // Brings attendance without a children's list, so the bundle can't show whether its sender knew
  // of the pause.
  const resultsOfPhone = { class_sessions: [came] };
  for (const [here, there] of [
    [paused, present],
    [present, paused],
    [paused, resultsOfPhone],
  ]) {
    const [local, bundle] = [aState(here), aBundle(there)];
    const notices = pausedThoughHere({ local, bundle, result: mergeBundle(local, bundle) });
    expect(notices).toEqual(isNamed ? [expect.stringContaining('since: Ada.')] : []);
  }
  // Holds the pause and the attendance before the merge, so an older bundle adds nothing that the
  // adult has not been able to see.
  const heard = aState({ students: [pausedOn(day)], class_sessions: [came] });
  for (const old of [paused, present, resultsOfPhone]) {
    const bundle = aBundle(old);
    const result = mergeBundle(heard, bundle);
    expect(pausedThoughHere({ local: heard, bundle, result })).toEqual([]);
  }
});

test('a child of whom the other device knew both is named there only', () => {
  const students = [pausedOn('2026-01-17')];
  // The bundle itself carries the pause along with the attendance, so its sender was the one to
  // tell.
  const bundle = aBundle({ students, class_sessions: [came] });
  for (const local of [aState({ students }), aState()]) {
    const result = mergeBundle(local, bundle);
    expect(pausedThoughHere({ local, bundle, result })).toEqual([]);
  }
});
