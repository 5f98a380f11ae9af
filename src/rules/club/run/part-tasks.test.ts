/*
 * Checks what the adult in seat T2 reads for each part of a session: how the day's numbers get
 * into the words, and what changes when one adult is alone or the day is for assessment. tasksIn
 * puts a plan of two blocks through sessionTimeline and hands both segments to taskInPart, so a
 * test varies just the session, the staff mode or isAlone.
 */
import { expect, test } from 'vitest';
import { aClub, aSession, marks } from '../../../testing/club/club.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { StaffMode } from '../../model/club-constants.ts';
import { taskInPart } from './part-tasks.ts';
import { sessionTimeline } from './session-timeline.ts';

const { config } = aClub();

function tasksIn(
  session: Partial<ClassSession>,
  staff_mode: StaffMode = '3_ADULTS',
  isAlone = false,
) {
  const club_plan = aPlan([aBlock('one_to_one_tests'), aBlock('buddy_reading')], { staff_mode });
  // The given fields are spread last, so they win over the plan set here.
  const day = { config, session: aSession({ club_plan, ...session }), isAlone };
  const [tests, buddies] = sessionTimeline(day.session, config)!.pacing.segments;
  return { tests: taskInPart(day, tests!, 'T2'), buddies: taskInPart(day, buddies!, 'T2') };
}

test('a task has the numbers of the day', () => {
  const came = (count: number) => ({
    attendance_records: marks(Object.fromEntries([...Array(count).keys()].map(id => [id, 'P']))),
  });
  expect(tasksIn(came(7))).toEqual({
    tests: 'Baseline tests one by one (about 2 children)',
    buddies: "Reading buddies. Placement checks one by one (today's list: 7 children)",
  });
  // With 7 children the list held all of them; with 12 it stops at 10.
  expect(tasksIn(came(12)).buddies).toContain("today's list: 10 children");
  const scheduled_assessment_queue = ['1', '2', '3'];
  // A queue that is already set wins over the attendance: 3 children are listed, though 12 came.
  const listed = tasksIn({ ...came(12), scheduled_assessment_queue });
  expect(listed.buddies).toContain("today's list: 3 children");
});

test('one adult alone reads the tasks of both seats', () => {
  expect(tasksIn({}, '2_ADULTS', true).tests).toBe(
    'A1: Baseline tests one by one · A2: Rest of the class: quiet drawing or bingo',
  );
  const { tests, buddies } = tasksIn({ assessment_day: true });
  expect(tests).toMatch(/^Assessment day: assess the children on the queue\./);
  expect(buddies).toBe(tests);
});
