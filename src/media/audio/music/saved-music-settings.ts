import {
  type MusicSettings,
  parseMusicSettings,
} from '../../../rules/media/music/music-settings.ts';
import { deviceSettings } from '../../device-settings.ts';

export const MUSIC_SETTINGS_KEY = 'qv-music';
/** The window event of a save in this window; its `detail` holds the settings. */
export const MUSIC_SETTINGS_EVENT = 'qv-music-settings';

const stored = deviceSettings(MUSIC_SETTINGS_KEY, parseMusicSettings);

export function readMusicSettings(): MusicSettings {
  return stored.read();
}

/** When `saved` is false the change holds in this window only. */
export function saveMusicSettings(change: Partial<MusicSettings>) {
  const result = stored.save(change);
  dispatchEvent(new CustomEvent(MUSIC_SETTINGS_EVENT, { detail: result.settings }));
  return result;
}

/** Hears every save, in this window or another; gives the function that stops it. */
export function onMusicSettings(listener: (settings: MusicSettings) => void): () => void {
  const hearOwn = () => listener(stored.read());
  addEventListener(MUSIC_SETTINGS_EVENT, hearOwn);
  const stopHearingOthers = stored.onSavedElsewhere(listener);
  return () => {
    removeEventListener(MUSIC_SETTINGS_EVENT, hearOwn);
    stopHearingOthers();
  };
}
