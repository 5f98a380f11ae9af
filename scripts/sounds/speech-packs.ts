import { createHash } from 'node:crypto';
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

const PACK_BYTES = 100_000;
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

/** Words first, and sentences from a new pack on; each in the order of their keys. */
function packed(clips: ReadonlyMap<string, Uint8Array>) {
  const packs: Uint8Array[][] = [];
  const places = new Map<string, Place>();
  for (const kind of ['w-', 's-']) {
    let offset = PACK_BYTES;
    for (const key of [...clips.keys()].filter(key => key.startsWith(kind)).sort()) {
      const clip = clips.get(key)!;
      if (offset + clip.length > PACK_BYTES) {
        packs.push([]);
        offset = 0;
      }
      packs.at(-1)!.push(clip);
      places.set(key, [packs.length - 1, offset, clip.length]);
      offset += clip.length;
    }
  }
  return { packs, places };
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
