/*
 * Builds the G3W3 lesson, where Obi helps a man who leaves a gift on the bus, to teach f and b.
 * The words move from the story and song into blending, segmenting and picture questions, and a
 * pronoun question reuses the man and his son. Everything is fixed data, put together once when
 * the module loads.
 */
import { artPairScene } from '../../../rules/course/games/clip-art/clip-art.ts';
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel } from '../record-builders.ts';

/**
 * Words such as cup and lamp use sounds up to G3W2, so they pass that unit instead of relying on
 * the id given here.
 */
const quiz = quizItemBuilder('G3W3');

/**
 * The target words can be found in the panels, from big, bus and gift in the first to back in the
 * last, so check them after any rewrite. The closing line promises bus, bag and gift; bag is met
 * only in the b picture question, so removing that item would leave the praise without practice
 * behind it. The transfer words bell and flat occur nowhere else in this lesson, which makes them
 * a test of sounding out, not of memory.
 */
export const G3W3 = lessonRecord('G3W3', {
  title: 'The Gift on the Bus',
  host: 'MASCOT_ODUM',
  warmup: {
    contrast_pack_ids: ['bad-dad', 'big-dig'],
    mouth_theatre: [
      {
        say: 'Fff: fan your face!',
        tip: 'Rest your top teeth on your bottom lip and blow, with no voice.',
      },
      {
        say: 'B, b, b: the buds pop open!',
        tip: 'Close your lips and pop them with your voice on. Add no uh.',
      },
    ],
  },
  song: actionSong('On the Bus', [
    ['Pop the buds, b, b, b!', 'Shut both fists and pop them open.'],
    ['Bump goes the big, big bus.', 'Bend your knees on every beat.'],
    ['Fan your face, fff, fff!', 'Fan your face with one hand.'],
    ['Find a seat for us!', 'Point to a friend, then to yourself.'],
    ['Who has left a gift behind?', 'Shade your eyes and look around.'],
    ['Give it back, for that is kind.', 'Hold out both hands.'],
    ['B, u, s, we ride the bus.', 'Tap your arm for each sound.'],
    ['F, u, n, it is fun for us!', 'Tap your arm for each sound, then clap.'],
  ]),
  panels: [
    panel('Obi gets on a big bus. A man sits next to him with a gift.', ['bus', 'gift']),
    panel('The man gets off fast at the market. He forgets the gift!', ['bus']),
    panel('“Stop the bus!” calls Obi. He lifts the gift up to the window.', ['bus', 'gift']),
    panel('The man runs back. “Thank you! It is a ball for my son.”', ['gift', 'ball']),
  ],
  target_words: 'big bus gift off fast back',
  why: 'Why does Obi want the bus to stop?',
  nouns: 'obi bus man gift market window ball son',
  verbs: 'gets sits forgets stop calls lifts runs thank is',
  quiz_bank: [
    quiz.sound('f'),
    quiz.sound('b'),
    quiz.picture('f', artPairScene('drum', 'fish'), 'fish', 'drum'),
    quiz.picture('b', artPairScene('sun', 'bag'), 'bag', 'sun'),
    quiz.blend('bus'),
    quiz.blend('fan'),
    quiz.blend('gift', { coda: true }),
    quiz.segment('big'),
    quiz.blend('bell', { transfer: true }),
    quiz.blend('flat', { transfer: true }),
    quiz.story(
      'SYNTAX_GENDER_PRONOUN',
      'his',
      'The man has a gift for ___ son. (his / her)',
      'Say together: “The man has a gift for his son.” Say his for a man.',
    ),
    quiz.sound('u', 'G3W2'),
    quiz.sound('l', 'G3W2'),
    quiz.blend('cup', { from: 'G3W2' }),
    quiz.segment('lamp', { from: 'G3W2', coda: true }),
    quiz.sound('g', 'G3W1'),
    quiz.sound('d', 'G2W3'),
  ],
  closing: { en: 'You can read bus, bag and gift. Well done!', igbo: 'Ọ dị mma!' },
});
