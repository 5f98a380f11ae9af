/*
 * Builds the festival lesson as one data object at load time and passes it through seasonLesson.
 * Two pieces of text come from elsewhere: the last story page is a shared constant, and the B2
 * passage is declared above the lesson so that the station and the little book spread the same
 * five lines. The screens then lead the class from the story in P2 through the station work in P3
 * and P4 to the books in P5 and P7. They repeat answers, word pairs and counts by hand, so an edit
 * to the data has to be followed into them.
 */
import { picturePlaceholder } from '../../../rules/course/lesson/lesson-builders.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import { FESTIVAL_LAST_PAGE } from '../shared-stories.ts';
import {
  sentences,
  sentencesWithButtons,
  soundButtons,
  soundPairs,
  wordChain,
} from '../station-tools.ts';
import { SEASON_C_RED_ALERTS } from './red-alerts.ts';

/**
 * Feeds both the lesson as a whole and the soundPairs step of the B2 station, so one key decides
 * both. The entry behind it has to suit texts that are fixed in this lesson: the B2 focus promises
 * four sound pairs, and P4 tells the helper to do “the four pairs” before blending. An entry with
 * three or five pairs would leave those sentences wrong, with no type error to show it. Like the
 * passage below, it must be declared before LESSON_10, which reads both as soon as the module
 * loads.
 */
const RED_ALERT = SEASON_C_RED_ALERTS.L10;

/** On the big screen and in the little book. */
export const SEASON_C_L10_PASSAGE = [
  'Ada had a dish of yam. Chidi had hot corn.',
  'A big drummer ran past Chidi. Bump!',
  'His corn fell in the mud, and a goat got it.',
  'Chidi sat still and did not sing. Ada slid her dish to him.',
  'Then Ada and Chidi had yam, far from that goat!',
] as const;

/**
 * The passage gives the B2 book its length: title, word line, five passage lines and a question
 * page make 8, the same as the B1 book, so a sixth line would make 9. P4 also fixes its answers
 * (yam, drummer, goat) and splits five questions into three to find and two to think. Completion
 * page 4 is the last page, counted from 1, so FESTIVAL_LAST_PAGE has to keep ending in “tree” for
 * P2 to work. Chain steps swap or add one part: pat to pan, then pan to plan. In the game pairs
 * the left word means a jump to the left.
 */
export const LESSON_10 = seasonLesson('sc', RED_ALERT, {
  theme: { en: 'The Igwe’s New Yam Festival', ig: 'Emume Iri Ji nke Igwe' },
  focus: {
    B1: 'Read words with ee and or, such as seed and torn, and three sentences alone.',
    B2: 'Review four sound pairs; read a short passage and answer five questions on it.',
    INT: 'Card #C10: a mind map of our festival, then three or four linked sentences for the show.',
    ADV: 'Card #C10: the endings -ed, -ing, -er and -est; clap long words; lead the group talk.',
  },
  story: {
    title: 'The Dance Must Go On',
    completion: { page: 4, word: 'tree' },
    pages: [
      {
        text: 'It is New Yam festival day, but the big drum has a hole. Oh no!',
        picture: picturePlaceholder(
          'ph-sc10-drums',
          'Beside a heap of new yams a drummer puts his hand through the hole in his big drum.',
        ),
        glosses: igbo('drum'),
      },
      {
        text: 'No drum, no dance! On stage the dancers stand still and look at their feet.',
        picture: picturePlaceholder(
          'ph-sc10-stage',
          'Two dancers in festival dress stand on a low stage with flags and look down at their feet.',
        ),
      },
      {
        text: 'Then little Nkechi shakes a big tin of dry corn: shaka, shaka, shaka!',
        picture: picturePlaceholder(
          'ph-sc10-corn',
          'In front of the stage a small girl shakes a big tin with both hands; grains of corn jump out.',
        ),
        glosses: igbo('corn'),
      },
      {
        text: FESTIVAL_LAST_PAGE,
        picture: picturePlaceholder(
          'ph-sc10-tree',
          'The Igwe in his red cap dances round a big tree with a dancer and the girl with her tin.',
        ),
      },
    ],
  },
  questions: {
    moral: 'Proud of our festival',
    tiers: {
      LITERAL: { question: 'What is in Nkechi’s tin?', answer: 'It is full of dry corn' },
      SEQUENCE: {
        question: 'The drum has a hole. What happens after that?',
        listen_for:
          'The dancers stand still, Nkechi shakes her tin, one jumps, then ten, then the Igwe. Ask: “Where does he dance?”',
        igbo_hint: igbo('drum'),
      },
      INFERENCE: {
        question: 'Why do the people not just go home?',
        listen_for:
          'The festival comes once a year, and the dance matters to them. Ask: “How can you tell that the dancers are sad?”',
      },
      MORAL: {
        question:
          'Which festival or custom of your people makes you proud? How can you keep it alive?',
        listen_for:
          'Any feast, dance, dress or greeting: learn it from an elder, join in, show a younger child. Ask: “What is your own part in it?”',
      },
    },
  },
  stations: {
    B1: [
      wordChain('s|ee|d f|ee|d f|ee|t f|or|t p|or|t'),
      soundButtons('c|or|n t|or|n f|or|k s|ee|d f|ee|t t|r|ee g|r|ee|n', 'corn'),
      sentencesWithButtons(
        'I see a torn drum.',
        'Green feet stick up in it.',
        'It is a bed for Frog!',
      ),
    ],
    B2: [
      wordChain('w|ai|t w|e|t p|e|t p|a|t p|a|n p|l|a|n'),
      soundPairs(RED_ALERT),
      soundButtons('d|r|u|m w|ai|t p|a|s|t m|ar|ch', 'drum'),
      sentences(...SEASON_C_L10_PASSAGE),
    ],
    INT: {
      card_id: '#C10',
      steps: [
        'Draw the mind map of our festival with A3.',
        'Write three or four linked sentences. Let your partner check the spelling.',
      ],
    },
    ADV: {
      card_id: '#C10',
      steps: [
        'Build new words with -ed, -ing, -er and -est.',
        'Clap the long words. Then you lead the talk about sharing.',
      ],
    },
  },
  game: {
    B1: ['feet · fit', 'sleep · slip', 'coat · cot', 'for · fork'],
    B2: ['wait · wet', 'sheep · ship', 'soak · sock', 'pass · past'],
    INT_ADV: ['cap · cape', 'not · note', 'pass · past', 'drum · drums'],
  },
  books: {
    B1: {
      title: 'Corn for the Igwe',
      warmup: ['sack', 'peck', 'seed', 'corn'],
      pages: [
        'Corn for the Igwe',
        'ee or · seed peep corn torn',
        'Ada has corn in a sack. It is for the Igwe.',
        'But Ada’s sack is torn! Seeds drop, drop, drop.',
        'Hen sees the seeds. Peck, peck!',
        'The Igwe peeps in Ada’s sack. Not a seed!',
        'Ada hands him Hen. “The corn is in Hen!”',
        'Is Ada’s sack torn? Did Hen get corn?',
      ],
    },
    B2: {
      title: 'Ada’s Dish of Yam',
      warmup: ['yam', 'dish', 'goat', 'drummer'],
      pages: [
        'Ada’s Dish of Yam',
        'yam · corn · drummer · dish',
        ...SEASON_C_L10_PASSAGE,
        'Did a goat get the corn? Did Chidi get yam?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Shake {a tin of bottle caps} three times, show a card, and let the whole class answer with its sound and action. Give the silent signal first, and get a little faster with each card. When the class does not come together, shake more slowly and do that card again.',
        'Shake, shake, shake, show the card: sound and action. Faster and faster!',
      ],
      A2: [
        'Do every action with the youngest, and make the new one, the wide smile for ee, very long. When they come in late, shake your fist with the tin and count the three beats.',
        'Actions with the youngest. A long, wide smile for ee.',
      ],
      A3: [
        'Bring an empty tin and give it to A1 with some bottle caps in it, put the big caps ee and or into the F1 bags, and lay {paper for the mind maps on the Intermediate table}. Seat late children beside a friend.',
        'A tin of caps for A1. Caps ee and or. Paper for the maps.',
      ],
      ALL: 'Three shakes, then say the sound!',
    },
    P2: {
      A1: [
        'Read “The Dance Must Go On” one page at a time, shake your tin on page 3, and stop before the end of page 4 so that the children can say “tree”. After page 2 ask: “What else can make a beat?” and take three ideas. Tap “drum” or “corn” to show the Igbo. When the dancing gets too loud, give the silent signal.',
        'Page 3: shake the tin. Page 4: they say “tree”.',
      ],
      A2: [
        'Point to the drum, the stage and the tin with the youngest, and let them keep very still on page 2 and shake on page 3. When somebody gets lost, whisper: “What is wrong with the drum?” (It has a hole.)',
        'Point to drum, stage and tin. Keep still, then shake.',
      ],
      A3: [
        'Ask the older readers to listen for festival words that they can use in their writing, and write these on a sheet for their table. They find festival, drum, stage, dancers and Igwe.',
        'Older readers collect festival words for their writing.',
      ],
      ALL: 'Keep still with the dancers. Then shake with Nkechi!',
    },
    P3: {
      A1: [
        'Teach F1 ee and or with the sound pages, from feet to fork, then let them read the three sentences about the torn drum alone while you only listen. Smile wide for ee, point to the door for or. Ask: “Whose feet are they?” (Frog’s.) When a child is stuck, count to three, then say: “Start it for me.”',
        'New ee, or: blend, tap, build. Then they read alone, and you wait.',
      ],
      A2: [
        'Let partners of F2 say wait and wet, feet and fit, coat and cot, past and pass to each other in the offline corner, and build the one they hear with caps. They take a long dance step for a long sound and a short one for a short sound. When the partners disagree, say both words yourself and let them try again.',
        'Offline: partners say wait or wet, feet or fit, and build it.',
      ],
      A3: [
        'Draw the four branches of the festival map with the Intermediate table; halfway through, build words with -ed, -ing, -er and -est with the Advanced table. At the Intermediate table ask: “Who goes with you? What do you eat?” When a branch stays empty, point to the words to help on the card. At the Advanced table ask which words change before the ending (dance, clap, fine and hot).',
        'Intermediate: the festival map. Halfway: Advanced, clap and clapping.',
      ],
      B1: 'Point and read alone. You can do it!',
      B2: 'Say one word of the pair. Your partner builds it.',
      INT: 'Fill the four branches of your festival map.',
      ADV: 'Build new words with the four endings.',
    },
    P4: {
      A1: [
        'Read with F2 all the way from the quick cards to the story of Ada and Chidi, and ask five questions about it. Before the story come the chain, three words to build and the four pairs; then blend the four words. Find in the story: What did Ada have? (Yam.) Who ran past? (A drummer.) Who got the corn? (A goat.) Think: Why did Chidi not sing? (He was sad about his corn.) Why did they eat far from the goat? (It might take the yam too.) They may think in Igbo first. When nobody knows, read the line again.',
        'Four pairs. Read the five lines. Three questions to find, two to think.',
      ],
      A2: [
        'Plant words with F1 in the offline corner: they lay the caps of seed, corn, tree and fork in a row like seeds, read each word, and grow up tall when it is right. When somebody lays e and e apart, show the one big cap.',
        'Offline: plant seed, corn, tree, fork. One big cap for ee.',
      ],
      A3: [
        'Clap the long words with the Advanced table and let the children lead the talk about sharing; halfway through, read the festival sentences of the Intermediate table. Read each text for its story first; then the partner looks over the spelling. When a child has one sentence, ask “And then?”, and the answer is the next one. This writing is for the show.',
        'Advanced lead the talk. Halfway: Intermediate, “And then?”',
      ],
      B2: 'Find the answer. Then think: why did Chidi not sing?',
      B1: 'Plant the caps in a row and read the word.',
      INT: 'Write three or four sentences that belong together.',
      ADV: 'Lead the talk. Let everybody speak once.',
    },
    P5: {
      A1: [
        'Walk among the buddies, read “Corn for the Igwe” with the youngest, and call the swap halfway through. Ask: “Why does Ada give Hen to the Igwe?” (Hen ate his corn.) When a buddy helps too fast, count to three together first.',
        'Walk, read with the youngest, count to three. Call the swap.',
      ],
      A2: [
        'Begin the round of checks before the show with the children on your phone list, one at a time in the quiet corner, or read with a pair when it lists nobody. Do not help: after three seconds point to the next word. Say no result aloud.',
        'The checks before the show begin: your list, one at a time.',
      ],
      A3: [
        'Check the children on your own phone list in the second corner, or listen to the Intermediate texts for the show when it is empty. Seat the child with the back to the room, and thank everybody in the same way.',
        'Second corner with your list, or hear the festival texts.',
      ],
      ALL: 'One reads, one points. Stop at each full stop. Then swap.',
    },
    P6: {
      A1: [
        'Show a card with a pair for each group, say one word of a pair, and let that group jump left for the left word and right for the right one. Shake your tin as the sign to jump. Say the word twice, and do not show it with your eyes. When half of them land on the wrong side, say both words and then the one again.',
        'Say one word of the pair. Shake: they jump to its side.',
      ],
      A2: [
        'Stand behind the circle and square groups, so that their left is your left, and say the word again softly. Mark the left side with a bottle cap on the floor.',
        'Circle and square: stand behind them. A cap marks left.',
      ],
      A3: [
        'Let the triangle and diamond groups read both words before they jump, and listen for the difference: cap or cape, drum or drums. When it is too easy, let one of them call the word.',
        'Triangle and diamond: read both words, then listen.',
      ],
      ALL: 'Left or right? Listen and jump!',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen with the class, and shake your tin when every sheet is up and the next step may begin. Read the take-home line together and say: “In two weeks we have a festival of our own: our show!”',
        'Five steps on the screen. Shake the tin, then go on.',
      ],
      A2: [
        'Bring {scissors}, give “Corn for the Igwe” to the circle group and “Ada’s Dish of Yam” to the square group, and at step 4 cut each sheet to the dot. Tell the square group: “You have read this story already. Now surprise them at home.”',
        'Hand out both books. Scissors: cut each sheet to the dot.',
      ],
      A3: [
        'Help the older children fold, and put every festival text into {one envelope} for the show. Check that each has a name on it. Whoever is not ready takes it home and brings it back.',
        'Festival texts with names into one envelope for the show.',
      ],
      ALL: 'Fold, press, and wait for the tin.',
    },
  },
});
