/*
 * Builds the corn-roasting lesson of season C as one object literal, passes it to seasonLesson and
 * exports the result as LESSON_02. The helpers for pictures, Igbo glosses and station drills run
 * in place, so the data is complete before that single outer call starts. The parts lean on one
 * another: the story feeds its questions, the stations supply words that the scripts for A1, A2
 * and A3 say aloud, and the game and the two books practise the same sounds. Those links are plain
 * text, so a changed word must be followed by hand.
 */
import { picturePlaceholder } from '../../../rules/course/lesson/lesson-builders.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import { dictation, sentences, soundButtons, soundPairs, wordChain } from '../station-tools.ts';
import { SEASON_C_RED_ALERTS } from './red-alerts.ts';

/**
 * Held in a constant because it is needed twice: as the second argument of seasonLesson and again
 * in soundPairs at the B2 station. Reading the entry once keeps the lesson and its listening drill
 * on the same alert. The P4 script does not read it: “feet or fit” and “Long or short? Point.” are
 * typed out there, so a different L02 entry would leave the spoken text behind until both lines
 * are edited too.
 */
const RED_ALERT = SEASON_C_RED_ALERTS.L02;

/**
 * The story’s completion counts pages from one, not from zero: page 1 with the word corn means
 * pages[0], whose text ends in “roast fresh corn.” The word has to be the last one on that page,
 * because the P2 script tells A1 to stop before the last word and let the children say it. With a
 * zero-based reading the word would be sought in “says Ada”, where the last word is Ada. Moving or
 * rewording the first page therefore touches completion, the P2 script and the LITERAL answer
 * “Fresh corn”.
 */
export const LESSON_02 = seasonLesson('sc', RED_ALERT, {
  theme: { en: 'Sweet Corn & Roasting Pans', ig: 'Ọka A Hụrụ n’Ọkụ' },
  focus: {
    B1: 'Add i, p and n, and blend short words: pan, tip, snap.',
    B2: 'Read words with ie, ee and or: fried, peel, corn.',
    INT: 'Card #C02: glue tr, gr, br and dr; one minute of paired reading; find the silly words.',
    ADV: 'Card #C02: nouns in black; capital letters for the names of festivals and places.',
  },
  story: {
    title: 'Too Much Corn',
    completion: { page: 1, word: 'corn' },
    pages: [
      {
        text: 'Grandpa fans the red embers. Today he will roast fresh corn.',
        picture: picturePlaceholder(
          'ph-sc02-embers',
          'A grandfather fans glowing embers; a basket of corn stands beside him.',
        ),
        glosses: igbo('corn'),
      },
      {
        text: 'Soon the pan on the fire is full. “Too much corn!” says Ada.',
        picture: picturePlaceholder(
          'ph-sc02-pan',
          'A girl stares at a wide pan on the fire, heaped high with roasted corn.',
        ),
        glosses: igbo('fire'),
      },
      {
        text: 'Grandpa blows his horn and calls: “Neighbours, come and eat with us!”',
        picture: picturePlaceholder(
          'ph-sc02-horn',
          'The grandfather blows a long horn over the fence; the girl covers her ears.',
        ),
      },
      {
        text: 'Everybody gets some corn. And one neighbour brings pears to go with it!',
        picture: picturePlaceholder(
          'ph-sc02-share',
          'The girl hands corn to a woman, who holds out a bowl of small dark pears; the grandfather smiles.',
        ),
      },
    ],
  },
  questions: {
    moral: 'Share with neighbours',
    tiers: {
      LITERAL: { question: 'What does Grandpa roast on the fire?', answer: 'Fresh corn' },
      SEQUENCE: {
        question: 'What happens after the pan is full?',
        listen_for:
          'Grandpa blows his horn, the neighbours come, all eat, and one brings pears. Ask: “What did he do first of all?”',
      },
      INFERENCE: {
        question: 'Why does the neighbour bring pears?',
        listen_for:
          'Grandpa shares with her, so she wants to share too. Ask: “Is the meal better now, or worse? Why?”',
      },
      MORAL: {
        question: 'You have more food than you need. What can you do with it?',
        listen_for:
          'Call a friend, carry some next door, keep some for one who is late. Ask: “Who has shared with you?”',
      },
    },
  },
  stations: {
    B1: [
      wordChain('a|t p|a|t p|a|n p|i|n t|i|n t|i|p'),
      soundButtons('p|a|n p|a|t t|i|n t|i|p p|i|p s|i|p n|a|p s|n|a|p s|p|i|n'),
      dictation('p|a|n t|i|p s|n|a|p'),
    ],
    B2: [
      wordChain('f|or|k p|or|k p|ee|k p|ee|l f|ee|l'),
      soundPairs(RED_ALERT),
      soundButtons('c|or|n h|or|n p|ee|l s|ee|d b|ee t|r|ee p|ie t|ie f|r|ie|d'),
      sentences(
        'Dad peels a green corn cob.',
        'Dad sets it on hot coals.',
        'Dad lies on his mat and sleeps.',
        '“Black corn!” cries Dad.',
      ),
    ],
    INT: {
      card_id: '#C02',
      steps: [
        'Slide tr, gr, br and dr on card #C02. Then read for one minute with your partner.',
        'Read Corn on the Grill on card #C02. Three words are silly: mend them.',
      ],
    },
    ADV: {
      card_id: '#C02',
      steps: [
        'Underline the nouns of card #C02 in black. Pat your knees for each one.',
        'Give every name on card #C02 its capital letter, then check with A3.',
      ],
    },
  },
  game: {
    B1: ['pan', 'pat', 'tin', 'tip', 'pin', 'sip', 'nap', 'pit', 'tap'],
    B2: ['corn', 'horn', 'fork', 'peel', 'seed', 'tree', 'pie', 'tie', 'fried'],
    INT_ADV: ['trip', 'tree', 'truck', 'grill', 'grain', 'green', 'bring', 'brush', 'drum'],
  },
  books: {
    // The pips are grains of corn. They pop, and King Eze sleeps on in a heap of popcorn.
    B1: {
      title: 'Pips in a Pan',
      warmup: ['at', 'sat', 'pan', 'snap'],
      pages: [
        'Eze’s pan',
        'pan · pip · tip · nap · snap',
        'Eze tips pips in a pan.',
        'Eze sits. Eze naps.',
        'Snap! A pip spins past.',
        'Snap, snap, snap! Pips, pips, pips!',
        'Eze naps in pips!',
        'Is a pip in a pan? Is Eze in a pan?',
      ],
    },
    B2: {
      title: 'Who Wants Corn?',
      warmup: ['rain', 'goat', 'corn', 'seed'],
      pages: [
        'Corn for Chika',
        'corn · for · cries · feeds · seed',
        'Dad roasts a big corn cob for Chika.',
        'Hen cries for corn. Chika feeds Hen.',
        'Goat cries for corn. Chika feeds Goat.',
        'Chika sees a cob, but not a seed on it!',
        'Chika cries for corn. Dad has ten cobs left!',
        'Did Hen get corn? Has Dad got corn for Chika?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Give the silent signal, then roast the sounds. Fan a card with your hand, turn it round, and say its sound with the action; the class copies you. Do this for every card. When a sound comes with “u” behind it, say: “That one stayed on the fire too long”, and say it again, short.',
        'Fan the card, turn it: sound and action. Keep it short.',
      ],
      A2: [
        'Stay with the youngest and do the new actions slowly: hold up one finger for i, puff on your palm for p. When a child mixes them up, do just that one together three times.',
        'With the youngest: one finger for i, a puff for p.',
      ],
      A3: [
        'Put a bag of bottle caps on each mat and check that each has s, a, t, i, p and n. Lay BLACK pencils on the Advanced table. Seat late children and do the next action with them.',
        'Caps on the mats. BLACK pencils for Advanced. Seat late children.',
      ],
      ALL: 'Say the sound and do its action. Keep it short!',
    },
    P2: {
      A1: [
        'Read “Too Much Corn” one page at a time, your finger under the words. Point to the embers and say: “Hot bits of wood, with no flame.” On page 1 stop before the last word and let them say “corn”. After page 2 ask: “What can they do with so much?” and take three ideas, in Igbo or English. When nobody speaks, ask: “Who lives next door?”',
        'Page 1: they say “corn”. Page 2: “What can they do?”',
      ],
      A2: [
        'Sit with the youngest and point to the corn, the pan and the horn. Let them fan with Grandpa on page 1 and blow with him on page 3. Tell them that these pears are ube. When they blow on, whisper: “The neighbours have heard!”',
        'Point to corn, pan and horn. Fan and blow with Grandpa.',
      ],
      A3: [
        'Whisper to the older readers: “Find three things in the story that you can touch.” Embers, corn, pan, horn and pears are all right. Those are nouns, as on the Advanced card.',
        'Older readers find three nouns: corn, pan, horn.',
      ],
      ALL: 'Fan the fire with Grandpa. Then blow his horn!',
    },
    P3: {
      A1: [
        'Teach F1 i, p and n with the sound pages. Let them watch each story in peace; then everybody holds up one finger for i, puffs on a palm for p or hums through the nose for n. They blend, tap and build it and sit, pat and tip, nap and tin. When tin turns into “tini”, put a finger on your nose, hum the n and stop.',
        'New i, p, n: story, action, then blend, tap and build.',
      ],
      A2: [
        'Draw a round pan with {chalk} on the floor of the offline corner. Say the sounds of the big caps ee, ie and or for F2, then call corn, beef, seed or pie: they lay its caps in the pan, read the word and pretend to eat it. When a wrong cap goes in, say the word again and stretch its middle: “seeeed”.',
        'Offline: caps into the pan for corn, beef, seed, pie.',
      ],
      A3: [
        'Give out {the Book Circle’s chapter book} for the next chapter; after that its readers help F1. Start card #C02 at the Intermediate table: say “gr, grill”, never “gi-rill”, and start and end the minute of paired reading with one clap. Halfway through, go to the Advanced table and call “corn”, “eat”, “Grandpa”: they pat their knees for corn and Grandpa. When someone is unsure, ask: “Can you see it or touch it?”',
        'Intermediate: blends, one minute. Halfway: Advanced, nouns.',
      ],
      B1: 'Do the action. Then slide the sounds together.',
      B2: 'Lay the caps in the pan and read the word.',
      INT: 'Glue the first two sounds. Read for one minute.',
      ADV: 'Find the nouns and pat your knees.',
    },
    P4: {
      A1: [
        'Greet last week’s sounds on the quick cards, then teach F2 three new ones: tie a knot for ie, smile wide for ee, point to the door for or. Read the chain from fork to feel and build three words. Say feet or fit: is it long or short? They point. Blend the nine words, and read about Dad’s corn with the buttons and again without. Ask: “Why is the corn black?” (Dad slept, and it burned.) When fried turns into “firied”, say “fr” alone, twice, then the word.',
        'New ie, ee, or. Feet or fit? Read about Dad’s corn twice.',
      ],
      A2: [
        'Line up the caps s, a, t, i, p and n like grains on a cob in the offline corner. Say pan, sit, tip and nap, one at a time; F1 pick off the three caps they need and read the word with a finger under it. When a cap is in the wrong place, read what lies there and ask: “Is that our word?”',
        'Offline: pick the caps for pan, sit, tip, nap.',
      ],
      A3: [
        'Start at the Advanced table and ask: “Which nouns are names? How does a reader see that?” (A capital letter.) Halfway through, go to the Intermediate table and hear Corn on the Grill. The silly words are drums, pond and boots. When they miss one, read that line again and ask: “Can that be true?”',
        'First Advanced: capitals for names. Halfway: hear Corn on the Grill.',
      ],
      B2: 'Long or short? Point. Then read about Dad’s corn.',
      B1: 'Pick three caps and read your word.',
      INT: 'Find the three silly words and mend them.',
      ADV: 'Show A3 the capital letters you gave.',
    },
    P5: {
      A1: [
        'Check the first half of this week’s phone list in a quiet corner, one child at a time. Do not help: after three seconds point to the next word. Say no result aloud. When your list is empty, hear “Pips in a Pan” and ask: “What have the pips become?” (Popcorn.)',
        'First half of the phone list. No list: hear “Pips in a Pan”.',
      ],
      A2: [
        'Check the second half of the list in the other corner. Seat the child with the back to the room, and do not help. When your list is empty, hear “Who Wants Corn?” and ask: “Who ate Chika’s first cob?” (Hen and Goat.)',
        'Second half of the list. No list: hear “Who Wants Corn?”',
      ],
      A3: [
        'Give each child who is back after a missed lesson five minutes with last week’s words: at and sat for F1; tail, jog and goat for F2. Then walk between the pairs. When a reader stops, count to three, then give the first sound. Call the swap halfway through.',
        'Five minutes of catch-up words. Then walk and call the swap.',
      ],
      ALL: 'One reads, one points. Wait before you help.',
    },
    P6: {
      A1: [
        'Play bingo on the one board of the big screen. Press SPIN: the light stops on a square, and a word appears beside each shape. Let each group read its word together, circle first, then press “We read it” to tick the square. Three ticks in a line are a full cob: the whole class calls “Bingo!” When a group is stuck, blend its word with them.',
        'Spin. Each group reads its word. Tick the square.',
      ],
      A2: [
        'Help the circle and square groups. Point to the word beside their shape, and say only its first sound when they are stuck.',
        'Circle and square: point to their word, give the first sound.',
      ],
      A3: [
        'Help the triangle and diamond groups. Let them whisper tr, gr, br or dr first, and then read the whole word.',
        'Triangle and diamond: whisper the blend, then read the word.',
      ],
      ALL: 'Find your shape and read its word with your group.',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen. After each fold let the children fan the fire with their sheets, and go on when every sheet is fanning. At step 4 an adult cuts. Read the take-home line together.',
        'Five steps on the screen. Fan after each one. Adults cut.',
      ],
      A2: [
        'Bring {scissors}, and give “Pips in a Pan” to the circle group and “Who Wants Corn?” to the square group. At step 4 cut each sheet to the dot. When the paper slips, hold the corner and let the child press.',
        'Hand out both books. Scissors: cut each sheet to the dot.',
      ],
      A3: [
        'Help the older children fold and write their names, with a capital letter first. Ask at the door: “Which neighbour will you share your book with?”',
        'Names with a capital letter. “Share your book with a neighbour.”',
      ],
      ALL: 'Fold, press and fan the fire with your sheet.',
    },
  },
});
