import { createHash } from 'node:crypto';
import { groupedBy } from '../../src/base/grouped-by.ts';
import {
  normaliseSpokenText,
  PACKED_CLIPS,
  packedClipKey,
  packedClipPath,
} from '../../src/rules/media/audio/spoken-text.ts';
import { encodeAll, SENTENCE } from './opus.ts';
import { mapJobs } from './programs.ts';
import type { Made } from './shipping.ts';
import { canBeSaid } from './speech/pronunciation.ts';
import { pairWords, spokenTexts } from './speech/texts.ts';
import { speak } from './speech/voice.ts';

export const FOLDER = PACKED_CLIPS;

/** Of about 100 KB. Another number of them changes them all. */
const WORD_PACKS = 9;
const SENTENCE_PACKS = 43;
/** Unencoded, all the speech would take hundreds of megabytes. */
const TEXTS_AT_ONCE = 150;

type Place = [pack: number, offset: number, length: number];

export async function make(): Promise<Made> {
  const clips = new Map<string, Uint8Array>();
  for (const texts = [...textsByKey()]; texts.length > 0; ) {
    const said = await mapJobs(texts.splice(0, TEXTS_AT_ONCE), async ([key, text]) => {
      return [key, await speak(text)] as const;
    });
    for (const [key, clip] of await encodeAll(said, SENTENCE)) clips.set(key, clip);
  }
  const { packs, places } = packed(clips);
  const contents = packs.map(pack => Buffer.concat(pack));
  const names = contents.map(packName);
  return {
    files: new Map(names.map((name, i) => [FOLDER + name, contents[i]!])),
    index: { name: 'tts-index.ts', text: indexModule(names, places) },
  };
}

function textsByKey(): Map<string, string> {
  const ownFiles = new Set(pairWords());
  const texts = new Map<string, string>();
  for (const text of spokenTexts()) {
    const normalised = normaliseSpokenText(text);
    if (ownFiles.has(normalised)) continue;
    if (canBeSaid(text)) texts.set(packedClipKey(packedClipPath(normalised))!, text);
    else console.log(`  left without a clip: ${text}`);
  }
  return texts;
}

/** A new text changes one pack alone, so that devices don't fetch the others again. */
function packed(clips: ReadonlyMap<string, Uint8Array>) {
  const packs = Array.from({ length: WORD_PACKS + SENTENCE_PACKS }, (): Uint8Array[] => []);
  const places = new Map<string, Place>();
  const byPack = groupedBy([...clips.keys()].sort(), packOf);
  for (const [number, pack] of packs.entries()) {
    let offset = 0;
    for (const key of byPack.get(number) ?? []) {
      const clip = clips.get(key)!;
      pack.push(clip);
      places.set(key, [number, offset, clip.length]);
      offset += clip.length;
    }
  }
  return { packs, places };
}

function packOf(key: string): number {
  const hash = createHash('sha256').update(key).digest().readUInt32BE();
  return key.startsWith('w-') ? hash % WORD_PACKS : WORD_PACKS + (hash % SENTENCE_PACKS);
}

/** With a hash: out of another build's pack, which a browser may still hold, the index cuts other words. */
function packName(content: Buffer, index: number): string {
  const hash = createHash('sha256').update(content).digest('hex').slice(0, 8);
  return `pack-${String(index).padStart(2, '0')}-${hash}.bin`;
}

function indexModule(names: readonly string[], places: ReadonlyMap<string, Place>): string {
  const quoted = (key: string) => (key.includes("'") ? `"${key}"` : `'${key}'`);
  const rows = [...places].map(([key, place]) => `  ${quoted(key)}: [${place.join(', ')}],\n`);
  return `// Written by \`npm run sounds\`; do not edit by hand. Large: load it with \`import()\`.

/** The pack files under \`audio/tts/\`. */
export const TTS_PACKS: readonly string[] = [
${names.map(name => `  '${name}',\n`).join('')}];

/** Where each clip lies, by its key: \`w-<word>\` or \`s-<hash>\`. */
export const TTS_INDEX: Readonly<
  Record<string, readonly [pack: number, offset: number, length: number]>
> = {
${rows.join('')}};
`;
}
