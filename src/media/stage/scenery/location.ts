import { aim, type Camera, WIDE } from '../camera.ts';
import { el } from '../stage.ts';
import { type Backdrop, type BackdropOptions, makeBackdrop } from './backdrop.ts';

/** Where a story plays: a landscape, and before it the group of its people and things. */
export interface Location {
  readonly backdrop: Backdrop;
  readonly world: SVGGElement;
  /** Moves the clouds, and gives landscape and world one camera so that feet stay on their ground. */
  film(t: number, camera?: Camera): void;
}

export function makeLocation(group: Element, options: BackdropOptions): Location {
  const backdrop = makeBackdrop(group, options);
  const world = el(group, 'g');
  return {
    backdrop,
    world,
    film(t, camera = WIDE) {
      backdrop.pose(t, camera);
      aim(world, camera);
    },
  };
}
