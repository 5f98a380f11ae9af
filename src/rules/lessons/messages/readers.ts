import { isFields, isOneOf, isText, isWholeNumber } from '../../../base/fields.ts';

/** What a reader gives for a value that fails its check: null and absence can both be sound. */
export const UNSOUND = Symbol('unsound');

/** Checks a value from another window or device, and gives a clean copy of it. */
export type Reader<Value> = (value: unknown) => Value | typeof UNSOUND;

export type FieldReaders<Shape> = { readonly [Key in keyof Required<Shape>]: Reader<Shape[Key]> };

type TypeReaders<Union extends { readonly type: string }> = {
  readonly [Member in Union as Member['type']]: FieldReaders<Omit<Member, 'type'>>;
};

export function passing<Value>(check: (value: unknown) => value is Value): Reader<Value> {
  return value => (check(value) ? value : UNSOUND);
}

export const flag = passing(value => typeof value === 'boolean');
export const text = passing(isText);

export function whole(min = 0, max = Infinity): Reader<number> {
  return passing(value => isWholeNumber(value, min, max));
}

export function oneOf<const Choice>(choices: readonly Choice[]): Reader<Choice> {
  return passing(value => isOneOf(choices, value));
}

/** The field may be missing; null is not the same. */
export function optional<Value>(read: Reader<Value>): Reader<Value | undefined> {
  return value => (value === undefined ? undefined : read(value));
}

/** The field may be null, but must be there. */
export function nullable<Value>(read: Reader<Value>): Reader<Value | null> {
  return value => (value === null ? null : read(value));
}

export function listOf<Item>(read: Reader<Item>, least = 0): Reader<Item[]> {
  return value => {
    if (!Array.isArray(value) || value.length < least) return UNSOUND;
    const items: Item[] = [];
    for (const given of value) {
      const item = read(given);
      if (item === UNSOUND) return UNSOUND;
      items.push(item);
    }
    return items;
  };
}

/** An object with these fields; any others are left behind. */
export function shaped<Shape>(readers: FieldReaders<Shape>): Reader<Shape> {
  return value => {
    if (!isFields(value)) return UNSOUND;
    const copy: Record<string, unknown> = {};
    for (const [key, read] of Object.entries<Reader<unknown>>(readers)) {
      const field = read(value[key]);
      if (field === UNSOUND) return UNSOUND;
      if (field !== undefined) copy[key] = field;
    }
    return copy as Shape;
  };
}

/** An object whose `type` says which fields it has. */
export function byType<Union extends { readonly type: string }>(
  table: TypeReaders<Union>,
): Reader<Union> {
  const readers = new Map<unknown, Reader<unknown>>(
    Object.entries<object>(table).map(([type, fields]) => [
      type,
      shaped({ type: text, ...fields }),
    ]),
  );
  return value => {
    const read = isFields(value) && readers.get(value.type);
    return read ? (read(value) as Union | typeof UNSOUND) : UNSOUND;
  };
}
