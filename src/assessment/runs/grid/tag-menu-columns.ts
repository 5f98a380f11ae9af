/*
 * Builds the tag menu's two columns from the dictionary, moving the expected tag to the top of the
 * column that has it.
 */
import type {
  IgboTagDictionary,
  TagEntry,
} from '../../../rules/assessment/placement/tag-dictionary.ts';
import type { AccentTag, DecodingTag } from '../../../rules/model/club-constants.ts';

export interface TagColumns {
  accent: readonly TagEntry<AccentTag>[];
  errors: readonly TagEntry<DecodingTag>[];
}

/** The tags to choose from, the one that is likely for this word first. */
export function tagMenuColumns(dictionary: IgboTagDictionary, expected?: string): TagColumns {
  return {
    accent: withFirst(dictionary.accent_exempt, expected),
    errors: withFirst(dictionary.decoding_errors, expected),
  };
}

function withFirst<Entry extends TagEntry>(entries: readonly Entry[], code?: string): Entry[] {
  const isFirst = (entry: Entry) => entry.code === code;
  // Filtering twice keeps the other entries in order; without a matching code the list comes out
  // as it was.
  return [...entries.filter(isFirst), ...entries.filter(entry => !isFirst(entry))];
}
