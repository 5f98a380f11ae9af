/*
 * Runs `scriptCards` on the season A pack and compares finished cards: codes, minutes, things to
 * bring, names. `cardsOf` supplies a full choice for L03 without plan or session, and a test
 * overrides just the fields it is about. Stored and running plans pass through `scriptPlanOf`
 * first, since its result is what `plan` takes. The last test covers the labels of lessons, which
 * need no card.
 */
import { expect, test } from 'vitest';
import { SAMPLE_LESSON } from '../../content/seasons/sample-lesson.ts';
import { SEASON_A_PACK } from '../../content/seasons/season-a/season-a.ts';
import { aBlock, aPlan, withTypes } from '../../testing/course/plans.ts';
import { BUILTIN_BLOCK_TYPES } from '../course/plan/block-types/builtin-block-types.ts';
import { presetBlocks } from '../course/plan/session-presets.ts';
import { NO_A3_MARKER } from '../course/plan/staff-note-texts.ts';
import type { ThemePackId } from '../model/club-constants.ts';
import type { LessonId } from '../model/lesson-ids.ts';
import {
  lessonOptionLabel,
  type ScriptChoice,
  scriptCards,
  templateOfLength,
} from './script-cards.ts';
import { scriptPlanOf } from './script-plan.ts';

/**
 * The adults stand in reverse here, yet the cards come out as A1, A2, A3, because `scriptCards`
 * filters its own list by this one.
 */
const cardsOf = (choice: Partial<ScriptChoice>) =>
  scriptCards({
    season: SEASON_A_PACK,
    lesson_id: 'L03',
    adults: ['A3', 'A2', 'A1'],
    template: 'CLUB_120',
    plan: null,
    config: null,
    sample: SAMPLE_LESSON,
    ...choice,
  });
const STORED = aPlan(presetBlocks('club_standard_120'));

// `100` names no template and `BASELINE` is not among the script templates, so both fall back to
// `CLUB_120`.
test.each([
  ['90', 'Short (90 minutes)', '73–90'],
  ['100', 'Standard (120 minutes)', expect.stringMatching(/–120$/)],
  ['BASELINE', 'Standard (120 minutes)', expect.stringMatching(/–120$/)],
])('the length %s gives the cards of “%s”', (length, version, lastMinutes) => {
  const { cards } = cardsOf({ template: templateOfLength(length) });
  // A3 has two tracks, so that card carries two codes.
  expect(cards.map(({ code }) => code)).toEqual([
    'SA-F1-L03',
    'SA-F2-L03',
    'SA-INT-L03 / SA-ADV-L03',
  ]);
  expect(cards[0]?.version).toBe(version);
  expect(cards[0]?.rows.at(-1)?.minutes).toEqual(lastMinutes);
});

test('the writing that a table works with stands once among what A3 brings', () => {
  const [card] = cardsOf({ lesson_id: 'L12', adults: ['A3'] }).cards;
  const groups = card!.rows.find(({ screen_id }) => screen_id === 'P3')!;
  // Comparing the whole filtered list, not just looking for the entry, is what makes a second
  // mention fail.
  expect(groups.bring.filter(thing => /festival writing/i.test(thing))).toEqual([
    'Our festival writing (INT)',
  ]);
});

test('with two adults, A2 has the jobs of A3 also where no plan is followed', () => {
  // All three adults are still asked for; the staff mode alone takes A3 away.
  const { cards } = cardsOf({ lesson_id: 'L09', staff_mode: '2_ADULTS' });
  expect(cards.map(({ adult }) => adult)).toEqual(['A1', 'A2']);
  const [warmUp, groups] = cards[1]!.rows;
  expect(warmUp!.doing).toContain(`${NO_A3_MARKER}Put the big caps`);
  expect(groups!.bring).toContain('Card #9A (INT)');
});

test('A2 brings all that the offline corner works with, once', () => {
  const [card] = cardsOf({ adults: ['A2'] }).cards;
  const bring = ['P3', 'P4'].map(id => card!.rows.find(row => row.screen_id === id)!.bring);
  // Both parts need the same two things in a different order, and `toEqual` checks that order as
  // well as the absence of duplicates.
  expect(bring).toEqual([
    ['Bottle caps', 'Quick cards'],
    ['Quick cards', 'Bottle caps'],
  ]);
});

test('a running session’s blocks and adults win over its stored plan', () => {
  const blocks = [aBlock('station_split', { duration_min: 25 })];
  // The row `0–25` comes from this single 25-minute block, while the name `Saturday` still comes
  // from the stored plan. `toMatchObject` wants arrays of equal length, so a third card or a
  // second row would fail.
  const pacing = { preset_id: null, staff_mode: '2_ADULTS', blocks } as const;
  const timeline_run = { template: 'CLUB_120', started_at: '', events: [], pacing };
  const { cards } = cardsOf({ plan: scriptPlanOf({ club_plan: STORED, timeline_run }, null) });
  expect(cards).toMatchObject([
    { adult: 'A1', version: 'Lesson plan: Saturday', rows: [{ minutes: '0–25' }] },
    { adult: 'A2', rows: [{ doing: expect.stringContaining(NO_A3_MARKER) }] },
  ]);
  expect(scriptPlanOf({ timeline_run }, null)?.name).toBe('Lesson plan');
});

test('a session without a plan, or with a damaged one, has none to follow', () => {
  expect(scriptPlanOf({}, null)).toBeNull();
  // One unreadable field makes the whole plan null; the good parts are not kept.
  expect(scriptPlanOf({ club_plan: { ...STORED, start_clock: 'noon' } }, null)).toBeNull();
});

test('what the club set for a block type shows on the cards', () => {
  const plan = scriptPlanOf({ club_plan: STORED }, null);
  // Only the value of `tools_off` changes. The other fields are passed on as they are, because
  // `fields` is given as a complete list.
  const fields = BUILTIN_BLOCK_TYPES.station_split.fields.map(field =>
    field.id === 'tools_off' ? { ...field, value: ['SOUND_BUTTONS'] } : field,
  );
  const config = withTypes({ station_split: { fields }, learning_game: { name: 'Play time' } });
  const mustDo = (choice: Partial<ScriptChoice>) =>
    cardsOf(choice).cards[0]?.rows.flatMap(row => row.must);
  // The plan was read with a null config both times, so the different result comes from the config
  // handed to the cards.
  expect(mustDo({ plan })).toContain('SOUND_BUTTONS');
  expect(mustDo({ plan, config })).not.toContain('SOUND_BUTTONS');
  expect(cardsOf({ plan, config }).cards[0]?.rows.at(-1)?.name).toBe('Play time');
});

test('the sample lesson stands in for one that the pack lacks', () => {
  // With no lessons in the pack the theme is the sample's, but the code still names the lesson
  // that was asked for.
  const { cards, isSample } = cardsOf({ season: { ...SEASON_A_PACK, lessons: [] } });
  expect([isSample, cards[0]?.theme, cards[0]?.code]).toEqual([true, 'Sample lesson', 'SA-F1-L03']);
});

test('each lesson says which classes take it', () => {
  const at = (lesson: LessonId, pack: ThemePackId = 'SEASON_A') => ({ pack, lesson });
  const labels = (taken: Parameters<typeof lessonOptionLabel>[2]) =>
    (['L03', 'L04', 'L05'] as const).map(id => lessonOptionLabel('SEASON_A', id, taken));
  // When all four tracks take the lesson, the label names no class.
  const together = { B1: at('L04'), B2: at('L04'), INT: at('L04'), ADV: at('L04') };
  expect(labels(together)).toEqual(['Lesson 3', 'Lesson 4 (this week)', 'Lesson 5']);
  // ADV is at L03 of another season, so Lesson 3 of season A stays unmarked: the pack has to match
  // as well as the lesson.
  expect(labels({ ...together, B1: at('L05'), ADV: at('L03', 'SEASON_B') })).toEqual([
    'Lesson 3',
    'Lesson 4 (this week: Fundamental 2, Intermediate)',
    'Lesson 5 (this week: Fundamental 1)',
  ]);
});
