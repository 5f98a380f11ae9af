import { SONG_PAGES } from '../../../content/songs/song-pages.ts';
import { SOUND_SONGS } from '../../../rules/media/songs/sound-songs.ts';
import { buildPicture } from '../../stage/build-picture.ts';
import type { Draw } from '../../stage/kit.ts';
import { H } from '../../stage/stage.ts';
import { songPageScene } from './song-page-scene.ts';
import type { SongPicture } from './song-picture.ts';

// Each picture loads by itself, when it is first shown.
const PICTURES = import.meta.glob<SongPicture>('../pictures/*.ts', { import: 'picture' });

/** Builds a song's page into an empty `<svg>`. Once `signal` is aborted it fails and touches nothing. */
export async function mountSong(
  root: SVGSVGElement,
  id: string,
  signal: AbortSignal,
  lowestShown = H,
): Promise<Draw> {
  const song = SOUND_SONGS.find(each => each.id === id);
  const page = SONG_PAGES[id];
  const picture = await PICTURES[`../pictures/${id}.ts`]?.();
  if (!song || !page || !picture) throw new Error(`No song picture for ${id}`);
  return buildPicture(root, {
    timeline: { length: page.length, cues: [] },
    style: 'soft',
    signal,
    build: kit => songPageScene(kit, song, page, picture, lowestShown),
  });
}
