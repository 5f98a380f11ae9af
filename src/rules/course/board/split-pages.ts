import { clamp } from '../../../base/clamp.ts';

/*
 * What doesn't fit on the board of a split station is cut into even pages. Pages are lists of the
 * items' places.
 */

type Page = readonly number[];

export interface SentenceFit {
  /** The lines are set in the smaller style. */
  readonly dense: boolean;
  readonly pages: readonly Page[];
}

/** The lines of a text as they were measured. */
export interface LineMeasure {
  readonly heights: readonly number[];
  readonly gap: number;
}

const CHIPS_ON_A_PAGE = 4;
const PAIRS_ON_A_PAGE = 2;

export function visiblePairs(count: number, current: number): number[] {
  const shown = clamp(current, 0, Math.max(0, count - 1));
  const first = shown - (shown % PAIRS_ON_A_PAGE);
  return [first, first + 1].filter(index => index < count);
}

/** Word chips in a row; earlier pages get the extra chip. */
export function pageChips(widths: readonly number[], available: number, gap: number): Page[] {
  const widthOf = (page: Page) => lengthOf(page, widths, gap);
  const fits = (page: Page) =>
    page.length <= CHIPS_ON_A_PAGE && (page.length === 1 || widthOf(page) <= available);
  const fewest = Math.ceil(widths.length / CHIPS_ON_A_PAGE);
  return evenPages(widths.length, fewest, fits, widthOf, 'LATER') ?? [];
}

export function chipPageOf(pages: readonly Page[], item: number): number {
  return Math.max(
    0,
    pages.findIndex(page => page.includes(item)),
  );
}

/** Keeps the usual style unless the smaller one saves pages. */
export function fitSentences(
  normal: LineMeasure,
  dense: LineMeasure,
  available: number,
): SentenceFit {
  const all = normal.heights.map((_, i) => i);
  const heightIn = (measure: LineMeasure) => (page: Page) =>
    lengthOf(page, measure.heights, measure.gap);
  if (heightIn(normal)(all) <= available) return { dense: false, pages: [all] };
  if (heightIn(dense)(all) <= available) return { dense: true, pages: [all] };

  const pagesIn = (measure: LineMeasure) => {
    const heightOf = heightIn(measure);
    return evenPages(all.length, 2, page => heightOf(page) <= available, heightOf, 'EARLIER');
  };
  const usual = pagesIn(normal);
  const small = pagesIn(dense);
  if (usual && (!small || usual.length <= small.length)) return { dense: false, pages: usual };
  return { dense: true, pages: small ?? all.map(line => [line]) };
}

export function linePageOf({ pages }: SentenceFit, line: number): number {
  return chipPageOf(pages, line);
}

/** All tricky words at once, in up to three rows. */
export function trickyGrid(words: readonly string[]): {
  rows: number;
  cols: number;
  width_em: number;
} {
  const count = Math.max(1, words.length);
  const rows = count <= 4 ? 1 : count <= 8 ? 2 : 3;
  const cols = Math.ceil(count / rows);
  const letters = Math.max(1, ...words.map(word => Array.from(word).length));
  return { rows, cols, width_em: Math.round(cols * (0.62 * letters + 1.2) * 100) / 100 };
}

/**
 * The fewest pages that are all allowed; among those the cut whose fullest page has the fewest items,
 * then the one whose longest page is shortest. `tie` says which of two equal cuts counts.
 */
function evenPages(
  count: number,
  fewest: number,
  isAllowed: (page: Page) => boolean,
  sizeOf: (page: Page) => number,
  tie: 'EARLIER' | 'LATER',
): Page[] | null {
  for (let pageCount = fewest; pageCount <= count; pageCount += 1) {
    let best: { pages: Page[]; items: number; size: number } | null = null;
    for (const pages of cutsInto(pageCount, 0, count, isAllowed)) {
      const items = Math.max(...pages.map(page => page.length));
      const size = Math.max(...pages.map(sizeOf));
      const better = best ? best.items - items || best.size - size : 1;
      if (better > 0 || (better === 0 && tie === 'LATER')) best = { pages, items, size };
    }
    if (best) return best.pages;
  }
  return null;
}

/** Every way to cut the items into allowed pages, those with a short first page before the others. */
function* cutsInto(
  pageCount: number,
  from: number,
  count: number,
  isAllowed: (page: Page) => boolean,
): Generator<Page[]> {
  if (pageCount === 0) {
    if (from === count) yield [];
    return;
  }
  const lastEnd = pageCount === 1 ? count : count - pageCount + 1;
  for (let end = pageCount === 1 ? count : from + 1; end <= lastEnd; end += 1) {
    const page = Array.from({ length: end - from }, (_, i) => from + i);
    if (page.length === 0 || !isAllowed(page)) continue;
    for (const others of cutsInto(pageCount - 1, end, count, isAllowed)) yield [page, ...others];
  }
}

function lengthOf(page: Page, lengths: readonly number[], gap: number): number {
  const items = page.reduce((sum, index) => sum + (lengths[index] ?? 0), 0);
  return items + gap * Math.max(0, page.length - 1);
}
