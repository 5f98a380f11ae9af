import type { Kit } from '../../stage/kit.ts';
import { arrival } from './arrival.ts';
import { pumping } from './pumping.ts';
import { road } from './road.ts';

export const STYLE = 'soft';

/** Ada takes mangoes to Grandma, and her back tyre goes "s". */
export function storyScene(kit: Kit): void {
  kit.section('story', [0, 20.7], {}, road);
  kit.section('fix', [20.7, 26.4], {}, pumping);
  kit.section('arrive', [26.4, 30], {}, arrival);
}
