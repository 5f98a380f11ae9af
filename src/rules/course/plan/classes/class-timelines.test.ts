/*
 * Runs whole plans through classTimelines and compares the rows and warnings that come out. Most
 * tests build a plan from a few blocks, then read it back through two helpers: rowsOf gives the
 * rows of one class as short text, problemsOf gives the warnings of all classes as text. The
 * session starts at 10:00 throughout, so the expected clocks follow from adding up the minutes of
 * the blocks before. Warnings are compared in order, class by class, so a change in that order
 * fails tests as well.
 */
import { expect, test } from 'vitest';
import { aLesson } from '../../../../testing/course/lessons.ts';
import { aBlock, aBlockType, aPlan, withTypes } from '../../../../testing/course/plans.ts';
import type { LessonPlan } from '../lesson-plan.ts';
import { everySlot } from '../lessons/lessons-by-slot.ts';
import { addClassBlock } from './class-part-edits.ts';
import { classTimelines, type TimelineOptions, timelineProblems } from './class-timelines.ts';
import type { PlanClass } from './plan-classes.ts';
import type { ClassTimelineRow } from './timeline-rows.ts';

const LESSONS = everySlot(aLesson());
/**
 * An odd length on purpose of the halves: 27 minutes split into 13 and 14, so a mix-up of the two
 * shows in the clocks.
 */
const SPLIT = aBlock('station_split', { duration_min: 27 });
const STORY = aBlock('storytelling');

const timelinesOf = (plan: LessonPlan, options?: TimelineOptions) =>
  classTimelines(plan, LESSONS, options);

/**
 * Puts the key of the class before each warning, so a test sees who is told as well as what.
 */
const problemsOf = (plan: LessonPlan, options?: TimelineOptions) =>
  timelineProblems(timelinesOf(plan, options)).map(
    ({ track, problem }) => `${track}: ${problem.text}`,
  );

/** Every row in short: where, who leads, when. */
function rowsOf(plan: LessonPlan, cls: string, options?: TimelineOptions): string[] {
  // A row that doesn't run has no start, which reads as "null" in this text.
  const short = ({ where, who, start_clock, minutes }: ClassTimelineRow) =>
    `${start_clock} ${minutes} ${who} ${where}`;
  return timelinesOf(plan, options).get(cls)!.map(short);
}

test('during groups every class has its place, its adult and its time', () => {
  const plan = aPlan([aBlock('silent_signal'), SPLIT]);
  expect(rowsOf(plan, 'B1')).toEqual(['10:00 5 T1 Big screen', '10:05 27 T1 Big screen']);
  expect(rowsOf(plan, 'B2')[1]).toBe('10:05 27 T2 Offline corner');
  // The split starts at 10:05 and its first half takes 13 minutes, so the second begins at 10:18.
  // The adult changes tables there: with Intermediate first, then with Advanced.
  expect(rowsOf(plan, 'INT').slice(1)).toEqual(['10:05 13 T3 Card #1A', '10:18 14 SELF Card #1A']);
  expect(rowsOf(plan, 'ADV').slice(1)).toEqual(['10:05 13 SELF Card #1B', '10:18 14 T3 Card #1B']);
  // With two adults this table works alone in the first half. That comes from the row's content: a
  // lead of T3 would have turned into T2, not SELF.
  expect(rowsOf({ ...plan, staff_mode: '2_ADULTS' }, 'INT')[1]).toBe('10:05 13 SELF Card #1A');
  expect(problemsOf(plan)).toEqual([]);
});

test('each class reads what it does from its own lesson', () => {
  const blocks = [
    SPLIT,
    STORY,
    aBlock('tiered_qa'),
    aBlock('learning_game'),
    aBlock('buddy_reading'),
  ];
  // One row per block for this class, so the list below follows the order of the blocks.
  const what = (cls: string) =>
    timelinesOf(aPlan(blocks))
      .get(cls)!
      .map(row => row.what);
  expect(what('B1')).toEqual([
    'New sounds: s, a, t',
    '“The Book on the Road”, 4 pages',
    aLesson().tiered_qa.tiers.LITERAL.question,
    'sat, pin, tap, nap, tin',
    'Little book “Sample book 1”',
  ]);
  expect(what('MENTOR').slice(-3)).toEqual([
    aLesson().tiered_qa.tiers.MORAL.question,
    'stop, star, spoon, speak',
    'Each mentor takes 2 F1 children.',
  ]);
  // F2's card on the big screen asks for the order of the story.
  const lesson = aLesson();
  // The sample lesson gets one more question here; the other tiers stay as they were.
  const SEQUENCE = { question: 'What came first?' };
  const tiered_qa = { ...lesson.tiered_qa, tiers: { ...lesson.tiered_qa.tiers, SEQUENCE } };
  const inOrder = classTimelines(aPlan([aBlock('tiered_qa')]), everySlot({ ...lesson, tiered_qa }));
  expect(inOrder.get('B2')![0]?.what).toBe('What came first?');
  // Without new sounds the big screen begins with the lesson's own tools.
  const revision = classTimelines(aPlan([SPLIT]), everySlot(aLesson({ lesson_id: 'L07' })));
  expect(revision.get('B1')![0]?.what).toBe(
    'Sound buttons: pin, tap, sit, nap · Arm tap: sat, tin',
  );
});

test('a part of its own makes a class late for what everybody does together', () => {
  // The split ends at 10:27 and the handwriting takes the class to 10:37, while the story begins
  // at 10:27 for all: 10 minutes over.
  const late = addClassBlock(aPlan([SPLIT, STORY]), 'B1', 'station_split-1', 'HANDWRITING');
  expect(problemsOf(late)).toEqual([
    'B1: 10 min over: Picture book starts at 10:27 for every class.',
  ]);
  // The key ending in -2 is the second half of the split, so the part comes after both halves. The
  // class would finish at 11:07, ten minutes after the session.
  const end = addClassBlock(aPlan([STORY, SPLIT]), 'INT', 'station_split-1-2', 'HANDWRITING');
  expect(problemsOf(end)).toEqual(['INT: 10 min over: the session ends at 10:57.']);
});

test('while one class has a block to itself the others wait, and nothing clashes', () => {
  // A second split needs its own instance_id, since row keys and the parts that follow them are
  // built on it.
  const later = aBlock('station_split', {
    instance_id: 'station_split-2',
    content: { left_group: 'B2' },
  });
  const game = aBlock('learning_game', { duration_min: 10, only: 'B1' });
  const between = aPlan([SPLIT, game, later, STORY]);
  const startsOf = (cls: string) =>
    timelinesOf(between)
      .get(cls)!
      .map(row => row.start_clock);
  // The game from 10:27 to 10:37 belongs to B1 alone. The others have no row for it, yet their
  // next split still starts at 10:37, and its 28 minutes lead to the story at 11:05.
  expect(startsOf('B1')).toEqual(['10:00', '10:27', '10:37', '11:05']);
  expect(startsOf('B2')).toEqual(['10:00', '10:37', '11:05']);
  expect(startsOf('INT')).toEqual(['10:00', '10:13', '10:37', '10:51', '11:05']);
  expect(problemsOf(between)).toEqual([]);
  // What a class does by itself meanwhile makes it late for nothing.
  expect(problemsOf(addClassBlock(between, 'B2', 'station_split-1', 'HANDWRITING'))).toEqual([]);
  // A split for a single class has no halves to swap: one row takes the full 28 minutes with the
  // adult.
  const ownGroups = aPlan([aBlock('station_split', { only: 'ADV' })]);
  expect(rowsOf(ownGroups, 'ADV')).toEqual(['10:00 28 T3 Card #1B']);
});

test('two classes that want the same adult are both told, with two adults too', () => {
  // B1 holds the adult for all 27 minutes, so it meets Intermediate in the first half and Advanced
  // in the second. Each clash is told from both sides, which makes four warnings.
  const plan = aPlan([SPLIT, STORY], { who: { 'B1:station_split-1': 'T3' } });
  expect(problemsOf(plan)).toEqual([
    'B1: A3 is also with Intermediate 10:00–10:13.',
    'B1: A3 is also with Advanced 10:13–10:27.',
    'INT: A3 is also with Fundamental 1 10:00–10:13.',
    'ADV: A3 is also with Fundamental 1 10:13–10:27.',
  ]);
  // An empty after puts the part first. Its 10 minutes with T2 fall together with the start of
  // Fundamental 2's group, which has the same adult.
  const two = addClassBlock(
    { ...aPlan([SPLIT]), staff_mode: '2_ADULTS' },
    'B1',
    '',
    'EXTRA_PRACTICE',
  );
  expect(problemsOf(two)[0]).toBe('B1: A2 is also with Fundamental 2 10:00–10:10.');
  // Only the second half of Intermediate's row changes hands, and it overlaps with B2, led by T2.
  // Both sides are told, hence two; once B2 counts as empty, neither is.
  const helped = aPlan([SPLIT], { who: { 'INT:station_split-1-2': 'T2' } });
  expect(problemsOf(helped)).toHaveLength(2);
  expect(problemsOf(helped, { empty: ['B2'] })).toEqual([]);
});

test('a class without a lesson in a round takes no adult from the others', () => {
  const later = aBlock('station_split', { content: { left_group: 'B2' } });
  // The null says that the class has no lesson here, unlike a missing entry, which leaves it the
  // week's lesson. lessonOf must be passed, or the row's content would still come from the week.
  const plan = aPlan([later], { lessons: { 'station_split-1@INT': null } });
  expect(problemsOf(plan, { lessonOf: () => aLesson() })).toEqual([]);
});

test('classes that want the big screen at once clash, unless they are taught together', () => {
  // Nobody leads this block, so the warnings below can come from the screen alone and not from a
  // shared adult.
  const type = aBlockType({ scope: 'CLASS', who: 'SELF' });
  const blockTypes = withTypes({}, [type]);
  const drums = aBlock('typed', { type_id: 'bt-1' });
  const classes: PlanClass[] = [
    { key: 'sun', level: 'B1', name: 'Sunrise' },
    { key: 'moon', level: 'B1', name: 'Moon' },
  ];
  expect(problemsOf(aPlan([drums]), { classes, blockTypes })).toEqual([]);
  // The same block clashes once the levels differ; two classes of level B1 count as taught
  // together.
  const mixed = [classes[0]!, { ...classes[1]!, level: 'B2' as const }];
  expect(problemsOf(aPlan([drums]), { classes: mixed, blockTypes })).toEqual([
    'sun: The big screen is also with Moon 10:00–10:05.',
    'moon: The big screen is also with Sunrise 10:00–10:05.',
  ]);
});

test('classes taught together are warned when the plan gives them different lessons', () => {
  const classes: PlanClass[] = ['Sunrise', 'Moon', 'Star'].map(name => ({
    key: name,
    level: 'B1',
    name,
  }));
  // Only Moon departs from the week's lesson. The pack below matters: without it the other classes
  // would have no lesson reference to compare with L09.
  const lessons = { 'station_split-1@Moon': { pack: 'SEASON_A', lesson: 'L09' } } as const;
  const plan = aPlan([SPLIT], { lessons });
  const shown = "The big screen shows Sunrise's lesson.";
  // Each class is told of one partner with a different lesson. Sunrise and Star agree with each
  // other, so both name Moon, and Moon names Sunrise, the first that differs.
  expect(problemsOf(plan, { classes, pack: 'SEASON_A' })).toEqual(
    ['Sunrise: Sunrise and Moon', 'Moon: Moon and Sunrise', 'Star: Star and Moon'].map(pair => {
      const [cls, names] = pair.split(': ');
      return `${cls}: Two classes at the big screen have different lessons (${names}). ${shown}`;
    }),
  );
});

test('two classes at one table are warned once of different lessons', () => {
  // At this level the split gives each class two rows, yet the warning comes once per class.
  const classes: PlanClass[] = ['Sunrise', 'Moon'].map(name => ({ key: name, level: 'INT', name }));
  const lessons = { 'station_split-1@Moon': { pack: 'SEASON_A', lesson: 'L09' } } as const;
  const problems = problemsOf(aPlan([SPLIT], { lessons }), { classes, pack: 'SEASON_A' });
  const told = "The prompts and the cards to print are for Sunrise's lesson.";
  expect(problems).toEqual([
    `Sunrise: Two classes at the tables have different lessons (Sunrise and Moon). ${told}`,
    `Moon: Two classes at the tables have different lessons (Moon and Sunrise). ${told}`,
  ]);
});

test('a lesson that the plan gives a class is the one its row tells of', () => {
  const other = aLesson({
    lesson_id: 'L09',
    minibooks: { ...aLesson().minibooks, B1: { ...aLesson().minibooks.B1, title: 'Nine' } },
  });
  const plan = aPlan([aBlock('buddy_reading')], {
    lessons: {
      'buddy_reading-1@B1': { pack: 'SEASON_A', lesson: 'L09' },
      'buddy_reading-1@B2': null,
    },
  });
  // The lookup answers with the same lesson whatever it is asked, so only a class with a choice in
  // the plan can show it.
  const timelines = timelinesOf(plan, { lessonOf: () => other, pack: 'SEASON_A' });
  const rowOf = (cls: string) => timelines.get(cls)![0]!;
  expect(rowOf('B1')).toMatchObject({
    what: 'Little book “Nine”',
    from_lesson: 'L09',
    lesson_set: true,
  });
  // With a null choice the row keeps its general text and names no lesson.
  expect(rowOf('B2')).toMatchObject({ what: 'Little book', from_lesson: null, lesson: null });
  expect(rowOf('INT')).toMatchObject({
    lesson: { pack: 'SEASON_A', lesson: 'L01' },
    lesson_set: false,
  });
});

test('a block that is off takes no time and no adult', () => {
  const off = aBlock('station_split', { enabled: false, instance_id: 'station_split-2' });
  // If the switched-off block counted, its 28 minutes would push the second one back, and T2 would
  // be wanted by B1 and B2 at once.
  const plan = aPlan([off, SPLIT], { who: { 'B1:station_split-2': 'T2' } });
  expect(rowsOf(plan, 'B1')).toEqual(['null 28 T2 Big screen', '10:00 27 T1 Big screen']);
  expect(problemsOf(plan)).toEqual([]);
});

test('groups that the club made one for everybody are one row in every class', () => {
  // The type turns two halves into one row, so Intermediate gets all 27 minutes. Its T3 becomes T2
  // because the plan has two adults.
  const blockTypes = withTypes({ station_split: { scope: 'EVERY', place: 'AWAY', who: 'T3' } });
  const plan = aPlan([SPLIT], { staff_mode: '2_ADULTS' });
  const row = timelinesOf(plan, { blockTypes }).get('INT')!;
  expect(row).toHaveLength(1);
  expect(row[0]).toMatchObject({
    whole: true,
    half: null,
    minutes: 27,
    on_screen: false,
    where: 'Away from the screen',
    who: 'T2',
  });
});
