/*
 * Checks which explanations go with each adult's task card and how they read. A day is built from
 * records with scriptDayOf, taskCards makes one card per adult, and taskHelps or helpsToTest turns
 * the card's rows into named texts. What the plan, the assessment windows and the children's
 * classes say about the day decides which texts appear. Helps come in a fixed order, so many
 * checks pick them by position.
 */
import { expect, test } from 'vitest';
import { SAMPLE_LESSON } from '../../content/sample-lesson.ts';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { aChild, aClub } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { DEFAULT_WAVE_WINDOWS } from '../assessment/big/assessment-windows.ts';
import { SCRIPT_ADULTS } from '../course/lesson/lesson-script.ts';
import { planFromPreset } from '../course/plan/plan-from-preset.ts';
import type { Cohort } from '../model/club-config.ts';
import type { Student } from '../model/student.ts';
import { partsDayOf, scriptDayOf } from './script-day.ts';
import { taskCards } from './task-cards.ts';
import { helpsToTest, taskHelps } from './task-helps.ts';

const NGOZI = { teacher_id: 'ngozi', display_name: 'Ngozi', seat: 'T1' } as const;
const OKORO = { teacher_id: 'okoro', display_name: 'Mr Okoro', seat: 'T2' } as const;
const FIRST_DAY = sessionOfWeek(1, {}, { mode: 'WEEK1_BASELINE' });

function helpsOf(students: readonly Student[], club = aClub()) {
  const read = { classSessions: [FIRST_DAY], teams: [], students, teachers: [NGOZI, OKORO] };
  const asked = { session: FIRST_DAY.class_session_id, week: null };
  const today = FIRST_DAY.session_date;
  const day = scriptDayOf(club, read, asked, today, seasonRegistry, SAMPLE_LESSON);
  // One list of helps for each card, in seat order: index 0 is A1, 1 is A2, 2 is A3.
  return taskCards(partsDayOf(day)!, SCRIPT_ADULTS).map(card => taskHelps(card, day.club!));
}

test('between two rounds, whoever tests on paper learns that some children have other cards', () => {
  const config = { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS };
  const club_plan = planFromPreset('week1_baseline', null);
  const today = sessionOfWeek(3, {}, { club_plan });
  const read = {
    classSessions: [sessionOfWeek(2, { ada: 'P' }), today],
    teams: [],
    students: [
      aChild({ student_id: 'ada' }),
      aChild({ student_id: 'zed', created_at: '2026-01-23T09:00:00.000Z' }),
    ],
    teachers: [NGOZI, OKORO],
  };
  const asked = { session: today.class_session_id, week: null };
  // Both calls use the same plan and children, so a difference in the texts can only come from the
  // club passed in.
  const helpsIn = (club: Pick<Cohort, 'config' | 'start_date'>) => {
    const day = scriptDayOf(club, read, asked, today.session_date, seasonRegistry, SAMPLE_LESSON);
    const cards = taskCards(partsDayOf(day)!, ['A1', 'A2']);
    // The first help differs by adult: for A2 it is the one about testing, for A1 the one about
    // classes, because helpsToTest gives A1 nothing here.
    return cards.map(card => taskHelps(card, day.club!)[0]!.text);
  };
  const [lead, second] = helpsIn(aClub({ config }));
  expect(lead).toContain(': Assessment › Big assessment or Assessment › Placement, pick');
  // The text for both kinds of papers ends with the whole placement text, hence “Take a record
  // sheet” further on. Without the windows that placement text stands alone and opens the help.
  expect(second).toMatch(/^The children under “Big assessment” .* Take a record sheet/);
  const [leadWithout, secondWithout] = helpsIn(aClub());
  expect(leadWithout).toContain(': Assessment › Placement, pick');
  expect(secondWithout).toMatch(/^Take a record sheet/);
});

test('in a round, whoever tests on paper learns which form each child reads', () => {
  const config = { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS };
  const [, second, third] = helpsOf([aChild()], aClub({ config }));
  for (const helps of [second, third]) {
    // The opening tells the two texts apart: placement alone starts with “Take a record sheet for
    // each child”.
    expect(helps![0]!.text).toMatch(
      /^Take the cards and the record sheet of the form beside the child’s name/,
    );
  }
});

test.each([
  ['Placement', ['Take the cards and']],
  ['Skill check', ['Take the cards and', 'Of the skill check']],
  ['Placement and skill check', ['Take the cards and', 'Of the skill check']],
])('in a round, a plan with time for “%s” explains the papers that are printed', (main, begins) => {
  const config = { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS };
  const club_plan = aPlan([aBlock('one_to_one_tests', { values: { main } })]);
  const today = sessionOfWeek(12, {}, { club_plan });
  const read = { classSessions: [today], teams: [], students: [aChild()] };
  const asked = { session: today.class_session_id, week: null };
  const club = aClub({ config });
  const day = scriptDayOf(club, read, asked, today.session_date, seasonRegistry, SAMPLE_LESSON);
  const [card] = taskCards(partsDayOf(day)!, ['A2']);
  // No skill check is marked as due, so that help can only come from the plan's own block.
  const helps = helpsToTest('A2', card!.rows, day.club!);
  // Both openings are exactly 18 characters long, enough to tell the helps apart without copying
  // their texts.
  expect(helps.map(({ text }) => text.slice(0, 18))).toEqual(begins);
});

test('on the first day each adult’s paper tells how to teach the short lesson that it names', () => {
  const helps = helpsOf([aChild()]);
  // The order is that of taskHelps: tests, classes, notes, big screen, tables, then the class off
  // the screen. Notes keep the order of their own list, whatever the order of the rows.
  expect(helps.map(ofAdult => ofAdult.map(({ name }) => name))).toEqual([
    [
      'Classes',
      'Icebreaker',
      'Bingo without reading',
      'First, for everybody',
      'First F1 lesson',
      'First F2 lesson',
    ],
    ['Tests without a device', 'Signals', 'First INT lesson', 'Nobody in INT'],
    [
      'Tests without a device',
      'Bingo without reading',
      'Bilingual story',
      'Rhythm game',
      'First ADV lesson',
      'Nobody in ADV',
    ],
  ]);
  // The last three helps of A1 are the one for everybody, F1 and F2; the first two are taken here.
  const [everybody, first] = helps[0]!.slice(-3).map(({ text }) => text);
  expect(everybody).toMatch(/^On the big screen, press → after the title/);
  // This ending is added to the F1 text only where the same adult leads F2 as well.
  expect(first).toMatch(/→: F2’s pages follow\.$/);
  expect(helps[0]![0]!.text).toContain('L0 to F1, L1 to F1, L2 to F2, L3 to INT, L4 to ADV');
  const [lead, second] = helps.map(ofAdult => ofAdult.at(-1)!.text);
  // Nobody knows yet whether INT will have children, so A2 gets just the first sentence of each
  // round, joined by “Halfway:”.
  expect(second).toMatch(/ with F2 in the offline corner\. Halfway: Build .* with F1 in/);
  expect(lead).toMatch(/^Start F1 first: .* Then: Do the actions of ai, j and oa with F2/);
  // The lesson's “A3” becomes the name on the card without its seat: “A2 · Mr Okoro” gives “Mr
  // Okoro”.
  expect(helps[1]!.at(-2)!.text).toMatch(/^Card #1A: .*“Read card #1A with Mr Okoro\./);
  expect(helps[2]!.at(-2)!.text).toMatch(/“Read or tell a tortoise story with your bookmark\./);

  // Once everybody is placed, nobody reads about a class that has no children.
  const placed = helpsOf([aChild({ current_group: 'UGO_A1' })]);
  expect(placed.flat().map(({ name }) => name)).not.toContain('First F2 lesson');
  // With no F2 lesson to lead, the F1 text is the last help and must not send the adult on to F2's
  // pages.
  expect(placed[0]!.at(-1)!.text).not.toContain('F2');
  expect(placed[1]!.map(({ name }) => name)).not.toContain('First INT lesson');

  const ofFundamentals = helpsOf([
    aChild({ current_group: 'UGO_A1' }),
    aChild({ student_id: 'obi', current_group: 'UGO_A2' }),
  ]);
  // “Start F1 first” no longer opens the text, now that A2 has the class away from the screen.
  expect(ofFundamentals[0]!.at(-1)!.text).toMatch(/^Do the actions/);
  const { name, text } = ofFundamentals[1]!.at(-1)!;
  // A2 surely has that class now, so the rounds are printed in full: “Mix” is a later sentence
  // that the short form would drop.
  expect(`${name}: ${text}`).toMatch(/^Bottle caps: Build rain.* Halfway: Build at and sat .* Mix/);
});
