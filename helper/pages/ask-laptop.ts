import {
  askHelper,
  type HelperAnswer,
  type HelperRequest,
} from '../../src/data/devices/helper-request.ts';

/** Less than the application waits, so that it hears why. */
const TIMEOUT_MS = 50_000;
const MAX_SENTENCE_CHARS = 200;
const UNREACHABLE =
  'Could not reach the laptop. Check this phone is on the same Wi-Fi or hotspot, and the helper is open on the laptop.';

export type AskLaptop = (request: HelperRequest) => Promise<HelperAnswer>;

/** Never fails. Of an answer that is not ok, `text` is the sentence to show. */
export const askLaptop: AskLaptop = async request => {
  try {
    // Under the page's own "no-referrer" older browsers send their origin as "null".
    const answer = await askHelper({ ...request, referrerPolicy: 'strict-origin' }, TIMEOUT_MS);
    return answer.ok ? answer : { ...answer, text: answer.text.slice(0, MAX_SENTENCE_CHARS) };
  } catch {
    return { ok: false, status: 0, text: UNREACHABLE };
  }
};
