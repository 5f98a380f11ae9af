import { expect, test } from 'vitest';
import { anAttempt } from '../../../testing/assessment/class-notes.ts';
import { aChild, aClass, aClub, aSession } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { phonicsTeamOf } from '../../model/club-constants.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import type { Student } from '../../model/student.ts';
import { skillsTaughtTo, withTimings } from './score-timings.ts';

const TEAMS = [
  aClass({ team_id: 'stars', name: 'Stars', level: 'B1' }),
  aClass({ team_id: 'comets', name: 'Comets', level: 'B2' }),
  aClass({ team_id: 'owls', name: 'Owls', level: 'INT' }),
];

const lessonForAll = (lesson: LessonId) => ({
  club_plan: aPlan([aBlock('station_split')], {
    lessons: Object.fromEntries(
      TEAMS.map(({ team_id }) => [`station_split-1@${team_id}`, { pack: 'SEASON_A', lesson }]),
    ),
  }),
});
const STORIES = { club_plan: aPlan([aBlock('storytelling')], { lessons: {} }) };
/** By club week. The third has no groups, so nobody is taught then. */
const DAYS = [lessonForAll('L01'), lessonForAll('L02'), STORIES, lessonForAll('L03')];

const STAR = { team_id: 'stars', current_group: 'UGO_A1' } as const;
const OWL = { team_id: 'owls', current_group: 'ODUM_B' } as const;
/** Was with the Stars until the Monday after week 3. */
const NEW_COMET = {
  team_id: 'comets',
  current_group: 'UGO_A2',
  group_assigned_at: '2026-01-26T00:00:00.000Z',
} as const;

interface Case {
  child?: Partial<Student>;
  awayIn?: number[];
  /** The club week of the score. */
  week?: number;
  /** The first club week of which the device has the session. */
  from?: number;
}

function timingOf(skill_id: string, about: Case) {
  const { child = STAR, awayIn = [], week = 5, from = 1 } = about;
  const club = {
    config: aClub().config,
    students: [aChild({ student_id: 'ada', ...child })],
    teams: TEAMS,
    sessions: DAYS.map((day, i) =>
      sessionOfWeek(i + 1, { ada: awayIn.includes(i + 1) ? 'A' : 'P' }, day),
    ).slice(from - 1),
  };
  const stored = { quiz_context: 'REVIEW_SHORT', days_since_last_taught: 1 } as const;
  const answered_on = saturdayOf(week);
  const [score] = withTimings(
    [anAttempt({ student_id: 'ada', skill_id, answered_on, ...stored })],
    club,
  );
  return `${score?.days_since_last_taught} ${score?.quiz_context}`;
}

test.each<[string, string, Case, string]>([
  ['had before the first day that this phone knows', 'PHONEME_s', { from: 4 }, '7 REVIEW_7D'],
  ['was taught weeks ago', 'PHONEME_s', {}, '28 REVIEW_14D_PLUS'],
  ['was taught in the last lesson', 'PHONEME_c_k', {}, '7 REVIEW_7D'],
  ['was taught on that day alone', 'PHONEME_c_k', { week: 4 }, '0 SAME_DAY_LEARN'],
  ['missed, but came to its review', 'PHONEME_s', { awayIn: [1] }, '21 REVIEW_14D_PLUS'],
  ['missed', 'PHONEME_i', { awayIn: [2, 4] }, '0 SAME_DAY_LEARN'],
  [
    'had in the class before, so knew on its first day in the new one',
    'PHONEME_i',
    { child: NEW_COMET },
    '7 REVIEW_7D',
  ],
  [
    'missed in the new class, not being there yet',
    'PHONEME_ai',
    { child: NEW_COMET },
    '0 SAME_DAY_LEARN',
  ],
  ['had in the new class', 'PHONEME_z', { child: NEW_COMET }, '7 REVIEW_7D'],
  [
    'is taken to know from before the first lesson',
    'BLEND_CVC',
    { child: OWL },
    '28 REVIEW_14D_PLUS',
  ],
  [
    'is taken to know, on its first day',
    'BLEND_CVC',
    { child: OWL, awayIn: [1], week: 2 },
    '1 REVIEW_SHORT',
  ],
])('a score on what the child %s', (_, skill_id, about, timing) => {
  expect(timingOf(skill_id, about)).toBe(timing);
});

test('without any earlier day of the child, what the scoring device knew stands', () => {
  expect(timingOf('PHONEME_s', { from: 5 })).toBe('1 REVIEW_SHORT');
});

const OF_WEEK = { taught: ['BLEND_CVC', 'PHONEME_ai'], reviewed: ['PHONEME_f'] };

test.each([
  ['with its class has learnt that lesson', 'comets', 'UGO_A2', 'PHONEME_z'],
  ['who moves up on Monday has learnt with the old class', 'comets', 'ODUM_B', 'PHONEME_z'],
  ['without a level has heard what the week teaches', null, null, 'BLEND_CVC'],
] as const)('a child %s', (_, team_id, current_group, skill) => {
  const session = aSession({ week_number: 3, ...lessonForAll('L03') });
  const teams = [aClass({ team_id: 'comets', level: 'B2' })];
  const child = aChild({ team_id, current_group });
  const club = { config: aClub().config, sessions: [session], teams };
  const skillsOf = skillsTaughtTo(child, club, () => OF_WEEK);
  expect(skillsOf(phonicsTeamOf(current_group), 3, session)?.taught[0]).toBe(skill);
});
