/*
 * Takes one file from its name to an outcome. Story packs go to the importer as text, while EPUB
 * and PDF are converted first and may come back waiting for credits. Once those are complete,
 * addConvertedBook finishes the job by the same route as a book that lacked nothing. Errors become
 * failed outcomes, so one bad file does not stop a run.
 */
import { messageOf } from '../../base/message-of.ts';
import { listStories } from '../../data/stories/device-stories.ts';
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

interface AddedFile {
  readonly outcome: ImportOutcome;
  readonly notes?: readonly string[];
}

/**
 * Callers tell the two apart by the presence of "waiting". A waiting book has no outcome yet and
 * nothing of it is stored.
 */
export type FileResult = AddedFile | { readonly waiting: WaitingBook };

/** A corrected file gives another story: plans and the shelf keep the one from before. */
const OLDER_COPY =
  'There is an older story with this title. Is this one to take its place? Then delete the older one in its review.';

/** Adds a picked file, unless an adult must first complete its credits. Never throws. */
export async function addBookFile(file: File): Promise<FileResult> {
  const refused = (errors: string | readonly string[]) => ({
    outcome: failedImport(file.name, errors),
  });
  // Judged by the name alone, before anything is read.
  const kind = bookFileKind(file.name);
  if (kind === null) return refused('Only EPUB, PDF and .storypack.json files can be added.');
  if (kind === 'STORYPACK') {
    // The size is checked first, so an oversized file is never loaded into memory as text.
    return file.size > MAX_STORY_PACK_BYTES
      ? refused('This file is too big (more than 8 MB). Make the pictures smaller.')
      : { outcome: await addPack(file.name, () => file.text()) };
  }
  try {
    // Loaded on first need, and inside the try, so a converter that fails to load is reported like
    // a file that cannot be read.
    const { convertBookFile } = await import('../../data/stories/conversion/convert-book-file.ts');
    const converted = await convertBookFile(file, kind);
    if (!converted.ok) return refused(converted.errors);
    const { book } = converted;
    const details = draftDetails(book.draft);
    if (missingDetails(details).length > 0) return { waiting: { book, details } };
    // The await keeps a rejection inside this try; a bare return would let it pass the catch.
    return await addConvertedBook(book, details);
  } catch (error) {
    return { outcome: notSaved(file.name, error) };
  }
}

/**
 * Expects complete details: addBookFile checks them beforehand, and the form does so before it
 * saves.
 */
export async function addConvertedBook(
  book: ConvertedBook,
  details: BookDetails,
): Promise<AddedFile> {
  // Passed on uncalled, so that an error while building the pack is caught in addPack.
  const convert = async () => {
    const { storyPackJson } = await import('../../rules/stories/conversion/converted-pack.ts');
    return storyPackJson(book, details);
  };
  const reviews = session.cohort?.config.story_reviews;
  const outcome = await addPack(book.draft.file, convert, { reviews });
  if (outcome.kind === 'FAILED') return { outcome };
  const { notes } = book.draft;
  // Checked after the import, when the new story's id is known and can be told from its namesakes.
  const hasOlder = outcome.kind === 'ADDED' && (await hasNamesake(outcome));
  return { outcome, notes: hasOlder ? [...notes, OLDER_COPY] : notes };
}

async function hasNamesake({ title, story }: Exclude<ImportOutcome, { kind: 'FAILED' }>) {
  // The book is already stored here, so a list that cannot be read costs the note and not the
  // success.
  const stories = await listStories().catch(() => []);
  // For a corrected goat.epub the title matches and the id differs, which counts. The story just
  // added has the same id and is passed over.
  return stories.some(
    ({ origin, pack }) =>
      origin === 'IMPORTED' && pack.title === title && pack.story_id !== story?.story_id,
  );
}

/**
 * Takes a function instead of text, so that reading, converting and saving share one catch.
 */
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

/**
 * Gives failures in reading, converting and saving the same opening, followed by the error's own
 * message.
 */
function notSaved(file: string, error: unknown): ImportOutcome {
  return failedImport(file, `Could not read or save it: ${messageOf(error)}`);
}
