/*
 * Gives a publisher one fixed spelling, taken from the first pattern that matches; a name no
 * pattern matches is kept as cleaned. The book's own credits come before its metadata.
 */
import { cleanText, decodeEntities } from './book-text.ts';
import type { FoundCredits } from './credits.ts';

const PUBLISHER_NAMES: readonly (readonly [RegExp, string])[] = [
  [/storyweaver|pratham books/i, 'Pratham Books (StoryWeaver)'],
  [/book\s*dash/i, 'Book Dash'],
  [/african\s+storybook/i, 'African Storybook Initiative'],
  [/room\s+to\s+read/i, 'Room to Read'],
  [/let['’`´]?s read|asia foundation/i, "The Asia Foundation (Let's Read)"],
  [/3\s*asafeer/i, '3asafeer'],
  [/nal['’]?ibali/i, "Nal'ibali"],
  [/global\s+digital\s+library/i, 'Global Digital Library'],
  [/library\s+for\s+all/i, 'Library For All'],
];

export function normalisePublisher(text: string): string {
  const name = cleanText(decodeEntities(text)).replace(/^[: ]+/, '');
  return PUBLISHER_NAMES.find(([pattern]) => pattern.test(name))?.[1] ?? name;
}

export function choosePublisher(
  { publishedBy }: Pick<FoundCredits, 'publishedBy'>,
  ofMetadata: string | null,
): string | null {
  // With `||`, a credit of nothing but colons and spaces, which cleans to an empty string, still
  // gives way to the metadata.
  return normalisePublisher(publishedBy ?? '') || normalisePublisher(ofMetadata ?? '') || null;
}
