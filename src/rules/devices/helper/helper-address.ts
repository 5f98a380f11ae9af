/** The helper takes the first free port from here on. */
export const HELPER_PORT = 8765;
const HELPER_PORT_COUNT = 20;
const MAX_PORT = 65_535;

const ADDRESS = /^(?:http:\/\/)?(\[[0-9a-f:.]+\]|[a-z0-9.-]+)(?::(\d{1,5}))?(?:[/?#].*)?$/i;

/** No leading zeros: browsers read 010.0.0.1 as the public address 8.0.0.1. */
const IPV4 = /^(?:(?:0|[1-9]\d{0,2})\.){3}(?:0|[1-9]\d{0,2})$/;

export function helperPorts(first = HELPER_PORT, count = HELPER_PORT_COUNT): number[] {
  return Array.from({ length: count }, (_, index) => first + index);
}

export function helperBaseUrl(port: number, host = '127.0.0.1'): string {
  return `http://${host}:${port}`;
}

export function inboxPackUrl(base: string, id: string): string {
  return `${base}/api/inbox/${encodeURIComponent(id)}`;
}

/** The outbox's list, or one pack of it. */
export function helperOutboxUrl(base: string, id?: string): string {
  return `${base}/api/outbox${id === undefined ? '' : `/${encodeURIComponent(id)}`}`;
}

/** `http://host:port` of an address as an adult typed it. */
export function parseHelperAddress(text: string): string | null {
  const address = readAddress(text);
  return address && helperBaseUrl(address.port, address.host);
}

/** `host:port`. A link or a code can come from anybody, so it must not lead out of the room. */
export function privateHelperAddress(text: string | null | undefined): string | null {
  const address = readAddress(text ?? '');
  return address && isPrivateHost(address.host) ? `${address.host}:${address.port}` : null;
}

export function portOfAddress(address: string): number {
  return Number(/:(\d+)$/.exec(address)?.[1] ?? HELPER_PORT);
}

export function isPort(port: number): boolean {
  return Number.isInteger(port) && port >= 1 && port <= MAX_PORT;
}

export function isLoopbackHost(host: string): boolean {
  return ['localhost', '127.0.0.1', '[::1]'].includes(host.toLowerCase());
}

export function isPrivateHost(host: string): boolean {
  if (isLoopbackHost(host) || host.endsWith('.local')) return true;
  if (!IPV4.test(host)) return false;
  const groups = host.split('.').map(Number);
  const [first = 0, second = 0] = groups;
  return (
    groups.every(group => group <= 255) &&
    (first === 10 ||
      first === 127 ||
      (first === 192 && second === 168) ||
      (first === 172 && second >= 16 && second <= 31) ||
      (first === 169 && second === 254))
  );
}

function readAddress(text: string): { host: string; port: number } | null {
  const [, host, typedPort] = ADDRESS.exec(text.trim()) ?? [];
  const port = Number(typedPort ?? HELPER_PORT);
  return host && isPort(port) ? { host: host.toLowerCase(), port } : null;
}
