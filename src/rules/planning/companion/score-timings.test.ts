/*
 * Scores one child on one skill and checks how many days `quizContextFor` counts back to its last
 * teaching, and which context comes with them. The sessions are built by club week from `DAYS`,
 * cut to what the device knows, and go both to `skillsTaughtTo` and, with the lookup it returns,
 * to `quizContextFor`.
 */
import { expect, test } from 'vitest';
import { aChild, aClass, aClub } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { quizContextFor } from '../../assessment/sounds/week-skills.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import type { Student } from '../../model/student.ts';
import { skillsTaughtTo } from './score-timings.ts';

const TEAMS = [
  aClass({ team_id: 'stars', name: 'Stars', level: 'B1' }),
  aClass({ team_id: 'comets', name: 'Comets', level: 'B2' }),
  aClass({ team_id: 'owls', name: 'Owls', level: 'INT' }),
];

/**
 * Gives every class the same lesson number on the day. With null the key of each class stays and
 * holds null, as `lesson &&` hands the null on.
 */
const lessonForAll = (lesson: LessonId | null) => ({
  club_plan: aPlan([aBlock('station_split')], {
    lessons: Object.fromEntries(
      TEAMS.map(({ team_id }) => [
        `station_split-1@${team_id}`,
        lesson && { pack: 'SEASON_A', lesson },
      ]),
    ),
  }),
});
/** By club week. In the third every class has "No lesson". */
const DAYS = (['L01', 'L02', null, 'L03'] as const).map(lessonForAll);

const STAR = { team_id: 'stars', current_group: 'UGO_A1' } as const;
const COMET = { team_id: 'comets', current_group: 'UGO_A2' } as const;
const OWL = { team_id: 'owls', current_group: 'ODUM_B' } as const;
const NEW = { team_id: null, current_group: null } as const;

interface Case {
  child?: Partial<Student>;
  awayIn?: number[];
  /** The club week of the score. */
  week?: number;
  /** The first club week of which the device has the session. */
  from?: number;
}

test.each<[string, string, Case, string]>([
  ['had before the first day that this phone knows', 'PHONEME_s', { from: 4 }, '7 REVIEW_7D'],
  ['was taught weeks ago', 'PHONEME_s', {}, '28 REVIEW_14D_PLUS'],
  ['was taught in the last lesson', 'PHONEME_c_k', {}, '7 REVIEW_7D'],
  ['was taught on that day alone', 'PHONEME_c_k', { week: 4 }, '0 SAME_DAY_LEARN'],
  ['missed, but came to its review', 'PHONEME_s', { awayIn: [1] }, '21 REVIEW_14D_PLUS'],
  ['missed', 'PHONEME_i', { awayIn: [2, 4] }, '0 SAME_DAY_LEARN'],
  ['of another class had in its own lesson', 'PHONEME_z', { child: COMET }, '7 REVIEW_7D'],
  [
    'is taken to know from before the first lesson',
    'BLEND_CVC',
    { child: OWL },
    '28 REVIEW_14D_PLUS',
  ],
  ['without a level heard with the youngest', 'PHONEME_s', { child: NEW }, '21 REVIEW_14D_PLUS'],
])('a score on what the child %s', (_, skill, about, timing) => {
  // By default a child of the Stars is scored in week 5: s from L01 in week 1 lies 28 days back,
  // or 21 if the child missed that day and came in week 2.
  const { child = STAR, awayIn = [], week = 5, from = 1 } = about;
  const ada = aChild({ student_id: 'ada', ...child });
  // Weeks are numbered before the cut, so `from: 4` leaves just the session of week 4, still dated
  // as such.
  const sessions = DAYS.map((day, i) =>
    sessionOfWeek(i + 1, { ada: awayIn.includes(i + 1) ? 'A' : 'P' }, day),
  ).slice(from - 1);
  // Decides for the child without a level: s in week 2 is 21 days before the score in week 5.
  const ofWeek = (_team: string, no: number) => ({
    taught: no === 2 ? ['PHONEME_s'] : [],
    reviewed: [],
  });
  const skillsOf = skillsTaughtTo(ada, { config: aClub().config, sessions, teams: TEAMS }, ofWeek);
  const { days_since_last_taught, quiz_context } = quizContextFor(
    ada,
    skill,
    saturdayOf(week),
    sessions,
    skillsOf,
  );
  expect(`${days_since_last_taught} ${quiz_context}`).toBe(timing);
});
