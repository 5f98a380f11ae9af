import { CODE_ALPHABET } from '../home-codes.ts';

/** The width of each field in bits, in the order in which the fields stand in a code. */
export type CodeFields<Name extends string> = Readonly<Record<Name, number>>;

export type CodeError = 'EMPTY' | 'FORMAT' | 'WEEK' | 'CHECK' | 'VERSION' | 'RANGE';

export interface CodeFailure {
  ok: false;
  error: CodeError;
  /** For the family, to be shown as it is. */
  message: string;
}

const CHARACTER_BITS = 5;

/** The value of each character; null when one is not in the alphabet. */
export function codeValues(code: string): number[] | null {
  const values = [...code].map(character => CODE_ALPHABET.indexOf(character));
  return values.includes(-1) ? null : values;
}

// As texts of 0 and 1: a child code has 65 bits, more than a number holds.
function bitsOf(value: number, width: number): string {
  return value.toString(2).padStart(width, '0');
}

export function unpackFields<Name extends string>(
  values: readonly number[],
  fields: CodeFields<Name>,
): Record<Name, number> {
  const bits = values.map(value => bitsOf(value, CHARACTER_BITS)).join('');
  const unpacked = {} as Record<Name, number>;
  let at = 0;
  for (const name of Object.keys(fields) as Name[]) {
    unpacked[name] = Number.parseInt(bits.slice(at, at + fields[name]), 2);
    at += fields[name];
  }
  return unpacked;
}

export function packFields<Name extends string>(
  numbers: Readonly<Record<Name, number>>,
  fields: CodeFields<Name>,
): number[] {
  const names = Object.keys(fields) as Name[];
  const bits = names.map(name => bitsOf(numbers[name], fields[name])).join('');
  return Array.from({ length: bits.length / CHARACTER_BITS }, (_, i) =>
    Number.parseInt(bits.slice(i * CHARACTER_BITS, (i + 1) * CHARACTER_BITS), 2),
  );
}

/** Null for a text with a broken percent escape. */
export function percentDecoded(text: string): string | null {
  try {
    return decodeURIComponent(text);
  } catch {
    return null;
  }
}
