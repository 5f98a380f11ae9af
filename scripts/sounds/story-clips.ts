/*
 * Makes the audio clips of the sound stories from their cue timings. The flow starts at make(),
 * which flattens the timing modules into cues, each with its clip path, and parts them by kind:
 * spoken lines go to the built-in voice, effects to the synthesizer. A line gets the seconds that
 * timeFor leaves it, an effect lasts as long as its cue. Both groups end in one map from path to
 * encoded clip.
 */
import {
  type CueTiming,
  type StoryCue,
  type StorySound,
  storyClipPath,
} from '../../src/rules/media/sound-stories/cue-timing.ts';
import { CLEAR_WORD, encodeAll, SENTENCE, type Sound } from './opus.ts';
import { mapJobs } from './programs.ts';
import type { Made } from './shipping.ts';
import { speakWithin } from './speech/voice.ts';
import { type EffectName, effect } from './synth/effects.ts';

export const FOLDER = 'audio/story/';

const TIMINGS = import.meta.glob<CueTiming>('../../src/media/sound-stories/*/timing.ts', {
  eager: true,
  import: 'default',
});

/** By the name of the cue without its number. */
const STORY_EFFECTS: Partial<Record<StorySound, Readonly<Record<string, EffectName>>>> = {
  s: { h: 'hiss', k: 'hiss' },
  a: { j: 'whoosh', p: 'tap', fall: 'whoosh', thud: 'thud' },
  t: { k: 'tap', kg: 'tap', kf: 'tap' },
  p: { flare: 'whoosh' },
  n: { k: 'click' },
  c_k: { s: 'knock', n: 'knock' },
  e: { wind: 'whoosh', hop: 'boing' },
  r: { thud: 'thud' },
  m: { k: 'click' },
  g: { jump: 'whoosh', splash: 'splash' },
  o: { d: 'tap', p: 'pop' },
  u: { got: 'pop' },
  f: { pick: 'pop' },
  j: { hit: 'tap' },
  oa: { sp: 'splash' },
  ee: { scrub: 'brush' },
  or: { k: 'knock' },
};

/** In decibels. Ada's first knocks are too soft for Grandma to hear. */
const SOFTER: Readonly<Record<string, number>> = { 'c_k/s': 13 };

/** A line may run into the silence after it by this much, in seconds; its caption stays as long. */
const OVERRUN_SEC = 0.25;

export async function make(): Promise<Made> {
  const cues = Object.values(TIMINGS).flatMap(timing =>
    timing.cues.map(cue => ({ timing, cue, path: storyClipPath(timing.id, cue.name) })),
  );
  // A cue that is neither 'sfx' nor 'say' falls out of both lists, so it gets no clip here.
  const effects = cues.flatMap(({ timing, cue, path }) =>
    cue.kind === 'sfx' ? [[path, effectOf(timing.id, cue)] as const] : [],
  );
  const lines = await mapJobs(cues, async ({ timing, cue, path }) =>
    cue.kind === 'say' ? [[path, await speakWithin(cue.text, timeFor(timing, cue))] as const] : [],
  );
  return {
    files: new Map([
      ...(await encodeAll(lines.flat(), SENTENCE)),
      ...(await encodeAll(effects, CLEAR_WORD)),
    ]),
  };
}

/** Never into the next line or the story's sound. */
function timeFor({ cues, length }: CueTiming, { at, dur }: StoryCue): number {
  // This takes the first match in list order, so cues must stand in order of time for it to be the
  // nearest one. Effects are skipped, since a line may sound over them.
  const next = cues.find(cue => cue.at > at && cue.kind !== 'sfx')?.at ?? length;
  // For a cue at 2 s with a dur of 1.5, a next line at 5 s allows 1.75 s and one at 3.7 s allows
  // 1.6 s. The result is never below dur.
  return Math.max(dur, Math.min(dur + OVERRUN_SEC, next - at - 0.1));
}

function effectOf(story: StorySound, { name, dur }: StoryCue): Sound {
  // Numbered repeats share one effect: "s2" becomes "s". In the story c_k that finds a knock, and
  // the key "c_k/s" makes it 13 dB softer.
  const stem = name.replace(/\d+$/, '');
  const chosen = STORY_EFFECTS[story]?.[stem];
  if (!chosen) throw new Error(`No effect is chosen for the cue "${name}" of the story ${story}.`);
  return effect(chosen, dur, SOFTER[`${story}/${stem}`]);
}
