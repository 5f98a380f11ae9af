/**
 * Checks the two texts typed in to set up a cloud server and turns them into a config, or into a
 * message for the field that is wrong. `checkCloudConfig` runs both parsers, the address first, so
 * a single problem is reported at a time. The parsers return codes, and the text tables supply
 * both the wording and the set of possible codes. The address comes out in one uniform spelling,
 * while the token is only trimmed.
 */
export interface CloudConfig {
  readonly server: string;
  readonly token: string;
}

type Parsed<Code> = Readonly<{ ok: true; value: string } | { ok: false; error: Code }>;

export type CheckedCloudConfig = Readonly<
  { ok: true; config: CloudConfig } | { ok: false; field: keyof CloudConfig; message: string }
>;

/**
 * The groups are scheme, host, port and path. A host is a name, an IPv4 address or an IPv6 address
 * in square brackets. User names, queries and fragments don't match.
 */
const ADDRESS = /^(https?):\/\/([a-z\d.-]+|\[[\da-f:]+\])(?::(\d{1,5}))?(\/[\w.~/-]*)?$/i;
/**
 * Has no flag for capitals, so it must be given the host in small letters.
 */
const LOCAL_HOST = /^(localhost|.*\.localhost|127\.0\.0\.1|\[::1\])$/;
const TOKEN = /^[\w.~+/=-]{16,512}$/;

const SERVER_TEXTS = {
  EMPTY: 'Type the server address.',
  INSECURE: 'The address must start with https:// so that nobody can read the data on the way.',
  INVALID: 'This is not a web address. It looks like https://backup.example.org',
};
const TOKEN_TEXTS = {
  EMPTY: 'Paste the device token.',
  INVALID: 'This token is not complete. Copy it again from the message you got.',
};

/** The token travels with every request, so plain http is only for a server on this very device. */
export function parseServerAddress(typed: string): Parsed<keyof typeof SERVER_TEXTS> {
  const text = typed.trim();
  if (text === '') return { ok: false, error: 'EMPTY' };
  const [, typedScheme, typedHost, port, path = ''] = ADDRESS.exec(text) ?? [];
  // The pattern lets up to five digits through, so 0 and 70000 have to be refused here.
  const isBadPort = port !== undefined && (Number(port) < 1 || Number(port) > 65_535);
  if (!typedScheme || !typedHost || isBadPort) return { ok: false, error: 'INVALID' };
  const [scheme, host] = [typedScheme.toLowerCase(), typedHost.toLowerCase()];
  // Comes after the check of the form, so a malformed http address is reported as `INVALID`, not
  // as `INSECURE`.
  if (scheme === 'http' && !LOCAL_HOST.test(host)) return { ok: false, error: 'INSECURE' };
  // Scheme and host are in small letters, but the path keeps its case. Slashes at its end go:
  // `/Sync//` becomes `/Sync`, and a lone `/` disappears.
  const value = `${scheme}://${host}${port ? `:${port}` : ''}${path.replace(/\/+$/, '')}`;
  return { ok: true, value };
}

export function parseDeviceToken(typed: string): Parsed<keyof typeof TOKEN_TEXTS> {
  const value = typed.trim();
  if (value === '') return { ok: false, error: 'EMPTY' };
  return TOKEN.test(value) ? { ok: true, value } : { ok: false, error: 'INVALID' };
}

export function checkCloudConfig(serverText: string, tokenText: string): CheckedCloudConfig {
  const server = parseServerAddress(serverText);
  if (!server.ok) return { ok: false, field: 'server', message: SERVER_TEXTS[server.error] };
  const token = parseDeviceToken(tokenText);
  if (!token.ok) return { ok: false, field: 'token', message: TOKEN_TEXTS[token.error] };
  return { ok: true, config: { server: server.value, token: token.value } };
}
