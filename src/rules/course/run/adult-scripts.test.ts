/*
 * Checks the two things an adult reads: the card on their own screen while a view is up, and the
 * printed script for the whole session. bigScreenPart and firstSentence are tested in between. The
 * tests start from the sample lesson, to which lessonAt adds a lesson id and a grammar card.
 * cardFor and scriptOf fill in the usual options and spread a test's own over them, so a case
 * names only what it changes.
 */
import { describe, expect, test } from 'vitest';
import { aLesson } from '../../../testing/course/lessons.ts';
import { aMissionCard } from '../../../testing/course/mission-cards.ts';
import { aBlock } from '../../../testing/course/plans.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import type { ScriptAdult } from '../lesson/lesson-script.ts';
import { twoAdultLesson } from '../plan/lessons/applied-lesson.ts';
import { withLibraryBook } from '../story/library-lesson.ts';
import { CHECKER_LEXICON } from '../words/lists/phonics-lexicon.ts';
import { TRICKY_FAMILIES } from '../words/lists/tricky-words.ts';
import { PHONEMES } from '../words/phonemes.ts';
import { type AdultCardOptions, adultCard } from './adult-cards.ts';
import { type AdultScriptOptions, adultScript } from './adult-scripts.ts';
import { buildPacing, type Pacing, presetPacing } from './pacing.ts';
import { bigScreenPart, firstSentence } from './script-adults.ts';

/**
 * Fixes the minutes and the order of the rows expected below, such as 5–33 for P3.
 */
const template = presetPacing('club_standard_120');
/**
 * The INT card has plain words; the ADV card has an action with a tense, which the grammar lines
 * further down rely on.
 */
const cards = [
  aMissionCard('INT', '1A', 'L01', [{ kind: 'WORDS', label: 'Read', words: ['stop'] }]),
  aMissionCard('ADV', '2A', 'L02', [{ kind: 'ACTION', action: 'Roll your hands.', tense: 'Now' }]),
];

/** The sample lesson with grammar on the advanced table's card. */
const lessonAt = (lesson_id: LessonId) => {
  const screens = aLesson().screens.map(screen => {
    // Only a split station has the right side with the ADV table, so the other screens pass
    // unchanged. The id #2A matches the ADV card in cards.
    if (screen.layout_mode !== 'SPLIT_STATION') return screen;
    const { left, right } = screen.big_screen_ui;
    const ADV = { ...right.ADV, card_id: '#2A' };
    return { ...screen, big_screen_ui: { left, right: { ...right, ADV } } };
  });
  const lesson = aLesson({ lesson_id, screens });
  // lessonsOf gives this one lesson whatever it is asked for, so the review material comes from
  // the sample words.
  return { lesson, review: { lessonsOf: () => [lesson], lexicon: CHECKER_LEXICON } };
};

describe('an adult’s card for the view on the big screen', () => {
  // The lesson is at L01 in every call. A test about another lesson number has to pass it in
  // quick, because the material is chosen by that id.
  const cardFor = (
    view: Parameters<typeof adultCard>[1],
    options: Partial<AdultCardOptions> = {},
  ) =>
    adultCard(lessonAt('L01').lesson, view, {
      scope: 'ALL',
      adult: 'A2',
      template,
      alert: null,
      ...options,
    });

  test('lists who does what; nobody without a task', () => {
    const two = adultCard(twoAdultLesson(aLesson()), 'P5', {
      scope: 'ALL',
      adult: 'A2',
      template,
      alert: null,
    });
    // A3 is missing although the scope is ALL: twoAdultLesson leaves A3 no text here, and empty
    // texts are filtered out.
    expect(two?.actions.map(({ adult, mine }) => [adult, mine])).toEqual([
      ['A1', false],
      ['A2', true],
    ]);
    expect(cardFor('P3')).toMatchObject({ name: 'Groups, round 1', minutes: '5–33' });
    expect(cardFor('P3')?.students.map(({ label }) => label)).toEqual([
      'Fundamental 1',
      'Fundamental 2',
      'Intermediate',
      'Advanced',
    ]);
  });

  test('shows an adult with a small screen only his own task, and the question sheet', () => {
    const card = cardFor('QA', { scope: 'MINE' });
    expect(card?.actions.map(({ adult }) => adult)).toEqual(['A2']);
    // The questions card has a single line for everyone, not one for each track.
    expect(card?.students).toHaveLength(1);
    expect(card?.qa?.lines).toHaveLength(3);
    // Under MINE the tips go only to the adults in STORY_TIP_SEATS, so A3 gets null.
    expect(cardFor('P2', { scope: 'MINE', adult: 'A3' })?.talk).toBeNull();
  });

  test('is not there for views without a lesson screen', () => {
    expect([cardFor('BREAK'), cardFor('CUSTOM'), cardFor('QUIET')]).toEqual([null, null, null]);
    // The lesson has questions, but a session made of one break has no QA segment, and the card
    // needs both.
    expect(cardFor('QA', { template: buildPacing([aBlock('break')]) })).toBeNull();
  });

  test('leaves the class at the screen its time when it meets new sounds', () => {
    const materialIn = (lesson_id: LessonId) => {
      const { review } = lessonAt(lesson_id);
      const quick = { lesson_id, phonemes: PHONEMES };
      return cardFor('P3', { quick, review });
    };
    // B1 is at the screen in P3. At L05 it meets new sounds, so its warm-up list and its dictation
    // are left out and only B2's list stays; at L07 both are back.
    const withNewSounds = materialIn('L05');
    expect(withNewSounds?.quick?.lists.map(({ track }) => track)).toEqual(['B2']);
    expect(withNewSounds?.dictation).toBeNull();
    const without = materialIn('L07');
    expect(without?.quick?.lists.map(({ track }) => track)).toEqual(['B1', 'B2']);
    expect(without?.dictation).toMatchObject({ track: 'B1', words: ['sit', 'pan'] });
  });

  test('sends A2 for paper cards only where the class in the offline corner has some', () => {
    // B2 has cards in both rounds. In P3 it sits in the offline corner, so A2 is told how to
    // start; in P4 it is at the screen, so how is null.
    const tracks = { B1: 'L12', B2: 'L11' } as const;
    const quick = { lesson_id: 'L12', phonemes: PHONEMES, tracks } as const;
    const asked = (view: 'P3' | 'P4') => cardFor(view, { quick })?.quick;
    expect(asked('P3')).toMatchObject({ lists: [{ track: 'B2', where: 'OFFLINE' }] });
    expect(asked('P3')?.how).toMatch(/^A2: start the offline corner/);
    expect(asked('P4')).toMatchObject({ lists: [{ track: 'B2', where: 'SCREEN' }], how: null });
  });

  test('has the tricky words with their hints, and what the mission cards call for', () => {
    expect(cardFor('P4', { families: TRICKY_FAMILIES })?.tricky).toMatchObject({
      words: ['I', 'the'],
      hints: [expect.stringContaining('I: '), expect.stringContaining('the: ')],
    });
    // The partner line and the grammar lines depend on the mission cards passed here. The ADV task
    // has an action and a tense, and the two grammar lines speak of one each.
    const station = cardFor('P3', { cards });
    expect(station?.partner).toBe('Cards end with partner dictation: one reads, one writes.');
    expect(station?.grammar).toEqual([
      'Do the action for each colour as they find the words.',
      'Tenses: point behind for past, in front for future.',
    ]);
  });
});

test('nothing written for the adults reaches the big screen', () => {
  // Comparing the whole list of keys makes any added field fail, teacher text included; a match on
  // chosen fields would let it through.
  expect(Object.keys(bigScreenPart(aLesson(), 'P3') ?? {})).toEqual([
    'screen_id',
    'layout_mode',
    'big_screen_ui',
  ]);
  expect(bigScreenPart(aLesson(), 'QA')).toBeNull();
});

// The mark must be followed by a space to end a sentence, so the dot in 1.5 does not cut the text.
// Without such a mark the whole text comes back, trimmed.
test.each([
  ['Sing. Then clap.', 'Sing.'],
  ['Say “s”! Wait', 'Say “s”!'],
  ['Use 1.5 litres and stop', 'Use 1.5 litres and stop'],
  ['  No end  ', 'No end'],
])('the first sentence of "%s" is "%s"', (text, sentence) => {
  expect(firstSentence(text)).toBe(sentence);
});

describe('an adult’s printed script', () => {
  const scriptOf = (
    adult: ScriptAdult,
    lesson_id: LessonId,
    options: Partial<AdultScriptOptions> = {},
  ) => {
    const { lesson, review } = lessonAt(lesson_id);
    // The lesson and the review come from the same lessonAt call, so both carry the id under test.
    // The test's options are spread last and win.
    const facts = { lesson_id, template, version: 'Standard', phonemes: PHONEMES, review, cards };
    return adultScript(lesson, adult, { ...facts, ...options });
  };
  const rowOf = (script: ReturnType<typeof scriptOf>, view: string) =>
    script.rows.find(({ screen_id }) => screen_id === view);

  test('gives the full text in the first four lessons, then one sentence of each job', () => {
    const lesson = twoAdultLesson(aLesson());
    const options = { template, version: '' };
    // L04 is the last lesson with full text and L05 the first with short ones, so the two scripts
    // hold the border from both sides.
    const early = adultScript(lesson, 'A2', { ...options, lesson_id: 'L04' });
    expect(rowOf(early, 'P1')?.doing).toBe(lesson.screens[0]?.teacher_actions.A2);
    const later = adultScript(lesson, 'A2', { ...options, lesson_id: 'L05' });
    // Each job is shortened on its own. Cutting the joined text to its first sentence would lose
    // the part A2 takes over from A3.
    expect(rowOf(later, 'P1')?.doing).toBe(
      'Stand at the back with the youngest children and do every action with them. Also (no A3 today): Put one bag of bottle caps on each mat.',
    );
  });

  test('lists no sound cards for a picture book that is not on this device', () => {
    const lesson = withLibraryBook(aLesson(), null, 'Not here.');
    const facts = { lesson_id: 'L05', template, version: '', phonemes: PHONEMES } as const;
    const script = adultScript(lesson, 'A1', facts);
    expect(rowOf(script, 'P2')).toMatchObject({ doing: 'Not here.', bring: [], signal: [] });
    // P1 still has things to bring, which shows that only the story's row was emptied and not the
    // whole script.
    expect(rowOf(script, 'P1')?.bring).not.toEqual([]);
  });

  test('follows the session: without questions there is no row and no reminder for them', () => {
    const script = scriptOf('A1', 'L01');
    // The rows follow the session and not the numbers of the views: P2 comes after P4.
    expect(script.rows.map(({ screen_id }) => screen_id)).toEqual([
      'P1',
      'P3',
      'P4',
      'P2',
      'QA',
      'P6',
    ]);
    expect(script.reminder).not.toBeNull();
    // A session of one break has none of the lesson's views, so the reminder and the tricky words
    // go together with the rows.
    const short = scriptOf('A1', 'L01', { template: buildPacing([aBlock('break')]) as Pacing });
    expect(short).toMatchObject({ rows: [], reminder: null, tricky: null });
  });

  test('says what each adult brings', () => {
    const lead = scriptOf('A1', 'L07');
    expect(rowOf(lead, 'P4')?.bring).toEqual([
      expect.stringMatching(/^Sound pairs: \w+ \/ \w+/),
      'Tricky words: I, the',
      '4 sentences on the screen',
    ]);
    expect(rowOf(lead, 'P3')?.bring[2]).toMatch(
      /^Bottle-cap bags, one per pair, with every sound so far: s, a, t/,
    );
    // Without B1 both the bags and the words leave the P3 row. The items are joined so that one
    // pattern covers the whole list.
    const withoutF1 = rowOf(scriptOf('A1', 'L07', { absent: ['B1'] }), 'P3')?.bring;
    expect(withoutF1?.join()).not.toMatch(/bags|words/);
    expect(rowOf(lead, 'P6')?.bring).toEqual([
      'Game words: F1 sat, pin, tap, nap, tin · F2 rain, goat, jam, road · INT and ADV stop, star, spoon, speak',
    ]);
    const atTables = ['Card #1A (INT)', 'Card #2A (ADV)'];
    const forPairs = 'For each pair with a card: a green cap, a red cap, paper and a pencil';
    expect(rowOf(scriptOf('A3', 'L07'), 'P3')?.bring).toEqual([...atTables, forPairs]);

    // What a card asks for is added to the end of the line for pairs, under the name of its group,
    // and makes no item of its own.
    const needsPencil = cards.map(card => ({ ...card, materials: ['RED pencil'] }));
    const forTwo = adultScript(twoAdultLesson(lessonAt('L07').lesson), 'A2', {
      ...{ lesson_id: 'L07', template, version: '', cards: needsPencil },
    });
    // The cards and the line for pairs are what A3 brings when there are three adults; here they
    // are in A2's row, before the bottle caps.
    expect(rowOf(forTwo, 'P3')?.bring).toEqual([
      ...atTables,
      `${forPairs}; INT also RED pencil; ADV also RED pencil`,
      'Bottle caps',
    ]);
  });

  test('has the day’s extra lines at its foot', () => {
    // The foot differs by adult: A1 has the dictation on the screen and the tricky words but no
    // grammar, while A3 has the lines that go with the mission cards and no story tips.
    expect(scriptOf('A1', 'L07')).toMatchObject({
      dictation: 'Dictation (M to show): P3 sit, pan.',
      tricky: 'Tricky words (P4): blend first, find the heart, say it as it looks.',
      grammar: null,
    });
    expect(scriptOf('A3', 'L07')).toMatchObject({
      dictation: 'Cards end with partner dictation.',
      grammar: 'Grammar card: do the colour actions. Past: point behind; future: in front.',
      talk: null,
    });
  });
});
