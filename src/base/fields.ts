/** An object whose fields nobody has checked yet: read from a file, a setting or another device. */
export type Fields = Readonly<Record<string, unknown>>;

export function isFields(value: unknown): value is Fields {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

/** A text with something in it. */
export function isText(value: unknown): value is string {
  return typeof value === 'string' && value !== '';
}

export function isOneOf<Choice>(choices: readonly Choice[], value: unknown): value is Choice {
  return (choices as readonly unknown[]).includes(value);
}

/** A list, also an empty one, of nothing but such items. */
export function isListOf<T>(value: unknown, isItem: (item: unknown) => item is T): value is T[] {
  return Array.isArray(value) && value.every(isItem);
}

/** The record with the field set, or without the field when there is nothing to keep in it. */
export function withField<T extends object, Key extends keyof T>(
  record: T,
  key: Key,
  value: T[Key] | undefined,
): T {
  if (value !== undefined) return { ...record, [key]: value };
  const { [key]: _left, ...rest } = record;
  return rest as T;
}

/** The record with the changes in it; the very same record when they change nothing. */
export function withChanges<T extends object>(record: T, changes: Partial<T>): T {
  const keys = Object.keys(changes) as (keyof T)[];
  const isSame = keys.every(key => Object.is(record[key], changes[key]));
  return isSame ? record : { ...record, ...changes };
}
