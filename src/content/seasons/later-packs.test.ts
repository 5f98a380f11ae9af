/*
 * Holds the packs of Seasons B and C to rules that their content must keep: cards agree with the
 * course outline, answers with their questions, and timed cards with the reading record. The suite
 * runs once for each pack, with the expected length of its record passage added as `recordWords`.
 * The tests find a card by track and lesson, such as `INT L05`, and pick its blocks by kind with
 * `blocksOf`.
 */
import { describe, expect, test } from 'vitest';
import { lessonOutline } from '../../rules/course/calendar/course-outline.ts';
import type { CardBlock } from '../../rules/course/cards/mission-cards.ts';
import { cardSpellingWords } from '../../rules/course/cards/partner-dictation.ts';
import { lineWordCounts } from '../../rules/course/cards/word-marks.ts';
import type { LessonId } from '../../rules/model/lesson-ids.ts';
import { widgetsOf } from '../../testing/course/season-lessons.ts';
import { BINGO_WORDS, READING_RECORD } from './card-builders.ts';
import { SEASON_B_PACK } from './season-b/season-b.ts';
import { SEASON_C_PACK } from './season-c/season-c.ts';

describe.each([
  { ...SEASON_B_PACK, recordWords: 97 },
  { ...SEASON_C_PACK, recordWords: 108 },
])('$pack', ({ lessons, mission_cards, mission_sheets, recordWords }) => {
  const lessonOf = (id: LessonId) => lessons.find(({ lesson_id }) => lesson_id === id)!;
  const card = (key: string) =>
    mission_cards.find(({ track, lesson }) => `${track} ${lesson}` === key)!;

  test('an Igbo hint explains a word of its own question', () => {
    const tiers = lessons.flatMap(({ tiered_qa }) => Object.values(tiered_qa.tiers));
    for (const { question, igbo_hint = [] } of tiers) {
      for (const { word } of igbo_hint) expect(question).toContain(word);
    }
  });

  test('the tricky-word tools hold the words of the course', () => {
    for (const id of ['L06', 'L07', 'L08'] as const) {
      expect(widgetsOf(lessonOf(id), 'P4')).toContainEqual({
        type: 'TRICKY_WORDS',
        words: lessonOutline('B2', id).tricky,
      });
    }
  });

  test.each(['INT L05', 'INT L07', 'INT L08', 'ADV L09'])(
    'the back of %s sorts every mixed word once',
    key => {
      const [mixed] = blocksOf(card(key).front, 'WORDS');
      const [families] = blocksOf(card(key).back, 'ANSWERS');
      // A line of answers reads `heading: word, word`, so `ai: rain, tail` gives `rain` and
      // `tail`. The heading is dropped.
      const sorted = families!.items.flatMap(line => line.split(': ')[1]!.split(', '));
      // Sorting copies of both lists ignores the order but still counts repeats, so a word sorted
      // twice or left out fails.
      expect([...sorted].sort()).toEqual([...mixed!.words].sort());
    },
  );

  test.each(['INT L03', 'INT L04', 'INT L05', 'INT L07', 'ADV L07'])(
    '%s has the tricky words of its lesson',
    key => {
      const { track, lesson, front } = card(key);
      // The tricky words are the last WORDS block. `INT L05` also stands in the test above, which
      // takes its first WORDS block as the mixed words, so the order of the two matters.
      expect(blocksOf(front, 'WORDS').at(-1)?.words).toEqual(lessonOutline(track, lesson).tricky);
    },
  );

  test('every word of the bingo board can be called', () => {
    const [board] = blocksOf(card('INT L11').front, 'BINGO');
    // The call list is filtered, not the board. A missing board therefore gives 0 hits instead of
    // 16 and fails.
    expect(BINGO_WORDS.filter(word => board?.words.includes(word))).toHaveLength(16);
  });

  test('every Intermediate card dictates three words with a taught spelling', () => {
    for (const one of mission_cards.filter(({ track }) => track === 'INT')) {
      expect(
        cardSpellingWords(one).filter(({ spelling }) => spelling),
        one.number,
      ).toHaveLength(3);
    }
  });

  test('the task line and the rule fit the card', () => {
    for (const { task_line, rule_note } of mission_cards) {
      expect(task_line.length, task_line).toBeLessThanOrEqual(75);
      expect(rule_note.filter(line => line.length > 49)).toEqual([]);
    }
  });

  test('the cards with a one-minute reading name the passage of the record', () => {
    const [record] = mission_sheets;
    // The throw also narrows the type of the sheet, so that `passage` and `tries` can be read
    // below.
    if (record?.id !== 'FLUENCY_RECORD') throw new Error('the reading record comes first');
    expect(lineWordCounts(record.passage.lines).at(-1)).toBe(recordWords);
    const timed = mission_cards.filter(({ materials }) => materials.includes(READING_RECORD));
    // `tries` must list the timed cards in the order of the pack, not just the same ones.
    expect(timed.map(({ lesson, track }) => ({ lesson, track }))).toEqual(record.tries);
    for (const { front } of timed) {
      expect(blocksOf(front, 'STEPS')[0]?.items.join(' ')).toContain(record.passage.title);
    }
  });
});

/**
 * The type predicate ties the result to the kind asked for, so callers reach `words` or `items`
 * without a cast.
 */
function blocksOf<Kind extends CardBlock['kind']>(blocks: readonly CardBlock[], kind: Kind) {
  return blocks.filter((block): block is CardBlock & { kind: Kind } => block.kind === kind);
}
