/*
 * Builds a lesson around the sounds z and w. Warm-up, song, story and quiz share that pair: the
 * bee brings z, while the web and the flapping wings bring w. The panels carry the story, and the
 * word lists, the why question and the plural item about the twins all lean on their captions. A
 * change to a caption therefore has to be followed through those fields as well.
 */
import { artPairScene } from '../../../rules/course/games/clip-art/clip-art.ts';
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel } from '../record-builders.ts';

/**
 * Carries the same id as the record below. Items for older sounds name their own lesson instead,
 * as `quiz.sound('ee', 'G4W3')` does.
 */
const quiz = quizItemBuilder('G5W1');

/**
 * `nouns` and `verbs` hold words from the captions in lower case, in the form and order in which
 * they first appear: `brings` and `zips`, not bring and zip. The `transfer` words `wig`, `fizz`
 * and `weed` occur in neither song nor captions, so they cannot be known by heart from there.
 * `weed` also needs ee, which the review items credit to G4W3.
 */
export const G5W1 = lessonRecord('G5W1', {
  title: 'The Bee and the Twins',
  host: 'MASCOT_UGO',
  warmup: {
    contrast_pack_ids: ['sport-support', 'seat-sit'],
    mouth_theatre: [
      {
        say: 'Zzz, like a mosquito.',
        tip: 'Say sss and switch your voice on. Feel your throat buzz.',
      },
      {
        say: 'W, w, w: flap your wings!',
        tip: 'Push your lips into a small ring, then open them quickly.',
      },
    ],
  },
  song: actionSong('Buzz, Little Bee', [
    ['Round flies the bee, zzz, zzz!', 'Let one finger fly about.'],
    ['Zip to the left and the right.', 'Point left, then right.'],
    ['Flap your wings, w, w, w!', 'Flap your elbows three times.'],
    ['Oh, the web holds her tight!', 'Lock your fingers together.'],
    ['Snap goes the web, and the bee is free.', 'Pull your hands apart.'],
    ['Off she goes to the top of the tree.', 'Reach up high.'],
    ['B, u, zz, hear her buzz!', 'Tap your arm for each sound.'],
    ['That is what a happy bee does!', 'Flap your hands and turn around.'],
  ]),
  panels: [
    panel('A bee is stuck in a web by the tree. Buzz, buzz, buzz!', ['bee']),
    panel('The twins hear her. “Wait, little bee! We will help you.”', ['twins', 'ears']),
    panel('They ask Ugo. He brings a long twig in his beak.', ['eagle']),
    panel('Snap goes the web! The bee zips to a flower, and the twins wave.', ['bee', 'flower']),
  ],
  target_words: 'web buzz wait twig',
  why: 'Why can the bee not fly away at first?',
  nouns: 'bee web tree twins ugo twig beak flower',
  verbs: 'is hear wait will help ask brings goes zips wave',
  story_id: 'asb-15092-my-first-day-in-school',
  traps: { clusters: ['swim', 'snap'] },
  quiz_bank: [
    quiz.sound('z'),
    quiz.sound('w'),
    quiz.picture('w', artPairScene('web', 'goat'), 'web', 'goat'),
    quiz.blend('zip'),
    quiz.blend('web'),
    quiz.blend('swim'),
    quiz.segment('wet'),
    quiz.blend('wig', { transfer: true }),
    quiz.blend('fizz', { transfer: true }),
    quiz.blend('weed', { transfer: true }),
    quiz.story(
      'SYNTAX_PLURAL_S',
      'twins',
      'The ___ are two sisters. (twin / twins)',
      'Say together: “The twins are two sisters.” Listen for the ending: more than one.',
    ),
    quiz.sound('ee', 'G4W3'),
    quiz.sound('or', 'G4W3'),
    quiz.blend('corn', { from: 'G4W3' }),
    quiz.segment('seed', { from: 'G4W3' }),
    quiz.sound('oa', 'G4W2'),
    quiz.sound('j', 'G4W1'),
  ],
  closing: { en: 'You can read buzz, web and twin. Well done!', igbo: 'Ọ dị mma!' },
});
