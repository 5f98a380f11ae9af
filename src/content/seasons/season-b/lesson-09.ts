/*
 * Assembles the storm lesson once, when the module is imported, and exports what seasonLesson
 * returns. The beginners' stations are built from word strings through the station tools, while
 * INT and ADV take a card id plus shared steps looked up under L09, so editing those steps happens
 * outside this lesson. Story wording flows onwards into the questions, the last game list and the
 * spoken cues. In the screens, P3 and P4 give each of the four groups its own line because they
 * work apart there, whereas the other phases address the class with a single ALL line. Each A1, A2
 * and A3 entry pairs a full cue with a short one, and both must tell the same thing.
 */
import { armTapWord, picturePlaceholder } from '../../../rules/course/lesson/lesson-builders.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import { STATION_STEPS } from '../shared-texts.ts';
import {
  armTaps,
  dictation,
  sentences,
  soundButtons,
  soundPairs,
  trickyWords,
  wordChain,
} from '../station-tools.ts';
import { SEASON_B_RED_ALERTS } from './red-alerts.ts';

/**
 * The L09 entry feeds both the second argument of seasonLesson and soundPairs in the B2 station,
 * so the lesson and its pair practice share one source. When copying a lesson as a starting point,
 * change this key together with the two STATION_STEPS lookups, the card ids and the picture ids; a
 * leftover key would still load but bring in another lesson's material. The P4 cue mentions road
 * or rod as an example of the pairs, and that text is typed by hand, so compare it whenever the
 * entry changes.
 */
const RED_ALERT = SEASON_B_RED_ALERTS.L09;

/**
 * Sounds, not letters, are the unit: rain is split r, ai, n, giving the three taps the P3 cue
 * promises for four letters. The splits given to armTapWord must agree with the bar-separated
 * strings above them. Story pages may omit glosses, as page 3 does, and a tier has either a fixed
 * answer or listen_for guidance. The INT_ADV game lines are copied word for word from story pages
 * 2 and 3, since P6 asks for the voice heard there; rewording the story means rewording them. Each
 * game list has three lines, matching the three voices in P6: storm, rain, grandmother.
 */
export const LESSON_09 = seasonLesson('sb', RED_ALERT, {
  theme: { en: 'After the Storm', ig: 'Mgbe Oké Mmiri Gasịrị' },
  focus: {
    B1: 'Step into group 4: ai, j and oa. Two letters can make one sound: snail, road.',
    B2: 'Learn of, review all 13 tricky words and read phrases in one breath.',
    INT: 'Card #B09: the y at the end of rainy and sky; mend a story with silly words.',
    ADV: 'Card #B09: soft c and soft g; close the book and tell it in 90 seconds.',
  },
  story: {
    title: 'Two Brooms for Grandma',
    completion: { page: 1, word: 'mud' },
    pages: [
      {
        text: 'The storm is over, but the whole village is full of mud.',
        picture: picturePlaceholder(
          'ph-sb09-mud',
          'One big patch of thick brown mud with deep footprints in it.',
        ),
        glosses: igbo('mud'),
      },
      {
        text: 'Grandma cannot get out. The mud is right up to her door!',
        picture: picturePlaceholder(
          'ph-sb09-grandma',
          'A grandmother with a stick stands in her open door and looks down at deep mud.',
        ),
        glosses: igbo('door'),
      },
      {
        text: 'Ada and Chidi come with brooms. They sweep and sweep and sing.',
        picture: picturePlaceholder(
          'ph-sb09-sweep',
          'A girl and a boy sing and sweep a path through the mud to the door.',
        ),
      },
      {
        text: 'Grandma steps out and sees a rainbow. “Did you sweep the sky too?”',
        picture: picturePlaceholder(
          'ph-sb09-rainbow',
          'The grandmother points up at a rainbow; the two children lean on their brooms and laugh.',
        ),
        glosses: igbo('rainbow'),
      },
    ],
  },
  questions: {
    moral: 'Help your neighbour',
    tiers: {
      LITERAL: { question: 'What is at Grandma’s door?', answer: 'A lot of mud' },
      SEQUENCE: {
        question: 'What happens after Ada and Chidi come?',
        listen_for:
          'They sweep and sing, Grandma steps out, and she sees a rainbow. Ask: “What came before the mud?” (The storm)',
      },
      INFERENCE: {
        question: 'Why does Grandma ask, “Did you sweep the sky too?”',
        listen_for:
          'The sky is clean and bright again, like her path. It is a joke and a thank-you. Ask: “How does she feel?”',
      },
      MORAL: {
        question: 'Who near your home may need help after a storm?',
        listen_for:
          'Somebody old, ill or alone: sweep, fetch water, call an adult. Ask: “What must you leave alone?” (Fallen wires)',
      },
    },
  },
  stations: {
    B1: [
      wordChain('c|oa|t g|oa|t g|o|t g|e|t j|e|t'),
      soundButtons(
        'r|ai|n p|ai|l s|n|ai|l j|u|g j|u|m|p b|oa|t t|oa|d r|oa|d',
        'rain',
        'boat',
        'toad',
      ),
      armTaps(
        armTapWord(
          'rain',
          ['r', 'ai', 'n'],
          picturePlaceholder(
            'ph-sb09-rain',
            'Many thin, slanting drops of rain under a dark cloud.',
          ),
        ),
        armTapWord(
          'jug',
          ['j', 'u', 'g'],
          picturePlaceholder('ph-sb09-jug', 'A tall jug with a handle and a lip.'),
        ),
        armTapWord(
          'boat',
          ['b', 'oa', 't'],
          picturePlaceholder('ph-sb09-boat', 'A wooden boat with one paddle, seen from the side.'),
        ),
        armTapWord(
          'toad',
          ['t', 'oa', 'd'],
          picturePlaceholder('ph-sb09-toad', 'A fat brown toad with bumps on its back.'),
        ),
      ),
      dictation('j|a|m t|ai|l s|oa|p'),
    ],
    B2: [
      wordChain('r|ai|n r|a|n m|a|n m|ai|n m|oo|n s|oo|n s|u|n'),
      trickyWords('to do was of'),
      soundPairs(RED_ALERT),
      sentences(
        'The storm took the roof of Hen’s hut.',
        'It left a lot of sticks and mud.',
        'Hen had to look for a good bed.',
        'Then Hen went to sleep in Dad’s boot!',
      ),
    ],
    INT: { card_id: '#B09', steps: STATION_STEPS.L09.INT },
    ADV: { card_id: '#B09', steps: STATION_STEPS.L09.ADV },
  },
  game: {
    B1: ['a toad in a pail', 'rain on a boat', 'a jug and a mop'],
    B2: ['a lot of mud', 'the end of the storm', 'a broom to sweep with'],
    INT_ADV: [
      'The mud is right up to her door!',
      'Ada and Chidi come with brooms.',
      'They sweep and sweep and sing.',
    ],
  },
  books: {
    B1: {
      title: 'Snail Gets a Lift',
      warmup: ['snail', 'road', 'jug', 'float'],
      pages: [
        'Snail Gets a Lift',
        'ai j oa · snail jug road jump',
        'Snail is on a road in the rain.',
        'The road is a pond! Snail can not jump.',
        'Frog floats past in a jug. “Get in, Snail!”',
        'Frog and Snail sail fast, fast, fast!',
        'Snail groans. “Stop the jug! I am a snail!”',
        'Can Snail jump? Did Snail sail in a jug?',
      ],
    },
    // On the last page all the mud is on Chidi.
    B2: {
      title: 'A Lot of Mud',
      warmup: ['storm', 'broom', 'swept', 'yard'],
      pages: [
        'A Lot of Mud',
        'storm · broom · mud · yard',
        'The storm left a lot of mud in the yard.',
        'Chidi got a broom and swept it all up.',
        'Then Dog ran in, with mud on his feet.',
        'Dog shook his wet coat. Chidi swept and swept.',
        'At last the yard was spotless. But look at Chidi!',
        'Did Dog help Chidi? Was Chidi a mess?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Let everybody sweep twice with one arm, then show a card for the class to say: first the sounds with their actions, then the words to, do, was and of. Say “Sweep, sweep, look!” At “of” tell them that the f says v. When a card is still muddy, sweep once more and say it together.',
        '“Sweep, sweep, look!” The sounds, then to, do, was, of.',
      ],
      A2: [
        'Do the new actions with the youngest: wave big and slow for ai, and row a boat for oa. At the word cards let them listen and copy. When a child misses an action, do it once more together.',
        'New actions with the youngest: wave for ai, row for oa.',
      ],
      A3: [
        'Put the big caps ai and oa into the F1 bags, lay all bags on the mats, and seat late children beside a friend. Show them: “Two letters on one cap. One sound.”',
        'Big caps ai and oa into the F1 bags. Bags on the mats.',
      ],
      ALL: 'Sweep, sweep, and say the card.',
    },
    P2: {
      A1: [
        'Read “Two Brooms for Grandma” twice: the first time the children listen and say “mud” at the end of page 1, the second time your hand sweeps under each line so that the words run together. Tap “rainbow” to show the Igbo. Ask: “What song would you sing while you sweep?” When nobody begins, hum one yourself.',
        'First time: they say “mud”. Second time: sweep under the lines.',
      ],
      A2: [
        'Point to the mud, the door and the rainbow with the youngest, sweep with them on page 3, and draw the rainbow in the air on page 4. When somebody speaks of a storm at home, listen, and come back to it after the story.',
        'Point to mud, door, rainbow. Sweep on page 3.',
      ],
      A3: [
        'Ask the older readers to draw in the air with one finger how the voice goes during the second reading. Whisper: “Where does it go up?” (At Grandma’s question.)',
        'Older readers draw the voice in the air. Where does it rise?',
      ],
      ALL: 'First listen. Then sweep your hand along with the words.',
    },
    P3: {
      A1: [
        'Go through the sound pages of ai, j and oa with F1, where they blend six words, tap each one down the arm and build it. Wave big and slow for ai, jump for j, row for oa. Two letters can make one sound: rain has four letters and only three taps. When somebody says o and a one after the other, row and say “oa” together.',
        'New ai, j, oa: blend, tap, build. Rain has only three taps.',
      ],
      A2: [
        'Write the 13 tricky words on {scraps of paper}, scatter them like leaves after a storm, and let F2 pick up the one you call in the offline corner: I, the, he, she, me, we, be, was, to, do, are, all, of. Say each in a short sentence: “The storm was loud. Was.” When a child cannot find it, say how it begins. At the end each child reads their heap.',
        'Offline: scatter the 13 tricky words. Call one; they pick it up.',
      ],
      A3: [
        'Read rainy and sky on card #B09 with the Intermediate table and listen to the y; halfway through, sort soft and hard c and g with the Advanced table. In rainy, muddy and windy the y says ee; in sky, dry and fly it says ie. At the Advanced table ask: “Which letter comes after the c?” When they are not sure, let them try both sounds.',
        'Intermediate: rainy, sky. Halfway: Advanced, soft and hard c and g.',
      ],
      B1: 'Two letters, one sound: tap it down your arm.',
      B2: 'Hear the tricky word, find it, pick it up.',
      INT: 'Read the y words. Which sound do you hear?',
      ADV: 'Sort soft and hard. Then read about the bridge.',
    },
    P4: {
      A1: [
        'Do the quick cards, the chain and the other words with F2, then read them the story of Hen’s roof before they read it in waves. The other words are three to build, four tricky words and the pairs, such as road or rod. In the story let your voice go down at the end of each line. Then every hand follows a wavy line while they read. When the reading gets choppy, take one phrase, “a lot of sticks”, and say it like one long word.',
        'Listen once. Then read in waves: “a lot of sticks and mud”.',
      ],
      A2: [
        'Write I, the, he, she, me, we and be on seven {sheets of paper}, lay them as dry stones in the mud of the offline corner, and let F1 cross by reading each one they step on. Then change the order. When a child is stuck on a stone, say the word, and let the child say it and step on.',
        'Offline: cross the mud on I, the, he, she, me, we, be.',
      ],
      A3: [
        'Hear each Advanced child tell The Broken Bridge in 90 seconds with the card turned away; halfway through, mend the three silly words of card #B09 with the Intermediate table. Stop kindly at 90. The silly words are spoon, sings and fire. When a teller runs dry, ask: “Who was there? What went wrong? How did it end?”',
        'Advanced: 90 seconds each. Halfway: Intermediate, three silly words.',
      ],
      B2: 'Listen first. Then read in waves.',
      B1: 'Read the stone, then step on it.',
      INT: 'Which three words are silly? Mend them.',
      ADV: 'Close the book and tell it in 90 seconds.',
    },
    P5: {
      A1: [
        'Walk among the buddies, read “Snail Gets a Lift” with the youngest, and call the swap halfway through. Ask: “Why does Snail want to stop?” (It is too fast for a snail.) When a reader stops, count to three, then give the first sound.',
        'Walk, read with the youngest, call the swap halfway through.',
      ],
      A2: [
        'Check the children who are still on your phone list in a quiet corner, so that this round is complete, or help A1 with the buddies when nobody is left. Do not help in a check: after three seconds point to the next word.',
        'The last checks of this round, or help with the buddies.',
      ],
      A3: [
        'Check the last children on your own phone list in the second corner, or hear “A Lot of Mud” when it is empty. Say no result aloud. Ask the readers: “Where is the mud now?” (On Chidi.)',
        'Second corner: your list. Empty? Hear “A Lot of Mud”.',
      ],
      ALL: 'Read a whole line in one breath. Then it is your buddy’s turn.',
    },
    P6: {
      A1: [
        'Read each line of the card aloud in one smooth breath, let the class copy your voice, and then let each group read its own line together. Be the loud storm for the first card, the soft rain for the second and a glad grandmother for the third. Nobody wins and nobody loses. When a group breaks its line in two, draw a wave in the air and read it with them.',
        'One breath: I read, you copy my voice. Then your own line.',
      ],
      A2: [
        'Read with the circle and square groups and draw the wave with your hand. When a word stops them, say the whole phrase and let them say it again.',
        'Circle and square: draw the wave, say the whole phrase.',
      ],
      A3: [
        'Let the triangle and diamond groups read their sentence from the story in the voice that they heard, and then in one that they choose. Ask: “Does that voice fit what happens?”',
        'Triangle and diamond: copy the voice, then choose your own.',
      ],
      ALL: 'Copy the voice. Read your line in one breath.',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen with the class, and sweep each fold flat with the side of your hand. Go on only when every sheet is up. Read the take-home line together in one breath.',
        'Five steps on the screen. Sweep each fold flat.',
      ],
      A2: [
        'Bring {scissors}, give “Snail Gets a Lift” to the circle group and “A Lot of Mud” to the square group, and at step 4 cut each sheet to the dot. When a book springs open, press it on your knee together.',
        'Hand out both books. Scissors: cut each sheet to the dot.',
      ],
      A3: [
        'Help the older children fold and write their names, and let those who are ready put the caps back into the bags. Ask at the door: “Which neighbour could hear your book?”',
        'Help with folding. Early finishers tidy the caps.',
      ],
      ALL: 'Fold, sweep it flat, and show.',
    },
  },
});
