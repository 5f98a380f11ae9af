/*
 * Builds a lesson around the sounds y and x, with x taught as k and s said quickly together. The
 * story hides both in words children can shout or see: yum, yam, yes, six, box. Song and quiz
 * return to the same words, and the quiz then reaches back over the three teaching weeks before
 * it, starting with the two sounds of oo.
 */
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel, withKeyWord } from '../record-builders.ts';

/**
 * The same id goes to the record below; review items such as `swim` override it with the `from`
 * option.
 */
const quiz = quizItemBuilder('G6W1');

/**
 * x is one letter but two sounds, and the song still gives it a single tap: b, o, x makes three.
 * `next` carries `coda` because t follows the x at its end. `verbs` lists `wait` and `waits`
 * separately, as Ugo says the one and Obi does the other. The why question is asked about the
 * third caption but answered by the fourth, when chicks come out of the eggs.
 */
export const G6W1 = lessonRecord('G6W1', {
  title: 'Six Eggs in a Box',
  host: 'MASCOT_UGO',
  warmup: {
    contrast_pack_ids: ['ten-tent', 'pin-pen-pan'],
    mouth_theatre: [
      { say: 'Y, y, y: yes, we won!', tip: 'Smile as for ee, then open your mouth quickly.' },
      { say: 'Ks, ks, as in box.', tip: 'Say k and s quickly together. Keep the s at the end.' },
    ],
  },
  song: actionSong('Six in a Box', [
    ['Punch the air, y, y, y!', 'Punch the air three times.'],
    ['Yes, we have a box, a box.', 'Draw a box in the air.'],
    ['Cross your arms, ks, ks, ks!', 'Cross your arms like the letter x.'],
    ['Hide it from the fox!', 'Hide your hands behind your back.'],
    ['One, two, three, and four, five, six.', 'Count on your fingers.'],
    ['Crack, crack, crack, and out come chicks!', 'Open your fists wide.'],
    ['B, o, x, they were in the box.', 'Tap your arm for each sound.'],
    ['Y, e, s, oh yes, all six!', 'Tap your arm for each sound, then punch the air.'],
  ]),
  panels: [
    panel('Obi has six eggs in a box. “Yum!” he yells.', ['eggs', 'box']),
    panel('He wants to fry them with yam. But the hen sits on the box!', ['yam', 'hen']),
    panel('“Wait,” says Ugo. Obi waits for many days. Then the box goes tap, tap!', [
      'eagle',
      'box',
    ]),
    panel('Out hop six yellow chicks. Yes, Obi likes them better than eggs!', ['chick', 'eggs']),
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
