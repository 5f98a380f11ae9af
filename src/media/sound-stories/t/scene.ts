/*
 * Splits the story into kitchen, garden and kitchen again, using one kitchen scene with two sets
 * of counting data. The second has a fourth tomato that arrives as the section opens.
 */
import type { Kit, Span } from '../../stage/kit.ts';
import { cue } from '../../stage/timeline.ts';
import { garden } from './garden.ts';
import { kitchenScene } from './kitchen.ts';
import timing from './timing.ts';

export const STYLE = 'soft';

/**
 * Both kitchen sections take their limits from this span, so changing it keeps the three back to
 * back.
 */
const GARDEN: Span = [13.4, 22];

/** Titi taps out the tomatoes, "t, t, t", and fetches the one that is missing. */
export function storyScene(kit: Kit): void {
  // Her run ends 0.3 seconds after the cut, so she is still moving when the garden appears.
  kit.section('kitchen', [0, GARDEN[0]], {}, group =>
    kitchenScene(group, {
      hits: ['t1', 't2', 't3'],
      tomX: [455, 525, 595],
      ready: [cue('how').at + 1.4, cue('three').at + 1.4],
      react: 'three',
      glad: false,
      leaves: [cue('run').at + 0.5, GARDEN[0] + 0.3],
    }),
  );
  kit.section('garden', GARDEN, {}, group => garden(group, GARDEN));
  kit.section('kitchen2', [GARDEN[1], timing.length], {}, group =>
    kitchenScene(group, {
      hits: ['f1', 'f2', 'f3', 'f4'],
      tomX: [440, 510, 580, 650],
      ready: [GARDEN[1] + 0.6, cue('four').at + 0.2],
      react: 'four',
      glad: true,
      popLast: GARDEN[1],
    }),
  );
}
