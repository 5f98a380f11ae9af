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
import { mergeSession, withoutLookAhead } from '../../rules/sync/merge/merge-session.ts';
import { aSession } from '../../testing/club/club.ts';
import { type Device, PlainDevice } from '../../testing/sync/devices.ts';
import { pickFrom } from '../../testing/sync/random-edits.ts';
import { seedsOf } from '../../testing/sync/seeds.ts';

const STEPS = 40;
const START = Date.parse('2026-01-17T08:00:00.000Z');
const CLOCKS = [0, 0, 600_000, -600_000, 86_400_000 * 365];
const PLAN = planFromPreset('club_standard_120', null);

type Deed = (session: ClassSession, now: string, device_id: string) => ClassSession;

/** The second phone follows the others. */
const start: Deed = (session, now, device_id) => {
  if (session.timeline_run) return session;
  const run = startPlanRunAtSegment(PLAN, null, now, null);
  const timeline_run = device_id === 'phone-b' ? ({ ...run, looks_ahead: true } as const) : run;
  return { ...session, timeline_run };
};
const checkIn: Deed = (session, _, device_id) =>
  device_id === 'laptop' ? { ...session, on_laptop: true } : session;
const DEEDS: readonly Deed[] = [
  start,
  start,
  checkIn,
  (session, now) => withRunMoved(session, { step: 1 }, now, null),
  (session, now) => withRunMoved(session, { step: 1 }, now, null),
  (session, now) => withRunMoved(session, { step: -1 }, now, null),
  (session, now) => ({ ...session, club_plan: { ...PLAN, schedule_name: now } }),
];
const takeOver: Deed = (session, now, device_id) =>
  device_id === 'laptop'
    ? session
    : withRunTakenOver(session, PLAN, { now, seat: null, device_id });
const end: Deed = (session, now, device_id) => ({
  ...(session.ended_at ? session : endSession(session, now, 'teacher-1')),
  ...(device_id === 'laptop' && { on_laptop: true }),
});

/** After a phone has taken the class over by mistake. */
const clearOwn: Deed = (session, _, device_id) =>
  session.timeline_run?.led_by === device_id ? withoutRun(session) : session;

test('phones turn their pages, start and end a session, and the laptop goes on undisturbed', async () => {
  for (const seed of seedsOf(150)) await playRun(seed, [...DEEDS, takeOver, end, clearOwn]);
});

test('a run that somebody clears ends the same on every device', async () => {
  for (const seed of seedsOf(100)) {
    await playRun(seed, [...DEEDS, takeOver, end, withoutRun], false);
  }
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
      const planned = stampPlan(held, changed, { now, device_id: device.id }, device === laptop);
      const stamped = stampDetails(held, planned, now, device === laptop, device.id);
      await device.write([{ table: 'classSessions', put: stamped }]);
    } else if (what < 0.7 || sent.length === 0) {
      const build = pickFrom([buildRosterBundle, buildResultsBundle, buildFullBundle], random);
      sent.push(await bundleOf(device, now, build));
    } else await merge(device, pickFrom(sent, random)!);
  }

  const versions = await Promise.all(devices.map(sessionOn));
  // A cleared run counts less only for who has heard of that, so there the way of the news decides.
  const hasCleared = versions.some(held => held.cleared_run ?? held.cleared_phone_run);
  if (!hasCleared && !hasTie(versions)) {
    const [a, b, c] = versions as [ClassSession, ClassSession, ClassSession];
    const both = ledIn(mergeSession(mergeSession(a, b), c));
    expect(ledIn(mergeSession(mergeSession(a, c), b)), failure).toEqual(both);
    expect(ledIn(mergeSession(mergeSession(b, c), a)), failure).toEqual(both);
  }
  const pairs = devices.flatMap(from => devices.flatMap(to => (from === to ? [] : { from, to })));
  for (const { from, to } of [1, 2].flatMap(() => seededShuffle(pairs, random))) {
    timeOn(to, STEPS);
    await merge(to, await bundleOf(from, timeOn(from, STEPS)));
  }
  const [first, ...others] = (await Promise.all(devices.map(sessionOn))).map(withoutLookAhead);
  for (const other of others) expect(other, failure).toEqual(first);
}

/** Two adults have moved the class on at the very same time. */
function hasTie(versions: readonly ClassSession[]): boolean {
  const changes = new Map(versions.map(held => [JSON.stringify(ledIn(held)), held.plan_at]));
  return new Set(changes.values()).size < changes.size;
}

const ledIn = ({ club_plan, timeline_run }: ClassSession) => ({ club_plan, timeline_run });

async function sessionOn(device: Device): Promise<ClassSession> {
  return (await device.state()).class_sessions[0]!;
}
