/*
 * Checks the mission cards and the reading record of each theme pack. Lessons must find the right
 * card, marked words must really have something to mark, and the back of a card must name the
 * corrections its front needs. Passages meant to be decodable are measured against what the INT
 * track knows by their lesson.
 */
import { describe, expect, test } from 'vitest';
import { CARD_LESSONS, findMissionCard } from '../../rules/course/cards/mission-cards.ts';
import { glueRuns, magicESplit } from '../../rules/course/cards/word-marks.ts';
import { screenOf } from '../../rules/course/lesson/lesson-script.ts';
import {
  DECODABILITY_LIMITS,
  decodabilityFor,
  decodabilityProblems,
} from '../../rules/course/words/decodability.ts';
import { CHECKER_LEXICON } from '../../rules/course/words/lists/phonics-lexicon.ts';
import type { LessonId } from '../../rules/model/lesson-ids.ts';
import { SEASON_PACKS } from './registry.ts';

const MARK_NAMES: Readonly<Record<string, string>> = {
  '.': 'full stop',
  '?': 'question mark',
  '!': 'exclamation mark',
};

describe.each(SEASON_PACKS)('$pack', ({ lessons, mission_cards, mission_sheets }) => {
  test('every Intermediate and Advanced lesson finds its card', () => {
    expect(mission_cards).toHaveLength(20);
    for (const lesson of lessons) {
      for (const screen of ['P3', 'P4'] as const) {
        const { right } = screenOf(lesson, screen)!.big_screen_ui;
        for (const track of ['INT', 'ADV'] as const) {
          const found = findMissionCard(mission_cards, track, right[track].card_id);
          // In a lesson without a card for the track, the search must come back empty. A card that
          // turns up there fails just like a missing one.
          const due = CARD_LESSONS[track].includes(lesson.lesson_id) ? lesson.lesson_id : undefined;
          expect(found?.lesson).toBe(due);
        }
      }
    }
  });

  test('glued letters and magic e words are marked on the cards', () => {
    const unmarked = mission_cards
      .flatMap(({ front }) => front)
      .flatMap(block => {
        // A word in which no glued letters or no magic e can be found would be printed without its
        // mark.
        if (block.kind === 'SLIDE') return block.words.filter(word => !glueRuns(word));
        if (block.kind === 'MAGIC_E') return block.words.filter(({ word }) => !magicESplit(word));
        return [];
      });
    expect(unmarked).toEqual([]);
  });

  test('with the faults mended all lines are right, as the back of the card has them', () => {
    // Splits a line into its words and the mark at its very end. Marks inside the line are
    // ignored.
    const tokens = (line: string): string[] => line.match(/\p{L}+|[.?!]$/gu) ?? [];
    for (const { number, front, back } of mission_cards) {
      const answers = back.flatMap(block => (block.kind === 'ANSWERS' ? block.items : [])).join();
      for (const block of front) {
        if (block.kind !== 'SENTENCES' && block.kind !== 'PASSAGE') continue;
        const printed = block.kind === 'SENTENCES' ? block.items : block.lines;
        // Lines without a mended version are taken as right already. They are then compared with
        // themselves, so just their form is tested.
        for (const [i, line] of (block.mended ?? printed).entries()) {
          // A right line starts with a capital, ends in a mark and has no gaps or brackets left in
          // it.
          expect(line, number).toMatch(/^“?\p{Lu}[^_[\]]*[.?!]”?$/u);
          // What the mended line has and the printed one lacks is a correction. From “the cat sat”
          // to “The cat sat.” these are “The” and the final mark, so the answers must contain
          // “The” and “full stop”.
          const put = tokens(line).filter(token => !tokens(printed[i]!).includes(token));
          for (const token of put) expect(answers, number).toContain(MARK_NAMES[token] ?? token);
        }
      }
    }
  });

  test('the children can read the stories that are written for their lesson', () => {
    const problemsIn = (lines: readonly string[], lesson: LessonId) =>
      decodabilityProblems(
        decodabilityFor(lines.join(' '), 'INT', lesson, CHECKER_LEXICON),
        DECODABILITY_LIMITS.INT_PASSAGE,
      );
    for (const { front, lesson } of mission_cards) {
      for (const block of front) {
        if (block.kind === 'PASSAGE' && block.decodable) {
          // Children read the text before and after mending, so both versions must be readable.
          for (const lines of [block.lines, block.mended ?? block.lines]) {
            expect(problemsIn(lines, lesson), block.title).toEqual([]);
          }
        }
      }
    }
    const [record] = mission_sheets;
    // The throw also narrows the type, so that the passage can be read below.
    if (record?.id !== 'FLUENCY_RECORD') throw new Error('the reading record comes first');
    expect(problemsIn(record.passage.lines, 'L06')).toEqual([]);
  });
});
