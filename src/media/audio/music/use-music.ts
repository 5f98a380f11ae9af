import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import type { CurrentTrack } from './music-player.ts';
import { onMusicSettings, readMusicSettings } from './saved-music-settings.ts';

export type MusicPlayer = typeof import('./music-player.ts');

/** Null when the player's script could not be loaded. */
export function loadMusicPlayer(): Promise<MusicPlayer | null> {
  return import('./music-player.ts').catch(() => null);
}

/** Follows the music settings and what plays in any window. `player` is null until it has loaded. */
export function useMusic() {
  const settings = useSignal(readMusicSettings());
  const player = useSignal<MusicPlayer | null>(null);
  const current = useSignal<CurrentTrack | null>(null);

  /** The player; after a load that failed, one more try. */
  async function load(): Promise<MusicPlayer | null> {
    player.value ??= await loadMusicPlayer();
    return player.value;
  }

  useEffect(() => {
    load();
    settings.value = readMusicSettings();
    return onMusicSettings(next => {
      settings.value = next;
    });
  }, []);
  useEffect(
    () =>
      player.value?.subscribe(track => {
        current.value = track;
      }),
    [player.value],
  );

  return { settings: settings.value, player: player.value, current: current.value, load };
}
