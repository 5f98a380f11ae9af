/** A window that closes does not wait for the store: the browser asks first, until the given function is called. */
export function askBeforeClosing(): () => void {
  const ask = (event: BeforeUnloadEvent) => stayOpen(event);
  addEventListener('beforeunload', ask);
  return () => removeEventListener('beforeunload', ask);
}

export function stayOpen(event: BeforeUnloadEvent): void {
  event.preventDefault();
  // Chromium before 119 asks only for this.
  event.returnValue = 'unsaved';
}
