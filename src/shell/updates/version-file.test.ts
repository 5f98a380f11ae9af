import { expect, test } from 'vitest';
import { formatBytes } from '../../base/format-bytes.ts';
import { downloadSize, parseVersionFile } from './version-file.ts';

const page = { url: 'index.html', revision: 'a', size: 900 };
const script = { url: 'assets/index-1.js', revision: null, size: 5000 };

test('an update costs only the files that changed', () => {
  const offered = parseVersionFile({ version: '2', files: [{ ...page, revision: 'b' }, script] });
  expect(downloadSize([page, script], offered?.files ?? [])).toBe(900);
});

test.each([
  ['a negative size', { ...page, size: -1 }],
  ['no size', { url: 'index.html', revision: 'a' }],
  ['a number as revision', { ...page, revision: 7 }],
])('a version file with %s is refused whole', (_, entry) => {
  expect(parseVersionFile({ version: '1', files: [script, entry] })).toBeNull();
});

test.each([
  [999, '999 B'],
  [1000, '1.0 KB'],
  [999_999, '1000.0 KB'],
  [1_500_000, '1.5 MB'],
])('%i bytes are shown as %s', (bytes, text) => {
  expect(formatBytes(bytes)).toBe(text);
});
