import {
  artFigure,
  artPairScene,
  artScene,
  artText,
} from '../../../rules/course/games/clip-art/clip-art.ts';
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel } from '../record-builders.ts';

const quiz = quizItemBuilder('G1W4');

export const G1W4 = lessonRecord('G1W4', {
  title: 'Slow and Steady Dez',
  host: 'MASCOT_DEZ',
  warmup: {
    contrast_pack_ids: ['pin-pen-pan', 'seat-sit'],
    mouth_theatre: [
      { say: 'Hold them long: sss, nnn.', tip: 'Keep each sound going for one whole breath.' },
      {
        say: 'Keep them short: t, p.',
        tip: 'One tap of the tongue, one pop of the lips. Add no uh.',
      },
      { say: 'Big mouth: a. Small mouth: i.', tip: 'Let your chin drop for a and rise for i.' },
    ],
  },
  song: actionSong('Six Sounds, Step by Step', [
    ['Step by step goes Dez, sss, sss.', 'Press your palms together slowly.'],
    ['Step by step goes Dez, a, a.', 'Hold a hand under your chin.'],
    ['Past the tap he goes, t, t.', 'Tap one finger on your palm.'],
    ['Up the hill he goes, i, i.', 'Pinch a tiny seed between two fingers.'],
    ['Puffing to the top, p, p.', 'Puff on your palm.'],
    ['Never will he stop, nnn, nnn.', 'Put one finger on the side of your nose.'],
    ['Slow and steady, sound by sound.', 'March slowly on the spot.'],
    ['We can read, so spin around!', 'Turn around once and clap.'],
  ]),
  panels: [
    panel(
      'Dez and the dog race to the big tree. The sun is hot.',
      artScene([
        artFigure('dez', 45, 160, 1.4),
        artFigure('dog', 125, 151, 1.3),
        artFigure('tree', 258, 112, 1.7),
        artFigure('sun', 45, 38, 0.8),
      ]),
      ['tortoise', 'dog'],
    ),
    panel(
      'The dog runs fast. He stops at the tap for a drink.',
      artScene([
        artFigure('dez', 28, 169, 0.8),
        artFigure('dog', 175, 144, 1.6),
        artFigure('tap', 250, 128, 1.5, true),
        artFigure('sun', 45, 38, 0.8),
      ]),
      ['water'],
    ),
    panel(
      '“Dez is so slow,” he says. He takes a nap on the grass.',
      artScene([
        artFigure('sun', 160, 40),
        artFigure('dez', 40, 166),
        artFigure('dog', 205, 146, 1.5),
        artText('z z z', 268, 88, 26),
      ]),
      ['dog', 'sun'],
    ),
    panel(
      'Tip, tip, tip. Dez walks past the dog and never stops.',
      artScene([
        artFigure('dog', 60, 153, 1.2),
        artText('z z z', 110, 100, 22),
        artFigure('dez', 195, 156, 1.6),
        artFigure('tree', 282, 137, 1.1),
      ]),
      ['feet'],
    ),
    panel(
      'The dog wakes up too late. Dez sits under the tree!',
      artScene([
        artFigure('dog', 45, 156, 1.1),
        artText('!', 60, 112, 40),
        artFigure('tree', 240, 104, 1.9),
        artFigure('dez', 178, 156, 1.6, true),
        artFigure('star', 140, 96, 0.7),
      ]),
      ['tree'],
    ),
  ],
  target_words: 'at tap nap tip past sits',
  why: 'Why does Dez get to the tree first?',
  nouns: 'dez dog tree sun tap drink nap grass',
  verbs: 'race is runs stops says takes walks wakes sits',
  quiz_bank: [
    quiz.sound('s', 'G1W1'),
    quiz.sound('a', 'G1W1'),
    quiz.sound('t', 'G1W2'),
    quiz.sound('i', 'G1W2'),
    quiz.sound('p', 'G1W3'),
    quiz.sound('n', 'G1W3'),
    quiz.blend('sat', { from: 'G1W2' }),
    quiz.blend('pin', { from: 'G1W3' }),
    quiz.blend('tap', { from: 'G1W3' }),
    quiz.segment('pan', { from: 'G1W3' }),
    quiz.blend('snip', { from: 'G1W3', transfer: true }),
    quiz.picture('n', artPairScene('bus', 'nest'), 'nest', 'bus', 'G1W3'),
  ],
  closing: { en: 'Six sounds already! Slow and steady, like Dez.', igbo: 'Jisienụ ike!' },
});
