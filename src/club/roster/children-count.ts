/**
 * Joins a count to its noun: 1 gives "1 child", 0 gives "0 children".
 */
export function childrenCount(n: number): string {
  return `${n} ${n === 1 ? 'child' : 'children'}`;
}
