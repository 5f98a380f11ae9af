/*
 * Shows the music that plays as a bar with its name and slider, and lays a silent clip over the
 * page that goes away at its end or at a click. The two share no state: the bar follows its props,
 * while the clip decides by itself when it is over.
 */
import { useSignal } from '@preact/signals';
import { useMemo } from 'preact/hooks';
import { introClipUrl } from '../../content/media/shipped-clips.ts';
import type { CurrentTrack } from '../../media/audio/music/music-player.ts';
import { TrackSlider } from '../../media/audio/music/TrackSlider.tsx';
import type { MusicPlayer } from '../../media/audio/music/use-music.ts';
import { motionSettings } from '../../media/motion-settings.ts';
import { musicTrack } from '../../rules/media/music/music-tracks.ts';
import { Icon } from '../../ui/Icon.tsx';
import { SilentClip } from '../slots/pieces/SilentClip.tsx';
import styles from './ClubMusicBar.module.css';

interface ClubMusicBarProps {
  player: MusicPlayer | null;
  current: CurrentTrack | null;
}

/** What plays, and where it is. */
export function ClubMusicBar({ player, current }: ClubMusicBarProps) {
  // The slider needs a player, so without one, or with nothing playing, there is no bar.
  if (!player || !current) return null;
  const track = musicTrack(current.id);
  return (
    <div class={styles.bar} data-testid="live-music-bar" data-track={current.id}>
      <Icon name="music" />
      <b data-testid="live-music-name" title={track?.label}>
        {track?.label}
      </b>
      {track && <TrackSlider key={track.id} player={player} track={track} onStage />}
    </div>
  );
}

/** Runs over the page while the theme song plays here. Draw it anew for each start of the song. */
export function IntroClip() {
  // Chosen once when the component mounts, so a later change of the motion settings does not swap
  // or stop a running clip.
  const src = useMemo(() => (motionSettings.plan.intro ? introClipUrl() : null), []);
  // Nothing sets this back to false, so only a new mount can show the clip again.
  const isOver = useSignal(false);
  const end = () => {
    isOver.value = true;
  };
  if (!src || isOver.value) return null;
  return (
    <SilentClip
      src={src}
      class={styles.intro}
      data-testid="club-intro-motion"
      onClick={end}
      onEnded={end}
    />
  );
}
