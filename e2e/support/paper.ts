import { getDocument } from 'pdfjs-dist/legacy/build/pdf.mjs';
import type { Page } from 'playwright-core';

export interface Sheet {
  /** `A4 portrait`, `A4 landscape`, or the size of any other paper in millimetres. */
  paper: string;
  /** Empty on a blank sheet. */
  text: string;
}

export interface Printout {
  sheets: Sheet[];
  /** Words that a printer, the edge of their `print-page` or `print-flow`, or that of a box in it would cut. */
  cut: string[];
}

const MM_PER_POINT = 25.4 / 72;
const PAPERS: Record<string, string> = { '210 × 297': 'A4 portrait', '297 × 210': 'A4 landscape' };

/** Prints what the page shows, as the print dialog would, and reads the paper back. */
export async function printOut(page: Page): Promise<Printout> {
  await page.locator('.print-page, .print-flow').first().waitFor();
  await page.emulateMedia({ media: 'print' });
  const cut = await page.evaluate(cutWords);
  // Before the PDF: after it, Chrome 109 would go on showing the page as on paper.
  await page.emulateMedia({ media: null });
  const pdf = await page.pdf({ preferCSSPageSize: true, printBackground: true });
  return { sheets: await sheetsOf(pdf), cut };
}

export async function sheetsOf(pdf: Uint8Array): Promise<Sheet[]> {
  const loading = getDocument({ data: new Uint8Array(pdf), verbosity: 0 });
  const file = await loading.promise;
  const sheets: Sheet[] = [];
  for (let number = 1; number <= file.numPages; number += 1) {
    const sheet = await file.getPage(number);
    const { width, height } = sheet.getViewport({ scale: MM_PER_POINT });
    const size = `${Math.round(width)} × ${Math.round(height)}`;
    const { items } = await sheet.getTextContent();
    const text = items.map(item => ('str' in item ? item.str + (item.hasEOL ? ' ' : '') : ''));
    sheets.push({ paper: PAPERS[size] ?? size, text: text.join('').replace(/\s+/g, ' ').trim() });
  }
  await loading.destroy();
  return sheets;
}

/** Runs in the page. A sheet hides what overflows, so the PDF alone would not tell. */
export async function cutWords(): Promise<string[]> {
  // Laying the page out starts the loading of the fonts that it needs.
  document.body.getBoundingClientRect();
  await document.fonts.ready;

  const isInside = (word: DOMRect, box: DOMRect, spare: number) =>
    word.left >= box.left - 1 &&
    word.right <= box.right + 1 &&
    word.top + spare >= box.top - 1 &&
    word.bottom - spare <= box.bottom + 1;

  return [...document.querySelectorAll('.print-page, .print-flow')].flatMap((sheet, index) => {
    const cut: string[] = [];
    // No printer reaches the paper's edge: 4 mm stay white.
    const white = sheet.matches('.print-page') ? (4 / 25.4) * 96 : 0;
    const { left, top, width, height } = sheet.getBoundingClientRect();
    const area = new DOMRect(left + white, top + white, width - 2 * white, height - 2 * white);
    const texts = document.createTreeWalker(sheet, NodeFilter.SHOW_TEXT);
    for (let text = texts.nextNode(); text; text = texts.nextNode()) {
      const words = text.textContent?.trim();
      if (!words || text.parentElement?.closest('.visually-hidden')) continue;
      const edges = [area];
      for (let box = text.parentElement; box && box !== sheet; box = box.parentElement) {
        if (getComputedStyle(box).overflow !== 'visible') edges.push(box.getBoundingClientRect());
      }
      const range = document.createRange();
      range.selectNodeContents(text);
      const [line] = range.getClientRects();
      // A font's box is higher than its letters: that much may stand out.
      const spare = line ? Math.min(line.width, line.height) * 0.2 : 0;
      // Word by word: the space after the last word of a line may hang over the edge.
      const isCut = [...text.textContent!.matchAll(/\S+/g)].some(({ index: start, 0: word }) => {
        range.setStart(text, start);
        range.setEnd(text, start + word.length);
        const rects = [...range.getClientRects()].filter(({ width }) => width > 0);
        return rects.some(rect => edges.some(box => !isInside(rect, box, spare)));
      });
      if (isCut) cut.push(`sheet ${index + 1}: ${words}`);
    }
    return cut;
  });
}
