/*
 * Turns the text of a song list into either a typed index or the messages that say why it was
 * refused. The checks run in stages: JSON, format, then the head fields together with every song,
 * and last the search for duplicates. A failing stage ends the work, so later stages can rely on
 * what earlier ones proved. What passes is copied field by field, so unknown fields do not travel
 * on.
 */
import { isFields, isWholeNumber, parseJson } from '../../../base/fields.ts';
import { isSha256, type ListedFile } from '../../../base/listed-file.ts';

/** What a pack's files are called, and the words that it is spoken of in. */
export const SONG_PACK_KIND = {
  format: 'qv-songs/1',
  indexFile: 'songs.json',
  fileName: (soundId: string) => `song-${soundId}.opus`,
  mime: 'audio/ogg',
  notThis: 'This is not a Lumbrel song pack.',
  unreadable: 'The song list (songs.json) is not readable.',
  unknownSound: 'This app has no song for this sound.',
} as const;

export interface PackEntry extends ListedFile {
  readonly sound_id: string;
  readonly seconds: number;
}

export interface SongPackIndex {
  readonly format: string;
  readonly version: string;
  readonly generated_at: string;
  /** The songs; `videos` is their name in the file format. */
  readonly videos: readonly PackEntry[];
}

export type ParsedIndex =
  | { readonly ok: true; readonly value: SongPackIndex }
  | { readonly ok: false; readonly errors: string[] };

/**
 * One small letter, then up to 19 small letters or underscores. The id becomes part of a file
 * name, so neither a dot nor a slash may get in.
 */
const SOUND_ID = /^[a-z][a-z_]{0,19}$/;

export function parsePackIndex(text: string): ParsedIndex {
  const index = parseJson(text);
  if (index === undefined) return { ok: false, errors: [SONG_PACK_KIND.unreadable] };
  // Checked before the other fields, so a list of another format gets this one message and not a
  // row of complaints about its fields.
  if (!isFields(index) || index.format !== SONG_PACK_KIND.format)
    return { ok: false, errors: [SONG_PACK_KIND.notThis] };

  const errors: string[] = [];
  if (typeof index.version !== 'string' || index.version.trim() === '')
    errors.push('The version is missing.');
  // An empty string passes: only the type is checked.
  if (typeof index.generated_at !== 'string') errors.push('The date is missing.');
  const entryErrors = Array.isArray(index.videos)
    ? index.videos.flatMap((entry, place) => checkPackEntry(entry, place + 1))
    : ['The list of songs is missing.'];
  if (errors.length + entryErrors.length > 0)
    return { ok: false, errors: errors.concat(entryErrors) };

  // The cast holds only because the checks above have returned on any error; keep it below them.
  const { format, version, generated_at, videos } = index as unknown as SongPackIndex;
  if (new Set(videos.map(entry => entry.sound_id)).size < videos.length)
    return { ok: false, errors: ['A sound is listed twice.'] };
  return { ok: true, value: { format, version, generated_at, videos: videos.map(cleaned) } };
}

/** `position` counts from 1. */
function checkPackEntry(entry: unknown, position: number): string[] {
  if (!isFields(entry)) return [`Song ${position} is not a record.`];
  const { sound_id, file, bytes, sha256, seconds } = entry;
  const problems: string[] = [];
  // The expected file name is built from the id, so it is compared only once the id itself has
  // passed.
  if (typeof sound_id !== 'string' || !SOUND_ID.test(sound_id))
    problems.push('the sound is missing or not allowed');
  else if (file !== SONG_PACK_KIND.fileName(sound_id))
    problems.push(`the file name must be ${SONG_PACK_KIND.fileName(sound_id)}`);
  if (!isWholeNumber(bytes, 1, Number.MAX_SAFE_INTEGER)) problems.push('the size is missing');
  if (!isSha256(sha256)) problems.push('the SHA-256 check is missing');
  // `JSON.parse` reads 1e999 as Infinity, which is above 0, hence the separate test for a finite
  // number.
  if (typeof seconds !== 'number' || !Number.isFinite(seconds) || seconds <= 0)
    problems.push('the length is missing');
  return problems.map(problem => `Song ${position}: ${problem}.`);
}

function cleaned({ sound_id, file, bytes, sha256, seconds }: PackEntry): PackEntry {
  return { sound_id, file, bytes, sha256, seconds };
}
