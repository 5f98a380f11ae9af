/*
 * Plays the song of one sound and moves its picture in time with it. The store opens an address,
 * an effect gives it to an audio element, and the frame hook copies the time and the paused state
 * from that element into signals. The controls therefore show what the element does and not what
 * was last pressed. Until the element is there, playing and seeking do nothing. Each address that
 * was opened must be released, whether the song was in use or came too late.
 */
import { useSignal } from '@preact/signals';
import type { Ref } from 'preact';
import { useImperativeHandle, useLayoutEffect, useRef } from 'preact/hooks';
import { clamp } from '../../../base/clamp.ts';
import { songPackStore } from '../../../data/media/songs/song-pack-store.ts';
import { ownSoundElement } from '../../../media/audio/sound-elements.ts';
import { fireSpeechEvent } from '../../../media/audio/speech-event.ts';
import { LiveSong, type LiveSongHandle } from '../../../media/songs/live/LiveSong.tsx';
import { useSongFrames } from '../../../media/songs/live/use-song-frames.ts';
import { SOUND_SONGS } from '../../../rules/media/songs/sound-songs.ts';
import { EVERY_PRESS_COUNTS } from '../../../ui/buttons/double-press.ts';
import { classNames } from '../../../ui/class-names.ts';
import { Icon } from '../../../ui/Icon.tsx';
import { useUnderCover } from '../../stage/under-cover.ts';
import look from '../pieces/look.module.css';
import styles from './JourneySong.module.css';

export interface JourneySongHandle {
  toggle(): void;
  seekBy(seconds: number): void;
}

interface JourneySongProps {
  sound: string;
  ref?: Ref<JourneySongHandle>;
}

const JUMP_SEC = 5;
export const STILL_SEC = 3;

/** The song of a sound, with a picture that moves as it plays. */
export function JourneySong({ sound, ref }: JourneySongProps) {
  const audio = useSignal<HTMLAudioElement | null>(null);
  const isPlaying = useSignal(false);
  const position = useSignal(0);
  const length = useSignal<number | null>(null);
  const picture = useRef<LiveSongHandle>(null);

  useLayoutEffect(() => {
    // Serves as both flag and hook. If the step goes before the address arrives, `aborted` is
    // already true and the address is released at once; if it goes later, `onabort` pauses the
    // element and then releases.
    const shown = new AbortController();
    void songPackStore
      .openUrl(sound)
      .catch(() => null)
      .then(song => {
        if (!song) return;
        if (shown.signal.aborted) return song.revoke();
        const element = ownSoundElement();
        element.src = song.url;
        element.ondurationchange = () => {
          // The duration is NaN before the metadata is read and can be infinite for a stream. Both
          // become null, as the slider needs a finite maximum.
          length.value = Number.isFinite(element.duration) ? element.duration : null;
        };
        shown.signal.onabort = () => {
          element.pause();
          song.revoke();
        };
        audio.value = element;
      });
    return () => shown.abort();
  }, [sound]);

  useSongFrames(audio.value, seconds => {
    isPlaying.value = audio.value?.paused === false;
    position.value = seconds;
    picture.current?.render(seconds);
  });

  function play(): void {
    const element = audio.value;
    if (!element) return;
    if (element.ended) element.currentTime = 0;
    fireSpeechEvent();
    // A browser may refuse to play, and a pause may cut the start short. The rejection is dropped
    // because the state on show comes from the element anyway.
    element.play().catch(() => undefined);
  }
  function toggle(): void {
    // Asks the element itself, since `isPlaying` follows it only when a frame is handled.
    if (audio.value?.paused) play();
    else audio.value?.pause();
  }
  function seek(seconds: number): void {
    // At 6 of 8 seconds a jump of 5 lands on 8. While the length is unknown the range is 0 to 0,
    // so a seek goes to the start.
    if (audio.value) audio.value.currentTime = clamp(seconds, 0, length.value ?? 0);
  }
  const seekBy = (seconds: number) => seek((audio.value?.currentTime ?? 0) + seconds);
  // Made once, with the functions of the first render. They still work later because they read
  // signals, which stay the same objects.
  useImperativeHandle(ref ?? null, () => ({ toggle, seekBy }), []);
  useUnderCover(() => {
    // Comparing with false covers both a paused song and no element at all. Only a song that was
    // playing hands back `play` to go on after the cover.
    if (audio.value?.paused !== false) return;
    audio.value.pause();
    return play;
  });

  const title = SOUND_SONGS.find(({ id }) => id === sound)?.title ?? 'Song';
  return (
    <div
      class={styles.song}
      data-testid="journey-song-inline"
      data-sound={sound}
      data-state={isPlaying.value ? 'PLAYING' : 'PAUSED'}
    >
      <div class={styles.picture}>
        <LiveSong ref={picture} id={sound} still={STILL_SEC} testid="journey-song-picture" />
      </div>
      <div class={styles.controls}>
        <button
          type="button"
          class={classNames(look.button, styles.play)}
          data-testid="journey-song-play"
          disabled={!audio.value}
          onClick={toggle}
        >
          <Icon name={isPlaying.value ? 'pause' : 'play'} />
          {isPlaying.value ? 'Pause' : title}
        </button>
        <button
          type="button"
          {...EVERY_PRESS_COUNTS}
          class={look.button}
          aria-label="Back 5 seconds"
          onClick={() => seekBy(-JUMP_SEC)}
        >
          −5
        </button>
        <button
          type="button"
          {...EVERY_PRESS_COUNTS}
          class={look.button}
          aria-label="Forward 5 seconds"
          onClick={() => seekBy(JUMP_SEC)}
        >
          +5
        </button>
        <input
          type="range"
          aria-label="Song position"
          min={0}
          max={length.value ?? 1}
          step={0.1}
          value={position}
          onInput={event => seek(event.currentTarget.valueAsNumber)}
        />
      </div>
    </div>
  );
}
