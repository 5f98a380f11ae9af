import { expect, test } from 'vitest';
import { aBlock } from '../../../testing/course/plans.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { resolveAssessmentBlock } from './assessment-block-ref.ts';
import {
  assessmentBlockHints,
  isAssessmentBlock,
  type PlacementTurns,
  placementTurnsText,
  waitingListText,
} from './assessment-blocks.ts';

const tests = (instance_id: string, enabled = true) =>
  aBlock('one_to_one_tests', { instance_id, enabled });
const story = (enabled = true) => aBlock('storytelling', { instance_id: 'story', enabled });

/** Each block as `ordinal/half hints`, or `-` where it is no way into the assessments. */
function read(blocks: readonly PlanBlock[], all = blocks): string[] {
  return blocks.map(({ instance_id }) => {
    const ref = resolveAssessmentBlock(all, instance_id);
    const place = ref ? `${ref.ordinal}/${ref.half}` : '-';
    return [place, ...assessmentBlockHints(all, instance_id)].join(' ');
  });
}

test('the two blocks of a first day are its halves, and the second has both reminders', () => {
  const { blocks } = planFromPreset('week1_baseline', null);
  const both = blocks.filter(isAssessmentBlock);
  expect(read(both, blocks)).toEqual(['2/1', '4/2 GAP_CHECK MERGE']);
  expect(resolveAssessmentBlock(blocks, both[1]!.instance_id)?.label).toBe(
    'One-to-one tests (block 4)',
  );
  expect(resolveAssessmentBlock(blocks, null)).toBeNull();
  expect(resolveAssessmentBlock(blocks, 'gone')).toBeNull();
});

test.each([
  ['one block, and more to come', [tests('a'), story()], ['1/null MERGE', '-']],
  ['one block, and nothing enabled after it', [tests('a'), story(false)], ['1/null', '-']],
  ['one of two switched off', [tests('a', false), tests('b')], ['-', '1/null']],
  ['three', [tests('a'), tests('b'), tests('c')], ['1/null', '2/null', '3/null GAP_CHECK']],
])('%s: there are no halves', (_, blocks, expected) => {
  expect(read(blocks)).toEqual(expected);
});

const asked = { urgent: 'Checks asked for: Ada.' };

test.each<[string, Partial<PlacementTurns>, string, string]>([
  [
    'who is asked for and others',
    { ...asked, hasOthers: true },
    'No placement checks are planned. Checks asked for: Ada. Check them before or after the session. The others have a level already: their placement can wait.',
    'Checks asked for: Ada. Check them first. The others have a level already: place them again only if there is time.',
  ],
  [
    'who is asked for alone',
    asked,
    'No placement checks are planned. Checks asked for: Ada. Check them before or after the session.',
    'Checks asked for: Ada. Check them first.',
  ],
  [
    'new ones, who is asked for and others',
    { ...asked, newChildren: 1, hasOthers: true },
    'add “One-to-one tests” to the plan. Checks asked for: Ada. Check them next. The others have a level already: their placement can wait.',
    'Place 1 new child first. Checks asked for: Ada. Check them next. The others have a level already: place them again only if there is time.',
  ],
  [
    'who is asked for and those placed long ago',
    { ...asked, longAgo: 2, hasOthers: true },
    'add “One-to-one tests” to the plan. Checks asked for: Ada. Check them first.',
    'Last placed 4 weeks ago or more: 2 children. Place them again, a few in each session. Checks asked for: Ada. Check them first.',
  ],
  [
    'who missed a big assessment, new ones and others',
    { dueForBig: 70, newChildren: 1, hasOthers: true },
    'add “One-to-one tests” to the plan. The others have a level already: their placement can wait.',
    'Big assessment first: 70 children. Place 1 new child next. The others have a level already: place them again only if there is time.',
  ],
  [
    'who missed a big assessment and those placed long ago',
    { dueForBig: 1, longAgo: 2 },
    'Big assessment first: 1 child. Last placed 4 weeks ago or more: 2 children. No placement checks are planned. Place them again, a few each time, before or after the session, or add “One-to-one tests” to the plan.',
    'Big assessment first: 1 child. Last placed 4 weeks ago or more: 2 children. Place them again, a few in each session.',
  ],
  [
    'shortly before a big assessment',
    { ...asked, toRound: 1, hasOthers: true },
    'Check them before or after the session. The others have a level already: their placement can wait.',
    'Checks asked for: Ada. Check them first. The others have a level already: they can wait for the big assessment in 1 week.',
  ],
  [
    'shortly before a big assessment, placed too long ago to wait for it',
    { toRound: 2, longAgo: 3, hasOthers: true },
    'Can’t wait for the big assessment: 3 children. No placement checks are planned. Place them again, a few each time, before or after the session, or add “One-to-one tests” to the plan.',
    'Can’t wait for the big assessment: 3 children. Place them again, a few in each session.',
  ],
  [
    'who missed a big assessment alone',
    { dueForBig: 3 },
    'Big assessment first: 3 children. Do it before or after the session, or add “One-to-one tests” to the plan.',
    'Big assessment first: 3 children.',
  ],
  [
    'who missed a big assessment and others',
    { dueForBig: 1, hasOthers: true },
    'add “One-to-one tests” to the plan. The others have a level already: their placement can wait.',
    'Big assessment first: 1 child. The others have a level already: place them again only if there is time.',
  ],
])(
  'only the others can wait, with or without time for tests: %s',
  (_, given, without, withTests) => {
    const turns = { newChildren: 0, longAgo: 0, hasOthers: false, ...given };
    const { blocks } = planFromPreset('club_standard_120', null);
    const text = waitingListText({ staff_mode: '2_ADULTS', blocks }, turns);
    expect(text?.endsWith(without)).toBe(true);
    expect(placementTurnsText(turns)).toBe(withTests);
  },
);
