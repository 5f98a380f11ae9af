import type { Bytes } from '../../../base/bytes.ts';
import { fileNameOf } from '../../../base/picked-path.ts';
import { zipEntries } from '../../../base/zip-entries.ts';
import { refusal } from '../../../rules/stories/conversion/book-draft.ts';
import { epubDraft } from '../../../rules/stories/conversion/epub-draft.ts';
import { encodePicture, fittingPictures, type ReadBook, whiteCanvas } from './book-pictures.ts';

/** Pictures hardly shrink in an archive, so no real book of the largest size comes near it. */
const MAX_UNPACKED_BYTES = 150 * 1024 * 1024;

export async function readBook(fileName: string, bytes: Bytes): Promise<ReadBook> {
  const entries = zipEntries(bytes, MAX_UNPACKED_BYTES);
  if (!entries) return refusal('This EPUB file is damaged (it could not be opened).');
  const read = epubDraft(fileName, entries);
  if (!read.ok) return read;
  const images = await fittingPictures(read.draft, (path, width) =>
    shrinkPicture(entries.get(path)!, path, width),
  );
  if (!images) return refusal('The pictures are too big even after making them smaller.');
  return { ...read, images };
}

/** Never enlarges. An SVG picture is only drawn: as an image it runs no script and fetches nothing. */
async function shrinkPicture(bytes: Bytes, path: string, width: number): Promise<string> {
  const type = /\.svg$/i.test(path) ? 'image/svg+xml' : '';
  const image = new Image();
  const address = URL.createObjectURL(new Blob([bytes], { type }));
  try {
    // Not `decode()`, which waits for as long as the window is hidden.
    await new Promise((resolve, reject) => {
      image.onload = resolve;
      image.onerror = reject;
      image.src = address;
    });
    const [wide, high] = [image.naturalWidth || width, image.naturalHeight || width];
    const scale = Math.min(1, width / wide);
    const context = whiteCanvas(wide * scale, high * scale);
    context.imageSmoothingQuality = 'high';
    context.drawImage(image, 0, 0, context.canvas.width, context.canvas.height);
    return await encodePicture(context.canvas);
  } catch (cause) {
    throw new Error(`The picture "${fileNameOf(path)}" could not be opened.`, { cause });
  } finally {
    URL.revokeObjectURL(address);
  }
}
