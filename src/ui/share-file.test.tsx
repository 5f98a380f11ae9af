import { afterEach, expect, test, vi } from 'vitest';
import { saveBlob } from './save-blob.ts';
import { shareFile } from './share-file.ts';

vi.mock('./save-blob.ts', () => ({ saveBlob: vi.fn() }));

const file = new File(['Ada'], 'children.txt', { type: 'text/plain' });

function shareSheet(canShare: boolean, share: () => Promise<void>) {
  Object.defineProperty(navigator, 'canShare', { value: () => canShare, configurable: true });
  Object.defineProperty(navigator, 'share', { value: share, configurable: true });
}

afterEach(() => {
  vi.mocked(saveBlob).mockClear();
  Reflect.deleteProperty(navigator, 'canShare');
  Reflect.deleteProperty(navigator, 'share');
});

test.each([
  ['a shared file is not saved as well', true, async () => {}, 'shared', 0],
  ['a closed share sheet is silent', true, () => fail('AbortError'), 'cancelled', 0],
  ['a share sheet that fails leaves a saved file', true, () => fail('NotAllowedError'), 'saved', 1],
  ['a file that the share sheet does not take is saved', false, async () => {}, 'saved', 1],
] as const)('%s', async (_, canShare, share, outcome, saves) => {
  shareSheet(canShare, share);
  expect(await shareFile(file)).toBe(outcome);
  expect(saveBlob).toHaveBeenCalledTimes(saves);
});

function fail(name: string): Promise<void> {
  return Promise.reject(new DOMException('', name));
}
