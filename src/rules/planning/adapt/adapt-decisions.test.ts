/*
 * Follows one suggestion through applying, undoing, dismissing and taking out by hand, and
 * compares the plan after each step with the one before. The tests share one plan and one applied
 * copy of it, which works because the functions return new plans instead of changing the one they
 * get.
 */
import { expect, test } from 'vitest';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { duplicateBlock } from '../../course/plan/plan-edits.ts';
import {
  applySuggestion,
  dismissSuggestion,
  removePromptLine,
  suggestionState,
  undoSuggestion,
} from './adapt-decisions.ts';

/**
 * Three lines already fill this block, so the suggestion names it but its line must not land
 * there.
 */
const full = aBlock('station_split', { instance_id: 'full', prompt_add: ['a', 'b', 'c'] });
const plan = aPlan([aBlock('station_split'), full, aBlock('tiered_qa')]);
const suggestion = {
  id: 'x',
  prompt_line: 'Once more',
  prompt_blocks: ['station_split-1', 'full'],
};
const applied = applySuggestion(plan, suggestion);

test('applying adds the line once, where there is room, and undoing leaves no trace', () => {
  expect(applied.blocks.map(block => block.prompt_add)).toEqual([
    ['Once more'],
    ['a', 'b', 'c'],
    undefined,
  ]);
  expect(applySuggestion(applied, suggestion)).toEqual(applied);
  // The strict comparison also fails on a key left behind with the value undefined, such as an
  // empty prompt_add or adapt.
  expect(undoSuggestion(applied, 'x')).toStrictEqual(plan);
  expect(undoSuggestion(plan, 'x')).toBe(plan);
  expect(dismissSuggestion(applied, 'x')).toEqual({
    ...plan,
    adapt: [{ id: 'x', decision: 'DISMISSED' }],
  });
});

test('a line can be taken out of one block; its suggestion is then open again', () => {
  // Only the blocks are compared, since the decision itself stays in the plan.
  const without = removePromptLine(applied, 0, 'Once more');
  expect(without.blocks).toStrictEqual(plan.blocks);
  expect(suggestionState(without, suggestion)).toBe('OPEN');
});

test('undoing takes the line out of a copied block, too', () => {
  const undone = undoSuggestion(duplicateBlock(applied, 0), 'x');
  expect(undone).toStrictEqual(duplicateBlock(plan, 0));
});

test('a suggestion is open again when another block should have its line', () => {
  // The same id now asks for a block that lacks the line and has room for it.
  const wider = { ...suggestion, prompt_blocks: ['tiered_qa-1'] };
  expect(suggestionState(plan, suggestion)).toBe('OPEN');
  expect(suggestionState(applied, suggestion)).toBe('APPLIED');
  expect(suggestionState(applied, wider)).toBe('OPEN');
});

test('what an older version switched on is switched off again', () => {
  const undo = [{ instance_id: 'tiered_qa-1', qa_on: ['MORAL'] as const }];
  const old = { ...plan, adapt: [{ id: 'x', decision: 'APPLIED', undo }] as const };
  expect(undoSuggestion(old, 'x').blocks[2]!.content).toEqual({ qa_off: ['MORAL'] });
});
