/*
 * Plays random edits, bundles and merges of one session on a laptop and two phones, then checks
 * that all three end with the same record. The seed drives every random choice and is named in
 * each failure, so a failed run can be played again. Some rules are checked at each merge on the
 * way, the order of merging only once the random steps are over.
 */
import { expect, test } from 'vitest';
import { seededRandom, seededShuffle } from '../../base/seeded-random.ts';
import { withoutRun, withRunMoved, withRunTakenOver } from '../../rules/club/run/run-changes.ts';
import { endSession, stampDetails, stampPlan } from '../../rules/club/sessions/session-changes.ts';
import { planFromPreset } from '../../rules/course/plan/plan-from-preset.ts';
import { startPlanRunAtSegment } from '../../rules/course/run/plan-run.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import {
  buildFullBundle,
  buildResultsBundle,
  buildRosterBundle,
} from '../../rules/sync/bundle/build-bundles.ts';
import { decodeBundle, encodeBundle } from '../../rules/sync/bundle/bundle-codec.ts';
import { mergeSession } from '../../rules/sync/merge/merge-session.ts';
import { aSession } from '../../testing/club/club.ts';
import { type Device, PlainDevice } from '../../testing/sync/devices.ts';
import { pickFrom } from '../../testing/sync/random-edits.ts';
import { seedsOf } from '../../testing/sync/seeds.ts';

const STEPS = 40;
const START = Date.parse('2026-01-17T08:00:00.000Z');
/**
 * Offsets in milliseconds for the phones: right, ten minutes fast, ten minutes slow or a year
 * fast. Zero stands twice to be drawn more often; the laptop's own clock is always right.
 */
const CLOCKS = [0, 0, 600_000, -600_000, 86_400_000 * 365];
const PLAN = planFromPreset('club_standard_120', null);

type Deed = (session: ClassSession, now: string, device_id: string) => ClassSession;

const start: Deed = (session, now) =>
  session.timeline_run
    ? session
    : { ...session, timeline_run: startPlanRunAtSegment(PLAN, null, now, null) };
/** Another device's run is not this one's to move. */
const step =
  (by: number): Deed =>
  (session, now, device_id) => {
    // A run that names no leader counts as the laptop's, so a step on a phone leaves it as it is
    // until that phone leads.
    const { led_by = 'laptop' } = session.timeline_run ?? {};
    return led_by === device_id ? withRunMoved(session, { step: by }, now, null) : session;
  };
/**
 * Starting and stepping forward stand twice, so that more sessions get a run that moves before
 * something ends it.
 */
const DEEDS: readonly Deed[] = [
  start,
  start,
  step(1),
  step(1),
  step(-1),
  (session, now) => ({ ...session, club_plan: { ...PLAN, schedule_name: now } }),
  (session, now) => withRunTakenOver(session, now, null),
  (session, now) => (session.ended_at ? session : endSession(session, now, 'teacher-1')),
];

test('phones start, move and end a session, and the laptop goes on undisturbed', async () => {
  for (const seed of seedsOf(150)) await playRun(seed, DEEDS);
});

test('a run that somebody clears ends the same on every device', async () => {
  // Clearing is a deed like the others here and may reach the laptop by a merge, so the check that
  // a merge leaves the laptop's run alone is off.
  for (const seed of seedsOf(100)) await playRun(seed, [...DEEDS, withoutRun], false);
});

/** The laptop and two phones share one session; bundles come late, twice or never, until all devices meet. */
async function playRun(seed: number, deeds: readonly Deed[], isLaptopKept = true): Promise<void> {
  const random = seededRandom(seed);
  const failure = `seed ${seed}`;
  const laptop = new PlainDevice('laptop', true);
  const devices: readonly Device[] = [
    laptop,
    new PlainDevice('phone-a'),
    new PlainDevice('phone-b'),
  ];
  const clocks = new Map(
    devices.map(device => [device, device === laptop ? 0 : pickFrom(CLOCKS, random)!]),
  );
  const sent: Uint8Array[] = [];
  const timeOn = (device: Device, step: number) => {
    // Two steps share a minute, so that equal stamps occur: steps 4 and 5 both give 08:02 on a
    // right clock and 08:12 on one that is ten minutes fast.
    const now = new Date(START + clocks.get(device)! + 60_000 * Math.floor(step / 2)).toISOString();
    device.setNow(now);
    return now;
  };
  const bundleOf = async (device: Device, created_at: string, build = buildFullBundle) =>
    encodeBundle(build(await device.state(), { from_device: device.id, created_at }));
  const merge = async (device: Device, bundle: Uint8Array) => {
    const before = await sessionOn(device);
    await device.merge(decodeBundle(bundle)!, new Map());
    const after = await sessionOn(device);
    // An old bundle from before the end must not open the session again.
    if (before.ended_at) expect(after.ended_at, failure).toBeDefined();
    if (isLaptopKept && device === laptop && before.timeline_run?.from_laptop) {
      expect(ledIn(after), failure).toEqual(ledIn(before));
    }
  };

  const put = aSession({ session_date: '2026-01-17', club_plan: PLAN });
  for (const device of devices) {
    await device.write([{ table: 'classSessions', put, keepStamp: true }]);
  }
  for (let step = 0; step < STEPS; step += 1) {
    const device = pickFrom(devices, random)!;
    const now = timeOn(device, step);
    const what = random();
    if (what < 0.5) {
      const held = await sessionOn(device);
      const changed = pickFrom(deeds, random)!(held, now, device.id);
      // The plan is stamped first and the details on top of that result, both against the session
      // as it was held before the deed.
      const planned = stampPlan(held, changed, now, device === laptop);
      const stamped = stampDetails(held, planned, now, device === laptop, device.id);
      // About half the steps edit, a fifth build a bundle and the rest merge one. With nothing
      // sent yet, a step that would merge builds instead.
      await device.write([{ table: 'classSessions', put: stamped }]);
    } else if (what < 0.7 || sent.length === 0) {
      const build = pickFrom([buildRosterBundle, buildResultsBundle, buildFullBundle], random);
      // Bundles are never taken out of this list, so one can be merged late, repeatedly or on the
      // device that made it.
      sent.push(await bundleOf(device, now, build));
    } else await merge(device, pickFrom(sent, random)!);
  }

  const [a, b, c] = (await Promise.all(devices.map(sessionOn))) as [
    ClassSession,
    ClassSession,
    ClassSession,
  ];
  // Taken while the devices still differ: whichever two sessions are merged first, the third must
  // lead to the same result.
  const all = mergeSession(mergeSession(a, b), c);
  expect(mergeSession(mergeSession(a, c), b), failure).toEqual(all);
  expect(mergeSession(mergeSession(b, c), a), failure).toEqual(all);
  const pairs = devices.flatMap(from => devices.flatMap(to => (from === to ? [] : { from, to })));
  // Three devices give six directed pairs, so two shuffled rounds make twelve merges. Each bundle
  // is built only at its turn and carries what its sender has merged by then.
  for (const { from, to } of [1, 2].flatMap(() => seededShuffle(pairs, random))) {
    timeOn(to, STEPS);
    await merge(to, await bundleOf(from, timeOn(from, STEPS)));
  }
  const [first, ...others] = await Promise.all(devices.map(sessionOn));
  for (const other of others) expect(other, failure).toEqual(first);
}

/**
 * A merge may still change the rest of the laptop's session, such as its end; only plan and run
 * are held fixed.
 */
const ledIn = ({ club_plan, timeline_run }: ClassSession) => ({ club_plan, timeline_run });

async function sessionOn(device: Device): Promise<ClassSession> {
  return (await device.state()).class_sessions[0]!;
}
