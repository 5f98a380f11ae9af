import { isFields, isListOf, nameOfCode } from '../../../base/fields.ts';

/** What differs between two descriptions of a data channel; the rest would only swell the QR code. */
export interface CompactSdp {
  /** ICE user fragment and password. */
  readonly u: string;
  readonly p: string;
  /** SHA-256 of the certificate, without colons. */
  readonly f: string;
  /** DTLS setup role. */
  readonly r: string;
  /** Media id. */
  readonly m: string;
  readonly c: readonly string[];
}

const SETUP_CODES: Readonly<Record<string, string>> = { actpass: 'x', active: 'a', passive: 'p' };
const SCTP_PORT = '5000';
const MAX_CANDIDATES = 8;
const CANDIDATE_LINE = 'a=candidate:';

/* No pattern lets a line break through: it would add a line of the sender's own to the description. */
const USER = /^[A-Za-z0-9+/]{4,256}$/;
const PASSWORD = /^[A-Za-z0-9+/]{22,256}$/;
const FINGERPRINT = /^[0-9A-F]{64}$/;
const MEDIA_ID = /^[\w-]{1,16}$/;
const CANDIDATE =
  /^[A-Za-z0-9+/]{1,32} 1 udp \d{1,10} [\w.:-]{1,80} \d{1,5} typ (?:host|srflx|prflx|relay)(?: (?:raddr|rport) [\w.:-]{1,80})*$/;

const MEDIA_LINE = /^m=application \d+ UDP\/DTLS\/SCTP webrtc-datachannel$/;
const FINGERPRINT_VALUE = /^sha-256 ((?:[0-9A-Fa-f]{2}:){31}[0-9A-Fa-f]{2})$/;

/** Null for anything but one plain data channel. */
export function compactSdp(sdp: string): CompactSdp | null {
  const lines = sdp.split('\n').map(line => line.trim());
  const valuesAfter = (start: string) =>
    lines.filter(line => line.startsWith(start)).map(line => line.slice(start.length));
  const attribute = (name: string) => {
    const [value = '', ...others] = new Set(valuesAfter(`a=${name}:`));
    return others.length === 0 ? value : '';
  };

  const media = lines.filter(line => line.startsWith('m='));
  if (media.length !== 1 || !MEDIA_LINE.test(media[0]!)) return null;
  if (attribute('sctp-port') !== SCTP_PORT) return null;
  const [, pairs = ''] = FINGERPRINT_VALUE.exec(attribute('fingerprint')) ?? [];
  return checkCompactSdp({
    u: attribute('ice-ufrag'),
    p: attribute('ice-pwd'),
    f: pairs.replaceAll(':', '').toUpperCase(),
    r: SETUP_CODES[attribute('setup')],
    m: attribute('mid'),
    c: valuesAfter(CANDIDATE_LINE)
      .flatMap(text => normaliseCandidate(text) ?? [])
      .slice(0, MAX_CANDIDATES),
  });
}

export function expandSdp({ u, p, f, r, m, c }: CompactSdp): string {
  return [
    'v=0',
    'o=- 0 2 IN IP4 127.0.0.1',
    's=-',
    't=0 0',
    `a=group:BUNDLE ${m}`,
    'm=application 9 UDP/DTLS/SCTP webrtc-datachannel',
    'c=IN IP4 0.0.0.0',
    ...c.map(candidate => `${CANDIDATE_LINE}${candidate}`),
    `a=ice-ufrag:${u}`,
    `a=ice-pwd:${p}`,
    `a=fingerprint:sha-256 ${f.replace(/..(?!$)/g, '$&:')}`,
    `a=setup:${nameOfCode(SETUP_CODES, r)}`,
    `a=mid:${m}`,
    `a=sctp-port:${SCTP_PORT}`,
    'a=max-message-size:262144',
    '',
  ].join('\r\n');
}

/** A clean copy of what came in a code; null when anything about it is off. */
export function checkCompactSdp(value: unknown): CompactSdp | null {
  if (!isFields(value)) return null;
  const { u, p, f, r, m, c } = value;
  if (!fits(u, USER) || !fits(p, PASSWORD) || !fits(f, FINGERPRINT)) return null;
  if (!fits(m, MEDIA_ID) || typeof r !== 'string' || !nameOfCode(SETUP_CODES, r)) return null;
  if (!isListOf(c, text => fits(text, CANDIDATE)) || c.length > MAX_CANDIDATES) return null;
  return { u, p, f, r, m, c: [...c] };
}

/** Keeps UDP candidates only, and of their extensions only the related address. */
export function normaliseCandidate(text: string): string | null {
  const fields = text.trim().split(/\s+/);
  if (fields.length < 8 || fields[2]!.toLowerCase() !== 'udp') return null;
  const kept = [...fields.slice(0, 2), 'udp', ...fields.slice(3, 8)];
  for (let at = 8; at + 1 < fields.length; at += 2) {
    if (fields[at] === 'raddr' || fields[at] === 'rport') kept.push(...fields.slice(at, at + 2));
  }
  const candidate = kept.join(' ');
  return CANDIDATE.test(candidate) ? candidate : null;
}

function fits(value: unknown, pattern: RegExp): value is string {
  return typeof value === 'string' && pattern.test(value);
}
