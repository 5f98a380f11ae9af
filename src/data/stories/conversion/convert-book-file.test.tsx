/*
 * Converts small EPUB and PDF files built in memory and checks what comes out: the type, size and
 * ink of the pictures, the words of a PDF, or the sentence of a refusal. The browser's own canvas,
 * streams, timers and workers take part; spies replace or watch single methods of them to bring
 * about an older browser, heavy pictures or a page that takes too long. These spies sit on shared
 * objects, so they are taken off after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { type Bytes, utf8Bytes } from '../../../base/bytes.ts';
import { anEpub, aPdf, CREDIT_LINES } from '../../../testing/stories/book-files.ts';
import { convertBookFile, MAX_BOOK_FILE_BYTES } from './convert-book-file.ts';
import { LONGEST_STEP_MS } from './pdf-book.ts';

afterEach(() => vi.restoreAllMocks());

/**
 * The file name has no ending: the given kind alone picks the reader.
 */
const convert = (kind: 'EPUB' | 'PDF', bytes: Bytes) =>
  convertBookFile(new File([bytes], 'goat'), kind);

async function converted(kind: 'EPUB' | 'PDF', bytes: Bytes) {
  const result = await convert(kind, bytes);
  if (!result.ok) throw new Error(result.errors.join());
  return result.book;
}

/** Its type and size, and whether anything is drawn on it. */
async function describePicture(address: string): Promise<string> {
  const blob = await (await fetch(address)).blob();
  const bitmap = await createImageBitmap(blob);
  const context = new OffscreenCanvas(bitmap.width, bitmap.height).getContext('2d')!;
  context.drawImage(bitmap, 0, 0);
  // White is 255 in all four channels, and lossy encoding shifts it only a little, so a value
  // below 128 means ink. A transparent spot would count as well, with its alpha of 0.
  const hasInk = context
    .getImageData(0, 0, bitmap.width, bitmap.height)
    .data.some(value => value < 128);
  return `${blob.type} ${bitmap.width}×${bitmap.height} ${hasInk ? 'drawn' : 'white'}`;
}

const svg = (width: number, inside: string) =>
  utf8Bytes(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="200">${inside}</svg>`,
  );
/**
 * The ending in capitals must count as SVG too: without that type the browser would not load the
 * blob as a picture.
 */
const TWO_PICTURES = anEpub({
  pages: ['<img src="../wide.svg">One.', '<img src="../small.SVG">Two.'],
  files: { 'book/wide.svg': svg(1280, '<circle r="99"/>'), 'book/small.SVG': svg(300, '') },
});

test('pictures are made smaller on white, never larger', async () => {
  const { images } = await converted('EPUB', TWO_PICTURES);
  // The first is scaled by 640 / 1280 = 0.5, from 1280×200 to 640×100. The second is narrower than
  // 640, and the scale stops at 1.
  expect(await Promise.all([...images.values()].map(describePicture))).toEqual([
    'image/webp 640×100 drawn',
    'image/webp 300×200 white',
  ]);
});

test('heavy pictures are drawn smaller, and refused if that is not enough', async () => {
  // Taken before the spy is set, which would otherwise call itself.
  const { toBlob } = HTMLCanvasElement.prototype;
  let heavyFrom = 640;
  vi.spyOn(HTMLCanvasElement.prototype, 'toBlob').mockImplementation(function (
    this: HTMLCanvasElement,
    done,
    type,
  ) {
    // A PNG in answer to WebP makes the conversion ask again for JPEG. From `heavyFrom` on, that
    // JPEG has 6,300,000 bytes, which base64 turns into 8,400,000 characters, too many for a pack.
    if (type === 'image/webp') toBlob.call(this, done, 'image/png');
    else if (this.width >= heavyFrom) done(new Blob([new Uint8Array(6_300_000)], { type }));
    else toBlob.call(this, done, type);
  });
  const { images } = await converted('EPUB', TWO_PICTURES);
  expect(await describePicture(images.get('book/wide.svg')!)).toBe('image/jpeg 480×75 drawn');
  // Now the attempt at 480 is too heavy as well, and no smaller width is left to try.
  heavyFrom = 480;
  expect(await convert('EPUB', TWO_PICTURES)).toEqual({
    ok: false,
    errors: ['The pictures are too big even after making them smaller.'],
  });
});

test('a PDF gives its words and credits, and its pages as pictures, also in Chrome before 124', async () => {
  // An older browser can read a stream, but not loop over it.
  vi.spyOn(ReadableStream.prototype, Symbol.asyncIterator).mockImplementation(() => {
    throw new TypeError('not async iterable');
  });
  const pdf = aPdf([['The Goat'], ['A goat', 'is hungry.'], CREDIT_LINES]);
  const { draft, images } = await converted('PDF', pdf);
  expect(draft).toMatchObject({
    title: 'The Goat',
    authors: ['Ngozi Eze'],
    license: 'CC BY 4.0',
    sourceUrl: 'https://bookdash.org/books/goat',
    pages: [{ image: 'page-2', text: 'A goat\nis hungry.' }],
  });
  expect(await describePicture(images.get('page-2')!)).toBe('image/webp 640×427 drawn');
});

/** Ten drawings, each of which draws the next ten times. The reader finds the objects without a table. */
function endlessPdf(): Bytes {
  const uses = (number: number) => `/Resources << /XObject << /X ${number} 0 R >> >>`;
  const stream = (head: string, body: string) =>
    `<< ${head} /Length ${body.length} >>\nstream\n${body}\nendstream`;
  // An object's number is its index plus one: the page's contents are 4 and the drawings 5 to 15.
  // The drawing at `depth` is 5 + depth, so 6 + depth names the next. Only the last fills a
  // rectangle, which would happen 10^10 times.
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Count 1 /Kids [3 0 R] >>',
    `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 300 200] ${uses(5)} /Contents 4 0 R >>`,
    stream('', '/X Do'),
    ...Array.from({ length: 11 }, (_, depth) =>
      stream(
        `/Subtype /Form /BBox [0 0 9 9] ${uses(6 + depth)}`,
        depth < 10 ? '/X Do '.repeat(10) : '0 0 5 5 re f',
      ),
    ),
  ];
  const body = objects.map((object, index) => `${index + 1} 0 obj\n${object}\nendobj\n`).join('');
  return utf8Bytes(`%PDF-1.4\n${body}trailer\n<< /Root 1 0 R >>\n%%EOF`);
}

test('a PDF that never ends is given up, and its worker is stopped', async () => {
  const messages = vi.spyOn(Worker.prototype, 'postMessage');
  const terminate = vi.spyOn(Worker.prototype, 'terminate');
  const timers = vi.spyOn(window, 'setTimeout');
  const result = convert('PDF', endlessPdf());
  await expect
    .poll(() => messages.mock.calls.some(([message]) => message.action === 'GetOperatorList'))
    .toBe(true);
  // Earlier steps, such as opening the file and reading its text, set timers of the same length,
  // so the last one belongs to the drawing. Calling it by hand saves a wait of 60 seconds.
  const [timeIsUp] = timers.mock.calls.findLast(([, ms]) => ms === LONGEST_STEP_MS)!;
  (timeIsUp as () => void)();
  expect(await result).toEqual({
    ok: false,
    errors: ['Could not read it: A page took too long to open.'],
  });
  expect(terminate).toHaveBeenCalledOnce();
});

const KEY = `<${'ab'.repeat(32)}>`;
// Functions give the bytes, so that the file of more than 60 MB is made only when its case runs.
// Both limits are tested one step beyond: one byte too many, and 61 pages instead of 60.
test.each<['EPUB' | 'PDF', () => Bytes, string]>([
  ['PDF', () => new Uint8Array(MAX_BOOK_FILE_BYTES + 1), 'This file is too big (more than 60 MB).'],
  ['EPUB', () => anEpub().slice(0, 500), 'This EPUB file is damaged (it could not be opened).'],
  [
    'EPUB',
    () => anEpub({ files: { 'book/b.png': utf8Bytes('no picture') } }),
    'Could not read it: The picture "b.png" could not be opened.',
  ],
  ['PDF', () => anEpub(), 'This PDF file is damaged (it could not be opened).'],
  [
    'PDF',
    () =>
      aPdf(
        [[]],
        `/ID [<00> <00>] /Encrypt << /Filter /Standard /V 1 /R 2 /P -1 /O ${KEY} /U ${KEY} >>`,
      ),
    'This PDF file has a password.',
  ],
  [
    'PDF',
    () => aPdf(Array(61).fill([])),
    'This PDF has 61 pages. Picture books here can have up to 60.',
  ],
])('a file that can’t be used is refused in a sentence (%#)', async (kind, bytes, sentence) => {
  expect(await convert(kind, bytes())).toEqual({ ok: false, errors: [sentence] });
});
