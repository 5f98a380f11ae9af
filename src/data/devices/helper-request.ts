import { parseJson } from '../../base/fields.ts';

/** Time for a list, a deletion or a whole pack between two programs of one busy laptop. */
export const HELPER_TIMEOUT_MS = 20_000;

export interface HelperRequest extends RequestInit {
  readonly url: string;
}

export interface HelperAnswer {
  readonly ok: boolean;
  readonly status: number;
  readonly text: string;
}

/** Fails when no whole answer comes in time: a request that hangs would hold up all later ones. */
export async function askHelper(
  { url, ...init }: HelperRequest,
  timeoutMs = HELPER_TIMEOUT_MS,
): Promise<HelperAnswer> {
  const abort = new AbortController();
  const timer = setTimeout(() => abort.abort(), timeoutMs);
  try {
    const response = await fetch(url, { cache: 'no-store', ...init, signal: abort.signal });
    return { ok: response.ok, status: response.status, text: await response.text() };
  } finally {
    clearTimeout(timer);
  }
}

/** Null for every kind of failure. */
export async function fetchHelperJson(
  request: HelperRequest,
  timeoutMs?: number,
): Promise<unknown> {
  const answer = await askHelper(request, timeoutMs).catch(() => null);
  return answer?.ok ? (parseJson(answer.text) ?? null) : null;
}

/** The request that leaves a pack in the helper's inbox or outbox. */
export function packPost(url: string, id: string, text: string): HelperRequest {
  const headers = { 'Content-Type': 'text/plain', 'X-Pack-Id': id };
  return { url, method: 'POST', headers, body: text };
}
