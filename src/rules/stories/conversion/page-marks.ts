/** Scanner apps write it on each page, as text. */
const SCANNER_MARK = /^(?:cs )?(?:scanned (?:with|by) .+|camscanner)$/i;
const PAGE_NUMBER = /^(?:page )?(\d+)(?: of \d+)?$/i;

/** The lines of page `number` of a PDF without what isn't the book's: its picture still shows that. */
export function withoutPageMarks(lines: readonly string[], number: number): string[] {
  const own = lines.filter(line => !SCANNER_MARK.test(line));
  // A cover often has no number, so the others may lag behind.
  const isNumber = (line: string) => Number(PAGE_NUMBER.exec(line)?.[1]) <= number;
  return own.filter(
    (line, place) => !((place === 0 || place === own.length - 1) && isNumber(line)),
  );
}
