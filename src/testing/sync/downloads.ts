import { vi } from 'vitest';

/** The files that the page saves from now on, in place of real downloads. */
export function catchDownloads(): File[] {
  const saved: File[] = [];
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => undefined);
  vi.spyOn(URL, 'createObjectURL').mockImplementation(file => `blob:${saved.push(file as File)}`);
  return saved;
}
