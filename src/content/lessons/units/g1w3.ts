/*
 * Supplies the week that asks for p and n and reaches back over both weeks before it. Ten items of
 * its own come first, then three from G1W2 and two from G1W1, so the bank has 15. The words for
 * the story task are typed by hand, while the phonics steps come from the unit's entry through
 * `lessonRecord`.
 */
import { artPairScene } from '../../../rules/course/games/clip-art/clip-art.ts';
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel } from '../record-builders.ts';

/**
 * An older source is named in three ways: as the second argument of `sound`, as the last of
 * `picture`, and as `from` in the options of `blend`.
 */
const quiz = quizItemBuilder('G1W3');

/**
 * `pit` can be a transfer word because p is new this week and the lesson does not teach the word
 * itself. The five older items must stay at the end: the count of spaced items starts at the first
 * of them, so an own item placed later would be counted too.
 */
export const G1W3 = lessonRecord('G1W3', {
  title: 'Pins in the Tin',
  host: 'MASCOT_ODUM',
  warmup: {
    contrast_pack_ids: ['pin-pen-pan', 'ten-tent'],
    mouth_theatre: [
      {
        say: 'P, p, p: feel the puff!',
        tip: 'Close your lips and pop the air onto your palm. Add no uh.',
      },
      { say: 'Nnn: feel your nose hum.', tip: 'Hold your tongue behind your top teeth and hum.' },
    ],
  },
  song: actionSong('Pop It in the Tin', [
    ['Puff on your hand, p, p, p!', 'Puff on your palm three times.'],
    ['Pick up a pin, a pin, a pin.', 'Bend and pick with two fingers.'],
    ['Hum in your nose, nnn, nnn!', 'Put one finger on the side of your nose.'],
    ['Pop it in the tin, the tin.', 'Make a tin with one hand and drop it in.'],
    ['Tap the tin and tap the pan.', 'Tap your left knee, then your right knee.'],
    ['Snap the lid as fast as you can!', 'Clap on snap.'],
    ['P, i, n, the pin is in!', 'Tap your arm for each sound.'],
    ['N, a, p, now take a nap.', 'Rest your head on your hands.'],
  ]),
  panels: [
    panel('Uncle is a tailor. He keeps his pins in a tin.', ['tin', 'cloth']),
    panel('The cat taps the tin. Oh no, the pins fall out!', ['cat', 'tin']),
    panel('Ada picks up every pin. Snap! She shuts the tin.', ['hand']),
    panel('Now no pin can prick a paw. The cat takes a nap.', ['cat', 'tin']),
  ],
  target_words: 'in tin pin snap nap',
  why: 'Why does Ada pick up every pin?',
  nouns: 'uncle tailor pins tin cat ada pin paw nap',
  verbs: 'is keeps taps fall picks shuts can prick takes',
  story_id: 'asb-21448-visiting-grandmother',
  quiz_bank: [
    quiz.sound('p'),
    quiz.sound('n'),
    quiz.picture('p', artPairScene('pot', 'sun'), 'pot', 'sun'),
    quiz.picture('n', artPairScene('ball', 'net'), 'net', 'ball'),
    quiz.blend('pin'),
    quiz.blend('nap'),
    quiz.blend('snap'),
    quiz.segment('ant', { coda: true }),
    quiz.blend('pit', { transfer: true }),
    quiz.story(
      'SYNTAX_PLURAL_S',
      'pins',
      'Uncle has ten ___ in his tin. (pin / pins)',
      'Say together: “Uncle has ten pins in his tin.” Listen for the ending: more than one.',
    ),
    quiz.sound('t', 'G1W2'),
    quiz.sound('i', 'G1W2'),
    quiz.blend('sits', { from: 'G1W2', coda: true }),
    quiz.sound('s', 'G1W1'),
    quiz.picture('a', artPairScene('ant', 'kite'), 'ant', 'kite', 'G1W1'),
  ],
  closing: { en: 'You can read pin, tin and pan. Well done!', igbo: 'Ọ dị mma!' },
});
