import { artFigure, artScene, artText } from '../../../rules/course/games/clip-art/clip-art.ts';
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel, withKeyWord } from '../record-builders.ts';

const quiz = quizItemBuilder('G6W1');

export const G6W1 = lessonRecord('G6W1', {
  title: 'Six Eggs in a Box',
  host: 'MASCOT_UGO',
  warmup: {
    contrast_pack_ids: ['ten-tent', 'pin-pen-pan'],
    mouth_theatre: [
      { say: 'Y, y, y: nod for yes!', tip: 'Smile as for ee, then open your mouth quickly.' },
      { say: 'Ks, ks, as in box.', tip: 'Say k and s quickly together. Keep the s at the end.' },
    ],
  },
  song: actionSong('Six in a Box', [
    ['Nod your head, y, y, y!', 'Nod three times.'],
    ['Yes, we have a box, a box.', 'Draw a box in the air.'],
    ['Cross your arms, ks, ks, ks!', 'Cross your arms like the letter x.'],
    ['Hide it from the fox!', 'Hide your hands behind your back.'],
    ['One, two, three, and four, five, six.', 'Count on your fingers.'],
    ['Crack, crack, crack, and out come chicks!', 'Open your fists wide.'],
    ['B, o, x, they were in the box.', 'Tap your arm for each sound.'],
    ['Y, e, s, oh yes, all six!', 'Tap your arm for each sound, then nod.'],
  ]),
  panels: [
    panel(
      'Obi has six eggs in a box. “Yum!” he yells.',
      artScene([
        artFigure('boy', 50, 131, 1.5),
        artFigure('box', 125, 152, 1.3),
        artFigure('egg', 190, 142),
        artFigure('egg', 222, 142),
        artFigure('egg', 254, 142),
        artFigure('egg', 206, 172),
        artFigure('egg', 238, 172),
        artFigure('egg', 270, 172),
      ]),
      ['eggs', 'box'],
    ),
    panel(
      'He wants to fry them with yam. But the hen sits on the box!',
      artScene([
        artFigure('boy', 50, 131, 1.5),
        artFigure('pot', 122, 160, 0.9),
        artFigure('box', 235, 148, 1.5),
        artFigure('hen', 235, 92, 1.45, true),
      ]),
      ['yam', 'hen'],
    ),
    panel(
      '“Wait,” says Ugo. Obi waits for many days. Then the box goes tap, tap!',
      artScene([
        artFigure('ugo', 50, 62, 1.3),
        artFigure('boy', 105, 134, 1.4),
        artFigure('box', 225, 148, 1.5),
        artFigure('hen', 225, 92, 1.45, true),
        artText('tap, tap', 235, 40, 26),
      ]),
      ['eagle', 'box'],
    ),
    panel(
      'Out hop six yellow chicks. Yes, Obi likes them better than eggs!',
      artScene([
        artFigure('boy', 38, 134, 1.4),
        artFigure('hen', 100, 154, 1.2),
        artFigure('chick', 165, 138, 0.65),
        artFigure('chick', 215, 138, 0.65),
        artFigure('chick', 265, 138, 0.65, true),
        artFigure('chick', 185, 176, 0.65),
        artFigure('chick', 235, 176, 0.65, true),
        artFigure('chick', 285, 176, 0.65, true),
        artFigure('heart', 120, 70, 0.7),
      ]),
      ['chick', 'hen'],
    ),
  ],
  target_words: 'six box yum yam yes',
  why: 'Why does Ugo tell Obi to wait?',
  nouns: 'obi eggs box yam hen ugo days chicks',
  verbs: 'has yells wants fry sits wait says waits goes hop likes',
  quiz_bank: [
    quiz.sound('y'),
    quiz.sound('x'),
    quiz.blend('yam'),
    quiz.blend('box'),
    quiz.blend('next', { coda: true }),
    quiz.segment('yell'),
    quiz.blend('yet', { transfer: true }),
    quiz.blend('fix', { transfer: true }),
    quiz.blend('tax', { transfer: true }),
    quiz.story(
      'SYNTAX_PLURAL_S',
      'eggs',
      'There are six ___ in the box. (eggs / egg)',
      'Say together: “There are six eggs in the box.” Listen for the ending: more than one.',
    ),
    withKeyWord(quiz.sound('oo_long', 'G5W3')),
    withKeyWord(quiz.sound('oo_short', 'G5W3')),
    quiz.blend('book', { from: 'G5W3' }),
    quiz.segment('room', { from: 'G5W3' }),
    quiz.sound('ng', 'G5W2'),
    quiz.blend('swim', { from: 'G5W1' }),
  ],
  closing: { en: 'Yes! You can read six, box and yam.', igbo: 'Ọ dị mma!' },
});
