import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aChild, aClass, aClub } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import type { SoundEvidenceItem } from '../../assessment/sounds/sound-evidence.ts';
import { matrixSinceTaught, soundMatrix, soundRows } from '../../assessment/sounds/sound-matrix.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import type { Student } from '../../model/student.ts';
import { soundsTaughtSince } from './sounds-taught.ts';

const TEAMS = [
  aClass({ team_id: 'stars', name: 'Stars', level: 'B1' }),
  aClass({ team_id: 'comets', name: 'Comets', level: 'B2' }),
];

const groups = (stars: LessonId, comets: LessonId) => ({
  club_plan: aPlan([aBlock('station_split')], {
    lessons: {
      'station_split-1@stars': { pack: 'SEASON_A', lesson: stars },
      'station_split-1@comets': { pack: 'SEASON_A', lesson: comets },
    },
  }),
});
const FIRST_TESTS = {
  club_plan: aPlan([aBlock('one_to_one_tests')], { preset_id: 'week1_baseline', lessons: {} }),
};
const TWO_LESSONS = {
  club_plan: aPlan(
    [aBlock('station_split'), aBlock('station_split', { instance_id: 'station_split-2' })],
    {
      lessons: {
        'station_split-1@stars': { pack: 'SEASON_A', lesson: 'L03' },
        'station_split-2@stars': { pack: 'SEASON_A', lesson: 'L04' },
      },
    },
  ),
};
const STORIES = { club_plan: aPlan([aBlock('storytelling')], { lessons: {} }) };

const IN_STARS = { team_id: 'stars', current_group: 'UGO_A1' } as const;
const IN_COMETS = { team_id: 'comets', current_group: 'UGO_A2' } as const;
/** Was with the Stars until the Monday after week 3. */
const MOVED_UP = { ...IN_COMETS, group_assigned_at: '2026-01-26T00:00:00.000Z' };

interface Case {
  child?: Partial<Student>;
  /** The weeks in which Ada got the sound wrong. */
  wrong?: number[];
  /** The week in which she got it wrong in a quiz, too. */
  quizzed?: number;
  here?: 'P' | 'A';
  today?: string;
  plans?: Partial<ClassSession>[];
}

// By the usual plans the Stars learn ck in week 3 and the Comets v. Week 2 has no groups: the lessons wait.
test.each<[string, string, Case, string]>([
  ['taught since', 'ck', {}, 'NONE'],
  ['taught since, and asked in that day’s quiz', 'ck', { quizzed: 3 }, 'NEEDS_WORK'],
  ['taught since, and tested again on that day', 'ck', { wrong: [1, 3] }, 'NONE'],
  ['taught since, and tested after that day', 'ck', { wrong: [1, 4] }, 'NEEDS_WORK'],
  ['taught while the child was away', 'ck', { here: 'A' }, 'NEEDS_WORK'],
  ['not taught before the groups of today', 'ck', { today: saturdayOf(3) }, 'NEEDS_WORK'],
  ['known before the first lesson of the class', 's', { child: IN_COMETS }, 'NEEDS_WORK'],
  ['taught before the child came into the class', 'v', { child: MOVED_UP }, 'NEEDS_WORK'],
  ['taught in the class that the child has left', 'ck', { child: MOVED_UP }, 'NONE'],
  ['taught after the first assessments', 's', { plans: [FIRST_TESTS, STORIES] }, 'NONE'],
  ['taught as the second lesson of a day', 'h', { plans: [STORIES, TWO_LESSONS] }, 'NONE'],
  ['taught in a club that plans nothing', 'ck', { plans: [] }, 'NONE'],
  ['not yet taught in a club that plans nothing', 'h', { plans: [] }, 'NEEDS_WORK'],
])('a wrong answer about a sound %s', (_, sound, about, state) => {
  const { child = IN_STARS, wrong = [1], quizzed, here = 'P', today = saturdayOf(4) } = about;
  const { plans = [groups('L02', 'L03'), STORIES, groups('L03', 'L04')] } = about;
  const records = {
    students: [aChild({ student_id: 'ada', ...child })],
    teams: TEAMS,
    sessions: [
      sessionOfWeek(1, { ada: 'P' }, plans[0]),
      sessionOfWeek(2, { ada: 'P' }, plans[1]),
      sessionOfWeek(3, { ada: here }, plans[2]),
    ],
    assessments: [aPlacement({ student_id: 'ada', assessed_on: saturdayOf(1), week_number: 1 })],
  };
  const answer = (week: number, source: SoundEvidenceItem['source']): SoundEvidenceItem => ({
    student_id: 'ada',
    sound,
    correct: false,
    at: new Date(`${saturdayOf(week)}T09:00:00`).toISOString(),
    week,
    source,
    ref: `week ${week}`,
  });
  const evidence = [
    ...wrong.map(week => answer(week, 'PLACEMENT')),
    ...(quizzed ? [answer(quizzed, 'QUIZ')] : []),
  ];
  const taughtSince = soundsTaughtSince(aClub().config, records, null, today);
  const matrix = soundMatrix(evidence, ['ada'], soundRows(), null);
  const { rows } = matrixSinceTaught(matrix, evidence, taughtSince);
  expect(rows.find(row => row.sound === sound)).toMatchObject({
    cells: [state],
    needsWork: state === 'NONE' ? 0 : 1,
  });
});
