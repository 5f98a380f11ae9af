/** An object whose fields nobody has checked yet: read from a file, a setting or another device. */
export type Fields = Readonly<Record<string, unknown>>;

export function isFields(value: unknown): value is Fields {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

/** The fields of a JSON object; none when the text is anything else. */
export function parseFields(text: string): Fields {
  const value = parseJson(text);
  return isFields(value) ? value : {};
}

/** A text with something in it. */
export function isText(value: unknown): value is string {
  return typeof value === 'string' && value !== '';
}

export function isOneOf<Choice>(choices: readonly Choice[], value: unknown): value is Choice {
  return (choices as readonly unknown[]).includes(value);
}

/** Both ends count. */
export function isWholeNumber(value: unknown, min: number, max: number): value is number {
  return typeof value === 'number' && Number.isInteger(value) && value >= min && value <= max;
}

/** Undefined for a text that is no JSON. */
export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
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

/** Searches the table's own entries, so that a code like `constructor` finds nothing. */
export function nameOfCode<Name extends string>(
  codes: Readonly<Record<Name, string>>,
  code: unknown,
): Name | undefined {
  return (Object.keys(codes) as Name[]).find(name => codes[name] === code);
}
