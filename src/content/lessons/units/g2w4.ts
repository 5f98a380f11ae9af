/*
 * Defines G2W4, a revision lesson that adds no new sound and gathers those of G2W1 to G2W3 in a
 * story about helping at home. The song, warm-up and quiz go back over c/k, e, h, r, m and d, and
 * lessonRecord receives them as one object. Its content therefore has to stay in step with the
 * three lessons before it.
 */
import { artPairScene } from '../../../rules/course/games/clip-art/clip-art.ts';
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel } from '../record-builders.ts';

/**
 * Although the builder is bound to G2W4, each question below names an earlier unit, since the
 * practised sounds were taught there.
 */
const quiz = quizItemBuilder('G2W4');

/**
 * A word is filed under the unit of its latest sound: red uses e from G2W1, r from G2W2 and d from
 * G2W3, so its from is G2W3. A picture question goes by the sound it tests instead, so house
 * carries the unit of h. The first six song gestures repeat those of the earlier songs word for
 * word; edit both places together to keep them familiar.
 */
export const G2W4 = lessonRecord('G2W4', {
  title: 'Family Helping Day',
  host: 'MASCOT_DEZ',
  warmup: {
    contrast_pack_ids: ['ten-tent', 'bad-dad'],
    mouth_theatre: [
      {
        say: 'Hold them long: mmm, rrr.',
        tip: 'Lips closed for m; lips open and tongue back for r.',
      },
      { say: 'Keep them short: k, d, h.', tip: 'Say each sound once, quickly. Add no uh.' },
      { say: 'Small to big: i, e, a.', tip: 'Open your mouth a little more for each sound.' },
    ],
  },
  song: actionSong('Everybody Helps', [
    ['We crack the kernels, k, k, k.', 'Knock one fist on your palm.'],
    ['What is on the floor? E, e, e?', 'Lift your eyebrows and point at the floor.'],
    ['We clean the glasses, h, h, h.', 'Hold them up and breathe on them.'],
    ['We roll the tyre, rrr, rrr.', 'Roll your hands round and round.'],
    ['We nod our heads, d, d, d.', 'Nod three times.'],
    ['We hum to the baby, mmm, mmm.', 'Touch your closed lips with one finger.'],
    ['A hand from you, a hand from me.', 'Hold out one hand, then the other.'],
    ['That is how we help our family!', 'Clap on every beat.'],
  ]),
  panels: [
    panel('Dad has so much work today. “Who can help me?” he asks.', ['father', 'house']),
    panel('Ada fetches water from the tap. Obi feeds the hen.', ['water', 'hen']),
    panel('Dad shakes the sand off the mat. The cat just sits!', ['mat', 'cat']),
    panel('The work ends early. They all eat yam, and the cat gets fish!', ['yam', 'fish']),
  ],
  target_words: 'dad can hen sand mat cat and',
  why: 'Why does the work end early?',
  nouns: 'dad work ada water tap obi hen sand mat cat yam fish',
  verbs: 'has can help asks fetches feeds shakes sits ends eat gets',
  story_id: 'asb-21448-visiting-grandmother',
  quiz_bank: [
    quiz.sound('c_k', 'G2W1'),
    quiz.sound('e', 'G2W1'),
    quiz.sound('h', 'G2W2'),
    quiz.sound('r', 'G2W2'),
    quiz.sound('m', 'G2W3'),
    quiz.sound('d', 'G2W3'),
    quiz.blend('cat', { from: 'G2W1' }),
    quiz.blend('red', { from: 'G2W3' }),
    quiz.segment('map', { from: 'G2W3' }),
    quiz.blend('kid', { from: 'G2W3', transfer: true }),
    quiz.picture('h', artPairScene('duck', 'house'), 'house', 'duck', 'G2W2'),
    quiz.sound('a', 'G1W1'),
    quiz.blend('tap', { from: 'G1W3' }),
  ],
  closing: { en: 'Twelve sounds, and you helped each other. Thank you!', igbo: 'Daalụnụ!' },
});
