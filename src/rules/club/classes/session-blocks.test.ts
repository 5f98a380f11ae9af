import { expect, test } from 'vitest';
import { SAMPLE_LESSON } from '../../../content/sample-lesson.ts';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { aClass, aClub, aSession } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aLesson } from '../../../testing/course/lessons.ts';
import { aPlanDay } from '../../../testing/course/plan-days.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { screenOf } from '../../course/lesson/lesson-script.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import type { LessonsBySlot } from '../../course/plan/lessons/lessons-by-slot.ts';
import { addBlock, moveBlock, resetBlockContent } from '../../course/plan/plan-edits.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { planClasses } from './band-rows.ts';
import { hasNoLesson } from './group-rounds.ts';
import { lessonsOfBlock, taughtPlanOf } from './session-blocks.ts';
import { withSessionLessons } from './session-lessons.ts';

const lesson = (id: 'L04' | 'L05') => ({ pack: 'SEASON_A', lesson: id }) as const;

test.each([
  ['has both rounds', {}, 'L04 L04'],
  ['has "No lesson" in the first round', { 1: null }, 'L05 L04'],
  ['has "No lesson" in the second round', { 2: null }, 'L04 L05'],
  ['has "No lesson" all day', { 1: null, 2: null }, 'L05 L05'],
  ['has "No lesson" all day, nor has the other', { 1: null, 2: null, other: null }, '– –'],
])('the big screen teaches a level whose first class %s', (_, changes, taughtIds) => {
  const rounds = [1, 2].map(n => ({ ...aBlock('station_split'), instance_id: `split-${n}` }));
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
  const shown = rounds.map(round =>
    hasNoLesson(taught, round) ? '–' : lessonsOfBlock(taught, round).B1?.lesson_id,
  );
  expect(shown.join(' ')).toBe(taughtIds);
});

test.each([
  ['groups', 'L05', true, 'L05 L05'],
  ['"No lesson"', null, true, 'L04 L04'],
  ['stories alone', 'L05', false, 'L04 L04'],
] as const)('on a day of %s a class plays with words that it can read', (_, id, enabled, words) => {
  const lessonsOf = (taken: 'L04' | 'L05' | null) => ({ 'split@red': taken && lesson(taken) });
  const split = aBlock('station_split', { instance_id: 'split' });
  const last = sessionOfWeek(4, {}, { club_plan: aPlan([split], { lessons: lessonsOf('L04') }) });
  const ofRed = aBlock('learning_game', { instance_id: 'own', only: 'red' });
  const games = [aBlock('learning_game'), ofRed];
  const blocks = [{ ...split, enabled }, aBlock('storytelling'), ...games];
  const classes = [{ key: 'red', level: 'B1' }] as const;
  const facts = { config: null, sessions: [last] };
  const today = sessionOfWeek(5);
  const plan = withSessionLessons(aPlan(blocks, { lessons: lessonsOf(id) }), facts, classes, today);
  const session = { ...today, club_plan: plan };
  const taught = taughtPlanOf(
    { ...facts, seasons: seasonRegistry, session, classes, plan, today: today.session_date },
    aLesson(),
  );
  const played = games.map(game => lessonsOfBlock(taught, game).B1?.lesson_id);
  expect(played.join(' ')).toBe(words);
});

test.each([
  ['before the groups', 0, ['L02 L02 L02', 'L03 L03 L03', 'L11 L11 L11', 'L12 L12 L12']],
  ['between them', 2, ['L03 L02 L03', 'L04 L03 L04', 'L11 L11 L11', 'L12 L12 L12']],
  ['after them', 4, ['L03 L03 L03', 'L04 L04 L04', 'L11 L11 L11', 'L12 L12 L12']],
])('a game %s has the words that each class was taught by then', (_, place, words) => {
  const teams = (['B1', 'B2', 'INT'] as const).map(level => aClass({ team_id: level, level }));
  const classes = planClasses(teams);
  const preset = planFromPreset('club_standard_120', null);
  const played: string[] = [];
  const sessions: ClassSession[] = [];
  for (let week = 2; week <= 13; week++) {
    const facts = { config: null, sessions };
    const day = sessionOfWeek(week);
    const usual = withSessionLessons(preset, facts, classes, day);
    const moved = moveBlock(usual, 5, place);
    const plan = withSessionLessons(moved, facts, classes, day);
    const session = { ...day, club_plan: plan };
    const taught = taughtPlanOf(
      { ...facts, seasons: seasonRegistry, session, classes, plan, today: day.session_date },
      aLesson(),
    );
    const game = plan.blocks[place]!;
    const shown = lessonsOfBlock(taught, game);
    const planner = aPlanDay(session, { earlier: sessions, teams });
    const ids = (lessons: LessonsBySlot) =>
      (['B1', 'B2', 'INT'] as const).map(level => lessons[level]?.lesson_id).join(' ');
    expect(ids(planner.options.readable(game))).toBe(ids(shown));
    expect(shown.WHOLE?.lesson_id).toBe(plan.lessons?.['learning_game-1']?.lesson);
    played.push(ids(shown));
    sessions.push(session);
  }
  expect([1, 2, 9, 10].map(i => played[i])).toEqual(words);
  expect(played[11]).toBe('L01 L01 L01');
});

test('before the course starts the planned picture book is told, and the groups have the sample lesson', () => {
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
      return screenOf((type === 'station_split' ? B1 : WHOLE)!, 'P2')!.big_screen_ui.story?.title;
    });
  };
  const [sample, story] = ['The Book on the Road', 'Shift, Shift, Shift!'];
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
  const rests = (plan: LessonPlan) => hasNoLesson({ config: null, plan, classes }, plan.blocks[0]!);
  const standard = planFromPreset('club_standard_120', null);
  const added = classes.map(({ key, level }) =>
    addBlock(standard, 'station_split', 0, key, undefined, level),
  );
  expect(added.map(({ blocks }) => blocks[0]!.content?.left_group)).toEqual(['B1', 'B2', 'B2']);
  expect(added.map(rests)).toEqual([false, false, true]);
  expect(added.map(plan => resetBlockContent(plan, 0))).toEqual(added);
  // As earlier versions stored it.
  expect(rests(addBlock(standard, 'station_split', 0, 'red'))).toBe(true);
  expect(rests(addBlock(standard, 'station_split', 0, 'MENTOR'))).toBe(true);
});
