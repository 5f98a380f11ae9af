/*
 * Supplies a review week: it asks for the six sounds s, a, t, i, p and n again and brings in no
 * question of its own. The items run through those sounds in the order they were taught, then
 * through words, and close with a picture. Each one names the lesson it comes from, and is judged
 * by that lesson and not by this one.
 */
import { artPairScene } from '../../../rules/course/games/clip-art/clip-art.ts';
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel } from '../record-builders.ts';

/**
 * The ids still belong to this unit, G1W4-q1 to G1W4-q12, although the sources are older.
 */
const quiz = quizItemBuilder('G1W4');

/**
 * `snip` counts as transfer against G1W3, where n and p were new, so that lesson must not teach
 * it. This is one of the three lessons that need five panels. A target word may also be a noun or
 * a verb, as `tap` and `sits` are, but no word may be both noun and verb.
 */
export const G1W4 = lessonRecord('G1W4', {
  title: 'Slow and Steady Dez',
  host: 'MASCOT_DEZ',
  warmup: {
    contrast_pack_ids: ['pin-pen-pan', 'seat-sit'],
    mouth_theatre: [
      { say: 'Hold them long: sss, nnn.', tip: 'Keep each sound going for one whole breath.' },
      {
        say: 'Keep them short: t, p.',
        tip: 'One tap of the tongue, one pop of the lips. Add no uh.',
      },
      { say: 'Big mouth: a. Small mouth: i.', tip: 'Let your chin drop for a and rise for i.' },
    ],
  },
  song: actionSong('Six Sounds, Step by Step', [
    ['Step by step goes Dez, sss, sss.', 'Press your palms together slowly.'],
    ['Step by step goes Dez, a, a.', 'Open your mouth and both hands wide.'],
    ['Past the tap he goes, t, t.', 'Tap one finger on your palm.'],
    ['Up the hill he goes, i, i.', 'Hold up one finger.'],
    ['Puffing to the top, p, p.', 'Puff on your palm.'],
    ['Never will he stop, nnn, nnn.', 'Put one finger on the side of your nose.'],
    ['Slow and steady, sound by sound.', 'March slowly on the spot.'],
    ['We can read, so spin around!', 'Turn around once and clap.'],
  ]),
  panels: [
    panel('Dez and the dog race to the big tree. The sun is hot.', ['tortoise', 'dog']),
    panel('The dog runs fast. He stops at the tap for a drink.', ['water']),
    panel('“Dez is so slow,” he says. He takes a nap on the grass.', ['dog', 'tortoise']),
    panel('Tip, tip, tip. Dez walks past the dog and never stops.', ['feet']),
    panel('The dog wakes up too late. Dez sits under the tree!', ['tree']),
  ],
  target_words: 'at tap nap tip past sits',
  why: 'Why does Dez get to the tree first?',
  nouns: 'dez dog tree sun tap drink nap grass',
  verbs: 'race is runs stops says takes walks wakes sits',
  quiz_bank: [
    quiz.sound('s', 'G1W1'),
    quiz.sound('a', 'G1W1'),
    quiz.sound('t', 'G1W2'),
    quiz.sound('i', 'G1W2'),
    quiz.sound('p', 'G1W3'),
    quiz.sound('n', 'G1W3'),
    quiz.blend('sat', { from: 'G1W2' }),
    quiz.blend('pin', { from: 'G1W3' }),
    quiz.blend('tap', { from: 'G1W3' }),
    quiz.segment('pan', { from: 'G1W3' }),
    quiz.blend('snip', { from: 'G1W3', transfer: true }),
    quiz.picture('n', artPairScene('bus', 'nest'), 'nest', 'bus', 'G1W3'),
  ],
  closing: { en: 'Six sounds already! Slow and steady, like Dez.', igbo: 'Jisienụ ike!' },
});
