/*
 * Paints a figure's clothes as fixed paths, with the lower garment first so that the upper one
 * covers its waist. A colour the description leaves out is looked up by kind. The style is read
 * while drawing and nothing is returned, so new clothes or a new style need a new drawing.
 */
import type { CharacterDescription } from '../../../rules/media/characters.ts';
import { shade } from '../../../rules/media/palette.ts';
import { line, lineColour, path } from '../shapes.ts';
import { colourOf, INK, STYLE } from '../stage.ts';

const USUAL = {
  girl: { top: 'pink', bottom: 'pink' },
  boy: { top: 'yellow', bottom: 'blue' },
  woman: { top: 'amber', bottom: 'teal' },
  man: { top: 'blue', bottom: 'navy' },
} as const;

const COLLAR = 'M-7 -110 L0 -102 L7 -110';

export function topColourOf({ kind, top }: CharacterDescription): string {
  return colourOf(top ?? USUAL[kind].top);
}

export function drawClothes(parent: Element, who: CharacterDescription): void {
  const top = topColourOf(who);
  const bottom = colourOf(who.bottom ?? USUAL[who.kind].bottom);
  const collar = (d: string) => line(parent, d, lineColour(shade(top)), 2.8);
  switch (who.kind) {
    case 'girl':
      if (STYLE.soft) {
        const dress = 'M-15 -112 Q0 -117 15 -112 Q19 -76 31 -45 Q0 -35 -31 -45 Q-19 -76 -15 -112 Z';
        // The fold repeats the dress's right edge, from 15 -112 to 31 -45, so the darker strip
        // ends where the dress does. Change both together.
        const fold = 'M6 -113 L15 -112 Q19 -76 31 -45 Q21 -41 11 -40 Q17 -76 6 -113 Z';
        path(parent, dress, top);
        path(parent, fold, shade(top, 0.13));
      } else {
        path(parent, 'M-16 -110 H16 L27 -44 H-27 Z', top);
        collar(COLLAR);
      }
      break;
    case 'boy':
      // The waist starts at -70 and the top drawn next reaches down to -66, so the overlap of 4
      // leaves no gap between them.
      path(parent, 'M-19 -70 H19 L21 -46 H3 L0 -54 L-3 -46 H-21 Z', bottom);
      path(parent, 'M-16 -110 H16 L19 -66 H-19 Z', top);
      collar(COLLAR);
      break;
    case 'woman':
      path(parent, 'M-19 -80 H19 L24 -9 H-24 Z', bottom);
      if (!STYLE.soft) line(parent, 'M-19 -40 H22', INK, 2.5);
      path(parent, 'M-16 -110 H16 L20 -74 H-20 Z', top);
      collar('M-7 -110 Q0 -101 7 -110');
      break;
    case 'man':
      path(parent, 'M-19 -72 H19 L20 -9 H3 L0 -52 L-3 -9 H-20 Z', bottom);
      path(parent, 'M-17 -110 H17 L20 -66 H-20 Z', top);
      collar(COLLAR);
  }
}
