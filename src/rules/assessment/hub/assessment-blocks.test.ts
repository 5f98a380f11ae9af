/*
 * Checks which blocks of a plan open the assessments, and which reminders stand under them. Plans
 * are small hand-made lists, except for the preset of a first day. The read helper joins the block
 * reference and the hints into one short string, so that one expected line covers ordinal, half
 * and reminders.
 */
import { expect, test } from 'vitest';
import { aBlock } from '../../../testing/course/plans.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { resolveAssessmentBlock } from './assessment-block-ref.ts';
import { assessmentBlockHints, isAssessmentBlock } from './assessment-blocks.ts';

const tests = (instance_id: string, enabled = true) =>
  aBlock('one_to_one_tests', { instance_id, enabled });
const story = (enabled = true) => aBlock('storytelling', { instance_id: 'story', enabled });

/** Each block as `ordinal/half hints`, or `-` where it is no way into the assessments. */
function read(blocks: readonly PlanBlock[], all = blocks): string[] {
  // The ordinal and the hints depend on the whole plan, so each block is looked up in all, even
  // when only some blocks are listed.
  return blocks.map(({ instance_id }) => {
    const ref = resolveAssessmentBlock(all, instance_id);
    const place = ref ? `${ref.ordinal}/${ref.half}` : '-';
    return [place, ...assessmentBlockHints(all, instance_id)].join(' ');
  });
}

test('the two blocks of a first day are its halves, and the second has both reminders', () => {
  const { blocks } = planFromPreset('week1_baseline', null);
  // On the first day the two test blocks are the second and fourth enabled ones. Only the later
  // one has reminders, with MERGE because another enabled block follows it.
  const both = blocks.filter(isAssessmentBlock);
  expect(read(both, blocks)).toEqual(['2/1', '4/2 GAP_CHECK MERGE']);
  expect(resolveAssessmentBlock(blocks, both[1]!.instance_id)?.label).toBe(
    'One-to-one tests (block 4)',
  );
  // No id at all and an id that the plan does not have both give null.
  expect(resolveAssessmentBlock(blocks, null)).toBeNull();
  expect(resolveAssessmentBlock(blocks, 'gone')).toBeNull();
});

// A block that is switched off counts for nothing: it takes no ordinal, makes no half and does not
// call for MERGE. Three blocks give no halves either, but the last still gets GAP_CHECK, which
// needs two or more.
test.each([
  ['one block, and more to come', [tests('a'), story()], ['1/null MERGE', '-']],
  ['one block, and nothing enabled after it', [tests('a'), story(false)], ['1/null', '-']],
  ['one of two switched off', [tests('a', false), tests('b')], ['-', '1/null']],
  ['three', [tests('a'), tests('b'), tests('c')], ['1/null', '2/null', '3/null GAP_CHECK']],
])('%s: there are no halves', (_, blocks, expected) => {
  expect(read(blocks)).toEqual(expected);
});
