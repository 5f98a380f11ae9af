/*
 * Asks the store which songs are installed, then shows the player or, without the song, its
 * picture and a note on how to install it. Before the answer comes neither is shown, so the note
 * does not flash up for a song that is there. The action toggles the player and does nothing while
 * there is none.
 */
import { useSignal } from '@preact/signals';
import type { Ref } from 'preact';
import { useImperativeHandle, useLayoutEffect, useRef } from 'preact/hooks';
import { songPackStore } from '../../../data/media/songs/song-pack-store.ts';
import { LiveSong } from '../../../media/songs/live/LiveSong.tsx';
import styles from './JourneyPanel.module.css';
import song from './JourneySong.module.css';
import { JourneySong, type JourneySongHandle, STILL_SEC } from './JourneySong.tsx';
import { lettersOf, type StepAction } from './journey-step.ts';

/** The song of a sound. Where it is not installed, the class has its picture and its words. */
export function SongStep({ sound, action }: { sound: string; action: Ref<StepAction> }) {
  /** Null until the device has been asked. */
  const isInstalled = useSignal<boolean | null>(null);
  const player = useRef<JourneySongHandle>(null);
  useImperativeHandle(action, () => ({ run: () => player.current?.toggle() }));
  useLayoutEffect(() => {
    void songPackStore
      .installed()
      .catch(() => null)
      .then(songs => {
        // A store that cannot be read gives null here and counts as not installed, so the class
        // still gets the picture.
        isInstalled.value = songs?.has(sound) ?? false;
      });
  }, [sound]);

  return (
    <div class={styles.fill} data-testid="journey-song">
      {isInstalled.value && <JourneySong ref={player} sound={sound} />}
      {isInstalled.value === false && (
        <div class={song.song}>
          <div class={song.picture}>
            <LiveSong id={sound} still={STILL_SEC} testid="journey-song-picture" />
          </div>
          <p class={song.note}>
            Install the songs in Teach › Songs to play “{lettersOf(sound)}” here.
          </p>
        </div>
      )}
    </div>
  );
}
