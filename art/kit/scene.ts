import { fitInto } from './fit-into.ts';
import { extentOf } from './form.ts';
import { type Actor, arrange, type Drawing, type Part, put } from './pen.ts';
import { nearThing } from './places/near.ts';
import { PLACES, type PlaceName } from './places/places.ts';
import type { Layers } from './svg.ts';

export interface Scene {
  /** One sentence: what is seen. */
  says: string;
  place: PlaceName;
  /** Lies over the place, with its soft outlines. Not for a little book: its pages share their places. */
  scenery?: Drawing;
  /** What belongs to the place without being in it, such as a window at night. Lies behind the cast. */
  fixed?: readonly Actor[];
  /** From back to front. */
  cast: readonly Actor[];
  /** Brings a point of the scene to the middle of the page, this many times as large. Only the cast moves. */
  closeUp?: readonly [x: number, y: number, times: number];
}

/** By picture id: `ph-l01-door` for a lesson picture, `sa-f1-l01-p3` for a page of a little book. */
export type Scenes = Readonly<Record<string, Scene>>;

/** Turns an actor to face left. */
export const LEFT = { flip: true };

/** One thing on white, as large as fits. */
export function wordPicture(says: string, drawing: Drawing): Scene {
  return { says, place: 'white', cast: [[0, 0, 1, fitInto(drawing, [480, 360], 820, 580)]] };
}

export function layersOf(scene: Scene): Layers {
  const { place, scenery } = scene;
  return { back: [PLACES[place](), scenery], ...actorsOf(scene), isBold: place === 'white' };
}

/** What a little book's page draws over the place that it shares with others. */
export function actorsOf({ place, fixed = [], cast, closeUp }: Scene): Layers {
  const actors = arrange(cast);
  const front = [arrange(fixed), closeUp ? broughtNearer(actors, closeUp) : actors];
  return { front, near: nearThing(place, front) };
}

function broughtNearer(drawing: Drawing, [x, y, k]: NonNullable<Scene['closeUp']>): Drawing {
  const isSeen = ({ form }: Part) => {
    const [left, top, right, bottom] = extentOf(form);
    return right > -10 && left < 970 && bottom > -10 && top < 730;
  };
  return put(drawing, { at: [480 - x * k, 360 - y * k], k }).filter(isSeen);
}
