/*
 * Assembles lesson L08 as one literal handed to seasonLesson, with the story, questions, stations,
 * game, books and screens side by side. Its B1 work mixes real and made-up words, and a leading
 * asterisk in the sound strings marks the made-up ones, as in “*f|r|i|m”. Frim and pef then run
 * through the dictation, the first book and the scripts of P3, P5 and P7, so renaming either one
 * touches all of these. There are no arm taps in this lesson, which is why neither armTaps nor the
 * shared tap words are imported.
 */
import {
  courseLessonTheme,
  picturePlaceholder,
} from '../../../rules/course/lesson/lesson-builders.ts';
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
import { SEASON_A_RED_ALERTS } from './red-alerts.ts';

/**
 * Read once and used twice, so that the alert given to seasonLesson and the B2 sound pairs cannot
 * drift apart. The P4 script names the pair “card or car” in its own words and has to be kept in
 * step by hand. That script also plays the pair before it looks at the five tricky words, which is
 * the order of soundPairs and trickyWords in station B2; swapping the two calls would leave the
 * spoken instructions out of order with the list.
 */
const RED_ALERT = SEASON_A_RED_ALERTS.L08;

/**
 * The game lists hold eight words each, and that number is fixed by the scripts: P1 draws eight
 * chalk stones and P6 moves one stone per card, so a ninth word would have no stone. P3 says ten
 * words for B1, matching the sound buttons, six of them starred. P4 says ten more for B2, from cue
 * to garden. The later soundButtons arguments repeat words from the first string, so edit both. P2
 * takes its vote before page 4, since that page opens with “Let it go”. P5 asks what a pef is
 * before book page 7, where the answer stands.
 */
export const LESSON_08 = seasonLesson('sa', RED_ALERT, {
  theme: courseLessonTheme('L08'),
  focus: {
    B1: 'Read real and made-up words with the 18 sounds: blend every sound, do not guess.',
    B2: 'Meet ue, er and ar, the last of the 42 sounds; clap words of two beats.',
    INT: 'Card #8A: er, ir and ur; ew, aw and au; second one-minute reading.',
    ADV: 'Card #8A: joining words in purple; begin a second book of your own. Four, goes, does.',
  },
  story: {
    title: 'By the Niger River',
    completion: { page: 1, word: 'boat' },
    pages: [
      {
        text: 'Ada and Chinwe take fish to the market by the Niger River in a boat.',
        picture: picturePlaceholder(
          'ph-L08-story-1',
          'Two sisters row a small boat with a basket of fish towards a market on the river bank.',
        ),
        glosses: igbo('river', 'boat'),
      },
      {
        text: 'They sell all their fish but one. It jumps out of the basket!',
        picture: picturePlaceholder(
          'ph-L08-story-2',
          'One last fish leaps high out of a basket between the two surprised sisters.',
        ),
        glosses: igbo('basket'),
      },
      {
        text: 'Chinwe catches it, drops it, and catches it again. The whole market claps.',
        picture: picturePlaceholder(
          'ph-L08-story-3',
          'The younger sister juggles a slippery fish while traders laugh and clap.',
        ),
      },
      {
        text: '“Let it go,” says Ada. The fish waves its tail and swims home.',
        picture: picturePlaceholder(
          'ph-L08-story-4',
          'The fish swims away in the river with its tail in the air; the sisters wave.',
        ),
        glosses: igbo('tail'),
      },
    ],
  },
  questions: {
    moral: 'Knowing when to let go',
    tiers: {
      LITERAL: {
        question: 'How do the sisters get to the market?',
        answer: 'In a boat',
        igbo_hint: igbo('boat'),
      },
      SEQUENCE: {
        question: 'What happens to the last fish?',
        listen_for:
          'It jumps out of the basket, Chinwe catches and drops it, then it swims home. Ask: “When did the people clap?”',
        igbo_hint: igbo('basket'),
      },
      INFERENCE: {
        question: 'Why does Ada let the last fish go?',
        listen_for:
          'It worked so hard to get away, it made them laugh, they had sold enough. Ask: “What would Mama say?”',
      },
      MORAL: {
        question: 'When is it good to let something go?',
        listen_for:
          'A bird, a quarrel, a game you are losing. Ask: “How did you feel afterwards?” Every honest answer is good.',
      },
    },
  },
  stations: {
    B1: [
      wordChain('l|e|g l|o|g d|o|g d|o|t p|o|t p|e|t p|e|n'),
      soundButtons('f|r|o|g *f|r|i|m s|o|ck *p|e|f *r|u|p l|a|m|p *g|l|o|f *b|u|p h|u|g *g|l|a|p'),
      dictation('d|r|u|m *f|r|i|m b|a|g *p|e|f'),
    ],
    B2: [
      wordChain('c|ar f|ar f|ar|m h|ar|m h|ar|d y|ar|d c|ar|d'),
      soundButtons(
        'c|ue d|ue h|er s|t|ar f|ar|m r|i|v|er p|e|pp|er s|i|s|t|er m|ar|k|e|t g|ar|d|e|n',
        'star',
        'farm',
        'river',
        'pepper',
        'sister',
        'market',
      ),
      soundPairs(RED_ALERT),
      trickyWords('was to do are all'),
      sentences(
        'Her sister had a good pepper jar.',
        'It fell in the river. Plop!',
        'Was it lost? Did Ada rescue it?',
        'Not at all! A proud crab slept in it.',
      ),
    ],
    INT: { card_id: '#8A', steps: STATION_STEPS.L08.INT },
    ADV: { card_id: '#8A', steps: STATION_STEPS.L08.ADV },
  },
  game: {
    B1: ['frog', 'lamp', 'sock', 'bell', 'hug', 'drum', 'flag', 'pig'],
    B2: ['rescue', 'star', 'farm', 'her', 'river', 'pepper', 'market', 'garden'],
    INT_ADV: ['bird', 'shirt', 'turn', 'new', 'stew', 'draw', 'launch', 'walk'],
  },
  books: {
    B1: {
      title: 'Frim Has a Pef',
      warmup: ['frim', 'pef', 'hit', 'drum'],
      pages: [
        'Frim has a pef',
        'frim · pef · drum',
        'Frim has a pef. Can he sip it? Ick! Not a sip!',
        'Can he sit in it? Crack! He can not.',
        'Can he fit it on his leg? Bump!',
        'Frim is fed up. He hits it. Bup! Bup! Bup!',
        'Bup-a-bup! The pef is a drum!',
        'Is Frim a man? Can he hit a drum?',
      ],
    },
    B2: {
      title: 'A Star in a Jar',
      warmup: ['star', 'rescue', 'jar', 'river'],
      pages: [
        'A star in a jar',
        'star · river · jar',
        'It is dark. A star is in the river!',
        'Chidi runs with a jar to rescue it. Splash!',
        '“Ada! A rescue! A star in a jar!”',
        'Ada looks in. A frog looks back at her.',
        '“Croak,” it tells her. “Bad star! Good jar!”',
        'Is a star in that jar? Did Chidi rescue a frog?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Row the class down the river, three strokes between the cards, and let everybody say each sound with its action. Say “Row, row, row… rock!” and show the next card. The sound ue is new: hold out your hands to a friend and say it twice, as in cue. When a sound sinks, row back and say it again together.',
        'Row three strokes, then a card: say its sound, do its action.',
      ],
      A2: [
        'Sit behind the youngest as in a boat and row with them; join in the sounds they know and hum the others. When a child only rows, that is fine: every boat needs somebody who rows.',
        'Row with the youngest. Say the sounds they know, hum the rest.',
      ],
      A3: [
        'Lay out bottle caps, reading records for the Intermediate table, and storyboard sheets and PURPLE pencils for the Advanced table, and draw a trail of eight {chalk} stones on the floor for the game. Take late children into the nearest boat.',
        'Caps, Intermediate reading records, Advanced storyboards and PURPLE pencils. Eight chalk stones for the game.',
      ],
      ALL: 'Row, row, row… and say the sound!',
    },
    P2: {
      A1: [
        'Read “By the Niger River” one page at a time, stop at the end of page 1 so that they can say “boat”, and on page 3 throw {a sock} from hand to hand like the fish: catch, drop, catch. Then put the book down and ask: “Sell it, eat it or let it go?” Hands up for each, and turn to page 4. When nobody votes, let the sock jump once more.',
        'Page 1: they say “boat”. Vote: sell it, eat it, let it go?',
      ],
      A2: [
        'Let the youngest be the fish: palms together, they swim, jump on page 2 and wave goodbye on page 4. When a fish jumps too far, catch it softly and set it back into the river.',
        'The youngest are fish: swim, jump, wave the tail.',
      ],
      A3: [
        'Ask the older readers to collect the words with ar or er that they hear. Whisper: “Market, Niger, river…” They hook their little fingers for each one they find.',
        'Older readers collect ar and er words: market, river.',
      ],
      ALL: 'Vote: sell it, eat it or let it go?',
    },
    P3: {
      A1: [
        'After the quick cards, read the chain from leg to pen with F1, build four review words, flash the ten words, some real and some made up, let them blend every sound before they decide, and build drum, frim, bag and pef. Say: “Do not guess, read!” Frog is real; frim, pef and glof are nothing at all. When somebody reads “from” for frim, point to the i and wait.',
        'Real or made up? Blend frog, frim, sock, pef. Then build four words.',
      ],
      A2: [
        'Build car with two caps with F2 in the offline corner, put m behind far, and grow the chain: car, far, farm, harm, hard, yard, card. Open wide for the doctor each time the ar cap is touched. When the last sound falls into the river, say “far… farm” and clap on the m.',
        'Offline: car, far, farm, harm, hard, yard, card. Open wide for ar.',
      ],
      A3: [
        'Time one minute of reading at the Intermediate table; halfway through, join sentences with and, but, so and because at the Advanced table. Say: “You race only against yourself.” At the Advanced table hold up two short sentences, “It rained” and “We played”, and let them find the word that hooks them: and, but, so, because. When two fit, ask what changes.',
        'Intermediate: one minute. Halfway: Advanced, hook two sentences together.',
      ],
      B1: 'Blend every sound. Real or made up?',
      B2: 'Build car, then make it grow.',
      INT: 'Read for one minute. Race only against yourself.',
      ADV: 'Hook two sentences with a purple word.',
    },
    P4: {
      A1: [
        'Teach F2 the last new sounds, ue, er and ar, after the quick cards, and read on from the chain to the pepper jar. Hold out your hands to a friend for ue, tap your chin for er, tip your head back for ar. Build four review words, read ten more words and clap the long ones. Close each beat: mar-ket, riv-er. When a long word is too long, cover its second beat. Play card or car, look at the five tricky words and read the story of the jar. At the end stop the whole room: “These children have now met all 42 sounds!” One big cheer for everybody, and no names.',
        'New ue, er, ar. Clap mar-ket. Read about the jar. One cheer: 42 sounds!',
      ],
      A2: [
        'Put the caps of the 18 sounds into a bag with F1 in the offline corner, let them draw three without looking and blend them as fast as they can. Real or made up, both count. When three consonants come out, swap one for a vowel and say: “A word needs a singer.” A rude word? Swap a cap and say nothing.',
        'Offline: draw three caps blind and blend them fast.',
      ],
      A3: [
        'Ask each Advanced child who is in the new book and what goes wrong; halfway through, let each Intermediate child compare today’s one-minute number with their own of two weeks ago. They look at their own record only. Say: “What helped you?” When the number is smaller, say: “Some days are slow. Which line went well?”',
        'Advanced: “What goes wrong in your book?” Halfway: Intermediate, my own two numbers.',
      ],
      B2: 'Clap the two beats and close each one.',
      B1: 'Draw three caps and blend them fast.',
      INT: 'Look at your own two numbers. What helped?',
      ADV: 'Draw the problem of your new story in box 5.',
    },
    P5: {
      A1: [
        'Hear the children on your phone list one by one in the quiet corner, or enjoy “Frim Has a Pef” with a pair when there is nobody on it. Ask before page 7: “What do you think a pef is?” Keep every result on your phone, and the same smile for everybody.',
        'Phone list one by one, or “Frim Has a Pef”: what is a pef?',
      ],
      A2: [
        'Take your own phone list to the second corner, or listen to “A Star in a Jar” when there are no names. When a child reads fast, let them fly; when a child reads slowly, look at the page and not at the clock.',
        'Your list in the second corner, or “A Star in a Jar”.',
      ],
      A3: [
        'Walk along the pairs like a boat along the bank, stop where it is quiet too long, and call the swap halfway through. Ask the buddy: “Which sound do you see first?” A made-up word is never wrong when every sound was read.',
        'Stop where it is quiet too long. Call the swap.',
      ],
      ALL: 'Read every sound, also in words you never saw. Then swap.',
    },
    P6: {
      A1: [
        'Show a card, let every group read its word aloud, and move the whole class one {chalk} stone along the sound trail for each card. The trail has one stone for each card, and the last one is at the river. No stones yet? Draw eight first. Everybody steps together, or nobody does. When a word is hard, the whole class blends it, and then you step.',
        'Read the card, then everybody steps to the next stone.',
      ],
      A2: [
        'Step with the circle and square groups and hold the hands that want one. Say the first sound of their word when the boat is waiting for them.',
        'Circle and square: first sound, hand in hand to the next stone.',
      ],
      A3: [
        'Read with the triangle and diamond groups and let them call “Ready!” when each of them has read the word. The fast ones whisper it to the slow ones.',
        'Triangle and diamond: all have read it? Call “Ready!”',
      ],
      ALL: 'Read your word. All together: one step!',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen with the class, and go on when every sheet is held up like a sail. Press the last fold, open the book and find page 1.',
        'Five steps on the screen. Sheets up like sails, then go on.',
      ],
      A2: [
        'Bring {scissors}, give “Frim Has a Pef” to the circle group and “A Star in a Jar” to the square group, and at step 4 cut each sheet to the dot. Tell the families at the door: “Frim and pef are made-up words. Your child reads them by the sounds.”',
        'Both books. Cut to the dot. Tell families: frim and pef are made up.',
      ],
      A3: [
        'Help the older children fold, and put the new storyboards into the bag with the first ones. Ask each author for the title; “I do not know yet” is a good title for now.',
        'Help with folding. Second storyboards into the bag.',
      ],
      ALL: 'Fold, press and hold your sheet up like a sail.',
    },
  },
});
