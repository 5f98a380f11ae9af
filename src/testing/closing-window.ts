/** Whether the browser asks before this window closes, also one that goes by `returnValue` alone. */
export function asksBeforeClosing(): boolean {
  const closing = document.createEvent('BeforeUnloadEvent') as BeforeUnloadEvent;
  closing.initEvent('beforeunload', false, true);
  dispatchEvent(closing);
  return closing.defaultPrevented && closing.returnValue !== '';
}
