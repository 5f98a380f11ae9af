import { expect, test } from 'vitest';
import { SAMPLE_LESSON } from '../../content/sample-lesson.ts';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { aChild, aClub } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { fillSessionQueue } from '../assessment/queue/session-queue.ts';
import { SCRIPT_ADULTS } from '../course/lesson/lesson-script.ts';
import { planFromPreset } from '../course/plan/plan-from-preset.ts';
import type { BaselineWave, ClassSession } from '../model/class-session.ts';
import { SEATS } from '../model/club-constants.ts';
import { seatLabel } from '../model/seats.ts';
import { partsDayOf, scriptDayOf } from './script-day.ts';
import { taskCards, withOtherParts } from './task-cards.ts';
import { isTester } from './task-helps.ts';

const CHILDREN = ['10', '2', '1'].map(id =>
  aChild({ student_id: id, learner_code: `ZLM-${id}`, display_name: 'Ada (slow)' }),
);
const adas = (...ids: string[]) => ids.map(id => `Ada ZLM-${id}`);

function testedBy(fields: Partial<ClassSession> = {}) {
  const session = sessionOfWeek(1, {}, { mode: 'WEEK1_BASELINE', ...fields });
  const others = [
    aChild({ student_id: 'left', active: false }),
    aChild({ student_id: 'placed', last_assessed_at: '2026-01-08T10:00:00.000Z' }),
  ];
  const students = [...CHILDREN, ...others];
  const read = { classSessions: [session], teams: [], students };
  const asked = { session: session.class_session_id, week: null };
  const today = session.session_date;
  const day = scriptDayOf(aClub(), read, asked, today, seasonRegistry, SAMPLE_LESSON);
  return taskCards(partsDayOf(day)!, SCRIPT_ADULTS).map(({ tested }) =>
    tested?.children.map(child => `${child.display_name} ${child.learner_code}`),
  );
}

test('until the check-in shares the children, each adult who tests has all who wait on paper', () => {
  const all = adas('1', '2', '10');
  expect(testedBy()).toEqual([all, all, all]);
  const baseline_waves: BaselineWave[] = [
    { wave: 1, seat: 'T1', student_ids: ['1'] },
    { wave: 1, seat: 'T2', student_ids: ['2', 'left'] },
    { wave: 2, seat: 'T2', student_ids: ['10'] },
    { wave: 2, seat: 'T3', student_ids: [] },
  ];
  const own = [adas('1'), adas('2', '10'), undefined];
  expect(testedBy({ baseline_waves })).toEqual(own);
  expect(testedBy({ baseline_waves, assessment_day: true })).toEqual(own);
});

test.each(SEATS)(
  'a first day without %s: the lists of a half are those of who tests then',
  away => {
    const plan = planFromPreset('week1_baseline', null);
    const session = sessionOfWeek(
      1,
      { 1: 'P', 2: 'P', 10: 'P' },
      {
        mode: 'WEEK1_BASELINE',
        club_plan: { ...plan, staff_mode: '2_ADULTS', adults: { [away]: null } },
      },
    );
    const seats = SEATS.filter(seat => seat !== away);
    const teachers = seats.map(seat => ({ teacher_id: seat, display_name: seat, seat }));
    const read = { classSessions: [session], teams: [], students: CHILDREN, teachers };
    const asked = { session: session.class_session_id, week: null };
    const today = session.session_date;
    const day = scriptDayOf(aClub(), read, asked, today, seasonRegistry, SAMPLE_LESSON);
    const testersIn = (half: 0 | 1) =>
      taskCards(partsDayOf(day)!, SCRIPT_ADULTS)
        .filter(({ rows }) => {
          const tests = rows.filter(({ name }) => name === 'One-to-one tests');
          return tests[half]!.doing.startsWith('Baseline tests');
        })
        .map(({ name }) => name.slice(0, 2));

    const records = { students: CHILDREN, assessments: [], device: {} };
    const { baseline_waves } = fillSessionQueue(session, records, aClub().config, { seats });
    const lists = baseline_waves!.map(({ wave, seat }) => [wave, seatLabel(seat)]);
    expect(lists).toEqual([
      [1, ...testersIn(0)],
      [2, ...testersIn(1)],
    ]);
  },
);

test('on an assessment day each card has what its adult tests with, and names the children', () => {
  const club_plan = aPlan([aBlock('one_to_one_tests')]);
  const session = sessionOfWeek(7, {}, { club_plan, assessment_day: true });
  const read = { classSessions: [session], teams: [], students: CHILDREN };
  const asked = { session: session.class_session_id, week: null };
  const today = session.session_date;
  const day = scriptDayOf(aClub(), read, asked, today, seasonRegistry, SAMPLE_LESSON);
  for (const seat of SEATS) {
    const rows = withOtherParts([], partsDayOf(day)!, seat);
    expect(isTester(rows)).toBe(true);
    expect(rows[0]!.bring).toEqual([
      'Placement cards',
      'Without a device: record sheets',
      'A watch that shows seconds, for tests on paper',
    ]);
  }
});
