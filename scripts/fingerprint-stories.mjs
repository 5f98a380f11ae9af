// Run after any change to a built-in story's text, notes or pictures: npm run stories
// Gives every page the picture that bears its number, and writes each pack's fingerprint.
import { existsSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { runnerImport } from 'vite';
import { root, runPackage } from './lib/install.mjs';

const STORIES = `${root}src/content/stories`;
const PAGE_PICTURE = /^p\d\d\.webp$/;

const { module: rules } = await runnerImport(`${root}scripts/lib/story-rules.ts`);
const { storyFingerprint, validateStoryPack } = rules;

const readJson = path => JSON.parse(readFileSync(path, 'utf8'));
const writeJson = (path, value) => writeFileSync(path, `${JSON.stringify(value, null, 2)}\n`);

/** The names of a story's pictures. Where it has a pages.json, page pictures are moved into that. */
function gatherPictures(folder) {
  const files = readdirSync(folder);
  const pagesFile = join(folder, 'pages.json');
  if (!existsSync(pagesFile)) return new Set(files);
  const pages = readJson(pagesFile);
  const loose = files.filter(name => PAGE_PICTURE.test(name));
  for (const name of loose) {
    pages[name] = `data:image/webp;base64,${readFileSync(join(folder, name), 'base64')}`;
  }
  writeJson(pagesFile, pages);
  for (const name of loose) rmSync(join(folder, name));
  return new Set([...files, ...Object.keys(pages)]);
}

/** Gives the pack's problems; one that has any is left as it was. */
async function updatePack(folder) {
  const path = join(folder, 'storypack.json');
  const pack = readJson(path);
  const pictures = gatherPictures(folder);
  pack.pages = pack.pages.map((page, index) => {
    const name = `p${String(index + 1).padStart(2, '0')}.webp`;
    return pictures.has(name) ? { ...page, image: name } : page;
  });
  pack.content_sha256 = await storyFingerprint(pack, {});
  const checked = validateStoryPack(pack, pictures);
  if (!checked.ok) return checked.errors;
  writeJson(path, pack);
  const drawn = pack.pages.filter(page => page.image !== null).length;
  console.log(`${pack.story_id}: ${drawn} of ${pack.pages.length} pages have a picture`);
  return [];
}

for (const entry of readdirSync(STORIES, { withFileTypes: true })) {
  if (!entry.isDirectory()) continue;
  for (const problem of await updatePack(join(STORIES, entry.name))) {
    console.error(`${entry.name}: ${problem}`);
    process.exitCode = 1;
  }
}
runPackage('@biomejs/biome/bin/biome', ['format', '--write', STORIES]);
