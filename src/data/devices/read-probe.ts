/*
 * Asks the helper for the code it holds and compares it with the one typed in. Failed requests,
 * refusals and unreadable answers are thrown by `fetchProbeAnswer` and caught in `readProbeBack`,
 * which turns them into a `Readback` with the reason.
 */
import { parseJson } from '../../base/fields.ts';
import {
  type ProbeAnswer,
  parseProbeAnswer,
  probeApiUrl,
  probeCodeMatches,
} from '../../rules/devices/helper/probe.ts';
import { askHelper } from './helper-request.ts';

export interface Readback {
  readonly ok: boolean;
  readonly detail: string;
  /**
   * Also set when the codes differ; null means that no usable answer came.
   */
  readonly answer: ProbeAnswer | null;
}

/** On the laptop: whether the helper holds the code that the phone shows. */
export async function readProbeBack(port: number, typedCode: string): Promise<Readback> {
  const url = probeApiUrl(port);
  try {
    const answer = await fetchProbeAnswer(url);
    const problem = problemOf(answer.token, typedCode);
    return { ok: !problem, detail: problem ?? `Same code (${url})`, answer };
  } catch (error) {
    return { ok: false, detail: `${url}: ${String(error)}`, answer: null };
  }
}

async function fetchProbeAnswer(url: string): Promise<ProbeAnswer> {
  const { ok, status, text } = await askHelper({ url });
  if (!ok) throw new Error(`HTTP ${status}`);
  const answer = parseProbeAnswer(parseJson(text));
  if (!answer) throw new Error('The helper answered something else.');
  return answer;
}

function problemOf(code: string | null, typed: string): string | null {
  // Comes before the check of the typed text, since typing a code cannot help while the helper has
  // none.
  if (code === null) return 'The helper has no code yet. Run the probe on the phone first.';
  if (!typed.trim()) return 'Type the code shown on the phone, then read again.';
  return probeCodeMatches(typed, code)
    ? null
    : 'The helper has a different code from the one typed.';
}
