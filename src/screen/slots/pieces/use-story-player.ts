import { useSignal } from '@preact/signals';

type StoryPlayer = typeof import('../../../media/sound-stories/player/SoundStory.tsx').SoundStory;

/** The player of the sound stories is heavy: it loads on first use, and again after a failure. */
export function useStoryPlayer() {
  const player = useSignal<StoryPlayer | null>(null);

  /** Whether the player is there. */
  async function load(): Promise<boolean> {
    const loaded = await import('../../../media/sound-stories/player/SoundStory.tsx').catch(
      () => null,
    );
    if (loaded) player.value = loaded.SoundStory;
    return loaded !== null;
  }

  return { Player: player.value, load };
}
