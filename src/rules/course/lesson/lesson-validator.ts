/*
 * Adds field checks for lesson scripts to the base validator. The methods build on each other:
 * screen texts go through the length check, which goes through the text check, and sound lists go
 * through the word list checks. A broken rule is recorded with its path through `fail` and the
 * checking goes on, so one run can report several problems.
 */
import { ContentValidator } from '../../../base/content-validator.ts';
import { JOLLY_GROUPS } from '../words/phonemes.ts';

type Fields = Readonly<Record<string, unknown>>;

const SOUND_IDS: ReadonlySet<string> = new Set(JOLLY_GROUPS.flat());
/**
 * The lookarounds refuse a letter, mark or digit on either side: "INT 2" matches, "print" and
 * "B12" do not.
 */
const LEVEL_WORDS =
  /(?<![\p{L}\p{M}\p{N}])(?:(?:basic|foundation|intermediate|advanced|level|tier)s?|B1|B2|INT|ADV)(?![\p{L}\p{M}\p{N}])/giu;

/** The rules that the fields of lesson scripts share. */
export class LessonValidator extends ContentValidator {
  /** A text with something in it. */
  text(value: unknown, path: string): string | undefined {
    const text = this.str(value, path);
    if (text === undefined || text.trim() !== '') return text;
    this.fail(path, 'must not be empty');
    return undefined;
  }

  optionalText(value: unknown, path: string): void {
    if (value !== undefined) this.text(value, path);
  }

  limitedText(value: unknown, limit: number, path: string): void {
    const text = this.text(value, path);
    // `length` counts UTF-16 units, so a letter typed with a separate combining mark counts as
    // two.
    if (text !== undefined && text.length > limit) {
      this.fail(path, `must be at most ${limit} letters (it is ${text.length})`);
    }
  }

  /** A text for the big screen, where nobody may read a child's level. */
  screenText(value: unknown, limit: number, path: string): void {
    this.limitedText(value, limit, path);
    // With the `g` flag `match` gives every hit, so "Level 2, B1" is reported as "Level, B1".
    const named = typeof value === 'string' ? (value.match(LEVEL_WORDS) ?? []) : [];
    if (named.length > 0) {
      this.fail(path, `must not name a level on the big screen (${named.join(', ')})`);
    }
  }

  trueOrAbsent(value: unknown, path: string): void {
    if (value !== undefined && value !== true) this.fail(path, 'must be true or left out');
  }

  /** Texts, at least one; nothing when an entry is no text at all. */
  words(value: unknown, path: string): readonly string[] | undefined {
    const words = this.wordsOrNone(value, path);
    // Looks at the raw value, because `words` is also undefined when an entry is no text.
    if (Array.isArray(value)) this.#notEmpty(value, path);
    return words;
  }

  wordsOrNone(value: unknown, path: string): readonly string[] | undefined {
    const list = this.arr(value, path);
    list?.forEach((word, i) => {
      this.text(word, `${path}[${i}]`);
    });
    // A blank entry has failed above but is still a string, so the list is returned all the same.
    return list?.every(word => typeof word === 'string') ? list : undefined;
  }

  sounds(value: unknown, path: string): readonly string[] | undefined {
    const ids = this.words(value, path);
    ids?.forEach((id, i) => {
      if (!SOUND_IDS.has(id))
        this.fail(`${path}[${i}]`, `unknown phoneme id ${JSON.stringify(id)}`);
    });
    return ids;
  }

  /** Records, at least one. */
  records(
    value: unknown,
    path: string,
    check: (item: Fields, itemPath: string) => void,
  ): readonly unknown[] | undefined {
    const list = this.objects(value, path, check);
    if (list) this.#notEmpty(list, path);
    return list;
  }

  picture(value: unknown, path: string): void {
    const picture = this.obj(value, path);
    if (!picture) return;
    this.text(picture.brief, `${path}.brief`);
    this.text(picture.placeholder_id, `${path}.placeholder_id`);
  }

  #notEmpty(list: readonly unknown[], path: string): void {
    if (list.length === 0) this.fail(path, 'must not be empty');
  }
}
