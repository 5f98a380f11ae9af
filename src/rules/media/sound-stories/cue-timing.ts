// biome-ignore format: short names read best in a row.
export const STORY_SOUNDS = [
  's', 'a', 't', 'i', 'p', 'n', 'c_k', 'e', 'h', 'r', 'm', 'd', 'g', 'o', 'u', 'l', 'f', 'b', 'ai', 'j', 'oa', 'ee', 'or',
] as const;

export type StorySound = (typeof STORY_SOUNDS)[number];

/** Something to be heard: a spoken line, an effect, or the story's sound by itself. */
export type StoryCue = {
  /** Drawings find the cue by it, and it names the cue's clip. */
  readonly name: string;
  readonly at: number;
  /** The length of the clip. */
  readonly dur: number;
} & (
  | { readonly kind: 'say'; readonly text: string }
  | { readonly kind: 'sfx' }
  | { readonly kind: 'sound'; readonly sound: string }
);

/** All times are seconds. */
export interface CueTiming {
  readonly id: StorySound;
  readonly length: number;
  /** In the order of their times. */
  readonly cues: readonly StoryCue[];
}

const CAPTION_TAIL_SEC = 0.3;

export function captionAt({ cues }: CueTiming, t: number): string | null {
  for (const cue of cues) {
    if (cue.kind === 'say' && t >= cue.at && t <= cue.at + cue.dur + CAPTION_TAIL_SEC) {
      return cue.text;
    }
  }
  return null;
}

/** The recording of a line or an effect. The sound itself is the phoneme's own clip. */
export function storyClipPath(sound: string, cueName: string): string {
  return `audio/story/${sound}/${cueName}.opus`;
}
