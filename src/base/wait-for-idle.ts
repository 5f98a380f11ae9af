/** Until the window has nothing else to do, so that a tap comes first; at most so long. */
export function waitForIdle(longestMs: number): Promise<unknown> {
  return new Promise(resolve => {
    // Safari has none.
    if ('requestIdleCallback' in globalThis) requestIdleCallback(resolve, { timeout: longestMs });
    else setTimeout(resolve);
  });
}
