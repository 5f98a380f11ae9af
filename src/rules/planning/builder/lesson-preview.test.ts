/*
 * Checks what lessonPreviewOf gives for each type of block with a preview, using lessons of a real
 * season. The preview helper fills in a plan of one block and a full set of inputs, and a test
 * overrides just what it is about.
 */
import { expect, test } from 'vitest';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { aBlock } from '../../../testing/course/plans.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import { everySlot } from '../../course/plan/lessons/lessons-by-slot.ts';
import { lessonPreviewOf, type PreviewInputs } from './lesson-preview.ts';

const season = seasonRegistry.seasonOf('SEASON_A');
const [first, , , , fifth] = season.lessons;

/**
 * B2 gets the fifth lesson and the other slots the first, so the lesson in a result shows which
 * track was read: L05 for B2, L01 otherwise.
 */
const preview = (block: PlanBlock, inputs: Partial<PreviewInputs> = {}) =>
  lessonPreviewOf({
    block,
    blocks: [block],
    staff_mode: '3_ADULTS',
    lesson: first!,
    set: { ...everySlot(first!), B2: fifth! },
    // Only the sound s counts as recorded, and no word does.
    seasonOf: () => season,
    clips: { sound: id => id === 's', word: () => false },
    ...inputs,
  });

test('a groups block previews the lesson of the class at the big screen', () => {
  expect(preview(aBlock('station_split', { content: { left_group: 'B2' } }))).toMatchObject({
    tracks: ['B2'],
    alert: { lesson_id: 'L05' },
    pages: [],
  });
  expect(preview(aBlock('station_split'))).toMatchObject({
    alert: { lesson_id: 'L01' },
    sounds: expect.arrayContaining([{ id: 's', label: 's', recorded: true }]),
    chain: null,
  });
});

// The silent_signal row still has a full set of lessons: a null lesson alone decides on NO_LESSON.
test.each<[PlanBlock, Partial<PreviewInputs>, object]>([
  [aBlock('storytelling', { content: { story: 'L05' } }), {}, { kind: 'STORY', from: 'L05' }],
  [aBlock('storytelling'), { lesson: { ...first!, screens: [] } }, { kind: 'NO_STORY' }],
  [aBlock('silent_signal'), { lesson: null }, { kind: 'NO_LESSON' }],
  [aBlock('tiered_qa'), {}, { kind: 'QA', story_title: first!.tiered_qa.story_title }],
])('the other previews (%#)', (block, inputs, expected) => {
  expect(preview(block, inputs)).toMatchObject(expected);
});
