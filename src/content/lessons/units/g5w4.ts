/*
 * Builds a review lesson that brings z, w, ng, v and both sounds of oo together instead of adding
 * a new one. Each of the first six song lines practises one of them, and the last two turn to the
 * story's theme of taking turns. The quiz follows the same plan and draws on the three weeks
 * before, with two items from an older lesson at the end.
 */
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel, withKeyWord } from '../record-builders.ts';

/**
 * Every item made with this builder names an earlier lesson as its source. One added without it
 * would no longer count as review.
 */
const quiz = quizItemBuilder('G5W4');

/**
 * The why question depends on the rule in the third caption: a turn lasts one song, so a very long
 * song gives Dez a very long turn. Without that line the joke in the last panel has no
 * explanation. `nouns` lists both `friends` and `friend`, because the captions use both forms.
 * `broom` is credited to G5W3 for its long oo.
 */
export const G5W4 = lessonRecord('G5W4', {
  title: 'One Swing, Many Friends',
  host: 'MASCOT_DEZ',
  warmup: {
    contrast_pack_ids: ['fan-van', 'seat-sit'],
    mouth_theatre: [
      { say: 'Feel them buzz: zzz, vvv.', tip: 'Put one hand on your throat and hold each sound.' },
      { say: 'Front and back: w, ng.', tip: 'Your lips make w; the back of your tongue makes ng.' },
      {
        say: 'Long, then short: moon, book.',
        tip: 'Hold the first oo; let the second go quickly.',
      },
    ],
  },
  song: actionSong('Take Your Turn', [
    ['Fly to your friends, w, w, w.', 'Flap your elbows three times.'],
    ['Zoom on the swing, zzz, zzz.', 'Swing both arms.'],
    ['Drive the van, vvv, vvv.', 'Hold the wheel with both hands.'],
    ['Time is up, so ring, ng, ng.', 'Pull the rope of a big bell.'],
    ['Up to the moon, oo, oo, oo.', 'Draw the moon’s path across the sky.'],
    ['Down with your foot, oo, oo, oo.', 'Stamp one foot three times.'],
    ['One for you and one for me.', 'Point to a friend, then to yourself.'],
    ['Taking turns is good, you see!', 'Put both thumbs up.'],
  ]),
  panels: [
    panel('The friends have a picnic. They see a swing.', ['friends']),
    panel('“Me first!” shouts Obi. “No, me!” shouts Ada. They pull, and nobody gets on.', [
      'hands',
    ]),
    panel('Dez has a good plan. “Sing one song, then give the next friend a turn.”', [
      'tortoise',
      'song',
    ]),
    panel('Soon everybody has a turn. Dez picks a very long song!', ['song']),
  ],
  target_words: 'swing good sing song soon long',
  why: 'Why does Dez pick a very long song?',
  nouns: 'friends picnic swing obi ada dez plan song friend turn',
  verbs: 'have see shouts pull gets has sing give picks',
  traps: { stress: ['picnic', 'banana'] },
  quiz_bank: [
    quiz.sound('z', 'G5W1'),
    quiz.sound('w', 'G5W1'),
    quiz.sound('ng', 'G5W2'),
    quiz.sound('v', 'G5W2'),
    withKeyWord(quiz.sound('oo_long', 'G5W3')),
    withKeyWord(quiz.sound('oo_short', 'G5W3')),
    quiz.blend('van', { from: 'G5W2' }),
    quiz.segment('foot', { from: 'G5W3' }),
    quiz.blend('twig', { from: 'G5W1', transfer: true }),
    quiz.blend('broom', { from: 'G5W3', transfer: true }),
    quiz.sound('ie', 'G4W2'),
    quiz.segment('road', { from: 'G4W2' }),
  ],
  closing: { en: 'You took turns and you read well. Thank you!', igbo: 'Daalụnụ!' },
});
