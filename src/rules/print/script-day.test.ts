/*
 * Follows club sessions from their records to the printed cards. `dayOf` builds a `ScriptDay` with
 * `scriptDayOf`, and `cardsOf` passes that day through `sessionScriptOf` into `scriptCards`. By
 * default there is one B1 and one B2 class with a child in each; tests swap in other classes,
 * children, earlier sessions or dates. Several plans give the classes different lessons, under
 * keys that join a block's `instance_id` and a `team_id` with `@`.
 */
import { expect, test } from 'vitest';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { SAMPLE_LESSON } from '../../content/seasons/sample-lesson.ts';
import { aChild, aClass, aClub, aSession, marks } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { aBlock, aPlan, withTypes } from '../../testing/course/plans.ts';
import { levelsWithoutChildren } from '../club/classes/taught-levels.ts';
import type { ScriptAdult } from '../course/lesson/lesson-script.ts';
import type { LessonRef } from '../course/plan/lessons/block-lessons.ts';
import { wordChainOf } from '../course/words/word-chains.ts';
import type { ClassSession } from '../model/class-session.ts';
import type { ClubConfig, Cohort } from '../model/club-config.ts';
import type { Student } from '../model/student.ts';
import type { Team } from '../model/team.ts';
import { scriptCards } from './script-cards.ts';
import { type ScriptDay, scriptDayOf, sessionScriptOf } from './script-day.ts';

/**
 * The second round needs an `instance_id` of its own, because lessons are stored by round and
 * class; with the same id both rounds would share their keys.
 */
const ROUND_2 = { instance_id: 'station_split-2', content: { left_group: 'B2' } } as const;
const ROUNDS = [aBlock('station_split'), aBlock('station_split', ROUND_2)];

const F1_AND_F2 = [aClass(), aClass({ team_id: 'class-2', name: 'Comets', level: 'B2' })];
/**
 * Each child's id is the id of its class, so cutting this list to one child leaves the second
 * class empty.
 */
const ONE_IN_EACH = F1_AND_F2.map(({ team_id }) => aChild({ student_id: team_id, team_id }));

interface PrintedDay {
  readonly teams?: readonly Team[];
  readonly students?: readonly Student[];
  readonly earlier?: readonly ClassSession[];
  readonly club?: Cohort;
  readonly today?: string;
}

function dayOf(
  session: ClassSession,
  {
    teams = F1_AND_F2,
    students = ONE_IN_EACH,
    earlier = [],
    club = aClub(),
    today = session.session_date,
  }: PrintedDay = {},
) {
  const records = { classSessions: [...earlier, session], teams, students };
  // Asking by id takes the branch of `scriptDayOf` that fills `club`. With both values null it
  // would look for the next session and return no `club`.
  const asked = { session: session.class_session_id, week: null };
  return scriptDayOf(club, records, asked, today, seasonRegistry, SAMPLE_LESSON);
}

/**
 * `lesson` should be one that the day teaches. For another, `sessionScriptOf` gives null and the
 * cards are built as for a lesson of no session, so a test would no longer check the session.
 */
function cardsOf(
  day: ScriptDay,
  lesson: LessonRef,
  adults: readonly ScriptAdult[] = ['A1'],
  config: ClubConfig | null = null,
) {
  const { cards } = scriptCards({
    season: seasonRegistry.seasonOf(lesson.pack),
    lesson_id: lesson.lesson,
    adults,
    template: 'CLUB_120',
    plan: day.plan,
    session: sessionScriptOf(day, lesson, null),
    config,
    sample: SAMPLE_LESSON,
  });
  return cards;
}

test.each([
  { today: '2026-01-21', lesson: 'L03' },
  { today: '2026-01-24', lesson: 'L04' },
])('cards printed on $today are for the next of the week’s two sessions', ({ today, lesson }) => {
  // Friday gives the class L03. Printed on the 21st, the cards are for that Friday; printed on the
  // 24th, they are for the week's other session, where the class has moved on to L04.
  const lessons = { 'station_split-1@class-1': { pack: 'SEASON_A', lesson: 'L03' } } as const;
  // The child is marked present only when `today` is after the Friday. ISO dates can be compared
  // as text because their order as text is their order in time.
  const friday = aSession({
    class_session_id: 'friday',
    session_date: '2026-01-23',
    week_number: 3,
    club_plan: aPlan([aBlock('station_split')], { lessons }),
    attendance_records: marks(today > '2026-01-23' ? { ada: 'P' } : {}),
  });
  const records = { classSessions: [friday, sessionOfWeek(3)], teams: [aClass()], students: [] };
  const asked = { session: null, week: null };
  const day = scriptDayOf(aClub(), records, asked, today, seasonRegistry, SAMPLE_LESSON);
  expect(day.lesson?.lesson).toBe(lesson);
});

test('cards printed after a move up are for the classes of the next Saturday', () => {
  // The new group dates from the 19th, between the printing on the 17th and the session on the
  // 24th. Levels taken as of the printing day would still count the child in B1.
  const moving = aChild({
    team_id: 'class-1',
    current_group: 'UGO_A2',
    last_assessed_at: '2026-01-17T10:00:00.000Z',
    group_assigned_at: '2026-01-19T00:00:00.000Z',
  });
  const session = aSession({
    session_date: '2026-01-24',
    club_plan: aPlan([aBlock('station_split')]),
  });
  const day = dayOf(session, { students: [moving], today: '2026-01-17' });
  // `team_id` still names the B1 class here, so this holds only if the children are placed for the
  // day of the session.
  expect(levelsWithoutChildren(day.club!.records)).toContain('B1');
  expect(levelsWithoutChildren(day.club!.records)).not.toContain('B2');
});

test('before a session is planned, its cards leave out the parts that the club has removed', () => {
  const config = withTypes({ storytelling: { removed_at: '2026-01-10T10:00:00.000Z' } });
  const screensIn = (club: Cohort) => {
    const day = dayOf(aSession(), { teams: [aClass()], students: [aChild()], club });
    // The config goes in twice: through the club, from which the day and its plan are made, and
    // directly to the cards, which read it for themselves.
    const [card] = cardsOf(day, { pack: 'SEASON_A', lesson: 'L02' }, ['A1'], club.config);
    return card!.rows.map(({ screen_id }) => screen_id);
  };
  const usual = screensIn(aClub());
  // Without this check the comparison below would also pass if P2 had never been on the card.
  expect(usual).toContain('P2');
  // Comparing the full lists shows that only P2 went, and that the other screens kept their order.
  expect(screensIn({ ...aClub(), config: { ...aClub().config, ...config } })).toEqual(
    usual.filter(screen => screen !== 'P2'),
  );
});

test('the card dictates to each class the words of its own season', () => {
  // Two rounds and two classes make four keys, such as `station_split-2@class-1`, so a class keeps
  // its lesson in whichever round it is looked up.
  const lessons = Object.fromEntries(
    ROUNDS.flatMap(({ instance_id }) => [
      [`${instance_id}@class-1`, { pack: 'SEASON_A', lesson: 'L12' } as const],
      [`${instance_id}@class-2`, { pack: 'SEASON_B', lesson: 'L01' } as const],
    ]),
  );
  const day = dayOf(aSession({ club_plan: aPlan(ROUNDS, { lessons }) }));
  const [card] = cardsOf(day, { pack: 'SEASON_A', lesson: 'L12' });
  expect(card?.dictation).toBe('Dictation (M to show): P4 rain, jug, toad.');
});

test('a class without a lesson still has its story question and game words on the cards', () => {
  const given = { pack: 'SEASON_A', lesson: 'L05' } as const;
  const rounds = ROUNDS.map(({ instance_id }) => instance_id);
  // A null lesson is stored for the second class in both rounds: its children are there, but it
  // has nothing to learn in Groups.
  const lessons = Object.fromEntries(
    rounds.flatMap(id => [
      [`${id}@class-1`, given],
      [`${id}@class-2`, null],
    ]),
  );
  const blocks = [aBlock('storytelling'), aBlock('tiered_qa'), aBlock('learning_game')];
  const session = sessionOfWeek(5, {}, { club_plan: aPlan([...ROUNDS, ...blocks], { lessons }) });
  // Makes an object from screen id to the joined things to bring for each adult, so that a test
  // can ask for `P6` or `QA` by name.
  const broughtBy = (students: readonly Student[]) =>
    cardsOf(dayOf(session, { students }), given, ['A1', 'A2']).map(({ rows }) =>
      Object.fromEntries(rows.map(({ screen_id, bring }) => [screen_id, bring.join(' ')])),
    );
  const [a1, a2] = broughtBy(ONE_IN_EACH);
  // The pattern wants F1 before F2 after the same heading, so both classes must have words in the
  // one list.
  expect(a1!.P6).toMatch(/Game words: .*F1.*F2/);
  expect(a2!.QA).toContain('F2');
  // Now the second class has no children, with the plan unchanged. An absent class loses its words
  // and question, unlike a class that merely has no lesson.
  const [alone, helper] = broughtBy(ONE_IN_EACH.slice(0, 1));
  expect(alone!.P6).not.toContain('F2');
  expect(helper!.QA).not.toContain('F2');
});

test('a class that repeats its lesson builds the words of that one while its round is hidden', () => {
  // Only the first round stays enabled, so the B2 words have to be found without the round that
  // has B2 as its `left_group`.
  const rounds = ROUNDS.map((block, i) => ({ ...block, enabled: i === 0 }));
  const lessons = {
    'station_split-1@class-1': { pack: 'SEASON_A', lesson: 'L08' },
    'station_split-1@class-2': { pack: 'SEASON_A', lesson: 'L05' },
  } as const;
  const day = dayOf(sessionOfWeek(8, {}, { club_plan: aPlan(rounds, { lessons }) }));
  // The script is asked for by the first class's lesson, L08, yet it must carry the second class's
  // words from L05.
  const ref = { pack: 'SEASON_A', lesson: 'L08' } as const;
  const { script } = sessionScriptOf(day, ref, null)!;
  const repeated = seasonRegistry
    .seasonOf('SEASON_A')!
    .lessons.find(each => each.lesson_id === 'L05')!;
  expect(wordChainOf(script, 'B2')).toEqual(wordChainOf(repeated, 'B2'));
});

test('on the day of the show a class that is behind has its own nine words on the card', () => {
  const levels = ['B1', 'B2', 'INT'] as const;
  const teams = levels.map(level => aClass({ team_id: `of-${level}`, level }));
  const students = levels.map(level => aChild({ student_id: level, team_id: `of-${level}` }));
  // In week 11 B1 was given L10 while the others had L11, which leaves B1 one lesson behind in
  // week 12.
  const had = { B1: 'L10', B2: 'L11', INT: 'L11' } as const;
  const lessons = Object.fromEntries(
    levels.map(level => [
      `station_split-1@of-${level}`,
      { pack: 'SEASON_A', lesson: had[level] } as const,
    ]),
  );
  const club_plan = aPlan([aBlock('station_split')], { lessons });
  // The plan of the earlier session is the only record of who had which lesson; week 12 is given
  // no plan of its own.
  const earlier = [sessionOfWeek(11, { B1: 'P' }, { club_plan })];
  const day = dayOf(sessionOfWeek(12), { teams, students, earlier });
  // Confirms the starting point: if B1 had caught up to L12, the words below would prove nothing
  // about a class that is behind.
  expect(day.lessons.B1?.lesson).toBe('L11');
  const [card] = cardsOf(day, { pack: 'SEASON_A', lesson: 'L12' });
  const words = card?.rows.find(row => row.screen_id === 'P6')?.bring.join(' ');
  // The card is asked for by L12, but these nine words after `F1` belong to the class at L11.
  expect(words).toContain('F1 cat, sun, hen, frog, rain, goat, tree, corn, bed');
});
