/** Where the pressed control is gone, the keyboard goes on from this element. */
export function focusIfLost(element: HTMLElement | null): void {
  const { activeElement, body } = document;
  // A dialog takes the focus itself when one of its controls has lost it.
  const isLost = activeElement === body || activeElement === element?.closest('dialog');
  if (isLost) element?.focus({ preventScroll: true });
}
