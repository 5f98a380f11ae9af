import { createHash } from 'node:crypto';
import { basename, extname } from 'node:path';
import type { Plugin, Rolldown } from 'vite';

const MAP_FILE = 'importmap.json';
const MAP_ELEMENT = /(?<=<script type="importmap">).*?(?=<\/script>)/s;
const CODE_FILE_NAME = /(?<=\/)[\w.-]+\.(?:js|css)\b/g;

/**
 * Scripts import each other by stable names, and a map in the entry page gives the hashed files. Without
 * it one changed page renames nearly every script, and phones fetch them all again.
 */
export function importMap(): Plugin {
  return {
    name: 'import-map',
    apply: 'build',
    config({ build }) {
      // The map's addresses hold for a page at the root only; benchmarks and pictures build their own.
      const hasOwnEntry =
        build?.lib || build?.rolldownOptions?.input || build?.rollupOptions?.input;
      return { build: { chunkImportMap: !hasOwnEntry } };
    },
    generateBundle: {
      order: 'post',
      handler(_options, bundle) {
        const [map, page] = [bundle[MAP_FILE], bundle['index.html']];
        if (map?.type !== 'asset' || page?.type !== 'asset') return;
        // The entry page carries the map: a second copy would be downloaded with every update.
        delete bundle[MAP_FILE];
        shortenNames(JSON.parse(String(map.source)).imports, page, bundle);
      },
    },
  };
}

/**
 * Every update fetches three lists of all scripts and styles (this map, sw.js and version.json), and the
 * bundler puts a name and a hash on both sides. Here the stable side keeps the name and the file the hash:
 * `"./assets/RosterPage.js": "./assets/1x0c9kq2m.js"`. To see what a file is, look it up in the map.
 */
function shortenNames(
  imports: Record<string, string>,
  page: Rolldown.OutputAsset,
  bundle: Rolldown.OutputBundle,
): void {
  const names = namesWithoutHash(Object.keys(imports).map(address => basename(address)));
  const files = new Map<string, string>();
  const entries = Object.entries(imports).map(([stable, address]) => {
    const name = names.get(basename(stable))!;
    const file = bundle[`assets/${basename(address)}`]!;
    if (file.type === 'chunk') file.code = renamed(file.code, names);
    // Two styles with the same rules share one file.
    if (!files.has(basename(address))) files.set(basename(address), hashedName(name, file));
    return [`./assets/${name}`, renamed(address, files)];
  });

  for (const file of Object.values(bundle)) {
    if (file.type === 'chunk') {
      file.imports = file.imports.map(path => renamed(path, files));
      file.dynamicImports = file.dynamicImports.map(path => renamed(path, files));
    }
    file.fileName = renamed(file.fileName, files);
  }
  const map = JSON.stringify({ imports: Object.fromEntries(entries.sort()) });
  page.source = renamed(String(page.source), files).replace(MAP_ELEMENT, () => map);
}

/** Namesakes from different folders keep their hashes. */
function namesWithoutHash(names: readonly string[]): Map<string, string> {
  const plainOf = (name: string) => name.replace(/-[\w-]{8}(?=\.\w+$)/, '');
  const plain = names.map(plainOf);
  const isOnly = (name: string) => plain.indexOf(name) === plain.lastIndexOf(name);
  return new Map(names.map(name => [name, isOnly(plainOf(name)) ? plainOf(name) : name]));
}

/** Only letters and digits: some hosts leave out files that begin with an underscore. */
function hashedName(name: string, file: Rolldown.OutputChunk | Rolldown.OutputAsset): string {
  // With the name in it, two scripts of the same text stay two modules.
  const hash = createHash('sha256').update(name);
  const digest = hash.update(file.type === 'chunk' ? file.code : file.source).digest();
  return digest.readUIntBE(0, 6).toString(36).slice(-9) + extname(name);
}

function renamed(text: string, names: ReadonlyMap<string, string>): string {
  return text.replace(CODE_FILE_NAME, name => names.get(name) ?? name);
}
