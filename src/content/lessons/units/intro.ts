/*
 * Builds the opening lesson, which introduces the characters and the club before any letter sound
 * is taught. The warm-up only loosens mouth and tongue, and the song and the story present the
 * four animals one after another. The quiz can therefore ask nothing about sounds or spelling: it
 * holds spoken sentence items alone, on pronouns, plurals, past tense and articles. Their
 * sentences reuse the same children and animals, so listeners already know whom each one is about.
 */
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel } from '../record-builders.ts';

/**
 * No item here names another lesson, since there is nothing earlier to review.
 */
const quiz = quizItemBuilder('INTRO');

/**
 * The order of the panels carries the answer to the why question: the fourth asks where Dez is,
 * and only the fifth brings him, so the story cannot begin sooner. Each story item takes a rule,
 * the answer, a sentence with a gap and the two choices in brackets, then the line to say
 * together. The answer must be one of the two choices. Its place changes, so position gives no
 * hint: `she` stands second in (He / She), `her` first in (her / his). The pronoun items need a
 * sentence or name that settles the gender, as Ada does for `she`.
 */
export const INTRO = lessonRecord('INTRO', {
  title: 'Meet the Four Friends',
  host: 'MASCOT_ENYI',
  warmup: {
    contrast_pack_ids: [],
    mouth_theatre: [
      {
        say: 'Open wide: aaah! Now close: mmm.',
        tip: 'Drop your chin slowly, then press your lips together and hum.',
      },
      {
        say: 'Smile: eee! Make a ring: ooo!',
        tip: 'Pull your lips wide, then push them forward. Do it three times.',
      },
      {
        say: 'Show your tongue. Now hide it!',
        tip: 'Put the tip between your teeth, then behind your top teeth.',
      },
    ],
  },
  song: actionSong('Hello, Friends', [
    ['Hello, hello, we are here to read!', 'Wave to the left, then to the right.'],
    ['Ugo the eagle flies up high.', 'Flap your arms like wings.'],
    ['Odum the lion gives a roar.', 'Show your claws and roar.'],
    ['Enyi the elephant stamps along.', 'Stamp your feet and swing one arm.'],
    ['Dez the tortoise takes his time.', 'Walk very slowly on the spot.'],
    ['We can listen, we can look.', 'Touch your ears, then point to your eyes.'],
    ['We can open up a book.', 'Open your hands like a book.'],
    ['Hello, friends, come read with me!', 'Wave to a friend and clap.'],
  ]),
  panels: [
    panel('Ada and Obi come to the club. Four friends wait for them.', ['friends']),
    panel('Ugo the eagle flies high. He listens to every sound.', ['eagle', 'ears']),
    panel('Odum the lion roars. He loves a good song.', ['lion', 'song']),
    panel('Enyi the elephant brings a book. But where is Dez?', ['elephant', 'book']),
    panel('Here comes Dez the tortoise! Now the story can begin.', ['tortoise', 'friends']),
  ],
  target_words: '',
  why: 'Why do the friends not begin the story at once?',
  nouns:
    'ada obi club friends ugo eagle sound odum lion song enyi elephant book dez tortoise story',
  verbs: 'come wait flies listens roars loves brings is comes can begin',
  story_id: 'asb-15092-my-first-day-in-school',
  quiz_bank: [
    quiz.story(
      'SYNTAX_GENDER_PRONOUN',
      'she',
      'This is Ada. ___ likes books. (He / She)',
      'Say together: “This is Ada. She likes books.” Say she for a girl.',
    ),
    quiz.story(
      'SYNTAX_GENDER_PRONOUN',
      'he',
      'This is Obi. ___ likes songs. (He / She)',
      'Say together: “This is Obi. He likes songs.” Say he for a boy.',
    ),
    quiz.story(
      'SYNTAX_GENDER_PRONOUN',
      'her',
      'Ada opens ___ own book. (her / his)',
      'Say together: “Ada opens her own book.” Say her for a girl.',
    ),
    quiz.story(
      'SYNTAX_PLURAL_S',
      'friends',
      'We meet four ___. (friend / friends)',
      'Say together: “We meet four friends.” Listen for the ending: more than one.',
    ),
    quiz.story(
      'SYNTAX_PLURAL_S',
      'wings',
      'Ugo has two ___. (wings / wing)',
      'Say together: “Ugo has two wings.” Listen for the ending: more than one.',
    ),
    quiz.story(
      'SYNTAX_PAST_TENSE',
      'walked',
      'Yesterday Dez ___ to the club. (walks / walked)',
      'Say together: “Yesterday Dez walked to the club.” Listen for the ending: it happened yesterday.',
    ),
    quiz.story(
      'SYNTAX_PAST_TENSE',
      'played',
      'Last week we ___ a game. (played / play)',
      'Say together: “Last week we played a game.” Listen for the ending: it happened last week.',
    ),
    quiz.story(
      'SYNTAX_ARTICLE',
      'an',
      'Enyi is ___ elephant. (a / an)',
      'Say together: “Enyi is an elephant.” Say an before a vowel sound.',
    ),
    quiz.story(
      'SYNTAX_ARTICLE',
      'a',
      'Odum is ___ lion. (a / an)',
      'Say together: “Odum is a lion.” Say an only before a vowel sound.',
    ),
  ],
  closing: { en: 'You listened so well today. Welcome to our club!', igbo: 'Nnọọnụ!' },
});
