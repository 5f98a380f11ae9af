/*
 * Builds one complete lesson as data at import time and exports the finished result. Small builder
 * calls turn compact word strings, picture descriptions and Igbo glosses into parts, and
 * seasonLesson combines them with the season key and the lesson's red alert. The same content is
 * used in several places: the story supplies the questions and the P2 cues, the station words
 * return in P3 and P4, and the two little books return in P5 and P7. Those links are plain text,
 * so nothing in this code keeps them in step; a changed word has to be followed through the
 * screens by hand.
 */
import { picturePlaceholder } from '../../../rules/course/lesson/lesson-builders.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import { STATION_STEPS } from '../shared-texts.ts';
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
 * Held in one constant because two places need the same entry: seasonLesson receives it for the
 * lesson as a whole, and soundPairs turns it into an activity of the B2 station. Reading it once
 * keeps the two from drifting apart. It has to stand above LESSON_08, since the seasonLesson call
 * runs while the module loads and would fail on a const that is not yet initialised. The P4 cue
 * for A1 spells out its own example, bark or bar, as plain text, so a different alert under L08
 * would not change that sentence.
 */
const RED_ALERT = SEASON_B_RED_ALERTS.L08;

/**
 * In word strings a space parts words and a bar parts sounds, so r|o|ck is three sounds. A star
 * marks a made-up word: six of the ten B1 words carry one, leaving crab, rock, nest and pond,
 * which the P3 cue names as real. A chain changes one sound per step: fin, fan, fat, bat, bit,
 * big. Completion counts pages from 1, and its word must end that page: page 2 closes with “boat”.
 * Each game list holds eight words because P6 moves one chalk stone per card and P1 has eight
 * stones drawn; change these numbers together.
 */
export const LESSON_08 = seasonLesson('sb', RED_ALERT, {
  theme: { en: 'By the Great River', ig: 'N’akụkụ Osimiri' },
  focus: {
    B1: 'Read real and made-up words with the 18 sounds: blend every sound, do not guess.',
    B2: 'Meet ue, er and ar, the last of the 42 sounds; clap words of two beats.',
    INT: 'Card #B08: er, ir and ur; ew, aw and au; second one-minute reading.',
    ADV: 'Card #B08: joining words in purple; plan a second book in English and Igbo. Four, goes, does.',
  },
  story: {
    title: 'The Bird Who Knew',
    completion: { page: 2, word: 'boat' },
    pages: [
      {
        text: 'Ngozi and Papa walk down to the great river with a basket.',
        picture: picturePlaceholder(
          'ph-sb08-walk',
          'A girl with a basket and her father with a net walk down to a very wide river.',
        ),
        glosses: igbo('river', 'basket'),
      },
      {
        text: 'They find no fish at all. They sit and wait in the boat.',
        picture: picturePlaceholder(
          'ph-sb08-boat',
          'The girl and her father sit in a boat in life jackets, chins in their hands, with the empty basket between them.',
        ),
        glosses: igbo('boat'),
      },
      {
        text: 'Then Ngozi sees a white bird dive. “Papa, the fish are over there!”',
        picture: picturePlaceholder(
          'ph-sb08-bird',
          'The girl in the boat, in her life jacket, points to a white bird that dives into the river.',
        ),
        glosses: igbo('bird'),
      },
      {
        text: 'That night they eat fish stew. And the bird gets a fish too!',
        picture: picturePlaceholder(
          'ph-sb08-stew',
          'The father stirs a pot of stew on the bank while the girl throws a fish to the white bird.',
        ),
        glosses: igbo('fish'),
      },
    ],
  },
  questions: {
    moral: 'Watch and you learn',
    tiers: {
      LITERAL: {
        question: 'What does Ngozi see from the boat?',
        answer: 'A white bird',
        igbo_hint: igbo('boat'),
      },
      SEQUENCE: {
        question: 'What happens after the bird dives?',
        listen_for:
          'Ngozi calls Papa, they catch fish, they eat stew, and the bird gets a fish. Ask: “What did they do before?”',
        igbo_hint: igbo('bird'),
      },
      INFERENCE: {
        question: 'How does Ngozi know where the fish are?',
        listen_for:
          'The bird eats fish, so it dives where they swim. Ask: “Why does the bird get a fish at the end?”',
      },
      MORAL: {
        question: 'What have you learned just by watching?',
        listen_for:
          'To cook, to plait hair, to mend a tyre, to see rain coming. Ask: “Whom did you watch? Did you thank them?”',
      },
    },
  },
  stations: {
    B1: [
      wordChain('f|i|n f|a|n f|a|t b|a|t b|i|t b|i|g'),
      soundButtons(
        'c|r|a|b *g|e|f *b|l|o|p r|o|ck *m|e|b *d|r|e|p n|e|s|t *t|e|b p|o|n|d *g|l|e|p',
      ),
      dictation('c|r|a|b *g|e|f r|o|ck *b|l|o|p'),
    ],
    B2: [
      wordChain('p|ar|k b|ar|k sh|ar|k sh|ar|p h|ar|p'),
      soundButtons(
        'd|ue h|er f|er|n s|t|ar d|ar|k r|i|v|er u|n|d|er s|u|pp|er m|ar|k|e|t r|e|s|c|ue',
        'star',
        'river',
        'market',
      ),
      soundPairs(RED_ALERT),
      trickyWords('was to do are all'),
      sentences(
        'Ada took her boat to market.',
        'A big, dark fin was in the river!',
        'Did Ada need a rescue from a shark?',
        'Not at all. It was just a catfish!',
      ),
    ],
    INT: { card_id: '#B08', steps: STATION_STEPS.L08.INT },
    ADV: { card_id: '#B08', steps: STATION_STEPS.L08.ADV },
  },
  game: {
    B1: ['crab', 'rock', 'flag', 'pond', 'drum', 'sand', 'frog', 'log'],
    B2: ['due', 'rescue', 'her', 'fern', 'star', 'dark', 'river', 'market'],
    INT_ADV: ['bird', 'first', 'turn', 'burst', 'stew', 'flew', 'prawn', 'haul'],
  },
  books: {
    // The cup covers the whole crab; only his legs and eyes look out.
    B1: {
      title: 'Crab Gets a Hat',
      warmup: ['crab', 'rock', 'slip', 'cup'],
      pages: [
        'Crab Gets a Hat',
        'crab · rock · sock · cup',
        'Crab sits on a rock in the hot sun.',
        'Can a lid be a hat? It slips off.',
        'Can a sock be a hat? It smells!',
        'A cup drifts past. Crab grabs it.',
        '“It fits! It is a hat and a hut!”',
        'Did the lid slip off? Is Crab in a cup?',
      ],
    },
    B2: {
      title: 'The River Rescue',
      warmup: ['river', 'rescue', 'slipper', 'far'],
      pages: [
        'The River Rescue',
        'river · rescue · far · slipper',
        'Chika drops her slipper in the river.',
        'It floats far, far off.',
        'Ant is stuck on a rock. “Help! Rescue me!”',
        'The slipper parks at his rock. Ant jumps on.',
        'Ant has a rescue boat. Chika has to hop!',
        'Did Ant get a boat? Did Chika get her slipper back?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Let the class fly over the river like birds, call “Dive!” as you show each card, and have everybody come up with its sound and action. Give the silent signal first. The sound ue is new: hold out your hands to a friend and say it twice, as in rescue. When a sound is missed, fly round and dive for it again.',
        'Fly, “Dive!”, show the card: come up with its sound and action.',
      ],
      A2: [
        'Fly with the youngest, join in the sounds they know, and do only the action for the others. Keep an arm’s length between the wings.',
        'Fly with the youngest. Say the sounds they know.',
      ],
      A3: [
        'Lay out bottle caps, reading records for the Intermediate table, and storyboard sheets and PURPLE pencils for the Advanced table, and draw a trail of eight {chalk} stones across the floor for the game. Draw each stone as a long strip, so that the whole class can stand on it.',
        'Caps, Intermediate reading records, Advanced storyboards and PURPLE pencils. Eight chalk stones for the game.',
      ],
      ALL: 'Fly, dive and come up with the sound!',
    },
    P2: {
      A1: [
        'Read “The Bird Who Knew” one page at a time, and stop before the end of page 2 so that the children can say “boat”. Then ask: “How can they find the fish?” and take three ideas before you turn the page. Tap “basket” or “bird” to show the Igbo. When ideas are slow, ask: “Who else eats fish?”',
        'Page 2: they say “boat”. Ask: “How can they find the fish?”',
      ],
      A2: [
        'Rock like a boat with the youngest, point to the river, the basket and the bird, and let one hand dive on page 3. When somebody gets lost, whisper: “Is the basket full or empty?”',
        'Rock like a boat. One hand dives on page 3.',
      ],
      A3: [
        'Ask the older readers in a whisper what happens between page 3 and page 4 that the story does not tell. They row to the bird and catch fish.',
        'Older readers: what happens between pages 3 and 4?',
      ],
      ALL: 'Think with Ngozi: where are the fish?',
    },
    P3: {
      A1: [
        'After the quick cards, read the chain from fin to big with F1, build four review words, let them blend every sound of the ten words before they say real or made up, and build crab, gef, rock and blop. Say: “Do not guess, read!” Only crab, rock, nest and pond are real. When somebody reads “drip” for drep, point to the e and wait.',
        'Real or made up? Crab, rock, nest, pond are real. Build four words.',
      ],
      A2: [
        'Build park with F2 in the offline corner and change one cap at a time: bark, dark, shark, sharp. Open wide for the doctor each time the ar cap is touched. When the last sound gets lost, say “bar, bark” and clap on the k.',
        'Offline: park, bark, dark, shark, sharp. Open wide for ar.',
      ],
      A3: [
        'Time one minute of A Day at the River at the Intermediate table; halfway through, join sentences with and, but, so and because at the Advanced table. Say before the minute: “You race only against yourself.” At the Advanced table say “The bird dived” and “It saw a fish”, and let them find the word that hooks them. When two words fit, ask what changes.',
        'Intermediate: one minute. Halfway: Advanced, hook two sentences together.',
      ],
      B1: 'Blend every sound. Real or made up?',
      B2: 'Change one cap and read to the last sound.',
      INT: 'Read for one minute. Race only against yourself.',
      ADV: 'Hook two sentences with a purple word.',
    },
    P4: {
      A1: [
        'Finish the 42 sounds with F2: first the quick cards, then the new ue, er and ar, then the screen from the chain to the dark fin. Hold out your hands to a friend for ue, tap your chin for er, tip your head back for ar. Build four review words, read ten more words and clap the long ones. Play bark or bar; when the k gets lost, clap on it. Look at the five tricky words and read about the fin. Stop the whole room at the end: “These children have now met all 42 sounds!” One cheer, and no names.',
        'New ue, er, ar. Clap riv-er. Read about the fin. One cheer: 42 sounds!',
      ],
      A2: [
        'Lay the caps p, b, g and d in one heap and a, e, i and o in another, and let F1 put one of each behind the caps fl or sn in the offline corner, vowel first, and blend what they get. Some words are real, such as flag and snip, some are not, and both kinds count. When a child guesses, touch each cap in turn. A rude word? Swap a cap and say nothing.',
        'Offline: fl or sn, a vowel, a last cap. Blend it.',
      ],
      A3: [
        'Ask each Advanced child who is in the new river story and what goes wrong; halfway through, let each Intermediate child compare today’s one-minute number with their own of two weeks ago. The new book will be in English and Igbo. When a number is smaller, say: “Some days are slow. Which line went well?”',
        'Advanced: “What goes wrong in your book?” Halfway: Intermediate, my own two numbers.',
      ],
      B2: 'Clap the two beats and close each one.',
      B1: 'Pick two caps and blend the word you get.',
      INT: 'Look at your own two numbers. What helped?',
      ADV: 'Draw the problem of your new story in box 5.',
    },
    P5: {
      A1: [
        'Give {last week’s little book} to the buddies who missed a session in the last three weeks and let them read it again, then check the children on your phone list in the quiet corner. Bring spare copies: they are “The Big Drip” and “Queen Hen”. In a check do not help: after three seconds point to the next word.',
        'Catch-up first: last week’s book. Then your phone list.',
      ],
      A2: [
        'Check the children on your own phone list in the second corner, or hear “The River Rescue” when there are no names. Say no result aloud. Ask the readers: “Why must Chika hop?” (She has only one slipper.)',
        'Your list in the second corner, or “The River Rescue”.',
      ],
      A3: [
        'Walk between the pairs, stop where it is quiet too long, give the first sound, and call the swap halfway through. Ask a reader of “Crab Gets a Hat”: “Why does Crab need a hat?” (The sun is hot.)',
        'Stop where it is quiet too long. Call the swap.',
      ],
      ALL: 'Read every sound. Swap when we call.',
    },
    P6: {
      A1: [
        'Show a card, let every group read the word beside its shape, and move the whole class one {chalk} stone across the river for each card. There is one stone for each card, and the last one is at the other bank. No stones yet? Draw eight first. Everybody steps together, or nobody does. When a word is hard, the whole class blends it, and then you step.',
        'Read the card, then everybody steps to the next stone.',
      ],
      A2: [
        'Step with the circle and square groups, and give the first sound of their word when the others are waiting. Clap the two beats of river, market and rescue with them.',
        'Circle and square: first sound, then step with them.',
      ],
      A3: [
        'Read with the triangle and diamond groups, and let them name the letters that make the vowel: ir, ur, ew, aw or au. They call “Ready!” when each of them has read the word.',
        'Triangle and diamond: read it, name the vowel letters, call “Ready!”',
      ],
      ALL: 'Read your word. All together: one step!',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen with the class, and let the sheets flap once like wings before each new step. Go on when every bird has landed. Read the take-home line together.',
        'Five steps on the screen. Flap once between them.',
      ],
      A2: [
        'Bring {scissors}, give “Crab Gets a Hat” to the circle group and “The River Rescue” to the square group, and at step 4 cut each sheet to the dot. When a fold is crooked, open it and press again together.',
        'Hand out both books. Scissors: cut each sheet to the dot.',
      ],
      A3: [
        'Help the older children fold, collect the reading records face down, and put the new storyboards into the bag with the first ones. Tell the authors: “In three weeks you may read your book to us.”',
        'Help with folding. Records and storyboards into the bag.',
      ],
      ALL: 'Fold, flap, fold on.',
    },
  },
});
