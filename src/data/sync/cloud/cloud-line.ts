import type { Bytes } from '../../../base/bytes.ts';
import { sleep } from '../../../base/sleep.ts';
import type { CloudConfig } from '../../../rules/sync/cloud/cloud-config.ts';
import { CloudError } from '../../../rules/sync/cloud/cloud-error.ts';
import type { CloudAnswer, Retry } from '../../../rules/sync/cloud/cloud-outcomes.ts';

const WAITS_MS = [1000, 3000];
/** A server that never answers would hold up the sync of every window. */
const ANSWER_LIMIT_MS = 60_000;
/** For a piece of a file: a slow line takes minutes for one. */
const PIECE_LIMIT_MS = 600_000;

/** The way to a sync server. */
export interface CloudLine extends CloudConfig {
  readonly request: (url: string, init: RequestInit) => Promise<Response>;
  readonly sleep: (ms: number) => Promise<void>;
}

export interface CloudCall {
  readonly path: string;
  readonly query?: Readonly<Record<string, string | number>>;
  readonly headers?: Readonly<Record<string, string>>;
  /** With a body the call is a PUT. */
  readonly body?: Bytes;
}

export function cloudLine(config: CloudConfig): CloudLine {
  return {
    ...config,
    request: (url, init) => fetch(url, init),
    sleep,
  };
}

/** Makes the call up to three times, until `judge` can do something with the answer. */
export async function withRetries<Outcome extends { readonly type: string }>(
  line: CloudLine,
  call: CloudCall,
  judge: (answer: CloudAnswer) => Outcome,
): Promise<Exclude<Outcome, Retry>> {
  for (const wait of [0, ...WAITS_MS]) {
    if (wait > 0) await line.sleep(wait);
    const outcome = judge(await ask(line, call));
    if (outcome.type !== 'RETRY') return outcome as Exclude<Outcome, Retry>;
  }
  throw new CloudError('NETWORK');
}

async function ask(line: CloudLine, call: CloudCall): Promise<CloudAnswer> {
  const { path, query = {}, headers, body = null } = call;
  const pairs = Object.entries(query).map(
    ([name, value]) => `${name}=${encodeURIComponent(value)}`,
  );
  const isPiece = body !== null || headers?.['Range'] !== undefined;
  const url = line.server + path + (pairs.length > 0 ? `?${pairs.join('&')}` : '');
  try {
    const response = await line.request(url, {
      method: body ? 'PUT' : 'GET',
      headers: { ...headers, Authorization: `Bearer ${line.token}` },
      body,
      cache: 'no-store',
      signal: AbortSignal.timeout(isPiece ? PIECE_LIMIT_MS : ANSWER_LIMIT_MS),
    });
    return {
      status: response.status,
      body: new Uint8Array(await response.arrayBuffer()),
      contentRange: response.headers.get('Content-Range'),
    };
  } catch {
    return { status: 0, body: new Uint8Array(), contentRange: null };
  }
}
