/** Scanner apps write it on each page, as text. */
const SCANNER_MARK = /^(?:cs )?(?:scanned (?:with|by) .+|camscanner)$/i;
const PAGE_NUMBER = /^(?:page )?(\d+)(?: of \d+)?$/i;

/** The lines of a PDF's pages without what isn't the book's: the pages' pictures still show that. */
export function withoutPageMarks(pages: readonly (readonly string[])[]): string[][] {
  const own = pages.map(lines => lines.filter(line => !SCANNER_MARK.test(line)));
  // The cover may not be counted. A number that stands alone in a story keeps no such distance on another page.
  const distance = (line: string | undefined, page: number) =>
    page - Number(PAGE_NUMBER.exec(line ?? '')?.[1]);
  const distances = own.flatMap((lines, page) => [
    ...new Set([distance(lines[0], page), distance(lines.at(-1), page)]),
  ]);
  const isPageNumber = (line: string, page: number) =>
    distances.filter(each => each === distance(line, page)).length > 1;
  return own.map((lines, page) =>
    lines.filter(
      (line, place) => (place > 0 && place < lines.length - 1) || !isPageNumber(line, page),
    ),
  );
}
