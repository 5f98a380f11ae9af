/*
 * Lists the dashboard's tracks with a button each, and shows which one plays, here or in another
 * window. `useMusic` supplies the settings, the current track and a player that is loaded on
 * demand. A press loads the player, then stops or starts the track, and leaves a note if nothing
 * is heard. A playing track without a row gets a line and a stop button of its own.
 */
import { useSignal } from '@preact/signals';
import {
  DASHBOARD_TRACKS,
  formatTrackTime,
  type MusicTrack,
  musicTrack,
} from '../../../rules/media/music/music-tracks.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { Icon } from '../../../ui/Icon.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import styles from './DashMusic.module.css';
import { TrackSlider } from './TrackSlider.tsx';
import { useMusic } from './use-music.ts';

/**
 * Worked out once. The `!` relies on each dashboard id being a known track.
 */
const ROWS = DASHBOARD_TRACKS.map(id => musicTrack(id)!);

/** The dashboard's card for the music before and after a session. It shows what any window plays. */
export function DashMusic() {
  const { settings, player, current, load } = useMusic();
  /** The latest press that waits for its sound. */
  const starting = useSignal<{ id: string } | null>(null);
  // True after a press that led to no music; the next press or stop clears it.
  const wasSilent = useSignal(false);

  async function press(id: string): Promise<void> {
    wasSilent.value = false;
    const loaded = await load();
    // Asked after the load, so the answer comes from the player at that moment and not from the
    // last render. A press on the track that plays is a stop and goes no further.
    if (loaded?.current()?.id === id) return loaded.stop();
    // A new object per press tells two presses on the same track apart, which the id alone could
    // not.
    const own = { id };
    starting.value = own;
    const hasStarted = await loaded?.play(id);
    // A later press, which may still be loading, answers for itself.
    if (starting.value !== own) return;
    starting.value = null;
    // The note needs both: this press started nothing and no other track is playing. If the player
    // itself could not be loaded, both hold and the note appears.
    wasSilent.value = !hasStarted && !loaded?.current();
  }

  function stopOther(): void {
    wasSilent.value = false;
    player?.stop();
  }

  // Stands below the hooks, so their order stays the same when music is switched on or off.
  if (!settings.on) return <MusicOff />;

  // Null when a row already shows the track, so that it is not reported twice.
  const other = ROWS.some(row => row.id === current?.id) ? null : current;
  return (
    <Card title="Music" data-testid="dash-music">
      <ul class={styles.rows}>
        {ROWS.map(track => {
          // Holds the current track for its own row and null for the others; its `here` then
          // decides between the two playing texts.
          const playing = current?.id === track.id ? current : null;
          return (
            <li
              key={track.id}
              class={styles.row}
              data-testid="dash-music-row"
              data-track={track.id}
              data-playing={String(playing !== null)}
            >
              <button
                type="button"
                class={styles.toggle}
                data-testid="dash-music-toggle"
                aria-label={`${playing ? 'Stop' : 'Play'} ${track.label}`}
                aria-pressed={playing !== null}
                onClick={() => press(track.id)}
              >
                <Icon name={playing ? 'stop' : 'play'} />
              </button>
              <span class={styles.label}>{track.label}</span>
              {playing ? (
                <span class={styles.meta} data-testid="dash-music-playing">
                  {playing.here ? 'Playing' : 'Playing in another window'}
                </span>
              ) : (
                <span class={styles.meta}>
                  {starting.value?.id === track.id ? 'Loading…' : lengthText(track)}
                </span>
              )}
              {playing && player && <TrackSlider player={player} track={track} />}
            </li>
          );
        })}
      </ul>
      {other && (
        <div class={styles.other} data-testid="dash-music-other">
          <span>
            {musicTrack(other.id)?.label ?? other.id} is playing
            {other.here ? '' : ' in another window'}.
          </span>
          <Button icon="stop" data-testid="dash-music-stop" onClick={stopOther}>
            Stop
          </Button>
        </div>
      )}
      <div role="status" class={styles.note}>
        {wasSilent.value && (
          <Alert tone="careful" data-testid="dash-music-note">
            No sound came out. Check the laptop volume, or try again.
          </Alert>
        )}
      </div>
    </Card>
  );
}

/**
 * Keeps the card's title and test id, so the card holds its place while music is off. The space
 * after the sentence is written as a string because JSX would drop it at the line end.
 */
function MusicOff() {
  return (
    <Card title="Music" data-testid="dash-music">
      <p class="muted" data-testid="dash-music-off">
        {'Music is off. '}
        <Link
          alone
          href={href('/settings', { section: 'music' })}
          data-testid="dash-music-settings"
        >
          Turn it on in Settings
        </Link>
      </p>
    </Card>
  );
}

/**
 * A LOOP track of 181 seconds reads "3:01 · repeats"; any other kind shows the time alone.
 */
function lengthText({ seconds, kind }: MusicTrack): string {
  return formatTrackTime(seconds) + (kind === 'LOOP' ? ' · repeats' : '');
}
