// Makes the sounds and clips that ship, and their lists: npm run sounds [-- <kind> ...]
// Run by hand; the results are committed. README.md in this folder names the programs it needs.
import { runnerImport } from 'vite';
import { root } from '../lib/install.mjs';

const KINDS = {
  phonemes: 'phonemes.ts',
  words: 'words.ts',
  tts: 'speech-packs.ts',
  story: 'story-clips.ts',
  music: 'music.ts',
  motion: 'motion-clips.ts',
};

const asked = process.argv.slice(2);
if (asked.some(kind => !Object.hasOwn(KINDS, kind))) {
  console.error(`Usage: npm run sounds [-- ${Object.keys(KINDS).join(' ')}]`);
  process.exit(2);
}

const load = async file =>
  (await runnerImport(`${root}scripts/sounds/${file}`, { configFile: false })).module;
const { replaceKind, writeShippedFiles, shippedBytes, BUDGET_BYTES } = await load('shipping.ts');
const megabytes = bytes => `${(bytes / 1e6).toFixed(2)} MB`;

try {
  for (const kind of asked.length > 0 ? asked : Object.keys(KINDS)) {
    const { FOLDER, make } = await load(KINDS[kind]);
    const made = await make();
    replaceKind(FOLDER, made);
    writeShippedFiles();
    console.log(`${kind}: ${made.files.size} files, ${megabytes(shippedBytes(FOLDER))}`);
  }
  const total = shippedBytes();
  console.log(`All sounds and clips: ${megabytes(total)} of ${megabytes(BUDGET_BYTES)}`);
  if (total > BUDGET_BYTES) throw new Error('That is more than the offline package has room for.');
} catch (error) {
  console.error(error.message);
  process.exitCode = 1;
}
