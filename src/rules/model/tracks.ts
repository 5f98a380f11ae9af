import { BANDS, type Band, bandOfGroup, type GroupCode, levelNameOf } from './levels.ts';

/** The course is taught in four tracks, one for each level, easiest first. */
export const TRACKS = BANDS;
export type Track = Band;

export function forEachTrack<Value>(pick: (track: Track) => Value): Record<Track, Value> {
  return { B1: pick('B1'), B2: pick('B2'), INT: pick('INT'), ADV: pick('ADV') };
}

export const TRACK_NAMES: Readonly<Record<Track, string>> = forEachTrack(
  track => levelNameOf(track).full,
);

/** `WHOLE` is the lesson that the class takes together. */
export const SLOT_KEYS = ['WHOLE', ...TRACKS] as const;
export type SlotKey = (typeof SLOT_KEYS)[number];

export const SLOT_NAMES: Readonly<Record<SlotKey, string>> = {
  WHOLE: 'Whole class',
  ...TRACK_NAMES,
};

export function forEachSlotKey<Value>(pick: (key: SlotKey) => Value): Record<SlotKey, Value> {
  return { WHOLE: pick('WHOLE'), ...forEachTrack(pick) };
}

export const GROUP_CODE_OF_TRACK = {
  B1: 'UGO_A1',
  B2: 'UGO_A2',
  INT: 'ODUM_B',
  ADV: 'ENYI_C',
} as const satisfies Record<Track, GroupCode>;

export const trackOfGroupCode: (code: string | null | undefined) => Track | null = bandOfGroup;

/** The two Fundamental classes take turns at the big screen: the one that waits for the other. */
export function otherFundamental(track: Track | null): 'B1' | 'B2' {
  return track === 'B1' ? 'B2' : 'B1';
}

export function nextTrack(track: Track): Track | null {
  return TRACKS[TRACKS.indexOf(track) + 1] ?? null;
}
