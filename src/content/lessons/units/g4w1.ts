/*
 * Defines the G4W1 lesson about a snail caught in a jug, which teaches j and the two-letter sound
 * ai. The story supplies words such as rain, snail and jug, the song taps one of them out, and the
 * quiz blends and segments them. A builder for the unit creates the questions, which lessonRecord
 * takes in along with the other content.
 */
import { artPairScene } from '../../../rules/course/games/clip-art/clip-art.ts';
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel } from '../record-builders.ts';

/**
 * The sound keys can be longer than one letter: ai is passed as a single key, just like j.
 */
const quiz = quizItemBuilder('G4W1');

/**
 * Rain is tapped as R, ai, n, three sounds for four letters, so count sounds and not letters when
 * adding words. The ai sound is also listed as a diphthong trap, in line with the warm-up tip to
 * slide from e to i. In the plural question the word three makes snails the answer. Leaves is a
 * verb in this story, so it is listed there, while leaf is among the nouns. Ugo's panel carries
 * the word eagle in its list.
 */
export const G4W1 = lessonRecord('G4W1', {
  title: 'The Snail in the Rain',
  host: 'MASCOT_UGO',
  warmup: {
    contrast_pack_ids: ['gate-get'],
    mouth_theatre: [
      { say: 'Ai, ai, as in rain.', tip: 'Start at e and slide up to i in one breath.' },
      {
        say: 'J, j, j: jump!',
        tip: 'Push your lips forward and let the sound jump out. Add no uh.',
      },
    ],
  },
  song: actionSong('Rain on the Snail', [
    ['Wave to the rain, ai, ai, ai!', 'Wave big and slow.'],
    ['It drips on the snail, the snail.', 'Make a fist and put up two fingers.'],
    ['Jump the puddle, j, j, j!', 'Jump softly three times.'],
    ['The dog shakes his tail, his tail.', 'Shake from side to side.'],
    ['Fill the jug, fill the jug up to the top.', 'Hold a jug up high.'],
    ['Will the rain ever stop, stop, stop?', 'Hold out one palm and look up.'],
    ['R, ai, n, we love the rain!', 'Tap your arm for each sound.'],
    ['Jump up high and jump again!', 'Jump twice with soft feet.'],
  ]),
  panels: [
    panel('A snail sits in a jug. The rain drips in.', ['snail', 'rain']),
    panel('The water gets deep. The snail cannot jump out!', ['water']),
    panel('Ugo drops a long leaf into the jug. The snail climbs up it.', ['eagle', 'leaf']),
    panel('The snail is safe. He leaves a shiny trail all the way home.', ['snail']),
  ],
  target_words: 'snail jug rain jump trail',
  why: 'Why does Ugo drop a leaf into the jug?',
  nouns: 'snail jug rain water ugo leaf trail way',
  verbs: 'sits drips gets cannot jump drops climbs is leaves',
  story_id: 'asb-19767-monkey-and-the-drought',
  traps: { diphthongs: ['ai'] },
  quiz_bank: [
    quiz.sound('ai'),
    quiz.sound('j'),
    quiz.picture('j', artPairScene('jug', 'bus'), 'jug', 'bus'),
    quiz.blend('rain'),
    quiz.blend('jam'),
    quiz.blend('snail'),
    quiz.segment('nail'),
    quiz.blend('paid', { transfer: true }),
    quiz.blend('jog', { transfer: true }),
    quiz.story(
      'SYNTAX_PLURAL_S',
      'snails',
      'After the rain we see three ___. (snails / snail)',
      'Say together: “After the rain we see three snails.” Listen for the ending: more than one.',
    ),
    quiz.sound('f', 'G3W3'),
    quiz.sound('b', 'G3W3'),
    quiz.blend('frog', { from: 'G3W3' }),
    quiz.segment('soft', { from: 'G3W3', coda: true }),
    quiz.sound('u', 'G3W2'),
  ],
  closing: { en: 'Two letters, one sound: you can read rain. Well done!', igbo: 'Ọ dị mma!' },
});
