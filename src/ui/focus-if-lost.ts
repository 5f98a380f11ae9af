/** Where the pressed control is gone, the keyboard goes on from this element. */
export function focusIfLost(element: HTMLElement | null): void {
  if (document.activeElement === document.body) element?.focus({ preventScroll: true });
}
