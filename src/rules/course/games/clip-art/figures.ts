import { ANIMALS } from './animals.ts';
import { HOME_THINGS } from './home-things.ts';
import { MASCOTS } from './mascots.ts';
import { NATURE } from './nature.ts';
import { PEOPLE } from './people.ts';
import { PLACES } from './places.ts';
import { SCHOOL_THINGS } from './school-things.ts';

const DRAWINGS = {
  ...MASCOTS,
  ...PEOPLE,
  ...NATURE,
  ...ANIMALS,
  ...HOME_THINGS,
  ...SCHOOL_THINGS,
  ...PLACES,
};

// biome-ignore format: one line for each kind of thing is easier to search.
const CATALOGUE = [
  'ugo', 'odum', 'enyi', 'dez', 'girl', 'boy', 'adult',
  'sun', 'tree', 'hill', 'cloud', 'rain', 'ant', 'cat', 'hen', 'dog', 'duck',
  'bike', 'chair', 'mat', 'tin', 'pin', 'tap', 'pen', 'cap', 'nest', 'hat', 'map', 'desk', 'pot',
  'cup', 'egg', 'apple', 'bus', 'bag', 'gift', 'book', 'house', 'school', 'umbrella', 'lamp',
  'fan', 'fish', 'net', 'heart', 'star', 'drum', 'kite', 'ball', 'flag', 'leg', 'log', 'leaf',
  'snail', 'jar', 'jug', 'goat', 'pie', 'seed', 'sprout', 'corn', 'boat', 'water', 'coat', 'bee',
  'flower', 'web', 'van', 'note', 'moon', 'swing', 'box', 'ship', 'chick', 'cloth', 'puddle',
] as const satisfies readonly (keyof typeof DRAWINGS)[];

/** A new drawing is known by its name once it stands in the catalogue. */
export type ArtFigureName = (typeof CATALOGUE)[number];

/** Every drawing as SVG text about its own middle, without the outline's style. */
export const ART_FIGURES = Object.fromEntries(
  CATALOGUE.map(name => [name, DRAWINGS[name]]),
) as Readonly<Record<ArtFigureName, string>>;
