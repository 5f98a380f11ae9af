/*
 * Holds the people of the pictures as plain data: each entry spreads a preset, then for some
 * people the colours from the sound stories, then its own fields. Later values win, so an entry's
 * own trim or skin must stand after the spreads. The presets carry no top, and those for girls and
 * women no hair, so the check against Who at the end of the table makes each entry supply them.
 * Nothing here draws a whole person; the face, hair and clothes code reads these records.
 */
import { CHARACTERS, type Colour } from '../../../src/rules/media/characters.ts';
import { oval, ovals } from '../form.ts';
import { darker, lighter } from '../paint.ts';
import { type Drawing, mark, motif, shape } from '../pen.ts';
import { chiefCap, cookHat, crown } from '../things/hats.ts';
import type { PrintName } from './clothes.ts';
import type { HairStyle } from './hair.ts';

export interface Who {
  build: 'child' | 'woman' | 'man';
  /** A gown is a long shirt over trousers. */
  wears: 'dress' | 'wrapper' | 'skirt' | 'shorts' | 'trousers' | 'gown';
  skin: Colour;
  hair: HairStyle;
  /** Of ribbons, beads in the hair, gele and scarf. */
  trim?: Colour;
  top: Colour;
  /**
   * Where this is missing, the skirt and the sash take the colour of the top.
   */
  bottom?: Colour;
  /**
   * Names a pattern that skirt() draws from the waist down; upperGarment() does not read it.
   */
  print?: PrintName;
  collar?: Colour;
  hat?: Drawing;
  /** Lies on the top, measured from the neck: an apron, a badge, a stain. */
  onChest?: Drawing;
  stripes?: boolean;
  /**
   * Changes the sleeves and also gives the wide neck opening.
   */
  puffed?: boolean;
  lashes?: boolean;
  earrings?: boolean;
  beads?: boolean;
  beard?: boolean;
  moustache?: boolean;
  glasses?: boolean;
  old?: boolean;
  stoop?: number;
  size?: number;
}

/**
 * `as const` keeps 'child' and 'dress' as literals; widened to string they would no longer fit the
 * unions in Who.
 */
const GIRL = {
  build: 'child',
  lashes: true,
  wears: 'dress',
  skin: 'skin',
  earrings: true,
} as const;
const BOY = { build: 'child', wears: 'shorts', skin: 'skin', hair: 'short' } as const;
const WOMAN = {
  build: 'woman',
  lashes: true,
  wears: 'wrapper',
  skin: 'skin',
  earrings: true,
} as const;
const MAN = { build: 'man', wears: 'trousers', skin: 'skin', hair: 'short' } as const;

/** Children know these people from the sound stories, so their colours are taken from there. */
function coloursOf(name: keyof typeof CHARACTERS) {
  // The annotation lets bottom and wrap be read even for characters that have neither. A missing
  // one comes back as a key with undefined, which would wipe out a value spread earlier; the
  // presets set neither, so nothing is lost.
  const known: { top: Colour; bottom?: Colour; wrap?: Colour } = CHARACTERS[name];
  return { top: known.top, bottom: known.bottom, trim: known.wrap };
}

/**
 * Starts 34 below the neck, with straps running up to 6, and leans with the shirt because
 * upperGarment() puts it at the neck with the same rotation.
 */
const APRON = [
  shape('white', 'M-22 34L26 34L28 76L40 88L40 176L-36 176L-36 88L-24 76Z'),
  mark('M-20 34L-12 6M24 34L16 6M-14 110L18 110L18 136L-14 136Z'),
];
const STETHOSCOPE = [
  mark('M-14 4C-30 60 30 60 18 4M2 46Q0 74 16 78', 4, 'iron'),
  shape('metal', oval(22, 78, 8)),
];
const DOTS = motif('white', ovals('-16 36 16 36 0 52 -16 68 16 68', 4.5));

/** Hair or pattern tells any two apart, because the line version has no colours. */
// biome-ignore format: a table
export const CAST = {
  ada: { ...GIRL, ...coloursOf('ada'), hair: 'buns', trim: 'yellow', print: 'dots' },
  titi: { ...GIRL, ...coloursOf('titi'), hair: 'cornrows', trim: 'red', print: 'zigzag', skin: darker('skin', 0.1) },
  chika: { ...GIRL, ...coloursOf('chika'), hair: 'puff', trim: 'orange', print: 'check', collar: 'white', skin: lighter('skin', 0.05) },
  nkechi: { ...GIRL, hair: 'knots', top: 'purple', print: 'rings', skin: darker('skin', 0.05) },
  obi: { ...BOY, ...coloursOf('obi') },
  chidi: { ...BOY, ...coloursOf('chidi'), hair: 'afro', stripes: true, skin: darker('skin', 0.12) },
  ugo: { ...BOY, hair: 'twists', top: 'orange', bottom: 'teal', onChest: DOTS, skin: darker('skin', 0.04) },
  pupil: { ...BOY, top: 'white', bottom: 'navy', collar: 'white', skin: darker('skin', 0.06) },
  mama: { ...WOMAN, ...coloursOf('mama'), hair: 'gele', puffed: true, print: 'rings' },
  grandma: { ...WOMAN, ...coloursOf('grandma'), hair: 'scarf', puffed: true, print: 'zigzag', glasses: true, old: true, beads: true, stoop: 6, size: 0.94 },
  teacher: { ...WOMAN, wears: 'skirt', hair: 'afro', top: 'cream', bottom: 'leaf', collar: 'cream', skin: darker('skin', 0.05) },
  trader: { ...WOMAN, hair: 'scarf', trim: 'red', top: 'green', bottom: 'red', puffed: true, print: 'dots', skin: darker('skin', 0.1) },
  papa: { ...MAN, ...coloursOf('papa'), beard: true, collar: 'blue', skin: darker('skin', 0.08) },
  grandpa: { ...MAN, wears: 'gown', hair: 'grey', top: 'khaki', bottom: 'navy', beard: true, old: true, stoop: 6, size: 0.94 },
  man: { ...MAN, top: 'teal', bottom: 'khaki', moustache: true, stripes: true },
  cook: { ...MAN, top: 'red', bottom: 'iron', hat: cookHat(), onChest: APRON, skin: darker('skin', 0.05) },
  vet: { ...MAN, wears: 'gown', top: 'white', bottom: 'leaf', collar: 'white', glasses: true, onChest: STETHOSCOPE },
  igwe: { ...MAN, wears: 'gown', hair: 'grey', top: 'navy', bottom: 'white', print: 'rings', beard: true, beads: true, hat: chiefCap(), skin: darker('skin', 0.08) },
  eze: { ...MAN, wears: 'gown', top: 'royal-red', bottom: 'gold', print: 'zigzag', moustache: true, beads: true, hat: crown() },
} satisfies Record<string, Who>;
