/*
 * Assembles the sixth lesson of the season at module load: theme, story, questions, stations,
 * games, books and the scripts for seven phases, all passed to seasonLesson in one call. Arm tap
 * words come from two sources: bag, fan and lamp from the shared ARM_TAP_WORDS table, so a change
 * there shows here too, while log is built on the spot with its own picture id. In P3 adult A1
 * teaches B1 and A2 has B2 offline; in P4 they trade groups, and A3 visits INT and ADV in reverse
 * order. A change to one phase therefore has to keep the other in balance.
 */
import {
  armTapWord,
  courseLessonTheme,
  picturePlaceholder,
} from '../../../rules/course/lesson/lesson-builders.ts';
import { ARM_TAP_WORDS } from '../arm-tap-words.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import {
  armTaps,
  dictation,
  sentences,
  soundButtons,
  soundPairs,
  trickyWords,
  wordChain,
} from '../station-tools.ts';
import { SEASON_A_RED_ALERTS } from './red-alerts.ts';

/**
 * Feeds both the lesson call and the soundPairs step of B2, so the two cannot drift apart. It has
 * to stay above LESSON_06: the literal there is evaluated as soon as the module loads, and a const
 * read before its declaration throws a ReferenceError. P4 names “fish or fit” in its own text, in
 * the long and the short script of A1, and a new entry leaves both as they are.
 */
const RED_ALERT = SEASON_A_RED_ALERTS.L06;

export const LESSON_06 = seasonLesson('sa', RED_ALERT, {
  theme: courseLessonTheme('L06'),
  focus: {
    B1: 'Add l, f and b: now all 18 sounds of groups 1 to 3. Read bag, bell and frog.',
    B2: 'Read words with sh and th, and the first two tricky words: I and the.',
    INT: 'Card #6A: the ends -nd and -st, cl-; first one-minute reading; a market mind map.',
    ADV: 'Card #6A: become a reading buddy: pause, prompt, praise. Put, could, should.',
  },
  story: {
    title: 'The Wrong Blue Cloth',
    completion: { page: 4, word: 'bus' },
    pages: [
      {
        text: 'The market is full of people. Chika holds on to Mama’s blue cloth.',
        picture: picturePlaceholder(
          'ph-L06-story-1',
          'A small girl holds the blue wrapper of her mother in a crowded market.',
        ),
        glosses: igbo('market', 'cloth'),
      },
      {
        text: 'She looks at the fish, then at the yams. She looks up. Not Mama!',
        picture: picturePlaceholder(
          'ph-L06-story-2',
          'The girl looks up in surprise: the woman in the same blue cloth is a stranger.',
        ),
        glosses: igbo('fish', 'yams'),
      },
      {
        text: 'The woman smiles. Together they shout, “Mama Chika!” And Mama comes running.',
        picture: picturePlaceholder(
          'ph-L06-story-3',
          'The stranger and the girl call with their hands at their mouths; the mother runs towards them.',
        ),
      },
      {
        text: 'Now Mama wears a huge red hat. Chika can see it from the bus!',
        picture: picturePlaceholder(
          'ph-L06-story-4',
          'The girl looks out of a bus and points to an enormous red hat above the market crowd.',
        ),
        glosses: igbo('hat', 'bus'),
      },
    ],
  },
  questions: {
    moral: 'Stop and call for help',
    tiers: {
      LITERAL: { question: 'What does Chika hold on to?', answer: 'Mama’s blue cloth' },
      SEQUENCE: {
        question: 'What happens after Chika looks up?',
        listen_for:
          'She sees a stranger, they shout together, and Mama comes running. Ask: “What is new the next time?”',
        igbo_hint: igbo('cloth', 'hat'),
      },
      INFERENCE: {
        question: 'Why did Chika hold the wrong cloth?',
        listen_for:
          'Both cloths were blue, and she was looking at the fish and the yams. Ask: “When could that happen to you?”',
      },
      MORAL: {
        question: 'You cannot see your mother in the market. What do you do?',
        listen_for:
          'Stay where you are, call her name, ask a woman who sells there. Ask: “Do you know her whole name?”',
      },
    },
  },
  stations: {
    B1: [
      wordChain('b|a|g b|i|g b|i|t f|i|t f|a|t f|a|n'),
      soundButtons('b|a|g l|e|g b|e|ll f|i|ll f|r|o|g h|e|l|p b|l|a|ck', 'bag'),
      armTaps(
        ARM_TAP_WORDS.bag,
        ARM_TAP_WORDS.fan,
        ARM_TAP_WORDS.lamp,
        armTapWord(
          'log',
          ['l', 'o', 'g'],
          picturePlaceholder('ph-L06-log', 'A thick log on the ground.'),
        ),
      ),
      dictation('b|e|d l|e|g f|u|n d|o|ll'),
    ],
    B2: [
      wordChain('sh|i|p sh|o|p ch|o|p ch|i|p ch|i|n th|i|n th|i|ck'),
      soundButtons('f|i|sh d|i|sh c|l|o|th sh|o|p th|i|s w|i|th th|r|ee', 'fish', 'dish', 'cloth'),
      soundPairs(RED_ALERT),
      trickyWords('I the'),
      sentences(
        'A big, fresh fish is on this dish.',
        'Then I shut the shop.',
        'I get back. Can a fish rush off?',
        'Cat grins and licks its chin.',
      ),
    ],
    INT: {
      card_id: '#6A',
      steps: ['Read for one minute. Then draw the market mind map and write two sentences.'],
    },
    ADV: {
      card_id: '#6A',
      steps: ['Practise with your partner: pause, prompt, praise.'],
    },
  },
  game: {
    B1: ['bag', 'leg', 'bed', 'fan', 'log', 'bell', 'frog', 'lamp', 'bus'],
    B2: ['ship', 'fish', 'shop', 'dish', 'this', 'with', 'three', 'teeth', 'cloth'],
    INT_ADV: ['hand', 'pond', 'round', 'nest', 'fast', 'toast', 'clap', 'clock', 'cloud'],
  },
  books: {
    B1: {
      title: 'Frog on Top',
      warmup: ['frog', 'egg', 'lip', 'bag'],
      pages: [
        'Frog on Top',
        'frog · egg · lip · bag',
        'Ada sells eggs. Frog sits on top.',
        '“Get off, Frog! Get off!”',
        'Frog hops. Plop! In a man’s cup!',
        'Sip, sip. Frog is on his lip!',
        '“Bad Frog! Get back in Ada’s bag!”',
        'Did Frog sit on a bus? Did Frog hop in a cup?',
      ],
    },
    B2: {
      title: 'Fresh Fish',
      warmup: ['fish', 'shop', 'fresh', 'chin'],
      pages: [
        'Fresh Fish',
        'fish · shop · fresh · chin',
        'Chidi has a shop. “Fresh fish!”',
        'I sniff at a fish. “Is this fresh?”',
        'It flips! It flops! It lands on Chidi’s chin.',
        'It hangs on with its thin teeth.',
        '“Yes,” I tell him. “The fish is fresh.”',
        'Is the fish in a tree? Did it hang on?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Sell the sound cards like a market trader: call “Who will buy this sound?” and let everybody pay with the sound and its action. Rock a sleeping baby for sh. When somebody pays with the wrong sound, call “Change!” and count the right one into their hand together. Finger on the lips: the market closes, and the room is still.',
        '“Who will buy this sound?” Pay with the sound and its action.',
      ],
      A2: [
        'Buy each sound together with the youngest and pay slowly, with a big action. When somebody has no money, lend the sound: say it into their cupped hands and let them pay with it.',
        'Buy each sound with the youngest. Pay slowly, with a big action.',
      ],
      A3: [
        'Lay out the bags of bottle caps, the one-minute reading records for the Intermediate table, and the Pause, Prompt, Praise bookmarks (titled “Reading buddy”) for the Advanced table. Seat late children beside a friend and let them buy the next sound.',
        'Lay out caps, reading records for Intermediate and buddy bookmarks for Advanced.',
      ],
      ALL: 'Buy the sound: say it and do its action.',
    },
    P2: {
      A1: [
        'Read “The Wrong Blue Cloth” one page at a time, and let everybody hold the edge of a neighbour’s sleeve like Chika. On page 3 the whole class shouts “Mama Chika!” At the end of page 4 stop, and they say “bus”. Ask: “Whose name would you call?” When a child does not know an adult’s full name, say: “Ask tonight, and tell us next week.”',
        'Hold a sleeve like Chika. Page 4: they say “bus”.',
      ],
      A2: [
        'Hold hands in a row with the youngest and point to the blue cloth on each page. On page 2 make a face: “Oh! Who is that?” When somebody looks worried, whisper: “Wait, Mama is coming.”',
        'Hold hands. Point to the blue cloth on each page.',
      ],
      A3: [
        'Ask the older readers to find out why Chika did not notice the change. Whisper it before page 2, and let them tell a neighbour afterwards.',
        'Older readers: why did Chika not notice?',
      ],
      ALL: 'Shout “Mama Chika!” with them.',
    },
    P3: {
      A1: [
        'Teach F1 l, f and b with the sound pages, and let them blend, tap and build lip and lap, fan and fig, bat and bus. Lift a lamp for l, fan your face for f, pop your fists open for b. Leave the mouth card for l and r in its bag until the club lead agrees to it. When fig turns into “figi”, close your hand on the last sound.',
        'New l, f, b. Blend, tap and build lip, lap, fan, fig, bat, bus.',
      ],
      A2: [
        'Open a small shop with F2 in the offline corner: they may buy a fish, a dish or a cloth, drawn on {scraps of paper}, only when they have built its word with caps. Say: “Fresh fish, three caps! Fine cloth, four caps!” The letters s and h share one cap. When somebody pays too much, give the change back and say the word again slowly.',
        'Offline shop: build fish, dish, cloth to buy it. One cap for sh.',
      ],
      A3: [
        'Time the first minute of reading at the Intermediate table; halfway through, play a stuck reader at the Advanced table, so that they pause, prompt and praise you. Say “Ready, go” and “Stop, mark your last word”. The number belongs to the child alone: nobody compares.',
        'Intermediate: the first minute. Halfway: Advanced, be a stuck reader.',
      ],
      B1: 'Blend the words, tap them, build them.',
      B2: 'Build the word, then buy the thing.',
      INT: 'Read for one minute and mark your last word.',
      ADV: 'Pause, prompt, praise: practise with your partner.',
    },
    P4: {
      A1: [
        'Bring F2 from the quick cards to the story of the fish thief, and teach sh and the two th before the chain. Rock a baby for sh; show the tongue for th once, soft and then with a buzz, and go on. Build three words, read seven more words and play fish or fit. Look at I and the: in “the” only the e is tricky, so circle it. When a child reads “de” for “the”, read on: the word is right. After the story ask: “Who took the fish? How do you know?” (The cat: it licks its chin.)',
        'New sh, th. Ship to thick. Fish or fit? Who took the fish?',
      ],
      A2: [
        'Play a market bag with F1 in the offline corner: draw two caps and a vowel, lay them in a row and read what you bought. Real words such as bag, leg and fun go into the basket, nonsense goes back into the bag. A rude word? Swap a cap and say nothing. When a child only names the letters, say: “Not its name. Its sound!”',
        'Offline: draw three caps, read the word. Real ones into the basket.',
      ],
      A3: [
        'Listen to one buddy pair after the other at the Advanced table; halfway through, help the Intermediate table fill the market map and write two sentences. Say what they did well as buddies: “You waited. That is the hardest part!” At the Intermediate table ask for one more word on each branch of the market map; when a branch is empty, ask: “What do you smell there?”',
        'Advanced: hear the buddies. Halfway: Intermediate, the market map.',
      ],
      B2: 'Read I and the. Then find out who took the fish.',
      B1: 'Draw three caps. Is it a real word?',
      INT: 'Draw your market. Write two sentences about it.',
      ADV: 'Show A3 how a good buddy waits.',
    },
    P5: {
      A1: [
        'Start the buddies together with “One reads, one helps”, and hear the children on your phone list only when every pair is reading. Take them one at a time to the quiet corner. When the list is empty, join a pair and ask the reader of “Frog on Top”: “Would you drink that cup?”',
        'Start all the pairs first. Then your phone list, one at a time.',
      ],
      A2: [
        'Hear the children on your own phone list in the second corner, or sit with the youngest pair when there is no list. In a check do not help: after three seconds point to the next word. The pair may choose its page of “Fresh Fish”.',
        'Your phone list in the second corner, or the youngest pair.',
      ],
      A3: [
        'Seat each Advanced child beside a younger reader, walk round and call the swap halfway through. Hold up one finger for “pause” when a buddy helps too soon. Tell one buddy quietly what was good about the help.',
        'One Advanced child to each younger reader. Finger up: “Pause.”',
      ],
      ALL: 'One reads, one helps. Swap when we call.',
      ADV: 'Be a reading buddy: pause, prompt, praise.',
    },
    P6: {
      A1: [
        'Spin the bingo board on the big screen, let each group read the word beside its shape, and press “We read it” to tick the square. They may call their word like traders: “Fresh, fresh, fresh… fish!” At three ticks in a line the whole class calls “Bingo!” When a group is stuck, blend its word with them.',
        'Spin. Each group calls its word like a trader. Tick the square.',
      ],
      A2: [
        'Point to the word beside the circle and the square, and give those groups its first sound when they are stuck. Seat a new child beside a friend who reads loudly.',
        'Circle and square: point to their word, give the first sound.',
      ],
      A3: [
        'Help the triangle and diamond groups to read their word to its very end: nd or st? After “Bingo!” ask one of them to use a word in a market sentence.',
        'Triangle and diamond: look at the end, nd or st.',
      ],
      ALL: 'Find your shape and read its word with your group.',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen as if you folded a new cloth at the market, and wait for the slowest customer. Say: “Edge on edge, smooth it, show me.” Read the take-home line together.',
        'Five steps, like new cloth: edge on edge, smooth, show.',
      ],
      A2: [
        'Bring {scissors}, give “Frog on Top” to the circle group and “Fresh Fish” to the square group, and at step 4 cut each sheet to the dot. The price of a book is a smile. When a fold is wrong, open the sheet and start again together.',
        'Hand out “Frog on Top” and “Fresh Fish”. Cut to the dot.',
      ],
      A3: [
        'Help the older children fold, and let them add one word to the market map that they forgot. Collect the reading records; they go into the bag face down.',
        'Help with folding. Reading records into the bag, face down.',
      ],
      ALL: 'Fold your book like new cloth.',
    },
  },
});
