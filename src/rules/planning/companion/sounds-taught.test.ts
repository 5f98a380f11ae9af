/*
 * Checks when a wrong answer about a sound still counts once the child's class has had the lesson.
 * The first table follows one child, Ada, through three sessions and reads her cell of the matrix.
 * The second sets up a class in a new season with `nextSeason` and compares what the class view,
 * the catch-up groups and `soundsOfLevels` make of the same records.
 */
import { expect, test } from 'vitest';
import { aChild, aClass, aClub } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { clubCatchUpGroups } from '../../assessment/sounds/catch-up-groups.ts';
import type { SoundEvidenceItem } from '../../assessment/sounds/sound-evidence.ts';
import { matrixSinceTaught, soundMatrix, soundRows } from '../../assessment/sounds/sound-matrix.ts';
import { classSoundViews, teachAgainSounds } from '../../club/overview/class-sounds.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import type { Student } from '../../model/student.ts';
import { soundsOfLevels, soundsTaughtSince } from './sounds-taught.ts';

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
/**
 * A day of tests without a lesson: s, wrong in week 1, is cleared only by a lesson that comes
 * later.
 */
const FIRST_TESTS = {
  club_plan: aPlan([aBlock('one_to_one_tests'), aBlock('custom_card')], {
    preset_id: 'week1_baseline',
    lessons: {},
  }),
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

/**
 * An answer is from a test at nine on the Saturday of its week, unless `about`, spread last, says
 * otherwise. A test on the day of the lesson counts as before it, a quiz as after it: ck wrong
 * again in week 3 gives NONE as a test and NEEDS_WORK as a quiz.
 */
const wrongAnswer = (
  about: Pick<SoundEvidenceItem, 'student_id' | 'sound' | 'week'> & Partial<SoundEvidenceItem>,
): SoundEvidenceItem => ({
  correct: false,
  at: new Date(`${saturdayOf(about.week)}T09:00:00`).toISOString(),
  source: 'PLACEMENT',
  ref: `week ${about.week}`,
  ...about,
});

interface Case {
  /**
   * Sounds are looked up under the present class, from the day the child joined it. A child who
   * moved up after week 3 therefore has neither ck from the Stars nor v, which the Comets had in
   * week 1.
   */
  child?: Partial<Student>;
  /** The weeks in which Ada got the sound wrong. */
  wrong?: number[];
  /** The week in which she got it wrong in a quiz, too. */
  quizzed?: number;
  /** In week 3. */
  here?: 'P' | 'A';
  /**
   * On the Saturday of week 3 itself that session is not over yet, so its ck does not count; the
   * default is a week later.
   */
  today?: string;
  /**
   * One plan for each week. An empty list leaves the three sessions unplanned, and they follow the
   * weekly course: ck is reached by week 3, h is not.
   */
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
  ['taught in the class that the child has left', 'ck', { child: MOVED_UP }, 'NEEDS_WORK'],
  ['taught after the first assessments', 's', { plans: [FIRST_TESTS, STORIES] }, 'NONE'],
  ['taught as the second lesson of a day', 'h', { plans: [STORIES, TWO_LESSONS] }, 'NONE'],
  ['taught in a club that plans nothing', 'ck', { plans: [] }, 'NONE'],
  ['not yet taught in a club that plans nothing', 'h', { plans: [] }, 'NEEDS_WORK'],
])('a wrong answer about a sound %s', (_, sound, about, state) => {
  const { child = IN_STARS, wrong = [1], quizzed, here = 'P', today = saturdayOf(4) } = about;
  const { plans = [groups('L02', 'L03'), STORIES, groups('L03', 'L04')] } = about;
  // Obi is marked present in week 3 but is not among the `students`. With Ada away, nobody listed
  // in the Stars came, the session does not count for them, and her answer of week 1 stands.
  const records = {
    students: [aChild({ student_id: 'ada', ...child })],
    teams: TEAMS,
    sessions: [
      sessionOfWeek(1, { ada: 'P' }, plans[0]),
      sessionOfWeek(2, { ada: 'P' }, plans[1]),
      sessionOfWeek(3, { ada: here, obi: 'P' }, plans[2]),
    ],
  };
  const asked = { student_id: 'ada', sound };
  const evidence = [
    ...wrong.map(week => wrongAnswer({ ...asked, week })),
    ...(quizzed ? [wrongAnswer({ ...asked, week: quizzed, source: 'QUIZ' })] : []),
  ];
  const taughtSince = soundsTaughtSince(aClub().config, records, null, today);
  const matrix = soundMatrix(evidence, ['ada'], soundRows(), null);
  const { rows } = matrixSinceTaught(matrix, evidence, taughtSince);
  expect(rows.find(row => row.sound === sound)).toMatchObject({
    cells: [state],
    needsWork: state === 'NONE' ? 0 : 1,
  });
});

/** The Stars begin their next season with s, a and t. Each child, a letter, gets s and i wrong on that day. */
function nextSeason(stayed: string, joined: string, week: number) {
  const [all, day] = [[...stayed, ...joined], saturdayOf(week)];
  const children = all.map(student_id => {
    const isNew = joined.includes(student_id);
    // A child who joins is in the class from the day of the third session, so the two lessons of
    // the season before are not its own.
    const since = isNew && { group_assigned_at: `${day}T09:00:00.000Z` };
    return aChild({ student_id, ...IN_STARS, ...since });
  });
  // An inactive child who came in the season before. Its attendance makes those lessons count for
  // the class even when all the others are new, but `soundsOfLevels` passes over it, so `asked` is
  // then `sat` and not `satipn`.
  const left = aChild({ student_id: 'left', ...IN_STARS, active: false });
  const here = (ids: string[]) => Object.fromEntries(ids.map(id => [id, 'P' as const]));
  const before = { ...here([...stayed, 'left']), a: 'A' } as const;
  const records = {
    students: [...children, left],
    teams: TEAMS,
    sessions: [
      sessionOfWeek(week - 12, before, groups('L01', 'L01')),
      sessionOfWeek(week - 11, before, groups('L02', 'L02')),
      sessionOfWeek(week, here(all), groups('L01', 'L01')),
    ],
  };
  // All get s and i wrong in a test on the day of L01. That lesson clears s, while i was taught
  // eleven weeks earlier and stays wrong.
  const evidence = all.flatMap(student_id =>
    ['s', 'i'].map(sound => wrongAnswer({ student_id, sound, week })),
  );
  // For week 25 the lessons of weeks 13 and 14 lie before the range, so they count only through
  // the cycle before.
  const weeks = week > 24 ? { from: 25, to: 48 } : { from: 1, to: 24 };
  const taughtSince = soundsTaughtSince(aClub().config, records, weeks, saturdayOf(week + 1));
  const known = soundMatrix(evidence, all, soundRows(), weeks);
  return { children, records, matrix: matrixSinceTaught(known, evidence, taughtSince) };
}

// When three of four children have had i, it counts for the whole class and d joins the group.
// When only three of six have, nothing is taught again and the group is just a, b and c.
test.each([
  ['stays', 'abc', '', 13, { again: 'i', checked: 3, group: 'i: a b c', asked: 'satipn' }],
  [
    'stays for the next cycle',
    'abc',
    '',
    25,
    { again: 'i', checked: 3, group: 'i: a b c', asked: 'satipn' },
  ],
  [
    'gets a new child',
    'abc',
    'd',
    13,
    { again: 'i', checked: 4, group: 'i: a b c d', asked: 'satipn' },
  ],
  [
    'is mostly new',
    'abc',
    'def',
    13,
    { again: '', checked: 0, group: 'i: a b c', asked: 'satipn' },
  ],
  ['is all new', '', 'def', 13, { again: '', checked: 0, group: '', asked: 'sat' }],
])('a class that %s has had what most of it was taught in the season before', (...args) => {
  const [, stayed, joined, week, expected] = args;
  const { children, records, matrix } = nextSeason(stayed, joined, week);
  const members = children.map(child => child.student_id);
  const input = { id: 'stars', level: 'B1', members, slot: { lesson: 'L01' } } as const;
  const view = classSoundViews([input], matrix)[0]!;
  const catchUp = clubCatchUpGroups(matrix, children, { B1: 'L01' });
  const lessons = [{ level: 'B1', pack: 'SEASON_B', lesson: 'L01' }] as const;
  const club = { ...records, config: aClub().config };
  expect({
    again: teachAgainSounds(view)
      .map(({ sound }) => sound)
      .join(),
    checked: view.secure?.checked,
    group: catchUp.groups.map(({ sounds, students }) => `${sounds}: ${students.join(' ')}`).join(),
    // Whatever is to be taught again or caught up on, a child can be called on for.
    asked: soundsOfLevels(lessons, club, sessionOfWeek(week + 1)).join(''),
  }).toEqual(expected);
});
