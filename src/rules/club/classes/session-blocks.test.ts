/*
 * Checks which lesson the blocks of a session put on the big screen when classes share a level,
 * when the course hasn't started and when a group block belongs to one class. The first two tests
 * build a plan, pass it through taughtPlanOf and read each block with lessonsOfBlock. The last one
 * needs only hasNoLesson, which takes a plan and its classes.
 */
import { expect, test } from 'vitest';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { SAMPLE_LESSON } from '../../../content/seasons/sample-lesson.ts';
import { aClub, aSession } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aLesson } from '../../../testing/course/lessons.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { screenOf } from '../../course/lesson/lesson-script.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { addBlock, resetBlockContent } from '../../course/plan/plan-edits.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { hasNoLesson } from './group-rounds.ts';
import { lessonsOfBlock, taughtPlanOf } from './session-blocks.ts';
import { withSessionLessons } from './session-lessons.ts';

const lesson = (id: 'L04' | 'L05') => ({ pack: 'SEASON_A', lesson: id }) as const;

// Keys 1 and 2 are Saturday's lesson in each round, other is Wednesday's in both. With { 1: null }
// Saturday rests in round 1, so Wednesday's L05 shows, and round 2 is back to Saturday's L04.
test.each([
  ['has both rounds', {}, 'L04 L04'],
  ['has "No lesson" in the first round', { 1: null }, 'L05 L04'],
  ['has "No lesson" in the second round', { 2: null }, 'L04 L05'],
  ['has "No lesson" all day', { 1: null, 2: null }, 'L05 L05'],
  ['has "No lesson" all day, nor has the other', { 1: null, 2: null, other: null }, '– –'],
])('the big screen teaches a level whose first class %s', (_, changes, taughtIds) => {
  // Lessons are stored under block id and class, so two blocks of one type need ids of their own.
  const rounds = [1, 2].map(n => ({ ...aBlock('station_split'), instance_id: `split-${n}` }));
  // Defaults replace only undefined; an explicit null survives and means "No lesson".
  const {
    1: first = lesson('L04'),
    2: second = lesson('L04'),
    other = lesson('L05'),
  } = changes as Record<string, null | undefined>;
  const club_plan = aPlan(rounds, {
    lessons: {
      'split-1@saturday': first,
      'split-2@saturday': second,
      'split-1@wednesday': other,
      'split-2@wednesday': other,
    },
  });
  const session = aSession({ club_plan });
  // The session is in its own list, but taughtPlanOf keeps only those with an earlier date, so the
  // classes have no history here.
  const taught = taughtPlanOf(
    {
      seasons: seasonRegistry,
      config: null,
      session,
      sessions: [session],
      classes: ['saturday', 'wednesday'].map(key => ({ key, level: 'B1' })),
      plan: club_plan,
      today: session.session_date,
    },
    aLesson(),
  );
  // Both classes are B1, so one slot has to speak for two.
  const shown = rounds.map(round =>
    hasNoLesson(taught, round) ? '–' : lessonsOfBlock(taught, round).B1?.lesson_id,
  );
  expect(shown.join(' ')).toBe(taughtIds);
});

test('before the course starts the groups have the sample lesson', () => {
  // The course starts in week 4 and the day is in week 2, so the calendar has no lesson for it.
  const config = { ...aClub().config, club_season_start_week: 4 };
  const classes = [{ key: 'red', level: 'B1' }] as const;
  const facts = { config, sessions: [] };
  const day = sessionOfWeek(2);
  const preset = planFromPreset('club_standard_120', null);
  const plan = withSessionLessons(preset, facts, classes, day);
  const shownOn = (session: ClassSession) => {
    const today = session.session_date;
    const taught = taughtPlanOf(
      { ...facts, seasons: seasonRegistry, session, classes, plan, today },
      SAMPLE_LESSON,
    );
    return (['station_split', 'storytelling', 'tiered_qa'] as const).map(type => {
      const block = plan.blocks.find(({ block_type }) => block_type === type)!;
      const { WHOLE, B1 } = lessonsOfBlock(taught, block);
      expect(hasNoLesson(taught, block)).toBe(false);
      // The groups are read at B1, the level of the only class; the other two blocks are for
      // everybody.
      return screenOf((type === 'station_split' ? B1 : WHOLE)!, 'P2')!.big_screen_ui.story?.title;
    });
  };
  const [sample, story] = ['The Book on the Road', 'Shift, Shift, Shift!'];
  // Without a lesson for any class, taughtPlanOf keeps only the stored story and question entries,
  // so the groups fall back to the sample lesson.
  expect(shownOn({ ...day, club_plan: plan })).toEqual([sample, story, story]);
  // Nobody has planned it, and it doesn't count as told.
  expect(shownOn(day)).toEqual([sample, sample, sample]);
});

test('groups for one class alone bring no other class to the big screen', () => {
  const classes = [
    { key: 'red', level: 'B1' },
    { key: 'blue', level: 'B2' },
    { key: 'old', level: 'INT' },
  ] as const;
  // The block was added at index 0, so it is the first one of the plan.
  const rests = (plan: LessonPlan) => hasNoLesson({ config: null, plan, classes }, plan.blocks[0]!);
  const standard = planFromPreset('club_standard_120', null);
  const added = classes.map(({ key, level }) =>
    addBlock(standard, 'station_split', 0, key, undefined, level),
  );
  expect(added.map(({ blocks }) => blocks[0]!.content?.left_group)).toEqual(['B1', 'B2', 'B2']);
  // The INT class's block has B2 as its left group, yet it must not bring up the lesson of blue,
  // which is B2.
  expect(added.map(rests)).toEqual([false, false, true]);
  // Resetting the block must give back just what addBlock wrote, its group included.
  expect(added.map(plan => resetBlockContent(plan, 0))).toEqual(added);
  // As earlier versions stored it.
  expect(rests(addBlock(standard, 'station_split', 0, 'red'))).toBe(true);
  // No class in the list has this key.
  expect(rests(addBlock(standard, 'station_split', 0, 'MENTOR'))).toBe(true);
});
