/*
 * These tests run a class draft against an in-memory store that holds two classes and the children
 * each test names. The draft computes from a signal of records that were read once, so a write to
 * the store stays unseen until the test reads again. Each test touches the draft, saves its edit
 * and compares what the draft showed with what the store then holds.
 */
import { signal } from '@preact/signals';
import { expect, test } from 'vitest';
import { readClubClasses } from '../../data/club/club-classes.ts';
import { moveChild, saveClass } from '../../data/club/store-classes.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Team } from '../../rules/model/team.ts';
import { aChild, aClass } from '../../testing/club/club.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { ClassDraft } from './class-draft.ts';

const sunrise = aClass();
const f1 = { team_id: 'class-1', current_group: 'UGO_A1' } as const;
const f2 = { team_id: 'class-2', current_group: 'UGO_A2' } as const;

async function openEditor(team: Team | null, ...children: Partial<Student>[]) {
  const { store } = await memoryStore();
  await store.teams.putMany([sunrise, aClass({ team_id: 'class-2', name: 'Comets', level: 'B2' })]);
  await store.students.putMany(children.map(aChild));
  const records = signal(await readClubClasses('club-1', store));
  const draft = new ClassDraft(team, records);
  return {
    store,
    draft,
    // Puts a fresh read into the signal the draft already holds, as another read on the page
    // would. The draft keeps its ticks and typed fields, and recomputes the rest.
    readAgain: async () => {
      records.value = await readClubClasses('club-1', store);
    },
    // Takes the edit at the moment of the call, so ticks and fields changed after opening are in
    // it.
    save: () => saveClass('club-1', team?.team_id ?? null, draft.edit.value, store),
  };
}

test.each([{}, { team_id: null }])(
  'a placed child without a class (%o) is named as crossing into a new class, as the save finds',
  async noClass => {
    const placed = {
      current_group: 'UGO_A2',
      last_assessed_at: '2026-01-10T10:00:00.000Z',
    } as const;
    const { draft, save } = await openEditor(null, { ...placed, ...noClass });
    draft.change({ name: 'Rockets' });
    draft.tick('child-1', true);
    expect(draft.crossing.value).toMatchObject([{ student_id: 'child-1' }]);
    expect(await save()).toMatchObject({ ok: false });
    // A new class starts at B1. Nothing but the level changes between the refused save and the
    // accepted one, and the reason stays empty in both.
    draft.change({ level: 'B2' });
    expect(draft.crossing.value).toEqual([]);
    expect(await save()).toMatchObject({ ok: true });
  },
);

test('untouched ticks follow another window, and the ticks shown are the members saved', async () => {
  const { store, draft, readAgain, save } = await openEditor(
    sunrise,
    { student_id: 'leaves', ...f1 },
    { student_id: 'joins', ...f2 },
    { student_id: 'unticked', ...f1 },
    { student_id: 'ticked' },
  );
  draft.tick('unticked', false);
  draft.tick('ticked', true);
  await moveChild('club-1', { student_id: 'leaves', team_id: 'class-2', reason: 'Ready.' }, store);
  await moveChild('club-1', { student_id: 'joins', team_id: 'class-1', reason: 'Hard.' }, store);
  await readAgain();
  // After the read the members are joins and unticked. The kept ticks take unticked out and add
  // ticked, while leaves follows its move because nobody touched it here.
  expect(draft.ticked.value).toEqual(new Set(['joins', 'ticked']));
  expect(draft.crossing.value).toEqual([]);
  await save();
  const members = (await store.students.list()).filter(child => child.team_id === 'class-1');
  expect(new Set(members.map(child => child.student_id))).toEqual(new Set(['joins', 'ticked']));
});

test('ticks made in an open editor leave the name and level that another window gave the class', async () => {
  const { store, draft, readAgain, save } = await openEditor(sunrise, { student_id: 'ada', ...f1 });
  const fields = { name: 'Rockets', level: 'B2' } as const;
  await saveClass('club-1', 'class-1', { ...draft.edit.value, fields }, store);
  draft.tick('ada', false);
  // Saved without reading again: the draft still sees the old name, but its edit carries no fields
  // because none were typed.
  await save();
  expect(await store.teams.get('class-1')).toMatchObject(fields);
  expect(await store.students.get('ada')).toMatchObject({ team_id: null, current_group: 'UGO_A2' });
  await readAgain();
  expect(draft.fields.value).toMatchObject(fields);
});
