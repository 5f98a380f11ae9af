/*
 * Checks that a laptop and phones agree on a child's level, class and other worked-out fields
 * after changing them apart. The tests fill the stores with sample records, act on the devices
 * separately, then carry bundles between them: results go from a phone to the laptop, lists go
 * either way. The order of these exchanges and the time handed to `deviceWith` are what many cases
 * turn on, so moving a line can change what a test proves.
 */
import { describe, expect, test, vi } from 'vitest';
import { WAVE_FORM_ROTATIONS } from '../../rules/assessment/big/form-rotation.ts';
import {
  type Assessment,
  overridePlacementGroup,
} from '../../rules/assessment/placement/assessment-record.ts';
import { childrenWithoutTeam, teamOfStudent } from '../../rules/club/classes/team-members.ts';
import { JOLLY_GROUPS } from '../../rules/course/words/phonemes.ts';
import { isLiveTeam } from '../../rules/model/team.ts';
import type { Store } from '../../store/store.ts';
import { anAttempt } from '../../testing/assessment/class-notes.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aChild, aClass, aClub, aSession } from '../../testing/club/club.ts';
import { at } from '../../testing/sync/states.ts';
import { deviceWith, merge } from '../../testing/sync/stored-club.ts';
import {
  changeChild,
  childOf,
  meet,
  place,
  rename,
  send,
  sendListToLaptop,
} from '../../testing/sync/two-devices.ts';
import {
  giveGroupOfResult,
  giveResult,
  storeAssessment,
  takeOutResult,
} from '../assessment/child-assessments.ts';
import { refreshMasteryWatch } from '../assessment/mastery-watch.ts';
import { saveWaveFormSequence } from '../assessment/wave-form-sequence.ts';
import { type ClassOutcome, readClubClasses } from '../club/club-classes.ts';
import { moveChild, placeChildren, saveClass } from '../club/store-classes.ts';
import { ensureTeams } from '../club/teams.ts';
import { previewMerge } from './apply-merge.ts';
import { buildBundle } from './bundles.ts';

/* A child's level and class, when laptop and phones change them without having heard of each other. */

test('children whom two phones place are in the same classes on every device', async () => {
  const ids = ['ada', 'obi', 'uche'];
  const students = ids.map((student_id, i) => aChild({ student_id, learner_code: `ZLM-00${i}` }));
  const laptop = await deviceWith({ students });
  const phones = [await deviceWith({ students }), await deviceWith({ students })] as const;
  // `ada` and `obi` get the same level on different phones, so both phones need the same class
  // without having heard of each other. `uche` adds a second class on the second phone.
  const runs = [
    [phones[0], aPlacementRun('L1', { assessment_id: 'run-1', student_id: 'ada' })],
    [phones[1], aPlacementRun('L1', { assessment_id: 'run-2', student_id: 'obi' })],
    [phones[1], aPlacementRun('L3', { assessment_id: 'run-3', student_id: 'uche' })],
  ] as const;
  for (const [phone, run] of runs) await giveResult(await phone.assessments.put(run), phone);
  // Both phones report before any list goes out. In a single loop the first phone would get a list
  // made before the second phone's results had reached the laptop.
  for (const phone of phones) {
    await ensureTeams('club-1', phone);
    await send('RESULTS_SUMMARY', phone, laptop);
  }
  for (const phone of phones) await send('ROSTER', laptop, phone);

  // The class ids hold the level and the club and no random part, so the B1 class that two phones
  // make separately is expected under one id.
  const classes = { ada: 'team-b1-club-1', obi: 'team-b1-club-1', uche: 'team-int-club-1' };
  for (const device of [laptop, ...phones]) {
    const children = await device.students.list();
    expect(Object.fromEntries(children.map(child => [child.student_id, child.team_id]))).toEqual(
      classes,
    );
    // The phones make three classes between them, one and two; the shared B1 class has to count
    // once after the merge.
    expect(await device.teams.list()).toHaveLength(2);
  }
});

test('a new child whom two devices placed has one level and class on both', async () => {
  const records = { students: [aChild()], class_sessions: [aSession()] };
  const [laptop, phone] = [await deviceWith(records), await deviceWith(records)];
  // The two runs disagree: L3 leads to the INT class and L1 to the B1 class. The L3 run of the
  // laptop is the one expected to count on both devices.
  const runs = [aPlacementRun('L3', { completed_at: at('09:30') }), aPlacementRun('L1')];
  for (const [i, store] of [laptop, phone].entries()) {
    // Separate ids keep the runs two records; under one id they would look like two versions of
    // the same assessment.
    const run = { ...runs[i]!, assessment_id: `run-${i}` };
    await giveResult(await store.assessments.put(run), store);
    await ensureTeams('club-1', store);
  }
  await meet(phone, laptop);
  for (const device of [laptop, phone]) {
    const { current_group, team_id } = await childOf(device);
    expect([current_group, team_id]).toEqual(['ODUM_B', 'team-int-club-1']);
    // `toMatchObject` also compares the length of an array, so this fails if the B1 class that the
    // phone made for its own L1 run is still listed.
    expect(await device.teams.list()).toMatchObject([{ team_id: 'team-int-club-1' }]);
  }
});

describe('classes that an adult makes on the laptop while phones make their own first ones', () => {
  const ids = ['ada', 'obi'];
  const students = ids.map((student_id, i) => aChild({ student_id, learner_code: `ZLM-00${i}` }));
  // It has the level that an L1 run leads to, so it competes with the class that the phones make
  // for themselves.
  const lions = aClass({ team_id: 'lions', name: 'Lions', level: 'B1' });

  // The laptop knows Lions but no results. Phone 0 places `ada` and phone 1 places `obi`, and both
  // make a first class without knowing of Lions.
  async function firstDay() {
    const laptop = await deviceWith({ students, teams: [lions] }, at('11:00'));
    const phones = [await deviceWith({ students }), await deviceWith({ students })];
    for (const [i, phone] of phones.entries()) {
      const run = aPlacementRun('L1', { assessment_id: `run-${i}`, student_id: ids[i]! });
      await giveResult(await phone.assessments.put(run), phone);
      await ensureTeams('club-1', phone);
    }
    return { laptop, phones };
  }

  /** Each child's class as the screens show it, and the classes. */
  async function classesOn(device: Store) {
    // The result has one entry per child, null for a child without a class, and then the names of
    // the classes. Phone 0 starts as ['Sunrise', null, ['Sunrise']]: `ada` is in its own class and
    // `obi` is not placed there.
    const [children, teams] = [await device.students.list(), await device.teams.list()];
    return [
      ...children.map(child => teamOfStudent(child, teams)?.name ?? null),
      teams.map(({ name }) => name),
    ];
  }

  test.each([
    ['before', true],
    ['after', false],
  ])(
    'are the only ones, and all children are in them, with a list sent %s the results',
    async (_when, isEarlyList) => {
      const { laptop, phones } = await firstDay();
      // Makes sure that the phone really has a class of its own first; otherwise the check at the
      // end would pass without anything having been replaced.
      expect(await classesOn(phones[0]!)).toEqual(['Sunrise', null, ['Sunrise']]);
      // In the early case the phones hear of Lions while the laptop still knows no result, so this
      // list cannot yet put a child in a class.
      if (isEarlyList) for (const phone of phones) await send('ROSTER', laptop, phone);
      for (const phone of phones) await send('RESULTS_SUMMARY', phone, laptop);
      // A loop of its own, so that the list for the first phone already takes in the results of
      // the second.
      for (const phone of phones) await send('ROSTER', laptop, phone);
      for (const device of [laptop, ...phones]) {
        expect(await classesOn(device)).toEqual(['Lions', 'Lions', ['Lions']]);
      }
    },
  );

  test('leave a first class in which an adult has put a child on the phone', async () => {
    const { laptop, phones } = await firstDay();
    const phone = phones[0]!;
    // Phone 0 has no result for `obi`, so there the child's place in the first class comes from
    // the adult's move alone.
    const move = { student_id: 'obi', team_id: 'team-b1-club-1', reason: '' };
    await moveChild('club-1', move, phone);
    for (const sender of phones) await send('RESULTS_SUMMARY', sender, laptop);
    await send('ROSTER', laptop, phone);
    // `ada` came into Sunrise through a result and goes over to Lions. `obi` was put there by hand
    // and stays, which also keeps the class Sunrise alive.
    expect(await classesOn(phone)).toEqual(['Lions', 'Sunrise', ['Lions', 'Sunrise']]);

    // Until now the laptop has had nothing but results from the phones; the phone's list is what
    // brings it the move and the class.
    await sendListToLaptop(phone, laptop);
    expect(await classesOn(laptop)).toEqual(await classesOn(phone));
  });
});

// A row gives a name, an action on one store, and the fields of the child that the action must
// leave behind. The same four tests run for all rows, so a new row needs an action that works on
// the records below.
describe.each([
  ['a placement', place, { current_level: 'L1' }],
  [
    'the start of a big assessment',
    (store: Store) => saveWaveFormSequence('child-1', WAVE_FORM_ROTATIONS[1]!, store),
    { wave_form_sequence: WAVE_FORM_ROTATIONS[1] },
  ],
  [
    'a score that shows lasting mastery',
    async (store: Store) => {
      const quiz_context = 'REVIEW_14D_PLUS';
      // One attempt for each sound of the first group, all in this quiz context, is enough for the
      // flag that the row expects.
      await store.quizAttempts.putMany(
        JOLLY_GROUPS[0]!.map(sound => anAttempt({ skill_id: `PHONEME_${sound}`, quiz_context })),
      );
      await refreshMasteryWatch(aClub(), store, '2026-02-14', store.nowIso());
    },
    { active_flags: ['FLAG_PROMOTION_WATCH'] },
  ],
])('what %s works out for a child', (_name, act, workedOut) => {
  // Both classes have level B1, which goes with the child's group UGO_A1, so a move between them
  // or an L1 placement gives no reason to change the level.
  const records = {
    students: [aChild({ current_group: 'UGO_A1', team_id: 'first' })],
    teams: ['first', 'second'].map(team_id => aClass({ team_id, name: team_id, level: 'B1' })),
  };

  test('on the laptop reaches a phone, and stays when its old list comes back', async () => {
    const [laptop, phone] = await Promise.all([deviceWith(records), deviceWith(records)]);
    await act(laptop);
    // The phone has changed nothing, so its list still shows the child as it was before the
    // action. Merging it must not undo what the laptop has worked out.
    await sendListToLaptop(phone, laptop);
    await send('ROSTER', laptop, phone);
    for (const device of [laptop, phone]) expect(await childOf(device)).toMatchObject(workedOut);
  });

  test('on a phone leaves the laptop’s earlier class move', async () => {
    // The phone's clock is an hour ahead, so its action is later than the laptop's move. If the
    // newer record won as a whole, the child would go back to the class 'first'.
    const laptop = await deviceWith(records, at('09:30'));
    const phone = await deviceWith(records, at('10:30'));
    await moveChild('club-1', { student_id: 'child-1', team_id: 'second', reason: '' }, laptop);
    await act(phone);
    // Shows that the action took effect before the exchange, so the class check below is not
    // passed by a phone that did nothing.
    expect(await childOf(phone)).toMatchObject(workedOut);

    await meet(phone, laptop);
    // Sends the phone's own list as well: it holds the later change to the child, and is the
    // harder trial for the class move.
    await sendListToLaptop(phone, laptop);
    for (const device of [laptop, phone]) expect((await childOf(device)).team_id).toBe('second');
  });

  test('on the laptop reaches a phone that changed the child earlier and sends only results', async () => {
    // The action at 10:30 is later than the new name given at 08:00, yet the name must outlast it
    // on the phone.
    const laptop = await deviceWith(records, at('10:30'));
    const phone = await deviceWith(records, at('08:00'));
    await rename(phone, 'Adaeze');
    await act(laptop);
    await meet(phone, laptop);
    // Looks at the phone alone, because the new name was given there and the phone does not send
    // its list.
    expect(await childOf(phone)).toMatchObject({ ...workedOut, display_name: 'Adaeze' });
  });

  test('stays when it comes between the planning and the storing of a merge', async () => {
    const laptop = await deviceWith(records, at('10:30'));
    const phone = await deviceWith(records, at('08:00'));
    await rename(phone, 'Adaeze');
    // Taken before the spy replaces the method, and bound because it is called below without its
    // object.
    const write = laptop.applySyncPlan.bind(laptop);
    // The merge has made its plan by the time it calls this method, so the action changes the
    // child behind the plan's back. Writing the planned child unchanged would lose the action's
    // result. The replacement works once; later calls reach the real method.
    vi.spyOn(laptop, 'applySyncPlan').mockImplementationOnce(async (...plan) => {
      await act(laptop);
      return write(...plan);
    });
    await sendListToLaptop(phone, laptop);
    expect(await childOf(laptop)).toMatchObject({ ...workedOut, display_name: 'Adaeze' });
  });
});

test('a level that a lead teacher sets stays when a phone has placed the child, too', async () => {
  const records = { students: [aChild()], teams: [aClass()] };
  const laptop = await deviceWith(records, at('09:30'));
  const phone = await deviceWith(records, at('09:30'));
  // The three steps build on each other: the run is stored, its result is given to the child, and
  // the teacher's level is then set on that same stored record.
  const placed = await storeAssessment(aPlacementRun('L2'), laptop);
  await giveResult(placed, laptop);
  const set = overridePlacementGroup(placed, 'INT', 'Reads at home')!;
  await giveGroupOfResult(await storeAssessment(set, laptop), laptop);
  // Its own id keeps this run from being taken for the laptop's one. The phone has not heard of
  // the teacher's level when it places the child at L1.
  const later = { assessment_id: 'later', entered_at: at('09:20') };
  await giveResult(await storeAssessment(aPlacementRun('L1', later), phone), phone);

  await meet(phone, laptop);
  for (const device of [laptop, phone]) {
    // ODUM_B is the group that goes with the level INT, so the teacher's choice has held against
    // both placements.
    expect(await childOf(device)).toMatchObject({ current_group: 'ODUM_B' });
  }
});

// The seated child already has UGO_A2, the group of level B2 that the correction arrives at. After
// the detour through ADV, its class and the time of its group must be the old ones.
test.each([
  ['of a class', { current_group: 'UGO_A2', group_assigned_at: at('08:00'), team_id: 'comets' }],
  ['without a class', {}],
] as const)(
  'a wrong level that the laptop has put right does not come back, for a child %s',
  async (_, seat) => {
    const teams = [aClass({ team_id: 'comets', level: 'B2' })];
    const records = { students: [aChild(seat)], teams };
    const phone = await deviceWith(records, at('10:00'));
    // Ten minutes ahead of the phone, so the correction is later than the mistake.
    const laptop = await deviceWith(records, at('10:10'));
    const placed = await storeAssessment(aPlacementRun('L2'), phone);
    await giveResult(placed, phone);
    const mistaken = await storeAssessment(overridePlacementGroup(placed, 'ADV', 'Oops')!, phone);
    await giveGroupOfResult(mistaken, phone);
    await send('RESULTS_SUMMARY', phone, laptop);
    // Built on the mistaken record, which the laptop has from the phone's results, and not on the
    // first placement.
    const corrected = overridePlacementGroup(mistaken, 'B2', 'Reads words')!;
    await giveGroupOfResult(await storeAssessment(corrected, laptop), laptop);

    // The phone has not heard of the correction, so its list still carries the wrong level. The
    // laptop must keep its own and then pass it on.
    await sendListToLaptop(phone, laptop);
    await send('ROSTER', laptop, phone);
    for (const device of [laptop, phone]) {
      // Who was there already has been there since then.
      expect(await childOf(device)).toMatchObject({ current_group: 'UGO_A2', ...seat });
    }
  },
);

const BEFORE = '2026-01-10T10:00:00.000Z';

const moveOnPhone = { student_id: 'child-1', team_id: 'INT', reason: 'Reads stories' };

// Both ways of moving a child must have the same effect, so the rows differ just in the call they
// make on the phone.
test.each<[string, (phone: Store) => Promise<ClassOutcome>]>([
  ['by a move', phone => moveChild('club-1', moveOnPhone, phone)],
  [
    'in the class editor',
    phone => {
      // The editor describes a change as sets of children added and removed; with no fields given,
      // this edit changes membership alone.
      const edit = { fields: {}, added: new Set(['child-1']), removed: new Set<string>() };
      return saveClass('club-1', 'INT', { ...edit, reason: moveOnPhone.reason }, phone);
    },
  ],
])(
  'a child moved on a phone %s changes its level, and earlier reasons are kept',
  async (_where, moveThere) => {
    const day = { assessed_on: '2026-01-10', week_number: 1 };
    // An old run, entered and completed before the others, gives the child a history that the
    // moves must leave as it is.
    const earlier = aPlacementRun('L1', { ...day, entered_at: BEFORE });
    const records = {
      students: [aChild({ current_group: 'UGO_A1', team_id: 'B1' })],
      teams: (['B1', 'B2', 'INT'] as const).map(level =>
        aClass({ team_id: level, name: level, level }),
      ),
      assessments: [{ ...earlier, completed_at: BEFORE }],
    };
    const laptop = await deviceWith(records, at('11:00'));
    const phone = await deviceWith(records, at('11:30'));
    await giveResult(
      await laptop.assessments.put(aPlacementRun('L1', { assessment_id: 'later' })),
      laptop,
    );
    // This first move goes one level up, from B1 to B2, and leaves a reason on the laptop that the
    // phone's later move could overwrite.
    const withReason = { ...moveOnPhone, team_id: 'B2', reason: 'Reads at home' };
    expect(await moveChild('club-1', withReason, laptop)).toMatchObject({ ok: true });
    // A copy from before the phone's move. The comparison below fails if the exchange changes,
    // adds or drops an assessment on the laptop, reasons included.
    const results = await laptop.assessments.list();
    await send('ROSTER', laptop, phone);

    // The move leads from B2 to INT, so the outcome has to report one new group, ODUM_B.
    expect(await moveThere(phone)).toMatchObject({ ok: true, regrouped: [{ to: 'ODUM_B' }] });
    await send('RESULTS_SUMMARY', phone, laptop);
    await sendListToLaptop(phone, laptop);
    await send('ROSTER', laptop, phone);
    expect(await laptop.assessments.list()).toEqual(results);
    for (const device of [laptop, phone]) {
      expect(await childOf(device)).toMatchObject({ current_group: 'ODUM_B', team_id: 'INT' });
    }
  },
);

// The laptop places the child at 10:00. A phone that gave a new name at 08:00 gets one conflict,
// in which its own value is kept; a phone that changed the age at 10:30 gets none.
test.each([
  ['before', at('08:00'), { display_name: 'Adaeze' }, [{ kept: 'LOCAL' }]],
  ['after', at('10:30'), { age_years: 9 }, []],
])(
  'a first level reaches a phone that changed the child %s its placement',
  async (_, now, changed, conflicts) => {
    const records = { students: [aChild()] };
    const [laptop, phone] = [
      await deviceWith(records, at('10:00')),
      await deviceWith(records, now),
    ];
    await changeChild(phone, child => ({ ...child, ...changed }));
    await place(laptop);
    // One bundle serves for both the preview and the merge, so the conflicts checked are those of
    // the list that is then stored.
    const list = await buildBundle(aClub(), 'ROSTER', null, laptop);
    expect((await previewMerge(aClub(), list, phone)).result).toMatchObject({
      report: { conflicts },
    });

    await merge(phone, list);
    // The phone's own change and the laptop's placement touch different fields, and both must be
    // there in the end.
    expect(await childOf(phone)).toMatchObject({
      ...changed,
      current_level: 'L1',
      current_group: 'UGO_A1',
      last_form_used: 'FORM_A',
    });
  },
);

// The laptop moves the child to INT at 08:00 and the phone places it at L1 at 10:30. With
// `last_edits` in the phone's list the earlier move holds; without them both devices end with the
// phone's B1.
test.each([
  ['a phone', true, { current_group: 'ODUM_B', team_id: 'INT' }],
  ['an older version', false, { current_group: 'UGO_A1', team_id: 'B1' }],
])(
  'the list of %s takes no child out of a class that it has not heard of',
  async (_, notes, seat) => {
    const teams = (['B1', 'INT'] as const).map(level =>
      aClass({ team_id: level, name: level, level }),
    );
    const records = { students: [aChild()], teams };
    const laptop = await deviceWith(records, at('08:00'));
    const phone = await deviceWith(records, at('10:30'));
    await moveChild('club-1', { student_id: 'child-1', team_id: 'INT', reason: '' }, laptop);
    await rename(phone, 'Adaeze');
    await place(phone);
    const { last_edits, ...child } = await childOf(phone);
    // Writes the child back without `last_edits`, so the list that the laptop gets has no notes on
    // which fields were changed when.
    if (!notes) await phone.students.put(child, { keepStamp: true });

    await sendListToLaptop(phone, laptop);
    await send('ROSTER', laptop, phone);
    for (const device of [laptop, phone]) {
      expect(await childOf(device)).toMatchObject(seat);
    }
  },
);

// The three cases differ in when the phone gets the laptop's list: not at all before the test,
// between the two edits, or after the child was taken out.
test.each(['nothing of that class', 'the child in that class', 'the child out of it'] as const)(
  'a child taken out of a class before its first test stays out, by a phone that knew %s',
  async known => {
    const lions = aClass({ team_id: 'lions', level: 'INT' });
    const records = { students: [aChild()], teams: [lions] };
    const [laptop, phone] = [await deviceWith(records), await deviceWith(records)];
    // Both sets start empty and the computed key fills one of them: `tick('added')` adds child-1
    // and removes nobody.
    const tick = (list: 'added' | 'removed') => {
      const edit = { fields: {}, added: new Set<string>(), removed: new Set<string>(), reason: '' };
      return saveClass('club-1', 'lions', { ...edit, [list]: new Set(['child-1']) }, laptop);
    };
    await tick('added');
    if (known === 'the child in that class') await send('ROSTER', laptop, phone);
    await tick('removed');
    if (known === 'the child out of it') await send('ROSTER', laptop, phone);
    const times = { entered_at: at('13:00'), completed_at: at('13:05') };
    await giveResult(await phone.assessments.put(aPlacementRun('L1', times)), phone);

    await send('RESULTS_SUMMARY', phone, laptop);
    const { students, teams } = await readClubClasses('club-1', laptop);
    // The phone's result gives the child a level, but that must not put it in a class again.
    expect(childrenWithoutTeam(students, teams)).toHaveLength(1);
    await send('ROSTER', laptop, phone);
    // Compares the whole record, so a difference in any field fails, not just one in the class.
    expect(await childOf(phone)).toEqual(await childOf(laptop));
  },
);

test('children whom two lead teachers place apart are together in one new class', async () => {
  const students = ['ada', 'obi', 'uche'].map(student_id =>
    aChild({ student_id, learner_code: student_id, current_group: 'ODUM_B' }),
  );
  // A deleted class already has the id that a first INT class would get, so the new class must
  // neither be lost under that id nor bring the old one back.
  const before = aClass({ team_id: 'team-int-club-1', level: 'INT', deleted_at: at('08:00') });
  const laptop = await deviceWith({ students, teams: [before] }, at('11:00'));
  const phone = await deviceWith({ students, teams: [before] }, at('11:05'));
  // Null stands for a child for whom no existing class is named; the test expects a new class to
  // be made for them.
  const put = (ids: string[], device: Store) =>
    placeChildren('club-1', new Map(ids.map(id => [id, null])), device);
  // `obi` is placed on both devices, and the other two on one device each. The shared child must
  // not cause a conflict or a second class.
  await put(['ada', 'obi'], laptop);
  await put(['obi', 'uche'], phone);

  const list = await buildBundle(aClub(), 'ROSTER', null, phone);
  const { result } = await previewMerge(aClub(), list, laptop);
  expect(result).toMatchObject({ report: { conflicts: [] } });
  await merge(laptop, list, undefined, false);
  await send('ROSTER', laptop, phone);
  // Without this filter the deleted class could be counted, too.
  const made = (await laptop.teams.list()).filter(isLiveTeam);
  expect(made).toMatchObject([{ name: 'Drummers' }]);
  for (const device of [laptop, phone]) {
    expect((await device.teams.list()).filter(isLiveTeam)).toEqual(made);
    const children = await device.students.list();
    // As a set, the ids of three children in one class shrink to a single value; a child left out
    // would add a second one.
    expect(new Set(children.map(({ team_id }) => team_id))).toEqual(new Set([made[0]!.team_id]));
  }
});

test('a list does not bring back the class that another child’s result gave', async () => {
  const others = (['B1', 'INT'] as const).map(level =>
    aClass({ team_id: level, level, name: level }),
  );
  const records = { students: [aChild()], class_sessions: [aSession()], teams: others };
  const [laptop, phone] = [await deviceWith(records), await deviceWith(records)];
  const [misread, own] = [aPlacementRun('L3'), aPlacementRun('L1', { completed_at: at('10:30') })];
  await giveResult(await phone.assessments.put(misread), phone);
  await send('RESULTS_SUMMARY', phone, laptop);

  // The laptop is not told that the result was taken out, so its next list still rests on the L3
  // run. The phone must stay with UGO_A1 from the L1 run.
  await takeOutResult(misread, phone);
  await giveResult(await phone.assessments.put({ ...own, assessment_id: 'own' }), phone);
  await send('ROSTER', laptop, phone);
  expect((await childOf(phone)).current_group).toBe('UGO_A1');
});

test.each(['ROSTER', 'FULL'] as const)(
  'a child stays out of a class that the laptop has deleted, with a list of the kind %s',
  async kind => {
    const sunrise = aClass();
    const lions = aClass({ team_id: 'lions', name: 'Lions', level: 'ADV' });
    // The times interlock: the child came into this class at 09:00, the laptop deleted it at
    // 09:30, and the child got its new class at 10:00.
    const early = {
      current_group: 'UGO_A1',
      group_assigned_at: at('09:00'),
      team_id: 'class-1',
    } as const;
    const late = {
      current_group: 'ENYI_C',
      group_assigned_at: at('10:00'),
      team_id: 'lions',
    } as const;
    const phone = await deviceWith({ students: [aChild(early)], teams: [sunrise] });
    const laptop = await deviceWith({
      students: [aChild(late)],
      teams: [{ ...sunrise, deleted_at: at('09:30') }, lions],
    });
    // The phone's bundle goes first. It still has the class as a live one with the child in it,
    // and must neither revive the class nor move the child back.
    await merge(laptop, await buildBundle(aClub(), kind, null, phone), undefined, false);
    await send(kind, laptop, phone);
    for (const device of [laptop, phone]) expect(await childOf(device)).toMatchObject(late);
  },
);

test('of two sheets of one day the one typed in last counts on both devices', async () => {
  const records = { students: [aChild()] };
  const [laptop, phone] = [await deviceWith(records), await deviceWith(records)];
  const finish = async (store: Store, record: Assessment) =>
    giveResult(await store.assessments.put(record), store);
  const sheet = { source: 'PAPER', assessed_on: '2026-01-10' } as const;
  // The sheets share source and day, so the time of completion is left to decide between them.
  // That time serves as the id as well.
  const typed = (time: string) => ({ ...sheet, assessment_id: time, completed_at: at(time) });
  const misread = aPlacementRun('L4', { completed_at: at('10:30') });
  await finish(phone, aPlacementRun('L1', typed('10:00')));
  await finish(laptop, aPlacementRun('L2', typed('10:10')));
  await finish(laptop, misread);
  // The phone gets a list made while the misread L4 run still counted on the laptop, so its child
  // record is out of date once that run is gone.
  await send('ROSTER', laptop, phone);

  // With the L4 run gone, the sheets of 10:00 and 10:10 remain, and the second, L2, must count on
  // both devices.
  await takeOutResult(misread, laptop);
  await meet(phone, laptop);
  for (const device of [laptop, phone]) {
    expect(await childOf(device)).toMatchObject({ current_level: 'L2' });
  }
});
