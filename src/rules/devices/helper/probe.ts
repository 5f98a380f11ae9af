/*
 * Serves the trial in which a phone hands a short code to the helper and the application compares
 * it with what was typed. It builds the page addresses, makes the code, and checks what the probe
 * page and the helper's API report. Messages and answers of the wrong shape become null.
 */
import { isFields } from '../../../base/fields.ts';
import { HELPER_PORT, helperBaseUrl, isPort, parseHelperAddress } from './helper-address.ts';
import { readableCode } from './readable-code.ts';

const PROBE_CODE_LENGTH = 10;

/** What the helper's probe page tells the application. */
export type ProbeMessage =
  | { readonly t: 'qv-probe-ready' }
  | { readonly t: 'qv-probe-got'; readonly token: string }
  | {
      readonly t: 'qv-probe-sent';
      readonly ok: boolean;
      readonly status: number;
      readonly error: string | null;
    };

/** The last code that a phone handed to the helper. */
export interface ProbeAnswer {
  readonly token: string | null;
  readonly at: string | null;
}

export function probePageUrl(base: string): string {
  return `${base}/probe`;
}

export function probeApiUrl(port: number): string {
  return `${helperBaseUrl(port)}/api/probe`;
}

export function remotePageUrl(address: string | null): string | null {
  const base = parseHelperAddress(address ?? '');
  return base && `${base}/remote`;
}

export function parseHelperPort(text: string): number {
  // The whole text must be digits: ' 8770 ' gives 8770, but '80a' gives NaN, not 80.
  const port = Number(/^\d+$/.exec(text.trim())?.[0]);
  return isPort(port) ? port : HELPER_PORT;
}

export function newProbeCode(randomBytes: (count: number) => Uint8Array): string {
  return readableCode(PROBE_CODE_LENGTH, randomBytes);
}

export function probeCodeMatches(typed: string, code: string | null): boolean {
  // Upper and lower case count. An empty field matches nothing, and neither does a null code.
  return typed.trim() !== '' && typed.trim() === code;
}

export function parseProbeMessage(value: unknown): ProbeMessage | null {
  if (!isFields(value)) return null;
  const { t, token, ok, status, error } = value;
  if (t === 'qv-probe-ready') return { t };
  if (t === 'qv-probe-got') return typeof token === 'string' ? { t, token } : null;
  // The error must be present, as null or text; a report without that field is refused.
  const isReport =
    t === 'qv-probe-sent' &&
    typeof ok === 'boolean' &&
    typeof status === 'number' &&
    (error === null || typeof error === 'string');
  return isReport ? { t, ok, status, error } : null;
}

export function parseProbeAnswer(value: unknown): ProbeAnswer | null {
  if (!isFields(value)) return null;
  const { token, at } = value;
  // A null token is a valid answer without a code, unlike a null result, which means the answer
  // could not be read. Any time sent with it is dropped.
  if (token === null) return { token, at: null };
  return typeof token === 'string' ? { token, at: typeof at === 'string' ? at : null } : null;
}
