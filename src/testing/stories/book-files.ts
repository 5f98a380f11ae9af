import { zipSync } from 'fflate';
import { type Bytes, utf8Bytes } from '../../base/bytes.ts';
import { sha256Hex } from '../../base/sha256.ts';
import { decodeDataUrl } from '../../rules/stories/pack/data-url.ts';
import { storyFingerprint } from '../../rules/stories/pack/story-fingerprint.ts';
import { aStoryFile, DOT_PICTURE } from './stories.ts';

export const CREDIT_LINES = [
  'Author: Ngozi Eze',
  'Illustrator: Emeka Obi',
  'Some rights reserved. CC BY 4.0 (https://creativecommons.org/licenses/by/4.0/).',
  'More at https://bookdash.org/books/goat.',
];

export interface EpubParts {
  /** The body of each page; they lie in `book/text/`. */
  pages?: string[];
  metadata?: string;
  /** By their paths; `book/a.png`, `b.png` and `c.png` are always there. */
  files?: Record<string, Bytes>;
}

export const GOAT_PAGES = [
  '<h1>The Goat</h1><img src="../c.png"/>',
  '<img src="../a.png"/><p>The goat is hungry.</p>',
  '<img src="../b.png"/><p>It eats a hat.</p>',
];

/** The files of a small picture book that names everything a story pack needs. */
export function epubEntries(parts: EpubParts = {}): Map<string, Bytes> {
  const {
    pages = [...GOAT_PAGES, CREDIT_LINES.join('<br/>')],
    metadata = '<dc:title>The Goat</dc:title>',
  } = parts;
  const items = pages.map(
    (_, n) => `<item id="p${n}" href="text/${n}.xhtml" media-type="application/xhtml+xml"/>`,
  );
  const spine = pages.map((_, n) => `<itemref idref="p${n}"/>`);
  const dot = decodeDataUrl(DOT_PICTURE)!.bytes;
  return new Map([
    [
      'META-INF/container.xml',
      utf8Bytes('<rootfiles><rootfile full-path="book/book.opf"/></rootfiles>'),
    ],
    [
      'book/book.opf',
      utf8Bytes(`<package>${metadata}${items.join('')}${spine.join('')}</package>`),
    ],
    ...pages.map(
      (body, n) =>
        [`book/text/${n}.xhtml`, utf8Bytes(`<title>Page</title><body>${body}</body>`)] as const,
    ),
    ...['a', 'b', 'c'].map(name => [`book/${name}.png`, dot] as const),
    ...Object.entries(parts.files ?? {}),
  ]);
}

export function anEpub(parts?: EpubParts): Bytes {
  // A file made again a moment later must be the same file.
  const mtime = '2026-01-17T08:00:00';
  return zipSync(Object.fromEntries(epubEntries(parts)), { mtime }) as Bytes;
}

/** A PDF of 300 by 200 points whose pages show these lines in a font that the file leaves out. */
export function aPdf(pages: readonly (readonly string[])[], trailer = ''): Bytes {
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Count ${pages.length} /Kids [${pages.map((_, n) => `${4 + 2 * n} 0 R`).join(' ')}] >>`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
    ...pages.flatMap((lines, n) => {
      const text = `BT /F 7 Tf 12 TL 10 180 Td ${lines.map(line => `(${line}) '`).join(' ')} ET`;
      return [
        `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 300 200] /Resources << /Font << /F 3 0 R >> >> /Contents ${5 + 2 * n} 0 R >>`,
        `<< /Length ${text.length} >>\nstream\n${text}\nendstream`,
      ];
    }),
  ];
  let file = '%PDF-1.4\n';
  let table = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n`;
  for (const [index, object] of objects.entries()) {
    table += `${String(file.length).padStart(10, '0')} 00000 n \n`;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
  }
  const end = `trailer\n<< /Size ${objects.length + 1} /Root 1 0 R ${trailer} >>\nstartxref\n${file.length}\n%%EOF`;
  return utf8Bytes(file + table + end);
}

/** A pack of the online library or of a book folder: its files by path, and its line in the catalogue. */
export async function aBookPack(name: string, storyIds: readonly string[]) {
  const files = new Map<string, string>();
  const books = [];
  for (const story_id of storyIds) {
    const [title, file] = [`Story ${story_id}`, `${story_id}.storypack.json`];
    const text = aStoryFile({ story_id, title });
    const { images, ...fields } = JSON.parse(text);
    const bytes = utf8Bytes(text);
    const content_sha256 = await storyFingerprint(fields, images);
    books.push({
      story_id,
      title,
      file,
      bytes: bytes.length,
      sha256: await sha256Hex(bytes),
      content_sha256,
    });
    files.set(`${name}/${file}`, text);
  }
  const head = { name, title: `Pack ${name}`, level: null };
  const index = JSON.stringify({ format: 'qv-library-index/1', ...head, generated_at: '', books });
  files.set(`${name}/library-index.json`, index);
  const entry = {
    ...head,
    books: books.length,
    bytes: books.reduce((sum, { bytes }) => sum + bytes, 0),
    index_sha256: await sha256Hex(utf8Bytes(index)),
    sources: [{ source_platform: 'BOOK_DASH', books: books.length }],
  };
  return { files, entry };
}

/** A file as a folder picker hands it over. */
export function pickedFile(path: string, content: string | Bytes): File {
  const file = new File([content], path.split('/').at(-1)!);
  return Object.defineProperty(file, 'webkitRelativePath', { value: path });
}
