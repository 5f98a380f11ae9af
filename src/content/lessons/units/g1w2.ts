/*
 * Supplies the week in which children read their first words, with t and i as the sounds its own
 * questions ask for. The bank moves from those sounds to words, then to a story question, and ends
 * with three items from the week before. `lessonRecord` adds the phonics steps, which have to
 * teach the words that the bank treats as known.
 */
import { artPairScene } from '../../../rules/course/games/clip-art/clip-art.ts';
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel } from '../record-builders.ts';

/**
 * It stands for G1W2 as the source of an item. The last three calls pass `G1W1` instead, because s
 * and a were new there and would fail the test as new sounds of this week.
 */
const quiz = quizItemBuilder('G1W2');

/**
 * `sits` and `its` are marked as transfer, so neither may be in this lesson's own blend or segment
 * lists. The eight nouns are the fewest that the test allows: drop one and another has to come
 * from the panels. `story_id` must be the id of a bundled story.
 */
export const G1W2 = lessonRecord('G1W2', {
  title: 'Room on the Mat',
  host: 'MASCOT_UGO',
  warmup: {
    contrast_pack_ids: ['seat-sit'],
    mouth_theatre: [
      {
        say: 'T, t, t, short and sharp.',
        tip: 'Tap your tongue behind your top teeth. Add no uh.',
      },
      {
        say: 'I, i, i, as in sit.',
        tip: 'Open your mouth a little. Keep it short: sit, not seat.',
      },
      { say: 'Sss, i, t: sit!', tip: 'Say the sounds slowly, then closer and closer together.' },
    ],
  },
  song: actionSong('Come and Sit', [
    ['Tap, tap, tap, t, t, t!', 'Tap one finger on your palm.'],
    ['Who is that at the door?', 'Knock in the air.'],
    ['Just one friend, i, i, i!', 'Hold up one finger.'],
    ['Is there room for one more?', 'Look along the mat.'],
    ['Shift, shift, shift along the mat.', 'Take three small steps to the side.'],
    ['S, i, t, come and sit!', 'Tap your arm for each sound, then bend your knees.'],
    ['Shift, shift, shift back again.', 'Take three small steps back to your place.'],
    ['S, a, t, and there we sat!', 'Tap your arm for each sound, then clap.'],
  ]),
  panels: [
    panel('Ada sat on a mat in the house. Obi sat on it too.', ['mat']),
    panel('The cat came and sat. The dog came and sat.', ['cat', 'dog']),
    panel('Dez asked, “Can I sit?” But the mat was full!', ['tortoise', 'mat']),
    panel('“Shift, shift!” said Ada. They all shifted, and Dez sat with his friends.', ['friends']),
  ],
  target_words: 'sat it sit',
  why: 'Why did Ada tell everybody to shift?',
  nouns: 'ada mat house obi cat dog dez friends',
  verbs: 'sat came asked can sit was shift said shifted',
  story_id: 'asb-23465-alake-loves-visitors',
  quiz_bank: [
    quiz.sound('t'),
    quiz.sound('i'),
    quiz.picture('t', artPairScene('fish', 'tap'), 'tap', 'fish'),
    quiz.blend('sat'),
    quiz.blend('sit'),
    quiz.segment('it'),
    quiz.blend('sits', { transfer: true }),
    quiz.blend('its', { transfer: true }),
    quiz.story(
      'SYNTAX_PAST_TENSE',
      'sat',
      'Yesterday Dez ___ on the mat. (sat / sits)',
      'Say together: “Yesterday Dez sat on the mat.” It happened yesterday, so sits becomes sat.',
    ),
    quiz.sound('s', 'G1W1'),
    quiz.sound('a', 'G1W1'),
    quiz.picture('s', artPairScene('star', 'drum'), 'star', 'drum', 'G1W1'),
  ],
  closing: { en: 'You read your first words today. Well done!', igbo: 'Ọ dị mma!' },
});
