/** The base address of a server as an adult typed it, ending in a slash; null when it is none. */
export function normaliseBaseUrl(value: unknown): string | null {
  if (typeof value !== 'string') return null;
  const url = value.trim();
  if (!/^https?:\/\/[^\s/?#]+(?:\/[^\s?#]*)?$/i.test(url)) return null;
  return url.endsWith('/') ? url : `${url}/`;
}
