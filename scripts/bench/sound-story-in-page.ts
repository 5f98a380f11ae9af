import '../../src/ui/styles.css';
import { createRef, h, render } from 'preact';
import { SoundStory } from '../../src/media/sound-stories/player/SoundStory.tsx';
import type { StoryHandle } from '../../src/media/sound-stories/player/StoryControls.tsx';
import { DRAWN_SOUNDS, loadStory } from '../../src/media/sound-stories/registry.ts';

const story = createRef<StoryHandle>();

function openStory(sound: string): void {
  const player = h(SoundStory, { key: sound, sound, autoplay: false, ref: story });
  render(player, document.getElementById('app')!);
}

/** A tenth of a second a frame: every part of the story is drawn, in a sixth of its time. */
async function runThrough(sound: string): Promise<void> {
  const { length } = (await loadStory(sound)).timing;
  for (let t = 0; t < length; t += 0.1) {
    await new Promise(requestAnimationFrame);
    story.current!.seek(t);
  }
}

Object.assign(globalThis, { DRAWN_SOUNDS, openStory, runThrough });
