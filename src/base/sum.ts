/**
 * Adds the numbers up from 0, so an empty list gives 0.
 */
export function sum(numbers: readonly number[]): number {
  return numbers.reduce((total, number) => total + number, 0);
}
