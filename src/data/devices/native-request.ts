import { HELPER_TIMEOUT_MS } from './helper-request.ts';

export interface DirectCall {
  readonly url: string;
  readonly method: 'GET' | 'POST';
  readonly headers: Readonly<Record<string, string>>;
  readonly body?: string;
}

/** Fails when no answer comes. */
export type DirectRequest = (call: DirectCall) => Promise<{ status: number; text: string }>;

interface NativeHttp {
  request(options: object): Promise<{ status: number; data?: unknown }>;
}

interface NativeScope {
  Capacitor?: { Plugins?: { CapacitorHttp?: NativeHttp } };
}

const CONNECT_TIMEOUT_MS = 8000;

/** The native shell's own HTTP client. Unlike the page's, it may call a plain http address in the room. */
export const nativeRequest: DirectRequest = async ({ body, ...call }) => {
  const http = (globalThis as NativeScope).Capacitor?.Plugins?.CapacitorHttp;
  if (!http) throw new Error('The native shell has no HTTP client.');
  const { status, data } = await http.request({
    ...call,
    ...(body !== undefined && { data: body }),
    responseType: 'text',
    // The address was checked to be in the room; where a redirect leads was not.
    disableRedirects: true,
    connectTimeout: CONNECT_TIMEOUT_MS,
    readTimeout: HELPER_TIMEOUT_MS,
  });
  // The shell parses an answer that calls itself JSON, whatever was asked for.
  const text = data ?? '';
  return { status, text: typeof text === 'string' ? text : JSON.stringify(text) };
};
