/*
 * Finds the drawing for a mascot's id; the Record type refuses a table that leaves one out.
 */
import { EAGLE } from './eagle.ts';
import { ELEPHANT } from './elephant.ts';
import { LION_CUB } from './lion-cub.ts';
import type { MascotDef, MascotId } from './mascot-def.ts';
import { TORTOISE } from './tortoise.ts';

export const MASCOT_DEFS: Readonly<Record<MascotId, MascotDef>> = {
  MASCOT_UGO: EAGLE,
  MASCOT_ODUM: LION_CUB,
  MASCOT_ENYI: ELEPHANT,
  MASCOT_DEZ: TORTOISE,
};
