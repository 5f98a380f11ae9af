/*
 * Checks a tag dictionary that arrives as unknown content and collects the codes it names.
 * TAG_LISTS pairs both lists with the codes they must hold and the flag their entries must carry,
 * so one loop applies the same checks to either list. Problems go to the validator, and the
 * returned set holds the codes that were recognised.
 */
import type { ContentValidator } from '../../../base/content-validator.ts';
import {
  ACCENT_TAGS,
  type AccentTag,
  DECODING_TAGS,
  type DecodingTag,
} from '../../model/club-constants.ts';

export interface TagEntry<Code extends string = AccentTag | DecodingTag> {
  code: Code;
  label: string;
  counts_as_error: boolean;
}

export interface IgboTagDictionary {
  accent_exempt: TagEntry<AccentTag>[];
  decoding_errors: TagEntry<DecodingTag>[];
}

const TAG_LISTS = [
  { list: 'accent_exempt', codes: ACCENT_TAGS, countsAsError: false },
  { list: 'decoding_errors', codes: DECODING_TAGS, countsAsError: true },
] as const;

/** Gives the codes that watch words may name. */
export function checkTagDictionary(
  validator: ContentValidator,
  value: unknown,
  path: string,
): Set<string> {
  const tagCodes = new Set<string>();
  const dictionary = validator.obj(value, path);
  if (!dictionary) return tagCodes;
  for (const { list, codes, countsAsError } of TAG_LISTS) {
    // Starts afresh for each list, so a code is a duplicate only within its own list, while
    // tagCodes gathers over both.
    const seen = new Set<string>();
    validator.objects(dictionary[list], `${path}.${list}`, (entry, entryPath) => {
      const code = validator.oneOf(entry.code, codes, `${entryPath}.code`);
      validator.str(entry.label, `${entryPath}.label`);
      const flagPath = `${entryPath}.counts_as_error`;
      const flag = validator.bool(entry.counts_as_error, flagPath);
      if (flag !== undefined && flag !== countsAsError) {
        validator.fail(flagPath, `must be ${countsAsError} in ${list}`);
      }
      // An entry without a usable code enters neither set, so the tag it was meant to give is also
      // reported as missing below.
      if (code === undefined) return;
      if (seen.has(code)) validator.fail(`${entryPath}.code`, `duplicate tag ${code}`);
      seen.add(code);
      tagCodes.add(code);
    });
    const missing = codes.filter(code => !seen.has(code));
    if (missing.length > 0) {
      validator.fail(`${path}.${list}`, `missing tags: ${missing.join(', ')}`);
    }
  }
  return tagCodes;
}
