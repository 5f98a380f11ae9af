import { sleep } from '../../../base/sleep.ts';
import { resolveClip } from '../../../data/media/clip-lookup.ts';
import { PHONEMES, phonemeOf } from '../../../rules/course/words/phonemes.ts';
import { type CueTiming, storyClipPath } from '../../../rules/media/sound-stories/cue-timing.ts';
import { playPhoneme } from '../../audio/playback.ts';
import { soundElement } from '../../audio/sound-elements.ts';
import type { LiveClip, StoryOutput } from './story-playback.ts';

/** A clip that hangs must not keep the class waiting. It still plays if it is there by its time. */
const LONGEST_WAIT_MS = 3000;

/** Fetches a story's clips ahead, or its first lines would come late. Gives what starts a cue. */
export async function loadStorySound({ id, cues }: CueTiming): Promise<StoryOutput['start']> {
  const addresses = new Map<string, string | null>();
  const fetches = cues.map(async cue => {
    const path =
      cue.kind === 'sound' ? phonemeOf(cue.sound)?.audio_asset_path : storyClipPath(id, cue.name);
    if (path) addresses.set(cue.name, await resolveClip(path));
  });
  await Promise.race([Promise.allSettled(fetches), sleep(LONGEST_WAIT_MS)]);

  return cue => {
    if (cue.kind !== 'sound') return startClip(addresses.get(cue.name));
    const index = PHONEMES.findIndex(phoneme => phoneme.id === cue.sound);
    if (index >= 0) void playPhoneme(PHONEMES[index]!, index);
    return null;
  };
}

/** Each in an element of its own: an effect may sound over a line. */
function startClip(address: string | null | undefined): LiveClip | null {
  if (!address) return null;
  const audio = soundElement(address);
  const resume = () => {
    if (!audio.ended) audio.play().catch(() => {});
  };
  resume();
  return { resume, pause: () => audio.pause() };
}
