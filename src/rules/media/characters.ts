import type { ColourName } from './palette.ts';

/** A name of the palette, or a colour written out. */
export type Colour = ColourName | `#${string}`;

export interface CharacterDescription {
  kind: 'girl' | 'boy' | 'woman' | 'man';
  hair: 'buns' | 'puff' | 'short' | 'wrap';
  top?: Colour;
  bottom?: Colour;
  wrap?: Colour;
  skin?: Colour;
  glasses?: boolean;
  /** By default 1 for a child and 1.25 for an adult. */
  scale?: number;
}

/** The people of the stories. Children know them by their hair and clothes, in every picture. */
export const CHARACTERS = {
  ada: { kind: 'girl', hair: 'buns', top: 'pink' },
  titi: { kind: 'girl', hair: 'buns', top: 'yellow' },
  chika: { kind: 'girl', hair: 'puff', top: 'blue' },
  obi: { kind: 'boy', hair: 'short', top: 'yellow', bottom: 'blue' },
  chidi: { kind: 'boy', hair: 'short', top: 'green', bottom: 'navy' },
  mama: { kind: 'woman', hair: 'wrap', top: 'amber', bottom: 'teal', wrap: 'teal' },
  grandma: {
    kind: 'woman',
    hair: 'wrap',
    top: 'lilac',
    bottom: 'purple',
    wrap: 'purple',
    glasses: true,
  },
  papa: { kind: 'man', hair: 'short', top: 'blue', bottom: 'navy' },
} as const satisfies Record<string, CharacterDescription>;

export type CharacterName = keyof typeof CHARACTERS;
