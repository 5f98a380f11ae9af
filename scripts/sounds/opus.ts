import { readFile, writeFile } from 'node:fs/promises';
import { inScratchFolder, mapJobs, run } from './programs.ts';

export interface Sound {
  readonly samples: Float32Array;
  readonly rate: number;
}

export interface Quality {
  readonly kilobits: number;
  readonly application: 'voip' | 'audio';
  readonly frameMs: 20 | 60;
}

/** Long frames leave more of a low rate to the voice itself. */
export const SENTENCE: Quality = { kilobits: 14, application: 'voip', frameMs: 60 };
/** For what children must tell apart by one sound. */
export const CLEAR_WORD: Quality = { kilobits: 24, application: 'audio', frameMs: 20 };
/** Keeps the hiss above 8 kHz. */
export const FULL_BAND: Quality = { kilobits: 48, application: 'audio', frameMs: 20 };
export const MUSIC: Quality = { kilobits: 40, application: 'audio', frameMs: 60 };

/** Starting ffmpeg takes longer than encoding a word. */
const CLIPS_A_RUN = 50;

/** Each sound as a whole Ogg Opus stream, under the same name. */
export async function encodeAll(
  sounds: readonly (readonly [name: string, sound: Sound])[],
  quality: Quality,
): Promise<Map<string, Uint8Array>> {
  const batches = Array.from({ length: Math.ceil(sounds.length / CLIPS_A_RUN) }, (_, i) =>
    sounds.slice(i * CLIPS_A_RUN, (i + 1) * CLIPS_A_RUN).map(([, sound]) => sound),
  );
  const streams = (await mapJobs(batches, batch => encodeBatch(batch, quality))).flat();
  return new Map(sounds.map(([name], i) => [name, streams[i]!]));
}

function encodeBatch(sounds: readonly Sound[], { kilobits, application, frameMs }: Quality) {
  // Without bitexact a stream gets a random serial number, and every run would change every file.
  const options =
    `-c:a libopus -b:a ${kilobits}k -application ${application} -frame_duration ${frameMs}
    -page_duration 5000000 -fflags +bitexact -flags:a +bitexact`.split(/\s+/);
  return inScratchFolder(async folder => {
    await Promise.all(sounds.map(({ samples }, i) => writeFile(`${folder}/${i}.raw`, samples)));
    await run('ffmpeg', [
      ...['-nostdin', '-v', 'error', '-filter_threads', '1'],
      ...sounds.flatMap(({ rate }, i) => [
        '-f',
        'f32le',
        '-ar',
        `${rate}`,
        '-i',
        `${folder}/${i}.raw`,
      ]),
      ...sounds.flatMap((_, i) => ['-map', `${i}:a`, ...options, `${folder}/${i}.opus`]),
    ]);
    return Promise.all(sounds.map((_, i) => readFile(`${folder}/${i}.opus`)));
  });
}
