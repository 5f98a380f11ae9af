/*
 * Runs the class operations against a store in memory and then reads the records back, so that
 * both the outcome and what was stored are checked. Most tests fill a store with `clubWith`, which
 * has two classes of different levels, and then save, move, place or delete. One test gives two
 * devices the same records and merges a bundle from one into the other, and another runs
 * `ensureTeams` between the steps. Within a test the steps build on each other, so their order
 * matters.
 */
import { expect, test } from 'vitest';
import type { ClassEdit } from '../../rules/club/classes/class-change.ts';
import { type Student, setActive } from '../../rules/model/student.ts';
import type { Store } from '../../store/store.ts';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { aChild, aClass, aClub } from '../../testing/club/club.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { at } from '../../testing/sync/states.ts';
import { deviceWith, merge } from '../../testing/sync/stored-club.ts';
import { buildBundle } from '../sync/bundles.ts';
import { deleteClass, moveChild, placeChildren, saveClass } from './store-classes.ts';
import { updateStudent } from './students.ts';
import { ensureTeams } from './teams.ts';

/**
 * The tests address this one as `class-1`, the id that `aClass` gives by default. Comets has
 * another level, so a move between the two needs a reason.
 */
const sunrise = aClass();
const comets = aClass({ team_id: 'class-2', name: 'Comets', level: 'B2' });

/**
 * Both classes are stored even when no child is in them, so a test can move children into Comets
 * or delete it as an empty class.
 */
async function clubWith(...children: Partial<Student>[]): Promise<Store> {
  const { store } = await memoryStore();
  await store.teams.putMany([sunrise, comets]);
  await store.students.putMany(children.map(aChild));
  return store;
}

/**
 * Without arguments this is an edit of Sunrise that changes nothing, though its `fields` are
 * filled. `added` and `removed` come after the spread because they are given as lists and
 * `ClassEdit` needs sets.
 */
function anEdit({ added = [], removed = [], ...edit }: Edit = {}): ClassEdit {
  const { name, level, logo } = sunrise;
  const fields = { name, level, logo };
  return { fields, reason: '', ...edit, added: new Set(added), removed: new Set(removed) };
}
type Edit = Partial<Omit<ClassEdit, 'added' | 'removed'>> & {
  added?: string[];
  removed?: string[];
};

/**
 * Class and group belong together: UGO_A1 goes with Sunrise and UGO_A2 with Comets. The pair both
 * sets up a child and checks after a move that the two have changed together.
 */
const f1 = { team_id: 'class-1', current_group: 'UGO_A1' } as const;
const f2 = { team_id: 'class-2', current_group: 'UGO_A2' } as const;

test('a class that moves up takes its children along, but not one unticked as not ready', async () => {
  const store = await clubWith(
    { student_id: 'ada', ...f1 },
    { student_id: 'obi', ...f1 },
    { student_id: 'away', ...f1, active: false },
  );
  // B2 is the level of Comets, so the children who stay in Sunrise must end in UGO_A2, the group
  // of that level.
  const fields = { name: 'Sunrise', level: 'B2', logo: sunrise.logo } as const;
  const saved = await saveClass('club-1', 'class-1', anEdit({ fields, removed: ['obi'] }), store);
  // The three are Ada and the child who is away, who get another group, and Obi, who leaves the
  // class. `regrouped` lists two of them, as Obi keeps his group.
  expect(saved).toMatchObject({ ok: true, notice: 'Sunrise is saved. 3 children moved.' });
  expect(saved.ok && saved.regrouped.map(({ student_id }) => student_id)).toEqual(['ada', 'away']);
  // Unticking ends the membership with an explicit null and leaves the group as it was, so Obi
  // doesn't move up by leaving.
  expect(await store.students.get('obi')).toMatchObject({ team_id: null, current_group: 'UGO_A1' });
  expect(await store.students.get('away')).toMatchObject({ ...f1, current_group: 'UGO_A2' });
});

test('a child ticked into a class on one device leaves the name that another has given it', async () => {
  const records = { teams: [sunrise], students: [aChild()] };
  const laptop = await deviceWith(records);
  const phone = await deviceWith(records, at('12:30'));
  const none = { added: new Set<string>(), removed: new Set<string>(), reason: '' };
  await saveClass('club-1', 'class-1', { ...none, fields: { name: 'Lions' } }, laptop);
  // With empty `fields`, `saveClass` writes the child but not the class. The bundle then carries
  // the phone's old class record, which doesn't replace the name Lions in the merge.
  const ticked = { ...none, fields: {}, added: new Set(['child-1']) };
  expect(await saveClass('club-1', 'class-1', ticked, phone)).toMatchObject({ ok: true, moved: 1 });
  await merge(laptop, await buildBundle(aClub(), 'FULL', null, phone));
  expect(await laptop.teams.get('class-1')).toMatchObject({ name: 'Lions' });
  expect(await laptop.students.get('child-1')).toMatchObject({ team_id: 'class-1' });
});

test('a child moved to another level by hand waits for no move up and is no mentor', async () => {
  const active_flags = ['FLAG_PROMOTION_WATCH' as const];
  const ids = ['by-move', 'by-tick', 'same-level'] as const;
  // All three wait for a move up. One changes level through `moveChild`, one through a tick in
  // `saveClass`, and the third changes only its class, so the two ways can be compared with a move
  // that must leave the flag alone.
  const store = await clubWith(...ids.map(student_id => ({ student_id, ...f1, active_flags })));
  await store.teams.put(aClass({ team_id: 'class-3', name: 'Stars' }));
  const reason = 'Reads well.';
  await moveChild('club-1', { student_id: 'by-move', team_id: 'class-2', reason }, store);
  const { name, level, logo } = comets;
  const edit = anEdit({ fields: { name, level, logo }, added: ['by-tick'], reason });
  await saveClass('club-1', 'class-2', edit, store);
  // Stars has the default level, the same as Sunrise, so the empty reason is accepted here.
  await moveChild('club-1', { student_id: 'same-level', team_id: 'class-3', reason: '' }, store);
  const mentor = { student_id: 'mentor', team_id: 'class-4', current_group: 'ENYI_C' } as const;
  await store.teams.put(aClass({ team_id: 'class-4', name: 'Bookworms', level: 'ADV' }));
  await store.students.put(aChild({ ...mentor, mentor_since: '2026-01-10' }));
  // The mentor goes down from ADV to B2. The mark of a mentor is dropped from the record rather
  // than set to an empty value.
  await moveChild('club-1', { student_id: 'mentor', team_id: 'class-2', reason }, store);
  expect(await store.students.get('mentor')).not.toHaveProperty('mentor_since');
  const waiting = (await store.students.list()).filter(child => child.active_flags.length > 0);
  expect(waiting.map(child => child.student_id)).toEqual(['same-level']);
});

test('a child from another level needs a reason, which is kept with its latest result', async () => {
  const store = await clubWith({ ...f2 });
  await store.assessments.put(aPlacement());
  // The edit has no reason, while the child comes from Comets. The refusal must come before any
  // write, which is why the child is read again below.
  const edit = anEdit({ added: ['child-1'] });
  expect(await saveClass('club-1', 'class-1', edit, store)).toEqual({
    ok: false,
    message: 'Some children move to another level. Write one sentence on why.',
  });
  expect(await store.students.get('child-1')).toMatchObject(f2);

  // The same edit passes once it has a reason. The spaces around it are gone in the stored result,
  // which reads `Too hard.`
  const saved = await saveClass('club-1', 'class-1', { ...edit, reason: ' Too hard. ' }, store);
  expect(saved.ok && saved.regrouped).toEqual([
    { student_id: 'child-1', from: 'UGO_A2', to: 'UGO_A1' },
  ]);
  expect(await store.students.get('child-1')).toMatchObject(f1);
  // The override is added to the child's existing assessment, beside its result, and names the
  // group that the child was moved to.
  expect((await store.assessments.get('placement-1'))?.computed_result).toMatchObject({
    teacher_override_group: 'UGO_A1',
    teacher_override_reason: 'Too hard.',
  });
});

test('an editor that was open for a while undoes nothing that another window did', async () => {
  const store = await clubWith({ student_id: 'ada', ...f1 }, { student_id: 'obi', ...f1 });
  // The editor opened with Ada and Obi; since then Obi was deleted and Eze joined.
  await store.deleteStudent('obi', { by_seat: null, by_roles: [] });
  await store.students.put(aChild({ student_id: 'eze', ...f1 }));
  // Nothing is ticked or unticked in this edit, so nobody's membership may change: Eze stays in
  // the class although the editor never showed her, and Obi isn't written back.
  await saveClass('club-1', 'class-1', anEdit(), store);
  const children = await store.students.list();
  expect(children.map(({ student_id, team_id }) => [student_id, team_id])).toEqual([
    ['ada', 'class-1'],
    ['eze', 'class-1'],
  ]);
  // Nobody is in Comets, so it can go. From here on both saving it and moving a child into it are
  // refused, as neither finds a live class.
  await deleteClass('club-1', 'class-2', store);
  expect(await saveClass('club-1', 'class-2', anEdit(), store)).toMatchObject({ ok: false });
  const toComets = { student_id: 'ada', team_id: 'class-2', reason: 'Ready.' };
  expect(await moveChild('club-1', toComets, store)).toMatchObject({ ok: false });
});

test('one child moves to a class of another level only with a reason', async () => {
  const store = await clubWith({ ...f1 });
  const move = { student_id: 'child-1', team_id: 'class-2', reason: '' };
  // A refused move leaves the child where it was, so the same move can be tried again with a
  // reason.
  expect(await moveChild('club-1', move, store)).toMatchObject({ ok: false });
  const moved = await moveChild('club-1', { ...move, reason: 'Reads words.' }, store);
  expect(moved).toMatchObject({ ok: true, notice: 'Ada moved to Comets.' });
  expect(await store.students.get('child-1')).toMatchObject(f2);
});

test('a class can be deleted once all have left; who comes back joins another of its level', async () => {
  // An alumnus still carries the id of the class but doesn't count as being in it, so the class
  // can be deleted.
  const store = await clubWith({ ...f1, active: false, enrollment_status: 'ALUMNI' });
  expect(await deleteClass('club-1', 'class-1', store)).toMatchObject({ ok: true });
  await updateStudent('child-1', child => setActive(child, true), store);
  // Comets is there but has another level, so this check leaves the child without a class. Once
  // Lions is stored, the next check finds a class of the right level and puts the child there.
  await ensureTeams('club-1', store);
  expect(await store.students.get('child-1')).not.toHaveProperty('team_id');
  await store.teams.put(aClass({ team_id: 'lions', name: 'Lions' }));
  await ensureTeams('club-1', store);
  expect(await store.students.get('child-1')).toMatchObject({ ...f1, team_id: 'lions' });
});

test('a class is deleted only when nobody is left in it, not even a child who is away', async () => {
  // This child is inactive but no alumnus, and so still holds a place in the class.
  const store = await clubWith({ ...f1, active: false });
  expect(await deleteClass('club-1', 'class-1', store)).toEqual({
    ok: false,
    message: 'Only an empty class can be deleted.',
  });
  expect(await deleteClass('club-1', 'class-2', store)).toMatchObject({ ok: true });
  // The record of a deleted class stays in the store with a `deleted_at`, so code that looks for a
  // class must check that it's live as well as match its id.
  expect(await store.teams.get('class-2')).toHaveProperty('deleted_at');
});

test('assessed children of a level without a class get one together', async () => {
  const store = await clubWith({ student_id: 'ada' }, { student_id: 'obi' }, { student_id: 'eze' });
  await store.teams.put(aClass({ team_id: 'class-3', name: 'drummers' }));
  await store.assessments.putMany(
    ['ada', 'obi', 'eze'].map(student_id =>
      aPlacement({ assessment_id: student_id, student_id, result: { assigned_level: 'L3' } }),
    ),
  );
  // Eze has the same result as the others but isn't in this map, so she must not be placed. Null
  // means that no class was chosen for a child.
  const shown = new Map([
    ['ada', null],
    ['obi', null],
  ]);
  const placed = await placeChildren('club-1', shown, store);
  expect(placed).toMatchObject({ notice: '2 children were placed in classes.' });
  const made = (await store.teams.list()).filter(team => team.level === 'INT');
  // One class for both: the first child has it made and the second joins it. The name `drummers`
  // is taken in spite of its small letter, so the new class becomes `Drummers 2`.
  expect(made).toMatchObject([{ name: 'Drummers 2', updated_by_device: 'auto-teams' }]);
  const { team_id } = made[0]!;
  expect(await store.students.get('obi')).toMatchObject({ team_id, current_group: 'ODUM_B' });
  expect(await store.students.get('eze')).not.toHaveProperty('team_id');

  // Ada and Obi have a class by now and are no longer suggested, so the same map places nobody a
  // second time.
  const again = await placeChildren('club-1', shown, store);
  expect(again).toMatchObject({ ok: true, notice: '0 children were placed in classes.' });
});
