/*
 * Supplies the first week of letter sounds, in which the quiz asks for s and a. Helpers turn the
 * song, the panels and the quiz items into data, and `lessonRecord` joins them to the sounds and
 * phonics steps held for the same unit. The finished record is exported for the list of weekly
 * lessons.
 */
import { artPairScene } from '../../../rules/course/games/clip-art/clip-art.ts';
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel } from '../record-builders.ts';

/**
 * No call below names another unit, so the whole bank is judged by this lesson's own sounds. The
 * eight items have to come out as G1W1-q1 to G1W1-q8.
 */
const quiz = quizItemBuilder('G1W1');

/**
 * In `quiz.picture` the answer comes right after the scene and the wrong choice follows, whatever
 * the order inside the scene: `dog` stands before `ant` there, yet `ant` is the answer. Panels get
 * their pictures by place, g1w1-p1 to g1w1-p5, so moving a panel also changes its picture.
 */
export const G1W1 = lessonRecord('G1W1', {
  title: 'The Slow Tyre',
  host: 'MASCOT_UGO',
  warmup: {
    contrast_pack_ids: ['pin-pen-pan'],
    mouth_theatre: [
      {
        say: 'Sss, like a tyre losing air.',
        tip: 'Close your teeth lightly and let the air hiss out. Add no uh.',
      },
      {
        say: 'A, a, a, as in ant.',
        tip: 'Open your mouth wide, as if something surprised you.',
      },
    ],
  },
  song: actionSong('The Tyre Goes Sss', [
    ['Ada is riding her bike to school.', 'Hold the handles and march.'],
    ['The tyre goes sss, sss, sss!', 'Press your palms together slowly.'],
    ['Slower and slower and slower she goes.', 'March more and more slowly.'],
    ['The tyre goes sss, sss, sss!', 'Press your palms together slowly.'],
    ['Here comes an ant, a, a, a!', 'Open your mouth and both hands wide.'],
    ['The ant walks past, a, a, a!', 'Walk two fingers along your arm.'],
    ['Pump up the tyre, pump, pump, pump!', 'Push both fists down three times.'],
    ['Sss and a, and off we go!', 'Hold the handles and march fast.'],
  ]),
  panels: [
    panel('Ada rides her bike to school. The sun is hot.', ['sun', 'school']),
    panel('The bike rolls over a pin. Sss, goes the tyre!', ['bike']),
    panel('Now the bike is slow. An ant passes it! “A, a, a!” cries Ada.', ['ant']),
    panel('Dad pulls out the pin. He mends the tyre and pumps it.', ['father', 'bike']),
    panel('Ada rides fast again. This time she passes the ant!', ['ant', 'school']),
  ],
  target_words: '',
  why: 'Why can the ant pass Ada’s bike?',
  nouns: 'ada bike school sun pin tyre ant dad time',
  verbs: 'rides is rolls goes passes cries pulls mends pumps',
  quiz_bank: [
    quiz.sound('s'),
    quiz.sound('a'),
    quiz.picture('s', artPairScene('sun', 'ball'), 'sun', 'ball'),
    quiz.picture('a', artPairScene('dog', 'ant'), 'ant', 'dog'),
    quiz.picture('s', artPairScene('hen', 'snail'), 'snail', 'hen'),
    quiz.picture('a', artPairScene('apple', 'cup'), 'apple', 'cup'),
    quiz.story(
      'SYNTAX_GENDER_PRONOUN',
      'she',
      'Ada has a bike. ___ rides to school. (She / He)',
      'Say together: “Ada has a bike. She rides to school.” Say she for a girl.',
    ),
    quiz.story(
      'SYNTAX_ARTICLE',
      'an',
      'Ada sees ___ ant. (a / an)',
      'Say together: “Ada sees an ant.” Say an before a vowel sound.',
    ),
  ],
  closing: { en: 'You know two sounds now: s and a. Well done!', igbo: 'Ọ dị mma!' },
});
