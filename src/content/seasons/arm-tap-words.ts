import { armTapWord, picturePlaceholder } from '../../rules/course/lesson/lesson-builders.ts';

/** Pictured words that Seasons A and C both tap down the arm. */
export const ARM_TAP_WORDS = {
  bag: armTapWord(
    'bag',
    ['b', 'a', 'g'],
    picturePlaceholder('ph-L06-bag', 'A striped market bag with two handles.'),
  ),
  fan: armTapWord(
    'fan',
    ['f', 'a', 'n'],
    picturePlaceholder('ph-L06-fan', 'A standing fan with three blades.'),
  ),
  lamp: armTapWord(
    'lamp',
    ['l', 'a', 'm', 'p'],
    picturePlaceholder('ph-L06-lamp', 'An oil lamp with a small flame.'),
  ),
  pot: armTapWord(
    'pot',
    ['p', 'o', 't'],
    picturePlaceholder('ph-L07-pot', 'A black cooking pot with a lid.'),
  ),
  goat: armTapWord(
    'goat',
    ['g', 'oa', 't'],
    picturePlaceholder('ph-l09-goat', 'A goat with a short beard.'),
  ),
  jam: armTapWord(
    'jam',
    ['j', 'a', 'm'],
    picturePlaceholder('ph-l09-jam', 'An open jar of red jam with a spoon in it.'),
  ),
  jug: armTapWord(
    'jug',
    ['j', 'u', 'g'],
    picturePlaceholder('ph-l09-jug', 'A clay jug full of water.'),
  ),
  rain: armTapWord(
    'rain',
    ['r', 'ai', 'n'],
    picturePlaceholder('ph-l09-rain', 'Rain that falls from a cloud into a puddle.'),
  ),
} as const;
