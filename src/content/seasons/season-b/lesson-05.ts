/*
 * Describes a lesson on farm work and mud as plain data and exports what seasonLesson returns for
 * it. Each new sound runs through several parts: focus names it, stations practises it, game calls
 * it up again and the books put it into a story. The x of B2, for example, is announced with box,
 * split as b|o|x, s|i|x and f|i|x, played with box, six and fix, and read again in “The Long Yam”.
 * To change a sound or a key word, follow it through all of these and then through screens, where
 * the adults’ instructions name the same words.
 */
import { picturePlaceholder } from '../../../rules/course/lesson/lesson-builders.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import {
  dictation,
  sentences,
  sentencesWithButtons,
  soundButtons,
  soundPairs,
  wordChain,
} from '../station-tools.ts';
import { SEASON_B_RED_ALERTS } from './red-alerts.ts';

/**
 * Takes the L05 entry once for both seasonLesson and soundPairs. The lesson number is also written
 * by hand elsewhere: in the export name, in the picture ids that begin with ph-sb05-, and as #B05
 * in two focus lines, both card_id fields and the P3 text for A3. None of these is derived from
 * another, so a lesson made on this pattern needs each one changed. The pair tax or tack in the P4
 * text is typed by hand too; it sets ck against x, the same contrast as the last step of the B2
 * chain, s|i|ck to s|i|x.
 */
const RED_ALERT = SEASON_B_RED_ALERTS.L05;

/**
 * The story is a riddle, so the page 1 picture has to keep Ugo barefoot: the title and the last
 * page speak of boots, and P2 points back to his feet on page 1 to show that they are mud. In the
 * stations x is one part although it says two sounds, so b|o|x has three parts, in line with the
 * single cap in P3. The INT_ADV words fall into three families, three with ay, two with oy and
 * three with ea; P6 asks for the family, and a word outside them would have no answer. Braces, as
 * in {scissors}, are ordinary characters in these quoted strings.
 */
export const LESSON_05 = seasonLesson('sb', RED_ALERT, {
  theme: { en: 'Mud on the Farm Path', ig: 'Apịtị n’ụzọ Ugbo' },
  focus: {
    B1: 'Read words with g, o and u, such as dig, pot and mud, and two short sentences.',
    B2: 'Read words with y, x and ch: yam, box, chop. The x says two quick sounds.',
    INT: 'Card #B05: ay, oy and ea on the family wall; ten tricky words.',
    ADV: 'Card #B05: adjectives in blue; make a plain sentence longer. Because, want, saw.',
  },
  story: {
    title: 'Ugo’s New Boots',
    completion: { page: 1, word: 'mud' },
    pages: [
      {
        text: 'Ugo and Papa walk to the farm. The path is full of mud.',
        picture: picturePlaceholder(
          'ph-sb05-path',
          'A barefoot boy and his father with a hoe walk along a muddy path between yam heaps.',
        ),
        glosses: igbo('farm', 'mud'),
      },
      {
        text: 'They dig all morning and fill a big box with yams.',
        picture: picturePlaceholder(
          'ph-sb05-box',
          'The father digs while the boy lays a yam into a big wooden box.',
        ),
        glosses: igbo('box'),
      },
      {
        text: 'Down comes the rain! Quickly they carry the box into the hut.',
        picture: picturePlaceholder(
          'ph-sb05-hut',
          'One round farm hut with a thatched roof and an open door, in light rain.',
        ),
        glosses: igbo('hut'),
      },
      {
        text: '“Thank you, Ugo,” smiles Papa. “And look, you have new brown boots!”',
        picture: picturePlaceholder(
          'ph-sb05-smile',
          'The smiling father points at the boy’s bare legs, which are covered with mud up to the knees like boots.',
        ),
      },
    ],
  },
  questions: {
    moral: 'Thanks for farm work',
    tiers: {
      LITERAL: { question: 'What do Ugo and Papa put in the big box?', answer: 'A lot of yams' },
      SEQUENCE: {
        question: 'What happens to the box before it is in the hut?',
        listen_for:
          'They dig, they fill it with yams, the rain comes, and they carry it in. Ask: “What does Papa say after that?”',
        igbo_hint: igbo('box', 'hut'),
      },
      INFERENCE: {
        question: 'What are Ugo’s new brown boots really?',
        listen_for:
          'They are mud on his legs, from the path and the digging. Ask: “How do you know? Who could have bought them?”',
      },
      MORAL: {
        question: 'Who works so that you can eat? How can you say thank you?',
        listen_for:
          'A farmer, a trader, whoever cooks: say it, help to carry, waste no food. Ask: “Whom will you thank today?”',
      },
    },
  },
  stations: {
    B1: [
      wordChain('m|u|d m|u|g d|u|g d|i|g p|i|g'),
      soundButtons('m|u|d h|u|t d|u|g g|o|t p|o|t r|o|ck t|u|g d|r|u|m'),
      dictation('h|u|t d|o|g c|u|p m|o|p'),
      sentencesWithButtons('Pig is in mud.', 'Mud is on Pig!'),
    ],
    B2: [
      wordChain('ch|o|p ch|i|p ch|i|ck s|i|ck s|i|x'),
      soundPairs(RED_ALERT),
      soundButtons('y|a|m y|e|s y|e|ll b|o|x s|i|x f|i|x ch|o|p ch|i|ck m|u|ch'),
      sentences(
        'Dad packs six yams in a box.',
        'Ugo lifts it. It is too much!',
        'Crack! Ugo yells, “Can Dad fix it?”',
        'Yes, Dad can. But lunch is next!',
      ),
    ],
    INT: {
      card_id: '#B05',
      steps: [
        'Build the family wall with A3: ay, oy, ea.',
        'Read the ten tricky words to each other. Then check the back.',
      ],
    },
    ADV: {
      card_id: '#B05',
      steps: [
        'Underline the adjectives in blue and do their action.',
        'Make the plain sentences longer and read them to A3.',
      ],
    },
  },
  game: {
    B1: ['mud', 'hut', 'dog', 'pot', 'cup', 'dig', 'sun', 'mop'],
    B2: ['yam', 'yes', 'box', 'six', 'fix', 'chop', 'chick', 'chin'],
    INT_ADV: ['clay', 'day', 'spray', 'boy', 'joy', 'stream', 'leaf', 'bean'],
  },
  books: {
    // On the last page Pig is back in the same mud, and happy.
    B1: {
      title: 'Stuck in the Mud',
      warmup: ['hen', 'drip', 'mud', 'tug'],
      pages: [
        'Pig is stuck',
        'mud · pig · tug · dog · stuck',
        'Pig is stuck in mud.',
        'Ugo tugs and tugs.',
        'Dog tugs Ugo. Ugo tugs Pig.',
        'Pop! Pig is up. Ugo and Dog sit in mud.',
        'Pig grins and hops in. Pig is stuck!',
        'Did Dog tug? Is Pig sad in mud?',
      ],
    },
    B2: {
      title: 'The Long Yam',
      warmup: ['van', 'wood', 'yam', 'chop'],
      pages: [
        'A yam and a box',
        'yam · box · six · chop · lunch',
        'Chika digs up a long, long yam.',
        'It can not fit in a box.',
        'Dad chops it. Chop, chop! Six bits!',
        'Yes! Six bits fit in Chika’s box.',
        'Munch, munch! Goat has yam for lunch.',
        'Did Dad chop it? Did Chika get lunch?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Show each sound card, say its sound with the action, and let the class copy you and then pull one foot out of the mud. Give the silent signal first. For x cross your arms and say it fast: “ks, box”. When a sound gets stuck, say it again together, short and clean.',
        'Each card: sound, action, then pull one foot out of the mud.',
      ],
      A2: [
        'Stand with the youngest and do each action so big that they can copy it. Breathe on your glasses for h. When a child is lost, take both hands and do the next action together.',
        'Stand with the youngest. Do each action big.',
      ],
      A3: [
        'Put a bag of bottle caps on each mat and BLUE pencils on the Advanced table, and seat late children beside a friend. Lay a sack at the door when feet are muddy.',
        'Caps on the mats. BLUE pencils for Advanced. Seat late children.',
      ],
      ALL: 'Say the sound, do its action, pull your foot out!',
    },
    P2: {
      A1: [
        'Read “Ugo’s New Boots” one page at a time, and stop before the end of page 1 so that the children can say “mud”. Tap “box” or “hut” to show the Igbo. Let everybody dig on page 2 and carry on page 3. After page 4 ask: “Where did Ugo get his boots?” (They are mud.) When nobody knows, point to his feet on page 1.',
        'Page 1: they say “mud”. Ask: “Where did Ugo get his boots?”',
      ],
      A2: [
        'Sit with the youngest, point to the path, the box and the hut, and dig and carry with them. When they get too loud, whisper: “The box is heavy. Put it down slowly.”',
        'Point to path, box and hut. Dig and carry with them.',
      ],
      A3: [
        'Ask the older readers in a whisper to find three words that tell what a thing is like. They show a finger each for big, new and brown.',
        'Older readers find three describing words: big, new, brown.',
      ],
      ALL: 'Dig with Ugo. What are his boots made of?',
    },
    P3: {
      A1: [
        'Go through the sound pages of g, o and u with F1, let them blend, tap and build pig, dog, mug and the other words, then read the two sentences about Pig. Feel your throat for g, make a round mouth for o, drop your shoulders for u. Ask: “Which words have changed places?” (Pig and mud.) When mud turns into “mudu”, nod once on the d and stop.',
        'New g, o, u: blend, tap, build. Read about Pig.',
      ],
      A2: [
        'Bury the caps y, x and ch under {a cloth} in the offline corner, let F2 dig one up, and build a word with it: yam, box or chop. The next diggers build yes, six and chin. One cap holds the two quick sounds of x. When somebody is stuck, say the word slowly and touch a place for each sound.',
        'Offline: dig up y, x or ch. Build yam, box, chop.',
      ],
      A3: [
        'Sort the words of card #B05 into ay, oy and ea with the Intermediate table; halfway through, find the adjectives with the Advanced table; the readers of {the Book Circle’s chapter book} go on with it, then help F1. Ask: “Where does clean live?” (With ea.) When an adjective hides, ask: “What is the path like?”',
        'Intermediate: ay, oy, ea. Halfway: Advanced, adjectives. Book Circle: chapter, then F1.',
      ],
      B1: 'Blend the words. Then read about Pig.',
      B2: 'Dig up a cap and build a word with it.',
      INT: 'Find the family of each word: ay, oy or ea.',
      ADV: 'Underline the adjectives in blue and do their action.',
    },
    P4: {
      A1: [
        'Flash the quick cards, teach F2 y, x and ch with their caps, and work along the screen from the chain to the story of the six yams. Punch the air for y, cross your arms for x, chop okra for ch. Build three words, play tax or tack and blend the nine words. When fix turns into “fikis”, say k and s as fast as one clap. Read about the yams with and without the buttons. Ask: “Why does the box crack?” (It is too heavy, and Ugo drops it.)',
        'New y, x, ch. Tax or tack? Read about the box twice.',
      ],
      A2: [
        'Write mud, hut, pot and dig with F1 in the offline corner, first with bottle caps and then with a finger in a tray of sand or on the floor. Say the word, let them lay the caps, then write and read it. When a sound is missing, say the word again and stretch the one that got lost.',
        'Offline: build mud, hut, pot, dig. Write them with a finger.',
      ],
      A3: [
        'Hear each Advanced pair read the plain sentences that it made longer; halfway through, hear the ten tricky words at the Intermediate table. Say: “Now I can see that goat! Which word did it?” When a tricky word is hard, say it, let them read it, and come back to it last.',
        'Advanced: hear the longer sentences. Halfway: Intermediate, ten tricky words.',
      ],
      B2: 'Read about the box. Then read it without buttons.',
      B1: 'Build the word, then write it with your finger.',
      INT: 'Read the ten tricky words to your partner.',
      ADV: 'Read your long sentence. Can A3 see the picture?',
    },
    P5: {
      A1: [
        'Check the last children on your phone list one at a time in a quiet corner, or hear “Stuck in the Mud” when the list is empty. Do not help: after three seconds point to the next word. Thank each child in the same way and say no result aloud.',
        'The last children on the list. No list: hear the buddies.',
      ],
      A2: [
        'Check the rest of the listed children in the second quiet corner, or hear “The Long Yam” when nobody is left. Seat the child with the back to the room. Ask the readers of the book: “Who eats the yam?” (Goat.)',
        'The rest of the list, or hear “The Long Yam”.',
      ],
      A3: [
        'Walk between the pairs, count to three when a reader stops, give only the first sound, and call the swap halfway through. Praise what you heard: “You read box to the very end!”',
        'Walk, wait, give the first sound. Call the swap halfway through.',
      ],
      ALL: 'One reads, one points. Swap when we call.',
    },
    P6: {
      A1: [
        'Show a card, let each group whisper the word beside its shape, and on “Spin!” let everybody turn round once and say it aloud. Then press “We read it”. Turn more slowly with each card: the mud is getting deeper. When two groups mix up their words, point to their shapes and spin again.',
        'Whisper your word. “Spin!” Turn once and say it aloud.',
      ],
      A2: [
        'Turn with the circle and square groups, and whisper the first sound when their word is hard. Keep the youngest away from walls and benches.',
        'Circle and square: whisper the first sound, then turn with them.',
      ],
      A3: [
        'Turn with the triangle and diamond groups, and ask for the family of their word: ay, oy or ea. When a group is always first, let it turn on one foot.',
        'Triangle and diamond: say the word and its family.',
      ],
      ALL: 'Whisper your word, turn once and say it!',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen with the class, and go on when every sheet is up in the air. Begin with: “Wipe your hands. No mud on our books!” Read the take-home line together.',
        'Clean hands. Five steps on the screen: fold, press, sheets up.',
      ],
      A2: [
        'Bring {scissors}, give “Stuck in the Mud” to the circle group and “The Long Yam” to the square group, and at step 4 cut each sheet to the dot. When a book is upside down, find page 1 together.',
        'Hand out both books. Scissors: cut each sheet to the dot.',
      ],
      A3: [
        'Help the older children fold now, and after class meet the other adults for ten minutes on how the first month of these stories went. Ask: “What worked? Who needs more help?” Talk about children only when they and their families have gone.',
        'Help with folding. After class: ten minutes on the first month.',
      ],
      ALL: 'Wipe your hands, then fold your book.',
    },
  },
});
