/*
 * Describes the G3W1 lesson, in which a dog must keep away from a hot pot, to teach g and o. Story
 * words such as pot, dog and stop return in the song and in the questions. The questions are
 * created by a unit-bound builder while the record is assembled, and the finished record is the
 * module's single export.
 */
import { artPairScene } from '../../../rules/course/games/clip-art/clip-art.ts';
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel } from '../record-builders.ts';

/**
 * Supplies this unit's id to the first ten questions; the six that follow pass their own.
 */
const quiz = quizItemBuilder('G3W1');

/**
 * The verbs are listed in the form the panels print, so stop and stops are separate entries. A
 * story question takes the grammar tag, the answer, the sentence with its options in brackets, and
 * the spoken help. The answer can be either option: here a is the second of an / a, and is right
 * because dog starts with a consonant sound. The g sound has a picture question, while o is tested
 * through sound and word items.
 */
export const G3W1 = lessonRecord('G3W1', {
  title: 'Stop! The Pot Is Hot',
  host: 'MASCOT_UGO',
  warmup: {
    contrast_pack_ids: ['gate-get', 'ten-tent'],
    mouth_theatre: [
      {
        say: 'G, g, g, like a frog!',
        tip: 'Lift the back of your tongue with your voice on. Feel it in your throat.',
      },
      { say: 'O, o, o, as in pot.', tip: 'Make a round, open mouth and keep the sound short.' },
    ],
  },
  song: actionSong('The Pot Is Hot', [
    ['Puff like a frog, g, g, g!', 'Put one hand on your throat.'],
    ['Make a ring, o, o, o!', 'Draw a ring around your mouth.'],
    ['Here comes the dog with a hop, hop, hop.', 'Hop three times.'],
    ['Up to the pot he goes.', 'Sniff the air.'],
    ['Stop, dog, stop! The pot is hot!', 'Hold up one hand.'],
    ['Do not burn your nose!', 'Cover your nose and step back.'],
    ['H, o, t, it is hot, hot, hot.', 'Tap your arm for each sound.'],
    ['When it is hot, we stop!', 'Freeze on stop.'],
  ]),
  panels: [
    panel('A big pot sits on the fire. Dad cooks soup in it.', ['pot', 'soup']),
    panel('The dog smells meat. He hops up to the pot.', ['dog', 'fire']),
    panel('“Stop!” shouts Ada. “The pot is hot!” The dog stops just in time.', ['pot']),
    panel('The soup cools. Then the dog gets a bone, and nobody gets hurt.', ['dog', 'bone']),
  ],
  target_words: 'pot on dog stop hot',
  why: 'Why does Ada shout at the dog?',
  nouns: 'pot fire dad soup dog meat ada time bone',
  verbs: 'sits cooks smells hops stop shouts is stops cools gets',
  quiz_bank: [
    quiz.sound('g'),
    quiz.sound('o'),
    quiz.picture('g', artPairScene('goat', 'fan'), 'goat', 'fan'),
    quiz.blend('pot'),
    quiz.blend('dog'),
    quiz.blend('stop'),
    quiz.segment('pond', { coda: true }),
    quiz.blend('peg', { transfer: true }),
    quiz.blend('rock', { transfer: true }),
    quiz.story(
      'SYNTAX_ARTICLE',
      'a',
      'Ada has ___ dog. (an / a)',
      'Say together: “Ada has a dog.” Say an only before a vowel sound.',
    ),
    quiz.sound('m', 'G2W3'),
    quiz.sound('d', 'G2W3'),
    quiz.blend('map', { from: 'G2W3' }),
    quiz.segment('hand', { from: 'G2W3', coda: true }),
    quiz.sound('r', 'G2W2'),
    quiz.sound('c_k', 'G2W1'),
  ],
  closing: { en: 'You can read pot, hot and stop. Well done!', igbo: 'Ọ dị mma!' },
});
