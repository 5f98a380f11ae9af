/*
 * Builds the data object for lesson L07 with one seasonLesson call that runs when the module
 * loads, so an exception in a helper call stops the import. In the station strings a bar separates
 * sounds and a space separates words. The same words return as plain lists in game, inside the
 * books and as quoted words in the screens scripts. Those copies are typed by hand and none is
 * computed from another, so changing a word means searching the whole object for it. Curly quotes
 * in the texts need no escaping inside the single-quoted strings; a straight apostrophe would end
 * the string.
 */
import {
  armTapWord,
  courseLessonTheme,
  picturePlaceholder,
} from '../../../rules/course/lesson/lesson-builders.ts';
import { ARM_TAP_WORDS } from '../arm-tap-words.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import { STATION_STEPS } from '../shared-texts.ts';
import {
  armTaps,
  dictation,
  sentences,
  sentencesWithButtons,
  soundButtons,
  soundPairs,
  trickyWords,
  wordChain,
} from '../station-tools.ts';
import { SEASON_A_RED_ALERTS } from './red-alerts.ts';

/**
 * One constant feeds two places, the second argument of seasonLesson and the soundPairs entry of
 * station B2, so both work from the same value. The scripts do not read it: P4 spells out “boil or
 * boy” by hand in both A1 texts and in the B2 line, and those three need rewriting if the entry
 * changes. The key L07 is also repeated in courseLessonTheme, in STATION_STEPS and in the picture
 * ids, so a lesson copied from this one must change all of them together.
 */
const RED_ALERT = SEASON_A_RED_ALERTS.L07;

/**
 * Scripts follow the stations item by item, so order and counts matter. For B1, P3 goes from “up”
 * to “bug”, through four frog sentences and the taps pot, hen, mat, bus, to duck, bell, net and
 * frog. In each wordChain step one sound changes or is added: up, cup, cut, hut, hug, bug.
 * “qu|i|ck” is three sounds in five letters. Completion counts pages from 1: page 3 must end with
 * “dry”, where P2 stops. P4 stops B2 before its last sentence, because that line reveals the coin.
 * Braces such as {a coin} mark things to bring and are plain characters, not interpolation.
 */
export const LESSON_07 = seasonLesson('sa', RED_ALERT, {
  theme: courseLessonTheme('L07'),
  focus: {
    B1: 'Review groups 1 to 3, meet the first seven tricky words and read whole sentences.',
    B2: 'Read words with qu, ou and oi: quick, loud, soil. He, she, me, we, be.',
    INT: 'Card #7A: igh, and the two sounds of ow; eight tricky words from little to which.',
    ADV: 'Card #7A: adverbs in orange: how did they do it? Would, right, two.',
  },
  story: {
    title: 'Eze’s New Hat',
    completion: { page: 3, word: 'dry' },
    pages: [
      {
        text: 'Papa digs up a yam on the farm. Look, a black cloud comes!',
        picture: picturePlaceholder(
          'ph-L07-story-1',
          'A man lifts a big yam out of the ground; a dark cloud hangs over the farm.',
        ),
        glosses: igbo('farm', 'black cloud'),
      },
      {
        text: 'Down comes the rain. Ngozi and Eze slip and slide in the mud.',
        picture: picturePlaceholder(
          'ph-L07-story-2',
          'A girl and a boy slide down a muddy path in heavy rain.',
        ),
        glosses: igbo('mud'),
      },
      {
        text: 'Eze puts the big pot on his head. “My new hat! I am dry!”',
        picture: picturePlaceholder(
          'ph-L07-story-3',
          'The boy walks through the rain with a cooking pot on his head down to his eyes.',
        ),
        glosses: igbo('big pot'),
      },
      {
        text: 'At home Eze’s hat goes on the fire. Soon everybody eats hot yam!',
        picture: picturePlaceholder(
          'ph-L07-story-4',
          'The family sits round the steaming pot and eats yam while it rains outside.',
        ),
      },
    ],
  },
  questions: {
    moral: 'Make the best of it',
    tiers: {
      LITERAL: {
        question: 'What does Eze put on his head?',
        answer: 'The big pot',
        igbo_hint: igbo('big pot'),
      },
      SEQUENCE: {
        question: 'What happens on the way home from the farm?',
        listen_for:
          'It rains, they slip in the mud, Eze puts the pot on his head. Ask: “Where does the pot go last?”',
        igbo_hint: igbo('mud'),
      },
      INFERENCE: {
        question: 'Why does Eze call the pot his new hat?',
        listen_for:
          'It keeps the rain off, and he likes a joke. Ask: “What can he not do with the pot on his head?” (see)',
      },
      MORAL: {
        question: 'The rain spoils your plan. What can you still enjoy?',
        listen_for:
          'Any small good thing: a story, hot food, catching drops. Ask: “Who was with you last time?”',
      },
    },
  },
  stations: {
    B1: [
      wordChain('u|p c|u|p c|u|t h|u|t h|u|g b|u|g'),
      trickyWords('I the he she me we be'),
      sentencesWithButtons(
        'A frog gets in the pot.',
        'Ngozi lifts the lid. Plop!',
        'She hops. It hops. Dad hops.',
        'Dad has a frog in his hat!',
      ),
      armTaps(
        ARM_TAP_WORDS.pot,
        armTapWord(
          'hen',
          ['h', 'e', 'n'],
          picturePlaceholder('ph-L07-hen', 'A speckled hen, seen from the side.'),
        ),
        armTapWord(
          'mat',
          ['m', 'a', 't'],
          picturePlaceholder('ph-L07-mat', 'A woven mat, half rolled up.'),
        ),
        armTapWord(
          'bus',
          ['b', 'u', 's'],
          picturePlaceholder('ph-L07-bus', 'A bus with its lamps on in the rain.'),
        ),
      ),
      dictation('d|u|ck b|e|ll n|e|t f|r|o|g'),
    ],
    B2: [
      wordChain('b|oi|l f|oi|l s|oi|l c|oi|l c|oi|n j|oi|n'),
      soundButtons(
        'qu|i|ck qu|ee|n qu|a|ck l|ou|d c|l|ou|d m|ou|th s|oi|l c|oi|n',
        'mouth',
        'soil',
        'coin',
      ),
      soundPairs(RED_ALERT),
      trickyWords('he she me we be'),
      sentences(
        'The cloud is loud. Boom!',
        '“Quick!” He slips. She slips. Ouch!',
        'Ngozi sits in the mud and grins.',
        'A coin! It is good mud.',
      ),
    ],
    INT: { card_id: '#7A', steps: STATION_STEPS.L07.INT },
    ADV: { card_id: '#7A', steps: STATION_STEPS.L07.ADV },
  },
  game: {
    B1: ['I', 'the', 'he', 'she', 'me', 'we', 'be'],
    B2: ['quick', 'queen', 'quack', 'loud', 'cloud', 'mouth', 'soil', 'coin'],
    INT_ADV: ['little', 'down', 'what', 'when', 'why', 'where', 'who', 'which'],
  },
  books: {
    B1: {
      title: 'Is It a Rat?',
      warmup: ['bed', 'bump', 'lid', 'hid'],
      pages: [
        'Is it a rat?',
        'bed · bump · lid',
        'Bump! Obi sat up in bed.',
        '“Is it a big rat?” He hid. Ada hid. The dog hid!',
        'Bump, bump! “It is in the pot!”',
        'The lid fell off.',
        '“It is me, Hen! I am in bed.”',
        'Is a rat in the pot? Is Hen in bed?',
      ],
    },
    B2: {
      title: 'Quick, Duck!',
      warmup: ['quick', 'loud', 'soil', 'coin'],
      pages: [
        'A quick duck',
        'quick · loud · soil · coin',
        'Titi digs in the soil. She hits a coin!',
        '“Quack!” A duck is quick. It grabs the coin.',
        'We run. We shout. “Spit it out!”',
        'Quack! Out pops an egg.',
        'The coin? It is in the duck. We get the egg!',
        'Did Titi dig up a coin? Did the duck spit it out?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Let it rain sounds: drum your fingers on your knees, stop with a clap, show a card and let everybody say it. The sounds come first, with their actions, then the word cards I, the, he and she. Drum softly for a small rain, loudly for a storm. When a word card gets sounded out, nod, say the whole word and let them say it after you.',
        'Finger rain, clap, card: sounds with actions, then I, the, he, she.',
      ],
      A2: [
        'Make the rain with the youngest on their knees and say every sound with them, but only listen at the word cards. When a child is afraid of a new card, say it into your cupped hands together.',
        'Rain on the knees with the youngest. Say the sounds together.',
      ],
      A3: [
        'Lay out the bags of bottle caps, put ORANGE and RED pencils on the Advanced table, and write BOOM big on a sheet of paper for the game. Wipe wet feet with a smile and seat late children where they see the cards.',
        'Caps on the mats. ORANGE and RED pencils. Write the BOOM card for the game.',
      ],
      ALL: 'Make rain. Clap! Say the card.',
    },
    P2: {
      A1: [
        'Read “Eze’s New Hat” one page at a time while the class makes finger rain on pages 2 and 3. At the end of page 3 stop the rain, wait, and let them say “dry”. Tap “mud” to show the Igbo. Then ask: “What else can be a hat?” and let them put something on their heads. When nobody begins, put on a little book yourself.',
        'Finger rain on pages 2 and 3. They say “dry”.',
      ],
      A2: [
        'Point to the cloud, the mud and the pot with the youngest, and slide on the mat when Eze slides. When they slide on after the story is dry again, hold an imaginary pot over their heads.',
        'Point to cloud, mud and pot. Slide with Eze.',
      ],
      A3: [
        'Ask the older readers to listen for three places where the pot could be. Whisper: “Farm, head… and then?” They show three fingers when they know the last.',
        'Older readers: where is the pot? Farm, head, fire.',
      ],
      ALL: 'Make the rain. Stop when Eze is dry.',
    },
    P3: {
      A1: [
        'After the quick cards, read the chain from up to bug with F1, blend each tricky word as far as it goes and circle its odd letter, read the four frog sentences, tap pot, hen, mat and bus, and build duck, bell, net and frog. Sh and th are new to F1: say them first, and let them copy you. In “she” the e says ee. When a sentence falls apart, read it to them once in one breath and let them have it back.',
        'Blend, circle the odd letter, say it. Then read about the frog.',
      ],
      A2: [
        'Put {a coin}, {some soil} and {a bottle of oil} before F2 in the offline corner, and let them build each word before they may touch the thing. Say: “oi rubs oil into its hands: one cap.” Shout “Ouch!” together and build that too. When l gets lost at the end of oil, let your tongue stay up and wait.',
        'Offline: coin, soil, oil, ouch. Build the word, then touch the thing.',
      ],
      A3: [
        'Sort igh and the two sounds of ow on card #7A with the Intermediate table; halfway through, act out adverbs with the Advanced table. Say “cow” and “slow”: the same letters, two sounds. At the Advanced table say: “Eze walks.” They ask “How?” and you show it: slowly, loudly, sadly. When an adverb is missing, walk again.',
        'Intermediate first: igh and both sounds of ow; halfway, Advanced: “How?” in orange.',
      ],
      B1: 'Find the odd letter. Then read a whole sentence!',
      B2: 'Build the word, then touch the thing.',
      INT: 'Sort the words into three families.',
      ADV: 'Ask “How?” and colour the answer orange.',
    },
    P4: {
      A1: [
        'Show the quick cards, teach F2 qu, ou and oi, and go on along the screen from the chain to Ngozi in the mud. A crown for qu, a hot pot for ou, oil on your hands for oi. Build three words, read eight more words and play boil or boy; when the l gets lost, keep your tongue up and wait. Look at the five tricky words: which letter do they share? (The e.) Stop the story before its last line: “Why does Ngozi grin?” (She found a coin.) When a reader stops at a tricky word, just say it; the story must go on.',
        'New qu, ou, oi. Boil or boy? He, she, me. Why does Ngozi grin?',
      ],
      A2: [
        'Write “A frog gets in the pot” and “Dad has a frog in his hat” on {paper strips}, tear them into words, and let F1 put each sentence back together in the offline corner. Start with three pieces: “Dad” “has” “a frog”. Read it aloud each time, also when it is wrong: “Frog has a Dad?” They will laugh and mend it. Capital letter first, full stop last.',
        'Offline: put the cut-up frog sentences back together and read them.',
      ],
      A3: [
        'Guess the adverbs that the Advanced pairs act; halfway through, let the Intermediate pairs ask you questions with what, when, why, where, who and which. Guess wrong once, on purpose. When they read “wot”, good: that is how it sounds.',
        'Advanced: guess their adverb. Halfway: Intermediate asks you questions.',
      ],
      B2: 'Boil or boy? Then read about the good mud.',
      B1: 'Put the sentence back together and read it.',
      INT: 'Ask your partner a question with each w word.',
      ADV: 'Act it. Can they guess how?',
    },
    P5: {
      A1: [
        'Hear the children on your phone list one after the other in the dry quiet corner, or listen to the buddies when the list is empty. Say: “Show me what you can read today.” When a child is tired, say “Thank you” and stop; the next time will do.',
        'Phone list in the quiet corner. Empty list: listen to the buddies.',
      ],
      A2: [
        'Take your own phone list to the second corner, or read “Is It a Rat?” with a pair that likes to be a little afraid. Knock on the floor at each “Bump!” When nobody is listed, the rat is yours for the whole time.',
        'Your list, or knock “Bump!” with the readers of “Is It a Rat?”',
      ],
      A3: [
        'Walk between the pairs, wait when a reader stops, and call the swap halfway through. A tricky word you may simply say; a word with sounds they blend themselves. Praise a buddy who asked: “How does it begin?”',
        'Say tricky words, let them blend the others. Call the swap.',
      ],
      ALL: 'One reads, one knocks at every “Bump!” Then swap.',
    },
    P6: {
      A1: [
        'Show the cards quickly, let each group read its word aloud, and now and then hold up {a card that says BOOM} instead: everybody freezes like a statue. Whisper “Tick, tick, tick…” between the cards. When a word is missed, nobody is out: say it together and read it once more.',
        'Read your word. BOOM card? Freeze like a statue!',
      ],
      A2: [
        'Stand with the circle and square groups, and say a tricky word with them when they look at you. Freeze with them at the BOOM card.',
        'Circle and square: say the word with them. Freeze together!',
      ],
      A3: [
        'Read with the triangle and diamond groups and let them answer their question word: “Where?” “Here!” When they freeze too early, the next tick is a very long one.',
        'Triangle and diamond: read the question word and answer it.',
      ],
      ALL: 'Read your word. BOOM card? Freeze!',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen with the class, and put the sheet on your head as a rain hat between the steps. Wait until every hat is on. Then press the last fold, open page 1 and read the title together.',
        'Five steps on the screen. Hat on between them. Wait for every hat.',
      ],
      A2: [
        'Bring {scissors}, give “Is It a Rat?” to the circle group and “Quick, Duck!” to the square group, and at step 4 cut each sheet to the dot. Give each of the youngest an Advanced helper. When two pull at one sheet, let the small one press.',
        'Hand out “Is It a Rat?” and “Quick, Duck!” Cut to the dot.',
      ],
      A3: [
        'Send the Advanced children to help the youngest fold, and fold with the Intermediate group yourself. Remind the helpers: “Show it on your own sheet. Their hands do the work.”',
        'Advanced help the youngest. “Show it, do not do it.”',
      ],
      ALL: 'Fold your book. Is it a good rain hat?',
      ADV: 'Help a younger child fold. Show it on your own sheet.',
    },
  },
});
