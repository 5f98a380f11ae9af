/*
 * Assembles the G2W3 lesson about a wobbly desk, which brings in m and d and also trains clear
 * word endings. Warm-up, song and story prepare the words that the quiz then asks the child to
 * blend or segment. The questions come from a builder tied to this unit and are handed to
 * lessonRecord with the rest of the data.
 */
import { artPairScene } from '../../../rules/course/games/clip-art/clip-art.ts';
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel } from '../record-builders.ts';

/**
 * The same unit id is written here, in the lessonRecord call and in the export name. Nothing in
 * this module links the three, so change them together.
 */
const quiz = quizItemBuilder('G2W3');

/**
 * The first panel passes no word list, so that argument can be left out. Where a list is given it
 * need not quote the sentence: father goes with a panel that says Dad. The coda option marks words
 * that end in two consonant sounds, such as desk with s and k, which is what the men and mend
 * warm-up practises. Ten questions are new and six revise, reaching back to G1W3.
 */
export const G2W3 = lessonRecord('G2W3', {
  title: 'Dad Mends the Desk',
  host: 'MASCOT_ODUM',
  warmup: {
    contrast_pack_ids: ['bad-dad', 'ten-tent'],
    mouth_theatre: [
      { say: 'Mmm, the soup is good!', tip: 'Close your lips, hum, and feel them buzz.' },
      {
        say: 'D, d, d: nod your head!',
        tip: 'Tap your tongue behind your top teeth with your voice on. Add no uh.',
      },
      {
        say: 'Say the end: men, mend!',
        tip: 'Finish the last sound cleanly and add nothing after it.',
      },
    ],
  },
  song: actionSong('Mend the Desk', [
    ['Hum it softly, mmm, mmm, mmm!', 'Touch your closed lips with one finger.'],
    ['Nod your head, d, d, d!', 'Nod three times.'],
    ['The desk tips left, the desk tips right.', 'Lean to the left, then to the right.'],
    ['Who can mend it for me?', 'Open your hands and look around.'],
    ['Dad can mend it, tap, tap, tap.', 'Hammer one fist on the other.'],
    ['I can help him with my hand.', 'Hold up one hand.'],
    ['M, a, p, I draw a map.', 'Tap your arm for each sound.'],
    ['Look how well the desk can stand!', 'Stand tall and still.'],
  ]),
  panels: [
    panel('Ada draws a map at her desk. But the desk tips!'),
    panel('Her pen rolls onto the mat. One leg of the desk is short.', ['mat']),
    panel('Dad cuts a piece of wood. Ada holds it, and Dad mends the leg.', ['father', 'wood']),
    panel('Now the desk stands still. Ada gives Dad her map. “Mmm, good!” he says.', ['father']),
  ],
  target_words: 'map desk mat dad and',
  why: 'Why does the pen roll off the desk?',
  nouns: 'ada map desk pen mat leg dad piece wood',
  verbs: 'draws tips rolls is cuts holds mends stands gives says',
  story_id: 'asb-9034-my-mother-planted',
  quiz_bank: [
    quiz.sound('m'),
    quiz.sound('d'),
    quiz.picture('m', artPairScene('moon', 'tap'), 'moon', 'tap'),
    quiz.picture('d', artPairScene('drum', 'hen'), 'drum', 'hen'),
    quiz.blend('dad'),
    quiz.blend('map'),
    quiz.blend('desk', { coda: true }),
    quiz.segment('mat'),
    quiz.blend('dip', { transfer: true }),
    quiz.blend('ram', { transfer: true }),
    quiz.sound('h', 'G2W2'),
    quiz.sound('r', 'G2W2'),
    quiz.blend('hen', { from: 'G2W2' }),
    quiz.segment('rest', { from: 'G2W2', coda: true }),
    quiz.sound('e', 'G2W1'),
    quiz.sound('n', 'G1W3'),
  ],
  closing: {
    en: 'You read right to the end of each word. Well done!',
    igbo: 'Unu emeela nke ọma!',
  },
});
