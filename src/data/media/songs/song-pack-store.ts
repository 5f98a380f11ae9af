import type { Bytes } from '../../../base/bytes.ts';
import { nowIso } from '../../../base/dates.ts';
import { type PackEntry, SONG_PACK_KIND } from '../../../rules/media/songs/pack-index.ts';
import { SmallDatabase } from '../../../store/small-database.ts';
import { playableSound } from '../playable-sound.ts';

export const SONGS_DB = 'qv-songs';

interface InstalledSong extends Omit<PackEntry, 'file'> {
  readonly blob: Blob;
  readonly installed_at: string;
}

/** A playable address. Whoever asked for it revokes it when the song is put away. */
export interface SongAddress {
  readonly url: string;
  revoke(): void;
}

/** The recordings on this device. Not encrypted; only `put` creates the database. */
export const songPackStore = openPackStore(SONGS_DB, SONG_PACK_KIND);

function openPackStore(name: string, { mime }: typeof SONG_PACK_KIND) {
  const database = new SmallDatabase<{ videos: { key: string; value: InstalledSong } }>({
    name,
    version: 1,
    upgrade: db => {
      db.createObjectStore('videos', { keyPath: 'sound_id' });
    },
  });
  return {
    /** The digest of each song, by its sound. */
    async installed(): Promise<Map<string, string>> {
      const songs = (await database.useExisting(db => db.getAll('videos'))) ?? [];
      return new Map(songs.map(song => [song.sound_id, song.sha256]));
    },

    async put({ sound_id, bytes, sha256, seconds }: PackEntry, content: Bytes): Promise<void> {
      const blob = new Blob([content], { type: mime });
      const song = { sound_id, blob, bytes, sha256, seconds, installed_at: nowIso() };
      await database.change(db => db.put('videos', song));
    },

    /** Null when the song is not installed. */
    async openUrl(soundId: string): Promise<SongAddress | null> {
      const song = await database.useExisting(db => db.get('videos', soundId));
      if (!song) return null;
      const url = URL.createObjectURL(await playableSound(song.blob));
      return { url, revoke: () => URL.revokeObjectURL(url) };
    },

    removeAll(): Promise<void> {
      return database.delete();
    },
  };
}
