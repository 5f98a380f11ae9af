import { randomBytes } from '../../../base/random-bytes.ts';
import {
  MUSIC_CHANNEL,
  type MusicNews,
  parseMusicChannelMessage,
} from '../../../rules/media/music/music-message.ts';
import { MUSIC_TRACKS } from '../../../rules/media/music/music-tracks.ts';

const TRACK_IDS = MUSIC_TRACKS.map(track => track.id);

/** Hears the players of the other windows, and gives the function that tells them. */
export function openMusicChannel(hear: (news: MusicNews) => void): (news: MusicNews) => void {
  const from = Array.from(randomBytes(8), byte => (byte % 36).toString(36)).join('');
  try {
    const channel = new BroadcastChannel(MUSIC_CHANNEL);
    channel.onmessage = ({ data }) => {
      const message = parseMusicChannelMessage(data, TRACK_IDS);
      if (message && message.from !== from) hear(message);
    };
    return news => channel.postMessage({ ...news, from });
  } catch {
    // Without channels each window plays for itself.
    return () => {};
  }
}
