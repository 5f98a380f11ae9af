/*
 * Defines G4W4, a revision lesson told as a boat trip, which brings back ai, j, oa, ie, ee and or
 * from the three units before it. The warm-up, song and quiz cover these six sounds, and the story
 * places their words in a new setting. Changes to the sounds of G4W1 to G4W3 need to be carried
 * over here.
 */
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel } from '../record-builders.ts';

/**
 * Here too the revision items state their source: train is filed under G4W1 for its ai, and sport
 * under G4W3 for its or.
 */
const quiz = quizItemBuilder('G4W4');

/**
 * The diphthong traps hold ai, oa and ie but leave out ee and or, the same split the warm-up makes
 * between sounds that move and sounds that stay still. Keep the two in agreement. The ten target
 * words follow the order of the panels, from sail to tree. The song and closing both speak of six
 * sounds in fixed text, so adding or dropping one means editing those lines as well. The last two
 * questions reach further back, to o and frog.
 */
export const G4W4 = lessonRecord('G4W4', {
  title: 'The Boat Trip',
  host: 'MASCOT_DEZ',
  warmup: {
    contrast_pack_ids: ['gate-get', 'seat-sit'],
    mouth_theatre: [
      {
        say: 'These sounds move: ai, oa, ie.',
        tip: 'Let your mouth slide from the start of each sound to its end.',
      },
      {
        say: 'These stay still: ee, or.',
        tip: 'Smile for ee, round your lips for or, and hold each one.',
      },
      { say: 'J, j, j: short and quick!', tip: 'Push your lips forward. Add no uh.' },
    ],
  },
  song: actionSong('Sail Away', [
    ['Jump in the boat, j, j, j.', 'Jump softly three times.'],
    ['Row, row, row it, oa, oa, oa.', 'Row with both arms.'],
    ['Smile at the fish, ee, ee, ee.', 'Smile and show all your teeth.'],
    ['Wave to the land, ai, ai, ai.', 'Wave big and slow.'],
    ['Look at the shore, or, or, or.', 'Point to the shore with a long arm.'],
    ['Tie up the boat, ie, ie, ie.', 'Tie a big knot in the air.'],
    ['Six new sounds have come with me.', 'Hold up six fingers.'],
    ['Home again and dry are we!', 'Hug yourself and sway.'],
  ]),
  panels: [
    panel('Dez and Ugo sail in a boat. The river is deep.', ['boat', 'river']),
    panel('A storm comes. Rain fills the boat and soaks their feet.', ['rain', 'feet']),
    panel('Dez finds a jug. He scoops the water out, and the boat floats.', ['water', 'boat']),
    panel('They reach the land and tie the boat to a green tree.', ['tree']),
  ],
  target_words: 'sail boat deep storm rain feet jug tie green tree',
  why: 'Why does Dez scoop the water out of the boat?',
  nouns: 'dez ugo boat river storm rain feet jug water land tree',
  verbs: 'sail is comes fills soaks finds scoops floats reach tie',
  traps: { diphthongs: ['ai', 'oa', 'ie'] },
  quiz_bank: [
    quiz.sound('ai', 'G4W1'),
    quiz.sound('j', 'G4W1'),
    quiz.sound('oa', 'G4W2'),
    quiz.sound('ie', 'G4W2'),
    quiz.sound('ee', 'G4W3'),
    quiz.sound('or', 'G4W3'),
    quiz.blend('train', { from: 'G4W1' }),
    quiz.blend('boat', { from: 'G4W2' }),
    quiz.segment('feet', { from: 'G4W3' }),
    quiz.blend('paint', { from: 'G4W1', transfer: true }),
    quiz.blend('sport', { from: 'G4W3', transfer: true }),
    quiz.sound('o', 'G3W1'),
    quiz.blend('frog', { from: 'G3W3' }),
  ],
  closing: { en: 'You sailed through six more sounds. Keep it up!', igbo: 'Jisienụ ike!' },
});
