import { isFields } from '../../../../base/fields.ts';
import { sameJson } from '../../../../base/same-json.ts';
import { packLessonCode } from '../../../model/lesson-codes.ts';
import type { PlanBlock } from '../lesson-plan.ts';
import { isLessonRef } from '../lessons/lesson-entries.ts';
import { isBuiltinType, TYPED_BLOCK } from './block-catalogue.ts';
import type { BlockField, BlockType, SettingValue } from './block-type-record.ts';
import {
  blockSettingValue,
  blockTypeOf,
  isBuiltinEdited,
  isUnheardType,
  mainAsField,
  type TypesConfig,
} from './block-types.ts';
import { BUILTIN_BLOCK_TYPES } from './builtin-block-types.ts';

/** The label of a block's row or view under the name that the club gave its type. */
export function blockTypeLabel(
  config: TypesConfig,
  block: PlanBlock | null | undefined,
  view: string | null,
  label: string,
): string {
  if (!block) return label;
  const { name } = blockTypeOf(config, block);
  if (block.block_type === TYPED_BLOCK) return name;
  const isRenamed = name !== BUILTIN_BLOCK_TYPES[block.block_type].name;
  if (block.type_id || !isBuiltinEdited(config, block.block_type) || !isRenamed) return label;
  if (view === 'P3') return `${name}, round 1`;
  return view === 'P4' ? `${name}, round 2` : name;
}

/** The settings of a block that adults should know of: "Settings: Book: The lesson’s story · Slow". */
export function settingsLine(
  config: TypesConfig,
  block: PlanBlock | null | undefined,
): string | null {
  if (!block) return null;
  const texts = isUnheardType(config, block)
    ? Object.values(block.values ?? {}).map(valueText)
    : shownSettings(blockTypeOf(config, block), block).map(([field, value]) =>
        settingText(field, value),
      );
  const shown = texts.filter(Boolean);
  return shown.length > 0 ? `Settings: ${shown.join(' · ')}` : null;
}

function shownSettings(
  type: BlockType,
  block: PlanBlock,
): [BlockField, SettingValue | undefined][] {
  const main = showsMain(type, block) ? mainAsField(type.main) : null;
  const fields = [...(main ? [main] : []), ...type.fields.filter(field => !field.app)];
  return fields.map(field => [field, blockSettingValue(type, block, field.id)]);
}

/** The lesson, the book and what the application reads itself have their own places on the row. */
function showsMain({ id, main }: BlockType, block: PlanBlock): boolean {
  if (main.kind === 'LESSON' || main.kind === 'BOOK' || main.app) return false;
  const isUsual = isBuiltinType(id) && sameJson(main, BUILTIN_BLOCK_TYPES[id].main);
  return !isUsual || block.values?.main !== undefined;
}

function settingText({ kind, label }: BlockField, value: SettingValue | undefined): string {
  if (kind === 'TOGGLE') return value === true ? label : '';
  const text = valueText(value);
  return text && `${label}: ${text}`;
}

function valueText(value: SettingValue | undefined): string {
  if (value === undefined || typeof value === 'boolean') return '';
  if (value === null) return 'No lesson';
  if (typeof value === 'string') return value.trim();
  if (typeof value === 'number') return String(value);
  if (isLessonRef(value)) return packLessonCode(value.pack, value.lesson);
  if (isFields(value)) {
    return value.src === 'LIBRARY' ? 'A book from Stories' : 'The lesson’s story';
  }
  return value.join(', ');
}
