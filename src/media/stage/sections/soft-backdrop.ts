import { type Backdrop, type BackdropOptions, makeBackdrop } from '../scenery/backdrop.ts';
import { STYLE } from '../stage.ts';

// biome-ignore format: a table.
const LANDSCAPES = {
  action: { theme: 'lilac', horizon: 628, clouds: [[160, 170, 0.95, 7], [1050, 120, 0.7, 5], [820, 300, 0.45, 3, 0.7]] },
  letter: { theme: 'cream', horizon: 624, clouds: [[130, 150, 0.8, 6], [1100, 110, 0.65, 4], [440, 90, 0.4, 3, 0.7]] },
  words: { theme: 'warm', horizon: 592, clouds: [[190, 175, 1, 7], [1060, 135, 0.8, 5], [350, 300, 0.45, 3, 0.75], [950, 320, 0.38, 2, 0.65]] },
  chant: { theme: 'sunset', horizon: 590, sun: [1150, 300], clouds: [[200, 230, 0.8, 8], [900, 250, 0.6, 5], [610, 330, 0.38, 3, 0.7]] },
} as const satisfies Record<string, BackdropOptions>;

/** Each teaching step has a landscape of its own. The line style has a plain colour instead. */
export function softBackdrop(group: Element, step: keyof typeof LANDSCAPES): Backdrop | null {
  return STYLE.soft ? makeBackdrop(group, LANDSCAPES[step]) : null;
}
