import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { formatTrackTime, type MusicTrack } from '../../../rules/media/music/music-tracks.ts';
import styles from './DashMusic.module.css';
import type { MusicPlayer } from './use-music.ts';

const POLL_MS = 250;

interface TrackSliderProps {
  player: MusicPlayer;
  track: MusicTrack;
  /** On the big screen the slider never keeps the focus: the keys there belong to the board. */
  onStage?: boolean;
}

/** Shows and moves the position of the track that plays; nothing until that position is known. */
export function TrackSlider({ player, track, onStage = false }: TrackSliderProps) {
  const position = useSignal(player.position());
  const dragged = useSignal<number | null>(null);
  const read = () => {
    position.value = player.position();
  };
  useEffect(() => {
    const timer = setInterval(read, POLL_MS);
    return () => clearInterval(timer);
  }, []);

  if (position.value?.id !== track.id) return null;
  const { duration } = position.value;
  const at = dragged.value ?? position.value.at;
  const [atText, durationText] = [at, duration].map(formatTrackTime);

  function release(slider: HTMLInputElement): void {
    if (onStage) slider.blur();
    if (dragged.value === null) return;
    dragged.value = null;
    if (player.seek(track.id, slider.valueAsNumber)) read();
  }

  return (
    <div class={styles.position}>
      <input
        type="range"
        data-testid={onStage ? 'live-music-seek' : 'dash-music-seek'}
        tabIndex={onStage ? -1 : undefined}
        aria-label={`Position in ${track.label}`}
        aria-valuetext={`${atText} of ${durationText}`}
        min={0}
        max={duration}
        step={0.1}
        value={at}
        onInput={event => {
          dragged.value = event.currentTarget.valueAsNumber;
        }}
        onChange={event => release(event.currentTarget)}
        // A drag that ends where it began brings no change event.
        onPointerUp={event => release(event.currentTarget)}
      />
      <span data-testid={onStage ? 'live-music-time' : 'dash-music-time'}>
        {atText} {onStage ? 'of' : '/'} {durationText}
      </span>
    </div>
  );
}
