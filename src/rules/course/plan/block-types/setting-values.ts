/*
 * Decides whether an unknown value fits a setting. One check knows the kind of the field and
 * applies that kind's limits; the other knows no field and accepts several shapes. Both rest on
 * the same small number and list checks.
 */
import { isTextUpTo } from '../../../../base/typed-text.ts';
import { isLessonRef } from '../lessons/is-lesson-ref.ts';
import { isBookChoice } from './block-settings.ts';
import type { BlockField, SettingValue } from './block-type-record.ts';

export const TEXT_SETTING_MAX = 160;

/** Whether a setting of this kind can hold the value. */
export function isFieldValue(
  { kind, options = [] }: Pick<BlockField, 'kind' | 'options'>,
  value: unknown,
): value is SettingValue {
  switch (kind) {
    case 'TOGGLE':
      return typeof value === 'boolean';
    case 'CHOICE':
      // A choice without listed options takes any string.
      return typeof value === 'string' && (options.length === 0 || options.includes(value));
    case 'TEXT':
      return isTextUpTo(value, TEXT_SETTING_MAX);
    case 'NUMBER':
      return isNumberValue(value);
    case 'LESSON':
      // Null is a real value here: no lesson was chosen.
      return value === null || isLessonRef(value);
    case 'BOOK':
      return isBookChoice(value);
    case 'SOUNDS':
      return isTextList(value, 20, 40);
    case 'SEVERAL':
      return isTextList(value, 12, 40);
    case 'LINES':
      return isTextList(value, 3, 60);
  }
}

/** Whether any setting could hold the value: all that a plan can tell without the block's type. */
export function isSettingValue(value: unknown): value is SettingValue {
  // Passing here does not mean that the value suits its field: 5 passes, though a TOGGLE would
  // refuse it.
  return (
    value === null ||
    typeof value === 'boolean' ||
    isTextUpTo(value, TEXT_SETTING_MAX) ||
    isNumberValue(value) ||
    isTextList(value, 20, 40) ||
    isLessonRef(value) ||
    isBookChoice(value)
  );
}

function isNumberValue(value: unknown): value is number {
  // Number.isInteger refuses strings, NaN and fractions, so "7" and 2.5 fail while 0 and 99 pass.
  return Number.isInteger(value) && (value as number) >= 0 && (value as number) <= 99;
}

function isTextList(value: unknown, maxItems: number, maxLength: number): value is string[] {
  if (!Array.isArray(value) || value.length > maxItems) return false;
  // An empty list passes, as there is no item to fail.
  return value.every(item => isTextUpTo(item, maxLength));
}
