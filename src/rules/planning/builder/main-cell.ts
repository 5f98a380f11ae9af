import { trimmedTo } from '../../../base/typed-text.ts';
import { type BlockType, MAIN_FIELD } from '../../course/plan/block-types/block-type-record.ts';
import { blockSettingValue } from '../../course/plan/block-types/block-types.ts';
import type { ClassTimelineRow } from '../../course/plan/classes/timeline-rows.ts';
import type { LessonPlan, PlanBlock } from '../../course/plan/lesson-plan.ts';
import { setBlockContent, setBlockValue } from '../../course/plan/plan-edits.ts';

/* The one setting of a block that stands on its row. */

export const MAIN_TEXT_MAX = 40;

/** What follows the first ` · ` is a note on whom the setting touches. */
export function mainCellCaption(
  { main }: BlockType,
  block: PlanBlock,
  row: Pick<ClassTimelineRow, 'whole'>,
): string {
  if (main.kind === 'NONE') return '';
  if (block.block_type === 'silent_signal') return `${main.label} · follows each class`;
  return row.whole ? `${main.label} · every class` : main.label;
}

/** The value of a choice or a text. */
export function mainCellValue(type: BlockType, block: PlanBlock): string {
  const { app, options = [] } = type.main;
  switch (app) {
    case 'spiral':
      return options[(block.content?.spiral ?? startsMixed(type)) ? 0 : 1] ?? '';
    case 'game':
    case 'card_title':
      return block.content?.[app] ?? '';
    default: {
      const value = blockSettingValue(type, block, MAIN_FIELD);
      return typeof value === 'string' ? value : '';
    }
  }
}

export function setMainCellValue(
  plan: LessonPlan,
  index: number,
  type: BlockType,
  text: string,
): LessonPlan {
  const block = plan.blocks[index];
  const { kind, app, options } = type.main;
  const isOfType = block && (block.type_id ?? block.block_type) === type.id;
  if (!isOfType || (kind !== 'CHOICE' && kind !== 'TEXT')) return plan;
  const value = trimmedTo(text, MAIN_TEXT_MAX);
  switch (app) {
    case 'spiral': {
      const isMixed = value !== options?.[1];
      return setBlockContent(plan, index, {
        spiral: isMixed === startsMixed(type) ? undefined : isMixed,
      });
    }
    case 'game':
    case 'card_title':
      return setBlockContent(plan, index, { [app]: value });
    default:
      return setBlockValue(plan, index, MAIN_FIELD, value || undefined, type);
  }
}

/** The warm-up starts with the review mix unless the club has chosen the lesson's own cards. */
function startsMixed({ main: { value, options } }: BlockType): boolean {
  return value === undefined || value === options?.[0];
}
