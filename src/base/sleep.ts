/**
 * Resolves after a timer of `ms` milliseconds; it cannot be cancelled.
 */
export function sleep(ms: number): Promise<void> {
  return new Promise(resolve => setTimeout(resolve, ms));
}
