/*
 * Runs merges against the test store and checks what the device holds afterwards: the club, the
 * activity log, whether a phone follows the laptop, conflicts and lesson plans. Each test signs in
 * or sets up a device, builds a bundle and previews it. The preview is then the input of
 * `mergeIntoDevice`, so it has to be made first.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { previewMerge } from '../data/sync/apply-merge.ts';
import type { LessonPlan } from '../rules/course/plan/lesson-plan.ts';
import { planFromPreset } from '../rules/course/plan/plan-from-preset.ts';
import { session } from '../shell/session/session.ts';
import { getStore } from '../store/store.ts';
import { aChild, aClass, aClub, aSession, marks } from '../testing/club/club.ts';
import { onPhoneOf } from '../testing/devices/phone.ts';
import { lockAndUnlock } from '../testing/lock.ts';
import { setUpDevice, signInAs } from '../testing/sign-in.ts';
import { aBundle } from '../testing/sync/states.ts';
import { mergeIntoDevice, previewHere } from './merge-into-device.ts';

test('after a merge every page sees the merged club, and the activity log knows of it', async () => {
  await signInAs('TEACHER');
  // The stamp in 2099 makes this club newer than the one signed in to, so its name wins.
  const cohort = aClub({ name: 'Sunday readers', updated_at: '2099-01-01T00:00:00.000Z' });
  const bundle = aBundle({ cohort, students: [aChild()] }, 'ROSTER');
  // The last argument is spread into the audit details and comes back as `source` in the entry
  // below. The two records written are the club and the child.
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

// Before the first club is stored, `restored_club` becomes null for a ROSTER and the club's id for
// a FULL backup. The id is what keeps the phone from following a laptop that is lost.
test.each([
  ['the laptop’s list', 'ROSTER', true],
  ['a lost laptop’s backup', 'FULL', false],
] as const)('a new phone with %s follows the laptop: %s %s', async (_, kind, follows) => {
  await setUpDevice('Ngozi', 'LEAD_TEACHER');
  // Taken before the spy replaces it, so that the mock calls the real function and not itself.
  const { matchMedia } = window;
  const screen = vi.spyOn(window, 'matchMedia').mockImplementation(matchMedia);
  onTestFinished(() => screen.mockRestore());
  const cohort = aClub({ created_by_device: 'laptop', updated_by_device: 'laptop' });
  await mergeIntoDevice(await previewMerge(null, aBundle({ cohort }, kind)));
  expect(session.followsLaptop).toBe(false);
  // From here the device has a coarse pointer: that query is answered as `all`, which matches, and
  // others pass unchanged. Nothing is merged again, so the answer must follow the screen.
  screen.mockImplementation(query => matchMedia(query === '(pointer: coarse)' ? 'all' : query));
  expect(session.followsLaptop).toBe(follows);
  // Also after the next unlock.
  await lockAndUnlock();
  expect(session.followsLaptop).toBe(follows);
});

test('of a child whom two others have changed a phone takes the laptop’s word, with the weeks absent', async () => {
  await signInAs('TEACHER');
  const changedBy = (updated_by_device: string, day: number) =>
    aChild({ updated_by_device, updated_at: `2026-01-${day}T12:00:00.000Z` });
  const known = { ...changedBy('other-phone', 10), display_name: 'Ada O' };
  await getStore().students.put(known, { keepStamp: true });
  const listed = { ...changedBy('laptop', 17), consecutive_absences: 3 };
  const list = aBundle({ students: [listed] }, 'ROSTER');
  // Previews afresh at each call, so the same list can be judged before and after the device
  // becomes a phone. A failed result gives `false`, which equals neither 1 nor 0 and fails the
  // test.
  const conflicts = async () => {
    const { result } = await previewHere(list);
    return result.ok && result.report.conflicts.length;
  };
  expect(await conflicts()).toBe(1);
  // Now `previewHere` takes the list over with `previewList` instead of weighing both versions
  // with `previewMerge`.
  onPhoneOf();
  expect(await conflicts()).toBe(0);
  await mergeIntoDevice(await previewHere(list));
  expect(await getStore().students.get('child-1')).toMatchObject({
    display_name: 'Ada',
    consecutive_absences: 3,
  });
});

test('after a merge a taught day names every lesson, and the plans to come hold picks alone', async () => {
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
  // A date in 2099 keeps this day among those to come whenever the test runs.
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
  // `toEqual` and not `toMatchObject`: the suggested `B1` lesson must be gone, and a looser match
  // would let it stay.
  expect(coming?.club_plan?.lessons).toEqual({ 'station_split-1@class-1': picked });
});
