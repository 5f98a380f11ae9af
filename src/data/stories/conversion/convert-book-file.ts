import { messageOf } from '../../../base/message-of.ts';
import { sha256Hex } from '../../../base/sha256.ts';
import {
  type ConvertedBook,
  type Refusal,
  refusal,
} from '../../../rules/stories/conversion/book-draft.ts';

const BYTES_PER_MB = 1024 * 1024;
export const MAX_BOOK_FILE_BYTES = 60 * BYTES_PER_MB;

/** Reads a picture book and shrinks its pictures, all on this device. Never throws. */
export async function convertBookFile(
  file: File,
  kind: 'EPUB' | 'PDF',
): Promise<{ readonly ok: true; readonly book: ConvertedBook } | Refusal> {
  if (file.size > MAX_BOOK_FILE_BYTES) {
    return refusal(`This file is too big (more than ${MAX_BOOK_FILE_BYTES / BYTES_PER_MB} MB).`);
  }
  try {
    const bytes = new Uint8Array(await file.arrayBuffer());
    // First, because the PDF reader takes the bytes away into its worker.
    const fileSha256 = await sha256Hex(bytes);
    const { readBook } = await (kind === 'EPUB'
      ? import('./epub-book.ts')
      : import('./pdf-book.ts'));
    const read = await readBook(file.name, bytes);
    return read.ok
      ? { ok: true, book: { draft: read.draft, fileSha256, images: read.images } }
      : read;
  } catch (error) {
    return refusal(`Could not read it: ${messageOf(error)}`);
  }
}
