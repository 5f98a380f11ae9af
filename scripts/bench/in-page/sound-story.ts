/*
 * Lets a caller drive the player of a sound story by hand. openStory renders it without autoplay,
 * and runThrough moves it through the ref they share. openStory must come first, as the ref is
 * empty until a player is mounted.
 */
import '../../../src/ui/styles.css';
import { createRef, h, render } from 'preact';
import { SoundStory } from '../../../src/media/sound-stories/player/SoundStory.tsx';
import type { StoryHandle } from '../../../src/media/sound-stories/player/StoryControls.tsx';
import { loadStory } from '../../../src/media/sound-stories/registry.ts';

export { STORY_SOUNDS } from '../../../src/rules/media/sound-stories/cue-timing.ts';

const PLACES = 6;
const FRAMES_AT_A_PLACE = 12;

const story = createRef<StoryHandle>();

export function openStory(sound: string): void {
  const player = h(SoundStory, { key: sound, sound, autoplay: false, ref: story });
  render(player, document.getElementById('app')!);
}

/** Plays a fifth of a second at each of several places. The frame that jumps there is marked. */
export async function runThrough(sound: string): Promise<void> {
  const { length } = (await loadStory(sound)).timing;
  for (let place = 0; place < PLACES; place += 1) {
    for (let frame = 0; frame <= FRAMES_AT_A_PLACE; frame += 1) {
      await new Promise(requestAnimationFrame);
      if (frame === 0) console.timeStamp('jump');
      // The half puts a place in the middle of its sixth: in a story of 60 seconds the first runs
      // from 5 to 5.2.
      story.current!.seek(((place + 0.5) * length) / PLACES + frame / 60);
    }
  }
}
