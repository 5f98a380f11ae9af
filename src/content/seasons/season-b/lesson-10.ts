/*
 * Builds the boat-race lesson once, while the module loads, by handing one large content object to
 * seasonLesson. The station helpers take compact strings in which a space parts the words and a
 * bar parts the sounds, so t|r|ee is one word of three sounds. Many of the same words turn up
 * again in the game, the books and the helper prompts under screens, typed by hand, so a changed
 * word has to be followed through by hand too. Lesson 12 takes a line from the built B1 book and
 * uses the race texts collected here.
 */
import { picturePlaceholder } from '../../../rules/course/lesson/lesson-builders.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import {
  sentences,
  sentencesWithButtons,
  soundButtons,
  soundPairs,
  wordChain,
} from '../station-tools.ts';
import { SEASON_B_RED_ALERTS } from './red-alerts.ts';

/**
 * Held in a constant because two places need the same entry: seasonLesson takes it as its second
 * argument, and soundPairs turns it into part of the B2 station. Reading it once keeps these two
 * in step. The prompts do not follow it, however: P3 A2 spells out road and rod, peep and pip,
 * rain and ran, start and star, while the B2 focus and P4 A1 speak of four pairs. Whoever edits
 * the L10 entry must check those texts as well.
 */
const RED_ALERT = SEASON_B_RED_ALERTS.L10;

/**
 * Each wordChain step changes one sound: b|oa|t, g|oa|t, g|o|t, g|e|t, w|e|t. In game, the order
 * inside a pair matters, because P6 sends a group left for the left word: with “feet · fit”, feet
 * is the left bank. completion.page counts from 1, so page 1 is the first entry, and its text must
 * end in “drums” for the pause in P2. The B2 station and the B2 book end differently, and P4 asks
 * which ending is kinder, so do not make them match. P7 puts the race texts into the envelope that
 * lesson 12 opens.
 */
export const LESSON_10 = seasonLesson('sb', RED_ALERT, {
  theme: { en: 'Riverbank Boat Race', ig: 'Asọmpi Ụgbọ Mmiri' },
  focus: {
    B1: 'Read words with ee and or, such as speed and horn, and three sentences alone.',
    B2: 'Review four sound pairs; read the little book and answer five questions on it.',
    INT: 'Card #B10: a mind map of the river race, then three or four linked sentences for the show.',
    ADV: 'Card #B10: the endings -ed, -ing, -er and -est; clap long words; lead the group talk.',
  },
  story: {
    title: 'Row Together, Row!',
    completion: { page: 1, word: 'drums' },
    pages: [
      {
        text: 'It is the day of the boat race. Boom, boom go the drums!',
        picture: picturePlaceholder(
          'ph-sb10-drums',
          'Two drummers beat big drums on a river bank with flags; boats wait behind them.',
        ),
        glosses: igbo('drums'),
      },
      {
        text: 'Ada paddles this way. Obi paddles that way. Their boat goes round!',
        picture: picturePlaceholder(
          'ph-sb10-paddle',
          'A girl and a boy in life jackets paddle in opposite directions, and their boat turns in a ring.',
        ),
        glosses: igbo('boat'),
      },
      {
        text: '“Listen to the drum!” calls Ada. Now they row together: boom, pull!',
        picture: picturePlaceholder(
          'ph-sb10-row',
          'The two children pull their paddles at the same moment, and the boat shoots straight ahead.',
        ),
      },
      {
        text: 'They come last, but they finish. And everybody gets hot roasted corn!',
        picture: picturePlaceholder(
          'ph-sb10-corn',
          'The two children sit on the bank beside their boat and bite into roasted corn together.',
        ),
        glosses: igbo('corn'),
      },
    ],
  },
  questions: {
    moral: 'We pull together',
    tiers: {
      LITERAL: { question: 'What does everybody get after the race?', answer: 'Hot roasted corn' },
      SEQUENCE: {
        question: 'What goes wrong in the boat, and what happens next?',
        listen_for:
          'The boat goes round; Ada calls, they listen to the drum, row together and finish. Ask: “How did the day begin?”',
      },
      INFERENCE: {
        question: 'How does the drum help Ada and Obi?',
        listen_for:
          'It tells both of them when to pull, so they pull at the same time. Ask: “Why did the boat go round before?”',
      },
      MORAL: {
        question: 'Can you come last and still be glad? Why?',
        listen_for:
          'You did not give up, you learned something, you were with a friend. Ask: “What would you say to Ada and Obi?”',
      },
    },
  },
  stations: {
    B1: [
      wordChain('c|or|n h|or|n t|or|n t|ee|n s|ee|n'),
      soundButtons('c|or|n h|or|n f|ee|t t|r|ee s|p|ee|d', 'corn', 'feet', 'tree'),
      sentencesWithButtons('I see a green boat.', 'It speeds past a tree.', 'A goat sleeps in it!'),
    ],
    B2: [
      wordChain('b|oa|t g|oa|t g|o|t g|e|t w|e|t'),
      soundPairs(RED_ALERT),
      soundButtons('s|t|ar|t r|ee|d r|i|v|er w|i|nn|er'),
      sentences(
        'Goat and Sheep wait in reed boats.',
        'Boom! Goat shoots up the river.',
        'Goat munches a bit of his boat.',
        'Sheep stops and helps Goat get in with her.',
      ),
    ],
    INT: {
      card_id: '#B10',
      steps: [
        'Draw the mind map of the river race with A3.',
        'Write three or four linked sentences. Let your partner check the spelling.',
      ],
    },
    ADV: {
      card_id: '#B10',
      steps: [
        'Build new words with -ed, -ing, -er and -est.',
        'Clap the long words. Then you lead the talk about the race.',
      ],
    },
  },
  game: {
    B1: ['feet · fit', 'reed · rid', 'road · rod', 'ten · tent'],
    B2: ['peep · pip', 'rain · ran', 'coat · cot', 'star · start'],
    INT_ADV: ['rod · rode', 'slid · slide', 'row · rows', 'win · wind'],
  },
  books: {
    // Obi flaps at the bee with his paddle, and that drives the boat. The cups are prizes.
    B1: {
      title: 'Bee on a Boat',
      warmup: ['bee', 'green', 'horn', 'speed'],
      pages: [
        'Bee on a Boat',
        'ee or · bee speed horn for',
        'Obi and Ada sit in a green boat.',
        'Honk! It is the horn. The boat just creeps.',
        'A bee lands on Obi’s neck. “Eek!”',
        'Obi flaps and flaps. The boat speeds off!',
        'A cup for Obi! A cup for Ada! And for Bee?',
        'Did the boat speed off? Did Bee help?',
      ],
    },
    B2: {
      title: 'Goat’s Reed Boat',
      warmup: ['start', 'reed', 'munch', 'winner'],
      pages: [
        'Goat’s Reed Boat',
        'start · reed · boat · winner',
        'Goat and Sheep wait at the start in reed boats.',
        'The drum booms. Goat shoots up the river.',
        'Goat needs a snack. He munches a bit of his boat.',
        'Sheep sails past. Goat’s feet feel wet.',
        'Sheep is the winner. Goat has to swim!',
        'Did Goat munch his boat? Was Goat the winner?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Beat the table once, do the action of a card without its sound, and let the whole class answer with the sound on your next beat. Give the silent signal first, and get a little faster with each card. When the class does not come together, slow the drum and do that card again.',
        'One beat: your action. Next beat: their sound. Faster and faster!',
      ],
      A2: [
        'Do every action with the youngest, and make the new one, the wide smile for ee, very long. When they come in late, tap the beat on their mat.',
        'Actions with the youngest. A long, wide smile for ee.',
      ],
      A3: [
        'Put the big caps ee and or into the F1 bags, lay {paper for the mind maps on the Intermediate table}, and seat late children beside a friend.',
        'Caps ee and or into the F1 bags. Paper for Intermediate.',
      ],
      ALL: 'See the action. Say the sound on the beat!',
    },
    P2: {
      A1: [
        'Read “Row Together, Row!” one page at a time, stop before the end of page 1 so that the children can say “drums”, and let them paddle along. On page 2 everybody paddles as they like; on page 3 you call “Boom” and they all pull. Ask: “Which felt better?” When it gets too loud, give the silent signal.',
        'Page 1: they say “drums”. Page 3: you boom, they pull.',
      ],
      A2: [
        'Seat the youngest one behind the other as in a boat, paddle with them, and point to the drums, the boat and the corn. Show them the life jackets: “On the river we wear these.”',
        'The youngest sit as in a boat. Point to drums, boat, corn.',
      ],
      A3: [
        'Ask the older readers to listen for race words that they can use in their writing, and write these on a sheet for their table. They find race, drums, paddles, row and finish.',
        'Older readers collect race words for their writing.',
      ],
      ALL: 'Listen for the boom. Then pull together!',
    },
    P3: {
      A1: [
        'Go through the sound pages of ee and or with F1, then let them read the three sentences about the green boat alone while you only listen. Smile wide for ee, point to the door for or. They blend, tap and build feet, seed, corn and fork. At the sentences they point and read, and you wait. When a child is stuck, count to three, then say: “Start it for me.”',
        'New ee, or: blend, tap, build. Then they read alone, and you wait.',
      ],
      A2: [
        'Let partners of F2 say road and rod, peep and pip, rain and ran, start and star to each other in the offline corner, and build the one they hear with caps. They pull a long stroke for a long sound and a short one for a short sound. When the partners disagree, say both words yourself and let them try again.',
        'Offline: partners say road or rod, peep or pip, and build it.',
      ],
      A3: [
        'Draw the four branches of the river race map with the Intermediate table; halfway through, build words with -ed, -ing, -er and -est with the Advanced table. At the Intermediate table ask: “Who is in your boat? What do you hear?” When a branch stays empty, point to the words to help on the card. At the Advanced table ask which words need a second letter (drip and wet).',
        'Intermediate: the race map. Halfway: Advanced, splash and splashing.',
      ],
      B1: 'Point and read alone. You can do it!',
      B2: 'Say one word of the pair. Your partner builds it.',
      INT: 'Fill the four branches of your race map.',
      ADV: 'Build new words with the four endings.',
    },
    P4: {
      A1: [
        'Lead F2 from the quick cards to the boat race, read {the sheets of “Goat’s Reed Boat”} and the other ending on the screen, and ask five questions. First read the chain, build three words, play the four pairs and blend the four words. After the story: Who waits at the start? (Goat and Sheep.) What are the boats made of? (Reeds.) Who wins in the book? (Sheep.) Two to think about: Why do Goat’s feet feel wet? (He ate a hole in his boat.) Which ending is kinder? (On the screen: Sheep helps.) They may think in Igbo first. When nobody knows, read the page again.',
        'Four pairs. Read the book sheets and the other ending. Five questions.',
      ],
      A2: [
        'Race two boats of caps with F1 in the offline corner: two teams build feet, corn, tree and horn, and a boat moves one hand forward when its whole crew has read the word. Wait for both boats each time, so that they arrive together. When somebody lays e and e apart, show the one big cap.',
        'Offline: two crews build feet, corn, tree, horn. Both boats arrive.',
      ],
      A3: [
        'Clap the long words with the Advanced table and let the children lead the talk about the race; halfway through, read the race sentences of the Intermediate table. Read each text for its story first; then the partner looks over the spelling. When a child has one sentence, ask “And then?”, and the answer is the next one. This writing is for the show.',
        'Advanced lead the talk. Halfway: Intermediate, “And then?”',
      ],
      B2: 'Find the answer. Then think: why are Goat’s feet wet?',
      B1: 'Build the word with your crew and read it.',
      INT: 'Write three or four sentences that belong together.',
      ADV: 'Lead the talk. Let everybody speak once.',
    },
    P5: {
      A1: [
        'Walk among the buddies, read “Bee on a Boat” with the youngest, and call the swap halfway through. Ask: “What should Bee get?” When a buddy helps too fast, count to three together first.',
        'Walk, read with the youngest, count to three. Call the swap.',
      ],
      A2: [
        'Begin the end-of-season checks with the children on your phone list, one at a time in the quiet corner, or read with a pair when it lists nobody. Do not help: after three seconds point to the next word. Say no result aloud.',
        'End-of-season checks begin: your phone list, one at a time.',
      ],
      A3: [
        'Check the children on your own phone list in the second corner, or listen to the Intermediate texts for the show when it is empty. Seat the child with the back to the room, and thank everybody in the same way.',
        'Second corner with your list, or hear the race texts.',
      ],
      ALL: 'One reads, one paddles at each full stop. Then swap.',
    },
    P6: {
      A1: [
        'Show a card with a pair for each group, say one word of a pair, and let that group jump left for the left word and right for the right one. Call the sides the left bank and the right bank. Say the word twice, and do not show it with your eyes. When half of them land on the wrong bank, say both words and then the one again.',
        'Say one word of the pair. They jump to its bank.',
      ],
      A2: [
        'Stand behind the circle and square groups, so that their left is your left, and say the word again softly. Mark the left bank with a bottle cap on the floor.',
        'Circle and square: stand behind them. A cap marks left.',
      ],
      A3: [
        'Let the triangle and diamond groups read both words before they jump, and listen for the difference: slid or slide, row or rows. When it is too easy, let one of them call the word.',
        'Triangle and diamond: read both words, then listen.',
      ],
      ALL: 'Left bank or right bank? Listen and jump!',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen with the class, and let everybody press each fold together when you call “Boom”. Say: “This is no race. We all finish together.” Read the take-home line.',
        'Five steps on the screen. “Boom”: everybody presses.',
      ],
      A2: [
        'Bring {scissors}, give “Bee on a Boat” to the circle group, see that the square group still has “Goat’s Reed Boat”, and at step 4 cut each sheet to the dot. Keep spare sheets for those that were lost in the reading.',
        'Hand out both books. Scissors: cut each sheet to the dot.',
      ],
      A3: [
        'Help the older children fold, and put every River Race text into {one envelope} for the show. Check that each has a name on it. Whoever is not ready takes it home and brings it back.',
        'Race texts with names into one envelope for the show.',
      ],
      ALL: 'Boom, press! Hold up your book.',
    },
  },
});
