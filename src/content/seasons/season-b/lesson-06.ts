/*
 * Builds one complete lesson as a single value while the module loads: plain texts and word lists
 * pass through small helper calls, and the resulting object goes to seasonLesson together with one
 * red-alert entry. The parts depend on each other through repeated words, not through references.
 * Instructions on the screens quote the story, the station words and the two little books, so a
 * word changed in one place has to be changed by hand in the others. Levels are keyed B1, B2, INT
 * and ADV, but the game joins the last two under INT_ADV.
 */
import { picturePlaceholder } from '../../../rules/course/lesson/lesson-builders.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import {
  dictation,
  sentences,
  soundButtons,
  soundPairs,
  trickyWords,
  wordChain,
} from '../station-tools.ts';
import { SEASON_B_RED_ALERTS } from './red-alerts.ts';

/**
 * Two places below take this entry, the second argument of seasonLesson and soundPairs in the B2
 * station, so both work from one source and cannot drift apart. The key has to follow the lesson:
 * in a copy of this module that kept L06, both uses would take the wrong entry together, and
 * nothing here compares it with the theme or with card #B06. The constant must stay above the
 * export, because the argument object is evaluated as soon as the module loads, and reading a
 * const before its line has run throws a ReferenceError.
 */
const RED_ALERT = SEASON_B_RED_ALERTS.L06;

/**
 * In sound strings a space parts words and a bar parts sounds: sh|e|ll has three sounds, so P3 can
 * say that fish, shell, thin and moth need three caps each. Every chain step changes one sound, as
 * in fish, dish, wish, with, win. Pages count from 1: completion.page 4 is the fourth story text,
 * which ends in “home”, and the question before page 7 in P5 means the seventh string of “Is It a
 * Log?”, where the ram is named. Page 2 must keep “waits” three times, because P2 asks for it. A1
 * to A3 pair a full instruction with a short cue.
 */
export const LESSON_06 = seasonLesson('sb', RED_ALERT, {
  theme: { en: 'Fishing in the Brook', ig: 'Igbu Azụ n’iyi' },
  focus: {
    B1: 'Add l, f and b: now all 18 sounds of groups 1 to 3. Read log, fog and bug.',
    B2: 'Read words with sh and th, and the first two tricky words: I and the.',
    INT: 'Card #B06: the ends -nd, -st and -mp; first one-minute reading; a mind map and two sentences.',
    ADV: 'Card #B06: become a reading buddy: pause, prompt, praise. Review the word colours.',
  },
  story: {
    title: 'One Fish Is Enough',
    completion: { page: 4, word: 'home' },
    pages: [
      {
        text: 'White fog lies on the brook when Obi and Papa come to fish.',
        picture: picturePlaceholder(
          'ph-sb06-fog',
          'Thick white fog lies over a brook and half hides a boy and the trees.',
        ),
        glosses: igbo('brook'),
      },
      {
        text: 'Obi sits on a log with his rod and waits, and waits, and waits.',
        picture: picturePlaceholder(
          'ph-sb06-log',
          'A boy sits on a log beside his father and holds a fishing rod over the water.',
        ),
      },
      {
        text: 'Tug! Up comes one big fish. It is enough for the whole family.',
        picture: picturePlaceholder(
          'ph-sb06-fish',
          'One big fish, seen from the side, leaps out of the water.',
        ),
        glosses: igbo('fish'),
      },
      {
        text: '“The small ones can stay and grow,” says Obi, and they go home.',
        picture: picturePlaceholder(
          'ph-sb06-home',
          'The boy carries the big fish home beside his father and waves back at the brook.',
        ),
      },
    ],
  },
  questions: {
    moral: 'Take only what we need',
    tiers: {
      LITERAL: {
        question: 'Where does Obi sit while he waits for a fish?',
        answer: 'He sits on a log',
      },
      SEQUENCE: {
        question: 'What happens after Obi has waited for a long time?',
        listen_for:
          'He feels a tug, one big fish comes up, and they go home. Ask: “What did they see when they came to the brook?”',
      },
      INFERENCE: {
        question: 'Why does Obi stop after only one fish?',
        listen_for:
          'It feeds the whole family, and the small fish can grow. Ask: “What will he find in the brook next year?”',
      },
      MORAL: {
        question: 'When is it good to take less than you could take?',
        listen_for:
          'Food from one pot, water at the tap, fruit from a tree: others need some too. Ask: “Who comes after you?”',
      },
    },
  },
  stations: {
    B1: [
      wordChain('l|o|g f|o|g f|i|g b|i|g b|a|g'),
      soundButtons('f|o|g l|o|g f|i|n b|u|g f|e|ll f|l|i|p f|l|a|t b|e|n|d'),
      dictation('b|i|g l|i|p f|u|n b|e|ll'),
    ],
    B2: [
      wordChain('f|i|sh d|i|sh w|i|sh w|i|th w|i|n'),
      soundButtons('f|i|sh sh|e|ll sh|or|t r|u|sh th|i|n t|ee|th m|o|th th|a|t th|e|n', 'fish'),
      soundPairs(RED_ALERT),
      trickyWords('I the'),
      sentences(
        'I sit on a log with a thin rod.',
        'Then a fish jumps up. Splash!',
        'That fish has long, long teeth!',
        'I let the fish keep that rod.',
      ),
    ],
    INT: {
      card_id: '#B06',
      steps: ['Read for one minute. Then draw the stream mind map and write two sentences.'],
    },
    ADV: { card_id: '#B06', steps: ['Practise with your partner: pause, prompt, praise.'] },
  },
  game: {
    B1: ['fog', 'log', 'fin', 'bug', 'bell', 'flip', 'leg', 'big', 'fun'],
    B2: ['fish', 'shell', 'wish', 'rush', 'this', 'that', 'thin', 'teeth', 'moth'],
    INT_ADV: ['pond', 'sand', 'bend', 'mist', 'nest', 'fast', 'jump', 'damp', 'lamp'],
  },
  books: {
    // Until the last page the sleeping ram is only a dark shape in the fog.
    B1: {
      title: 'Is It a Log?',
      warmup: ['mud', 'rock', 'fog', 'log'],
      pages: [
        'A log in a fog',
        'fog · log · big · flop · bump',
        'Obi is at a pond in a big fog.',
        'Bump! Is it a log? Obi sits on it.',
        'It has legs. It has a soft back!',
        'It gets up! Obi slips off. Flop!',
        'It is not a log. It is a black ram!',
        'Is it a log? Did Obi slip off?',
      ],
    },
    B2: {
      title: 'Three Fish',
      warmup: ['yam', 'box', 'fish', 'thin'],
      pages: [
        'Fish for the dish',
        'fish · dish · three · thin · this',
        'I get three fish in a net.',
        'This fish is thin. Swim off, fish!',
        'That fish is short. Swim off, fish!',
        'This big, fat fish is for the dish.',
        'Then it flips. Splash! I get yam for lunch.',
        'Did I get three fish? Is a fish on the dish?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Fish for the sound cards with the class: everybody throws a line, you show the card, and all pull it in with its sound and action. Give the silent signal first, for fish hate noise. Rock a sleeping baby for sh. When a sound slips off the hook, throw again and say it together.',
        'Throw the line, show the card: pull in its sound and action.',
      ],
      A2: [
        'Fish beside the youngest, say the sounds they know with them, and do the actions for the others. When a child is silent, hold one rod together.',
        'Fish with the youngest. Say the sounds they know.',
      ],
      A3: [
        'Lay out the bags of bottle caps, the one-minute reading records for the Intermediate table, the Pause, Prompt, Praise bookmarks (titled “Reading buddy”) and {a paper badge that you made for each Advanced child}. Write “Reading buddy” on the badges. Seat late children beside a friend.',
        'Lay out caps, reading records for Intermediate, bookmarks and paper badges for Advanced.',
      ],
      ALL: 'Catch the sound: say it and do its action.',
    },
    P2: {
      A1: [
        'Read “One Fish Is Enough” one page at a time, wait a long moment after each “waits”, and stop before the end of page 4 so that they can say “home”. Tap “fish” to show the Igbo. After page 3 ask: “Should Obi catch more?” and hear both sides. When nobody speaks, ask: “How many can his family eat?”',
        'Wait long on page 2. Page 4: they say “home”.',
      ],
      A2: [
        'Hold a rod with the youngest, very still, and point to the fog, the log and the fish. On “Tug!” everybody pulls. When somebody pulls too soon, whisper: “Not yet.”',
        'Hold the rod still. Pull on “Tug!”',
      ],
      A3: [
        'Ask the older readers in a whisper to find the word that comes three times on one page, and to think why. It is “waits”: it makes the waiting long.',
        'Older readers: which word comes three times, and why?',
      ],
      ALL: 'Wait with Obi. Pull when the fish tugs!',
    },
    P3: {
      A1: [
        'Go through the sound pages of l, f and b with F1: a story, an action, and two words to blend, tap and build for each sound. Lift a lamp for l, fan your face for f, pop your fists open for b. Leave out the mouth card for l and r until the club lead approves it. When fig turns into “figu”, close your hand on the last sound.',
        'New l, f, b: blend, tap and build two words for each.',
      ],
      A2: [
        'Draw a brook with {chalk} on the floor of the offline corner, lay the caps in it, and let F2 take only the caps they need for fish, shell, thin and moth. Say: “How many sounds? Take that many and no more.” Each word has three. When somebody takes s and h apart, show the one big cap for sh.',
        'Offline: take only the caps for fish, shell, thin, moth.',
      ],
      A3: [
        'Time the first minute of reading at the Intermediate table, where partners count the words read correctly; halfway through, let the Book Circle play stuck readers at the Advanced table, and check with them that each buddy waits five seconds before helping. Say “Ready, go” and “Stop, mark the last word”. Nobody compares numbers. When a buddy helps too soon, show five fingers and take them down slowly.',
        'Intermediate: the first minute. Halfway: Book Circle plays stuck; buddies wait five seconds.',
      ],
      B1: 'Blend the words. Then build them.',
      B2: 'Take only the caps that your word needs.',
      INT: 'Read for one minute. Your partner counts the words.',
      ADV: 'Pause, prompt, praise: wait before you help.',
    },
    P4: {
      A1: [
        'Teach F2 sh and the two th between the quick cards and the chain, then go on step by step to the fish with long teeth. Rock a baby for sh; show the tongue for th once, soft and then with a buzz. Build three words, read nine more words and play rush or rug; when rush turns into “rushi”, whisper it. Look at I and the. When a child reads “de” for “the”, read on: the word is right. Read about the fish and ask: “Why does it get the rod?” (The child is afraid of its teeth.)',
        'New sh, th. Rush or rug? I, the. Read about the teeth.',
      ],
      A2: [
        'Lay out log with F1 in the offline corner, hide it in the fog under {a cloth}, change one cap, and let them read the new word. Go from log to leg, beg, bed, fed and red. When they guess, lift the cloth slowly, one cap at a time, and let them say each sound.',
        'Offline: change a cap under the cloth. Log, leg, beg, bed, fed, red.',
      ],
      A3: [
        'Let each Advanced child say the pledge of the bookmark, “I pause, I prompt, I praise”, and hand over a buddy badge; halfway through, help the Intermediate table fill the stream map and write two sentences. Shake each buddy’s hand. When a branch of the map is empty, say: “Shut your eyes. Your feet are in the stream. What do you feel?”',
        'Advanced: pledge and badge. Halfway: Intermediate, the stream map.',
      ],
      B2: 'Read I and the. Then read about the fish.',
      B1: 'Look under the cloth and read the new word.',
      INT: 'Draw your stream map. Write two sentences.',
      ADV: 'Say the buddy pledge and get your badge.',
    },
    P5: {
      A1: [
        'Start the new reading buddies, watch until every pair takes turns, and then check the first children on the new phone list in the quiet corner. In a check do not help: after three seconds point to the next word. When the list is empty, ask a reader of “Is It a Log?” before page 7: “What is it?” (A ram.)',
        'Watch the buddies take turns. Then the first children on the list.',
      ],
      A2: [
        'Check the rest of the children on the phone list in the second corner, or hear “Three Fish” when nobody is listed. Say no result aloud. Ask the readers: “How many fish are left for lunch?” (None.)',
        'The rest of the list, or hear “Three Fish”.',
      ],
      A3: [
        'Seat each Advanced child beside a younger reader, walk round, and call the swap halfway through. When a buddy helps too soon, point to the badge and smile. Tell each buddy quietly one thing that was good.',
        'One Advanced child to each younger reader. Call the swap.',
      ],
      ALL: 'One reads, one helps. Swap when we call.',
      ADV: 'Be a reading buddy: pause, prompt, praise.',
    },
    P6: {
      A1: [
        'Spin the bingo board on the big screen, let each group read the word beside its shape, and press “We read it” to tick the square. Each tick is a fish in the basket. At three ticks in a line the whole class calls “Bingo!” When a group is stuck, blend its word with them.',
        'Spin. Each group reads its word. Tick the square.',
      ],
      A2: [
        'Point to the word beside the circle and the square, and give those groups its first sound when they are stuck. Let t or d for th pass.',
        'Circle and square: point to their word, give the first sound.',
      ],
      A3: [
        'Help the triangle and diamond groups to read their word to its very end: nd, st or mp. After “Bingo!” ask one of them for a sentence about the stream with one of the words.',
        'Triangle and diamond: say both last sounds.',
      ],
      ALL: 'Find your shape and read its word with your group.',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen with the class, then let every child write their name on the little book. Say at the last step: “Push the ends in. Look, a fish opens its mouth!” Read the take-home line together.',
        'Five steps on the screen. Then names on the books.',
      ],
      A2: [
        'Bring {scissors}, give “Is It a Log?” to the circle group and “Three Fish” to the square group, and at step 4 cut each sheet to the dot. When a child cannot write the whole name, the first letter is enough.',
        'Hand out both books. Cut to the dot. Help with names.',
      ],
      A3: [
        'Help the older children fold and write their names, and collect the reading records face down. Keep the records dry: the children need them again in two weeks.',
        'Help with folding and names. Reading records into the bag, face down.',
      ],
      ALL: 'Fold your book and write your name on it.',
    },
  },
});
