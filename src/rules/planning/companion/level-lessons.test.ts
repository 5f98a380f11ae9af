/*
 * Checks which lesson each level takes in a session, and which skills follow from it for calling
 * on children and for the quiz. `lessonsOf` builds a club and a planned session to test the choice
 * of lesson, while `offered` skips the session and turns one level and lesson straight into steps.
 * The expected skills come from the real course outline.
 */
import { expect, test } from 'vitest';
import { LESSON_RECORDS } from '../../../content/lessons/lesson-records.ts';
import { aChild, aClass, aClub } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import type { PlanLessons } from '../../course/plan/lesson-plan.ts';
import { LESSON_IDS, type LessonId } from '../../model/lesson-ids.ts';
import type { Track } from '../../model/tracks.ts';
import { callOnSteps } from './call-on-steps.ts';
import { quizBankOfLevel } from './lesson-quiz.ts';
import { type LevelLesson, lessonsOfLevels, skillsOfLessons } from './level-lessons.ts';

const offered = (level: LevelLesson['level'], lesson: LessonId) => {
  const skills = skillsOfLessons([{ level, pack: 'SEASON_A', lesson }]);
  // Without reteach or earlier sounds, the warm-up can hold only skills of the lesson before. The
  // story is dropped because it is offered whatever the lesson.
  return callOnSteps(skills, { reteach: [], earlier: [] })
    .filter(({ step }) => step !== 'STORY')
    .map(({ step, skills }) => `${step}: ${skills.map(({ skill_id }) => skill_id).join(' ')}`);
};

/** What each class of a session is taught, one class with a child for each level. */
function lessonsOf(
  team: Parameters<typeof lessonsOfLevels>[1],
  levels: Readonly<Record<string, Track>>,
  lessons: PlanLessons,
) {
  // The team id is also what the plan's lesson keys name after the "@", so the keys of `levels`
  // and `lessons` must match.
  const teams = Object.entries(levels).map(([team_id, level]) => aClass({ team_id, level }));
  const students = teams.map(({ team_id }) => aChild({ student_id: team_id, team_id }));
  const session = sessionOfWeek(
    9,
    {},
    { club_plan: aPlan([aBlock('station_split')], { lessons }) },
  );
  const club = { config: aClub().config, sessions: [session], teams, students };
  return lessonsOfLevels(session, team, club);
}

test('each level takes the lesson that the plan gives its class, not the week’s', () => {
  // Only the eagles have an entry. The comets are B2, which is not a level of ODUM, so they do not
  // show up in its result.
  const planned = { 'station_split-1@eagles': { pack: 'SEASON_A', lesson: 'L02' } } as const;
  const levels = { comets: 'B2', eagles: 'INT' } as const;
  expect(lessonsOf('ODUM', levels, planned)).toEqual([
    { level: 'INT', pack: 'SEASON_A', lesson: 'L02' },
  ]);
  // An empty list, not null: null is kept for sessions of the lesson screen.
  expect(lessonsOf('ENYI', levels, planned)).toEqual([]);
});

test('a level with “No lesson” is not asked anything', () => {
  // A null entry means that the class has no lesson, which differs from having no entry at all.
  const planned = {
    'station_split-1@sun': null,
    'station_split-1@comets': { pack: 'SEASON_A', lesson: 'L02' },
  } as const;
  expect(lessonsOf('UGO', { sun: 'B1', comets: 'B2' }, planned)).toEqual([
    { level: 'B2', pack: 'SEASON_A', lesson: 'L02' },
  ]);
});

// INT in L02 has no warm-up although L01 had blends too: both lessons give BLEND_CCVC, and a skill
// taught today is taken out of the warm-up. L03 teaches no blend, so there the same skill comes
// back as review.
test.each([
  [
    'B1',
    'L02',
    [
      'WARMUP: PHONEME_s PHONEME_a PHONEME_t',
      'SOUNDS: PHONEME_i PHONEME_p PHONEME_n',
      'BLEND: BLEND_CVC',
    ],
  ],
  ['INT', 'L02', ['BLEND: BLEND_CCVC']],
  [
    'INT',
    'L03',
    ['WARMUP: BLEND_CCVC', 'TRICKY: TRICKY_YOU TRICKY_YOUR TRICKY_COME TRICKY_SOME TRICKY_SAID'],
  ],
  ['ADV', 'L02', []],
] as const)(
  '%s is called on for what is new in %s and in the lesson before',
  (level, lesson, steps) => {
    expect(offered(level, lesson)).toEqual(steps);
  },
);

test.each(['B1', 'B2'] as const)(
  '%s blends short words in every lesson, and none harder',
  level => {
    for (const lesson of LESSON_IDS) {
      const blending = offered(level, lesson).filter(step => step.startsWith('BLEND'));
      // BLEND_CVC is added for these levels whatever the outline says; a harder blend in any
      // lesson would make the line longer and fail here.
      expect(blending, lesson).toEqual(['BLEND: BLEND_CVC']);
    }
  },
);

test('the older levels are asked for no single sounds', () => {
  const { quiz_bank } = quizBankOfLevel({ level: 'INT', lesson: 'L02' }, LESSON_RECORDS);
  // Without this, an empty bank would pass the next check.
  expect(quiz_bank.length).toBeGreaterThan(10);
  expect(quiz_bank.filter(({ skill_id }) => skill_id.startsWith('PHONEME_'))).toEqual([]);
});
