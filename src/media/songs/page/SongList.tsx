/*
 * Lists the installed songs as cards and opens one at a time in a dialog. What is installed comes
 * from the signals of the shared installer, so the cards follow an install or a removal without
 * any call from here. A press goes through `useOpenSong`, which fetches an address for the
 * recording, opens the dialog with it and revokes it on close. If no address comes back, the
 * installer counts again and the list corrects itself.
 */
import { useSignal } from '@preact/signals';
import { useEffect, useLayoutEffect, useRef } from 'preact/hooks';
import { minutesSecondsText } from '../../../base/figure-text.ts';
import { type SongAddress, songPackStore } from '../../../data/media/songs/song-pack-store.ts';
import { SOUND_SONGS, type SoundSong } from '../../../rules/media/songs/sound-songs.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { EmptyState } from '../../../ui/status/EmptyState.tsx';
import { loadMusicPlayer } from '../../audio/music/use-music.ts';
import { fireSpeechEvent } from '../../audio/speech-event.ts';
import { LiveSong } from '../live/LiveSong.tsx';
import type { PackInstaller } from './pack-installer.ts';
import { SongDialog } from './SongDialog.tsx';
import styles from './SongList.module.css';

interface SongListProps {
  installer: PackInstaller;
  hasOnlinePack: boolean;
}

const STILL_SEC = 3;

/** The installed songs as cards; a press plays one. */
export function SongList({ installer, hasOnlinePack }: SongListProps) {
  const have = installer.have.value;
  // A failed count leaves the earlier `have` in place, so the alert can stand above cards that
  // still show.
  const failure = installer.countFailure.value;
  // Filtering the app's own list, not the installed set, keeps the cards in the app's order
  // whatever order the songs were installed in.
  const installed = SOUND_SONGS.filter(song => have?.has(song.id));
  // Before the first count this holds every song, but it does not show then: its line stands
  // inside the branch for at least one installed song.
  const missing = SOUND_SONGS.filter(song => !have?.has(song.id));
  const { open, play, close } = useOpenSong(() => void installer.refresh());

  return (
    <Card title="On this laptop" data-testid="listen-songs">
      <Alert tone="careful" data-testid="songs-draft">
        These are draft songs: listen to one all the way through before you play it to the children.
      </Alert>
      {failure && (
        <Alert
          tone="alert"
          actions={<Button onClick={() => void installer.refresh()}>Try again</Button>}
        >
          {failure}
        </Alert>
      )}
      {!have && !failure && <p role="status">Checking…</p>}
      {have?.size === 0 && (
        <EmptyState icon="music" title="No songs on this laptop yet. " data-testid="songs-empty">
          <p>Add them from the video pack folder{hasOnlinePack && ' or online'}.</p>
          <p>Until then, the big screen shows each song’s words.</p>
        </EmptyState>
      )}
      {installed.length > 0 && (
        <>
          <p class="muted">Press a song to play it.</p>
          <ul class={styles.songs}>
            {installed.map(song => (
              <li key={song.id}>
                <SongCard song={song} onplay={() => void play(song)} />
              </li>
            ))}
          </ul>
          {missing.length > 0 && (
            <p class="muted" data-testid="songs-missing">
              Not on this laptop yet: {missing.map(song => song.letter).join(', ')}
            </p>
          )}
        </>
      )}
      {open && <SongDialog song={open.song} url={open.address.url} onClose={close} />}
    </Card>
  );
}

function SongCard({ song, onplay }: { song: SoundSong; onplay: () => void }) {
  return (
    <div class={styles.song}>
      <LiveSong id={song.id} crop={song.picture} still={STILL_SEC} testid="video-preview" />
      <span class={styles.about}>
        <span class={styles.letter} data-vowel={song.vowel || undefined}>
          {song.letter}
        </span>
        <button
          type="button"
          class={styles.play}
          data-testid="song"
          data-sound={song.id}
          aria-label={`Play the song: ${song.title}`}
          onClick={onplay}
        >
          {song.title}
        </button>
        <span class="muted">
          {song.words.join(', ')} · {minutesSecondsText(song.seconds)}
        </span>
      </span>
    </div>
  );
}

/** Holds the address of one song, until it is closed or the page goes. */
function useOpenSong(onGone: () => void) {
  const open = useSignal<{ song: SoundSong; address: SongAddress } | null>(null);
  // Numbers the presses, so that a late answer can tell it was overtaken. Press one song and
  // `press` is 1; press another before the address arrives and the count is 2; the first answer
  // finds 1 against 2 and gives its address back.
  const presses = useRef(0);

  function close(): void {
    presses.current++;
    open.value?.address.revoke();
    open.value = null;
  }

  async function play(song: SoundSong): Promise<void> {
    close();
    const press = presses.current;
    // A failed read counts as a missing song: both end in `onGone`.
    const address = await songPackStore.openUrl(song.id).catch(() => null);
    if (!address) return onGone();
    if (press !== presses.current) return address.revoke();
    // Comes after both checks, so a press that fails or is overtaken announces nothing.
    fireSpeechEvent();
    open.value = { song, address };
  }

  // Closing on unmount also raises the count, so an address that arrives after the page has gone
  // is revoked, not kept. The `close` of the first render will do, as the signal and the ref stay
  // the same objects.
  useLayoutEffect(() => close, []);
  // Without it, music that the projector's window plays would go on under the song.
  useEffect(() => void loadMusicPlayer(), []);
  return { open: open.value, play, close };
}
