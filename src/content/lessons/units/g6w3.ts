/*
 * Builds a lesson around the two sounds of th, the one with voice in this and the one without in
 * thin. Warm-up, song and quiz take them in the same order, voiced first, so the contrast stays
 * familiar from step to step. The story of the thin and the thick cloth supplies words for both.
 * Three new tricky words follow, and the review starts with what the week before introduced.
 */
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel, withKeyWord } from '../record-builders.ts';

/**
 * The tricky words `the` and `he` pass G6W2 as their source, while `she`, `me` and `we` pass none
 * and count as new here.
 */
const quiz = quizItemBuilder('G6W3');

/**
 * Both th items go through `withKeyWord`, because the spelling is the same for either sound. Among
 * the word items `this` and `them` have the voiced sound; `thin`, `three`, `teeth`, `moth` and
 * `north` have the other. The word lists hold single words, so the name Nne nne appears there as
 * one `nne`. The stress phrases in `traps` are both spoken in the captions, and a reworded caption
 * can leave them behind. `bench` keeps the `coda` mark it has in G6W2.
 */
export const G6W3 = lessonRecord('G6W3', {
  title: 'A Thick Cloth for Nne nne',
  host: 'MASCOT_DEZ',
  warmup: {
    contrast_pack_ids: ['thin-tin', 'this-dis'],
    mouth_theatre: [
      {
        say: 'Buzz it: this, that.',
        tip: 'Put the tip of your tongue between your teeth and switch your voice on.',
      },
      {
        say: 'Blow it: thin, thick.',
        tip: 'Keep your tongue between your teeth and blow softly, with no voice.',
      },
    ],
  },
  song: actionSong('This Cloth, That Cloth', [
    ['Show your tongue and buzz, th, th!', 'Cover both ears.'],
    ['This one here, or that?', 'Point near, then far.'],
    ['Show your tongue and blow, th, th!', 'Blow softly on a hot spoon.'],
    ['This one is thin and flat.', 'Press your palms together.'],
    ['That one is thick, so wrap it round.', 'Wrap a cloth around your shoulders.'],
    ['One, two, three, it is warm!', 'Count on your fingers, then hug yourself.'],
    ['Th, i, ck, a thick, thick cloth.', 'Tap your arm for each sound.'],
    ['Thank you! Now we can face the storm.', 'Put a hand on your heart and bow.'],
  ]),
  panels: [
    panel('The harmattan is cold. Dez visits his grandmother, Nne nne, at her house.', [
      'grandmother',
      'house',
    ]),
    panel('Her cloth is thin, and she shivers. Dez thinks hard.', ['cloth']),
    panel('He sells three eggs at the market. Then he buys a thick cloth.', ['market', 'eggs']),
    panel('“Thank you! This is warm,” she says. “Come and sit with me.”', ['cloth', 'grandmother']),
  ],
  target_words: 'cloth thin three then thick thank this with',
  why: 'Why does Dez sell the three eggs?',
  nouns: 'harmattan dez grandmother nne house cloth eggs market',
  verbs: 'is visits shivers thinks sells buys thank says come sit',
  story_id: 'asb-21448-visiting-grandmother',
  traps: { stress: ['thank you', 'a thick cloth'] },
  quiz_bank: [
    withKeyWord(quiz.sound('th_voiced')),
    withKeyWord(quiz.sound('th_unvoiced')),
    quiz.blend('this'),
    quiz.blend('thin'),
    quiz.blend('three'),
    quiz.segment('teeth'),
    quiz.blend('moth', { transfer: true }),
    quiz.blend('them', { transfer: true }),
    quiz.blend('north', { transfer: true }),
    quiz.tricky('she'),
    quiz.tricky('me'),
    quiz.tricky('we'),
    quiz.story(
      'SYNTAX_GENDER_PRONOUN',
      'she',
      'Nne nne is Dez’s grandmother. ___ is warm now. (She / He)',
      'Say together: “Nne nne is Dez’s grandmother. She is warm now.” Say she for a girl or a woman.',
    ),
    quiz.sound('ch', 'G6W2'),
    quiz.sound('sh', 'G6W2'),
    quiz.segment('bench', { from: 'G6W2', coda: true }),
    quiz.tricky('the', 'G6W2'),
    quiz.tricky('he', 'G6W2'),
    quiz.sound('x', 'G6W1'),
    quiz.sound('w', 'G5W1'),
  ],
  closing: { en: 'This is hard work, and you did it. Thank you!', igbo: 'Daalụnụ!' },
});
