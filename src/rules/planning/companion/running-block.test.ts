import { expect, test } from 'vitest';
import { aChild, aClass, aClub, aSession } from '../../../testing/club/club.ts';
import { sessionTimeline } from '../../club/run/session-timeline.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { startPlanRunAtSegment } from '../../course/run/plan-run.ts';
import { startRun } from '../../course/run/session-clock.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Seat, StaffMode } from '../../model/club-constants.ts';
import type { Track } from '../../model/tracks.ts';
import { runningBlock } from './running-block.ts';

const NOW = '2026-01-17T10:20:00.000Z';
const { config } = aClub();

function labelOf(session: ClassSession, seat: Seat, levels: readonly Track[], seats: string) {
  const teams = levels.map(level => aClass({ team_id: level, level }));
  const students = teams.map(({ team_id }) => aChild({ student_id: team_id, team_id }));
  const teachers = (['T1', 'T2', 'T3'] as const)
    .filter(each => seats.includes(each))
    .map(each => ({ teacher_id: each, display_name: each, seat: each }));
  const records = { teams, students, sessions: [], teachers };
  const day = { config, records, session, timeline: sessionTimeline(session, config)! };
  return runningBlock(day, seat, NOW)?.label;
}

test('once an adult has ended the session nobody has a task, whichever part it had reached', () => {
  const running = aSession({ timeline_run: startRun('CLUB_120', '2026-01-17T10:00:00.000Z') });
  const labelOfA1 = (session: ClassSession) => labelOf(session, 'T1', [], 'T1 T2 T3');
  expect(labelOfA1(running)).toEqual(expect.any(String));
  expect(labelOfA1({ ...running, ended_at: NOW })).toBeNull();
  expect(labelOfA1(aSession({ ended_at: NOW }))).toBeNull();
});

test('with two adults a part’s task leaves no child of an older class to work alone', () => {
  const plan = planFromPreset('club_standard_120', null, '10:00', '2_ADULTS');
  const labelIn = (segment: number) => {
    const timeline_run = startPlanRunAtSegment(plan, segment, NOW, 'T1');
    const session = aSession({ club_plan: plan, timeline_run });
    return labelOf(session, 'T2', ['B1', 'B2', 'INT'], 'T1 T2');
  };
  expect(labelIn(1)).toMatch(/the whole time: hand out their cards first; a red cap/);
  expect(labelIn(2)).toBe(
    'Children stay, you change groups. Off-screen corner: take F1. INT (one child) sits near you the whole time; a red cap means go and help',
  );
});

test.each([
  [
    'T1',
    ['B2', 'INT'],
    '5 min: merge results and put children in classes, then 15 min: first F2 lesson',
  ],
  [
    'T3',
    ['B1', 'INT'],
    '5 min: rhythm game, then 15 min: help with the first lesson, then 5 min: close',
  ],
  ['T3', [], '5 min: rhythm game, then 15 min: first ADV lesson, then 5 min: close'],
  [
    'T3',
    ['B1', 'B2', 'INT'],
    '5 min: rhythm game, then 15 min: bottle caps with F2, halfway with F1, then 5 min: close',
  ],
  [
    'T1',
    ['INT', 'ADV'],
    '5 min: merge results and put children in classes, then 15 min: first INT and ADV lesson',
    '2_ADULTS',
  ],
  [
    'T2',
    ['B1', 'B2'],
    '5 min: rhythm game, then 15 min: bottle caps with F2, halfway with F1, then 5 min: close',
    '2_ADULTS',
  ],
  // On a day for two, A3 has the tasks of the seat that is empty.
  [
    'T3',
    ['B1', 'INT'],
    '5 min: rhythm game, then 15 min: first INT lesson, then 5 min: close',
    '2_ADULTS',
  ],
] as [Seat, Track[], string, StaffMode?][])(
  'at the end of the first day %s of a club with %j is told of no lesson without children',
  (seat, levels, label, mode = '3_ADULTS') => {
    const plan = planFromPreset('week1_baseline', null, '10:00', mode);
    const timeline_run = startPlanRunAtSegment(plan, 4, NOW, 'T1');
    const session = aSession({ mode: 'WEEK1_BASELINE', club_plan: plan, timeline_run });
    const seats = mode === '3_ADULTS' ? 'T1 T2 T3' : `T1 ${seat}`;
    expect(labelOf(session, seat, levels, seats)).toBe(label);
  },
);
