/*
 * Checks when a club gets its first classes and who joins them, with a store in memory. Some tests
 * call `ensureTeams` directly, others reach the check by giving a result or finishing a session.
 * The clock is set by hand where the day matters, since children marked present hold the first
 * classes back only on the day of the session.
 */
import { expect, test } from 'vitest';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aChild, aSession, marks } from '../../testing/club/club.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { giveResult } from '../assessment/child-assessments.ts';
import { finishSession } from './sessions.ts';
import { ensureTeams } from './teams.ts';

test('the first classes are made when all who came are placed; later ones join at once', async () => {
  const { store, setNow } = await memoryStore();
  const ids = ['ada', 'obi', 'uche', 'away'];
  await store.students.putMany(
    ids.map((student_id, i) => aChild({ student_id, learner_code: `ZLM-00${i}` })),
  );
  // Ada and Obi are here and have to be waited for. The child marked absent isn't, and neither is
  // Uche, who has no mark.
  const here = marks({ ada: 'P', obi: 'P', away: 'A' });
  await store.classSessions.put(aSession({ attendance_records: here }));
  // Places one child at ten o'clock on the given day and gives the class that it has afterwards.
  // The assessment takes the child's id, so that the runs don't overwrite each other.
  const place = async (student_id: string, level: 'L1' | 'L3', day = '2026-01-17') => {
    setNow(`${day}T10:00:00.000Z`);
    const run = aPlacementRun(level, {
      assessment_id: student_id,
      student_id,
      completed_at: `${day}T10:00:00.000Z`,
    });
    await giveResult(await store.assessments.put(run), store);
    return (await store.students.get(student_id))!.team_id;
  };
  // Ada has her level but no class yet, as Obi is here and not placed. His result ends the wait
  // and puts both into the class.
  expect(await place('ada', 'L1')).toBeUndefined();
  expect(await place('obi', 'L1')).toBe('team-b1-club-1');
  expect((await store.students.get('ada'))!.team_id).toBe('team-b1-club-1');
  // Classes exist by now, so nobody is waited for: Uche's level gets its own at once, and the
  // child who was away joins the existing one a week later.
  expect(await place('uche', 'L3')).toBe('team-int-club-1');
  expect(await place('away', 'L1', '2026-01-24')).toBe('team-b1-club-1');
});

test('a club’s first classes are written once, and alike on every device', async () => {
  const { store } = await memoryStore();
  const child = await store.students.put(aChild({ current_group: 'UGO_A1' }));
  expect(await ensureTeams('club-1', store)).toBe(true);
  expect(await store.teams.list()).toMatchObject([
    { team_id: 'team-b1-club-1', updated_by_device: 'auto-teams' },
  ]);
  // The whole record is compared, so the class id is the only thing that may differ: new stamps on
  // the child would fail here.
  expect(await store.students.get('child-1')).toEqual({ ...child, team_id: 'team-b1-club-1' });
  expect(await ensureTeams('club-1', store)).toBe(false);
});

test('a child that another window deletes while the classes are checked stays deleted', async () => {
  const { store } = await memoryStore();
  await store.students.put(aChild({ current_group: 'UGO_A1' }));
  // `ensureTeams` needs a turn of its own and so can't start its work until this one ends, by
  // which time the child is deleted. The promise is returned inside an object because an async
  // function waits for a bare one: this turn would then wait for a check that waits for this turn.
  const { check } = await store.inTurn(async () => {
    const check = ensureTeams('club-1', store);
    await store.students.delete('child-1');
    return { check };
  });
  await check;
  expect(await store.students.list()).toEqual([]);
});

test('the first classes also wait for a new child whom only another device knows', async () => {
  const { store, setNow } = await memoryStore();
  setNow('2026-01-17T10:00:00.000Z');
  await store.students.put(aChild({ student_id: 'ada' }));
  // The newcomer is marked present but has no record in this store, and the check must still wait
  // for it.
  await store.classSessions.put(aSession({ attendance_records: marks({ newcomer: 'P' }) }));
  await giveResult(await store.assessments.put(aPlacementRun('L1', { student_id: 'ada' })), store);
  expect(await store.teams.list()).toEqual([]);
  // The next day nobody is waited for.
  setNow('2026-01-18T10:00:00.000Z');
  await ensureTeams('club-1', store);
  expect(await store.teams.list()).toMatchObject([{ team_id: 'team-b1-club-1' }]);
});

test('the first classes are made when the first session ends, though a child is not placed yet', async () => {
  const { store, setNow } = await memoryStore();
  setNow('2026-01-17T10:00:00.000Z');
  await store.students.put(aChild({ student_id: 'ada' }));
  await store.students.put(aChild({ student_id: 'obi', learner_code: 'ZLM-002' }));
  const session = aSession({ attendance_records: marks({ ada: 'P', obi: 'P' }) });
  await store.classSessions.put(session);
  // Obi is here without a result, so giving Ada hers makes no class yet.
  await giveResult(await store.assessments.put(aPlacementRun('L1', { student_id: 'ada' })), store);
  expect(await store.teams.list()).toEqual([]);
  // Ending the session stops the wait. Ada gets her class, and Obi stays without one until he has
  // a level.
  await finishSession(session, 'teacher-1', store);
  expect((await store.students.get('ada'))!.team_id).toBe('team-b1-club-1');
  expect((await store.students.get('obi'))!.team_id).toBeUndefined();
});
