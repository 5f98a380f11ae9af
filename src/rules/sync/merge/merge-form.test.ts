/*
 * Checks that mergeForm settles on the same version of a form in whatever order the versions meet,
 * by folding every ordering of them.
 */
import { expect, test } from 'vitest';
import { aVrnhForm } from '../../../testing/assessment/vrnh-forms.ts';
import { by } from '../../../testing/sync/states.ts';
import { mergeForm } from './merge-form.ts';

const DRAFTS = [aVrnhForm(by('phone', '11:00')), aVrnhForm(by('laptop', '12:00'))];
const FINISHED = [
  aVrnhForm({ status: 'FINAL', ...by('laptop', '09:00') }),
  aVrnhForm({ status: 'FINAL', ...by('phone', '10:00') }),
];

test.each([
  ['the later of two drafts', DRAFTS],
  ['the later finished one, though drafts were changed since', [...DRAFTS, ...FINISHED]],
])('of a form’s versions stays %s, in whatever order they come', (_name, versions) => {
  // Each row lists its expected winner last, and all orderings together must leave only that one.
  const kept = ordersOf(versions).map(order => order.reduce(mergeForm));
  expect(new Set(kept)).toEqual(new Set([versions.at(-1)]));
});

/**
 * Every ordering of the items: 2 for the drafts alone, 24 for all four versions.
 */
function ordersOf<T>(items: readonly T[]): T[][] {
  if (items.length < 2) return [[...items]];
  return items.flatMap((item, i) =>
    ordersOf(items.filter((_, other) => other !== i)).map(order => [item, ...order]),
  );
}
