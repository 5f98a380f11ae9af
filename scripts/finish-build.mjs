// Lists what the build really made, and writes the offline worker and the version file from that list.
// The folder is `dist` unless another is named.
import { createHash } from 'node:crypto';
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join, relative } from 'node:path';
import { build } from 'vite';
import { root } from './lib/install.mjs';
import { BUILD_TARGET } from './lib/oldest-browsers.mjs';
import { packageSize } from './lib/package-size.mjs';

const dist = process.argv[2] ?? `${root}dist`;
const NOT_KEPT = new Set(['sw.js', 'version.json', '404.html', '_headers']);

function filesIn(folder) {
  return readdirSync(folder, { withFileTypes: true }).flatMap(entry =>
    entry.isDirectory() ? filesIn(join(folder, entry.name)) : [join(folder, entry.name)],
  );
}

const files = filesIn(dist)
  .map(file => ({ url: relative(dist, file).replaceAll('\\', '/'), bytes: readFileSync(file) }))
  .filter(({ url }) => !NOT_KEPT.has(url))
  .sort((a, b) => (a.url < b.url ? -1 : 1))
  .map(({ url, bytes }) => ({
    url,
    // Names under assets/ carry a content hash already.
    revision: url.startsWith('assets/') ? null : createHash('md5').update(bytes).digest('hex'),
    size: bytes.length,
  }));

const { text, isTooLarge } = packageSize(files);
if (isTooLarge) {
  console.error(text);
  process.exit(1);
}
console.log(text);

await build({
  root,
  configFile: false,
  publicDir: false,
  logLevel: 'warn',
  define: { PRECACHE_LIST: JSON.stringify(files.map(({ url, revision }) => ({ url, revision }))) },
  build: {
    outDir: dist,
    emptyOutDir: false,
    target: BUILD_TARGET,
    lib: {
      entry: 'src/worker/worker.ts',
      formats: ['iife'],
      name: 'worker',
      fileName: () => 'sw.js',
    },
  },
});

const { precacheVersion } = await loadVersionModule();
writeFileSync(`${dist}/version.json`, JSON.stringify({ version: precacheVersion(files), files }));

/** The page, the worker and this script must agree on a build's version: all three use the one module. */
async function loadVersionModule() {
  const result = await build({
    root,
    configFile: false,
    publicDir: false,
    logLevel: 'warn',
    build: {
      write: false,
      lib: { entry: 'src/base/precache-version.ts', formats: ['es'], fileName: 'version' },
    },
  });
  const code = [result].flat()[0].output[0].code;
  return import(`data:text/javascript,${encodeURIComponent(code)}`);
}
