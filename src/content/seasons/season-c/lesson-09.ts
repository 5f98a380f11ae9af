/*
 * Puts one reading lesson together as plain data when the module loads and hands it to
 * seasonLesson, whose result is exported. The story, word work, game cards and two little books
 * are written once, and the texts under screens then send the class through them: P2 reads the
 * story, P3 and P4 work at the stations, P5 reads the books in pairs and P7 folds them. Those
 * texts name titles, words and counts as ordinary strings, so nothing links them to the data they
 * describe. The groups keyed B1 and B2 are called F1 and F2 in the longer instructions.
 */
import { picturePlaceholder } from '../../../rules/course/lesson/lesson-builders.ts';
import { ARM_TAP_WORDS } from '../arm-tap-words.ts';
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
import { SEASON_C_RED_ALERTS } from './red-alerts.ts';

/**
 * Looked up once because two places need the same entry: seasonLesson takes it for the whole
 * lesson, and soundPairs takes it for the B2 station. Reading it twice under different keys would
 * let the pairs drift away from the rest of the lesson. The line has to stay above LESSON_09,
 * since that object is built while the module loads and a const read before its own line throws a
 * ReferenceError. The key L09 goes together with STATION_STEPS.L09 and card #C09 further down; a
 * lesson copied from this one needs all of them changed at once.
 */
const RED_ALERT = SEASON_C_RED_ALERTS.L09;

/**
 * Change words here together with the screens that quote them. Bars split a word into sounds and
 * spaces split words: g|oa|t has four letters but three parts, hence the three taps in P3. Each
 * step of a chain swaps one part, as in raid to road, ai for oa. Completion pages count from 1,
 * because page 2 is the one that ends in “stew”. The four words for trickyWords are also called
 * out in P1 and counted in P4. P6 gives the INT_ADV cards three voices by position, so their order
 * matters. Braces such as {scissors} are literal text, not substitution.
 */
export const LESSON_09 = seasonLesson('sc', RED_ALERT, {
  theme: { en: 'Grandma’s Harvest Stew', ig: 'Ofe Owuwe Ihe Ubi' },
  focus: {
    B1: 'Step into group 4: ai, j and oa. Two letters can make one sound: grain, loaf.',
    B2: 'Learn of, review all 13 tricky words and read phrases in one breath.',
    INT: 'Card #C09: the y at the end of hungry and fry; mend a story with silly words.',
    ADV: 'Card #C09: soft c and soft g; close the book and tell it in 90 seconds.',
  },
  story: {
    title: 'Many Hands, One Stew',
    completion: { page: 2, word: 'stew' },
    pages: [
      {
        text: 'Early in the morning Grandma puts her big pot on the fire.',
        picture: picturePlaceholder(
          'ph-sc09-morning',
          'At sunrise a grandmother sets a big pot on a fire; a cock crows on the fence.',
        ),
      },
      {
        text: 'Obi sniffs and sniffs. “Only you can cook such a good stew!”',
        picture: picturePlaceholder(
          'ph-sc09-stew',
          'A small boy with muddy hands sniffs the steam of the stew while the grandmother stirs.',
        ),
      },
      {
        text: '“Not only me,” says Grandma. “Many hands dug, picked and carried this food.”',
        picture: picturePlaceholder(
          'ph-sc09-hands',
          'Three pairs of hands hold out a yam, red peppers and a fish.',
        ),
      },
      {
        text: '“Bless all those hands,” she says. “And Obi, go and wash yours!”',
        picture: picturePlaceholder(
          'ph-sc09-blessing',
          'The grandmother lifts one hand over the pot and points to a bucket; the boy looks at his muddy hands.',
        ),
        glosses: igbo('hands'),
      },
    ],
  },
  questions: {
    moral: 'Thanks for every hand',
    tiers: {
      LITERAL: {
        question: 'What does Grandma cook in her big pot?',
        answer: 'She cooks a good stew',
      },
      SEQUENCE: {
        question: 'What does Grandma do after Obi praises her stew?',
        listen_for:
          'She tells him of the many hands, blesses them, and sends him to wash. Ask: “What did she do early in the morning?”',
      },
      INFERENCE: {
        question: 'Why does Grandma say, “Not only me”?',
        listen_for:
          'Farmers, traders and carriers worked before she could cook. Ask: “Whose hands brought the pepper? And the firewood?”',
      },
      MORAL: {
        question: 'Whose work helped you today, although you did not see them?',
        listen_for:
          'Whoever grew the food, sewed the clothes, swept this room, made the book. Ask: “How could you thank one of them?”',
      },
    },
  },
  stations: {
    B1: [
      wordChain('p|ai|d r|ai|d r|oa|d l|oa|d l|oa|f'),
      soundButtons('r|ai|n p|ai|l g|r|ai|n j|a|m j|u|g j|o|b g|oa|t l|oa|f r|oa|s|t'),
      armTaps(ARM_TAP_WORDS.goat, ARM_TAP_WORDS.jam, ARM_TAP_WORDS.jug, ARM_TAP_WORDS.rain),
      dictation('j|u|g l|oa|f p|ai|l'),
    ],
    B2: [
      wordChain('r|a|n r|ai|n r|ai|d r|oa|d r|o|d r|o|ck'),
      trickyWords('to do was of'),
      soundPairs(RED_ALERT),
      sentences(
        'Ngozi had a big pot of beef in red oil.',
        'Dog sat next to it and did not look.',
        'He did not sniff. He was such a good dog!',
        'But his chin was red, and the pot had not much in it.',
      ),
    ],
    INT: { card_id: '#C09', steps: STATION_STEPS.L09.INT },
    ADV: { card_id: '#C09', steps: STATION_STEPS.L09.ADV },
  },
  game: {
    B1: ['a loaf and jam', 'a goat in the rain', 'grain in a pail'],
    B2: ['a pot of beef', 'such a good dog', 'a lot to do'],
    INT_ADV: [
      'Grandma puts her big pot on the fire.',
      'Only you can cook such a good stew!',
      'Many hands dug, picked and carried this food.',
    ],
  },
  books: {
    B1: {
      title: 'Hen Has a Loaf',
      warmup: ['hen', 'mop', 'loaf', 'jam'],
      pages: [
        'Hen Has a Loaf',
        'ai j oa · grain jug loaf soap',
        'Hen picks grain. “Help me, Goat!” Goat naps.',
        'Hen fills a jug and a pail. “Help me!” Goat naps.',
        'At last Hen has a hot loaf and jam.',
        'Goat jumps up. “I can help!”',
        'Hen hands him a mop and soap. “A job, Goat!”',
        'Did Goat pick grain? Did he get a job?',
      ],
    },
    B2: {
      title: 'A Pot of Supper',
      warmup: ['farm', 'boil', 'fish', 'supper'],
      pages: [
        'A Pot of Supper',
        'pot · yam · oil · supper',
        'Chidi had a pot, but not a bit of food.',
        'Ada got him a yam from her farm.',
        'Obi got him a fish and a cup of oil.',
        'Chidi let it boil. It was a good supper!',
        '“I did it all!” sang Chidi. Ada and Obi took the pot.',
        'Did Ada bring a yam? Did Chidi do it all?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Let everybody stir a big pot twice, then show a card for the class to say and throw in: first the sounds with their actions, then the words to, do, was and of. Say “Stir, stir, look!” At “of” tell them that the f says v. When a card is missed, stir once more and say it together.',
        '“Stir, stir, look!” The sounds, then to, do, was, of.',
      ],
      A2: [
        'Do the new actions with the youngest: wave big and slow for ai, and row a boat for oa. At the word cards let them listen and copy. When a child misses an action, do it once more together.',
        'New actions with the youngest: wave for ai, row for oa.',
      ],
      A3: [
        'Put the big caps ai and oa into the F1 bags, lay all bags on the mats, and seat late children beside a friend. Show them: “Two letters on one cap. One sound.”',
        'Big caps ai and oa into the F1 bags. Bags on the mats.',
      ],
      ALL: 'Stir, stir, and say the card.',
    },
    P2: {
      A1: [
        'Read “Many Hands, One Stew” twice: the first time the children listen and say “stew” at the end of page 2, the second time they read Obi’s words with you in one breath. Tap “hands” to show the Igbo. Ask: “What goes into a stew at your home, and who brings it?” When nobody begins, name the pepper seller yourself.',
        'First time: they say “stew”. Second time: Obi’s words in one breath.',
      ],
      A2: [
        'Point to the pot, the steam and the hands with the youngest, and let them dig, pick and carry on page 3. On page 4 everybody looks at their own hands and rubs them clean.',
        'Point to pot, steam, hands. Dig, pick, carry, wash.',
      ],
      A3: [
        'Ask the older readers in a whisper to find the three things that the many hands did. They show a finger each for dug, picked and carried.',
        'Older readers find three verbs: dug, picked, carried.',
      ],
      ALL: 'First listen. Then say Obi’s words in one breath.',
    },
    P3: {
      A1: [
        'Teach F1 ai, j and oa with the sound pages, where they blend, tap and build two words for each. Wave big and slow for ai, jump for j, row for oa. Two letters can make one sound: goat has four letters and only three taps. When somebody says o and a one after the other, row and say “oa” together.',
        'New ai, j, oa: blend, tap, build. Goat has only three taps.',
      ],
      A2: [
        'Write the 13 tricky words on {scraps of paper}, stir them in {a bowl} in the offline corner, and let each child of F2 fish one out and read it: I, the, he, she, me, we, be, was, to, do, are, all, of. The next child says a short sentence with it. When a word is hard, say it, let the child say it, and stir it back in.',
        'Offline: stir the 13 tricky words. Fish one out and read it.',
      ],
      A3: [
        'Read hungry and fry on card #C09 with the Intermediate table and listen to the y; halfway through, sort soft and hard c and g with the Advanced table. In hungry, party and sticky the y says ee; in fry, try and dry it says ie. At the Advanced table ask: “Which letter comes after the c?” When they are not sure, let them try both sounds.',
        'Intermediate: hungry, fry. Halfway: Advanced, soft and hard c and g.',
      ],
      B1: 'Two letters, one sound: tap it down your arm.',
      B2: 'Fish out a tricky word and read it.',
      INT: 'Read the y words. Which sound do you hear?',
      ADV: 'Sort soft and hard. Then read about the pot of rice.',
    },
    P4: {
      A1: [
        'Start F2 on the quick cards and the chain, and finish with the story of the good dog: you read it first, then they do. In between they build three words, read the four tricky words and play goat or got. In the story each line gets one breath. Ask: “Was he a good dog?” (No: his red chin shows that he ate the beef.) When the reading gets choppy, take one phrase, “a big pot of beef”, and say it like one long word.',
        'Listen once. Then each line in one breath: “a big pot of beef”.',
      ],
      A2: [
        'Write I, the, he, she, me, we and be on seven {scraps of paper}, lay them out like plates in the offline corner, and let F1 put a bottle cap on the word that you call. Then a child calls, and you serve. When a child cannot find a word, say how it begins, then point to it and read it together.',
        'Offline: serve a cap to I, the, he, she, me, we, be.',
      ],
      A3: [
        'Hear each Advanced child tell The Giant Pot of Rice in 90 seconds with the card turned away; halfway through, mend the three silly words of card #C09 with the Intermediate table. Stop kindly at 90. The silly words are bananas, feet and pillow. When a teller is stuck, ask: “Who was there? What went wrong? How did it end?”',
        'Advanced: 90 seconds each. Halfway: Intermediate, three silly words.',
      ],
      B2: 'Listen first. Then read each line in one breath.',
      B1: 'Hear the word and put a cap on it.',
      INT: 'Which three words are silly? Mend them.',
      ADV: 'Close the book and tell it in 90 seconds.',
    },
    P5: {
      A1: [
        'Walk among the buddies, read “Hen Has a Loaf” with the youngest, and call the swap halfway through. Ask: “What does Goat want to help with?” (The eating.) When a reader stops, count to three, then give the first sound.',
        'Walk, read with the youngest, call the swap halfway through.',
      ],
      A2: [
        'Check the children who are still on your phone list in a quiet corner, so that this round is complete for the whole club, or help with the buddies when nobody is left. Do not help in a check: after three seconds point to the next word.',
        'The last checks of this round, or help with the buddies.',
      ],
      A3: [
        'Check the last children on your own phone list in the second corner, or hear “A Pot of Supper” when it is empty. Say no result aloud. Ask the readers: “What should Chidi have said?” (Thank you.)',
        'Second corner: your list. Empty? Hear “A Pot of Supper”.',
      ],
      ALL: 'Read a whole line in one breath. Then it is your buddy’s turn.',
    },
    P6: {
      A1: [
        'Read each line of the card aloud in one smooth breath, let the class copy your voice, and then let each group read its own line together. Be a sleepy cook for the first card, a hungry boy for the second and a proud grandmother for the third. Nobody wins and nobody loses. When a group breaks its line in two, stir one big circle in the air and read it with them.',
        'One breath: I read, you copy my voice. Then your own line.',
      ],
      A2: [
        'Read with the circle and square groups and stir one circle in the air for each line. When a word stops them, say the whole phrase and let them say it again.',
        'Circle and square: one circle, one phrase, one breath.',
      ],
      A3: [
        'Let the triangle and diamond groups read their sentence from the story in the voice that they heard, and then in one that they choose. Ask: “Who says this, and how do they feel?”',
        'Triangle and diamond: copy the voice, then choose your own.',
      ],
      ALL: 'Copy the voice. Read your line in one breath.',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen with the class, and go on only when every sheet is up. At the end ask: “Whose hands made this book?” Somebody wrote, printed and cut it, and the child folded it. Read the take-home line together in one breath.',
        'Five steps on the screen. “Whose hands made this book?”',
      ],
      A2: [
        'Bring {scissors}, give “Hen Has a Loaf” to the circle group and “A Pot of Supper” to the square group, and at step 4 cut each sheet to the dot. When a book springs open, press it on your knee together.',
        'Hand out both books. Scissors: cut each sheet to the dot.',
      ],
      A3: [
        'Help the older children fold and write their names, and let those who are ready put the caps back into the bags. Say at the door: “Read your book to the person who cooks tonight.”',
        'Help with folding. “Read to the person who cooks tonight.”',
      ],
      ALL: 'Fold, press and show. Your hands made a book!',
    },
  },
});
