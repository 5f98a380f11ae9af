/*
 * Defines the G3W2 lesson about a lost duck, which introduces u and l. Unlike the earlier stories
 * here, its panels are told in the past tense, and one quiz question practises that tense with the
 * same event. The unit-bound builder makes the questions, and lessonRecord combines them with the
 * story, song, warm-up and the list of tricky words.
 */
import { artPairScene } from '../../../rules/course/games/clip-art/clip-art.ts';
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel } from '../record-builders.ts';

/**
 * Eighteen questions follow: twelve on this unit and six that name G3W1, G2W3 or G2W2 as their
 * source.
 */
const quiz = quizItemBuilder('G3W2');

/**
 * If the last panel changes, check the past-tense question too, because its answer, pulled, comes
 * from that sentence. The trap words spot and past are also taken from the panels. The list beside
 * a panel describes the scene in general words, so Enyi appears as elephant and the pond as water.
 * In the song duck is tapped as three sounds, D, u, ck, with the last two letters kept together as
 * one. The story_id is not unique to a lesson, since G4W1 uses the same one, so do not use it as a
 * key.
 */
export const G3W2 = lessonRecord('G3W2', {
  title: 'The Lost Duck',
  host: 'MASCOT_ENYI',
  warmup: {
    contrast_pack_ids: ['correct-collect', 'sport-support'],
    mouth_theatre: [
      { say: 'U, u, u, as in cup.', tip: 'Let your mouth hang loose and keep the sound short.' },
      {
        say: 'Lll: tongue up and sing!',
        tip: 'Press the tip of your tongue behind your top teeth and hold it.',
      },
    ],
  },
  song: actionSong('Little Duck', [
    ['Lift your shoulders, u, u, u!', 'Lift both shoulders and let them drop.'],
    ['Little duck is lost in the mud.', 'Waddle on the spot.'],
    ['Lift the lamp, lll, lll!', 'Lift one hand slowly.'],
    ['Lift one leg, and thud, thud, thud!', 'Lift one leg, then stamp three times.'],
    ['Look to the left and look to the right.', 'Shade your eyes and look both ways.'],
    ['Down goes the sun, so bring a light.', 'Hold up a lamp and look around.'],
    ['D, u, ck, here is the duck!', 'Tap your arm for each sound.'],
    ['Run back home, and oh, what luck!', 'Run on the spot and clap.'],
  ]),
  panels: [
    panel('A little duck ran past the hill. Soon she was lost.', ['duck', 'hill']),
    panel('The sun went down. Her legs sank in the mud.', ['sun', 'mud']),
    panel('Enyi lifted a lamp and looked. She saw a white spot.', ['elephant', 'lamp']),
    panel('It was the duck! Enyi pulled her out and took her to the pond.', ['duck', 'water']),
  ],
  target_words: 'duck hill lost sun mud lamp',
  why: 'Why did Enyi need a lamp?',
  nouns: 'duck hill sun legs mud enyi lamp spot pond',
  verbs: 'ran was went sank lifted looked saw pulled took',
  story_id: 'asb-19767-monkey-and-the-drought',
  traps: { clusters: ['spot', 'past'] },
  quiz_bank: [
    quiz.sound('u'),
    quiz.sound('l'),
    quiz.picture('u', artPairScene('cat', 'umbrella'), 'umbrella', 'cat'),
    quiz.picture('l', artPairScene('leaf', 'pot'), 'leaf', 'pot'),
    quiz.blend('duck'),
    quiz.blend('sun'),
    quiz.blend('leg'),
    quiz.blend('lost', { coda: true }),
    quiz.segment('lid'),
    quiz.blend('nut', { transfer: true }),
    quiz.blend('plum', { transfer: true }),
    quiz.story(
      'SYNTAX_PAST_TENSE',
      'pulled',
      'Last night Enyi ___ the duck out of the mud. (pulls / pulled)',
      'Say together: “Last night Enyi pulled the duck out of the mud.” Listen for the ending: it happened last night.',
    ),
    quiz.sound('g', 'G3W1'),
    quiz.sound('o', 'G3W1'),
    quiz.blend('pot', { from: 'G3W1' }),
    quiz.segment('pond', { from: 'G3W1', coda: true }),
    quiz.sound('m', 'G2W3'),
    quiz.sound('h', 'G2W2'),
  ],
  closing: {
    en: 'You kept looking until you found each sound. Well done!',
    igbo: 'Unu emeela nke ọma!',
  },
});
