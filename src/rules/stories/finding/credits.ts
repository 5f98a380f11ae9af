import { namesAfterLabel, splitCreditNames } from './credit-names.ts';

/** What the credit pages say. */
export interface FoundCredits {
  readonly authors: string[];
  readonly illustrators: string[];
  readonly translators: string[];
  /**
   * The names themselves; in Credits the field of this name is only a flag.
   */
  readonly createdBy: string[];
  readonly copyright: string | null;
  readonly publishedBy: string | null;
}

export interface Credits {
  readonly authors: readonly string[];
  readonly illustrators: readonly string[];
  readonly translators: readonly string[];
  /** The book names only who "created" it; those names stand for both authors and illustrators. */
  readonly createdBy: boolean;
}

/** Somebody whom the file's metadata names. */
export interface Creator {
  readonly name: string;
  readonly role: 'author' | 'illustrator' | 'translator' | 'other';
}

/**
 * The short codes must be the whole text, while "author", "illustrat" and "translat" need only
 * begin it: "Illustrated by" is an illustrator, "autograph" is other.
 */
export function creatorRole(text: string): Creator['role'] {
  const role = text.trim().toLowerCase();
  if (/^(?:aut$|author|writer$)/.test(role)) return 'author';
  if (/^(?:ill$|illustrat)/.test(role)) return 'illustrator';
  return /^(?:trl$|translat)/.test(role) ? 'translator' : 'other';
}

export function findCredits(creditText: string): FoundCredits {
  const text = creditText.replace(/[ \t]+/g, ' ');
  const after = (...labels: RegExp[]) => [
    ...new Set(labels.flatMap(label => namesAfterLabel(text, label))),
  ];
  // Without "is" before it, "Written by" needs its capital, so "written by" in running text names
  // nobody.
  const authors = after(/\bAuthors? ?[:\-–]\s*/gi, /Written by\s+/g, /is written by\s+/gi);
  const labelled = after(/\bIllustrat(?:ors?|ions?) ?[:\-–]\s*/gi, /Illustrated by\s+/g);
  // A translation credits the original's author in the same form as it credits each picture.
  const ofPictures = namesInPictureCredits(text).filter(
    name => labelled.length === 0 || !authors.includes(name),
  );
  return {
    authors,
    illustrators: [...new Set([...labelled, ...ofPictures])],
    translators: after(/\bTranslat(?:ors?|ions?) ?[:\-–]\s*/gi, /Translated by\s+/gi),
    createdBy: after(/Created by\s+/gi),
    copyright: copyrightLine(text),
    publishedBy: publishedBy(text),
  };
}

/** The pages' word counts before the metadata's. Null when neither names an author or an illustrator. */
export function chooseCredits(
  { creators }: { readonly creators: readonly Creator[] },
  found: FoundCredits,
): Credits | null {
  // Names from the pages replace the metadata's for that role; the two are never merged.
  const orMetadata = (names: string[], wanted: Creator['role']) =>
    names.length > 0
      ? names
      : creators.filter(({ role }) => role === wanted).map(({ name }) => name);
  const authors = orMetadata(found.authors, 'author');
  const illustrators = orMetadata(found.illustrators, 'illustrator');
  const translators = orMetadata(found.translators, 'translator');
  const hasBoth = authors.length > 0 && illustrators.length > 0;
  // This comes after the metadata has had its turn, so "Created by" counts only if a side is still
  // empty. It then replaces both sides, even one that was filled.
  if (!hasBoth && found.createdBy.length > 0) {
    return {
      authors: found.createdBy,
      illustrators: found.createdBy,
      translators,
      createdBy: true,
    };
  }
  if (authors.length === 0 && illustrators.length === 0) return null;
  return { authors, illustrators, translators, createdBy: false };
}

/** "Page 2: A cat on a wall, by Ada Obi © Publisher". */
function namesInPictureCredits(text: string): string[] {
  // The © must follow on the same line within about 120 characters; without it, a "by" in a
  // sentence is no credit.
  const runs = [...text.matchAll(/, ?by ([^©\n]{2,120}?) ?©/g)];
  return runs.flatMap(([, names]) => splitCreditNames(names!));
}

function copyrightLine(text: string): string | null {
  // This form is tried first and runs on past full stops, since the credits for the pictures often
  // follow in the same line.
  const ofText = /© ?(Text ?:[^\n©]{1,200})/.exec(text)?.[1];
  if (ofText) return `© ${ofText.replace(/\s+/g, ' ').trim()}`;
  // The holder must begin with a letter or digit, so "© . Free. © House" skips the first sign and
  // gives "© House".
  const holder = /© ?([\p{L}\p{N}][^\n©]{1,79}?)(?=\.(?:\s|$)|\n|$)/u.exec(text)?.[1];
  return holder ? `© ${holder.replaceAll(' ,', ',').trim()}` : null;
}

function publishedBy(text: string): string | null {
  const name = /Published by\s+([^,.\n©]{2,80})/i.exec(text)?.[1]?.trim();
  // "Published by ISBN 978" has caught a number and no name, so it gives null.
  return name && !/\d|copyright|isbn/i.test(name) ? name : null;
}
