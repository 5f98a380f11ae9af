/*
 * Builds the lesson record for unit G2W1, a story about a lost cap that practises the c/k and e
 * sounds. A quiz builder bound to the unit makes the questions, which go into the same object as
 * the warm-up, song and picture story, and lessonRecord turns that object into the export. The
 * parts share their words, so a word changed in one has to be followed through the others.
 */
import { artPairScene } from '../../../rules/course/games/clip-art/clip-art.ts';
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel } from '../record-builders.ts';

/**
 * Must stay above the record, because the quiz calls run while the record's object is being
 * evaluated at load time.
 */
const quiz = quizItemBuilder('G2W1');

/**
 * Ten questions belong to this unit, and the last five name the earlier unit they revise. In a
 * picture question the matching word comes before the other one, whatever the scene order: the e
 * item draws sun and egg but passes egg first.
 */
export const G2W1 = lessonRecord('G2W1', {
  title: 'Whose Cap Is This?',
  host: 'MASCOT_DEZ',
  warmup: {
    contrast_pack_ids: ['pin-pen-pan', 'gate-get'],
    mouth_theatre: [
      {
        say: 'K, k, k: crack the kernel!',
        tip: 'Lift the back of your tongue and let it go. C and k say the same.',
      },
      { say: 'E, e, e, as in pen.', tip: 'Open your mouth halfway and keep it still.' },
    ],
  },
  song: actionSong('Whose Cap?', [
    ['Crack the kernel, k, k, k!', 'Knock one fist on your palm.'],
    ['I have found a cap, a cap.', 'Pat your head.'],
    ['What is on the floor? E, e, e?', 'Lift your eyebrows and point at the floor.'],
    ['Whose is the cap, the cap?', 'Open your hands and look around.'],
    ['Is it the cat’s? No, no, no!', 'Draw whiskers and shake your head.'],
    ['Is it the hen’s? No, no, no!', 'Flap your elbows and shake your head.'],
    ['C, a, p, it is Obi’s cap!', 'Tap your arm for each sound.'],
    ['Put it on and clap, clap, clap!', 'Put on a cap and clap three times.'],
  ]),
  panels: [
    panel('Dez finds a blue cap. “Whose cap is this?” he asks.', ['cap']),
    panel('The cat tries it on. It slips down to her neck!', ['cat', 'neck']),
    panel('The hen pecks at it. She thinks it is a nest!', ['hen']),
    panel('Obi runs up. “My cap! Thank you, Dez!” It fits his head.', ['cap', 'head']),
  ],
  target_words: 'cap cat neck',
  why: 'Why does the cap slip down to the cat’s neck?',
  nouns: 'dez cap cat neck hen nest obi head',
  verbs: 'finds is asks tries slips pecks thinks runs thank fits',
  story_id: 'asb-9700-teacher-akinyi',
  quiz_bank: [
    quiz.sound('c_k'),
    quiz.sound('e'),
    quiz.picture('c_k', artPairScene('cat', 'tree'), 'cat', 'tree'),
    quiz.picture('e', artPairScene('sun', 'egg'), 'egg', 'sun'),
    quiz.blend('cap'),
    quiz.blend('pen'),
    quiz.blend('neck'),
    quiz.segment('net'),
    quiz.segment('sent', { coda: true }),
    quiz.blend('pet', { transfer: true }),
    quiz.sound('p', 'G1W3'),
    quiz.sound('n', 'G1W3'),
    quiz.segment('ant', { from: 'G1W3', coda: true }),
    quiz.sound('t', 'G1W2'),
    quiz.picture('a', artPairScene('goat', 'apple'), 'apple', 'goat', 'G1W1'),
  ],
  closing: { en: 'You can read cat, cap and pen. Well done!', igbo: 'Unu emeela nke ọma!' },
});
