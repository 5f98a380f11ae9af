import { randomToken } from '../../data/devices/links/random-token.ts';
import { isToken } from '../../rules/devices/remote/tokens.ts';
import { preference } from '../../shell/preference.ts';

const storedId = preference('qv.remotePhone', text => (isToken(text) ? text : null));

/** By this a big screen knows the phone again after a loss. */
export function phoneId(): string {
  const stored = storedId.read();
  if (stored) return stored;
  const fresh = randomToken();
  storedId.write(fresh);
  return fresh;
}
