/*
 * Plays random Saturdays on a laptop and two phones and expects all three to show the same classes
 * in the end. Each step moves the shared clock on and lets one device either do a deed or, if it
 * is a phone, meet the laptop. Afterwards results go to the laptop, lists come back, and
 * `ensureTeams` runs everywhere before the comparison. All choices come from seeded random
 * numbers, so a run can be repeated, and adding or reordering a draw or a deed changes what the
 * listed seeds test.
 */
import { expect, test } from 'vitest';
import { type RandomSource, seededRandom } from '../../base/seeded-random.ts';
import { teamOfStudent } from '../../rules/club/classes/team-members.ts';
import { moveUpTargetGroup } from '../../rules/club/move-up/promotions.ts';
import { SPLIT_BASE_4_TRACKS } from '../../rules/club/sessions/seat-layouts.ts';
import { PLACEMENT_LEVELS } from '../../rules/model/club-constants.ts';
import { isLiveTeam } from '../../rules/model/team.ts';
import { TRACKS } from '../../rules/model/tracks.ts';
import type { Store } from '../../store/store.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aChild, aClub, aSession } from '../../testing/club/club.ts';
import { decideOnMoveUp } from '../../testing/club/move-ups.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { pickFrom } from '../../testing/sync/random-edits.ts';
import { meet, send, sendListToLaptop } from '../../testing/sync/two-devices.ts';
import { giveResult } from '../assessment/child-assessments.ts';
import { deleteClass, moveChild, placeChildren, saveClass } from '../club/store-classes.ts';
import { updateStudent } from '../club/students.ts';
import { ensureTeams } from '../club/teams.ts';

/**
 * At five minutes a step, the last one starts at 10:50 UTC, still on the same Saturday.
 */
const STEPS = 35;
const IDS = ['ada', 'eze', 'obi', 'uche'];
const RUNS = PLACEMENT_LEVELS.map(level => aPlacementRun(level));

/**
 * On the first Saturday the phones place children and decide who moves up, and restart. They send only
 * results and take only the children's list; all else is arranged on the laptop. In some runs they send their
 * own lists, too. A seed that fails is added here.
 */
test.each([
  ...[4, 7, 12, 18, 23, 51, 124, 215, 5071].map(seed => ({ seed, sendLists: false })),
  ...[1, 38, 62, 105, 206, 293, 304, 5212].map(seed => ({ seed, sendLists: true })),
])(
  'all devices show each child in the same class (seed $seed, phones send lists: $sendLists)',
  async ({ seed, sendLists }) => {
    // Decides the deeds, the devices and the meetings. The seed is the whole description of a
    // failing run.
    const random = seededRandom(seed);
    // On its own, so that each seed still does the same edits.
    const sending = seededRandom(seed + 1);
    const devices = await Promise.all([aDevice(), aDevice(), aDevice()]);
    const [laptop, ...phones] = devices.map(({ store }) => store) as [Store, ...Store[]];
    // The devices share one time, so differences between them come from what they know and not
    // from their clocks.
    const setNow = (now: string) => {
      for (const device of devices) device.setNow(now);
    };

    for (let step = 0; step < STEPS; step += 1) {
      const now = new Date(Date.parse('2026-01-17T08:00:00.000Z') + step * 300_000).toISOString();
      setNow(now);
      const store = pickFrom([laptop, ...phones], random)!;
      // The number is drawn before the laptop is checked, so a step uses one here whichever device
      // was picked. A phone does a deed three times in four and otherwise meets the laptop, while
      // the laptop always does a deed.
      if (random() < 0.75 || store === laptop) {
        const deeds = store === laptop ? [...ON_PHONES, ...ON_LAPTOP] : ON_PHONES;
        await pickFrom(deeds, random)!({ store, random, now, id: `made-${step}` });
      } else {
        // Half of the meetings, in runs that send lists, begin with the phone's own list. The draw
        // comes from `sending`, which leaves the other random choices as they were.
        if (sendLists && sending() < 0.5) {
          await sendListToLaptop(store, laptop);
        }
        await meet(store, laptop);
      }
    }
    // Some laptops are next opened on Monday.
    if (random() < 0.5) {
      // Just the laptop's clock moves on, so its classes are brought up to date before the phones'
      // last results arrive.
      devices[0]!.setNow('2026-01-19T09:00:00.000Z');
      await ensureTeams('club-1', laptop);
    }
    // All results reach the laptop before any list goes out. In a single loop the first phone
    // would get a list without the second phone's results.
    for (const phone of phones) await send('RESULTS_SUMMARY', phone, laptop);
    for (const phone of phones) await send('ROSTER', laptop, phone);

    setNow('2026-01-19T10:00:00.000Z');
    for (const store of [laptop, ...phones]) await ensureTeams('club-1', store);
    const shown = await classesOn(laptop);
    for (const phone of phones) expect(await classesOn(phone)).toEqual(shown);
    // A second run must find nothing to change. Otherwise the classes would shift again at the
    // next start, although the devices agreed a moment ago.
    for (const store of [laptop, ...phones]) expect(await ensureTeams('club-1', store)).toBe(false);
  },
);

/**
 * Each device has its own store but the same club, session and children. Keeping the stamps makes
 * the copies equal, as if they came from one list.
 */
async function aDevice() {
  const { store, setNow } = await memoryStore();
  const children = IDS.map((student_id, i) => aChild({ student_id, learner_code: `ZLM-00${i}` }));
  await store.write(
    [
      { table: 'cohorts', put: aClub() },
      { table: 'classSessions', put: aSession() },
      ...children.map(put => ({ table: 'students' as const, put })),
    ],
    { keepStamp: true },
  );
  return { store, setNow };
}

/**
 * Takes what must agree: each child's group, when it was given, and the class found for the child.
 * Teams go into a map by id, so that their order in the list does not matter.
 */
async function classesOn(store: Store) {
  const [children, teams] = [await store.students.list(), await store.teams.list()];
  return {
    children: children.map(child => [
      child.student_id,
      child.current_group,
      child.group_assigned_at,
      teamOfStudent(child, teams)?.team_id ?? null,
    ]),
    teams: new Map(teams.map(team => [team.team_id, team])),
  };
}

interface Turn {
  readonly store: Store;
  readonly random: RandomSource;
  readonly now: string;
  /** Never used before. */
  readonly id: string;
}
type Deed = (turn: Turn) => Promise<unknown>;

/**
 * Copies a ready run for a random child under the step's own id, stores it and then lets the
 * result place the child.
 */
const placeChild: Deed = async ({ store, random, now, id }) => {
  const run = {
    ...pickFrom(RUNS, random)!,
    assessment_id: id,
    device_id: await store.deviceId(),
    student_id: pickFrom(IDS, random)!,
    entered_at: now,
    completed_at: now,
  };
  await giveResult(await store.assessments.put(run), store);
};

const approveMoveUp: Deed = async ({ store, random }) => {
  const child = await store.students.get(pickFrom(IDS, random)!);
  // Without a group to move up to there is nothing to approve, and the step passes without a
  // change.
  const target = moveUpTargetGroup(child!.current_group, SPLIT_BASE_4_TRACKS);
  if (!target) return;
  const { student_id } = child!;
  await decideOnMoveUp(store, { row: { student_id, target } });
};

const restart: Deed = ({ store }) => ensureTeams('club-1', store);

/**
 * Placing stands here three times to make it more frequent: three of the five entries.
 */
const ON_PHONES = [placeChild, placeChild, placeChild, approveMoveUp, restart];

/**
 * Each child is in with a chance of one in five, so the set is often empty.
 */
const some = (random: RandomSource) => new Set(IDS.filter(() => random() < 0.2));
/**
 * There may be no live class yet, or none left, so the deeds that use this check for it.
 */
const aLiveClass = async ({ store, random }: Turn) =>
  pickFrom((await store.teams.list()).filter(isLiveTeam), random);

const ON_LAPTOP: readonly Deed[] = [
  ({ store, random, id }) =>
    updateStudent(pickFrom(IDS, random)!, child => ({ ...child, display_name: id }), store),
  ({ store, random, id }) => {
    const fields = {
      name: id,
      level: pickFrom(TRACKS, random)!,
      logo: { icon: 'sun', color: 'RED' },
    } as const;
    // Saved with null for the class id, so this makes a new class.
    const edit = { fields, added: some(random), removed: new Set<string>(), reason: 'Age' };
    return saveClass('club-1', null, edit, store);
  },
  async turn => {
    const team = await aLiveClass(turn);
    const { store, random, id } = turn;
    // The level changes in about three of ten edits. In the others the field is absent, not
    // undefined.
    const fields = { name: id, ...(random() < 0.3 && { level: pickFrom(TRACKS, random)! }) };
    // Both sets are drawn separately, so a child can be added and removed in the same edit.
    const edit = { fields, added: some(random), removed: some(random), reason: 'Age' };
    if (team) await saveClass('club-1', team.team_id, edit, store);
  },
  async turn => {
    const team = await aLiveClass(turn);
    const { store, random } = turn;
    const move = { student_id: pickFrom(IDS, random)!, reason: 'Age' };
    if (team) await moveChild('club-1', { ...move, team_id: team.team_id }, store);
  },
  async turn => {
    const team = await aLiveClass(turn);
    if (!team) return;
    // Takes all children out first, and the class is deleted in a second step.
    const edit = { fields: {}, added: new Set<string>(), removed: new Set(IDS), reason: '' };
    await saveClass('club-1', team.team_id, edit, turn.store);
    await deleteClass('club-1', team.team_id, turn.store);
  },
  async ({ store }) => {
    const children = await store.students.list();
    // Goes on only if some child has a group but no class of its own noted.
    if (!children.some(child => child.current_group && !child.team_id)) return;
    await placeChildren('club-1', new Map(IDS.map(id => [id, null])), store);
  },
];
