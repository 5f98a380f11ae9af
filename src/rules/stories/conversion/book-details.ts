/*
 * Carries a book's credit details from the converter's draft to editable text and back, and tells
 * which are still missing. `draftDetails` replaces the draft's nulls with empty strings,
 * `typedDetails` joins the lists of names into text, and `splitNames` cuts such text into a list
 * again.
 */
import { detectPlatform } from '../finding/book-source.ts';
import { isLicence, type Licence } from '../pack/licences.ts';
import type { SourcePlatform } from '../pack/story-pack.ts';
import type { BookDraft } from './book-draft.ts';

/** What a book's licence obliges the club to name. */
export interface BookDetails {
  readonly title: string;
  readonly authors: readonly string[];
  readonly illustrators: readonly string[];
  readonly license: Licence | '';
  readonly platform: SourcePlatform;
  readonly sourceUrl: string;
}

/**
 * The platform is left out because `draftDetails` works it out from the address.
 */
export type RequiredDetail = Exclude<keyof BookDetails, 'platform'>;

export function draftDetails(draft: BookDraft): BookDetails {
  const { title, authors, illustrators } = draft;
  const sourceUrl = draft.sourceUrl ?? '';
  const platform = detectPlatform(sourceUrl);
  return { title, authors, illustrators, license: draft.license ?? '', platform, sourceUrl };
}

export function missingDetails(details: BookDetails): RequiredDetail[] {
  const isFilled = (text: string) => text.trim() !== '';
  // The `Record` type demands a test for every required detail, so a new field in `BookDetails`
  // does not compile until it has one. One name that is not blank is enough for a list.
  const isThere: Record<RequiredDetail, boolean> = {
    title: isFilled(details.title),
    authors: details.authors.some(isFilled),
    illustrators: details.illustrators.some(isFilled),
    license: isLicence(details.license),
    sourceUrl: /^https:\/\/\S+$/.test(details.sourceUrl.trim()),
  };
  return (Object.keys(isThere) as RequiredDetail[]).filter(detail => !isThere[detail]);
}

/** Names as an adult types them: "Ann and Bob & Cy; Dee". */
/** The details as they stand in the form's fields. */
export type TypedDetails = Omit<BookDetails, 'authors' | 'illustrators'> & {
  readonly authors: string;
  readonly illustrators: string;
};

export function typedDetails(details: BookDetails): TypedDetails {
  const { authors, illustrators } = details;
  return { ...details, authors: authors.join(', '), illustrators: illustrators.join(', ') };
}

/**
 * "Ann AND Bob & Cy; Anderson" gives Ann, Bob, Cy and Anderson: "and" parts names only where no
 * letter or mark touches it.
 */
export function splitNames(text: string): string[] {
  return text
    .split(/[,;\n&]|(?<![\p{L}\p{M}])and(?![\p{L}\p{M}])/iu)
    .map(name => name.trim())
    .filter(name => name !== '');
}
