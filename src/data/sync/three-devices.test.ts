import { expect, test } from 'vitest';
import { seededRandom, seededShuffle } from '../../base/seeded-random.ts';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import { isRealAssessment } from '../../rules/assessment/placement/latest-results.ts';
import { deriveStudentFields } from '../../rules/assessment/placement/student-after-run.ts';
import { absentCatchUpChanges } from '../../rules/assessment/queue/absent-catch-up.ts';
import {
  attendanceOfWeek,
  consecutiveAbsences,
  isPresent,
} from '../../rules/model/attendance-weeks.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Student } from '../../rules/model/student.ts';
import {
  buildFullBundle,
  buildResultsBundle,
  buildRosterBundle,
  type StateOfClub,
} from '../../rules/sync/bundle/build-bundles.ts';
import { decodeBundle, encodeBundle } from '../../rules/sync/bundle/bundle-codec.ts';
import { LIST_NAMES, recordId } from '../../rules/sync/cohort-state.ts';
import {
  type ConflictChoices,
  chosenSide,
  conflictKey,
  type MergeConflict,
  partsInConflict,
} from '../../rules/sync/merge/conflicts.ts';
import { mergeBundle } from '../../rules/sync/merge/merge-bundle.ts';
import { aSession } from '../../testing/club/club.ts';
import {
  decidedPart,
  overruledVersions,
  versionOf,
  versionOfPart,
  versionsIn,
} from '../../testing/sync/decisions.ts';
import {
  type Device,
  firstRecords,
  PlainDevice,
  storedDevice,
} from '../../testing/sync/devices.ts';
import { editAtRandom, pickFrom, removeSomeResult } from '../../testing/sync/random-edits.ts';
import { seedsOf } from '../../testing/sync/seeds.ts';

/** A seed that fails is named in the failure: put it here, so that it is tried for ever after. */
const FIXED_SEEDS = [
  916956767, 139958848, 13171, 387646655, 7749200, 700046, 506747470, 775728544, 896072997,
  1354797138, 1635068649, 1930632219, 1947906403, 2276427078, 2334491054, 2863421067, 2896933709,
  3396901185, 3526578660, 4018361519, 4191029322,
];
const STEPS = 70;
/** The days at eight: a level that is dated from midnight is an approved move up. */
const CLOCKS = ['2026-01-17', '2026-01-17', '2026-01-24', '2021-03-02', '2029-11-30'];

const CORRECTIONS = [removeSomeResult];

const plainDevices = () => ['laptop', 'phone-a', 'phone-b'].map(id => new PlainDevice(id));

// In parts: a test's patience would not last for all 200 on a busy machine.
test.each([1, 2, 3, 4, 5])(
  'three devices end equal and lose nothing, in 40 seeds (%i of 5)',
  async part => {
    for (const seed of seedsOf(40, part)) await playClub(seed, plainDevices());
  },
);

test.each(FIXED_SEEDS)('three devices end equal and lose nothing, seed %i', async seed => {
  await playClub(seed, plainDevices());
});

// Not true of every seed: an old bundle may rightly bring back marks that a summary copy replaced.
test.each([32, 249, 528, 920, 2868, 12686])(
  'an old bundle changes no class and no count of absences, seed %i',
  async seed => {
    const { end, afterOldBundle } = await playClub(seed, plainDevices());
    expect(afterOldBundle.students).toEqual(end.students);
  },
);

test('another child’s results hold on three devices, in 40 seeds', async () => {
  for (const seed of seedsOf(40)) await playClub(seed, plainDevices(), 0.15);
});

test.each([1802583013, 3905462890])('so they do with the seed %i', async seed => {
  await playClub(seed, plainDevices(), 0.15);
});

test.each([11, 12, 13])(
  'three encrypted stores end equal and lose nothing, seed %i',
  async seed => {
    await playClub(seed, await Promise.all([storedDevice(), storedDevice(), storedDevice()]));
  },
);

/** Weeks of edits and of bundles that come late, twice or never; then all devices meet. */
async function playClub(seed: number, devices: readonly Device[], corrections = 0) {
  const random = seededRandom(seed);
  const clockOf = () => Date.parse(`${pickFrom(CLOCKS, random)}T08:00:00.000Z`);
  const clocks = new Map(devices.map(device => [device, clockOf()]));
  const sent: Uint8Array[] = [];
  const timeOn = (device: Device, step: number) => {
    // Three steps share a minute, so that equal stamps occur.
    const now = new Date(clocks.get(device)! + 60_000 * Math.floor(step / 3)).toISOString();
    device.setNow(now);
    return now;
  };
  /** The versions that somebody saw and replaced. */
  const overruled = new Set<string>();
  const bundleOf = async (device: Device, now: string, build = buildFullBundle) =>
    encodeBundle(build(await device.state(), { from_device: device.id, created_at: now }));

  for (const device of devices) await device.write(firstRecords(aSession()));
  for (let step = 0; step < STEPS; step += 1) {
    const device = pickFrom(devices, random)!;
    const [now, state, deed] = [timeOn(device, step), await device.state(), random()];
    if (deed < 0.6) {
      const isCorrection = corrections > 0 && random() < corrections;
      const edit = isCorrection ? pickFrom(CORRECTIONS, random)! : editAtRandom;
      await edit({ device, state, now, id: `made-${step}`, random });
      const replaced = overruledVersions(state, await device.state());
      for (const version of replaced) overruled.add(version);
    } else if (deed < 0.75 || sent.length === 0) {
      const build = pickFrom([buildRosterBundle, buildResultsBundle, buildFullBundle], random);
      sent.push(await bundleOf(device, now, build));
    } else {
      const bundle = decodeBundle(pickFrom(sent, random)!)!;
      const result = mergeBundle(state, bundle);
      const conflicts = result.ok ? result.report.conflicts : [];
      const side = () => (random() < 0.5 ? ('LOCAL' as const) : ('INCOMING' as const));
      const choices = new Map(conflicts.map(conflict => [conflictKey(conflict), side()]));
      await device.merge(bundle, choices);
      for (const conflict of conflicts) {
        const refused = await noteAnswer(device, conflict, choices, `chosen-${step}`);
        for (const version of refused) overruled.add(version);
      }
    }
  }

  const apart = await Promise.all(devices.map(device => device.state()));
  const pairs = devices.flatMap(from => devices.flatMap(to => (from === to ? [] : { from, to })));
  // One round brings the records, the next what each device worked out from them. A child's new code that was
  // given only then, because two had the same, needs a third.
  const rounds = [1, 2].flatMap(() => seededShuffle(pairs, random));
  for (const { from, to } of [...rounds, ...pairs]) {
    timeOn(to, STEPS);
    await to.merge(decodeBundle(await bundleOf(from, timeOn(from, STEPS)))!, new Map());
  }
  const [first, ...others] = await Promise.all(devices.map(device => device.state()));
  const failure = `seed ${seed}`;
  for (const other of others) expect(comparable(other), failure).toEqual(comparable(first!));

  const { students, class_sessions, assessments } = first!;
  const missed = absentCatchUpChanges(students, class_sessions, assessments);
  expect([...missed.keys()], failure).toEqual([]);
  const codes = students.map(child => child.learner_code);
  expect(new Set(codes).size, `${failure}: ${codes}`).toBe(codes.length);

  await devices[0]!.merge(decodeBundle(pickFrom(sent, random)!)!, new Map());
  const afterOldBundle = await devices[0]!.state();
  for (const end of [first!, afterOldBundle]) {
    expect(contentsOf([end], end), failure).toEqual(contentsOf(apart, end));
    expectDeletionsHold(apart, end, failure);
    expectRemovalsHold(apart, end, failure);
    const versions = [...versionsIn(end)].map(([name, version]) => `${name}: ${version}`);
    expect(
      versions.filter(version => overruled.has(version)),
      failure,
    ).toEqual([]);
    expectDerivedFields(end, failure, end === afterOldBundle);
  }
  return { end: first!, afterOldBundle };
}

/**
 * Gives the versions that the adult refused. One that was chosen against the merge's suggestion counts as
 * decided anew.
 */
async function noteAnswer(
  device: Device,
  conflict: MergeConflict,
  choices: ConflictChoices,
  edit: string,
): Promise<string[]> {
  const side = chosenSide(conflict, choices);
  const isNew = side !== conflict.kept;
  if (conflict.kind === 'STUDENT_FIELDS') {
    const { student_id, local, incoming } = conflict;
    const [chosen, refused] = side === 'LOCAL' ? [local, incoming] : [incoming, local];
    const parts = partsInConflict(conflict).filter(
      part => versionOfPart(chosen, part) !== versionOfPart(refused, part),
    );
    const stored = (await device.state()).students.find(child => child.student_id === student_id)!;
    const put = parts.reduce((child, part) => decidedPart(child, part, edit), stored);
    if (isNew && parts.length > 0) await device.write([{ table: 'students', put }]);
    return parts.map(part => `${part} ${student_id}: ${versionOfPart(refused, part)}`);
  }
  const { assessment_id: id, local, incoming } = conflict;
  const [chosen, refused] = side === 'LOCAL' ? [local, incoming] : [incoming, local];
  if (versionOf(chosen) === versionOf(refused)) return [];
  if (isNew) {
    const stored = (await device.state()).assessments.find(held => held.assessment_id === id);
    await device.write([{ table: 'assessments', put: { ...stored, edit } as never }]);
  }
  return [`assessments ${id}: ${versionOf(refused)}`];
}

/** Where two devices deleted the same thing, each keeps its own time of that. */
function comparable(state: StateOfClub) {
  return {
    ...state,
    tombstones: state.tombstones.map(child => child.student_id).sort(),
    session_tombstones: state.session_tombstones.map(session => session.class_session_id).sort(),
  };
}

/** Every record, mark, tick and review that the states hold, without what was deleted in the end. */
function contentsOf(states: readonly StateOfClub[], end: StateOfClub): string[] {
  const { tombstones, session_tombstones } = comparable(end);
  const gone = new Set([...tombstones, ...session_tombstones]);
  const contents = states.flatMap(({ cohort: { config }, ...state }) => [
    ...LIST_NAMES.flatMap(list =>
      state[list].map(record => [recordId(list, record), (record as Child).student_id]),
    ),
    ...state.class_sessions.flatMap(({ class_session_id, attendance_records, blocks_done }) => [
      ...attendance_records.map(mark => [class_session_id, mark.student_id]),
      ...Object.keys(blocks_done ?? {}).map(block => [class_session_id, block]),
    ]),
    ...Object.keys(config.story_reviews ?? {}).map(id => ['review', id]),
    ...(config.club_block_types?.custom ?? []).map(type => [type.id]),
  ]);
  const kept = contents.filter(ids => !ids.some(id => gone.has(id!))).map(ids => ids.join(' '));
  // A merge may add the default classes.
  return [...new Set(kept)].filter(name => !name.startsWith('team-')).sort();
}

type Child = { student_id?: string };

function expectDeletionsHold(apart: readonly StateOfClub[], end: StateOfClub, failure: string) {
  const records = JSON.stringify({ ...end, tombstones: [], session_tombstones: [] });
  for (const { tombstones, session_tombstones, teams } of apart.map(comparable)) {
    for (const id of tombstones) expect(records, failure).not.toContain(`"${id}"`);
    const sessions = end.class_sessions.map(session => session.class_session_id);
    for (const id of session_tombstones) expect(sessions, failure).not.toContain(id);
    const live = end.teams.filter(team => !team.deleted_at).map(team => team.team_id);
    for (const team of teams)
      if (team.deleted_at) expect(live, failure).not.toContain(team.team_id);
  }
}

/** Whatever was edited since, another child's result counts no more. */
function expectRemovalsHold(apart: readonly StateOfClub[], end: StateOfClub, failure: string) {
  const removed = new Set(
    apart.flatMap(({ assessments }) => assessments.filter(isLeft)).map(idOfResult),
  );
  const counting = end.assessments.filter(isRealAssessment).map(idOfResult);
  expect(
    counting.filter(id => removed.has(id)),
    failure,
  ).toEqual([]);
}

const isLeft = ({ status }: Assessment) => status === 'ABANDONED';
const idOfResult = ({ assessment_id }: Assessment) => assessment_id;

function expectDerivedFields(
  { students, assessments, class_sessions }: StateOfClub,
  failure: string,
  hasOldBundle: boolean,
) {
  const [streaks, came] = [consecutiveAbsences(class_sessions), attendanceOfWeek(class_sessions)];
  for (const child of students) {
    const { last_form_used, ...derived } = deriveStudentFields(child, assessments).derived;
    expect(child, failure).toMatchObject(derived);
    // An old list may bring back the form of a result that was taken out since: the child has read it.
    if (!hasOldBundle) expect(child.last_form_used, failure).toBe(last_form_used);
    expect(child.current_group !== null || child.last_assessed_at === null, failure).toBe(true);
    if (came.get(child.student_id) === 'P') {
      const [known, counted] = [streaks.get(child.student_id)!, child.consecutive_absences];
      // An old list may count a week without marks here: for all this device knows, it missed that Saturday.
      // By the later of two marks for one day, it may also have missed the week in which another session has it present.
      const since = weeksSincePresent(child, class_sessions);
      const most = hasOldBundle ? Math.max(known, since) : known;
      expect(counted, failure).toBeGreaterThanOrEqual(known);
      expect(counted, failure).toBeLessThanOrEqual(most);
    }
  }
}

/** From the last week in which the child came to the last one in which it was marked. */
function weeksSincePresent({ student_id }: Student, sessions: readonly ClassSession[]): number {
  const lastWeek = (held: readonly ClassSession[]) =>
    Math.max(...held.map(({ week_number }) => week_number));
  const marked = sessions.filter(held => attendanceOfWeek([held]).has(student_id));
  return lastWeek(marked) - lastWeek(marked.filter(held => isPresent(student_id, held)));
}
