import { useSignal } from '@preact/signals';
import { useRef } from 'preact/hooks';
import { playClip } from '../../../media/audio/playback.ts';

/** Plays clips and remembers what came of the latest: a slow earlier one must not speak for it. */
export function useClip() {
  const played = useSignal<{ name: string; sound: 'recording' | 'none' } | null>(null);
  const plays = useRef(0);

  async function play(name: string, path: string): Promise<void> {
    const own = ++plays.current;
    const hasStarted = await playClip(path);
    if (own === plays.current) played.value = { name, sound: hasStarted ? 'recording' : 'none' };
  }

  return { played: played.value, play };
}
