/*
 * Builds club days with classes at the same, different or no lessons and checks which little books
 * and papers are printed, brought and taken home. `dayWith` makes the day for the first two tests;
 * the later ones build their own plans, as they vary the levels, the blocks or the adults. A plan
 * is always started as a run before the day is made from it, and the lists are read from that day.
 */
import { expect, test } from 'vitest';
import { aChild, aClass } from '../../testing/club/club.ts';
import { aClubDay } from '../../testing/club/club-day.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import type { PlanBlock } from '../course/plan/lesson-plan.ts';
import { startPlanRunAtSegment } from '../course/run/plan-run.ts';
import type { LessonId } from '../model/lesson-ids.ts';
import type { Track } from '../model/tracks.ts';
import { clubViewOf } from '../screen/club/club-day.ts';
import { clubPromptOf } from '../screen/club/club-notes.ts';
import { clubSlotOf } from '../screen/club/club-slot.ts';
import { hasLittleBooks } from './mission-card-counts.ts';
import { sessionPrints, sessionThings, takeHomeBooks, takeHomeText } from './session-things.ts';

const teams = [
  aClass({ team_id: 'sun', name: 'Sunrise', level: 'B1' }),
  aClass({ team_id: 'young', name: 'Young Stars', level: 'B1' }),
];

/** Newcomers have a class of their own beside one that is at lesson 8. */
function dayWith(ofNewcomers: LessonId | null, namesOf = teams) {
  const ref = (lesson: LessonId) => ({ pack: 'SEASON_A', lesson }) as const;
  // A null lesson stays in the plan under its class: it says “No lesson”, which isn't the same as
  // leaving the class out. The game is at lesson 8 in every case.
  const lessons = {
    'station_split-1@sun': ref('L08'),
    'station_split-1@young': ofNewcomers && ref(ofNewcomers),
    'learning_game-1': ref('L08'),
  };
  const blocks = [aBlock('station_split'), aBlock('learning_game')];
  const club_plan = aPlan(blocks, { lessons });
  const timeline_run = startPlanRunAtSegment(club_plan, 0, '2026-01-17T10:00:00.000Z', null);
  // One child for each class in `namesOf`, while the records keep both classes. Leaving a class
  // out of `namesOf` thus makes it one without children.
  const students = namesOf.map(({ team_id }) => aChild({ student_id: team_id, team_id }));
  const day = aClubDay([], { session: { club_plan, timeline_run }, records: { teams, students } });
  const slot = clubSlotOf(day, clubViewOf(day, day.run.stops[1]!), null);
  // All words of the B1 tier as one string of letters. Should the slot show no game, it is empty,
  // and a pattern that needs a letter fails.
  const words = slot.kind === 'GAME' ? slot.ui.tiers.B1.join('') : '';
  return { day, words, books: takeHomeBooks(day, true).map(({ query }) => query.lesson) };
}

test('two classes of a level play with words that both can read, and each takes home its own book', () => {
  const { day, words, books } = dayWith('L02');
  // The words use only these six letters, though the other class is at lesson 8 already.
  expect(words).toMatch(/^[satipn]+$/);
  // The classes are at different lessons, so the level is split into one book per class, in the
  // order of the classes, and the text names the classes after the level.
  expect(books).toEqual(['L08', 'L02']);
  expect(takeHomeText(day, true)).toMatch(/little book \(F1 Sunrise and F1 Young Stars\)/);
});

// In each case only one book is left for the level, so it is named by the level alone, `F1`, and
// the game has the words of a day on which both are at lesson 8.
test.each<[string, LessonId | null, typeof teams]>([
  ['at the same lesson', 'L08', teams],
  ['without a lesson that day', null, teams],
  ['without children', 'L02', teams.slice(0, 1)],
])('a second class %s changes nothing', (_, lesson, withChildren) => {
  const { day, words, books } = dayWith(lesson, withChildren);
  expect([words, books]).toEqual([dayWith('L08').words, ['L08']]);
  expect(takeHomeText(day, true)).toMatch(/little book \(F1\)/);
});

// The lookahead in the first pattern also refuses any later mention of INT in that line, so the
// cards must be handed out to ADV alone.
test.each<[Track, RegExp, RegExp]>([
  ['INT', /^First hand out Card #5A \(ADV\) at the tables\. (?!.*(INT|Inter))/, /INT/],
  ['B2', /^F2: no lesson in this round, so help another group\.$/, /F2/],
])(
  'with “No lesson” for %s nobody teaches, prints or brings anything for it',
  (left, task, name) => {
    const levels = ['B1', 'B2', 'INT', 'ADV'] as const;
    const L05 = { pack: 'SEASON_A', lesson: 'L05' } as const;
    const lessons = Object.fromEntries(
      levels.map(level => [`station_split-1@${level}`, level === left ? null : L05]),
    );
    const club_plan = aPlan([aBlock('station_split')], { lessons });
    const timeline_run = startPlanRunAtSegment(club_plan, 0, '2026-02-07T10:00:00.000Z', null);
    // The level without a lesson has children like the others, so its things are left out for want
    // of a lesson and not of children.
    const students = levels.flatMap(level =>
      ['ada', 'obi'].map(name => aChild({ student_id: `${name}-${level}`, team_id: level })),
    );
    const records = { teams: levels.map(level => aClass({ team_id: level, level })), students };
    const day = aClubDay([], { session: { club_plan, timeline_run }, records });
    const { lines } = clubPromptOf(day, clubViewOf(day, day.run.stops[0]!), null);
    expect(lines.map(({ text }) => text)).toContainEqual(expect.stringMatching(task));
    const things = [...sessionPrints(day, true), ...sessionThings(day), takeHomeText(day, true)];
    // An empty list would pass the check below as well, so first make sure that another level's
    // things are there.
    expect(things.join()).toMatch(/ADV/);
    expect(things.join()).not.toMatch(name);

    // A round for this level only has its lesson under the block's id, without a class. That one
    // lesson is enough for the level's things to be printed again.
    const ownRound = aBlock('station_split', { instance_id: 'station_split-2', only: left });
    const blocks = [...club_plan.blocks, ownRound];
    const withOwn = { ...club_plan, blocks, lessons: { ...lessons, 'station_split-2': L05 } };
    // A run keeps the blocks it started with, so the changed plan needs a run of its own.
    const run = startPlanRunAtSegment(withOwn, 0, '2026-02-07T10:00:00.000Z', null);
    const session = { club_plan: withOwn, timeline_run: run };
    expect(sessionPrints(aClubDay([], { session, records }), true).join()).toMatch(name);
  },
);

// The flag says whether the group round is enabled. In the last row it isn't, so L03 is never
// taught, and the children fold the book of the week before, L02.
test.each<[string, boolean, LessonId | null, PlanBlock['block_type'], LessonId[]]>([
  ['with a lesson', true, 'L03', 'storytelling', ['L03']],
  ['with “No lesson” in the groups', true, null, 'storytelling', []],
  ['of stories alone', false, 'L03', 'storytelling', []],
  ['on which they are folded without a lesson', false, 'L03', 'fold_and_bookbank', ['L02']],
])(
  'on a day %s the dashboard asks for the little books that the planner lists',
  (_, enabled, lesson, lastPart, printed) => {
    const planWith = (taken: LessonId | null, fields = {}) =>
      aPlan([aBlock('station_split', fields), aBlock(lastPart)], {
        lessons: { 'station_split-1@sun': taken && { pack: 'SEASON_A', lesson: taken } },
      });
    // The week before, with L02 and an end time, gives the class a lesson to fall back on.
    const last = sessionOfWeek(
      2,
      {},
      { club_plan: planWith('L02'), ended_at: '2026-01-17T12:00Z' },
    );
    const club_plan = planWith(lesson, { enabled });
    const timeline_run = startPlanRunAtSegment(club_plan, 0, '2026-01-24T10:00:00.000Z', null);
    const session = sessionOfWeek(3, {}, { club_plan, timeline_run });
    const students = [aChild({ team_id: 'sun', current_group: 'UGO_A1' })];
    const club = { teams: teams.slice(0, 1), students, sessions: [last, session] };
    const day = aClubDay([], { session, records: club });
    expect(takeHomeBooks(day, true).map(({ query }) => query.lesson)).toEqual(printed);
    const cards = { config: day.config, ...club, session, isHomeOnPaper: true };
    // `hasLittleBooks` works from the records and the session, `takeHomeBooks` from the finished
    // day. Both must agree on whether there is a book at all.
    expect(hasLittleBooks(cards)).toBe(printed.length > 0);
  },
);

// The tables' own papers are called `Our festival writing (INT)`. With three adults a task already
// names `Festival writing`; that contains the same words when case is ignored, so the first name
// is dropped. With two nothing else names the papers, and it stays.
test.each([
  ['2_ADULTS', 'Our festival writing (INT)'],
  ['3_ADULTS', 'Festival writing'],
] as const)(
  'with %s they bring what the older children wrote for the show',
  (staff_mode, papers) => {
    const lessons = { 'station_split-1@drums': { pack: 'SEASON_A', lesson: 'L12' } } as const;
    const club_plan = aPlan([aBlock('station_split')], { lessons, staff_mode });
    const timeline_run = startPlanRunAtSegment(club_plan, 0, '2026-01-17T10:00:00.000Z', null);
    const drums = aClass({ team_id: 'drums', level: 'INT' });
    // No children are on record, and the papers of INT are expected all the same.
    const records = { teams: [...teams, drums], students: [] };
    const things = sessionThings(aClubDay([], { session: { club_plan, timeline_run }, records }));
    expect(things.filter(thing => /festival writing/i.test(thing))).toEqual([papers]);
  },
);
