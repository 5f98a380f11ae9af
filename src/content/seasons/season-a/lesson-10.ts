/*
 * Builds one lesson as a single large data literal: a four-page story with tiered questions,
 * practice for four groups, word pairs for a game, two little books and the spoken and on-screen
 * texts for stages P1 to P7. The helpers inside the literal run first, then seasonLesson receives
 * the finished object, once, while the module loads. The parts depend on each other by content and
 * not by reference: the texts under screens quote pages, words and answers from the story,
 * stations and books as plain strings. The compiler cannot notice when such a quote no longer
 * fits, so a change to one part has to be carried to the others by hand.
 */
import {
  courseLessonTheme,
  picturePlaceholder,
} from '../../../rules/course/lesson/lesson-builders.ts';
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
import { SEASON_A_RED_ALERTS } from './red-alerts.ts';

/**
 * Held in a constant because two places must agree: seasonLesson gets it as the red alert of the
 * lesson, and soundPairs gets it to make the second B2 station. Reading the entry twice by key
 * would let the two drift apart when a lesson is copied. The B2 focus and the A1 text of P4 both
 * speak of four pairs, so the entry has to supply four. The pairs under game and the mirror pairs
 * in P3 are typed out separately and do not follow a change made here.
 */
const RED_ALERT = SEASON_A_RED_ALERTS.L10;

/**
 * Page numbers count from one: completion page 4 is pages[3], whose shared text has to end in
 * “tree”, because P2 stops there for the class to say it. Bars split a word into sounds, so t|r|ee
 * is three sounds in four letters, and each chain step swaps one part: feet, feel, peel. Order in
 * a game pair matters, since P6 sends children left for the first word. The P4 questions rest on
 * the B2 sentences: three goats, a red and a black one came, so one is still out. Braces in the
 * quoted texts are literal characters around things to bring or prepare.
 */
export const LESSON_10 = seasonLesson('sa', RED_ALERT, {
  theme: courseLessonTheme('L10'),
  focus: {
    B1: 'Read words with ee and or, such as tree and corn, and three sentences alone.',
    B2: 'Review four sound pairs; read a short passage and think about it.',
    INT: 'Card #10A: a festival mind map, then three or four linked sentences for the show.',
    ADV: 'Card #10A: the endings -ed, -ing, -er and -est; clap long words; lead the group talk.',
  },
  story: {
    title: 'The Igwe’s Festival',
    completion: { page: 4, word: 'tree' },
    pages: [
      {
        text: 'It is festival day, but the big drum has a hole. Oh no!',
        picture: picturePlaceholder(
          'ph-l10-drums',
          'A drummer looks sadly through the hole in the skin of a big drum.',
        ),
        glosses: igbo('drum', 'hole'),
      },
      {
        text: 'No drum, no dance! The dancers stand still and look at their feet.',
        picture: picturePlaceholder(
          'ph-l10-dancers',
          'Dancers in festival dress stand still in a row and look down at their feet.',
        ),
        glosses: igbo('dance', 'feet'),
      },
      {
        text: 'Then Nkechi shakes a tin of dry corn: shaka, shaka, shaka!',
        picture: picturePlaceholder(
          'ph-l10-corn',
          'A small girl shakes a tin high above her head; grains of corn jump out.',
        ),
        glosses: igbo('tin', 'corn'),
      },
      {
        text: FESTIVAL_LAST_PAGE,
        picture: picturePlaceholder(
          'ph-l10-tree',
          'The Igwe in his red cap dances round a big tree with all the dancers behind him.',
        ),
        glosses: igbo('tree'),
      },
    ],
  },
  questions: {
    moral: 'Small hands can help',
    tiers: {
      LITERAL: {
        question: 'What does Nkechi shake?',
        answer: 'A tin of dry corn',
        igbo_hint: igbo('corn'),
      },
      SEQUENCE: {
        question: 'How does the dance start again?',
        listen_for:
          'Nkechi shakes her tin, one dancer jumps, then ten, then the Igwe. Ask: “What had stopped it?”',
        igbo_hint: igbo('drum', 'dance'),
      },
      INFERENCE: {
        question: 'Why do the dancers look at their feet?',
        listen_for:
          'They are sad or do not know what to do; their feet want to dance. Ask: “Have you ever felt like that?”',
      },
      MORAL: {
        question: 'You are small, and there is a big problem. How can you still help?',
        listen_for:
          'Use what you have, try an idea, ask a friend. Ask: “What is in your house that makes a good sound?”',
      },
    },
  },
  stations: {
    B1: [
      wordChain('f|ee|t f|ee|l p|ee|l p|ee|p k|ee|p d|ee|p'),
      soundButtons('t|r|ee c|or|n f|ee|t s|ee|d k|ee|p', 'tree', 'corn', 'feet', 'seed'),
      sentencesWithButtons(
        'I see ten big goats.',
        'I feed ten big goats.',
        'Ten big goats sleep on me!',
      ),
    ],
    B2: [
      wordChain('m|a|n m|ai|n r|ai|n r|a|n c|a|n c|oi|n'),
      soundPairs(RED_ALERT),
      soundButtons('p|a|ck p|ar|k c|a|t c|ar|t'),
      sentences(
        'It was dark. Ada had three goats to feed.',
        'She took a torch and a sack of corn.',
        'A red goat and a black goat ran to her.',
        'Ada left her torch on and went to bed.',
      ),
    ],
    INT: {
      card_id: '#10A',
      steps: [
        'Draw the festival mind map with A3: see, hear, taste, do.',
        'Write three or four linked sentences. Let your partner check the spelling.',
      ],
    },
    ADV: {
      card_id: '#10A',
      steps: [
        'Build new words with -ed, -ing, -er and -est.',
        'Clap the long words. Then you lead the talk: ask A3 a question.',
      ],
    },
  },
  game: {
    B1: ['feet · fit', 'deep · dip', 'goat · got', 'ten · tent'],
    B2: ['sheep · ship', 'main · man', 'soak · sock', 'plan · plant'],
    INT_ADV: ['hop · hope', 'kit · kite', 'star · start', 'play · plays'],
  },
  books: {
    B1: {
      title: 'Ugo’s Horn',
      warmup: ['horn', 'green', 'feet', 'deep'],
      pages: [
        'Ugo’s horn',
        'ee or · horn green feet corn',
        'Ugo has a big horn.',
        'He puffs and puffs. Not a peep!',
        'Ugo peeks in. Green feet!',
        'A deep, deep puff… HONK!',
        'A frog lands on the Igwe. “For me?”',
        'Did Ugo see feet? Did a frog land on a goat?',
      ],
    },
    B2: {
      title: 'A Sheep on a Ship',
      warmup: ['sheep', 'ship', 'soak', 'sock'],
      pages: [
        'A sheep on a ship',
        'sheep ship · main man · soak sock',
        'A man has a ship. His ship has a sheep.',
        'Sheep grabs his sock. “Stop, Sheep!”',
        'Splash! Rain soaks his hat, his chin, his feet.',
        'The sock is wet. The man is wet. The main sail is wet.',
        'Sheep is not wet. Sheep is in his bed!',
        'Is the sheep wet? Did the man get his sock back?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Run an action chain: do the action of each card without a sound, and let the class answer with the sound. Begin slowly and get faster and faster, like a dance. When the chain breaks, laugh, go back one card and dance on.',
        'Do the action without a sound; they answer. Faster and faster!',
      ],
      A2: [
        'Dance every action with the youngest, and make the new one, the wide smile for ee, very long. When it gets too short, smile at each other and hold it together.',
        'Dance the actions with the youngest. A long, wide smile for ee.',
      ],
      A3: [
        'Put the big caps ee and or into the F1 bags, lay {paper for the mind maps on the Intermediate table}, and seat late children where there is room to dance.',
        'Put the big caps ee and or into the F1 bags; lay out the paper.',
      ],
      ALL: 'See the action, say the sound!',
    },
    P2: {
      A1: [
        'Read “The Igwe’s Festival” one page at a time and let the class make the music: hands still on pages 1 and 2, “shaka, shaka” on page 3, feet on page 4. At the end of page 4 stop, and they say “tree”. Ask: “What in this room could be a drum?” Try three things. When it gets too loud, give the silent signal: even the Igwe stands still for it.',
        'Still, still, shaka, dance! Page 4: they say “tree”.',
      ],
      A2: [
        'Give each of the youngest two bottle caps to shake in their hands on page 3, and collect them before page 4 ends. Point to the drum, the tin and the tree. Whoever does not like noise holds the silence with you on page 2.',
        'Two bottle caps to shake on page 3. Collect them again.',
      ],
      A3: [
        'Ask the older readers to listen for festival words they can use in their writing, and write each one down: drum, dancers, corn. When somebody misses a word, spell it on a neighbour’s back.',
        'Older readers collect festival words for their writing.',
      ],
      ALL: 'Make the music: still, still, shaka, dance!',
    },
    P3: {
      A1: [
        'Teach F1 ee and or with the sound pages, then let them read the three sentences about ten goats alone while you only listen. Smile wide for ee, point to the door for or. They blend, tap and build feet, seed, corn and fork. At the sentences they point and read, and you wait. Sit on your hands if you have to. When a child is stuck, look at the word, not at the child, and count to five; then say: “Start it for me.”',
        'New ee, or: blend, tap, build. Then they read alone, and you wait.',
      ],
      A2: [
        'Put partners of F2 in front of {a mirror} in the offline corner and let them say the pairs wait and wet, main and man, past and pass, soak and sock. Say: “Look at your mouth: which one takes longer?” The partner guesses the word without hearing it. When there is no mirror, the partner is the mirror.',
        'Offline, with a mirror: wait, wet. Which one takes longer?',
      ],
      A3: [
        'Draw the four branches of the festival map with the Intermediate table; halfway through, build words with -ed, -ing, -er and -est with the Advanced table. At the Intermediate table ask: “What do you see, hear, taste and do?” When a branch stays empty, shut your eyes together and listen to the festival. At the Advanced table put -ing behind jump and run: which one needs a second letter?',
        'Intermediate: see, hear, taste, do. Halfway: Advanced, jump and jumping.',
      ],
      B1: 'Point and read. Nobody helps: you can do it.',
      B2: 'Look in the mirror. Say wait, then wet.',
      INT: 'Fill the four branches of your festival map.',
      ADV: 'Build new words with the four endings.',
    },
    P4: {
      A1: [
        'Take F2 from the quick cards to the story of Ada’s three goats, and ask five questions about it. Read the chain, build three words, play the four pairs and read four more words; pack and park, cat and cart may sound alike: never ask by ear. After the story: What did she take? (A torch, corn.) How many goats has she? (Three.) Which came? (Red and black.) Two to think about: Why did she leave the torch on? (One goat has not come.) How did she feel in bed? (Worried.) They may think in Igbo first. Nobody knows? Read the line again.',
        'Four pairs. Ada’s goats: three questions to find, two to think about.',
      ],
      A2: [
        'Build tree, corn, feet and seed with F1 in the offline corner, and hide {a real seed} under the cap of the sound that you all say loudest. Ask: “Where is the long one?” They lift the ee cap. When somebody lays e and e apart, push them together: “They only sing as two.”',
        'Offline: build tree, corn, feet, seed. Hide a seed under ee.',
      ],
      A3: [
        'Clap long words with the Advanced table and let the children lead the talk; halfway through, read the festival sentences of the Intermediate table. Begin with fes-ti-val, and answer their questions yourself. Read every text for its story first; then the partner looks over the spelling. When a child has one sentence, ask “And then?”, and the answer is the next one. This writing is for the show.',
        'Advanced lead the talk. Halfway: Intermediate, “And then?”',
      ],
      B2: 'Find the answer. Then think: why the torch?',
      B1: 'Build the word and find the seed.',
      INT: 'Write three or four sentences that belong together.',
      ADV: 'Lead the talk. Ask a question that starts with why.',
    },
    P5: {
      A1: [
        'Walk among the buddies, sit with the youngest readers, and call the swap halfway through. Blow the horn once with the readers of “Ugo’s Horn”. When a buddy helps too fast, show five fingers and let them count to five first.',
        'Walk, sit with the youngest, five fingers before help. Call the swap.',
      ],
      A2: [
        'Hear the children whom your phone lists one at a time in the quiet corner, or read “A Sheep on a Ship” with a pair when it lists nobody. Say: “This is to see how much you have grown.” Do not say how much aloud.',
        'Phone list in the quiet corner, or “A Sheep on a Ship”.',
      ],
      A3: [
        'Take the second quiet corner with your own list, or listen to the Intermediate texts for the show when it is empty. Breathe out together before you begin. Thank everybody in the same way.',
        'Second corner with your list, or hear the festival texts.',
      ],
      ALL: 'One reads, both shout “HONK!” Swap when we call.',
    },
    P6: {
      A1: [
        'Show a card with a pair for each group, say one word of a pair, and let that group jump to the left for the left word and to the right for the right one. Say it twice, clearly, and do not show it with your eyes. When half of them jump the wrong way, say both words: “Deep. Dip. And now again: deep.”',
        'Say one word of the pair. They jump to its side.',
      ],
      A2: [
        'Stand behind the circle and square groups, so that their left is your left, and say the word again softly while they are in the air. Mark left with a bottle cap on the floor.',
        'Circle and square: stand behind them. A cap marks left.',
      ],
      A3: [
        'Let the triangle and diamond groups read both words before they jump and listen for the end: hop or hope, star or start? When they are too good, let one of them call the word.',
        'Triangle and diamond: read both words, listen for the end.',
      ],
      ALL: 'Left word or right word? Listen and jump!',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen with the class, to a drum beat on your knee: one, two, press. Speed up only when all are together. At the last beat everybody holds up a book.',
        'Five steps to the beat: one, two, press. Books up!',
      ],
      A2: [
        'Bring {scissors}, give “Ugo’s Horn” to the circle group and “A Sheep on a Ship” to the square group, and at step 4 cut each sheet to the dot. When a sheet is rolled up as a horn, let it blow once, then fold it.',
        'Hand out both books. Scissors: cut each sheet to the dot.',
      ],
      A3: [
        'Help the older children fold, and put every festival text into {one envelope} for the show. Check that each has a name on it. Whoever is not ready takes it home and brings it back.',
        'Festival texts with names into one envelope for the show.',
      ],
      ALL: 'Fold to the beat. Hold up your book!',
    },
  },
});
