/*
 * Builds a lesson around one spelling with two sounds, the long oo of moon and the short oo of
 * book. The warm-up sets them side by side, the song gives each its own gesture, and the story
 * needs both words to work. Because the letters look the same, the two sounds have separate ids,
 * `oo_long` and `oo_short`, wherever the quiz asks for them.
 */
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel, withKeyWord } from '../record-builders.ts';

/**
 * Items without a second argument belong to this lesson; the ones for ng, v, z and or name the
 * lesson they come back from.
 */
const quiz = quizItemBuilder('G5W3');

/**
 * Both oo items go through `withKeyWord`, since the letters alone cannot tell which sound is
 * meant. The word items keep the two in balance: `moon` and `spoon` are long, `book` and `foot`
 * short, and of the `transfer` words `boot` is long and `hook` short. `vest` returns from G5W2
 * with the `coda` mark it has there.
 */
export const G5W3 = lessonRecord('G5W3', {
  title: 'A Good Book under the Moon',
  host: 'MASCOT_ENYI',
  warmup: {
    contrast_pack_ids: ['seat-sit'],
    mouth_theatre: [
      { say: 'Long oo, as in moon.', tip: 'Push your lips into a small ring and hold the sound.' },
      { say: 'Short oo, as in book.', tip: 'Loosen your lips and keep the sound short.' },
      {
        say: 'Long, then short: food, foot.',
        tip: 'The letters are the same. Try both sounds and keep the real word.',
      },
    ],
  },
  song: actionSong('Moon and Book', [
    ['Follow the moon, oo, oo, oo.', 'Draw the moon’s path slowly across the sky.'],
    ['The night is cool, is cool.', 'Hug yourself.'],
    ['Open the book, oo, oo, oo.', 'Open and shut your hands quickly.'],
    ['A good, good book from school.', 'Put both thumbs up.'],
    ['Long in moon and long in spoon.', 'Pull your hands slowly apart.'],
    ['Short in cook and look.', 'Clap on cook and on look.'],
    ['M, oo, n, under the moon.', 'Tap your arm for each sound.'],
    ['B, oo, k, we read a book!', 'Tap your arm for each sound, then open your hands.'],
  ]),
  panels: [
    panel('Ada has a good book. She reads it in her room.', ['book', 'lamp']),
    panel('Soon the lamp goes out. The room is too dark!', ['eyes']),
    panel('“Look!” calls Enyi from the yard. “The moon is big and bright.”', ['moon', 'elephant']),
    panel('They sit on a mat in the cool air and finish the book.', ['mat', 'book']),
  ],
  target_words: 'good book room soon too look moon cool',
  why: 'Why does Ada take her book outside?',
  nouns: 'ada book room lamp enyi yard moon mat air',
  verbs: 'has reads goes is look calls sit finish',
  story_id: 'asb-9700-teacher-akinyi',
  quiz_bank: [
    withKeyWord(quiz.sound('oo_long')),
    withKeyWord(quiz.sound('oo_short')),
    quiz.blend('moon'),
    quiz.blend('book'),
    quiz.blend('spoon'),
    quiz.segment('foot'),
    quiz.blend('boot', { transfer: true }),
    quiz.blend('hook', { transfer: true }),
    quiz.story(
      'SYNTAX_ARTICLE',
      'a',
      'Ada reads ___ good book. (a / an)',
      'Say together: “Ada reads a good book.” Say an only before a vowel sound.',
    ),
    quiz.sound('ng', 'G5W2'),
    quiz.sound('v', 'G5W2'),
    quiz.blend('song', { from: 'G5W2' }),
    quiz.segment('vest', { from: 'G5W2', coda: true }),
    quiz.sound('z', 'G5W1'),
    quiz.sound('or', 'G4W3'),
  ],
  closing: { en: 'You know both sounds of oo. Good reading!', igbo: 'Ọ dị mma!' },
});
