// Measures what an installed device fetches after a change to one page, by building the application
// with and without it: node scripts/bench/update.mjs [built folder]
import { readFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import { builtFiles, kilobytes } from '../lib/built-files.mjs';
import { root } from '../lib/install.mjs';
import { report } from './harness/goals.mjs';

const PAGE = '/src/club/roster/RosterPage.tsx';

const dist = process.argv[2] ?? `${root}dist`;
const before = await builtFiles();
const after = await builtFiles([
  {
    name: 'change-one-page',
    transform: (code, id) => (id.endsWith(PAGE) ? `${code}\nconsole.debug('changed');` : null),
  },
]);
const changed = [...after].filter(
  ([name, { content }]) => !before.get(name)?.content.equals(content),
);
const total = changed.reduce((sum, [, { gzip }]) => sum + gzip, 0);
console.log(`files fetched after a change to one page, gzip: ${kilobytes(total)}`);
for (const [name, { file, gzip }] of changed) {
  console.log(`  ${file.name ?? name}: ${kilobytes(gzip)}`);
}

const lists = ['version.json', 'sw.js'].map(
  name => gzipSync(readFileSync(`${dist}/${name}`)).length,
);
const fetched = total + lists[0] + lists[1];
report('update', 'with the two lists of all files, version.json and sw.js', fetched / 1000);
