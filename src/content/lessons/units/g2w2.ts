/*
 * Defines the G2W2 lesson, where a hen needs rest, for the sounds h and r. The data is evaluated
 * once on import: the bound builder produces the questions, and lessonRecord receives them along
 * with the song, panels and word lists. The later questions return to earlier units, so the lesson
 * depends on the sounds taught there.
 */
import { artPairScene } from '../../../rules/course/games/clip-art/clip-art.ts';
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel } from '../record-builders.ts';

/**
 * Questions that name no unit rely on this id. Revision items override it, either as a plain last
 * argument, as in sound('p', 'G1W3'), or as from in the options, as in the blend of cap.
 */
const quiz = quizItemBuilder('G2W2');

/**
 * The nouns and verbs are space-separated, lower-case words in the order the panels first use
 * them, so rewriting a panel means updating both strings. The pronoun question keeps its answer as
 * he, although the option is printed as He because the blank starts a sentence. The words marked
 * transfer, ran and trick, occur nowhere else in the lesson.
 */
export const G2W2 = lessonRecord('G2W2', {
  title: 'Be Kind to the Hen',
  host: 'MASCOT_UGO',
  warmup: {
    contrast_pack_ids: ['correct-collect', 'pin-pen-pan'],
    mouth_theatre: [
      {
        say: 'H, h, h: clean your glasses!',
        tip: 'Open your mouth and breathe out on your hand, with no voice.',
      },
      { say: 'Rrr, like a wheel on the road.', tip: 'Pull your tongue back. It touches nothing.' },
    ],
  },
  song: actionSong('Let the Hen Rest', [
    ['Clean your glasses, h, h, h!', 'Hold them up and breathe on them.'],
    ['Here is the hen, the hen.', 'Flap your elbows.'],
    ['Round go the wheels, rrr, rrr!', 'Roll your hands round and round.'],
    ['Off runs the hen again!', 'Run on the spot.'],
    ['Hush, hush, let her rest.', 'Put a finger on your lips.'],
    ['Tiptoe, tiptoe past her nest.', 'Tiptoe on the spot.'],
    ['H, e, n, be kind to the hen.', 'Tap your arm for each sound.'],
    ['Hands on hips, and sing again!', 'Put your hands on your hips and sway.'],
  ]),
  panels: [
    panel('A hen sits on her eggs by a tree. She wants to rest.', ['hen', 'eggs']),
    panel('Obi rides past on his bike. “Rrr!” he shouts, and the hen runs.', ['bike']),
    panel('“Hush, Obi!” says Ada. “The eggs are cold without her.”', ['eggs']),
    panel('Obi brings corn and tiptoes away. The hen sits on her nest again.', ['corn', 'hen']),
  ],
  target_words: 'hen rest',
  why: 'Why does Obi tiptoe away at the end?',
  nouns: 'hen eggs tree obi bike ada corn nest',
  verbs: 'sits wants rest rides shouts runs says are brings tiptoes',
  quiz_bank: [
    quiz.sound('h'),
    quiz.sound('r'),
    quiz.picture('h', artPairScene('hat', 'pot'), 'hat', 'pot'),
    quiz.picture('r', artPairScene('cup', 'rain'), 'rain', 'cup'),
    quiz.blend('hen'),
    quiz.blend('hat'),
    quiz.blend('rat'),
    quiz.segment('rest', { coda: true }),
    quiz.blend('ran', { transfer: true }),
    quiz.blend('trick', { transfer: true }),
    quiz.story(
      'SYNTAX_GENDER_PRONOUN',
      'he',
      'Obi is sorry. ___ brings corn for the hen. (She / He)',
      'Say together: “Obi is sorry. He brings corn for the hen.” Say he for a boy.',
    ),
    quiz.sound('c_k', 'G2W1'),
    quiz.sound('e', 'G2W1'),
    quiz.blend('cap', { from: 'G2W1' }),
    quiz.sound('p', 'G1W3'),
    quiz.sound('i', 'G1W2'),
  ],
  closing: { en: 'You read with care today. Well done!', igbo: 'Ọ dị mma!' },
});
