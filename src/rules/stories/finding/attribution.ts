/*
 * Builds the credit paragraph of a book from its names, licence and source, leaving out the
 * sentences for which it has nothing.
 */
import { LICENCE_URLS, type Licence } from '../pack/licences.ts';
import type { SourcePlatform } from '../pack/story-pack.ts';
import { SOURCE_NAMES } from './book-source.ts';
import type { Credits } from './credits.ts';

/** The licences ask that changes are named. */
export const ADAPTATION_NOTE =
  'Adapted for Zembri Lumbrel: pictures converted to WebP and re-paged.';

export interface Attribution extends Credits {
  readonly title: string;
  readonly copyright: string | null;
  readonly publisher: string | null;
  readonly license: Licence;
  readonly platform: SourcePlatform;
  readonly sourceUrl: string;
}

export function attributionText(book: Attribution): string {
  const { authors, illustrators, translators, copyright, publisher, license, platform } = book;
  const sourceName = platform === 'CUSTOM' ? '' : `${SOURCE_NAMES[platform]}, `;
  // When createdBy is true, chooseCredits has put the same names on both sides, so the authors
  // alone name everybody.
  const makers = book.createdBy
    ? `Created by ${authors.join(', ')}.`
    : `Author: ${authors.join(', ')}. Illustration: ${illustrators.join(', ')}.`;
  return [
    `"${book.title}".`,
    makers,
    translators.length > 0 && `Translation: ${translators.join(', ')}.`,
    publisher && `Original publisher: ${publisher}.`,
    copyright && `${copyright.replace(/\.$/, '')}.`,
    `Licensed under ${license} (${LICENCE_URLS[license]}).`,
    `Source: ${sourceName}${book.sourceUrl}.`,
    ADAPTATION_NOTE,
  ]
    .filter(Boolean)
    .join(' ');
}
