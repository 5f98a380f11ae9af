import { BANDS, type Band, levelNameOf } from '../../model/levels.ts';

const BAND_OF_NAME = new Map(
  BANDS.flatMap(band => {
    const { full, short } = levelNameOf(band);
    return [full, short].map(name => [name, band] as const);
  }),
);

const LEVEL_NAME = new RegExp(`\\b(${[...BAND_OF_NAME.keys()].join('|')})\\b`);

/** The adults' notes name levels; where the class can read them, each level gives way to its shape. */
export function splitAtLevels(note: string): (string | { band: Band })[] {
  return note.split(LEVEL_NAME).map(piece => {
    const band = BAND_OF_NAME.get(piece);
    return band ? { band } : piece;
  });
}
