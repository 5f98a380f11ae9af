/*
 * Feeds the checker a sample lesson with small changes and compares the problems it lists.
 * `sampleWith` builds each broken lesson from a table of paths, and the constants below hold the
 * longer paths that several cases share. The large table covers one broken rule per row. The tests
 * after it cover lost screens, values that are no lesson and packs with a repeated lesson.
 */
import { expect, test } from 'vitest';
import { spliced } from '../../../base/spliced.ts';
import { SAMPLE_LESSON } from '../../../content/seasons/sample-lesson.ts';
import { withValueAt } from '../../../testing/with-value-at.ts';
import { checkLesson, checkSeasonLessons } from './check-lesson.ts';
import { soundButtonWord } from './lesson-builders.ts';

/** The sample lesson as a table of paths may change it: `screens.0.layout_mode`. */
function sampleWith(changes: Record<string, unknown>): object {
  // The changes are applied one after another, each to the result of the one before, so a row can
  // replace a page's text and its glosses together.
  return Object.entries(changes).reduce<object>(
    (lesson, [path, value]) => withValueAt(lesson, path, value),
    SAMPLE_LESSON,
  );
}

/**
 * Bars part the sounds of a spec, as in `s|a|t`.
 */
const words = (...specs: string[]) => specs.map(spec => soundButtonWord(spec));
/**
 * Positions count from 0 here as in the reported paths, so `screens.5` is the sixth screen, P6.
 * The changes use dots throughout, while the checker writes the same place as `$.screens[5]`.
 */
const P1 = 'screens.0.big_screen_ui';
const PAGES = 'screens.1.big_screen_ui.story.pages';
const WIDGETS = 'screens.2.big_screen_ui.left.widgets';
const GAME = 'screens.5.big_screen_ui';
const QA = 'tiered_qa.tiers';

test('the sample lesson passes and comes back as it is', () => {
  // Every other test relies on this one: if the sample had a problem of its own, that problem
  // would turn up in each list of errors below.
  expect(checkLesson(SAMPLE_LESSON)).toEqual({ ok: true, lesson: SAMPLE_LESSON, errors: [] });
});

// Each row holds a name, the changes, and the path and message of the one problem they must cause.
// In the row with nothing but made-up words, B1 has 1 alien of 1 word and fails, while B2 and
// INT_ADV have 1 of 2 and pass.
test.each<[string, Record<string, unknown>, string, string]>([
  [
    'sounds in another order than the course outline',
    { 'tracks.B1.phonemes': ['a', 's', 't'] },
    '$.tracks.B1.phonemes',
    'must match the course outline for B1 L01: [s, a, t]',
  ],
  [
    'an empty list of sounds where none are new',
    { lesson_id: 'L07', 'tracks.B1.phonemes': [] },
    '$.tracks.B1.phonemes',
    'must not be empty',
  ],
  [
    'a layout of another screen',
    { 'screens.2.layout_mode': 'WHOLE_CLASS' },
    '$.screens[2].layout_mode',
    'P3 uses SPLIT_STATION',
  ],
  [
    'a cue too long to say',
    { 'screens.0.teacher_cues': { A1: 'Go!', A2: 'Go!', A3: 'a '.repeat(16) } },
    '$.screens[0].teacher_cues.A3',
    'must be at most 15 words',
  ],
  [
    'a warm-up without cards',
    { [`${P1}.flashcards`]: [] },
    '$.screens[0].big_screen_ui',
    'needs flashcards or a story',
  ],
  [
    'a gloss that a longer one covers',
    {
      [`${PAGES}.2.text`]: 'Ada sat on the red mat.',
      [`${PAGES}.2.glosses`]: [
        { word: 'red', ig: 'uhie' },
        { word: 'red mat', ig: 'ute uhie' },
      ],
    },
    '$.screens[1].big_screen_ui.story.pages[2].glosses[0].word',
    'is not in the page text',
  ],
  [
    'a completion word that is not the last',
    { 'screens.1.big_screen_ui.story.completion': { word: 'hole', page: 2 } },
    '$.screens[1].big_screen_ui.story.completion.word',
    'must be the last word of page 2 ("road")',
  ],
  [
    'a completion on a page that is not there',
    { 'screens.1.big_screen_ui.story.completion': { word: 'road', page: 5 } },
    '$.screens[1].big_screen_ui.story.completion.page',
    'is not a page of the story',
  ],
  [
    'two tables that both want A3 first',
    { 'screens.2.big_screen_ui.right.ADV.first_half': 'TEACHER_LED' },
    '$.screens[2].big_screen_ui.right',
    'A3 is with one group at a time: one TEACHER_LED, one SELF_PACED',
  ],
  [
    'a stop in the middle of a word',
    { [`${WIDGETS}.0.words.0.segments.1.stop`]: true },
    '$.screens[2].big_screen_ui.left.widgets[0].words[0].segments[1].stop',
    'only the last segment can stop',
  ],
  [
    'letters that spell another word',
    { [`${WIDGETS}.0.words.0.word`]: 'tip' },
    '$.screens[2].big_screen_ui.left.widgets[0].words[0].segments',
    'segments spell "pin", not "tip"',
  ],
  [
    'a magic e with one end',
    { [`${WIDGETS}.0.words.0.segments.0.mark`]: 'arc' },
    '$.screens[2].big_screen_ui.left.widgets[0].words[0].segments',
    'arc ends come in a pair',
  ],
  [
    'an arm tap of one sound',
    { [`${WIDGETS}.1.words.0.phonemes`]: ['s'] },
    '$.screens[2].big_screen_ui.left.widgets[1].words[0].phonemes',
    'an arm tap has 2 to 4 sounds',
  ],
  [
    'a word chain of four words',
    { [`${WIDGETS}.2`]: { type: 'WORD_CHAIN', words: words('s|a|t', 'p|a|t', 'p|i|t', 's|i|t') } },
    '$.screens[2].big_screen_ui.left.widgets[2].words',
    'a word chain has 5 to 7 words',
  ],
  [
    'made-up words in a game of real ones',
    { [`${GAME}.alien_words`]: ['zub'] },
    '$.screens[5].big_screen_ui.alien_words',
    'only REAL_OR_ALIEN has made-up words',
  ],
  [
    'a group that has nothing but made-up words',
    {
      [`${GAME}.game_id`]: 'REAL_OR_ALIEN',
      [`${GAME}.tiers`]: { B1: ['zub'], B2: ['rain', 'zub'], INT_ADV: ['zub', 'stop'] },
      [`${GAME}.alien_words`]: ['zub'],
    },
    '$.screens[5].big_screen_ui.tiers.B1',
    'needs at least one real word and one made-up word',
  ],
  [
    'a question that names a level',
    { [`${QA}.MORAL.question`]: 'Is the water level high for the tiered boat?' },
    '$.tiered_qa.tiers.MORAL.question',
    'must not name a level on the big screen (level)',
  ],
  [
    'an answer on a question without one on the screen',
    { [`${QA}.INFERENCE.answer`]: 'To help' },
    '$.tiered_qa.tiers.INFERENCE.answer',
    'only the first question has an answer on the big screen; use listen_for',
  ],
  [
    'three Igbo hints',
    { [`${QA}.LITERAL.igbo_hint`]: Array(3).fill({ word: 'bag', ig: 'akpa' }) },
    '$.tiered_qa.tiers.LITERAL.igbo_hint',
    'expected 1–2 words',
  ],
  [
    'a letter typed in two parts',
    { 'theme.ig': 'Nno\u0323o\u0323' },
    '$.theme.ig',
    'string is not Unicode NFC',
  ],
  [
    'a book of seven pages',
    { 'minibooks.B1.pages': Array(7).fill('Tap!') },
    '$.minibooks.B1.pages',
    'expected 8 items, got 7',
  ],
])('%s is refused', (_, changes, path, message) => {
  // The whole list is compared, so a change may break one rule only. A new row has to keep the
  // rest of the lesson valid, or a second problem makes it fail.
  expect(checkLesson(sampleWith(changes)).errors).toEqual([{ path, message }]);
});

test('a lost screen is named by every screen that moved up', () => {
  // Without P2 the later screens each move up one place, so P3 stands where P2 is due, and so on
  // to P7 in the place of P6.
  const lesson = sampleWith({ screens: spliced(SAMPLE_LESSON.screens, 1, 1) });
  const messages = checkLesson(lesson).errors.map(({ message }) => message);
  expect(messages[0]).toBe('screen 2 must be P2');
  // The count is checked after the screens themselves, which puts this message last. Moving that
  // check in `checkScript` would break this line.
  expect(messages.at(-1)).toBe('expected 7 items, got 6');
});

test('content that is no lesson at all is reported, never thrown', () => {
  // One problem is enough here: the fields are not looked at when the lesson itself is no object.
  expect(checkLesson(null).errors).toEqual([{ path: '$', message: 'expected an object' }]);
  // An empty object does go through all the checks, with every field undefined, so each of them
  // has to cope with that.
  expect(checkLesson({}).ok).toBe(false);
  // A null in place of a screen, and a screen with a list as its content and no id, must both end
  // as problems and not as exceptions.
  expect(checkLesson(sampleWith({ screens: [null, { big_screen_ui: [] }] })).ok).toBe(false);
});

test('a pack names a lesson that it holds twice', () => {
  const lessons = ['L03', 'L04', 'L03'].map(lesson_id => sampleWith({ lesson_id }));
  // Only the second L03, at position 2, is named. The new ids must also leave all other checks
  // content, or more errors would be listed.
  expect(checkSeasonLessons(lessons).errors).toEqual([
    { path: '$[2].lesson_id', message: 'duplicate lesson L03' },
  ]);
});
