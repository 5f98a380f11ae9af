/*
 * Checks what a club session needs: sheets to print, things to bring, letter caps to write, and
 * the books and papers that go home. The tests build plans, classes and children, dayOf turns them
 * into a script day with the app's own rules, and the lists are read from that day. Much depends
 * on history, because caps from earlier lessons are not asked for again; so the earlier sessions
 * handed in, and the class each lesson is noted for, decide the result. Many texts are compared
 * word for word, so new wording in the rules or the sample lessons shows up here.
 */
import { expect, test } from 'vitest';
import { SAMPLE_LESSON } from '../../content/sample-lesson.ts';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { DEFAULT_WAVE_WINDOWS } from '../../rules/assessment/big/assessment-windows.ts';
import { lessonsOfBlock } from '../../rules/club/classes/session-blocks.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import { planFromPreset } from '../../rules/course/plan/plan-from-preset.ts';
import { startRun } from '../../rules/course/run/session-clock.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import type { LessonId } from '../../rules/model/lesson-ids.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Team } from '../../rules/model/team.ts';
import { missionCardCounts } from '../../rules/print/mission-card-counts.ts';
import { scriptDayOf } from '../../rules/print/script-day.ts';
import {
  levelsWithCards,
  sessionPrints,
  sessionThings,
  takeHomeBooks,
  takeHomeText,
  unknownNumbersText,
} from '../../rules/print/session-things.ts';
import { aChild, aClass, aClub } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { aBlock, aPlan, withTypes } from '../../testing/course/plans.ts';

/**
 * The first week as a day of first tests, which several tests also use as a source of dates.
 */
const FIRST_DAY = sessionOfWeek(1, {}, { mode: 'WEEK1_BASELINE' });
const NGOZI = { teacher_id: 'ngozi', display_name: 'Ngozi', seat: 'T1' } as const;
/**
 * The order matters, as tests cut this list by position: the first two are the F1 and F2 children,
 * the third is Intermediate and the fourth Advanced. So slice(0, 3) leaves out Advanced, and
 * slice(2) keeps the two upper levels.
 */
const PLACED = ['UGO_A1', 'UGO_A2', 'ODUM_B', 'ENYI_C'] as const;
const UPPER = PLACED.slice(2).map(current_group => aChild({ current_group }));
const FOR_PAIRS = 'For each pair with a card: a green cap, a red cap, paper and a pencil';
const FOR_F2 = ['A seed', 'A piece of soap', 'A piece of corn', 'A cloth'];

/**
 * Builds the script day for one session. The earlier sessions go before it in the same list, and
 * the day is picked by the session's id. The types overwrite parts of the club's config, which
 * lets a test change one rule and leave the rest. The result is taken to have a club part; a day
 * without one would break the test that uses it.
 */
function dayOf(
  session: ClassSession,
  students: readonly Student[],
  earlier: readonly ClassSession[] = [],
  teams: readonly Team[] = [],
  types: Partial<ClubConfig> = {},
) {
  return scriptDayOf(
    aClub({ config: { ...aClub().config, ...types } }),
    { classSessions: [...earlier, session], teams, students, teachers: [NGOZI] },
    { session: session.class_session_id, week: null },
    session.session_date,
    seasonRegistry,
    SAMPLE_LESSON,
  ).club!;
}

// One child without a group stands for a club where nobody is placed, so the lists must cover
// every level.
test('the first day needs things from its welcome to its short lessons, though nobody is placed yet', () => {
  const day = dayOf(FIRST_DAY, [aChild()]);
  // The sheets wanted either way; homework on paper adds the two little books at the end and
  // changes nothing else.
  const sheets = [
    'Placement cards',
    'Record sheets for adults without a device',
    'Card #1A (INT)',
    'Bookmark “My reading bookmark” (ADV)',
  ];
  expect(sessionPrints(day, false)).toEqual(sheets);
  expect(sessionPrints(day, true)).toEqual([...sheets, 'Little book (F1)', 'Little book (F2)']);
  expect(levelsWithCards(day)).toEqual(['INT', 'ADV']);
  // With assessment windows set, the first two sheets become those of the big assessment. Only
  // these two are compared, since the rest is covered above.
  const config = { ...day.config, wave_windows: DEFAULT_WAVE_WINDOWS };
  expect(sessionPrints({ ...day, config }, false).slice(0, 2)).toEqual([
    'Big assessment cards',
    'Big assessment record sheets for adults without a device',
  ]);
  // The whole list in its order. The caps are matched by their beginning alone, as the letters for
  // F2 go on after the part that is quoted.
  expect(sessionThings(day)).toEqual([
    'Name tags and a marker pen',
    'A short story to tell in Igbo and English',
    'A watch that shows seconds, for tests on paper',
    'Paper and pencils, for drawing or a bingo grid',
    'A book with a tortoise story for the Advanced table, if you have one',
    expect.stringMatching(
      /^Bottle caps, a bag for each pair; write new caps for F1 s, a, t; F2 s, a, t, i/,
    ),
    FOR_PAIRS,
  ]);
});

// A single child without a place is enough to keep the lists of the first day full, until the
// tests have begun.
test('until the first tests have placed everybody, a day needs things for every level', () => {
  const nobody = dayOf(FIRST_DAY, [aChild()]);
  const one = aChild({ student_id: 'ada', current_group: 'UGO_A1' });
  // Puts the three answers side by side, so two days can be compared in one step.
  const textsOf = (day: ReturnType<typeof dayOf>) => [
    sessionPrints(day, true),
    sessionThings(day),
    unknownNumbersText(day),
  ];
  // One child placed and one not gives the same as nobody placed.
  expect(textsOf(dayOf(FIRST_DAY, [one, aChild()]))).toEqual(textsOf(nobody));
  // The same holds when the plan of the first day is held again in week 3: Intermediate cards are
  // still asked for.
  const club_plan = planFromPreset('week1_baseline', null);
  const again = dayOf(sessionOfWeek(3, {}, { club_plan }), [one, aChild()]);
  expect(sessionPrints(again, false)).toContainEqual(expect.stringContaining('(INT)'));

  // One who joins an ordinary day late, and what is known once the tests have begun.
  const timeline_run = startRun('club_standard_120', `${FIRST_DAY.session_date}T09:00:00.000Z`);
  // An ordinary second week, and the first day with its run already started. In both, the child
  // without a group no longer brings in material for F2, INT or ADV, and no unknown numbers are
  // mentioned.
  for (const session of [sessionOfWeek(2), { ...FIRST_DAY, timeline_run }]) {
    const day = dayOf(session, [one, aChild()]);
    expect(sessionPrints(day, true).join()).not.toMatch(/F2|INT|ADV/);
    expect(unknownNumbersText(day)).toBeNull();
  }
});

// Compares whole lists for the second week, then takes away the Advanced child and after that some
// of the adults.
test('the second Saturday needs what its lessons speak of, and no more than the adults there can use', () => {
  // Everyone was tested on the first day, so no test is due and no watch belongs in the exact
  // lists below.
  const last_assessed_at = `${FIRST_DAY.session_date}T10:00:00.000Z`;
  const students = PLACED.map(current_group => aChild({ current_group, last_assessed_at }));
  const second = sessionOfWeek(2);
  const bags = 'Bottle caps, a bag for each pair';
  // Only the letters that are new in this week; those of the first week are taken as written.
  const caps = `${bags}; write new caps for F1 i, p, n; F2 ie, ee, or`;
  const withAdvanced = `${FOR_PAIRS}; ADV also BLACK pencil`;
  expect(sessionThings(dayOf(second, students))).toEqual([caps, ...FOR_F2, withAdvanced]);
  // Without the fourth child the note on the black pencil goes, and everything else stays the
  // same.
  const withoutAdvanced = dayOf(second, students.slice(0, 3));
  expect(sessionThings(withoutAdvanced)).toEqual([caps, ...FOR_F2, FOR_PAIRS]);
  // The letters as the caps show them: no cap says `c k` or `oo (long)`.
  const capsOfWeek = (week: number) => sessionThings(dayOf(sessionOfWeek(week), students))[0];
  // The caps come first in the list, which is why capsOfWeek takes element 0.
  expect(capsOfWeek(3)).toBe(`${bags}; write new caps for F1 c, k, ck, e; F2 z, w, ng`);
  expect(capsOfWeek(4)).toBe(`${bags}; write new caps for F1 h, r, m, d; F2 v, oo`);

  // A plan for two adults in which the other two seats are left empty.
  const alone = {
    ...planFromPreset('club_standard_120', null, undefined, '2_ADULTS'),
    adults: { T2: null, T3: null },
  };
  const club_plan = { ...alone, blocks: [...alone.blocks, aBlock('fold_and_bookbank')] };
  // Against the full list above, the four things for F2 are gone, and the added folding block
  // brings scissors and sheets.
  expect(sessionThings(dayOf({ ...second, club_plan }, students))).toEqual([
    caps,
    withAdvanced,
    'Scissors',
    'Little-book sheets, one per child',
  ]);
});

// Three readings of nearly the same day: no watch with a tested child, one when tests are held
// outside the session, and one when a child without a place joins.
test('who is tested before or after a session needs a watch there, though the plan has no tests', () => {
  const last_assessed_at = `${FIRST_DAY.session_date}T10:00:00.000Z`;
  const placed = aChild({ student_id: 'ada', current_group: 'UGO_A1', last_assessed_at });
  const day = dayOf(sessionOfWeek(2), [placed]);
  const watch = 'A watch that shows seconds, for tests on paper';
  expect(sessionThings(day)).not.toContain(watch);
  // The second argument alone brings in the watch; the day is the same as in the line before.
  expect(sessionThings(day, true)).toContain(watch);
  expect(sessionThings(dayOf(sessionOfWeek(2), [placed, aChild()]))).toContain(watch);
});

// Compares the number of card sheets, the copies for Intermediate and the things to bring, for
// groups that are on, off, or held with every class together.
test('without groups nobody needs a card, and where every class is together only for home', () => {
  const students = PLACED.map(current_group => aChild({ current_group }));
  // Overrides the scope of station_split in the config, so the block is no longer split by class.
  const together = withTypes({ station_split: { scope: 'EVERY' } });
  // Returns two results, first without homework on paper and then with it. The block is switched
  // off through enabled and stays in the plan, so both cases have the same blocks.
  const needs = (enabled: boolean, types = {}) => {
    const groups = aBlock('station_split', { enabled });
    const club_plan = aPlan([aBlock('silent_signal'), groups, aBlock('learning_game')]);
    const session = sessionOfWeek(4, {}, { club_plan });
    const day = dayOf(session, students, [], [], types);
    const { config } = day;
    // The counting of copies takes plain club data instead of a script day, so the same config,
    // session and children are passed by hand to keep both answers comparable.
    const club = { config, sessions: [session], students, teams: [], session };
    return [false, true].map(isHomeOnPaper => ({
      cards: sessionPrints(day, isHomeOnPaper).filter(name => name.startsWith('Card #')).length,
      copies: missionCardCounts({ ...club, isHomeOnPaper }).INT,
      things: sessionThings(day).join(),
    }));
  };
  // With two sheets and one copy for the single Intermediate child, the things must name caps and
  // the green cap in this order.
  const withTables = {
    cards: 2,
    copies: 1,
    things: expect.stringMatching(/new caps.*a green cap/),
  };
  expect(needs(true)).toEqual([withTables, withTables]);
  const things = expect.not.stringMatching(/new caps|a green cap/);
  // Switched off, the groups need nothing, whatever reaches the homes.
  expect(needs(false)).toEqual(Array(2).fill({ cards: 0, copies: 0, things }));
  // Together, no cards are used in class, so the first result is 0 and 0; only homework on paper
  // brings back the two sheets and the one copy.
  expect(needs(true, together)).toMatchObject([
    { cards: 0, copies: 0, things: expect.not.stringContaining('a green cap') },
    { cards: 2, copies: 1 },
  ]);
});

// Switches off the last block of the first-tests plan and watches two answers change together.
test('a test day without its short lesson at the end needs no cards for it', () => {
  const students = PLACED.map(current_group => aChild({ current_group }));
  const preset = planFromPreset('week1_baseline', null);
  const needsWith = (enabled: boolean) => {
    // Sets enabled either way, so the result does not hang on the value that the preset brings
    // along. The block is found as the last one, so the preset must go on ending with the short
    // lesson.
    const last = { ...preset.blocks.at(-1)!, enabled };
    const club_plan = { ...preset, blocks: [...preset.blocks.slice(0, -1), last] };
    const session = sessionOfWeek(4, {}, { club_plan });
    const { config } = dayOf(session, students);
    const club = { config, sessions: [session], students, teams: [], session };
    // Asked for a club with one child without a place, as the text on unknown numbers is about
    // those.
    const ofNewClub = unknownNumbersText(dayOf(session, [aChild()]));
    return [missionCardCounts({ ...club, isHomeOnPaper: false }).INT, ofNewClub];
  };
  // The first line is for the block switched on: one copy and a hint to get a few ready. Off, it
  // is 0 copies and no hint.
  expect([true, false].map(needsWith)).toEqual([
    [1, expect.stringContaining('get a few ready')],
    [0, null],
  ]);
});

// Follows one thing, the paper for mind maps, through weeks 10 and 11.
test('a table’s own things are brought in the week in which its class needs them', () => {
  const students = PLACED.map(current_group => aChild({ current_group }));
  const weeks = [10, 11];
  // Gives one answer for each of the two weeks. The jumps are the only difference between the
  // calls.
  const bringMaps = (club_track_lesson_jumps: ClubConfig['club_track_lesson_jumps']) =>
    weeks.map(week => {
      const types = { club_track_lesson_jumps };
      return sessionThings(dayOf(sessionOfWeek(week), students, [], [], types)).includes(
        'Paper for the mind maps on the Intermediate table',
      );
    });
  expect(bringMaps({})).toEqual([true, false]);
  // The jump puts lesson 9 in week 10, so the lesson with the maps comes a week later and the two
  // answers change places.
  expect(bringMaps({ INT: [{ week: 10, season: 1, lesson_no: 9 }] })).toEqual([false, true]);
});

// Places four children or only the first two, so the Intermediate table has a child in one case
// and none in the other.
test('a class without children needs nothing at its table, and the buddies need their books', () => {
  const students = PLACED.map(current_group => aChild({ current_group }));
  const preset = planFromPreset('club_standard_120', null);
  const club_plan = { ...preset, blocks: [...preset.blocks, aBlock('buddy_reading')] };
  // The number of children is cut from the front of PLACED's order: 4 has everybody, 2 leaves F1
  // and F2.
  const thingsOf = (week: number, placed: number) =>
    sessionThings(dayOf(sessionOfWeek(week, {}, { club_plan }), students.slice(0, placed)));
  const maps = 'Paper for the mind maps on the Intermediate table';
  expect(thingsOf(10, 4)).toContain(maps);
  expect(thingsOf(10, 2)).not.toContain(maps);
  // The buddy block asks for its little books although the upper tables are empty.
  expect(thingsOf(10, 2)).toContain('Little books: Ugo’s Horn; A Sheep on a Ship');
});

// The day has a folding block and no groups, so its lesson can only come from the session before.
test('on a day without groups the little book to print is the one that the children fold', () => {
  // A lesson is noted under the block's instance id and the class, joined by @; here the first
  // round of groups for B1 had L03.
  const lessons = { 'station_split-1@B1': { pack: 'SEASON_A', lesson: 'L03' } } as const;
  const last = sessionOfWeek(3, {}, { club_plan: aPlan([aBlock('station_split')], { lessons }) });
  const fold = aBlock('fold_and_bookbank');
  const session = sessionOfWeek(4, {}, { club_plan: aPlan([fold]) });
  const day = dayOf(session, [aChild({ current_group: 'UGO_A1' })], [last]);
  // First makes sure that the folding block takes over L03, then that the book to print belongs to
  // the same lesson. Without the first check a wrong book would not show where it went astray.
  expect(lessonsOfBlock(day.taught, fold).B1?.lesson_id).toBe('L03');
  expect(takeHomeBooks(day, false).map(({ query }) => query.lesson)).toEqual(['L03']);
});

// All of it is asked with isHomeOnPaper false, so a book appears here because the class reads it
// and not because the homes need it.
test('what the children read in class is printed, whatever reaches their families', () => {
  const students = PLACED.map(current_group => aChild({ current_group }));
  // Uses the standard plan unless another is given, and checks on the way that each book's name is
  // also among the sheets to print.
  const booksOf = (week: number, club_plan = planFromPreset('club_standard_120', null)) => {
    const day = dayOf(sessionOfWeek(week, {}, { club_plan }), students);
    expect(sessionPrints(day, false)).toEqual(
      expect.arrayContaining(takeHomeBooks(day, false).map(({ name }) => name)),
    );
    return takeHomeBooks(day, false).map(({ name }) => name);
  };
  // The square group's adult needs “Goat’s Reed Boat” in the second round.
  expect([21, 22, 23].map(week => booksOf(week))).toEqual([[], ['Little book (F2)'], []]);
  // With buddy reading in the plan, week 3 needs both little books.
  const withBuddies = aPlan([aBlock('station_split'), aBlock('buddy_reading')]);
  expect(booksOf(3, withBuddies)).toEqual(['Little book (F1)', 'Little book (F2)']);
});

/**
 * Part of several expected texts below, kept in one place so that they agree.
 */
const PLANS_AND_BOOKS = 'story plans and own books (ADV)';

// Each line names the papers that may go home and, where there are any, those that later lessons
// still need. A line without kept expects no sentence about keeping.
test.each([
  { week: 2, home: 'the papers from the groups (INT and ADV)' },
  { week: 5, home: 'the other papers from the groups (INT and ADV)', kept: PLANS_AND_BOOKS },
  {
    week: 8,
    home: 'the other papers from the groups (INT and ADV)',
    kept: `reading records (INT) and ${PLANS_AND_BOOKS}`,
  },
  {
    week: 10,
    home: 'the other papers from the groups (INT and ADV)',
    kept: `texts for the show (INT) and ${PLANS_AND_BOOKS}`,
  },
  { week: 11, home: `the papers from the groups (INT) or the ${PLANS_AND_BOOKS}` },
  { week: 12, home: 'the papers from the groups (ADV) or the texts for the show (INT)' },
])('in week $week what later lessons need stays in the club: $kept', ({ week, home, kept }) => {
  // Only the two upper levels have children, so the texts name INT and ADV alone.
  const day = dayOf(sessionOfWeek(week), UPPER);
  // Stays undefined without kept, and the filter below drops it, so no stray space is left before
  // the second sentence.
  const keep = kept && `Keep in the club for later lessons: ${kept}.`;
  const give = `Give each child to take home: ${home}.`;
  // With homes on paper, the sentence on keeping comes before the one on giving.
  expect(takeHomeText(day, true)).toBe([keep, give].filter(Boolean).join(' '));
  // Where links reach the families, nothing else tells the adults.
  if (week < 11) expect(takeHomeText(day, false)).toBe(keep ?? null);
});

// In week 8 the records begun earlier are brought along, so the new sheet is meant only for a
// child without one.
test('the tables go on with the papers of earlier lessons, and print no second reading record', () => {
  const day = dayOf(sessionOfWeek(8), UPPER);
  expect(sessionThings(day).join()).toContain(
    `from earlier lessons: reading records (INT), ${PLANS_AND_BOOKS}`,
  );
  // An open beginning for both names: week 8 adds the limit before the bracket closes, while week
  // 6 closes it at once.
  const record = 'One-minute reading record (INT';
  expect(sessionPrints(day, false)).toContain(`${record}, only for a child without one)`);
  expect(sessionPrints(dayOf(sessionOfWeek(6), UPPER), false)).toContain(`${record})`);
});

// Goes through four ready-made plans in the last week, then through two days on which no
// certificates may appear.
test('the show needs a certificate for each child, whichever ready-made plan it follows', () => {
  for (const preset of ['compact_90', 'club_standard_120', 'extended_150', 'camp_180'] as const) {
    const show = dayOf(sessionOfWeek(12, {}, { club_plan: planFromPreset(preset, null) }), UPPER);
    expect(sessionThings(show)).toContain('A certificate for each child');
    expect(sessionPrints(show, false)).toContain('Certificates');
  }
  // A plan with a story and a game but no show. In week 12 it shows that the week alone does not
  // call for certificates; the ordinary week 11 is the other counter-case.
  const story = aPlan([aBlock('storytelling'), aBlock('learning_game')]);
  for (const day of [sessionOfWeek(11), sessionOfWeek(12, {}, { club_plan: story })]) {
    expect(sessionPrints(dayOf(day, UPPER), false)).not.toContain('Certificates');
  }
});

// Both classes are Intermediate, so the text has to tell them apart by name.
test('of two classes of a level, the one that is behind keeps its reading records', () => {
  const teams = ['sun', 'moon'].map(id => aClass({ team_id: id, name: id, level: 'INT' }));
  const students = teams.map(({ team_id }) => aChild({ student_id: team_id, team_id }));
  // Lessons are noted by class id: sun is at L11 and done with its records, while moon at L08
  // still needs them. Hence moon keeps and sun gives.
  const lessons = {
    'station_split-1@sun': { pack: 'SEASON_A', lesson: 'L11' },
    'station_split-1@moon': { pack: 'SEASON_A', lesson: 'L08' },
  } as const;
  const club_plan = aPlan([aBlock('station_split')], { lessons });
  const day = dayOf(sessionOfWeek(11, {}, { club_plan }), students, [], teams);
  expect(takeHomeText(day, false)).toBe(
    'Keep in the club for later lessons: reading records (INT moon). Give each child to take home: the reading records (INT sun).',
  );
});

// The last session is held in the given week, and the caps are read from the list of the week
// after.
test.each([
  ['in a new season', 12, 'F2 s, a, t, i, p, n'],
  ['in mid-season', 1, 'F1 i, p, n; F2 s, a, t, i, p, n'],
])('a class writes each cap once, and one made %s needs them all', (_, week, written) => {
  const teams = [aClass({ team_id: 'sun' }), aClass({ team_id: 'moon', level: 'B2' })];
  // Pairs the classes with PLACED by position, sun with the first group and moon with the second.
  const students = teams.map(({ team_id }, i) => aChild({ team_id, current_group: PLACED[i]! }));
  // Week 12 ends the season with L12; the other case has only L01 behind it.
  const lesson = { pack: 'SEASON_A', lesson: week === 12 ? 'L12' : 'L01' } as const;
  // One lesson is noted for sun itself, the other for the level B2 and not for moon. So moon has
  // no lesson under its own id and must write all its caps, while sun in mid-season adds only i,
  // p, n.
  const lessons = { 'station_split-1@sun': lesson, 'station_split-1@B2': lesson };
  const club_plan = aPlan([aBlock('station_split')], { lessons });
  const last = sessionOfWeek(week, {}, { club_plan });
  const [caps] = sessionThings(dayOf(sessionOfWeek(week + 1), students, [last], teams)).filter(
    thing => thing.startsWith('Bottle caps'),
  );
  expect(caps).toContain(`write new caps for ${written}`);
});

// Two classes of one level, each with one child; the list names the classes only where their
// letters differ.
test('each class of a level has its own bags, and one made in mid-season needs them all', () => {
  const teams = ['sun', 'moon'].map(id => aClass({ team_id: id, name: id }));
  const students = teams.map(({ team_id }) => aChild({ student_id: team_id, team_id }));
  // Sun is always at L02 in week 2. The lesson of moon and the sessions before it are what the
  // cases change.
  const capsOf = (moon: LessonId, ...earlier: ClassSession[]) => {
    const lessons = {
      'station_split-1@sun': { pack: 'SEASON_A', lesson: 'L02' },
      'station_split-1@moon': { pack: 'SEASON_A', lesson: moon },
    } as const;
    const club_plan = aPlan([aBlock('silent_signal'), aBlock('station_split')], { lessons });
    const day = dayOf(sessionOfWeek(2, {}, { club_plan }), students, earlier, teams);
    return sessionThings(day).find(thing => thing.startsWith('Bottle caps'));
  };
  const first = { 'station_split-1@sun': { pack: 'SEASON_A', lesson: 'L01' } } as const;
  const club_plan = aPlan([aBlock('station_split')], { lessons: first });
  const ofSun = sessionOfWeek(1, {}, { club_plan });
  // Sun had L01 the week before and adds i, p, n; moon begins with L01 and needs s, a, t.
  expect(capsOf('L01', ofSun)).toMatch(/write new caps for F1 moon s, a, t; F1 sun i, p, n$/);
  // Both at L02 with no session before: the letters are the same, so they are written once and
  // without names.
  expect(capsOf('L02')).toMatch(/write new caps for F1 i, p, n$/);
  // While a lesson waited for the other class, its caps were not on the list.
  const waited = {
    ...first,
    'station_split-2@sun': { pack: 'SEASON_A', lesson: 'L02', waits: true },
  } as const;
  // The second round needs an instance id of its own, or the lesson noted for station_split-2
  // would belong to no block.
  const rounds = [
    aBlock('station_split'),
    aBlock('station_split', { instance_id: 'station_split-2' }),
  ];
  const withWaiting = sessionOfWeek(1, {}, { club_plan: aPlan(rounds, { lessons: waited }) });
  // A lesson that waited must not count as held, so the list equals the one where it was never
  // noted.
  expect(capsOf('L01', withWaiting)).toBe(capsOf('L01', ofSun));
});

// The two cases differ in whether moon had a lesson in week 2, and so in whether it counts as one
// of the first classes with bags.
test.each([
  ['from the beginning', true, 'F1 i, p, n'],
  ['only from now on', false, 'F1 moon s, a, t, i, p, n; F1 sun i, p, n'],
])('of the first classes, one that has children %s has its bags', (_, isTaught, written) => {
  const teams = ['sun', 'moon'].map(id => aClass({ team_id: id, name: id }));
  const students = teams.map(({ team_id }) => aChild({ student_id: team_id, team_id }));
  const first = { pack: 'SEASON_A', lesson: 'L01' } as const;
  const ofDay = (week: number, lessons: LessonPlan['lessons']) =>
    sessionOfWeek(week, {}, { club_plan: aPlan([aBlock('station_split')], { lessons }) });
  // Week 1 is noted by level, before the classes were told apart; week 2 is noted by class id. If
  // isTaught is false, the spread adds nothing and moon has no entry at all.
  const earlier = [
    ofDay(1, { 'station_split-1@B1': first, 'station_split-1@B2': first }),
    ofDay(2, { 'station_split-1@sun': first, ...(isTaught && { 'station_split-1@moon': first }) }),
  ];
  // In week 3 moon either shares sun's i, p, n or must also write the s, a, t from the beginning.
  const things = sessionThings(dayOf(sessionOfWeek(3), students, earlier, teams));
  expect(things).toContain(`Bottle caps, a bag for each pair; write new caps for ${written}`);
});

// Shows that a week without a lesson neither loses the caps of the first day nor asks for them
// twice.
test('who has no lesson on the second Saturday keeps the caps of the first day', () => {
  const teams = [aClass({ team_id: 'sun' }), aClass({ team_id: 'moon', level: 'B2' })];
  const students = teams.map(({ team_id }, i) => aChild({ team_id, current_group: PLACED[i]! }));
  const first = { ...FIRST_DAY, club_plan: planFromPreset('week1_baseline', null) };
  // Sun has L02 on each such day. With null for moon, its entry is there but holds no lesson.
  const ofDay = (week: number, moon: LessonId | null) => {
    const lessons: LessonPlan['lessons'] = {
      'station_split-1@sun': { pack: 'SEASON_A', lesson: 'L02' },
      'station_split-1@moon': moon && { pack: 'SEASON_A', lesson: moon },
    };
    return sessionOfWeek(week, {}, { club_plan: aPlan([aBlock('station_split')], { lessons }) });
  };
  // Puts the first day before whatever else is handed in, so that both cases start from the same
  // caps.
  const capsOf = (day: ClassSession, ...earlier: ClassSession[]) =>
    sessionThings(dayOf(day, students, [first, ...earlier], teams)).find(thing =>
      thing.startsWith('Bottle caps'),
    );
  // Moon's L01 adds nothing after the first day: the text ends with sun's letters.
  expect(capsOf(ofDay(2, 'L01'))).toMatch(/write new caps for F1 i, p, n$/);
  // Moon had no lesson in week 2 and now takes L02, which adds ie, ee, or. Sun has L02 for the
  // second time and needs nothing new.
  expect(capsOf(ofDay(3, 'L02'), ofDay(2, null))).toMatch(/write new caps for F2 ie, ee, or$/);
});

// The day asked about is always week 6 with L06; only what came before it changes.
test('a class that passes over a lesson needs its caps, too', () => {
  const teams = [aClass({ team_id: 'moon', level: 'B2' })];
  const students = [aChild({ team_id: 'moon', current_group: PLACED[1]! })];
  const ofDay = (week: number, lesson: LessonId) => {
    const lessons = { 'station_split-1@moon': { pack: 'SEASON_A', lesson } } as const;
    return sessionOfWeek(week, {}, { club_plan: aPlan([aBlock('station_split')], { lessons }) });
  };
  const capsAfter = (...earlier: ClassSession[]) =>
    sessionThings(dayOf(ofDay(6, 'L06'), students, earlier, teams)).find(thing =>
      thing.startsWith('Bottle caps'),
    );
  // From L04 straight to L06 the caps of both steps are due: y, x, ch from the lesson passed over,
  // and sh, th from L06.
  expect(capsAfter(ofDay(5, 'L04'))).toMatch(/write new caps for F2 y, x, ch, sh, th$/);
  // Last Saturday's own list had them.
  expect(capsAfter(ofDay(4, 'L04'), sessionOfWeek(5))).toMatch(/write new caps for F2 sh, th$/);
  // Two days of first tests and no noted lesson before week 6; here too only sh, th are new.
  const firstDays = [1, 2].map(week =>
    sessionOfWeek(week, {}, { club_plan: planFromPreset('week1_baseline', null) }),
  );
  expect(capsAfter(...firstDays)).toMatch(/write new caps for F2 sh, th$/);
});

// The lesson of the fifth week falls in the time when the class was held at the wrong level, so
// its caps were never written.
test('a class that was Intermediate by mistake for a Saturday needs the caps that it has missed', () => {
  // Each entry says until when a level held. The class was B2, then INT for a few days, and is B2
  // again as its present level says.
  const earlier_levels = [
    { level: 'B2', until: '2026-02-06T18:00:00.000Z' },
    { level: 'INT', until: '2026-02-10T18:00:00.000Z' },
  ] as const;
  const teams = [aClass({ team_id: 'moon', level: 'B2', earlier_levels })];
  const students = [aChild({ team_id: 'moon', current_group: PLACED[1]! })];
  // Builds weeks 4 to 6 with L04 to L06 in one go. The first two get an end, as sessions already
  // held; the third is the day that is asked about.
  const [fourth, fifth, sixth] = (['L04', 'L05', 'L06'] as const).map((lesson, i) => {
    const lessons = { 'station_split-1@moon': { pack: 'SEASON_A', lesson } } as const;
    const club_plan = aPlan([aBlock('station_split')], { lessons });
    const held = sessionOfWeek(4 + i, {}, { club_plan });
    return i < 2 ? { ...held, ended_at: `${held.session_date}T12:00:00.000Z` } : held;
  });
  const things = sessionThings(dayOf(sixth!, students, [fourth!, fifth!], teams));
  // The same letters as when L05 is passed over: y, x, ch are still missing, and sh, th are new.
  expect(things).toContainEqual(expect.stringMatching(/write new caps for F2 y, x, ch, sh, th$/));
});

// The cases differ in when the children were put in their class: before the last session, or on
// that day or later.
test.each([
  ['has split off', '2026-01-03', 'F1 c, k, ck, e'],
  [
    'was made for new children',
    '2026-01-17',
    'F1 moon s, a, t, i, p, n, c, k, ck, e; F1 sun c, k, ck, e',
  ],
])('a class that %s has the bags that its children bring along', (_, placed, written) => {
  // Names sun as the class that moon goes on from. The second case shows that this alone does not
  // give moon its bags.
  const moon = { team_id: 'moon', name: 'moon', goes_on_from: ['sun'] };
  const teams = [
    aClass({ team_id: 'sun', name: 'sun' }),
    aClass({ ...moon, created_at: '2026-01-18T10:00:00.000Z' }),
  ];
  // The same time is given to both children, so for moon it tells whether its child was there for
  // the earlier lessons.
  const group_assigned_at = `${placed}T10:00:00.000Z`;
  const students = teams.map(({ team_id }) =>
    aChild({ student_id: team_id, team_id, current_group: PLACED[0]!, group_assigned_at }),
  );
  const ofSun = { 'station_split-1@sun': { pack: 'SEASON_A', lesson: 'L02' } } as const;
  // Only sun is noted for week 2, so anything moon has must come through its children.
  const last = sessionOfWeek(
    2,
    {},
    { club_plan: aPlan([aBlock('station_split')], { lessons: ofSun }) },
  );
  const things = sessionThings(dayOf(sessionOfWeek(3), students, [last], teams));
  // After a split both need c, k, ck, e and no names are given. With new children moon also needs
  // the six letters from before.
  expect(things).toContain(`Bottle caps, a bag for each pair; write new caps for ${written}`);
});

// The phone holds one earlier session, so what a class already has must be told from the day it
// was made.
test.each([
  ['since the course began', '2026-01-06', ''],
  ['since this season', '2026-04-04', '; write new caps for F1 i, p, n'],
])('a phone with the last sessions alone knows which caps a class %s has', (_, day, written) => {
  // The only difference between the cases: one class is as old as the course, the other was made
  // for the season that has just begun.
  const teams = [aClass({ team_id: 'sun', created_at: `${day}T09:00:00.000Z` })];
  const students = [aChild({ team_id: 'sun', current_group: PLACED[0]! })];
  const lessons = { 'station_split-1@sun': { pack: 'SEASON_B', lesson: 'L01' } } as const;
  const club_plan = aPlan([aBlock('station_split')], { lessons });
  // The first lesson of the second season, in week 13; the list is read for week 14.
  const last = sessionOfWeek(13, {}, { club_plan });
  const things = sessionThings(dayOf(sessionOfWeek(14), students, [last], teams));
  // On an array toContain looks for an equal element and not for a part of one. So an empty ending
  // proves that the old class has no caps to write, while the newer one still needs i, p, n.
  expect(things).toContain(`Bottle caps, a bag for each pair${written}`);
});
