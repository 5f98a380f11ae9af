/*
 * Renders the opening clip and one looping clip per action sound, and returns them as WebM bytes
 * keyed by path. The camera first photographs sheets of 24 frames into a scratch folder, one PNG
 * per second of clip. Once browser and server are closed, ffmpeg cuts the sheets back into frames
 * and encodes them.
 */
import { readFile } from 'node:fs/promises';
import { ACTION_CLIP_SOUNDS } from '../../src/rules/media/motion-plan.ts';
import { withCamera } from './motion/camera.ts';
import { inScratchFolder, mapJobs, run } from './programs.ts';
import type { Made } from './shipping.ts';

export const FOLDER = 'motion/';

/** A sheet holds one second. */
const COLUMNS = 4;
const ROWS = 6;
const FRAMES_A_SECOND = COLUMNS * ROWS;

const CLIPS = [
  // It fills the projector's picture; the others stand beside a card.
  { key: 'intro', sound: null, seconds: 4, width: 1280, height: 720 },
  ...ACTION_CLIP_SOUNDS.map(sound => {
    return { key: `sound-${sound}`, sound, seconds: 3, width: 480, height: 480 };
  }),
];

// The colours are converted and labelled alike, or a browser shows them shifted.
const ENCODING = `-vf untile=${COLUMNS}x${ROWS},scale=out_color_matrix=bt709,format=yuv420p
  -colorspace bt709 -color_primaries bt709 -color_trc iec61966-2-1 -color_range tv
  -c:v libvpx-vp9 -crf 38 -b:v 0 -cpu-used 3 -threads 1 -fflags +bitexact -flags:v +bitexact`;

export function make(): Promise<Made> {
  return inScratchFolder(async folder => {
    await withCamera(async shoot => {
      for (const clip of CLIPS) {
        for (let second = 0; second < clip.seconds; second++) {
          // Second 1 gives 1, 1.0417 and so on to 1.9583. The clip's end time is never drawn, as
          // it would repeat the first frame of a loop.
          const times = Array.from(
            { length: FRAMES_A_SECOND },
            (_, i) => second + i / FRAMES_A_SECOND,
          );
          await shoot({ ...clip, columns: COLUMNS, times }, `${folder}/${clip.key}-${second}.png`);
        }
      }
    });
    const files = await mapJobs(CLIPS, async ({ key }) => {
      // One sheet a second goes in, and untile multiplies that rate by its 24 tiles, so 24 frames
      // a second come out.
      await run('ffmpeg', [
        ...['-nostdin', '-v', 'error', '-filter_threads', '1', '-threads', '1', '-framerate', '1'],
        ...['-i', `${folder}/${key}-%d.png`, ...ENCODING.split(/\s+/), `${folder}/${key}.webm`],
      ]);
      return [`${FOLDER}${key}.webm`, await readFile(`${folder}/${key}.webm`)] as const;
    });
    return { files: new Map(files) };
  });
}
