import { artFigure, artScene, artText } from '../../../rules/course/games/clip-art/clip-art.ts';
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel } from '../record-builders.ts';

const quiz = quizItemBuilder('G4W2');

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
    panel(
      'A goat stands on the road to Aba. The bus cannot pass.',
      artScene([artFigure('bus', 100, 131, 1.7), artFigure('goat', 258, 145, 1.7, true)]),
      ['goat', 'road'],
    ),
    panel(
      'The driver flaps his coat. The goat does not move.',
      artScene([
        artFigure('adult', 60, 115, 1.5),
        artFigure('coat', 125, 96, 1.1),
        artFigure('goat', 245, 142, 1.8, true),
      ]),
      ['goat'],
    ),
    panel(
      'Ada has a big pie. She holds it up beside the road.',
      artScene([
        artFigure('bus', 48, 158, 0.8),
        artFigure('goat', 150, 147, 1.6),
        artFigure('pie', 222, 104, 0.8),
        artFigure('girl', 272, 131, 1.5, true),
      ]),
      ['road', 'hand'],
    ),
    panel(
      'The goat trots to Ada, and the bus goes on. Oh no, the pie!',
      artScene([
        artFigure('bus', 245, 143, 1.3),
        artFigure('goat', 118, 149, 1.5, true),
        artFigure('pie', 73, 146, 0.5),
        artFigure('girl', 35, 134, 1.4),
        artText('!', 76, 76, 44),
      ]),
      ['bus', 'goat'],
    ),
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
