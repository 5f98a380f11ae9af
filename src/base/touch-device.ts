/** A phone or a tablet: its main pointer is a finger. Tests outside a browser count as a laptop. */
export function isTouchDevice(): boolean {
  return globalThis.matchMedia?.('(pointer: coarse)').matches ?? false;
}
