/*
 * Runs openShareSheet against a made-up `navigator.share` that either resolves or rejects with a
 * named DOMException.
 */
import { afterEach, expect, test } from 'vitest';
import { openShareSheet } from './share-file.ts';

afterEach(() => {
  Reflect.deleteProperty(navigator, 'share');
});

function share(answer: () => Promise<void>) {
  // Without `configurable`, the cleanup after each test could not delete this property and uncover
  // the browser's own again.
  Object.defineProperty(navigator, 'share', { value: answer, configurable: true });
  return openShareSheet([new File(['Ada'], 'children.txt')], 'Children');
}

const refuse = (name: string) => () => Promise.reject(new DOMException('', name));

test('a closed share sheet is no failure, and a refusing one is', async () => {
  expect(await share(async () => {})).toBe('shared');
  expect(await share(refuse('AbortError'))).toBe('cancelled');
  await expect(share(refuse('NotAllowedError'))).rejects.toThrow();
});
