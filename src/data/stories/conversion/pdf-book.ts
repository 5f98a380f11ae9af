// The build for older browsers: club laptops are seldom up to date.
import {
  GlobalWorkerOptions,
  getDocument,
  type PDFDocumentProxy,
  type PDFPageProxy,
  PDFWorker,
} from 'pdfjs-dist/legacy/build/pdf.mjs';
import workerUrl from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?url';
import type { TextContent, TextItem } from 'pdfjs-dist/types/src/display/api';
import type { Bytes } from '../../../base/bytes.ts';
import { isFields, isText } from '../../../base/fields.ts';
import { refusal } from '../../../rules/stories/conversion/book-draft.ts';
import {
  type PdfText,
  pdfDraft,
  pdfPageLines,
  pdfPageOf,
} from '../../../rules/stories/conversion/pdf-draft.ts';
import { encodePicture, fittingPictures, type ReadBook, whiteCanvas } from './book-pictures.ts';
import { PdfResources } from './pdf-resources.ts';

const MAX_PAGES = 60;
/** For opening the file, and for each page. A few nested drawings can keep the reader busy for days. */
export const LONGEST_STEP_MS = 60_000;
const LONGEST_CLOSING_MS = 2000;

GlobalWorkerOptions.workerSrc = workerUrl;

/** Takes the bytes over: they are empty afterwards. */
export async function readBook(fileName: string, data: Bytes): Promise<ReadBook> {
  const worker = new PDFWorker();
  const opening = getDocument({
    data,
    worker,
    isEvalSupported: false,
    BinaryDataFactory: PdfResources,
    useWorkerFetch: false,
    useSystemFonts: false,
  });
  try {
    return await inTime(opening.promise).then(pdf => readOpened(fileName, pdf), notOpened);
  } finally {
    // A worker that is stuck never answers the request to close.
    await inTime(opening.destroy(), LONGEST_CLOSING_MS).catch(() => undefined);
    worker.destroy();
  }
}

function inTime<T>(step: Promise<T>, limitMs = LONGEST_STEP_MS): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error('A page took too long to open.')), limitMs);
    step.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}

function notOpened(error: unknown): ReadBook {
  return error instanceof Error && error.name === 'PasswordException'
    ? refusal('This PDF file has a password.')
    : refusal('This PDF file is damaged (it could not be opened).');
}

async function readOpened(fileName: string, pdf: PDFDocumentProxy): Promise<ReadBook> {
  if (pdf.numPages > MAX_PAGES) {
    return refusal(
      `This PDF has ${pdf.numPages} pages. Picture books here can have up to ${MAX_PAGES}.`,
    );
  }
  const read = pdfDraft(fileName, await textOf(pdf));
  if (!read.ok) return read;
  const images = await fittingPictures(read.draft, (source, width) =>
    inTime(drawPage(pdf, pdfPageOf(source), width)),
  );
  if (!images) return refusal('The pages are too big even after making them smaller.');
  return { ...read, images };
}

async function textOf(pdf: PDFDocumentProxy): Promise<PdfText> {
  const info: unknown = (await inTime(pdf.getMetadata()).catch(() => null))?.info;
  const stated = (key: string) => (isFields(info) && isText(info[key]) ? info[key] : '');
  const pages: string[][] = [];
  for (let number = 1; number <= pdf.numPages; number++) {
    pages.push(pdfPageLines(await inTime(pdf.getPage(number).then(textItemsOf))));
  }
  return { title: stated('Title'), author: stated('Author'), pages };
}

/** The reader's own `getTextContent` loops over the stream, which Chrome can't do before version 124. */
async function textItemsOf(page: PDFPageProxy): Promise<TextItem[]> {
  const stream: ReadableStream<TextContent> = page.streamTextContent();
  const reader = stream.getReader();
  const items: TextItem[] = [];
  for (;;) {
    const { done, value } = await reader.read();
    if (done) return items;
    for (const item of value.items) if ('str' in item) items.push(item);
  }
}

async function drawPage(pdf: PDFDocumentProxy, number: number, width: number): Promise<string> {
  const page = await pdf.getPage(number);
  try {
    const viewport = page.getViewport({ scale: width / page.getViewport({ scale: 1 }).width });
    const { canvas } = whiteCanvas(viewport.width, viewport.height);
    // For display it would wait for animation frames, which a hidden window does not get.
    await page.render({ canvas, viewport, intent: 'print' }).promise;
    return await encodePicture(canvas);
  } finally {
    page.cleanup();
  }
}
