/*
 * Checks which lesson a class has in a session and how the entries of a plan are kept. The first
 * tests follow the order of decision: an entry for the class, then one for its level, then what
 * was last taught, then the calendar or a given lesson. Others run series of sessions to see which
 * days move a class on. The last ones fill in, copy, drop and check entries, whose keys are a
 * block's id, alone or with '@' and a class or level. Lessons are written as short codes, 'A L05'
 * for lesson L05 of SEASON_A.
 */
import { expect, test } from 'vitest';
import { saturdayOf } from '../../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../../testing/course/plans.ts';
import { LESSON_IDS } from '../../../model/lesson-ids.ts';
import type { LessonPlan, PlanLessons, PlannedLesson } from '../lesson-plan.ts';
import { presetBlocks } from '../session-presets.ts';
import {
  classLessonForSession,
  classLessonForWeek,
  classLessonsByTrack,
  type LessonRef,
  lessonRefOfBlock,
  nextLessonAfterLast,
  suggestedLesson,
} from './block-lessons.ts';
import {
  checkPlanLessons,
  copyBlockLessons,
  dropBlockLessons,
  missingLessonEntries,
} from './lesson-entries.ts';

const SPLIT = aBlock('station_split');
const STORY = aBlock('storytelling');
const QUESTIONS = aBlock('tiered_qa');

/**
 * The cast lets any code through, so a mistyped one fails later, in the comparison.
 */
function lesson(code: string): LessonRef {
  const [pack, id] = code.split(' ');
  return { pack: `SEASON_${pack}`, lesson: id } as LessonRef;
}

/**
 * Null and undefined pass through unchanged, so a test can still tell "no lesson" from a missing
 * entry.
 */
const codeOf = (ref: LessonRef | null | undefined) => ref && `${ref.pack.slice(-1)} ${ref.lesson}`;

function planOf(lessons: PlanLessons, blocks = [SPLIT, STORY, QUESTIONS]): LessonPlan {
  return aPlan(blocks, { lessons });
}

/**
 * Without lessons the session has no plan at all, which differs from a plan with no entries.
 */
const sessionOn = (session_date: string, week_number: number, lessons?: PlanLessons) => ({
  session_date,
  week_number,
  ...(lessons && { club_plan: planOf(lessons) }),
});

test('a class’s lesson comes from the plan, else from the last one taught, else the calendar', () => {
  const last = sessionOn('2026-01-10', 2, { 'station_split-1@B1': lesson('A L05') });
  const today = sessionOn('2026-01-17', 3, { 'station_split-1@INT': lesson('A L09') });
  const byTrack = classLessonsByTrack({
    config: null,
    sessions: [last, today],
    classes: [],
    week: 3,
    pack: 'SEASON_A',
    session: today,
  });
  // In the order B1, B2, INT, ADV: B1 goes on from L05 to L06, INT has its own entry for today,
  // and B2 and ADV have neither, so week 3 gives them L03.
  expect(Object.values(byTrack).map(codeOf)).toEqual(['A L06', 'A L03', 'A L09', 'A L03']);
});

test.each([
  ['A L04', 'A L03', 'A L02'],
  ['B L01', 'A L12', 'A L12'],
  ['A L01', 'C L12', 'C L12'],
  // A story of another season does not move the class there.
  ['B L10', 'B L09', 'C L01'],
])('the next lesson is %s after %s, with the story of %s', (next, group, story) => {
  const last = sessionOn('2026-01-10', 1, {
    'station_split-1@B1': lesson(group),
    'storytelling-1': lesson(story),
  });
  // A week earlier the class was at C L11. If that day counted instead of the last one, the answer
  // would be C L12.
  const earlier = sessionOn('2026-01-03', 1, { 'station_split-1@B1': lesson('C L11') });
  // The lesson to fall back on is null, so a right answer can only come from the sessions. After C
  // L12 the course starts again at A L01.
  expect(codeOf(nextLessonAfterLast([earlier, last], 'B1', 'B1', '2026-01-17', null))).toBe(next);
});

test.each([
  ['A L12', 'B L01', 'B L02'],
  // An old lesson taken again moves nobody back.
  ['C L05', 'A L03', 'C L06'],
])('after %s and %s on one day the next lesson is %s', (first, second, next) => {
  // Two rounds need two ids, as the entries are found by them.
  const rounds = [SPLIT, aBlock('station_split', { instance_id: 'station_split-2' })];
  const lessons = {
    'station_split-1@B1': lesson(first),
    'station_split-2@B1': lesson(second),
  };
  const last = { ...sessionOn('2026-01-10', 1), club_plan: planOf(lessons, rounds) };
  // Within one day the lesson further on in the course counts, whichever round it was in: C L05
  // with A L03 gives C L06.
  expect(codeOf(nextLessonAfterLast([last], 'B1', 'B1', '2026-01-17', null))).toBe(next);
});

test('a class’s own entry decides before its level’s, even when it says "no lesson"', () => {
  const plan = planOf({
    'station_split-1@sunrise': lesson('A L03'),
    'station_split-1@moon': null,
    'station_split-1@B1': lesson('A L05'),
    'storytelling-1': lesson('A L07'),
  });
  const ofSplit = (key: string) => lessonRefOfBlock(plan, SPLIT, key, 'B1');
  expect(codeOf(ofSplit('sunrise'))).toBe('A L03');
  // Null is an answer of its own, so the search stops before the level's A L05.
  expect(ofSplit('moon')).toBeNull();
  expect(codeOf(ofSplit('star'))).toBe('A L05');
  // The story's entry has no class in its key and holds for a class of any level.
  expect(codeOf(lessonRefOfBlock(plan, STORY, 'star', 'ADV'))).toBe('A L07');
  // Undefined, not null: a warm-up has no lesson that could be chosen or refused.
  expect(lessonRefOfBlock(plan, aBlock('silent_signal'), 'star', 'B1')).toBeUndefined();
});

test('a block from a file may be called anything without finding a lesson', () => {
  // Each plain object inherits a property called 'constructor', so a careless lookup would find a
  // function where no entry was made.
  const questions = aBlock('tiered_qa', { instance_id: 'constructor' });
  expect(lessonRefOfBlock(planOf({}, [questions]), questions, 'B1', 'B1')).toBeUndefined();
});

test('a day of stories alone, or without a lesson for the class, leaves it where it was', () => {
  const groups = sessionOn('2026-01-03', 1, { 'station_split-1@B1': lesson('A L03') });
  const stories = sessionOn('2026-01-10', 2, { 'storytelling-1': lesson('A L09') });
  const none = sessionOn('2026-01-17', 3, {
    'station_split-1@B1': null,
    'storytelling-1': lesson('A L10'),
  });
  const next = (...sessions: Parameters<typeof nextLessonAfterLast>[0]) =>
    codeOf(nextLessonAfterLast(sessions, 'B1', 'B1', '2026-01-24', lesson('A L05')));
  // Neither the story's L09 nor the L10 beside B1's null counts, so L03 from the first day is
  // followed by L04.
  expect(next(groups, stories, none)).toBe('A L04');
  // With nothing taught in groups, the given lesson comes back as it is, not the one after it.
  expect(next(stories)).toBe('A L05');
  expect(next(none)).toBe('A L05');
});

test.each([
  ['repeated a lesson', [SPLIT], lesson('A L02'), 'A L03'],
  ['had "No lesson"', [SPLIT], null, 'A L04'],
  ['had no groups', [], null, 'A L04'],
])('a class that %s goes on from there, whatever it did alone', (_, groups, taken, next) => {
  // Two weeks before the session the class was at L03; the day between them is what changes from
  // row to row.
  const before = sessionOn('2026-01-10', 2, { 'station_split-1@sunrise': lesson('A L03') });
  const session = sessionOn('2026-01-24', 4);
  const cls = { key: 'sunrise', level: 'B1' } as const;
  // None of these blocks moves a class on, even when held for that class alone. If one did, its
  // L09 would lead to L10.
  for (const type of ['storytelling', 'tiered_qa', 'learning_game', 'fold_and_bookbank'] as const) {
    const alone = aBlock(type, { instance_id: 'alone', only: 'sunrise' });
    const lessons = { 'station_split-1@sunrise': taken, alone: lesson('A L09') };
    // Between days the latest one counts, even if it goes back: L02 after L03 leads to L03 again.
    const last = { ...sessionOn('2026-01-17', 3), club_plan: planOf(lessons, [...groups, alone]) };
    const of = { config: null, sessions: [before, last], session, cls, pack: 'SEASON_A' } as const;
    // The type stands in the comparison so that a failure tells which block it was.
    expect([type, codeOf(suggestedLesson(of))]).toEqual([type, next]);
  }
});

test.each([
  ['held', true, 'A L02'],
  ['hidden', false, 'A L01'],
])('beside a card of the club’s own, the lesson of the first day is %s', (_, enabled, next) => {
  const preset = presetBlocks('week1_baseline');
  const blocks = [...preset, { ...aBlock('custom_card'), instance_id: 'custom_card-3' }];
  // The card to switch is the last one of the preset. The club's own card now stands behind it, so
  // it is no longer the last of the plan.
  const lessonCard = blocks[preset.length - 1]!;
  blocks[preset.length - 1] = { ...lessonCard, enabled };
  // No entries are given here, so the lesson of that day has to be known from the preset and its
  // blocks.
  const club_plan = aPlan(blocks, { preset_id: 'week1_baseline' });
  // However many weeks later.
  const sessions = [{ ...sessionOn('2026-01-10', 1), club_plan }, sessionOn('2026-01-31', 4)];
  const cls = { key: 'sunrise', level: 'B1' } as const;
  const of = { config: null, sessions, session: sessions[1]!, cls, pack: 'SEASON_A' } as const;
  expect(codeOf(suggestedLesson(of))).toBe(next);
});

test('twice through the whole course a class stays at no lesson and leaves none out', () => {
  const course = ['A', 'B', 'C'].flatMap(pack => LESSON_IDS.map(id => `${pack} ${id}`));
  const sessions: ReturnType<typeof sessionOn>[] = [];
  for (const [i, code] of [...course, ...course].entries()) {
    const date = saturdayOf(i + 1);
    // The first round has no sessions and starts from the given A L01. From then on each answer
    // rests on the sessions added so far.
    const next = nextLessonAfterLast(sessions, 'moon', 'B1', date, lesson('A L01'))!;
    expect(codeOf(next)).toBe(code);
    // Marked as a suggestion that nobody picked by hand; once its session is past it must count as
    // taken all the same.
    const suggested = { ...next, suggested: true as const };
    // In the second pass the sessions already hold the whole course, and those old entries must
    // not hold the class at C L12.
    sessions.push(sessionOn(date, i + 1, { 'station_split-1@moon': suggested }));
  }
});

test.each([
  ['without one for the class', planOf({ 'station_split-1@sunrise': null })],
  [
    'of tests and a story',
    planOf({ 'station_split-1@sunrise': lesson('A L02'), 'storytelling-1': lesson('A L02') }, [
      { ...SPLIT, enabled: false },
      STORY,
    ]),
  ],
])('the first day’s lesson is followed by the second, also after a day %s', (_, club_plan) => {
  // This day has no entry for any class, yet it has to count as the first lesson.
  const firstDay = {
    ...sessionOn('2026-01-10', 1),
    club_plan: aPlan(presetBlocks('week1_baseline'), { preset_id: 'week1_baseline' }),
  };
  // In the second row the groups are switched off. Their L02 was not taken, nor does the story's
  // L02 count, or the answer would be L03.
  const none = { ...sessionOn('2026-01-17', 2), club_plan };
  const session = sessionOn('2026-01-24', 3);
  const planned = sessionOn('2026-01-24', 3, { 'station_split-1@sunrise': lesson('A L02') });
  const lessonOn = (day: typeof session, key: string) => {
    const cls = { key, level: 'B1' } as const;
    const sessions = [firstDay, none, day];
    const of = { config: null, sessions, session: day, cls, pack: 'SEASON_A' } as const;
    return codeOf(classLessonForSession(of));
  };
  expect(lessonOn(session, 'sunrise')).toBe('A L02');
  // This class has no entry in the day's plan, nor has its level, so its lesson follows from the
  // first day.
  expect(lessonOn(planned, 'made since')).toBe('A L02');
});

test('in a week with two sessions, the one that has lessons for the class decides', () => {
  const sessions = [
    sessionOn('2026-01-17', 3),
    sessionOn('2026-01-16', 3, { 'station_split-1@B1': lesson('A L08') }),
  ];
  const cls = { key: 'B1', level: 'B1' } as const;
  const ofWeek = (week: number) =>
    codeOf(classLessonForWeek({ config: null, sessions, week, cls, pack: 'SEASON_A' }));
  // The session without a plan comes first in the list and is later in the week, but it has
  // nothing to say about the class.
  expect(ofWeek(3)).toBe('A L08');
  // No session is held in week 4, so the calendar answers with L04 and not with the L09 that would
  // follow L08.
  expect(ofWeek(4)).toBe('A L04');
});

test('only missing lessons are asked for: one for each class, or one for the whole club', () => {
  const blocks = [SPLIT, QUESTIONS, aBlock('learning_game', { only: 'moon' }), aBlock('break')];
  const classes = [
    { key: 'sunrise', level: 'B1' },
    { key: 'moon', level: 'INT' },
  ] as const;
  // Null for 'sunrise' is already an answer, so it is not asked for again. The function gets a
  // class, or none when the lesson is for the whole club, which gives A L09 here.
  const missing = missingLessonEntries(
    planOf({ 'station_split-1@sunrise': null }, blocks),
    classes,
    cls => lesson(cls ? (cls.level === 'INT' ? 'A L02' : 'A L01') : 'A L09'),
  );
  // The game is for 'moon' alone: it has one entry without a class in its key, with the lesson of
  // that class. The break asks for nothing.
  expect(Object.entries(missing).map(([key, ref]) => `${key} ${codeOf(ref)}`)).toEqual([
    'station_split-1@moon A L02',
    // Each level has one beside its classes.
    'station_split-1@B1 A L01',
    'station_split-1@B2 A L01',
    'station_split-1@INT A L02',
    'station_split-1@ADV A L01',
    'tiered_qa-1 A L09',
    'learning_game-1 A L02',
  ]);
});

test('a class made in mid-season starts beside the others of its level', () => {
  const sunrise = { key: 'sunrise', level: 'B1' } as const;
  const lessons = missingLessonEntries(planOf({}, [SPLIT]), [sunrise], () => lesson('A L05'));
  const sessions = [sessionOn('2026-02-07', 5, lessons)];
  // The key 'new' stands in no entry. The one kept for level B1 beside 'sunrise' says L05, and L06
  // follows.
  const next = nextLessonAfterLast(sessions, 'new', 'B1', '2026-02-14', null);
  expect(codeOf(next)).toBe('A L06');
});

test('a new class takes the lesson that was picked for its level while that had no class', () => {
  const sunrise = { key: 'sunrise', level: 'B1' } as const;
  const lessonAfter = (ofLevel: PlannedLesson) => {
    const plan = planOf({ 'station_split-1@B1': ofLevel }, [SPLIT]);
    const missing = missingLessonEntries(plan, [sunrise], () => lesson('A L02'));
    return codeOf(missing['station_split-1@sunrise']);
  };
  // A lesson picked by hand for the level passes to its new class.
  expect(lessonAfter(lesson('A L05'))).toBe('A L05');
  // A mere suggestion does not: the class gets a suggestion of its own, L02.
  expect(lessonAfter({ ...lesson('A L05'), suggested: true })).toBe('A L02');
});

test('a copied block takes its lessons along; a removed one takes them away', () => {
  const own = { 'station_split-1@B1': lesson('A L03') };
  const copied = copyBlockLessons(own, 'station_split-1', 'station_split-12');
  expect(copied).toEqual({ ...own, 'station_split-12@B1': lesson('A L03') });
  expect(dropBlockLessons(copied, 'station_split-12')).toEqual(own);
  // When no entry is left the result is undefined, not an empty object.
  expect(dropBlockLessons(own, 'station_split-1')).toBeUndefined();
  // With nothing to copy, the very same object comes back.
  expect(copyBlockLessons(own, 'tiered_qa-1', 'tiered_qa-2')).toBe(own);
});

test('lessons for parts that have none are refused, the others are kept', () => {
  const problems: string[] = [];
  const ref = lesson('A L03');
  // The first four keys fail for different reasons: groups need a class or level, questions for
  // everybody take none, no block is called 'gone-1', and a key may have one '@' only.
  const kept = checkPlanLessons(
    {
      'station_split-1': ref,
      'tiered_qa-1@B1': ref,
      'gone-1': ref,
      'station_split-1@B1@x': ref,
      'station_split-1@B2': { pack: 'SEASON_Z', lesson: 'L03' },
      'station_split-1@B1': { ...ref, colour: 'red' },
      'storytelling-1': null,
    },
    [SPLIT, STORY, QUESTIONS],
    problems,
  );
  // The unknown `colour` is dropped without a word while its lesson stays, and null is kept as a
  // choice.
  expect(kept).toEqual({ 'station_split-1@B1': ref, 'storytelling-1': null });
  expect(problems).toEqual([
    ...['station_split-1', 'tiered_qa-1@B1', 'gone-1', 'station_split-1@B1@x'].map(
      key => `lessons.${key}: no part with a lesson is called that.`,
    ),
    'lessons.station_split-1@B2: should be a season and a lesson, like SEASON_A and L03, or null.',
  ]);
});
