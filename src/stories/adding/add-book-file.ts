import { messageOf } from '../../base/message-of.ts';
import type { ConvertedHere } from '../../data/stories/import-story-pack.ts';
import {
  type BookDetails,
  draftDetails,
  missingDetails,
} from '../../rules/stories/conversion/book-details.ts';
import type { ConvertedBook } from '../../rules/stories/conversion/book-draft.ts';
import { bookFileKind } from '../../rules/stories/conversion/book-files.ts';
import { failedImport, type ImportOutcome } from '../../rules/stories/import-summary.ts';
import { MAX_STORY_PACK_BYTES } from '../../rules/stories/pack/story-pack-file.ts';
import { session } from '../../shell/session/session.ts';

/** A converted book with the details that were found in it. */
export interface WaitingBook {
  readonly book: ConvertedBook;
  readonly details: BookDetails;
}

export type FileResult =
  | { readonly outcome: ImportOutcome; readonly notes?: readonly string[] }
  | { readonly waiting: WaitingBook };

/** Adds a picked file, unless an adult must first complete its credits. Never throws. */
export async function addBookFile(file: File): Promise<FileResult> {
  const refused = (errors: string | readonly string[]) => ({
    outcome: failedImport(file.name, errors),
  });
  const kind = bookFileKind(file.name);
  if (kind === null) return refused('Only EPUB, PDF and .storypack.json files can be added.');
  if (kind === 'STORYPACK') {
    return file.size > MAX_STORY_PACK_BYTES
      ? refused('This file is too big (more than 8 MB). Make the pictures smaller.')
      : { outcome: await addPack(file.name, () => file.text()) };
  }
  try {
    const { convertBookFile } = await import('../../data/stories/conversion/convert-book-file.ts');
    const converted = await convertBookFile(file, kind);
    if (!converted.ok) return refused(converted.errors);
    const { book } = converted;
    const details = draftDetails(book.draft);
    if (missingDetails(details).length > 0) return { waiting: { book, details } };
    return { outcome: await addConvertedBook(book, details), notes: book.draft.notes };
  } catch (error) {
    return { outcome: notSaved(file.name, error) };
  }
}

export function addConvertedBook(
  book: ConvertedBook,
  details: BookDetails,
): Promise<ImportOutcome> {
  const convert = async () => {
    const { storyPackJson } = await import('../../rules/stories/conversion/converted-pack.ts');
    return storyPackJson(book, details);
  };
  const reviews = session.cohort?.config.story_reviews;
  return addPack(book.draft.file, convert, { reviews });
}

async function addPack(
  file: string,
  read: () => Promise<string>,
  converted?: ConvertedHere,
): Promise<ImportOutcome> {
  try {
    const { importPackText } = await import('../../data/stories/import-story-pack.ts');
    return await importPackText(file, await read(), undefined, converted);
  } catch (error) {
    return notSaved(file, error);
  }
}

function notSaved(file: string, error: unknown): ImportOutcome {
  return failedImport(file, `Could not read or save it: ${messageOf(error)}`);
}
