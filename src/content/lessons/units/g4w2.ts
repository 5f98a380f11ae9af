/*
 * Builds the G4W2 lesson, in which a goat blocks the road until a pie tempts it away, for the
 * sounds oa and ie. Its quiz has no picture questions, so it needs no scene helper and works
 * through sounds, words and one story sentence. The builder's questions and the remaining content
 * meet in the lessonRecord call, which yields the export.
 */
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel } from '../record-builders.ts';

/**
 * Eleven questions use this id. The other six revise G4W1, G3W3 and G3W2, and pass those ids
 * themselves.
 */
const quiz = quizItemBuilder('G4W2');

/**
 * Both new sounds are listed as diphthong traps, and the warm-up tips describe them as a glide
 * from one mouth shape to another. The verb list splits phrases into single words, so does not
 * move gives does and move, and cannot pass gives cannot and pass. The pronoun question rests on
 * the story: the pie is Ada's, so the answer is her, the second option. Lost is filed under G3W2
 * because its l comes later than its o from G3W1.
 */
export const G4W2 = lessonRecord('G4W2', {
  title: 'The Goat on the Road',
  host: 'MASCOT_ODUM',
  warmup: {
    contrast_pack_ids: ['gate-get', 'ten-tent'],
    mouth_theatre: [
      { say: 'Oa, oa, as in goat.', tip: 'Start at o and finish with small, round lips.' },
      { say: 'Ie, ie, as in pie.', tip: 'Open wide at a and slide up to i.' },
    ],
  },
  song: actionSong('Goat, Get Off the Road', [
    ['Row the boat, oa, oa, oa!', 'Row with both arms.'],
    ['There is a goat on the road.', 'Make two horns with your fingers.'],
    ['Tie the knot, ie, ie, ie!', 'Tie a big knot in the air.'],
    ['Here comes a bus with a load.', 'Turn a big wheel.'],
    ['Goat, goat, do not lie there!', 'Wag one finger.'],
    ['Come and smell my pie!', 'Hold out a pie and sniff.'],
    ['G, oa, t, off goes the goat.', 'Tap your arm for each sound.'],
    ['Now the bus goes by. Goodbye!', 'Wave with both hands.'],
  ]),
  panels: [
    panel('A goat stands on the road to Aba. The bus cannot pass.', ['goat', 'road']),
    panel('The driver flaps his coat. The goat does not move.', ['goat']),
    panel('Ada has a big pie. She holds it up beside the road.', ['road', 'hand']),
    panel('The goat trots to Ada, and the bus goes on. Oh no, the pie!', ['bus', 'goat']),
  ],
  target_words: 'goat road coat pie',
  why: 'Why does the goat leave the road?',
  nouns: 'goat road aba bus driver coat ada pie',
  verbs: 'stands cannot pass flaps does move has holds trots goes',
  story_id: 'asb-21448-visiting-grandmother',
  traps: { diphthongs: ['oa', 'ie'] },
  quiz_bank: [
    quiz.sound('oa'),
    quiz.sound('ie'),
    quiz.blend('goat'),
    quiz.blend('pie'),
    quiz.blend('float'),
    quiz.segment('coat'),
    quiz.segment('toad'),
    quiz.blend('goal', { transfer: true }),
    quiz.blend('soak', { transfer: true }),
    quiz.blend('fried', { transfer: true }),
    quiz.story(
      'SYNTAX_GENDER_PRONOUN',
      'her',
      'The pie is Ada’s. It is ___ pie. (his / her)',
      'Say together: “The pie is Ada’s. It is her pie.” Say her for a girl.',
    ),
    quiz.sound('ai', 'G4W1'),
    quiz.sound('j', 'G4W1'),
    quiz.blend('rain', { from: 'G4W1' }),
    quiz.segment('jump', { from: 'G4W1', coda: true }),
    quiz.sound('b', 'G3W3'),
    quiz.blend('lost', { from: 'G3W2', coda: true }),
  ],
  closing: { en: 'You can read goat, road and pie. Well done!', igbo: 'Unu emeela nke ọma!' },
});
