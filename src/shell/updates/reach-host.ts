const ANSWER_WITHIN_MS = 30_000;

/**
 * Fails when the host does not answer. Ask before the browser fetches the worker script: that fetch can't
 * be given up, and while it hangs on a silent line every later try waits behind it.
 */
export async function reachHost(): Promise<void> {
  const signal = AbortSignal.timeout(ANSWER_WITHIN_MS);
  await fetch('./sw.js', { method: 'HEAD', cache: 'no-store', signal });
}
