/*
 * Checks what the rows of a class say and what the builder's choices do to a plan: leads, books,
 * lessons, games and warm-up cards. Most tests start from one opened plan for week 4, make an
 * edit, then compute the timelines again and read the row by its key. Others set up a day of their
 * own, because they need changed block types. Several go there and back, to show that choosing the
 * usual value again leaves nothing stored.
 */
import { expect, test } from 'vitest';
import { aChild, aClass } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aPlanDay } from '../../../testing/course/plan-days.ts';
import { aBlock, aBlockType, aPlan, withTypes } from '../../../testing/course/plans.ts';
import { aStoryPack } from '../../../testing/stories/stories.ts';
import { applyBlockTypes } from '../../course/plan/block-types/block-type-effects.ts';
import { blockTypeOf } from '../../course/plan/block-types/block-types.ts';
import { BUILTIN_BLOCK_TYPES } from '../../course/plan/block-types/builtin-block-types.ts';
import { classTimelines } from '../../course/plan/classes/class-timelines.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import type { LessonRef } from '../../course/plan/lessons/block-lessons.ts';
import { setBlockContent } from '../../course/plan/plan-edits.ts';
import { setBlockLesson } from '../../course/plan/plan-lesson-edits.ts';
import { fieldBook } from '../../course/story/story-sequence.ts';
import { withPickedBook } from './book-choice.ts';
import {
  chooseLead,
  isAfterPictureBook,
  isOfLibraryBook,
  rowLessons,
  rowSubLine,
} from './class-row.ts';
import { classSummaries, selectedClass } from './class-summaries.ts';
import { gameChoice } from './game-choice.ts';
import { chooseLesson } from './lesson-choices.ts';
import { mainCellValue, setMainCellValue } from './main-cell.ts';
import { openedPlan } from './settled-plan.ts';

/**
 * Two teams still give four classes: a level without a team becomes a class whose key is the
 * level, so the order is class-1, B2, boats, ADV.
 */
const teams = [aClass(), aClass({ team_id: 'boats', name: 'Boats', level: 'INT' })];
const day = aPlanDay(sessionOfWeek(4), { teams });
/**
 * The tests share this plan as their baseline. An edit that changed it in place, instead of
 * returning a new plan, would spoil the tests after it.
 */
const { plan } = openedPlan(day, []);
const sunrise = day.classes[0]!;
/**
 * The timelines are computed anew for the plan passed in, so that a row shows the effect of an
 * edit. The key must exist in the plan: nothing here catches a missing row.
 */
const rowOf = (of: LessonPlan, key: string) =>
  classTimelines(of, day.lessons, day.options)
    .get(sunrise.key)!
    .find(row => row.key === key)!;

const subLineOfStory = (of: LessonPlan) =>
  rowSubLine(day, of, rowOf(of, 'storytelling-1'), () => null);

test('until somebody picks a class, the plan opens on the first that has children', () => {
  // Only boats has children, although class-1 comes first, so a fallback that ignored the counts
  // would fail here. The last line shows that a picked class wins even with no children.
  const summaries = day.classes.map(cls => ({ cls, kids: cls.key === 'boats' ? 4 : 0 }));
  expect(selectedClass(summaries, null)?.key).toBe('boats');
  expect(selectedClass(summaries, 'deleted')?.key).toBe('boats');
  expect(selectedClass(summaries, 'class-1')?.key).toBe('class-1');
});

test.each([
  ['boats', 'boats'],
  ['INT', 'boats'],
  ['deleted', 'class-1'],
  [null, 'class-1'],
  ['ALL', undefined],
])('the remembered class %s is %s', (choice, key) => {
  // With no children anywhere, an unknown or missing choice falls through to the first class. INT
  // matches no key and is then found as the level of boats; ALL gives null, which reads as
  // undefined here.
  const summaries = day.classes.map(cls => ({ cls, kids: 0 }));
  expect(selectedClass(summaries, choice)?.key).toBe(key);
});

test('a class counts its active children; those of a deleted class count for their level', () => {
  // The inactive child is not counted, so class-1 has 1. The key of the third child names no class
  // of the day, so the child's own level, B2, gets the count.
  const children = [
    aChild({ team_id: 'class-1' }),
    aChild({ team_id: 'class-1', active: false }),
    aChild({ team_id: 'deleted', current_group: 'UGO_A2' }),
  ];
  const timelines = classTimelines(plan, day.lessons, day.options);
  const summaries = classSummaries(day, plan, timelines, children);
  expect(summaries.map(({ cls, kids }) => [cls.key, kids])).toEqual([
    ['class-1', 1],
    ['B2', 1],
    ['boats', 0],
    ['ADV', 0],
  ]);
  // Sounds are listed for B1 and B2 alone. A lesson there without new sounds would still give the
  // text “Review”, so the line is not empty.
  expect(summaries.map(({ sounds }) => sounds !== '')).toEqual([true, true, false, false]);
});

test('the story questions follow the book that is picked', () => {
  const request = { instance_id: 'storytelling-1', mode: 'LESSON', picked: null } as const;
  const book = aStoryPack({ title: 'The Drum' });
  // Null stands for a book that the device lacks. Passing undefined would bring in the default
  // book, so this helper can't show the state in which books are still being read.
  const subLine = (of: LessonPlan, key: string, found: typeof book | null = book) =>
    rowSubLine(day, of, rowOf(of, key), () => found);

  const ofLibrary = withPickedBook(
    plan,
    request,
    { src: 'LIBRARY', story_id: 's' },
    sunrise.key,
    day,
  );
  // The questions hold no book themselves: they find it through the story block before them.
  expect(subLine(ofLibrary, 'tiered_qa-1')).toBe('From “The Drum”');
  for (const key of ['storytelling-1', 'tiered_qa-1']) {
    expect(subLine(ofLibrary, key, null)).toContain('not on this device');
    expect([plan, ofLibrary].map(of => isOfLibraryBook(day, of, rowOf(of, key)))).toEqual([
      false,
      true,
    ]);
  }
  // The same book gives two lines: no review is stored, so the story row says that it is not
  // approved, while the questions row names its title without asking about approval.
  expect(subLine(ofLibrary, 'storytelling-1')).toContain('not approved for class');

  const lesson = { pack: 'SEASON_B', lesson: 'L05' } as const;
  const title = day.options.lessonOf(lesson.pack, lesson.lesson)!.tiered_qa.story_title;
  // It starts from the plan with the library book, so the lesson's story has to replace that pick
  // and not merely fill an empty field.
  const ofLesson = withPickedBook(ofLibrary, request, { src: 'LESSON', lesson }, sunrise.key, day);
  expect(subLine(ofLesson, 'storytelling-1')).toContain(title);
  expect(subLine(ofLesson, 'tiered_qa-1')).toBe(`From “${title}”`);
});

test('a book picked on any tab is everybody’s, and says nothing about the classes’ sounds', () => {
  const request = { instance_id: 'storytelling-1', mode: 'LESSON', picked: null } as const;
  const lesson = { pack: 'SEASON_C', lesson: 'L09' } as const;
  const picked = withPickedBook(plan, request, { src: 'LESSON', lesson }, 'boats', day);
  // Keeps the entries of the story and its questions; the lessons of the group split lie in the
  // same record and must not follow the pick.
  const ofStory = Object.entries(picked.lessons!).filter(([key]) => /^(story|tiered)/.test(key));
  expect(ofStory.map(([key]) => key)).toEqual(
    expect.arrayContaining(['storytelling-1@boats', 'storytelling-1@class-1', 'tiered_qa-1']),
  );
  expect(ofStory.map(([, ref]) => ref)).toEqual(ofStory.map(() => lesson));
  // The plan counts as taught in week 4. In week 5 the groups of boats still come to L05 of their
  // own season: the story from L09 of another season has not moved them on.
  const taught = sessionOfWeek(4, {}, { club_plan: picked });
  const next = openedPlan(aPlanDay(sessionOfWeek(5), { teams, earlier: [taught] }), []).plan;
  expect(next.lessons?.['station_split-1@boats']).toMatchObject({
    pack: 'SEASON_A',
    lesson: 'L05',
  });

  // The other way round: a class that repeats an earlier lesson in its groups keeps the same story
  // line.
  const behind = { pack: 'SEASON_A', lesson: 'L02' } as const;
  const repeated = setBlockLesson(plan, `station_split-1@${sunrise.key}`, behind);
  expect(subLineOfStory(repeated)).toBe(subLineOfStory(plan));
});

test('chosen back, a lesson and a story follow again what comes before that day', () => {
  const groups = plan.blocks.find(({ instance_id }) => instance_id === 'station_split-1')!;
  const request = { instance_id: 'storytelling-1', mode: 'LESSON', picked: null } as const;
  const usual = plan.lessons!['station_split-1@class-1']!;
  const choose = (of: LessonPlan, lesson: LessonRef, story: LessonRef) => {
    const taught = chooseLesson(of, groups, sunrise, lesson, day);
    return withPickedBook(taught, request, { src: 'LESSON', lesson: story }, sunrise.key, day);
  };
  const other = { pack: 'SEASON_C', lesson: 'L09' } as const;
  const changed = choose(plan, other, other);
  expect(changed.lessons).toMatchObject({
    'station_split-1@class-1': other,
    'storytelling-1@class-1': other,
  });
  // The usual lesson was read from the untouched plan, and the story is the one that the day holds
  // as next. Both picks are then the defaults again.
  const back = choose(changed, usual, day.nextStory!.lesson);
  // Matched this way round, the plan that was changed back may hold fewer entries than the first
  // one, but none that differs from it.
  expect(plan.lessons).toMatchObject(back.lessons!);
});

test('the book field of a club’s own type takes a library book, or follows the lesson again', () => {
  const config = withTypes({}, [aBlockType({ main: { kind: 'BOOK', label: 'Book' } })]);
  const own = aPlanDay(null, { config });
  const typed = aPlan([aBlock('typed', { type_id: 'bt-1' })]);
  const request = { instance_id: 'typed-1', mode: 'FOLLOW', picked: null } as const;
  const book = { src: 'LIBRARY', story_id: 's' } as const;
  const chosen = withPickedBook(typed, request, book, 'B1', own);
  expect(fieldBook(config, chosen.blocks[0]!)).toEqual(book);
  // Null takes the pick out again, and the blocks equal those from before it.
  expect(withPickedBook(chosen, request, null, 'B1', own).blocks).toEqual(typed.blocks);
});

test('a book told in a block of the club’s own is judged like a picture book, and asked about', () => {
  const type = aBlockType({ main: { kind: 'BOOK', label: 'Book' }, screen: 'BOOK' });
  const own = aPlanDay(sessionOfWeek(4), { teams, config: withTypes({}, [type]) });
  const main = { src: 'LIBRARY', story_id: 's' } as const;
  const told = aBlock('typed', { type_id: 'bt-1', values: { main } });
  // The order matters: the questions look back for the nearest story block, which here is the
  // typed one.
  const ofBook = aPlan([told, aBlock('tiered_qa')]);
  const rows = classTimelines(ofBook, own.lessons, own.options).get(sunrise.key)!;
  const book = aStoryPack({ title: 'The Drum' });
  expect(rows.map(row => rowSubLine(own, ofBook, row, () => book))).toEqual([
    expect.stringContaining('not approved for class'),
    'From “The Drum”',
  ]);
  // Had another questions block stood between the two, the nearest one before would be questions
  // and the answer false.
  expect(isAfterPictureBook(own, ofBook, rows, rows[1]!)).toBe(true);
});

test('groups that stay together show the lesson that they have', () => {
  const config = withTypes({ station_split: { scope: 'EVERY' } });
  const together = aPlanDay(sessionOfWeek(4), { teams, config });
  const planned = openedPlan(together, []).plan;
  const rows = classTimelines(planned, together.lessons, together.options).get('boats')!;
  const groups = rows.find(({ block_index }) => block_index === 1)!;
  const { WHOLE } = rowLessons(together, planned.blocks[1]!, groups);
  // The row belongs to an INT class, yet its one lesson is that of B1. With toBe it must be the
  // day's own script object, not an equal copy.
  expect(WHOLE).toBe(together.lessons.B1);
});

test('the usual teacher is not stored, unless the level was given another', () => {
  const lead = (of: LessonPlan, who: 'T1' | 'T2') =>
    chooseLead(of, sunrise, rowOf(of, 'tiered_qa-1'), who);
  // T1 is the usual teacher of this row, so going from T2 back to T1 clears the entry and leaves
  // no record of leads at all.
  expect(lead(lead(plan, 'T2'), 'T1').who).toBeUndefined();
  // Here clearing would not be enough: the entry for level B1 would then put T3 on the row. So T1
  // is stored for the class, although it is the usual lead.
  const ofLevel = { ...plan, who: { 'B1:tiered_qa-1': 'T3' } } as const;
  expect(rowOf(lead(ofLevel, 'T1'), 'tiered_qa-1').who).toBe('T1');
});

test('a game that the lesson can’t play is not offered', () => {
  const row = rowOf(plan, 'learning_game-1');
  const at = plan.blocks.findIndex(({ block_type }) => block_type === 'learning_game');
  // The game is written straight into the block, as an older choice could have been. It is missing
  // from the list, and the lesson's own game is played in its place.
  const block = setBlockContent(plan, at, { game: 'REAL_OR_ALIEN' }).blocks[at]!;
  const { own, games, played } = gameChoice(day, block, row);
  expect(games).not.toContain('REAL_OR_ALIEN');
  expect(played).toBe(own);
});

test('a warm-up that starts with the lesson’s cards shows them, and can have the review mix', () => {
  // The order of the options counts: the review mix is first, the lesson's cards second. The empty
  // defaults only cover a type without options.
  const [mix = '', own = ''] = BUILTIN_BLOCK_TYPES.silent_signal.main.options ?? [];
  const { main } = BUILTIN_BLOCK_TYPES.silent_signal;
  const config = withTypes({ silent_signal: { main: { ...main, value: own } } });
  const type = blockTypeOf(config, plan.blocks[0]!);
  // Nothing is stored in the block yet, so the value comes from the changed type.
  expect(mainCellValue(type, plan.blocks[0]!)).toBe(own);
  const mixed = setMainCellValue(plan, 0, type, mix);
  expect(mainCellValue(type, mixed.blocks[0]!)).toBe(mix);
  expect(applyBlockTypes(config, mixed.blocks)[0]?.content?.spiral).toBe(true);
  // Under this type the lesson's cards are the default, so choosing them removes what the mix had
  // stored.
  expect(setMainCellValue(mixed, 0, type, own).blocks).toEqual(plan.blocks);
});

test('the warm-up stores its cards only when they are not the usual ones', () => {
  const type = BUILTIN_BLOCK_TYPES.silent_signal;
  // The built-in type has the review mix as its default, so here it is the lesson's cards that get
  // stored and the mix that clears them.
  const own = setMainCellValue(plan, 0, type, 'This lesson’s cards');
  expect(mainCellValue(type, own.blocks[0]!)).toBe('This lesson’s cards');
  expect(setMainCellValue(own, 0, type, 'Review mix (3 + 2 + 1)').blocks).toEqual(plan.blocks);
  // For the block at index 1 the same call changes nothing and returns the very same plan.
  expect(setMainCellValue(plan, 1, type, 'This lesson’s cards')).toBe(plan);
});
