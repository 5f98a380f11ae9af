/*
 * Shows one song in a wide dialog, with its picture page above and an audio element with controls
 * below. The audio element sets the pace: the frames hook takes it and passes a time to the
 * picture's `render`. The dialog does not release `url`, so the caller has to keep that address
 * alive until the dialog is gone.
 */
import { useSignal } from '@preact/signals';
import { useLayoutEffect, useRef } from 'preact/hooks';
import type { SoundSong } from '../../../rules/media/songs/sound-songs.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { Dialog } from '../../../ui/dialogs/Dialog.tsx';
import { LiveSong, type LiveSongHandle } from '../live/LiveSong.tsx';
import { useSongFrames } from '../live/use-song-frames.ts';
import styles from './SongDialog.module.css';

interface SongDialogProps {
  song: SoundSong;
  /** The recording. */
  url: string;
  onClose: () => void;
}

/** Plays a song from its start, with its words in step. */
export function SongDialog({ song, url, onClose }: SongDialogProps) {
  const picture = useRef<LiveSongHandle>(null);
  const player = useRef<HTMLAudioElement>(null);
  const audio = useSignal<HTMLAudioElement | null>(null);
  // The element exists only after the first render, so the frames hook gets null at first. Setting
  // the signal renders again and hands the hook the element.
  useLayoutEffect(() => {
    audio.value = player.current;
  }, []);
  useSongFrames(audio.value, t => picture.current?.render(t));

  return (
    <Dialog
      title={song.title}
      size="wide"
      data-testid="song-dialog"
      data-sound={song.id}
      onClose={onClose}
      actions={
        <Button data-testid="song-close" onClick={onClose}>
          Close
        </Button>
      }
    >
      <div class={styles.page}>
        <LiveSong ref={picture} id={song.id} testid="song-picture" />
      </div>
      {/* biome-ignore lint/a11y/useMediaCaption: the page above shows every word as it is sung. */}
      <audio
        ref={player}
        class={styles.player}
        src={url}
        controls
        autoplay
        preload="auto"
        data-testid="song-video"
      />
    </Dialog>
  );
}
