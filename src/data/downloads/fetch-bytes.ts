import type { Bytes } from '../../base/bytes.ts';

/** Counted from the last byte, not from the start: a big file on a slow line may take minutes. */
const SILENCE_LIMIT_MS = 30_000;

/**
 * A whole file from a server. `no-cache` revalidates, for lists; `reload` bypasses the cache, for a
 * second try. Throws "HTTP <status>" for a refusal, and when the line stays silent for too long.
 */
export async function fetchBytes(
  url: string,
  cache: 'default' | 'no-cache' | 'reload',
): Promise<Bytes> {
  const abort = new AbortController();
  let timer: ReturnType<typeof setTimeout> | undefined;
  const waitAfresh = () => {
    clearTimeout(timer);
    timer = setTimeout(() => abort.abort(), SILENCE_LIMIT_MS);
  };
  try {
    waitAfresh();
    const response = await fetch(url, { cache, signal: abort.signal });
    if (!response.ok) throw new Error(`HTTP ${response.status}`);
    const reader = response.body?.getReader();
    const chunks: Bytes[] = [];
    for (;;) {
      waitAfresh();
      const chunk = await reader?.read();
      if (!chunk || chunk.done) return new Uint8Array(await new Blob(chunks).arrayBuffer());
      chunks.push(chunk.value);
    }
  } catch (error) {
    throw abort.signal.aborted ? new Error('the server stopped answering') : error;
  } finally {
    clearTimeout(timer);
  }
}
