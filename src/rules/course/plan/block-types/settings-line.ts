/*
 * Writes one line that tells adults how a block is set. The type of the block decides which
 * settings are worth showing; each is then worded on its own, and an empty text means that it is
 * left out. A block of an unheard type has no field labels to go by, so its stored values are
 * listed bare.
 */
import { isFields } from '../../../../base/fields.ts';
import { sameJson } from '../../../../base/same-json.ts';
import { packLessonCode } from '../../../model/lesson-codes.ts';
import type { PlanBlock } from '../lesson-plan.ts';
import { isLessonRef } from '../lessons/is-lesson-ref.ts';
import { isBuiltinType } from './block-catalogue.ts';
import type { BlockField, BlockType, SettingValue } from './block-type-record.ts';
import {
  blockSettingValue,
  blockTypeOf,
  isUnheardType,
  mainAsField,
  type TypesConfig,
} from './block-types.ts';
import { BUILTIN_BLOCK_TYPES } from './builtin-block-types.ts';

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
  // Settings with nothing to say came back as empty strings. The number 0 survives, because it is
  // already the text "0".
  const shown = texts.filter(Boolean);
  return shown.length > 0 ? `Settings: ${shown.join(' · ')}` : null;
}

function shownSettings(
  type: BlockType,
  block: PlanBlock,
): [BlockField, SettingValue | undefined][] {
  // The main setting comes first, followed by the fields that the application does not read
  // itself.
  const main = showsMain(type, block) ? mainAsField(type.main) : null;
  const fields = [...(main ? [main] : []), ...type.fields.filter(field => !field.app)];
  return fields.map(field => [field, blockSettingValue(type, block, field.id)]);
}

/** The lesson, the book and what the application reads itself have their own places on the row. */
function showsMain({ id, main }: BlockType, block: PlanBlock): boolean {
  if (main.kind === 'LESSON' || main.kind === 'BOOK' || main.app) return false;
  // A ready-made type whose main setting is unchanged shows it only if this block holds a value of
  // its own; an edited main setting is shown in any case.
  const isUsual = isBuiltinType(id) && sameJson(main, BUILTIN_BLOCK_TYPES[id].main);
  return !isUsual || block.values?.main !== undefined;
}

function settingText({ kind, label }: BlockField, value: SettingValue | undefined): string {
  // A toggle is told by its label alone, and only when it is on.
  if (kind === 'TOGGLE') return value === true ? label : '';
  const text = valueText(value);
  // An empty text is returned as it is, so no label stands without a value.
  return text && `${label}: ${text}`;
}

function valueText(value: SettingValue | undefined): string {
  // Without a label a bare true would tell nobody anything.
  if (value === undefined || typeof value === 'boolean') return '';
  if (value === null) return 'No lesson';
  if (typeof value === 'string') return value.trim();
  if (typeof value === 'number') return String(value);
  // This must come before the test for fields: a lesson reference is an object too and would
  // otherwise be worded as a book.
  if (isLessonRef(value)) return packLessonCode(value.pack, value.lesson);
  if (isFields(value)) {
    return value.src === 'LIBRARY' ? 'A book from Stories' : 'The lesson’s story';
  }
  // Only a list of strings is left by now.
  return value.join(', ');
}
