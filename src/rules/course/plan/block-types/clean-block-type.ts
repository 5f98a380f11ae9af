/*
 * Turns whatever is stored for a block type into a complete record that the rest of the code can
 * read without checks. Each part is read by itself, so one bad value costs only that part: it
 * falls back to the built-in type of the same id, or to a plain default. The order matters in
 * normalizeBlockType, where the limits bound the usual minutes and the screen decides the place.
 * Controls and settings that the application reads keep its kind and options; a club's own are
 * rebuilt from the stored words.
 */
import { clamp } from '../../../../base/clamp.ts';
import { type Fields, isFields, withField } from '../../../../base/fields.ts';
import { trimmedTo } from '../../../../base/typed-text.ts';
import { PHASES } from '../../../model/club-constants.ts';
import { WHO_OPTIONS } from '../classes/plan-classes.ts';
import { isBuiltinType } from './block-catalogue.ts';
import {
  BLOCK_PLACES,
  BLOCK_SCOPES,
  type BlockField,
  type BlockType,
  FIELD_KINDS,
  MAIN_FIELD,
  MAIN_KINDS,
  type MainControl,
  SCREEN_KINDS,
} from './block-type-record.ts';
import { BUILTIN_BLOCK_TYPES, CATALOGUE_STAMP } from './builtin-block-types.ts';
import { isFieldValue } from './setting-values.ts';

export const MAX_BLOCK_FIELDS = 12;
export const MAX_CHOICES = 12;
const MAX_RENAMED = 40;
export const BLOCK_TYPE_TEXT_MAX = {
  name: 30,
  about: 200,
  main_label: 16,
  main_text: 40,
  option: 40,
  field: 60,
  screen: 223,
} as const;

/** Settings of a block that its type never sets for it. */
export const RESERVED_FIELD_IDS: readonly string[] = [
  'auto_flip',
  'int_card',
  'adv_card',
  'qa_text',
];

/** A stored type made sound; what can't be read takes the built-in type's value or a plain one. */
export function normalizeBlockType(raw: unknown): BlockType {
  // Nothing throws on bad input: null gives a card named 'New block' that lasts 1 to 90 minutes
  // and is led by T1.
  const stored = isFields(raw) ? raw : {};
  const id = textOf(stored.id);
  const builtin = isBuiltinType(id) ? BUILTIN_BLOCK_TYPES[id] : undefined;
  const min = minutesOf(stored.min, builtin?.min ?? 1);
  // The shortest time wins over the longest. An own type that stores only min 20 gets max 90 and
  // 20 as its usual minutes.
  const max = Math.max(min, minutesOf(stored.max, builtin?.max ?? 90));
  const minutes = minutesOf(stored.minutes, builtin?.minutes ?? min);
  const screen = screenOfType(stored.screen, builtin);
  // Cut but not trimmed, so blanks at the start stay; a text of nothing but blanks is left out of
  // the record.
  const screenText = textOf(stored.screen_text).slice(0, BLOCK_TYPE_TEXT_MAX.screen);
  return {
    id,
    name:
      trimmedTo(textOf(stored.name), BLOCK_TYPE_TEXT_MAX.name) || (builtin?.name ?? 'New block'),
    about: trimmedTo(textOf(stored.about), BLOCK_TYPE_TEXT_MAX.about),
    phase: orNull(stored.phase, PHASES, builtin?.phase ?? null),
    place:
      screen === 'NONE' ? 'AWAY' : oneOf(stored.place, BLOCK_PLACES, builtin?.place ?? 'SCREEN'),
    scope: oneOf(stored.scope, BLOCK_SCOPES, builtin?.scope ?? 'EVERY'),
    minutes: clamp(minutes, min, max),
    min,
    max,
    who: orNull(stored.who, WHO_OPTIONS, builtin ? builtin.who : 'T1'),
    main: cleanMain(stored.main, builtin?.main),
    fields: cleanFields(stored.fields, builtin),
    screen,
    ...(screenText.trim() && { screen_text: screenText }),
    updated_at: typeof stored.updated_at === 'string' ? stored.updated_at : CATALOGUE_STAMP,
    ...(typeof stored.deleted_at === 'string' && { deleted_at: stored.deleted_at }),
    ...(typeof stored.removed_at === 'string' && { removed_at: stored.removed_at }),
  };
}

function cleanMain(raw: unknown, builtin: MainControl | undefined): MainControl {
  const stored = isFields(raw) ? raw : {};
  const kind = oneOf(stored.kind, MAIN_KINDS, 'NONE');
  if (kind === 'NONE') return { kind, label: '' };
  const label = trimmedTo(textOf(stored.label), BLOCK_TYPE_TEXT_MAX.main_label);
  // Bound only while the stored kind is still the built-in one. A club that picks another kind
  // gets a control of its own, without the app mark.
  const bound = builtin?.kind === kind && builtin.app ? builtin : undefined;
  // Here the application supplies the choices itself, as for the game or the book, so nothing but
  // the label is taken from the store.
  if (bound && !bound.options) return { kind, label, app: bound.app };
  if (kind === 'TEXT') {
    const value = trimmedTo(textOf(stored.value), BLOCK_TYPE_TEXT_MAX.main_text);
    return { kind, label, ...(value && { value }) };
  }
  if (kind !== 'CHOICE') return { kind, label };
  // A stored value that is no array gives false and leaves the control without options; an empty
  // array passes and stays an empty list.
  const options = bound?.options ?? (Array.isArray(stored.options) && cleanOptions(stored.options));
  if (!options) return { kind, label };
  // A default that is no longer among the options moves to the first one: 'c' with the options 'a'
  // and 'b' becomes 'a'.
  const value = options.find(option => option === stored.value) ?? options[0];
  return {
    kind,
    label,
    options,
    ...(!bound && cleanRenamed(stored.renamed, options)),
    ...(value !== undefined && { value }),
    ...(bound && { app: bound.app }),
  };
}

function cleanFields(raw: unknown, builtin: BlockType | undefined): BlockField[] {
  const kept = new Map<string, BlockField>();
  for (const stored of Array.isArray(raw) ? raw : []) {
    // Entries that are skipped don't use up one of the twelve places, and what follows the twelfth
    // kept one is dropped.
    if (!isFields(stored) || kept.size === MAX_BLOCK_FIELDS) continue;
    const id = trimmedTo(textOf(stored.id), BLOCK_TYPE_TEXT_MAX.field);
    const isTaken = id === '' || id === MAIN_FIELD || kept.has(id);
    // The first of two equal ids stays. Reserved ids are refused only in built-in types; a club's
    // own type may use them.
    if (isTaken || (builtin && RESERVED_FIELD_IDS.includes(id))) continue;
    const original = builtin?.fields.find(field => field.id === id);
    kept.set(id, original ? withEdits(original, stored) : ownField(id, stored));
  }
  return [...kept.values()];
}

/** The application reads the setting: an edit changes its label and its default, nothing else. */
function withEdits(original: BlockField, stored: Fields): BlockField {
  const label = trimmedTo(textOf(stored.label), BLOCK_TYPE_TEXT_MAX.field) || original.label;
  const { value } = stored;
  // A stored default that doesn't fit the original kind or options is passed over, and the
  // built-in default, if there is one, stays.
  return { ...original, label, ...(isFieldValue(original, value) && { value }) };
}

function ownField(id: string, stored: Fields): BlockField {
  const kind = oneOf(stored.kind, FIELD_KINDS, 'TEXT');
  const label = trimmedTo(textOf(stored.label), BLOCK_TYPE_TEXT_MAX.field);
  const options =
    kind === 'CHOICE'
      ? cleanOptions(Array.isArray(stored.options) ? stored.options : [])
      : undefined;
  const renamed = options && cleanRenamed(stored.renamed, options);
  const field: BlockField = { id, label, kind, ...(options && { options }), ...renamed };
  // The field is put together without its value first, because its kind and options decide whether
  // the stored value fits. The fallback is the first choice; other kinds have none.
  return withField(field, 'value', isFieldValue(field, stored.value) ? stored.value : options?.[0]);
}

function cleanOptions(options: readonly unknown[]): string[] {
  const texts = options.map(option => trimmedTo(textOf(option), BLOCK_TYPE_TEXT_MAX.option));
  // Trimming comes before the set, so 'a' and ' a ' count as one, and the cut comes last, so
  // blanks and doubles take no place from real choices.
  return [...new Set(texts.filter(Boolean))].slice(0, MAX_CHOICES);
}

/** The newest of those that still lead to a choice. */
function cleanRenamed(raw: unknown, options: readonly string[]): Pick<BlockField, 'renamed'> {
  // An entry leads from an old name to the present one. With { slow: 'calm' } a block that still
  // holds 'slow' reads as 'calm'; once 'calm' is no option, the entry leads nowhere and goes.
  const entries = Object.entries(isFields(raw) ? raw : {}).filter(
    (entry): entry is [string, string] => options.some(option => option === entry[1]),
  );
  return entries.length > 0 ? { renamed: Object.fromEntries(entries.slice(-MAX_RENAMED)) } : {};
}

/** Only a built-in type has a screen of the application's own. */
function screenOfType(stored: unknown, builtin: BlockType | undefined): BlockType['screen'] {
  const screen = oneOf(stored, SCREEN_KINDS, builtin ? 'APP' : 'CARD');
  return screen === 'APP' && !builtin ? 'CARD' : screen;
}

function minutesOf(value: unknown, fallback: number): number {
  // Number.isFinite doesn't convert, so the text '20' takes the fallback. Of real numbers, 7.6
  // becomes 8, 0 becomes 1 and 200 becomes 90.
  return Number.isFinite(value) ? clamp(Math.round(value as number), 1, 90) : fallback;
}

function textOf(value: unknown): string {
  return typeof value === 'string' ? value : '';
}

function oneOf<Choice extends string>(
  value: unknown,
  choices: readonly Choice[],
  fallback: NoInfer<Choice>,
): Choice {
  // Returning the found element, not the value, gives the result its narrow type without a cast.
  return choices.find(choice => choice === value) ?? fallback;
}

function orNull<Choice extends string>(
  value: unknown,
  choices: readonly Choice[],
  fallback: NoInfer<Choice> | null,
): Choice | null {
  // A stored null is an answer, such as a block that nobody leads, and must not be replaced by the
  // fallback; a missing or unknown value is.
  return value === null ? null : (choices.find(choice => choice === value) ?? fallback);
}
