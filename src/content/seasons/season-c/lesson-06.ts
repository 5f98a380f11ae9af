/*
 * Holds the lesson about cloth, beads and a shared bell as plain data and turns it into a finished
 * lesson through seasonLesson. The story, the stations, the game and the books each stand in their
 * own section, and the scripts in screens lead the adults through them from the first greeting to
 * the folded book. It differs from a lesson built on sounds alone, because trickyWords brings in
 * two words that are learned by sight. Buddy reading runs through the ADV focus, the card steps
 * and P3 to P5, so a change to “pause, prompt, praise” touches all of these places.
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
import { SEASON_C_RED_ALERTS } from './red-alerts.ts';

/**
 * Kept in a const so that seasonLesson and the B2 station cannot drift apart on which entry they
 * use. The entry goes to soundPairs whole, and this module never looks inside it; its shape is a
 * matter between red-alerts.ts and the two functions that receive it. Here soundPairs comes after
 * the button words, and the P4 script keeps that order: the ten words are read first, then “mash
 * or mat” is played. The script names that pair itself, so a new pair in the entry must be written
 * into the sentence by hand.
 */
const RED_ALERT = SEASON_C_RED_ALERTS.L06;

export const LESSON_06 = seasonLesson('sc', RED_ALERT, {
  theme: { en: 'Bright Cloth & Beads', ig: 'Akwa na Mgbịrịgba' },
  focus: {
    B1: 'Add l, f and b: now all 18 sounds of groups 1 to 3. Read bell, leg and flag.',
    B2: 'Read words with sh and th, and the first two tricky words: I and the.',
    INT: 'Card #C06: the ends -nd, -st, -ft and -mp; first one-minute reading; a mind map and two sentences.',
    ADV: 'Card #C06: become a reading buddy: pause, prompt, praise. Review the word colours.',
  },
  story: {
    title: 'A Bell for Obi',
    completion: { page: 2, word: 'dish' },
    pages: [
      {
        text: 'Nkechi and Obi put on bright new cloth for the dance.',
        picture: picturePlaceholder(
          'ph-sc06-cloth',
          'A girl with beads and a small boy without any show their bright new wrappers.',
        ),
        glosses: igbo('cloth'),
      },
      {
        text: 'Nkechi has beads. But for Obi there are none left in the dish.',
        picture: picturePlaceholder('ph-sc06-dish', 'One wide, empty dish with a patterned rim.'),
        glosses: igbo('dish'),
      },
      {
        text: 'So Nkechi ties her own little bell round his leg. Ting, ting!',
        picture: picturePlaceholder(
          'ph-sc06-bell',
          'One shining bell with a clapper and a loop of string.',
        ),
      },
      {
        text: 'The whole town dances, and everybody follows the sound of Obi’s bell.',
        picture: picturePlaceholder(
          'ph-sc06-dance',
          'The boy dances in front with the bell on his leg; the girl and a man dance behind him.',
        ),
      },
    ],
  },
  questions: {
    moral: 'Everybody belongs',
    tiers: {
      LITERAL: { question: 'What does Nkechi tie round Obi’s leg?', answer: 'Her own little bell' },
      SEQUENCE: {
        question: 'What happens after Obi finds no beads?',
        listen_for:
          'Nkechi ties her bell on his leg, and at the dance everybody follows it. Ask: “What did they put on first?”',
      },
      INFERENCE: {
        question: 'How does Obi feel when he looks into the dish?',
        listen_for:
          'Sad and left out: the others have beads, and he has none. Ask: “How do we know that Nkechi sees it?”',
      },
      MORAL: {
        question: 'Somebody does not have what all the others have. What can you do?',
        listen_for:
          'Share or lend, find something else, never laugh, take them along. Ask for ideas, and let nobody be named.',
      },
    },
  },
  stations: {
    B1: [
      wordChain('b|e|ll f|e|ll f|i|ll b|i|ll b|i|g'),
      soundButtons('b|e|ll l|e|g f|a|n b|a|g f|i|t l|i|d b|e|l|t f|l|a|g c|l|a|p'),
      dictation('b|e|ll l|e|g f|a|n f|l|a|g'),
    ],
    B2: [
      wordChain('d|i|sh d|a|sh s|a|sh c|a|sh c|a|t'),
      soundButtons(
        'd|i|sh s|a|sh sh|o|p sh|e|ll f|r|e|sh c|l|o|th th|i|ck th|a|n|k w|i|th th|i|s',
        'dish',
      ),
      soundPairs(RED_ALERT),
      trickyWords('I the'),
      sentences(
        'I get a long, long cloth at a shop.',
        'I spin and spin in that cloth.',
        'Then I am stuck in it. Help!',
        'Dad tugs the end. Swish! I spin back!',
      ),
    ],
    INT: {
      card_id: '#C06',
      steps: ['Read for one minute. Then draw the feast mind map and write two sentences.'],
    },
    ADV: { card_id: '#C06', steps: ['Practise with your partner: pause, prompt, praise.'] },
  },
  game: {
    B1: ['bell', 'leg', 'fan', 'bag', 'fit', 'lid', 'belt', 'flag', 'clap'],
    B2: ['dish', 'sash', 'shop', 'shell', 'cloth', 'thick', 'thank', 'with', 'this'],
    INT_ADV: ['band', 'hand', 'stand', 'best', 'feast', 'gift', 'lift', 'lamp', 'stamp'],
  },
  books: {
    // On page 6 only the bell shows above the long grass; page 7 shows who wears it.
    B1: {
      title: 'Ada’s Bell',
      warmup: ['nut', 'pot', 'bell', 'leg'],
      pages: [
        'A bell on a belt',
        'bell · belt · leg · lift · fast',
        'Ada has a bell on a red belt.',
        'Ada hops and spins. It slips off!',
        'Ada hunts in a bag. Ada lifts a lid.',
        'Clink, clink! A bell runs past, fast!',
        'It has legs! Hen has Ada’s belt on.',
        'Is a bell in Ada’s bag? Has Hen got it?',
      ],
    },
    B2: {
      title: 'Sheep’s Red Cloth',
      warmup: ['box', 'yam', 'cloth', 'shop'],
      pages: [
        'A cloth for Sheep',
        'cloth · thin · this · rush · sheep',
        'I hang a fresh red cloth on a tree.',
        'Swish! The storm lifts that thin cloth off.',
        'I rush and dash, but it lands on Sheep.',
        'Sheep spins with it. Then Sheep jumps.',
        'I think Sheep looks best in this cloth!',
        'Did the cloth land on Sheep? Did I get it back?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Show the sound cards one by one, say each with its action, and let the class copy you and thread it like a bead on a string in the air. Give the silent signal first. Rock a sleeping baby for sh. At the end everybody puts on the necklace. When a bead falls, say its sound again together.',
        'Each card is a bead: sound, action, thread it.',
      ],
      A2: [
        'Thread beside the youngest, say the sounds they know with them, and do the actions for the others. When a child is silent, let that child hold the end of your string.',
        'With the youngest: say the sounds they know, do every action.',
      ],
      A3: [
        'Lay out the bags of bottle caps, the one-minute reading records for the Intermediate table, and the Pause, Prompt, Praise bookmarks (titled “Reading buddy”) and black, pink, red and blue pencils for the Advanced table. Seat late children beside a friend.',
        'Caps; reading records for Intermediate; bookmarks and four colours of pencil for Advanced.',
      ],
      ALL: 'Say the sound, do its action and thread it.',
    },
    P2: {
      A1: [
        'Read “A Bell for Obi” one page at a time, and stop before the end of page 2 so that the children can say “dish”. Then ask: “What can Nkechi do?” and take three ideas before you turn the page. Tap “cloth” to show the Igbo. On page 4 everybody stamps and says “Ting, ting!” When ideas are slow, ask: “What else makes a dancer fine?”',
        'Page 2: they say “dish”. Ask: “What can Nkechi do?”',
      ],
      A2: [
        'Point to the cloth, the dish and the bell with the youngest, and let them tie a bell round their own leg on page 3. When somebody gets lost, whisper: “Is the dish full or empty?” (Empty.)',
        'Point to cloth, dish and bell. Tie a bell on page 3.',
      ],
      A3: [
        'Ask the older readers in a whisper which word on page 3 shows that Nkechi gives something up. It is “own”: now she has no bell herself.',
        'Older readers: which word shows that Nkechi gives something up?',
      ],
      ALL: 'Tie on your bell. Stamp: ting, ting!',
    },
    P3: {
      A1: [
        'Teach F1 l, f and b with the sound pages, let them blend, tap and build two words for each, and clap at the end: they now know 18 sounds. Lift a lamp for l, fan your face for f, pop your fists open for b. When fig turns into “figu”, close your hand on the last sound.',
        'New l, f, b: blend, tap, build. Clap for 18 sounds!',
      ],
      A2: [
        'Draw a string with {chalk} on the floor of the offline corner, say the sounds sh and th for F2, and let them lay the caps of dish, shop, thick and cloth on it like beads. Sh and th have one big cap each. When somebody takes s and h apart, rock the baby and show the one cap.',
        'Offline: caps on a string for dish, shop, thick, cloth.',
      ],
      A3: [
        'Time the first minute of reading at the Intermediate table, where partners count the words read correctly; halfway through, let the Book Circle play stuck readers at the Advanced table, so that the buddies pause, prompt and praise. Say “Ready, go” and “Stop, mark the last word”. Nobody compares numbers. When a buddy helps too soon, count slowly on your fingers together.',
        'Intermediate: the first minute. Halfway: Advanced practise on stuck readers.',
      ],
      B1: 'Blend the words. Then build them.',
      B2: 'Lay one bead for each sound.',
      INT: 'Read for one minute. Your partner counts the words.',
      ADV: 'Pause, prompt, praise: wait before you help.',
    },
    P4: {
      A1: [
        'Warm F2 up with the quick cards, teach sh and the two th, and read on from the chain to the child in the long cloth. Rock a baby for sh; show the tongue for th once, soft and then with a buzz, and go on. Build three words, read ten more words and play mash or mat; when mash turns into “mashi”, let the sh fade out slowly. Look at “I” and “the”; “de” for “the” is right too. Read about the cloth and ask: “How does the child get out?” (Dad pulls the end of the cloth.)',
        'New sh, th. Mash or mat? I, the. Read about the cloth.',
      ],
      A2: [
        'Build bell with F1 in the offline corner and change one cap at a time: fell, fill, fit, bit, bat. Everybody says “Ting!” when the new cap lands, then reads the word. When b and d get mixed up, pop your fists open for b and nod for d.',
        'Offline: bell, fell, fill, fit, bit, bat. One cap each time.',
      ],
      A3: [
        'Hear each Advanced pair as reader and buddy and name one thing that the buddy did well; halfway through, help the Intermediate table fill the feast map and write two sentences. When a branch of the map is empty, say: “Shut your eyes. The pots are open. What do you smell?”',
        'Advanced: hear the buddies. Halfway: Intermediate, the feast map.',
      ],
      B2: 'Read the two tricky words. Then read about the cloth.',
      B1: 'Change one cap and read the new word.',
      INT: 'Draw your feast map. Write two sentences.',
      ADV: 'Show A3 how you wait, help and praise.',
    },
    P5: {
      A1: [
        'Start the new reading buddies, watch until every pair takes turns, and then check the first children on the new phone list in the quiet corner. In a check do not help: after three seconds point to the next word. When the list is empty, ask a reader of “Ada’s Bell” before page 7: “How can a bell run?” (Hen wears it.)',
        'Watch the buddies take turns. Then the first children on the list.',
      ],
      A2: [
        'Check the rest of the children on the phone list in the second corner, or hear “Sheep’s Red Cloth” when nobody is listed. Say no result aloud. Ask the readers: “How did Sheep get the cloth?” (The storm blew it off the tree.)',
        'The rest of the list, or hear “Sheep’s Red Cloth”.',
      ],
      A3: [
        'Seat each Advanced child beside a younger reader, walk round, and call the swap halfway through. When a buddy helps too soon, point to the bookmark and smile. See that no child is left without a partner.',
        'One Advanced child to each younger reader. Call the swap.',
      ],
      ALL: 'One reads, one helps. Swap when we call.',
      ADV: 'Be a reading buddy: pause, prompt, praise.',
    },
    P6: {
      A1: [
        'Spin the bingo board on the big screen, let each group read the word beside its shape, and press “We read it” to tick the square. At three ticks in a line the whole class calls “Bingo!” and dances for five beats. When a group is stuck, blend its word with them.',
        'Spin. Each group reads its word. Tick the square.',
      ],
      A2: [
        'Point to the word beside the circle and the square, and give those groups its first sound when they are stuck. Let t or d for th pass.',
        'Circle and square: point to their word, give the first sound.',
      ],
      A3: [
        'Help the triangle and diamond groups to read their word to its very end: nd, st, ft or mp. After “Bingo!” ask one of them for a sentence about the dance with one of the words.',
        'Triangle and diamond: say both last sounds.',
      ],
      ALL: 'Find your shape and read its word with your group.',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen with the class, edge on edge, as neatly as a festival cloth. Go on when every sheet is up. Read the take-home line together.',
        'Five steps on the screen, edge on edge like cloth.',
      ],
      A2: [
        'Bring {scissors}, give “Ada’s Bell” to the circle group and “Sheep’s Red Cloth” to the square group, and at step 4 cut each sheet to the dot. When a child cannot write the whole name, the first letter is enough.',
        'Hand out both books. Cut to the dot. Help with names.',
      ],
      A3: [
        'Help the older children fold and write their names, and collect the reading records face down. Keep the records safe: the children need them again in two weeks.',
        'Help with folding and names. Reading records into the bag, face down.',
      ],
      ALL: 'Fold your book neatly and write your name on it.',
    },
  },
});
