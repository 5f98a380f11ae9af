/*
 * Builds a lesson around the sounds ch and sh, which differ mainly in that ch stops at once while
 * sh can go on. The warm-up teaches each alone and then sets chip against ship. The story keeps
 * the pair together through Chidi, his shop, the ship and the fish. The quiz also introduces
 * tricky words, which the captions already use, before it turns to review.
 */
import { artPairScene } from '../../../rules/course/games/clip-art/clip-art.ts';
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel, withKeyWord } from '../record-builders.ts';

/**
 * Must keep the id of the record below, as new items here give no source of their own.
 */
const quiz = quizItemBuilder('G6W2');

/**
 * In `quiz.picture` the word that starts with the sound comes first after the scene, whichever
 * place it has inside the scene: `artPairScene('drum', 'ship')` is followed by `'ship', 'drum'`.
 * The closing speaks of three tricky words and so depends on the three `quiz.tricky` items, I, the
 * and he. The second panel passes a caption alone, so the list of names is optional. The answer
 * `he` is in lower case although the sentence shows He.
 */
export const G6W2 = lessonRecord('G6W2', {
  title: 'The Fish Shop by the Ship',
  host: 'MASCOT_DEZ',
  warmup: {
    contrast_pack_ids: ['seat-sit', 'ten-tent'],
    mouth_theatre: [
      {
        say: 'Ch, ch, ch: chop the okra!',
        tip: 'Push your lips forward and let one short burst out, as in Chidi.',
      },
      {
        say: 'Shhh, the baby is asleep.',
        tip: 'Push your lips forward and let the air flow on and on.',
      },
      { say: 'Chop it, then hush it: chip, ship.', tip: 'Ch stops at once; sh can go on.' },
    ],
  },
  song: actionSong('Fresh Fish', [
    ['Chop the okra, ch, ch, ch!', 'Chop with the side of your hand.'],
    ['Off to the shop we go.', 'March on the spot.'],
    ['Rock the baby, sh, sh, sh!', 'Rock a baby in your arms.'],
    ['The ship rocks to and fro.', 'Sway from side to side.'],
    ['Fish, fresh fish, come and buy!', 'Call with your hands around your mouth.'],
    ['Chop it up and let it fry.', 'Chop, then shake a pan.'],
    ['F, i, sh, I smell the fish.', 'Tap your arm for each sound.'],
    ['Lunch for me in a big, big dish!', 'Make a big dish with your arms.'],
  ]),
  panels: [
    panel('Chidi has a shop by a big ship. He sells fresh fish.', ['ship', 'fish']),
    panel('Today the shop is empty. “I wish I had fish,” he says.'),
    panel('Dez checks the net. It has a hole! He and Chidi mend it.', ['net', 'hole']),
    panel('Now the net is full. Chidi chops a fish for their lunch.', ['fish', 'net']),
  ],
  target_words: 'shop ship fresh fish wish lunch',
  why: 'Why does Chidi have no fish to sell?',
  nouns: 'chidi shop ship fish dez net hole lunch',
  verbs: 'has sells is wish had says checks mend chops',
  story_id: 'asb-23465-alake-loves-visitors',
  quiz_bank: [
    quiz.sound('ch'),
    quiz.sound('sh'),
    quiz.picture('ch', artPairScene('chick', 'van'), 'chick', 'van'),
    quiz.picture('sh', artPairScene('drum', 'ship'), 'ship', 'drum'),
    quiz.blend('fish'),
    quiz.blend('chip'),
    quiz.blend('sheep'),
    quiz.segment('bench', { coda: true }),
    quiz.blend('chin', { transfer: true }),
    quiz.blend('shell', { transfer: true }),
    quiz.tricky('I'),
    quiz.tricky('the'),
    quiz.tricky('he'),
    quiz.story(
      'SYNTAX_GENDER_PRONOUN',
      'he',
      'Mr Chidi has a shop. ___ sells fish. (She / He)',
      'Say together: “Mr Chidi has a shop. He sells fish.” Say he for a man.',
    ),
    quiz.sound('y', 'G6W1'),
    quiz.sound('x', 'G6W1'),
    withKeyWord(quiz.sound('oo_long', 'G5W3')),
    quiz.blend('spoon', { from: 'G5W3' }),
    quiz.segment('long', { from: 'G5W2' }),
    quiz.sound('v', 'G5W2'),
  ],
  closing: {
    en: 'You can read ship and chop, and three tricky words. Well done!',
    igbo: 'Unu emeela nke ọma!',
  },
});
