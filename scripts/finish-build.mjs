// Lists what the build really made, and writes the offline worker and the version file from that list.
// The folder is `dist` unless another is named.
import { createHash } from 'node:crypto';
import { readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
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

const urlOf = file => relative(dist, file).replaceAll('\\', '/');

// Clubs copy a new version over the old one: sounds that only the old one had are still in `public/`.
const { SHIPPED_FILES } = await loadModule('src/content/media/shipped-files.ts');
const sounds = new Set(SHIPPED_FILES);
for (const file of filesIn(dist)) {
  const url = urlOf(file);
  if (/^(audio|motion)\//.test(url) && !sounds.has(url)) rmSync(file);
}

const files = filesIn(dist)
  .map(file => ({ url: urlOf(file), bytes: readFileSync(file) }))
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

// The page, the worker and this script must agree on a build's version: all three use the one module.
const { precacheVersion } = await loadModule('src/base/precache-version.ts');
writeFileSync(`${dist}/version.json`, JSON.stringify({ version: precacheVersion(files), files }));

/** A module of the application, which Node.js can't read as it is. */
async function loadModule(entry) {
  const result = await build({
    root,
    configFile: false,
    publicDir: false,
    logLevel: 'warn',
    build: { write: false, lib: { entry, formats: ['es'], fileName: 'module' } },
  });
  const code = [result].flat()[0].output[0].code;
  return import(`data:text/javascript,${encodeURIComponent(code)}`);
}
