import { fitInto } from './fit-into.ts';
import { type Actor, arrange, type Drawing } from './pen.ts';
import { PLACES, type PlaceName } from './places/places.ts';
import type { Layers } from './svg.ts';

export interface Scene {
  /** One sentence: what is seen. */
  says: string;
  place: PlaceName;
  /** Lies over the place, with its soft outlines. Not for a little book: its pages share their places. */
  scenery?: Drawing;
  /** From back to front. */
  cast: readonly Actor[];
}

/** By picture id: `ph-l01-door` for a lesson picture, `sa-f1-l01-p3` for a page of a little book. */
export type Scenes = Readonly<Record<string, Scene>>;

/** Turns an actor to face left. */
export const LEFT = { flip: true };

/** One thing on white, as large as fits. */
export function wordPicture(says: string, drawing: Drawing): Scene {
  return { says, place: 'white', cast: [[0, 0, 1, fitInto(drawing, [480, 360], 820, 580)]] };
}

export function layersOf({ place, scenery, cast }: Scene): Layers {
  return { back: [PLACES[place](), scenery], front: arrange(cast), isBold: place === 'white' };
}
