/*
 * Builds score cards and mark lists for tests of the practice script, starting from its standard
 * marks. Chosen passage words are marked afresh through the real `editMark`, and the nonword marks
 * are added back unchanged behind them.
 */
import { editMark, type ItemMark, type MarkAction } from '../../rules/assessment/marks/marks.ts';
import type { IrrScoreCard } from '../../rules/assessment/practice/agreement.ts';
import { IRR_PRACTICE_V1 } from '../../rules/assessment/practice/built-in-script.ts';
import { standardMarks } from '../../rules/assessment/practice/practice-script.ts';

/** A1's card of the practice in room 0417, marked exactly like the standard answer. */
export function aScoreCard(fields: Partial<IrrScoreCard> = {}): IrrScoreCard {
  return {
    room_code: '0417',
    script_id: IRR_PRACTICE_V1.script_id,
    seat: 'T1',
    name: 'Ada',
    submitted_at: '2026-01-17T08:30:00.000Z',
    marks: standardMarks(IRR_PRACTICE_V1),
    ...fields,
  };
}

/** The standard answer with other marks on some words of the passage. */
export function passageMarkedWith(actions: Readonly<Record<number, MarkAction[]>>): ItemMark[] {
  const standard = standardMarks(IRR_PRACTICE_V1);
  const madeUp = standard.filter(mark => mark.subtask === 'NONWORD');
  const passage = Object.entries(actions).reduce<ItemMark[]>(
    (marks, [word, ofWord]) => {
      // Object keys arrive as strings, while `item_index` is compared as a number.
      const index = Number(word);
      const token = IRR_PRACTICE_V1.parts[0]!.tokens[index]!;
      // The word's standard mark is removed first, so the actions start from an unmarked word. An
      // empty list therefore leaves the word without a mark.
      return ofWord.reduce(
        (marked, action) => editMark(marked, 'PARAGRAPH', index, token, action),
        marks.filter(mark => mark.item_index !== index),
      );
    },
    standard.filter(mark => mark.subtask === 'PARAGRAPH'),
  );
  return [...passage, ...madeUp];
}
