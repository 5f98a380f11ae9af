/*
 * Holds the stories that a class corrects on the board, each with its sentences, the word to swap
 * in each sentence, and the pictures. The pictures are built as strings while the module loads,
 * from named figures, acting people and the props of the boards, so using a story later draws
 * nothing anew. The small helpers at the end place the corn, which comes back in several scenes of
 * the first story.
 */
import { artFigure, artScene, artText } from '../clip-art/clip-art.ts';
import { COB } from '../clip-art/nature.ts';
import { line, moved, placed, turned } from '../clip-art/pen.ts';
import { type Acting, boy, girl, man } from '../clip-art/people.ts';
import { BANKNOTES, BITTEN_COB, coin, EGG_SHELL, FIRE, openBag, ROAD } from './board-props.ts';

/** A short story that the class corrects and then goes on with. */
export interface BoardStory {
  readonly id: string;
  readonly title: string;
  /**
   * In the order of the story. The tests expect three stories with four sentences each, so a
   * longer or shorter one needs a change there too.
   */
  readonly sentences: readonly BoardSentence[];
  /**
   * Stands for the story as a whole, apart from the pictures of its sentences.
   */
  readonly picture: string;
  readonly next: { readonly igbo: string; readonly en: string };
}

export interface BoardSentence {
  /**
   * Has to hold the right word of `swap` exactly once, as a whole word, and the wrong one not at
   * all; otherwise it would be unclear which word was changed. The tests put the text in lower
   * case before they compare, so both words of the pair are written in lower case. In `Now Ada and
   * Obi eat the corn.` the word `eat` stands once and `it` nowhere.
   */
  readonly text: string;
  /** The right word as it stands in the text, and the wrong one that the game puts in its place. */
  readonly swap: readonly [right: string, wrong: string];
  /**
   * Shows the sentence with its right word: for `bag` and `bug` there is a bag on the road.
   */
  readonly picture: string;
}

/**
 * One object shared by all the stories, so a change here shows in each of them. It has to stand
 * above the list, which reads it while the module loads.
 */
const WHAT_NEXT = { igbo: 'Gịnị ga-eme ọzọ?', en: 'What happens next?' };

/**
 * The list calls `cob` and `eater` although they stand below it. That works because function
 * declarations are hoisted; turned into `const` arrow functions, they would throw here on loading.
 * `ROAD` goes into its scene without `placed`, as its path is already drawn in scene units, from 0
 * to 320 across and 150 to 200 down.
 */
export const BOARD_STORIES: readonly BoardStory[] = [
  {
    id: 'share-corn',
    title: 'Ada Shares Her Corn',
    sentences: [
      {
        text: 'Ada has a big cob of corn.',
        swap: ['big', 'pig'],
        picture: artScene([
          artFigure('sun', 42, 42, 0.9),
          placed(girl({ face: 'laughing', arms: 'reaching' }), 122, 112, 1.7),
          cob(192, 90, 2.7),
        ]),
      },
      {
        text: 'Obi has no food in his bag.',
        swap: ['food', 'foot'],
        picture: artScene([
          placed(boy({ face: 'sad', arms: 'hanging' }), 100, 104, 2.1),
          placed(openBag(), 222, 126, 2.1),
        ]),
      },
      {
        text: 'Ada cooks the corn in a hot pot.',
        swap: ['hot', 'hat'],
        picture: artScene([
          placed(girl({ arms: 'reaching' }), 96, 116, 1.7),
          cob(186, 66, 1.4),
          cob(226, 66, 1.4),
          artFigure('pot', 206, 104, 1.9),
          placed(FIRE, 206, 162, 1.8),
        ]),
      },
      {
        text: 'Now Ada and Obi eat the corn.',
        swap: ['eat', 'it'],
        picture: artScene([eater(girl, 96), eater(boy, 224)]),
      },
    ],
    picture: artScene([
      artFigure('house', 62, 122, 1.05),
      placed(girl({ arms: 'reaching' }), 156, 120, 1.6),
      cob(212, 106, 1.7),
      placed(boy({ face: 'laughing', arms: 'reaching' }), 268, 120, 1.6, true),
    ]),
    next: WHAT_NEXT,
  },
  {
    id: 'dez-helps',
    title: 'Dez Helps the Hen',
    sentences: [
      {
        text: 'The hen sat on her nest.',
        swap: ['hen', 'pen'],
        picture: artScene([artFigure('hen', 156, 76, 2.6), artFigure('nest', 166, 122, 3)]),
      },
      {
        text: 'One egg fell and rolled down the hill.',
        swap: ['egg', 'leg'],
        picture: artScene([
          artFigure('hill', 130, 106, 4.4, true),
          artFigure('hen', 142, 26, 0.95),
          turned(50, 230, 106, artFigure('egg', 230, 106, 1.4)),
          line('M190 58q14 4 20 17M204 50q14 6 20 22'),
        ]),
      },
      {
        text: 'Dez put the egg in a cup.',
        swap: ['cup', 'cap'],
        picture: artScene([
          artFigure('dez', 104, 124, 2.6),
          artFigure('cup', 238, 144, 2),
          artFigure('egg', 232, 90, 1.6),
          line('M178 88q8-30 30-24'),
        ]),
      },
      {
        text: 'Then a little chick popped out.',
        swap: ['chick', 'stick'],
        picture: artScene([
          artFigure('dez', 66, 136, 1.9),
          artFigure('chick', 164, 88, 1.5),
          artFigure('cup', 168, 140, 2),
          turned(-30, 140, 44, placed(EGG_SHELL, 140, 44, 1.6)),
          artFigure('hen', 258, 124, 1.7, true),
        ]),
      },
    ],
    picture: artScene([
      artFigure('sun', 160, 40, 0.9),
      artFigure('dez', 84, 126, 2.4),
      artFigure('egg', 166, 152, 1.3),
      artFigure('hen', 242, 122, 2, true),
    ]),
    next: WHAT_NEXT,
  },
  {
    id: 'obi-honest',
    title: 'Obi Finds a Bag',
    sentences: [
      {
        text: 'Obi sees a bag on the road.',
        swap: ['bag', 'bug'],
        picture: artScene([
          ROAD,
          placed(boy({ face: 'surprised', arms: 'reaching' }), 96, 106, 1.9),
          artFigure('bag', 214, 138, 1.6),
        ]),
      },
      {
        text: 'It is full of money!',
        swap: ['money', 'honey'],
        picture: artScene([
          coin(52, 104),
          coin(268, 104),
          coin(56, 160),
          coin(264, 160),
          placed(openBag(BANKNOTES), 160, 114, 2.8),
        ]),
      },
      {
        text: 'He gives it back to a man at the bus.',
        swap: ['bus', 'bun'],
        picture: artScene([
          artFigure('bus', 250, 130, 1.2),
          placed(boy({ arms: 'reaching' }), 42, 126, 1.5),
          placed(man({ face: 'surprised', arms: 'reaching' }), 156, 104, 1.6, true),
          artFigure('bag', 94, 122, 0.95),
        ]),
      },
      {
        text: 'The man is so glad.',
        swap: ['man', 'pan'],
        picture: artScene([
          artFigure('boy', 56, 126, 1.5),
          placed(man({ face: 'laughing', arms: 'cheering' }), 170, 100, 1.8),
          artFigure('bag', 258, 148, 1.3),
          artFigure('heart', 264, 50, 0.9),
        ]),
      },
    ],
    picture: artScene([
      placed(boy({ face: 'surprised', arms: 'reaching' }), 100, 112, 1.7),
      artFigure('bag', 218, 134, 1.9),
      artText('?', 218, 66, 56),
    ]),
    next: WHAT_NEXT,
  },
];

/**
 * The whole cob at a point of the scene; the bitten one belongs to `eater`.
 */
function cob(x: number, y: number, scale: number): string {
  return placed(COB, x, y, scale);
}

/**
 * Takes the drawing function itself, `girl` or `boy`, so that both children get the same face,
 * arms and size. The cob is added after the child and so is painted over the mouth. It is moved
 * before the whole is placed, which keeps the shift of 9.5 in the child's own units: at scale 2.3
 * that is about 22 units of the scene. The two eaters stand at 96 and 224, each 64 from the middle
 * at 160.
 */
function eater(child: (acting: Acting) => string, x: number): string {
  return placed(
    child({ face: 'eating', arms: 'eating' }) + moved(0, -9.5, BITTEN_COB),
    x,
    104,
    2.3,
  );
}
