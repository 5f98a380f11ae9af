import { base64Encode } from '../../../base/bytes.ts';
import type {
  BookDraft,
  ConvertedBook,
  Refusal,
} from '../../../rules/stories/conversion/book-draft.ts';
import { pictureNames } from '../../../rules/stories/conversion/converted-pack.ts';
import { MAX_STORY_PACK_BYTES } from '../../../rules/stories/pack/story-pack-file.ts';

export type ReadBook = ({ readonly ok: true } & Omit<ConvertedBook, 'fileSha256'>) | Refusal;

const PICTURE_WIDTHS = [640, 480];
const WEBP_QUALITY = 0.65;
const JPEG_QUALITY = 0.8;
/** Leaves room for the words in a story pack file. */
const MAX_PICTURE_DATA_CHARS = MAX_STORY_PACK_BYTES - 65_536;

/** The book's pictures at the largest width at which they fit into a pack; null when none does. */
export async function fittingPictures(
  draft: BookDraft,
  draw: (source: string, width: number) => Promise<string>,
): Promise<Map<string, string> | null> {
  const sources = [...pictureNames(draft).keys()];
  for (const width of PICTURE_WIDTHS) {
    const images = new Map<string, string>();
    let room = MAX_PICTURE_DATA_CHARS;
    for (const source of sources) {
      const picture = await draw(source, width);
      room -= picture.length;
      if (room < 0) break;
      images.set(source, picture);
    }
    if (room >= 0) return images;
  }
  return null;
}

/** White, because JPEG makes black of whatever is transparent. */
export function whiteCanvas(width: number, height: number): CanvasRenderingContext2D {
  const canvas = document.createElement('canvas');
  canvas.width = Math.max(1, Math.round(width));
  canvas.height = Math.max(1, Math.round(height));
  const context = canvas.getContext('2d')!;
  context.fillStyle = 'white';
  context.fillRect(0, 0, canvas.width, canvas.height);
  return context;
}

/** A data address. A browser that can't write WebP answers with a large PNG; JPEG is taken then. */
export async function encodePicture(canvas: HTMLCanvasElement): Promise<string> {
  const encode = (type: string, quality: number) =>
    new Promise<Blob | null>(resolve => canvas.toBlob(resolve, type, quality));
  const webp = await encode('image/webp', WEBP_QUALITY);
  const picture = webp?.type === 'image/webp' ? webp : await encode('image/jpeg', JPEG_QUALITY);
  if (!picture) throw new Error('Could not make the picture smaller.');
  const bytes = await picture.arrayBuffer().catch(cause => {
    throw new Error('Could not read the picture.', { cause });
  });
  return `data:${picture.type};base64,${base64Encode(new Uint8Array(bytes))}`;
}
