/*
 * Builds a lesson around the sounds ng and v, told through a van that gets stuck and a song that
 * gets it moving. The song text drills v with the engine and ng with the bell, and the same two
 * sounds open the quiz. After the new items the quiz turns back to older lessons, nearest first: z
 * and w from the week before, then two sounds from further back.
 */
import { artPairScene } from '../../../rules/course/games/clip-art/clip-art.ts';
import { quizItemBuilder } from '../../../rules/lessons/records/quiz-items.ts';
import { actionSong, lessonRecord, panel } from '../record-builders.ts';

/**
 * Shares its id with the record below, so both have to change together if the lesson is ever
 * renamed.
 */
const quiz = quizItemBuilder('G5W2');

/**
 * The why question is answered by the second caption, where the van sticks in the mud, so that
 * panel must stay ahead of the pushing. `west` is credited to G5W1 for its w, although that lesson
 * does not contain the word: `from` need not point to a place where the word itself occurs. `vest`
 * and `west` both end in st and both carry `coda`.
 */
export const G5W2 = lessonRecord('G5W2', {
  title: "Emeka's Green Van",
  host: 'MASCOT_DEZ',
  warmup: {
    contrast_pack_ids: ['fan-van', 'ten-tent'],
    mouth_theatre: [
      {
        say: 'Ng, ng, as in ring.',
        tip: 'Lift the back of your tongue and hum through your nose. Add no g.',
      },
      {
        say: 'Vvv, like a van.',
        tip: 'Rest your top teeth on your bottom lip and switch your voice on.',
      },
    ],
  },
  song: actionSong('The Green Van', [
    ['Start the van, vvv, vvv!', 'Hold the wheel with both hands.'],
    ['Off we go along, along.', 'Turn a big wheel.'],
    ['Ring the bell, ng, ng, ng!', 'Pull the rope of a big bell.'],
    ['Sing a driving song!', 'Sway from side to side.'],
    ['Stuck in the mud, so push, push, push!', 'Push with both hands.'],
    ['Bring your friends along.', 'Wave your friends over.'],
    ['V, a, n, there goes the van.', 'Tap your arm for each sound.'],
    ['All together, we are strong!', 'Show your strong arms.'],
  ]),
  panels: [
    panel('Emeka has a green van. He brings drums for the king.', ['drums', 'king']),
    panel('Vvv, vvv! The van gets stuck in the mud. The wheels just spin.', ['mud']),
    panel('Ada and Obi come along. They sing a song and push together.', ['song', 'hands']),
    panel('Out jumps the van! The drums reach the king, and everybody dances.', ['drums', 'dance']),
  ],
  target_words: 'van king sing song',
  why: 'Why do Ada and Obi push the van?',
  nouns: 'emeka van drums king mud wheels ada obi song',
  verbs: 'has brings gets spin come sing push jumps reach dances',
  quiz_bank: [
    quiz.sound('ng'),
    quiz.sound('v'),
    quiz.picture('v', artPairScene('tree', 'van'), 'van', 'tree'),
    quiz.blend('van'),
    quiz.blend('ring'),
    quiz.segment('song'),
    quiz.segment('vest', { coda: true }),
    quiz.blend('hang', { transfer: true }),
    quiz.blend('vent', { transfer: true }),
    quiz.blend('bang', { transfer: true }),
    quiz.story(
      'SYNTAX_GENDER_PRONOUN',
      'he',
      'Mr Emeka has a van. ___ drives it to the king. (He / She)',
      'Say together: “Mr Emeka has a van. He drives it to the king.” Say he for a man.',
    ),
    quiz.sound('z', 'G5W1'),
    quiz.sound('w', 'G5W1'),
    quiz.blend('zip', { from: 'G5W1' }),
    quiz.segment('west', { from: 'G5W1', coda: true }),
    quiz.sound('ee', 'G4W3'),
    quiz.sound('ai', 'G4W1'),
  ],
  closing: { en: 'You can read van, ring and song. Well done!', igbo: 'Unu emeela nke ọma!' },
});
