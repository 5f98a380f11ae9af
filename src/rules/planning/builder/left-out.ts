import { isOneOf } from '../../../base/fields.ts';
import { countText, listText } from '../../../base/figure-text.ts';
import { sameJson } from '../../../base/same-json.ts';
import type { LessonPlan, PlanBlock } from '../../course/plan/lesson-plan.ts';
import { sameLessonRef } from '../../course/plan/lessons/block-lessons.ts';
import { blockIdOf, pickedLessons } from '../../course/plan/lessons/lesson-entries.ts';
import { presetBlocks } from '../../course/plan/session-presets.ts';

/** What somebody has typed or picked in a block, and how a notice names so many of them. */
interface Choice {
  /** Nothing where the block is as it came. */
  readonly of: (block: PlanBlock) => unknown;
  readonly text: (count: number) => string;
}

const PICKED_BOOK = 'the picked book';

const CHOICES: readonly Choice[] = [
  {
    of: ({ block_type, content: { card_title, card_lines } = {} }) =>
      (card_title || card_lines) && { block_type, card_title, card_lines },
    text: count => `the text of ${countText(count, 'card')}`,
  },
  { of: ({ content }) => content?.book ?? content?.story, text: () => PICKED_BOOK },
  { of: ({ content }) => content?.game, text: () => 'the picked game' },
  { of: otherSettings, text: count => `the settings of ${countText(count, 'block')}` },
  { of: ({ prompt_add }) => prompt_add, text: () => 'the applied suggestion' },
  { of: ({ comment }) => comment, text: count => countText(count, 'comment') },
];

/**
 * What somebody had typed, picked or arranged in a plan, and another one in its place does without; null for
 * nothing. Another order, length or choice of blocks is what the new plan was picked for.
 */
export function leftOutText(before: LessonPlan, after: LessonPlan): string | null {
  const hasLeaders = Object.entries(before.who ?? {}).some(
    ([row, who]) => after.who?.[row] !== who,
  );
  const lostLessons = Object.entries(pickedLessons(before)).flatMap(([part, lesson]) =>
    sameLessonRef(after.lessons?.[part], lesson) ? [] : blockIdOf(part),
  );
  // Of a picture book and its questions the lesson says which story is told.
  const stories = before.blocks
    .filter(({ block_type }) => isOneOf(['storytelling', 'tiered_qa'], block_type))
    .map(({ instance_id }) => instance_id);
  const kept = new Set(after.class_blocks?.map(({ id }) => id));
  const blocks = before.blocks.filter(
    ({ instance_id, only, enabled }) =>
      only &&
      enabled &&
      !after.blocks.some(block => block.instance_id === instance_id && block.only === only),
  );
  const parts =
    blocks.length + (before.class_blocks?.filter(({ id }) => !kept.has(id)).length ?? 0);
  const known = [...after.blocks, ...(before.preset_id ? presetBlocks(before.preset_id) : [])];
  const choices = CHOICES.flatMap(({ of, text }) => {
    const isLost = (block: PlanBlock) =>
      of(block) && !blocks.includes(block) && !known.some(other => sameJson(of(other), of(block)));
    const count = before.blocks.filter(isLost).length;
    return count > 0 ? [text(count)] : [];
  });
  const lost = new Set([
    ...(lostLessons.some(id => !stories.includes(id)) ? ['the picked lessons'] : []),
    ...(lostLessons.some(id => stories.includes(id)) ? [PICKED_BOOK] : []),
    ...(hasLeaders ? ['the changed leaders'] : []),
    ...(parts > 0 ? [`${countText(parts, 'part')} for one class only`] : []),
    ...choices,
  ]);
  return lost.size > 0 ? `Left out of the new plan: ${listText([...lost])}.` : null;
}

function otherSettings({ block_type, content = {}, values, staff_notes, chime }: PlanBlock) {
  const { card_title, card_lines, book, story, game, left_group, ...others } = content;
  const settings = { ...others, ...values, ...staff_notes, ...chime };
  return Object.keys(settings).length > 0 && { block_type, settings };
}
