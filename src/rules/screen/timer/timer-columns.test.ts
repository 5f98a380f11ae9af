import { expect, test } from 'vitest';
import { aChild, aClub, aSession, marks } from '../../../testing/club/club.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { sessionTemplates } from '../../course/plan/template-pacings.ts';
import { presetPacing, runPacing } from '../../course/run/pacing.ts';
import { startPlanRunAtSegment } from '../../course/run/plan-run.ts';
import { runStatus, startRun } from '../../course/run/session-clock.ts';
import { partChange, seatColumns, segmentIndex } from './timer-columns.ts';

const START = '2026-01-17T09:00:00.000Z';
const pacing = presetPacing('club_standard_120');
const run = startRun('CLUB_120', START);
const statusAt = (minute: number) =>
  runStatus(pacing, run, new Date(Date.parse(START) + minute * 60_000).toISOString());

test('each adult with something to do sees it now and next, with the numbers of the day filled in', () => {
  const session = aSession({ attendance_records: marks({ a: 'P', b: 'P', c: 'A' }) });
  const club = { ...aClub(), students: [], sessions: [] };
  const columnsAt = (minute: number) =>
    seatColumns({ run, pacing, status: statusAt(minute) }, session, club);
  const columns = columnsAt(1);
  expect(columns.map(({ seat }) => seat)).toEqual(['T1', 'T2', 'T3']);
  for (const { seat, group, now, next } of columns) {
    expect(group).toBe(session.teacher_roles[seat].core_group);
    expect(now).toBeTruthy();
    expect(`${now} ${next}`).not.toMatch(/[{}]/);
  }
  const [ended] = columnsAt(500);
  expect(ended).toMatchObject({ now: null, next: null });
});

test('whoever tests reads how many children are to be tested, not how many came', () => {
  const last_assessed_at = '2026-01-10T10:00:00.000Z';
  const placed = ['a', 'b', 'c', 'd'].map(id => aChild({ student_id: id, last_assessed_at }));
  const students = [...placed, aChild({ student_id: 'new' })];
  const attendance_records = marks({ a: 'P', b: 'P', c: 'P', d: 'P', new: 'P' });
  const session = aSession({ attendance_records, week_number: 4 });
  const plan = aPlan([aBlock('storytelling'), aBlock('one_to_one_tests')]);
  const planRun = startPlanRunAtSegment(plan, 0, START, null);
  const planPacing = runPacing(sessionTemplates(), planRun)!;
  const status = runStatus(planPacing, planRun, START);
  const club = { ...aClub(), students, sessions: [] };
  const columns = seatColumns({ run: planRun, pacing: planPacing, status }, session, club);
  expect(columns.map(({ next }) => next).join()).toMatch(/tests one by one \(about 1 child\)/);
});

test('a change of part is told once, and never for another run', () => {
  const marker = { started_at: START, index: segmentIndex(statusAt(1)) };
  expect(partChange(null, START, statusAt(1))).toBeNull();
  expect(partChange(marker, START, statusAt(2))).toBeNull();
  expect(partChange(marker, START, statusAt(6))).toBe('PART');
  expect(partChange(marker, START, statusAt(500))).toBe('END');
  expect(partChange(marker, 'another start', statusAt(6))).toBeNull();
});
