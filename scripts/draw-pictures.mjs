// Draws the lesson pictures and the little books' pages from the scenes in art/scenes/.
import {
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  writeFileSync,
} from 'node:fs';
import { root } from './lib/install.mjs';
import { withArt } from './lib/load-art.mjs';

// The storybooks take no SVG: their pictures are rendered once and committed.
const sources = readdirSync(`${root}art/scenes`, { recursive: true })
  .map(path => path.replaceAll('\\', '/'))
  .filter(path => /(?<!\.test)\.ts$/.test(path) && !path.startsWith('storybooks/'))
  .sort();

const { files, folders, errors } = await withArt(async load => {
  const { backgroundFiles, sceneFiles, PICTURE_FOLDERS } = await load('art/picture-files.ts');
  const files = backgroundFiles();
  const errors = [];
  for (const source of sources) {
    try {
      const { SCENES = {} } = await load(`art/scenes/${source}`);
      for (const [path, text] of sceneFiles(SCENES)) {
        if (files.has(path)) throw new Error(`${path} is made by another file too`);
        files.set(path, text);
      }
    } catch (error) {
      errors.push(`art/scenes/${source}: ${error.message}`);
    }
  }
  return { files, folders: PICTURE_FOLDERS, errors };
});

for (const folder of [...folders, '.vite']) mkdirSync(root + folder, { recursive: true });
for (const [path, text] of files) replaceIfChanged(root + path, text);
// What a broken scene file made before is not stale: it stays until the file is mended.
if (errors.length === 0) removeStale();

const megabytes = [...files.values()].reduce((sum, text) => sum + text.length, 0) / 1e6;
console.log(`Pictures: ${files.size} files, ${megabytes.toFixed(1)} MB`);
for (const error of errors) console.error(error);
if (errors.length > 0) process.exitCode = 1;

/** A build that runs beside this one sees the old file or the new, and never the draft. */
function replaceIfChanged(file, text) {
  if (existsSync(file) && readFileSync(file, 'utf8') === text) return;
  const draft = `${root}.vite/picture-${process.pid}`;
  writeFileSync(draft, text);
  renameSync(draft, file);
}

function removeStale() {
  const paths = folders.flatMap(folder =>
    readdirSync(root + folder).map(name => `${folder}/${name}`),
  );
  for (const path of paths) if (!files.has(path)) rmSync(root + path, { force: true });
}
