import type { CueTiming } from './cue-timing.ts';

// A full clip is a story and then its teaching half: the action, the letter, two words and a chant.

export type CueOptions = (
  | { readonly say: string }
  | { readonly sfx: string }
  | { readonly sound: string }
  /** `phonemes/<id>`: one sound of a word. */
  | { readonly clip: string }
) & { readonly dur?: number; readonly gain?: number };

export type SceneCue = readonly [name: string, at: number, options: CueOptions];

export interface MusicBed {
  readonly file: string;
  readonly at: number;
  /** Seconds into the file. */
  readonly from: number;
  readonly dur: number;
  readonly gain: number;
}

/** What a cue timing does not say of a cue: an effect's name, how long a sound is held, how loud. */
export interface CueExtras {
  readonly sfx?: string;
  readonly dur?: number;
  readonly gain?: number;
}

export function storyCues(
  { cues }: CueTiming,
  extras: Readonly<Record<string, CueExtras>>,
): SceneCue[] {
  return cues.map((cue): SceneCue => {
    const { sfx, ...mix } = extras[cue.name] ?? {};
    if (cue.kind === 'say') return [cue.name, cue.at, { say: cue.text, ...mix }];
    if (cue.kind === 'sound') return [cue.name, cue.at, { sound: cue.sound, ...mix }];
    if (!sfx) throw new Error(`no effect named for the cue "${cue.name}"`);
    return [cue.name, cue.at, { sfx, ...mix }];
  });
}

/** Moves cues from the teaching half's own clock to that of the clip, in whole hundredths. */
export function shiftedCues(offset: number, cues: readonly SceneCue[]): SceneCue[] {
  // Whole thousandths first: a half hundredth is often a hair too small as a binary fraction.
  const shifted = (at: number) => Math.round(Math.round((at + offset) * 1000) / 10) / 100;
  return cues.map(([name, at, options]) => [name, shifted(at), options]);
}

/** The beats of every chant. In between, `c4` and `c9` speak its phrase. */
export const CHANT_HITS = ['c1', 'c2', 'c3', 'c5', 'c6', 'c7', 'c8', 'c10'] as const;

export type ChantLine = readonly { readonly text: string; readonly cue: string }[];

/** "a a a, phrase a!", twice. */
export function chantLines(letter: string, phrase: string): ChantLine[] {
  const texts = [letter, letter, `${letter},`, phrase, `${letter}!`];
  return [1, 6].map(first => texts.map((text, index) => ({ text, cue: `c${first + index}` })));
}
