import { expect, test } from 'vitest';
import { twoDigits } from '../../base/figure-text.ts';
import { seededRandom } from '../../base/seeded-random.ts';
import { deriveStudentFields } from '../../rules/assessment/placement/student-after-run.ts';
import { checkClasses as classesToCheck } from '../../rules/club/classes/default-teams.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Student } from '../../rules/model/student.ts';
import { buildResultsBundle, buildRosterBundle } from '../../rules/sync/bundle/build-bundles.ts';
import { decodeBundle, encodeBundle } from '../../rules/sync/bundle/bundle-codec.ts';
import { aSession } from '../../testing/club/club.ts';
import { type Device, firstRecords, PlainDevice } from '../../testing/sync/devices.ts';
import { editAtRandom, pickFrom } from '../../testing/sync/random-edits.ts';
import { seedsOf } from '../../testing/sync/seeds.ts';

/** A seed that fails is named in the failure: put it here, so that it is tried for ever after. */
const FIXED_SEEDS = [
  70687269, 438750579, 695025132, 1295125655, 1339853914, 1443749400, 2139957999, 2772372170,
  3418300073, 1416435979, 3300644269, 2617237753, 2520759897, 1990274103, 3179899,
];
const STEPS = 40;
const SATURDAY = Date.parse('2026-01-31T08:00:00.000Z');
const MONDAY = '2026-02-02T08:00:00.000Z';
const YEAR_MS = 365 * 86_400_000;

test('a laptop and two phones end a Saturday with one truth, in 100 seeds', async () => {
  for (const seed of seedsOf(100)) await playSaturday(seed);
});

test.each(FIXED_SEEDS)('a laptop and two phones end a Saturday with one truth, seed %i', seed =>
  playSaturday(seed),
);

/**
 * The phones send only results and take only the children's list, whenever their adults think of it.
 * In the evening each phone's own list comes over, too.
 */
async function playSaturday(seed: number): Promise<void> {
  const random = seededRandom(seed);
  // On their own, so that an old seed still does the same edits.
  const restarts = seededRandom(seed + 1);
  const failure = `seed ${seed}`;
  const laptop = new PlainDevice('laptop');
  const phones = [new PlainDevice('phone-a', true), new PlainDevice('phone-b', true)];
  const devices: readonly Device[] = [laptop, ...phones];
  const clocks = new Map(
    devices.map(device => [device, pickFrom([0, 0, 0, YEAR_MS, -YEAR_MS], random)!]),
  );
  const timeOn = (device: Device, step: number) => {
    const now = new Date(SATURDAY + clocks.get(device)! + 300_000 * step).toISOString();
    device.setNow(now);
    return now;
  };
  const send = async (build: typeof buildRosterBundle, from: Device, to: Device, step: number) => {
    const meta = { from_device: from.id, created_at: new Date(SATURDAY).toISOString() };
    timeOn(to, step);
    await to.merge(decodeBundle(encodeBundle(build(await from.state(), meta)))!, new Map());
  };

  const today = aSession({ session_date: '2026-01-31', week_number: 4 });
  for (const device of devices) await device.write(firstRecords(today));
  for (let step = 0; step < STEPS; step += 1) {
    if (restarts() < 0.2) {
      const restarted = pickFrom(devices, restarts)!;
      await checkClasses(restarted, timeOn(restarted, step));
    }
    const device = pickFrom(devices, random)!;
    if (random() < 0.8 || device === laptop) {
      const now = timeOn(device, step);
      await editAtRandom({
        device,
        state: await device.state(),
        now,
        id: `made-${twoDigits(step)}`,
        random,
      });
    } else {
      await send(buildResultsBundle, device, laptop, step);
      await send(buildRosterBundle, laptop, device, step);
    }
  }
  for (const phone of phones) {
    await send(buildRosterBundle, phone, laptop, STEPS);
    await send(buildResultsBundle, phone, laptop, STEPS);
  }
  for (const phone of phones) await send(buildRosterBundle, laptop, phone, STEPS);
  // On the first day classes wait until everybody who is there has a level.
  for (const device of devices) await checkClasses(device, MONDAY);

  const { students, teams, cohort, assessments, class_sessions } = await laptop.state();
  for (const child of students) {
    // The laptop has all results by now: no form may be left from one that was taken out.
    const unread = { ...child, last_form_used: null };
    expect(child, failure).toMatchObject(deriveStudentFields(unread, assessments).derived);
  }
  for (const phone of phones) {
    const held = await phone.state();
    expect(withoutAbsences(held.students), failure).toEqual(withoutAbsences(students));
    expect({ teams: held.teams, cohort: held.cohort }, failure).toEqual({ teams, cohort });
    expect(thisWeek(held.class_sessions), failure).toEqual(thisWeek(class_sessions));
  }
}

/** What the application does when it is opened. */
async function checkClasses(device: Device, now: string): Promise<void> {
  const changes = classesToCheck(await device.state(), now);
  await device.write([
    ...changes.teams.map(put => ({ table: 'teams' as const, put, keepStamp: true })),
    ...changes.students.map(put => ({ table: 'students' as const, put, keepStamp: true })),
  ]);
}

/** The children's list brings no older ones. */
const thisWeek = (sessions: readonly ClassSession[]) =>
  sessions.filter(({ session_date }) => session_date >= '2026-01-24');

/** Weeks absent in a row are counted from sessions that a phone may never have had. */
const withoutAbsences = (students: readonly Student[]) =>
  students.map(child => ({
    ...child,
    consecutive_absences: 0,
    follow_up_contacted_on: undefined,
  }));
