/*
 * Defines G3W4, a revision lesson set around a yard clean-up. It introduces no sound of its own
 * and goes back over g, o, u, l, f and b, with two questions from Grade 2 units at the end. The
 * song and warm-up revisit the same six sounds, so a change in G3W1 to G3W3 can call for a change
 * here.
 */
import { artPairScene } from '../../../rules/course/games/clip-art/clip-art.ts';
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel } from '../record-builders.ts';

/**
 * Each of the fourteen questions names its source unit, so none falls back on the id bound here.
 */
const quiz = quizItemBuilder('G3W4');

/**
 * The word gift shows how sources are chosen. As a segmenting item it belongs to G3W3, because f
 * is its latest sound; as the picture for g it belongs to G3W1, where g was taught. Five of the
 * first six song gestures match the earlier songs exactly, and only the mopping one is new. Trap
 * words need not come from the story: rabbit, listed under stress, is absent from the panels. The
 * closing states a total of eighteen sounds in plain text, so it must be edited by hand if the
 * sounds taught change.
 */
export const G3W4 = lessonRecord('G3W4', {
  title: 'The Big Clean-Up',
  host: 'MASCOT_DEZ',
  warmup: {
    contrast_pack_ids: ['big-dig', 'sport-support'],
    mouth_theatre: [
      { say: 'Hold them long: fff, lll.', tip: 'Teeth on your lip for f; tongue up for l.' },
      {
        say: 'Keep them short: b, g.',
        tip: 'Your lips make b; the back of your tongue makes g. Add no uh.',
      },
      {
        say: 'Glue them: st, fr.',
        tip: 'Slide from one sound into the next with nothing in between.',
      },
    ],
  },
  song: actionSong('Clean It Up', [
    ['Pop the boxes open, b, b, b.', 'Shut both fists and pop them open.'],
    ['Out you go, frog, g, g, g.', 'Put one hand on your throat.'],
    ['Mop around the pot, o, o, o.', 'Mop in a big ring.'],
    ['Shake the dusty rug, u, u, u.', 'Lift both shoulders and let them drop.'],
    ['Fan the dust away, fff, fff.', 'Fan your face with one hand.'],
    ['Lift the lid up high, lll, lll.', 'Lift one hand slowly.'],
    ['Drop it in the bin, the bin.', 'Drop something from up high.'],
    ['Clean by sunset! We all win!', 'Raise both arms.'],
  ]),
  panels: [
    panel('The wind blew all night. Leaves and tins lay all over the yard.', ['leaves', 'tin']),
    panel('Obi wanted to play, but his ball was lost.', ['ball']),
    panel('Ada swept. Obi filled a big box, and Dez pushed the tins.', ['broom', 'box']),
    panel('By sunset the yard was clean. Under the last leaf lay the ball!', ['leaf', 'ball']),
  ],
  target_words: 'but lost big sunset last',
  why: 'Why could Obi not find his ball at first?',
  nouns: 'wind night leaves tins yard obi ball ada box dez sunset leaf',
  verbs: 'blew lay wanted play was swept filled pushed',
  story_id: 'asb-23465-alake-loves-visitors',
  traps: { clusters: ['stop', 'lost', 'frog'], stress: ['rabbit', 'sunset'] },
  quiz_bank: [
    quiz.sound('g', 'G3W1'),
    quiz.sound('o', 'G3W1'),
    quiz.sound('u', 'G3W2'),
    quiz.sound('l', 'G3W2'),
    quiz.sound('f', 'G3W3'),
    quiz.sound('b', 'G3W3'),
    quiz.blend('stop', { from: 'G3W1' }),
    quiz.blend('mud', { from: 'G3W2' }),
    quiz.segment('gift', { from: 'G3W3', coda: true }),
    quiz.blend('crab', { from: 'G3W3', transfer: true }),
    quiz.picture('g', artPairScene('gift', 'leaf'), 'gift', 'leaf', 'G3W1'),
    quiz.picture('b', artPairScene('hat', 'ball'), 'ball', 'hat', 'G3W3'),
    quiz.sound('e', 'G2W1'),
    quiz.blend('mend', { from: 'G2W3', coda: true }),
  ],
  closing: { en: 'Eighteen sounds! Big jobs get small when we all help.', igbo: 'Jisienụ ike!' },
});
