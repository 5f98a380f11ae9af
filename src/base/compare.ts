/** Orders codes and ids by UTF-16 code units, so that every device sorts them alike. */
export function compareCodeUnits(a: string, b: string): -1 | 0 | 1 {
  if (a === b) return 0;
  return a < b ? -1 : 1;
}
