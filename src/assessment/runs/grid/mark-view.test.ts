/*
 * Checks how a mark is turned into its look, symbol, spoken status and tags, and how the tag
 * menu's columns are ordered. The table has one row for each look, starting with an item that has
 * no mark at all.
 */
import { expect, test } from 'vitest';
import type { ItemMark } from '../../../rules/assessment/marks/marks.ts';
import { builtInPlacement } from '../../../testing/assessment/placement-runs.ts';
import { markView } from './mark-view.ts';
import { tagMenuColumns } from './tag-menu-columns.ts';

const aMark = (fields: Partial<ItemMark>): ItemMark => ({
  subtask: 'PARAGRAPH',
  item_index: 0,
  token: 'then',
  outcome: 'CORRECT',
  ...fields,
});

test.each([
  [undefined, 'correct', '', 'right', ''],
  [aMark({ exempt_tags: ['A-th'] }), 'accent', '[A]', 'accent, right', 'A-th'],
  [
    aMark({ outcome: 'ERROR', error_tags: ['E-bd'], hesitation_3s: true }),
    'error',
    '/',
    'wrong',
    'E-bd 3s',
  ],
  [aMark({ outcome: 'SELF_CORRECTED' }), 'self-corrected', '⊘', 'self-corrected, right', ''],
  [aMark({ outcome: 'SKIPPED_LINE' }), 'skipped', '—', 'line skipped, wrong', ''],
])('%o is drawn as %s', (mark, look, symbol, status, tags) => {
  const view = markView(mark);
  // Joined by spaces, the tags fit the table as one string, which also fixes their order: 3s comes
  // after E-bd.
  expect({ ...view, tags: view.tags.join(' ') }).toEqual({ look, symbol, status, tags });
});

test('the tag that is likely for a word comes first in its column', () => {
  const { accent, errors } = tagMenuColumns(builtInPlacement().igbo_tag_dictionary, 'A-vf');
  expect(accent.map(({ code }) => code)).toEqual(['A-vf', 'A-th', 'A-vw']);
  // A-vf is no error code, so this column keeps the dictionary's order.
  expect(errors.map(({ code }) => code)).toEqual(['E-cd', 'E-ep', 'E-bd', 'E-nm']);
});
