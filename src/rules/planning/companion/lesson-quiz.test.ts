/*
 * Checks that the quiz bank built for a level asks only for what its own lessons have taught by
 * then, and marks the right questions as today's. The first two tests draw six questions for the
 * youngest levels through `quizOf`; the last looks at the whole bank of the older levels, split by
 * `quizOrigin`. All use the real lesson records, so a change to the course content can change the
 * expected words and counts.
 */
import { expect, test } from 'vitest';
import { LESSON_RECORDS } from '../../../content/lessons/lesson-records.ts';
import { knownUpTo, lessonOutline } from '../../course/calendar/course-outline.ts';
import { PHONICS_LEXICON } from '../../course/words/lists/phonics-lexicon.ts';
import { findWord } from '../../course/words/week-words.ts';
import type { QuizItem } from '../../lessons/records/quiz-items.ts';
import { bankItems, isSpacedItem } from '../../lessons/records/quiz-sets.ts';
import { LESSON_IDS, type LessonId } from '../../model/lesson-ids.ts';
import { quizInForce, quizMixText, quizOrigin, withNewQuestions } from './class-quiz.ts';
import { quizBankOfLevel } from './lesson-quiz.ts';

/**
 * For these two kinds the target is itself a sound id; otherwise it is looked up as a word. A word
 * missing from the lexicon gives no sounds.
 */
const soundsOf = ({ kind, target }: QuizItem): readonly string[] =>
  kind === 'SAY_SOUND' || kind === 'PICK_PICTURE'
    ? [target]
    : (findWord(PHONICS_LEXICON.words, target)?.phoneme_ids ?? []);

function quizOf(level: 'B1' | 'B2', lesson: LessonId) {
  const bank = quizBankOfLevel({ level, lesson }, LESSON_RECORDS);
  // Starts from the default quiz and draws again at the next seed, now with six questions.
  const quiz = withNewQuestions(bank, quizInForce(bank, null), 6);
  return bankItems(bank, quiz.ids).map(item => ({ item, isEarlier: isSpacedItem(bank, item) }));
}

test.each(['B1', 'B2'] as const)(
  'in %s no lesson is asked for sounds to come, and a new sound is today’s',
  level => {
    for (const lesson of LESSON_IDS) {
      const { sounds = [] } = lessonOutline(level, lesson);
      const known = knownUpTo(level, lesson);
      const asked = quizOf(level, lesson);
      // Holds in review lessons too, because the draw widens until earlier questions fill the gap.
      expect(asked, lesson).toHaveLength(6);
      for (const { item, isEarlier } of asked) {
        // A tricky word is learnt whole, so the word itself must be known and the checks on its
        // sounds are skipped.
        if (item.kind === 'READ_TRICKY') {
          expect(known.tricky, lesson).toContain(item.target);
          continue;
        }
        expect(known.sounds, lesson).toEqual(expect.arrayContaining([...soundsOf(item)]));
        // One new sound is enough to make a question today's, even if its other sounds are old.
        expect(isEarlier, `${lesson} ${item.target}`).toBe(
          !soundsOf(item).some(sound => sounds.includes(sound)),
        );
      }
    }
  },
);

test('most questions are on the new sounds; on the first day all, in a review none', () => {
  const todays = (lesson: LessonId) => quizOf('B1', lesson).filter(({ isEarlier }) => !isEarlier);
  expect((['L01', 'L02', 'L08'] as const).map(lesson => todays(lesson).length)).toEqual([6, 4, 0]);
});

// The columns are level, lesson, today's words, earlier words and the mix text. In L02 only
// "trick" is new, so at most one question in five is today's, which is no more than half: "Some of
// today's lesson".
test.each([
  ['INT', 'L01', 'spoon stop storm', '', "Mostly today's lesson, some review."],
  ['INT', 'L02', 'trick', 'spoon stop storm', "Some of today's lesson, the rest is review."],
  ['INT', 'L03', '', 'spoon stop storm trick', "All review, nothing new from today's lesson."],
  [
    'INT',
    'L06',
    'lost pond rest vest',
    'spoon stop storm trick',
    "Mostly today's lesson, some review.",
  ],
  ['ADV', 'L01', '', '', "All review, nothing new from today's lesson."],
] as const)(
  '%s in %s is asked only for consonants side by side that it was taught',
  (level, lesson, today, earlier, mix) => {
    const bank = quizBankOfLevel({ level, lesson }, LESSON_RECORDS);
    const wordsOf = (origin: string) =>
      bank.quiz_bank.filter(item => quizOrigin(bank, item) === origin).map(item => item.target);
    // Sorted, because the bank starts at a different question in each lesson.
    expect(wordsOf('TODAY').sort().join(' ')).toBe(today);
    expect(wordsOf('EARLIER').sort().join(' ')).toBe(earlier);
    const before = wordsOf('KNOWN_BEFORE');
    expect(before).toEqual(expect.arrayContaining(['moon', 'sheep', 'she']));
    // Apart from "sat", these have consonants side by side that the level was not taught before
    // its first lesson. "sat" is left out as too easy: it is a first short word, kept for the
    // youngest.
    for (const untaught of ['snap', 'desk', 'bench', 'ant', 'gift', 'jump', 'frog', 'sat']) {
      expect(before).not.toContain(untaught);
    }
    const { ids } = withNewQuestions(bank, quizInForce(bank, null));
    expect(ids).toHaveLength(5);
    expect(quizMixText(bankItems(bank, ids).map(item => quizOrigin(bank, item)))).toBe(mix);
  },
);
