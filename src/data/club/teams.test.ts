import { expect, test } from 'vitest';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aChild, aSession, marks } from '../../testing/club/club.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { giveResult } from '../assessment/child-assessments.ts';
import { ensureTeams } from './teams.ts';

test('a club’s first classes are written once and keep the stamps that every device gives them', async () => {
  const { store } = await memoryStore();
  const child = await store.students.put(aChild({ current_group: 'UGO_A1' }));
  expect(await ensureTeams('club-1', store)).toBe(true);
  expect(await store.teams.list()).toMatchObject([
    { team_id: 'team-b1-club-1', updated_by_device: 'auto-teams' },
  ]);
  expect(await store.students.get('child-1')).toEqual({ ...child, team_id: 'team-b1-club-1' });
  expect(await ensureTeams('club-1', store)).toBe(false);
});

test('a child that another window deletes while the classes are checked stays deleted', async () => {
  const { store } = await memoryStore();
  await store.students.put(aChild({ current_group: 'UGO_A1' }));
  const { check } = await store.inTurn(async () => {
    const check = ensureTeams('club-1', store);
    await store.students.delete('child-1');
    return { check };
  });
  await check;
  expect(await store.students.list()).toEqual([]);
});

test('the first classes are there with the last child who came; a newcomer waits for an adult', async () => {
  const { store } = await memoryStore();
  const ids = ['ada', 'obi', 'uche', 'away'];
  await store.students.putMany(
    ids.map((student_id, i) => aChild({ student_id, learner_code: `ZLM-00${i}` })),
  );
  const here = marks({ ada: 'P', obi: 'P', away: 'A' });
  await store.classSessions.put(aSession({ attendance_records: here }));
  const place = async (student_id: string, level: 'L1' | 'L3', day = '2026-01-17') => {
    const run = aPlacementRun(level, {
      assessment_id: student_id,
      student_id,
      class_session_id: 'session-1',
      completed_at: `${day}T10:00:00.000Z`,
    });
    await giveResult(await store.assessments.put(run), store);
    return (await store.students.get(student_id))!.team_id;
  };
  expect(await place('ada', 'L1')).toBeUndefined();
  expect(await place('obi', 'L1')).toBe('team-b1-club-1');
  expect((await store.students.get('ada'))!.team_id).toBe('team-b1-club-1');
  // Came late that day, and reads better than the others.
  expect(await place('uche', 'L3')).toBe('team-int-club-1');
  expect(await place('away', 'L1', '2026-01-24')).toBeUndefined();
});

test('a new child whom a phone has checked in, and only that phone knows, doesn’t bring the first classes', async () => {
  const { store } = await memoryStore();
  await store.students.putMany([
    aChild({ student_id: 'ada' }),
    aChild({ student_id: 'obi', learner_code: 'ZLM-002' }),
  ]);
  await store.classSessions.put(aSession({ attendance_records: marks({ newcomer: 'P' }) }));
  const run = aPlacementRun('L1', { student_id: 'ada', class_session_id: 'session-1' });
  await giveResult(await store.assessments.put(run), store);
  expect(await store.teams.list()).toEqual([]);
});

test('children of the first day whose sheets are typed in days later join its classes', async () => {
  const { store } = await memoryStore();
  const ids = ['ada', 'obi', 'uche', 'away', 'newcomer'];
  await store.students.putMany(
    ids.map((student_id, i) => aChild({ student_id, learner_code: `ZLM-00${i}` })),
  );
  const here = marks({ ada: 'P', obi: 'P', uche: 'P', away: 'A' });
  await store.classSessions.put(aSession({ attendance_records: here }));
  const typeIn = async (student_id: string, typedOn: string, assessed_on = '2026-01-17') => {
    const sheet = aPlacementRun('L1', {
      assessment_id: student_id,
      student_id,
      assessed_on,
      source: 'PAPER',
      class_session_id: null,
      completed_at: `${typedOn}T18:00:00.000Z`,
    });
    await giveResult(await store.assessments.put(sheet), store);
    return (await store.students.get(student_id))!.team_id;
  };
  expect(await typeIn('ada', '2026-01-20')).toBeUndefined();
  await ensureTeams('club-1', store);
  expect(await typeIn('obi', '2026-01-20')).toBe('team-b1-club-1');
  expect(await typeIn('uche', '2026-01-21')).toBe('team-b1-club-1');
  expect(await typeIn('newcomer', '2026-01-25', '2026-01-24')).toBeUndefined();
});

test('whoever is placed on the club’s first day joins the classes that children placed before it have brought', async () => {
  const { store } = await memoryStore();
  const ids = ['ada', 'obi', 'uche', 'newcomer'];
  await store.students.putMany(
    ids.map((student_id, i) => aChild({ student_id, learner_code: `ZLM-00${i}` })),
  );
  const firstDay = { session_date: '2026-01-17', week_number: 1, mode: 'WEEK1_BASELINE' } as const;
  await store.classSessions.put(aSession(firstDay));
  const place = async (student_id: string, level: 'L1' | 'L3', day: string, week_number = 1) => {
    const run = aPlacementRun(level, {
      assessment_id: student_id,
      student_id,
      week_number,
      completed_at: `${day}T10:00:00.000Z`,
    });
    await giveResult(await store.assessments.put(run), store);
    return (await store.students.get(student_id))!.team_id;
  };
  expect(await place('ada', 'L1', '2025-12-12', -4)).toBeUndefined();
  // Somebody opens the classes.
  await ensureTeams('club-1', store);
  expect(await place('obi', 'L1', '2026-01-16')).toBe('team-b1-club-1');
  expect(await place('uche', 'L3', '2026-01-17')).toBe('team-int-club-1');
  expect(await place('newcomer', 'L1', '2026-01-24', 2)).toBeUndefined();
});
