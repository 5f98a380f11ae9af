/*
 * Lists in plain words what is wrong with a type as an adult has typed it, before any cleaning
 * could hide it by cutting or replacing. An empty list means that nothing was found. Problems of
 * the type come first, then those of each setting in order. The messages spell out limits held as
 * constants in clean-block-type.ts, so the two have to change together.
 */
import { isOneOf } from '../../../../base/fields.ts';
import { isBuiltinType } from './block-catalogue.ts';
import { type BlockType, FIELD_KINDS } from './block-type-record.ts';
import { BUILTIN_BLOCK_TYPES } from './builtin-block-types.ts';
import { BLOCK_TYPE_TEXT_MAX, MAX_BLOCK_FIELDS, MAX_CHOICES } from './clean-block-type.ts';

/** What an adult has to change before the type can be saved. */
export function checkBlockType(type: BlockType): string[] {
  const { name, about, min, max, minutes, main, fields } = type;
  const original = isBuiltinType(type.id) ? BUILTIN_BLOCK_TYPES[type.id] : undefined;
  // A control bound to the application has its choices from there. The game of learning_game
  // stores none and would otherwise be told to give 2 to 12.
  const isBound = main.app && original?.main.kind === main.kind && original.main.app === main.app;
  const nameLength = name.trim().length;
  const areMinutes = [min, max, minutes].every(n => Number.isInteger(n) && n >= 1 && n <= 90);
  const problems: string[] = [];

  if (nameLength === 0 || nameLength > BLOCK_TYPE_TEXT_MAX.name) {
    problems.push('Name: up to 30 letters.');
  }
  if (about.trim().length > BLOCK_TYPE_TEXT_MAX.about) problems.push('About: up to 200 letters.');
  if (!areMinutes) {
    problems.push('Minutes: whole numbers from 1 to 90.');
  } else if (min > minutes || minutes > max) {
    problems.push(
      'Minutes: the shortest is not above the usual, and the usual is not above the longest.',
    );
  }
  if (main.label.trim().length > BLOCK_TYPE_TEXT_MAX.main_label) {
    problems.push('On the row: the label is up to 16 letters.');
  }
  if (main.kind === 'CHOICE' && !isBound) problems.push(...choiceProblems(main, 'On the row'));
  if (fields.length > MAX_BLOCK_FIELDS) problems.push('Settings: up to 12.');
  return [...problems, ...fields.flatMap((_, i) => fieldProblems(type, i, original))];
}

function fieldProblems(type: BlockType, index: number, original: BlockType | undefined): string[] {
  const { id, label, kind, options } = type.fields[index]!;
  const where = `Setting ${index + 1}`;
  const labelLength = label.trim().length;
  const counterpart = original?.fields.find(field => field.id === id);
  const problems: string[] = [];
  // Only the later double is reported: with the same id at 0 and 1, the message names Setting 2.
  if (type.fields.findIndex(field => field.id === id) < index) {
    problems.push(`${where}: used twice.`);
  }
  if (labelLength === 0 || labelLength > BLOCK_TYPE_TEXT_MAX.field) {
    problems.push(`${where}: a name up to 60 letters.`);
  }
  // This has to return before the kind check: built-in settings have kinds such as LINES that a
  // club can't pick, and their options are not the club's to change.
  if (counterpart) {
    if (counterpart.kind !== kind) {
      problems.push(`${where}: the app uses this setting; its kind is fixed.`);
    }
    return problems;
  }
  if (!isOneOf(FIELD_KINDS, kind)) problems.push(`${where}: pick a kind.`);
  if (kind === 'CHOICE') problems.push(...choiceProblems({ options }, where));
  return problems;
}

function choiceProblems({ options = [] }: Pick<BlockType['main'], 'options'>, where: string) {
  // Blank rows of the editor are not counted as choices.
  const texts = options.map(option => option.trim()).filter(Boolean);
  const fits = texts.every(text => text.length <= BLOCK_TYPE_TEXT_MAX.option);
  if (texts.length >= 2 && texts.length <= MAX_CHOICES && fits) return [];
  return [`${where}: 2 to 12 choices, each up to 40 letters.`];
}
