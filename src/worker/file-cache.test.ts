import { afterEach, expect, test, vi } from 'vitest';
import { storeMissingFiles } from './file-cache.ts';

const FILE_BYTES = 200_000;
const BASE = 'https://club.test/';

/** A cache on a disk with so much space. */
function aDisk(free: number) {
  const disk = { free };
  const files = new Map<string, number>();
  const cache = {
    keys: async () => [...files.keys()].map(url => ({ url })),
    put: async (url: string, response: Response) => {
      const size = (await response.arrayBuffer()).byteLength;
      if (size > disk.free) throw new DOMException('', 'QuotaExceededError');
      disk.free -= size;
      files.set(url, size);
    },
    delete: async (url: string) => {
      disk.free += files.get(url) ?? 0;
      return files.delete(url);
    },
  };
  vi.stubGlobal('caches', { open: async () => cache });
  return disk;
}

afterEach(() => vi.unstubAllGlobals());

test('an offline copy leaves some space for records', async () => {
  const disk = aDisk(4_000_000);
  const download = vi.fn(async () => new Response(new Uint8Array(FILE_BYTES)));
  vi.stubGlobal('fetch', download);
  const entries = Array.from({ length: 20 }, (_, file) => ({
    url: `${file}.js`,
    revision: null,
  }));
  const store = () => storeMissingFiles(entries, BASE);
  await expect(store()).rejects.toThrow(DOMException);
  expect(download).toHaveBeenCalled();
  expect(disk.free).toBeGreaterThanOrEqual(1_000_000);

  download.mockClear();
  await expect(store()).rejects.toThrow(DOMException);
  expect(download).not.toHaveBeenCalled();
  expect(disk.free).toBeGreaterThanOrEqual(1_000_000);
});
