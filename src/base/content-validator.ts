import { type Fields, isFields, isOneOf } from './fields.ts';

export interface ContentProblem {
  /** Where it lies, from the root `$`: `$.forms[0].title`. */
  readonly path: string;
  readonly message: string;
}

/**
 * Checks built-in content and collects every problem, so that the maintainer sees them all at once.
 * Each typed check gives the value back when it passes; callers skip what lies below a failed one.
 */
export class ContentValidator {
  readonly errors: ContentProblem[] = [];

  fail(path: string, message: string): void {
    this.errors.push({ path, message });
  }

  obj(value: unknown, path: string): Fields | undefined {
    return this.#passed(isFields(value), value as Fields, path, 'expected an object');
  }

  arr(value: unknown, path: string): readonly unknown[] | undefined {
    return this.#passed(Array.isArray(value), value as unknown[], path, 'expected an array');
  }

  str(value: unknown, path: string): string | undefined {
    return this.#passed(typeof value === 'string', value as string, path, 'expected a string');
  }

  num(value: unknown, path: string): number | undefined {
    const isNumber = Number.isFinite(value) && (value as number) >= 0;
    return this.#passed(isNumber, value as number, path, 'expected a non-negative number');
  }

  int(value: unknown, path: string): number | undefined {
    const isWhole = Number.isInteger(value) && (value as number) >= 0;
    return this.#passed(isWhole, value as number, path, 'expected a non-negative integer');
  }

  bool(value: unknown, path: string): boolean | undefined {
    return this.#passed(typeof value === 'boolean', value as boolean, path, 'expected a boolean');
  }

  oneOf<Choice extends string>(
    value: unknown,
    choices: readonly Choice[],
    path: string,
  ): Choice | undefined {
    const isChoice = isOneOf(choices, value);
    return this.#passed(isChoice, value as Choice, path, `expected one of ${choices.join(', ')}`);
  }

  /** A list of texts; nothing when any element is no text. */
  strings(value: unknown, path: string): readonly string[] | undefined {
    const list = this.arr(value, path);
    const texts = list?.map((item, i) => this.str(item, `${path}[${i}]`));
    return texts?.every(text => text !== undefined) ? (list as readonly string[]) : undefined;
  }

  /** Runs `check` on every element that is an object. */
  objects(
    value: unknown,
    path: string,
    check: (item: Fields, itemPath: string) => void,
  ): readonly unknown[] | undefined {
    const list = this.arr(value, path);
    list?.forEach((item, i) => {
      const itemPath = `${path}[${i}]`;
      const fields = this.obj(item, itemPath);
      if (fields) check(fields, itemPath);
    });
    return list;
  }

  count(list: readonly unknown[] | undefined, expected: number, path: string): void {
    if (list && list.length !== expected) {
      this.fail(path, `expected ${expected} items, got ${list.length}`);
    }
  }

  /** A position in a list of the given length, when that is known. */
  index(value: unknown, length: number | undefined, path: string): number | undefined {
    const index = this.int(value, path);
    if (index !== undefined && length !== undefined && index >= length) {
      this.fail(path, `index ${index} is out of range (0..${length - 1})`);
    }
    return index;
  }

  #passed<Value>(passes: boolean, value: Value, path: string, message: string): Value | undefined {
    if (passes) return value;
    this.fail(path, message);
    return undefined;
  }
}

/** Reports every text and key that isn't in Unicode NFC: ụ typed in two ways is two letters. */
export function checkNfc(validator: ContentValidator, value: unknown, path: string): void {
  if (typeof value === 'string') {
    if (value !== value.normalize('NFC')) validator.fail(path, 'string is not Unicode NFC');
  } else if (Array.isArray(value)) {
    value.forEach((item, i) => {
      checkNfc(validator, item, `${path}[${i}]`);
    });
  } else if (typeof value === 'object' && value !== null) {
    for (const [key, member] of Object.entries(value)) {
      if (key !== key.normalize('NFC')) {
        validator.fail(path, `key ${JSON.stringify(key)} is not Unicode NFC`);
      }
      checkNfc(validator, member, `${path}.${key}`);
    }
  }
}
