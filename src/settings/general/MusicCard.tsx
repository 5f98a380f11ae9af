/*
 * Edits the music settings of this device and plays a test sound. The card holds its own copy of
 * the settings, which is replaced from two sides: by the result of its own saves and by what
 * `onMusicSettings` reports. One note serves both jobs, so a failed save and a silent test take
 * each other's place.
 */
import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import {
  onMusicSettings,
  readMusicSettings,
  saveMusicSettings,
} from '../../media/audio/music/saved-music-settings.ts';
import { loadMusicPlayer } from '../../media/audio/music/use-music.ts';
import type { MusicSettings } from '../../rules/media/music/music-settings.ts';
import { useLinkedSection } from '../../shell/routing/use-linked-section.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { useFocusAfter } from '../use-focus-after.ts';
import { NOT_SAVED, SettingRow, SwitchRow } from './SettingRow.tsx';

export function MusicCard() {
  const settings = useSignal(readMusicSettings());
  const note = useSignal<string | null>(null);
  const isPlaying = useSignal(false);
  // The Test button is disabled while the sound plays, and a disabled button can lose the keyboard
  // focus. The hook therefore follows the playing state, and its result wraps the button's click
  // handler.
  const keepingFocus = useFocusAfter(isPlaying.value);
  const { on, volume, transitions } = settings.value;
  useLinkedSection('music');
  // Subscribes once, on mounting. The arrow returns what `onMusicSettings` returns, which Preact
  // runs as the cleanup on unmounting.
  useEffect(
    () =>
      onMusicSettings(next => {
        settings.value = next;
      }),
    [],
  );

  // Takes only the fields that change, e.g. `{ volume: 35 }`. The card shows the returned settings
  // even when they could not be stored, and a save that works clears an older note, one from the
  // test included.
  function save(change: Partial<MusicSettings>): void {
    const result = saveMusicSettings(change);
    settings.value = result.settings;
    note.value = result.saved ? null : NOT_SAVED;
  }

  async function playTest(): Promise<void> {
    note.value = null;
    isPlaying.value = true;
    const player = await loadMusicPlayer();
    // Without a player this gives undefined, and a rejected `sfx` gives false; both lead to the
    // note below.
    const hasPlayed = await player?.sfx('sfx-right').catch(() => false);
    if (!hasPlayed) note.value = 'No sound came out. Check the laptop volume, or press Test again.';
    isPlaying.value = false;
  }

  return (
    <Card title="Music" id="music" data-testid="settings-music">
      <div>
        <SwitchRow id="music-on" label="Music" checked={on} onValue={on => save({ on })} />
        <SettingRow label="Volume" control="music-volume">
          <input
            id="music-volume"
            data-testid="music-volume"
            type="range"
            min={0}
            max={100}
            step={5}
            value={volume}
            aria-valuetext={`${volume}%`}
            onInput={event => save({ volume: event.currentTarget.valueAsNumber })}
          />
          <output aria-hidden="true" data-testid="music-volume-value">
            {volume}%
          </output>
          <Button
            icon="sound"
            data-testid="music-test"
            disabled={isPlaying.value}
            onClick={keepingFocus(playTest)}
          >
            {isPlaying.value ? 'Playing…' : 'Test'}
          </Button>
        </SettingRow>
        <SwitchRow
          id="music-transitions"
          label="Play a short tune when the block changes"
          checked={transitions}
          onValue={transitions => save({ transitions })}
        />
      </div>
      {note.value && (
        <Alert tone="careful" role="alert" data-testid="music-note">
          {note.value}
        </Alert>
      )}
      <p class="muted small">
        Saved on this device only. Music plays on the big screen and the Dashboard; with Music off,
        the short sounds in games still play.
      </p>
    </Card>
  );
}
