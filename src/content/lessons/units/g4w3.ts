/*
 * Defines the G4W3 lesson about growing corn from a seed, which teaches the long sounds ee and or.
 * The warm-up sets long ee against short i, the song and panels follow the seed from planting to
 * harvest, and the quiz draws on the same words. The questions are made by the unit's builder as
 * the record is put together.
 */
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel } from '../record-builders.ts';

/**
 * Used only inside the record below. The first ten calls rely on its id, and the last six name
 * G4W2, G4W1 or G3W2.
 */
const quiz = quizItemBuilder('G4W3');

/**
 * The story is told in the present, but the grammar question asks for the past. Last month makes
 * planted correct, and the wrong option, plants, is the very form the first panel uses, so keep
 * the time phrase if the sentence is edited. The trap words sport and sleep do not occur as words
 * in the panels; sleep is met in the song and quiz, and sport in a warm-up contrast pair. The
 * transfer words peel, torn and street put the new sounds into words the lesson does not otherwise
 * use.
 */
export const G4W3 = lessonRecord('G4W3', {
  title: 'Ada Plants a Seed',
  host: 'MASCOT_ENYI',
  warmup: {
    contrast_pack_ids: ['seat-sit', 'sport-support'],
    mouth_theatre: [
      { say: 'Eee, as in seed.', tip: 'Smile wide and hold the sound long.' },
      { say: 'Or, or, as in corn.', tip: 'Make your lips round and hold the sound long.' },
      {
        say: 'Long, then short: feet, fit.',
        tip: 'Smile and hold ee; let your mouth go loose for i.',
      },
    ],
  },
  song: actionSong('Grow, Little Seed', [
    ['Smile so wide, ee, ee, ee!', 'Smile and show all your teeth.'],
    ['Down goes the seed so deep.', 'Crouch and pat the ground.'],
    ['Out of the door, or, or, or!', 'Point to the door with a long arm.'],
    ['Wake up, seed, do not sleep!', 'Stretch and rub your eyes.'],
    ['Here comes the sun and here comes the storm.', 'Make a ring, then let your fingers fall.'],
    ['Up, up, up grows the corn.', 'Rise slowly onto your toes.'],
    ['S, ee, d, it was a seed.', 'Tap your arm for each sound.'],
    ['Now it is all the corn we need!', 'Open your arms wide.'],
  ]),
  panels: [
    panel('Ada plants a seed. She digs deep with a fork.', ['seed', 'soil']),
    panel('For three days she sees nothing. “Is my seed asleep?” she asks.', ['seed', 'soil']),
    panel('Then a storm brings rain. A green leaf peeps out!', ['rain', 'leaf']),
    panel('In twelve weeks the corn is tall. Ada shares it with Enyi.', ['corn', 'elephant']),
  ],
  target_words: 'seed deep fork for storm green corn',
  why: 'Why does the leaf come out after the storm?',
  nouns: 'ada seed fork days storm rain leaf weeks corn enyi',
  verbs: 'plants digs sees is asks brings peeps shares',
  story_id: 'asb-9034-my-mother-planted',
  traps: { clusters: ['sport', 'sleep'] },
  quiz_bank: [
    quiz.sound('ee'),
    quiz.sound('or'),
    quiz.blend('seed'),
    quiz.blend('corn'),
    quiz.blend('sleep'),
    quiz.segment('storm'),
    quiz.blend('peel', { transfer: true }),
    quiz.blend('torn', { transfer: true }),
    quiz.blend('street', { transfer: true }),
    quiz.story(
      'SYNTAX_PAST_TENSE',
      'planted',
      'Last month Ada ___ a seed. (planted / plants)',
      'Say together: “Last month Ada planted a seed.” Listen for the ending: it happened last month.',
    ),
    quiz.sound('oa', 'G4W2'),
    quiz.sound('ie', 'G4W2'),
    quiz.blend('goat', { from: 'G4W2' }),
    quiz.segment('soap', { from: 'G4W2' }),
    quiz.sound('ai', 'G4W1'),
    quiz.sound('l', 'G3W2'),
  ],
  closing: { en: 'Your reading grows like Ada’s corn. Well done!', igbo: 'Ọ dị mma!' },
});
